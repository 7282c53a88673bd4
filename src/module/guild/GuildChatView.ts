import { ListView } from "@/component/ui/list/ListView";
import { SubView } from "@/core/view/SubView";
import { ScrollView } from "@/engine/components/ScrollView";
import { Node } from "@/engine/Node";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { EChatChannelType_Chat_Enum as Channel } from "@/proxy/proto/ChatProto";
import { ChatModule, ChatModuleEventType as Event, type ChatMsgEntry } from "../chat/ChatModule";
import { isShownAtHome } from "../chat/chatText";
import { openScreen } from "../common/openScreen";
import { EmailEventType, MailModule } from "../mail/MailModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import type { NoticeOptions } from "../notice/NoticeImg";
import "./GuildMiniChatItemComp";

export interface GuildChatViewVo {
  channel?: Channel;
  isNeedRp?: boolean;
  noticeType?: number;
  noticeParams?: NoticeOptions;
  /** Whether the strip follows the channel that the player chooses in the chat screen. */
  isCacheCurChannelType?: boolean;
}

const MAX_MESSAGES = 10;
/** Seconds for scrolling to a new message. */
const SCROLL_SECONDS = 0.2;

/** A channel's last messages as a strip for other screens, without scrolling news. A tap opens the chat. */
export class GuildChatView extends bind(SubView, {
  chat_mini_btn: GameButton,
  chat_mini_scr: ScrollView,
  chat_mini_list: ListView,
  rpParent: Node,
}) {
  private params: GuildChatViewVo = {};
  private channel = Channel.EChatChannelTypeGuild;

  override initRunData(params: GuildChatViewVo): void {
    this.params = params;
    this.channel = params.channel || Channel.SameServer;
  }

  override addEvents(): void {
    const { chat_mini_btn, rpParent } = this.ui;
    const { noticeType, noticeParams, isNeedRp, isCacheCurChannelType } = this.params;
    const chat = ChatModule.Ins;
    /** The events carry a channel, or a message. */
    const onChange = (_event: number, [changed]: EventArgs): void => {
      const channel = changed.channelType ?? changed.info?.channelType ?? changed;
      if (channel === this.channel) this.updateContent();
    };
    this.onPress(chat_mini_btn, () => openScreen("ChatView", { channelType: this.channel }));
    this.listen(chat, [Event.UpdateMessageList, Event.DeletMsg], onChange);
    this.listen(chat, Event.NewMsg, (event, args) => {
      const lastMessage = this.lastMessage;
      onChange(event, args);
      if (this.lastMessage !== lastMessage) this.scrollToNewest();
    });
    this.listen(MailModule.Ins, EmailEventType.BlackListUpdate, this.updateContent);
    if (isCacheCurChannelType) this.listen(chat, Event.CurChatTypeChanged, () => this.setChannel(chat.curChannel));
    if (isNeedRp) this.undo(NoticeMgr.Ins.addNoticeListener(noticeType, rpParent, noticeParams));
    this.setChannel(this.channel);
  }

  setChannel(channel: Channel): void {
    this.channel = channel;
    // The red dot is for news on the guild's channel.
    this.ui.rpParent.active = !!this.params.isNeedRp && channel !== Channel.EChatChannelTypeGuild;
    this.updateContent();
  }

  /** Looks from the end: a busy channel has thousands. */
  private newestMessages(): ChatMsgEntry[] {
    const list = ChatModule.Ins.GetMessageList(this.channel);
    const messages: ChatMsgEntry[] = [];
    for (let i = list.length - 1; i >= 0 && messages.length < MAX_MESSAGES; i--) {
      const entry = list.get(i)!;
      if (!entry.isBlocked && !isShownAtHome(entry.info)) messages.unshift(entry);
    }
    return messages;
  }

  private get lastMessage(): unknown {
    return this.ui.chat_mini_list.dataProvider.at(-1);
  }

  private scrollToNewest(): void {
    const { chat_mini_list, chat_mini_scr } = this.ui;
    const y = chat_mini_scr.offsetY;
    chat_mini_scr.scrollToOffset({ y: y - (chat_mini_list.node.children.at(-1)?.height ?? 0) });
    chat_mini_scr.scrollToOffset({ y }, SCROLL_SECONDS);
  }

  updateContent(): void {
    const { chat_mini_list, chat_mini_scr } = this.ui;
    chat_mini_list.dataProvider = this.newestMessages();
    const { content, node } = chat_mini_list;
    const { height } = chat_mini_scr.node;
    // Shows only whole messages. If the last one is longer than the strip, it shows that one's beginning.
    let shownHeight = -content.spacingY;
    for (const row of [...node.children].reverse()) {
      const heightWithRow = shownHeight + content.spacingY + row.height;
      if (shownHeight > 0 && heightWithRow > height) break;
      shownHeight = heightWithRow;
    }
    content.paddingBottom = Math.max(0, height - shownHeight);
    content.updateLayout();
    chat_mini_scr.scrollToOffset({ y: node.height - content.paddingBottom - shownHeight });
  }
}
