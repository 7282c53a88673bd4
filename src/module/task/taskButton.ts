import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { openScreen } from "../common/openScreen";
import { BTN_ID, BUTTON_TYPE, isFeatureOpen, mainButton } from "../main/MainBtnConfig";
import { NoticeType } from "../notice/NoticeType";

mainButton(BTN_ID.TASK, {
  icon: "hangup/new_ui/common_icon_renwu",
  label: "任务",
  buttonType: BUTTON_TYPE.ICON,
  noticeType: NoticeType.Task_Main,
  isShowWhenModuleLock: true,
  isOpenFunc: () => isFeatureOpen(Feature.Task),
  clickFunc: () => openScreen("TaskView"),
});
