import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { SubView } from "@/core/view/SubView";
import { Node } from "@/engine/Node";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { EChatChannelType_Chat_Enum as Channel } from "@/proxy/proto/ChatProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { ChatModule, ChatModuleEventType as Event, isWorldClosed } from "../chat/ChatModule";
import { openScreen } from "../common/openScreen";
import { GuildChatView } from "../guild/GuildChatView";
import { EmailEventType, MailModule } from "../mail/MailModule";
import { NoticeType } from "../notice/NoticeType";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";
import { HangUpModule, HangUpModuleEventType } from "./HangUpModule";

/** The chat on the main screen: the last messages, and the head of the sender of a private one. */
export class HangUpChat extends bind(SubView, { gp_chat: Node, btn_pm: GameButton, pm_head: PlayerHeadDataComponent }) {
  private readonly strip = new GuildChatView();
  private isShown = false;

  override init(root: Node): void {
    super.init(root);
    this.strip.init(this.ui.gp_chat);
  }

  override addEvents(): void {
    const chat = ChatModule.Ins;
    this.onPress(this.ui.btn_pm, () => openScreen("ChatPmView", { privateId: chat.lastUnread }));
    const { NewMsg, HasReadMaxMsgIdListUpdate, OneHasReadMaxMsgIdListUpdate, UpdateChatList } = Event;
    this.listen(chat, [NewMsg, HasReadMaxMsgIdListUpdate, OneHasReadMaxMsgIdListUpdate, UpdateChatList], this.showPartner);
    this.listen(MailModule.Ins, EmailEventType.BlackListUpdate, this.showPartner);
    this.listen(HangUpModule.Ins, HangUpModuleEventType.ChallengeInfoUpdate, this.showStrip);
    this.undo(() => this.strip.dispose());
    this.isShown = false;
    this.showStrip();
    this.showPartner();
  }

  private showStrip(): void {
    const isOpen = UnlockMgr.Ins.checkPass(Feature.ChatServer).allow;
    if (!isOpen) this.strip.hide();
    if (!isOpen || this.isShown) return;
    this.isShown = true;
    const { curChannel } = ChatModule.Ins;
    this.strip.initRunData({
      channel: isWorldClosed() && curChannel === Channel.SameServer ? Channel.EChatChannelTypeGuild : curChannel,
      isNeedRp: true,
      noticeType: NoticeType.ChatHangupView,
      noticeParams: { showNum: true },
      isCacheCurChannelType: true,
    });
    this.strip.show();
  }

  private showPartner(): void {
    const { btn_pm, pm_head } = this.ui;
    const playerId = ChatModule.Ins.lastUnread;
    btn_pm.node.active = !!playerId;
    if (playerId) pm_head.setData({ baseInfo: ChatModule.Ins.getPlayerBaseInfo(playerId) });
  }
}
