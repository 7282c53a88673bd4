import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { EChatChannelType_Chat_Enum as Channel } from "@/proxy/proto/ChatProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { openScreen } from "../common/openScreen";
import { ChatModule, ChatModuleEventType as Event, type ChatMsgEntry } from "./ChatModule";
import type { ChatPmPlayerItemVo } from "./ChatPmPlayerItem";
import { TalkView } from "./TalkView";

/** Seconds for scrolling to the chosen head. */
const SCROLL_SECONDS = 0.2;

/** Private talks, chosen by the partners' heads. */
@RefClass
export class ChatPmView extends bind(TalkView, { pm_head_list: ScrollerListComponent }) {
  static override readonly demo = (): unknown => ({ privateId: ChatModule.Ins.GetPrivatePlayerList().getArray()[0]?.playerId });
  override skinName = "chat/prefabs/view/ChatPmView";
  protected override readonly channel = Channel.EChatChannelTypePrivate;
  protected override readonly feature = Feature.ChatPrivate;
  protected override readonly pageSize = Infinity;
  private curPrivateId = 0;
  /** Id of the message that is being reported as read. */
  private reportedId = 0;

  override addEvents(): void {
    super.addEvents();
    this.listen(ChatModule.Ins, Event.SelectPlayerPm, (_event, [chosen]) => {
      const { listInfo } = chosen as ChatPmPlayerItemVo;
      if (listInfo) {
        this.choose(listInfo.playerId!);
        // Leaves the heads where the player has scrolled them.
        return this.updatePmHeadList();
      }
      if (!UnlockMgr.Ins.checkPass(Feature.Friend, true).allow) return;
      openScreen("FriendView");
      this.close();
    });
    const { UpdateChatList, HasReadMaxMsgIdListUpdate, OneHasReadMaxMsgIdListUpdate } = Event;
    this.listen(ChatModule.Ins, [UpdateChatList, HasReadMaxMsgIdListUpdate], this.showHeads);
    this.listen(ChatModule.Ins, OneHasReadMaxMsgIdListUpdate, this.updatePmHeadList);
  }

  override updateView(data?: { privateId?: number }): void {
    if (!data?.privateId) return this.close();
    this.choose(data.privateId);
    this.showHeads();
  }

  protected override get partner(): number {
    return this.curPrivateId;
  }

  override get messages(): ChatMsgEntry[] {
    return ChatModule.Ins.getDataProvider(this.channel, this.curPrivateId);
  }

  protected override draw(distance?: number): void {
    super.draw(distance);
    const recentId = ChatModule.Ins.getRecentMsg(this.curPrivateId)?.info.msgId ?? 0;
    if (recentId === this.reportedId || !ChatModule.Ins.hasUnReadMsg(this.curPrivateId)) return;
    this.reportedId = recentId;
    ChatModule.Ins.reportRead(this.curPrivateId, recentId).whenEnded(() => {
      this.reportedId = 0;
    });
  }

  protected override onNewMsg(entry: ChatMsgEntry): void {
    super.onNewMsg(entry);
    this.updatePmHeadList();
  }

  private choose(playerId: number): void {
    this.curPrivateId = playerId;
    this.showNewest();
  }

  /** Shows the partners' heads, and scrolls to the chosen one, or else to the first. */
  private showHeads(): void {
    this.updatePmHeadList();
    const { pm_head_list } = this.ui;
    const chosenIndex = pm_head_list.dataProvider.findIndex(({ isSelect }: ChatPmPlayerItemVo) => isSelect);
    pm_head_list.scrollToIndex(Math.max(chosenIndex, 0), SCROLL_SECONDS);
  }

  private updatePmHeadList(): void {
    const partners = [...ChatModule.Ins.GetPrivatePlayerList()];
    if (!partners.length) return this.close();
    const heads: ChatPmPlayerItemVo[] = partners.map((listInfo) => ({ listInfo, isSelect: listInfo.playerId === this.curPrivateId }));
    this.ui.pm_head_list.replaceAll([...heads, { listInfo: null, isSelect: false }]);
  }
}
