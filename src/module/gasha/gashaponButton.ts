import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { BTN_ID, BUTTON_TYPE, isFeatureOpen, mainButton } from "../main/MainBtnConfig";
import { NoticeType } from "../notice/NoticeType";

mainButton(BTN_ID.Gacha, {
  icon: "hangup/new_ui/common_icon_zhaomu",
  label: "宠物店",
  buttonType: BUTTON_TYPE.LEFT_BOTTOM,
  noticeType: NoticeType.GashaponAndTormaker,
  isOpenFunc: () => isFeatureOpen(Feature.HeroGaCha),
  clickFunc: () => JumpMgr.Ins.jumpTo(Feature.HeroGaCha),
});
