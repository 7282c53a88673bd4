import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { openScreen } from "../common/openScreen";
import { BTN_ID, BUTTON_TYPE, isFeatureOpen, mainButton } from "../main/MainBtnConfig";
import { NoticeType } from "../notice/NoticeType";

mainButton(BTN_ID.FISH, {
  name: "Fish",
  icon: "hangup/new_ui/common_icon_diaoyu",
  label: "钓鱼",
  buttonType: BUTTON_TYPE.LEFT_BOTTOM,
  noticeType: NoticeType.Fishing_Entrance,
  isOpenFunc: () => isFeatureOpen(Feature.Fishing),
  clickFunc: () => openScreen("FishingMainView"),
});
