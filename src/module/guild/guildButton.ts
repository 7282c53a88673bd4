import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { BTN_ID, BUTTON_TYPE, isUnlocked, mainButton } from "../main/MainBtnConfig";
import { NoticeType } from "../notice/NoticeType";
import { GuildModule, guildPorts } from "./GuildModule";

mainButton(BTN_ID.Guild, {
  icon: "hangup/new_ui/common_icon_lianmeng",
  label: "联盟",
  buttonType: BUTTON_TYPE.LEFT_BOTTOM,
  noticeType: NoticeType.GuildMain,
  bubbleFunc: () => guildPorts.warTip(),
  isOpenFunc: () => isUnlocked(Feature.Guild),
  clickFunc: () => GuildModule.Ins.jumpToGuild(),
});
