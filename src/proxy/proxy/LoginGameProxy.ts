import { GuideModule } from "@/module/guide/GuideModule";
import { LoginGameProto } from "../proto/LoginGameProto";
import { callBack, proxy } from "../proxy";

export class LoginGameProxy extends proxy(
  "LoginGame",
  LoginGameProto,
  {
    LoginGameRResponse: callBack,
    GetGuideInfoRResponse(reply, args) {
      GuideModule.Ins.updateGuideInfo(reply.guideInfo);
      callBack(reply, args);
    },
    SetGuideInfoRResponse: callBack,
    PingRResponse: callBack,
    GetLoginGameCommonInfoRResponse: callBack,
  },
  ["LoginGameR", "GetLoginGameCommonInfoR"],
) {}
