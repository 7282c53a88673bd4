import { GuideModule } from "@/module/guide/GuideModule";
import * as LoginGameProto from "../proto/LoginGameProto";
import { callBack, proxy } from "../proxy";

export class LoginGameProxy extends proxy(
  "LoginGame",
  LoginGameProto,
  {
    GetGuideInfoRResponse(reply, args) {
      GuideModule.Ins.updateGuideInfo(reply.guideInfo);
      callBack(reply, args);
    },
  },
  ["LoginGameR", "GetLoginGameCommonInfoR"],
) {}
