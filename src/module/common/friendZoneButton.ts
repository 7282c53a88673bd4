import { UILayerType } from "@/extension/view/ViewEnums";
import { BTN_ID, BUTTON_TYPE, mainButton } from "../main/MainBtnConfig";
import { CommonModule } from "./CommonModule";
import { openScreen } from "./openScreen";

mainButton(BTN_ID.FriendZone, {
  icon: "hangup/new_ui/common_icon_pyq",
  label: "朋友圈",
  buttonType: BUTTON_TYPE.ICON,
  isOpenFunc: () => CommonModule.Ins.isFriendZoneOpen,
  clickFunc: () => openScreen("FriendZonePanel", undefined, UILayerType.Post),
});
