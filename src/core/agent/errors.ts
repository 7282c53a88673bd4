/** The account server's answers to a login. */
export enum LoginAnswer {
  Refused,
  Welcome,
  /** No account has this name. */
  NoAccount,
}
/** The login server's error code for a full server. */
export const SERVER_FULL = 10462;
/** The game server's error code for a player who has logged in elsewhere. */
export const LOGGED_IN_ELSEWHERE = 10143;
