import { PerformType } from "@/core/constant/ClientEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { host } from "@/platform/host";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { openScreen } from "../common/openScreen";
import { BTN_ID, BUTTON_TYPE, isUnlocked, mainButton } from "../main/MainBtnConfig";

mainButton(BTN_ID.MinGame, {
  icon: "hangup/ui/common_icon_xkzt",
  iconScale: 0.88,
  label: "嫦娥蹦迪",
  buttonType: BUTTON_TYPE.ICON_WITH_TIME,
  // With 0 the games only don't open by themselves after the login.
  isOpenFunc: () =>
    SDKMgr.Ins.getPerformConfig<unknown>(PerformType.MinGame, "") !== "" && !host.urlHas("blockGuideGame") && isUnlocked(Feature.Nihility),
  clickFunc: () => openScreen("MinGameFull", undefined, UILayerType.ExtGame),
});
