import { LoginGameProto } from "../proto/LoginGameProto";
import { callBack, proxy } from "../proxy";

export class LoginGameProxy extends proxy(
  "LoginGame",
  LoginGameProto,
  {
    LoginGameRResponse: callBack,
    GetGuideInfoRResponse: callBack,
    SetGuideInfoRResponse: callBack,
    PingRResponse: callBack,
    GetLoginGameCommonInfoRResponse: callBack,
  },
  ["LoginGameR"],
) {}
