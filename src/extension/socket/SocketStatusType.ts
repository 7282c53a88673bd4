/** How far the login has come; compared by order. */
export enum SocketStatusType {
  Init = 0,
  SDK_LOGIN_SUCCESS = 1,
  PHP_LOGIN_SUCCESS = 10,
  Error = 100,
  LOGIN_LOGIN_SUCCESS = 150,
  GAME_LOGIN_SUCCESS = 201,
  ENTER_MAIN_DONE = 500,
}
