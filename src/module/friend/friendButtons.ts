import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { openScreen } from "../common/openScreen";
import { BTN_ID, BUTTON_TYPE, isFeatureOpen, isUnlocked, mainButton } from "../main/MainBtnConfig";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { FriendHomelandMainViewOpenWay } from "./FriendViewType";

mainButton(BTN_ID.FRIEND, {
  icon: "hangup/new_ui/common_icon_haoyou",
  label: "好友",
  buttonType: BUTTON_TYPE.LEFT_BOTTOM,
  noticeType: NoticeType.Friend,
  isShowWhenModuleLock: true,
  isOpenFunc: () => isUnlocked(Feature.Friend),
  clickFunc: () => openScreen("FriendView"),
});

mainButton(BTN_ID.HOMELAND, {
  icon: "hangup/new_ui/common_icon_jiayuan",
  label: "家园",
  buttonType: BUTTON_TYPE.ICON,
  noticeType: NoticeType.FriendHomeLand,
  isShowWhenModuleLock: true,
  isOpenFunc: () => isFeatureOpen(Feature.FriendHome),
  clickFunc() {
    if (!UnlockMgr.Ins.checkPass(Feature.FriendHome, true).allow) return;
    openScreen("FriendHomelandMainView", { playerId: PlayerModule.Ins.playerId, openWay: FriendHomelandMainViewOpenWay.None });
  },
});
