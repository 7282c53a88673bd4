export enum AgentEventType {
  AgentConfigAllLoadDone,
  SelectServerChanged,
  GetServerListFaild,
  GetAllServerListSuccess,
  GetLastLoginAccountInfoSuccess,
  RegisterSuccess,
  RegisterFaild,
  /** The account server has answered a login: with the account and its `LoginAnswer`. */
  LoginAnswered,
  LoginLoginSuccess,
  LoginLoginError,
  LoginGameSuccess,
  LoginGameError,
}

/** The endpoints of the host table. */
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
