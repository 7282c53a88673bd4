import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { openScreen } from "../common/openScreen";
import { BTN_ID, BUTTON_TYPE, mainButton } from "../main/MainBtnConfig";
import { NoticeType } from "../notice/NoticeType";

mainButton(BTN_ID.MAIL, {
  icon: "hangup/new_ui/common_icon_youjian",
  label: "邮件",
  buttonType: BUTTON_TYPE.LEFT_BOTTOM,
  noticeType: NoticeType.MailMain,
  unlockModule: Feature.Mail,
  isOpenFunc: () => true,
  clickFunc: () => openScreen("MailMainPanel"),
});
