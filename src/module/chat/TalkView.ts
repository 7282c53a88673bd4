import { ListView } from "@/component/ui/list/ListView";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { GameMgr } from "@/core/manager/GameMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { EditBox, EditEvent } from "@/engine/components/EditBox";
import { ScrollEvent, ScrollView } from "@/engine/components/ScrollView";
import { Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { State } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameButton } from "@/extension/game/GameButton";
import { i18n } from "@/extension/language/i18n";
import { Outcome } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { type EChatChannelType_Chat_Enum as Channel, EChatSendCheckType_Chat_Enum as Check } from "@/proxy/proto/ChatProto";
import { ChatProxy } from "@/proxy/proxy/ChatProxy";
import { PlayerModule } from "../player/PlayerModule";
import { ChatModule, ChatModuleEventType as Event, type ChatMsgEntry } from "./ChatModule";
import { CheckedTexts } from "./checkedTexts";
import { EmojiNum } from "./chatText";

/** Seconds between two messages of the player. */
const SendCDTime = 5;
const maxMsgShow = 20;
/** With more pages than this, only the newest stays as the player comes to the newest message. Else a chat left open fills the memory. */
const MAX_PAGES = 5;
/** Offset of the list, in pixels, from which a pull at its top shows older messages. */
const PULL_OFFSET = -30;
/** Distance from the bottom, in pixels, within which the list follows new messages. */
const NEAR_BOTTOM = 8;
/** With fewer messages, the list always follows new ones. */
const MIN_MESSAGES_TO_STAY = 5;
/** Seconds for scrolling to the newest message. */
const GLIDE_SECONDS = 0.2;
/** When the last message was sent, by screen. It outlasts the screen, and so does the wait. */
const sendTimes = new State(() => new Map<string, number>());

/** Base class of chats: messages, input line, emojis and history. */
@RefClass
export abstract class TalkView extends bind(BasePanel, {
  chat_scr: ScrollView,
  chat_list: ListView,
  input_edt: EditBox,
  emoji_btn: GameButton,
  send_btn: GameButton,
  new_msg_tip: GameButton,
  refresh_tip_lb: Node,
  chat_emoji_gp: Node,
  chat_emoji_list: ListView,
}) {
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;
  /** Id of the first message shown, by channel. */
  private readonly firstIds = new Map<Channel, number>();
  private lastFetchId = 0;
  /** Whether the list is scrolling to the newest message. */
  private isGliding = false;
  private readonly texts = new CheckedTexts();

  protected abstract readonly channel: Channel;
  /** The channel's feature, which goes with each message; 0 between servers. */
  protected abstract readonly feature: number;
  /** Id of the receiver; 0 for everybody. */
  protected abstract readonly partner: number;
  /** Number of messages shown at first, and added with each pull. */
  protected readonly pageSize: number = maxMsgShow;
  /** All loaded messages of the talk. */
  abstract readonly messages: ChatMsgEntry[];

  override init(_root: Node): void {
    const { input_edt, chat_emoji_gp, chat_emoji_list } = this.ui;
    input_edt.maxLength = Number(ConfigMgr.getConstValue("contentLengthLimit")) || 24;
    chat_emoji_gp.active = false;
    chat_emoji_list.dataProvider = Array.from({ length: EmojiNum }, (_, i) => String(i + 1).padStart(2, "0"));
  }

  override addEvents(): void {
    const { chat_scr, input_edt, emoji_btn, send_btn, new_msg_tip, chat_emoji_gp } = this.ui;
    this.onPress(send_btn, this.send);
    this.listen(input_edt.node, EditEvent.Return, this.send);
    this.onPress(emoji_btn, () => {
      chat_emoji_gp.active = !chat_emoji_gp.active;
    });
    this.listen(chat_emoji_gp, NodeEvent.TouchEnd, () => {
      chat_emoji_gp.active = false;
    });
    this.onPress(new_msg_tip, this.glide);
    this.listen(chat_scr.node, ScrollEvent.Scrolling, this.onScroll);
    this.listen(chat_scr.node, [ScrollEvent.Ended, NodeEvent.TouchStart], () => {
      this.isGliding = false;
    });
    // A long pull ends below the list.
    this.listen(chat_scr.node, [NodeEvent.TouchEnd, NodeEvent.TouchCancel], () => {
      if (chat_scr.offsetY < PULL_OFFSET) this.showOlder();
    });
    this.listen(ChatModule.Ins, Event.SelectEmoji, (_event, [face]) => {
      // Another chat may be open beneath the one that was tapped.
      if (UIMgr.Ins.getTopView(UILayerType.View) === this) this.addFace(face);
    });
    this.listen(ChatModule.Ins, Event.NewMsg, (_event, [entry]) => this.onNewMsg(entry));
    this.listen(ChatModule.Ins, Event.UpdateMessageList, this.onPage);
    this.listen(ChatModule.Ins, Event.DeletMsg, (_event, [channel]) => {
      if (channel === this.channel) this.draw();
    });
  }

  override onClose(): void {
    this.ui.input_edt.blur();
    this.lastFetchId = 0;
  }

  /** Shows the newest messages. */
  protected showNewest(): void {
    this.lastFetchId = 0;
    this.firstIds.set(this.channel, this.startOf(this.messages));
    this.draw(0);
  }

  /** Shows the channel from its newest message up. Older ones that the player has pulled in stay. */
  protected showChannel(): void {
    if (this.firstIds.has(this.channel) && !this.isLong) this.draw(0);
    else this.showNewest();
  }

  private get firstId(): number {
    return this.firstIds.get(this.channel) ?? 0;
  }

  private get shownMessages(): ChatMsgEntry[] {
    return this.messages.filter(({ info }) => info.msgId! >= this.firstId);
  }

  private get isLong(): boolean {
    return this.shownMessages.length > MAX_PAGES * this.pageSize;
  }

  /** Draws the messages. By default the distance from the bottom stays the same. */
  protected draw(distance = this.distance): void {
    const { chat_list, chat_scr } = this.ui;
    chat_list.dataProvider = this.shownMessages;
    chat_list.content.updateLayout();
    chat_scr.scrollToOffset({ y: chat_scr.getMaxScrollOffset().y - distance });
    this.onScroll();
  }

  protected onNewMsg(entry: ChatMsgEntry): void {
    if (entry.info.channelType !== (this.channel as number) || !this.messages.includes(entry)) return;
    const { chat_scr, chat_list, new_msg_tip } = this.ui;
    const isMine = entry.info.fromPlayer?.playerId === PlayerModule.Ins.playerId;
    const isReadingOlder = this.distance > NEAR_BOTTOM && chat_list.dataProvider.length >= MIN_MESSAGES_TO_STAY;
    const staysInPlace = !isMine && !this.isGliding && isReadingOlder;
    const { offsetY } = chat_scr;
    this.draw(0);
    chat_scr.scrollToOffset({ y: offsetY });
    if (staysInPlace) new_msg_tip.node.active = true;
    else this.glide();
  }

  private glide(): void {
    if (this.isLong) this.showFrom(this.messages);
    this.ui.chat_scr.scrollToBottom(GLIDE_SECONDS);
    this.isGliding = true;
  }

  /** Shows the last page of these messages, and all after them. What the player sees stays in place. */
  private showFrom(talk: readonly ChatMsgEntry[]): void {
    this.firstIds.set(this.channel, this.startOf(talk));
    this.draw();
  }

  /** Returns the id of the first of the last `pageSize` messages. */
  private startOf(talk: readonly ChatMsgEntry[]): number {
    return talk[Math.max(talk.length - this.pageSize, 0)]?.info.msgId ?? 0;
  }

  /** Distance from the bottom, in pixels. */
  private get distance(): number {
    const { chat_scr } = this.ui;
    return chat_scr.getMaxScrollOffset().y - chat_scr.offsetY;
  }

  private onScroll(): void {
    const { chat_scr, refresh_tip_lb, new_msg_tip } = this.ui;
    refresh_tip_lb.active = chat_scr.offsetY < PULL_OFFSET;
    if (this.distance <= NEAR_BOTTOM) new_msg_tip.node.active = false;
  }

  /** Shows older messages, which are loaded from the server if needed. */
  private showOlder(): void {
    const isEmpty = !this.ui.chat_list.dataProvider.length;
    const older = this.messages.filter(({ info }) => isEmpty || info.msgId! < this.firstId);
    if (older.length) return this.showFrom(older);
    const [oldest] = ChatModule.Ins.GetMessageList(this.channel);
    const msgId = oldest?.info.msgId ?? 0;
    if (msgId === this.lastFetchId) return PopMgr.Ins.show(i18n("没有历史记录"));
    this.lastFetchId = msgId;
    ChatModule.Ins.requestPage(this.channel, msgId);
  }

  /** If a page has no message of this talk, the page before it is requested. */
  private onPage(_event: number, [request]: EventArgs): void {
    // The guild may be another one now.
    if (!request.msgId) this.firstIds.delete(request.channelType);
    if (request.channelType !== this.channel) return;
    if (!request.msgId) this.showNewest();
    else if (request.msgId === this.lastFetchId) this.showOlder();
  }

  private addFace(face: string): void {
    const { input_edt } = this.ui;
    const text = `${input_edt.string}/${face}`;
    if (text.length <= input_edt.maxLength) input_edt.enter(text);
    else this.onFull();
  }

  /** Called when the input line is full. */
  protected onFull(): void {}

  private send(): void {
    const { input_edt, chat_emoji_gp } = this.ui;
    const content = input_edt.string;
    const waitSeconds = (sendTimes.value.get(this.name) ?? -Infinity) + SendCDTime - GameMgr.Ins.serverTime;
    if (waitSeconds >= 0) return PopMgr.Ins.show(i18n`口舌干燥的，请休息${Math.ceil(waitSeconds)}秒`);
    if (!content.trim()) return PopMgr.Ins.show(i18n("不能发送空消息"));
    const receiver = { channelType: this.channel, moduleId: this.feature, playerId: this.partner, teamId: 0 };
    this.texts.send([{ text: content }], ([text]) => {
      const message = { ...receiver, checkType: Check.Length, content: text, params: "" };
      return ChatProxy.Ins.SendMessageRequest(message).whenEnded((outcome) => {
        if (outcome !== Outcome.Reply) return;
        sendTimes.value.set(this.name, GameMgr.Ins.serverTime);
        chat_emoji_gp.active = false;
        // The player may have gone on typing.
        if (input_edt.string === content) input_edt.string = "";
      });
    });
  }
}
