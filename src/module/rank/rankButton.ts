import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { openScreen } from "../common/openScreen";
import { BTN_ID, BUTTON_TYPE, mainButton } from "../main/MainBtnConfig";

mainButton(BTN_ID.RANK, {
  icon: "hangup/new_ui/common_icon_phb",
  label: "排行榜",
  buttonType: BUTTON_TYPE.LEFT_BOTTOM,
  unlockModule: Feature.Ranking,
  isOpenFunc: () => true,
  clickFunc: () => openScreen("CommonRankAndRewardPanel", { configName: "GuajiRankView" }),
});
