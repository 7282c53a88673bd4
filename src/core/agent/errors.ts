/** The account server's answers to a login. */
export enum LoginAnswer {
  Refused,
  Welcome,
  /** Nobody has made an account of that name. */
  NoAccount,
}
/** The login server's answer when nobody more fits on a server. */
export const SERVER_FULL = 10462;
/** The game server ends the game of a player who logs in somewhere else. */
export const LOGGED_IN_ELSEWHERE = 10143;
