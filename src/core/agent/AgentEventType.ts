export enum AgentEventType {
  AgentConfigAllLoadDone,
  SelectServerChanged,
  GetServerListFaild,
  GetAllServerListSuccess,
  GetLastLoginAccountInfoSuccess,
  RegisterSuccess,
  RegisterFaild,
  /** The account server has answered a login. The arguments are the account and a `LoginAnswer`. */
  LoginAnswered,
  LoginLoginSuccess,
  LoginLoginError,
  LoginGameSuccess,
  LoginGameError,
}

/** Keys of the host table. */
export enum HostType {
  Center = "Center",
  GetServer = "GetServer",
  Login = "Login",
  Recharge = "Recharge",
  Register = "Register",
  ExchangeCode = "ExchangeCode",
  GameCenter = "GameCenter",
  Resource = "Resource",
}
