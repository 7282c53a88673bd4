import { GuideModule } from "@/module/guide/GuideModule";
import * as LoginGameProto from "../proto/LoginGameProto";
import { proxy } from "../proxy";

export class LoginGameProxy extends proxy(
  "LoginGame",
  LoginGameProto,
  {
    GetGuideInfoRResponse: ({ guideInfo }) => GuideModule.Ins.updateGuideInfo(guideInfo),
  },
  { receiveErr: ["LoginGameR", "GetLoginGameCommonInfoR"] },
) {}
