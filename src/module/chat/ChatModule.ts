import { PerformType } from "@/core/constant/ClientEnum";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { List } from "@/extension/basecore/List";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import type { SentRequest } from "@/extension/socket/SentRequest";
import type { Fill } from "@/extension/socket/fields";
import {
  type ChatListInfo_Chat_S2C, EChatChannelType_Chat_Enum as Channel, type GetChatList_Chat_C2S, type HasReadMaxMsgId_Chat_S2C,
  type SChatMsg_Chat_S2C,
} from "@/proxy/proto/ChatProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { ChatProxy } from "@/proxy/proxy/ChatProxy";
import { SERVERS_TALK_AFTER } from "@/rules/chat";
import { MailModule } from "../mail/MailModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { isShownAtHome, sensitiveCheck, textFlowOfMessage } from "./chatText";

export enum ChatModuleEventType {
  UpdateMessageList,
  UpdateChatList,
  NewMsg,
  RemovePrivateTalk,
  SendMessageRResponse,
  BroadcastPopComplete,
  ShowBroadcastMsg,
  SelectEmoji,
  SelectPlayerPm,
  HasReadMaxMsgIdListUpdate,
  OneHasReadMaxMsgIdListUpdate,
  DeletMsg,
  SelectChatElm,
  ChatElmTouchStart,
  CurChatTypeChanged,
  Translated,
}

/** A message with its text formatted for display. */
export class ChatMsgEntry {
  readonly textFlow: string;
  /** In the player's language; empty until it's requested. */
  translated = "";

  constructor(readonly info: SChatMsg_Chat_S2C) {
    this.textFlow = textFlowOfMessage(info);
  }

  get isBlocked(): boolean {
    return MailModule.Ins.isInBlackList(this.info.fromPlayer?.playerId ?? 0);
  }

  isWith(playerId: number): boolean {
    return this.info.fromPlayer?.playerId === playerId || this.info.toPlayer?.playerId === playerId;
  }
}

export const isWorldClosed = (): boolean => SDKMgr.Ins.getPerformConfig(PerformType.CloseWorldChat, 0 as number) === 1;

/** Key of the saved numbers of unread messages. */
const UNREAD_KEY = "ChatNewMsgCache";
const { ChatHangupView, ChatSamserverChannel, ChatGuildChannel, ChatZoneChannel } = NoticeType;

/** Messages by channel, and the numbers of unread ones. */
@MVCRegister
export class ChatModule extends BaseModule {
  static get Ins(): ChatModule {
    return ins(ChatModule);
  }

  declare readonly events: Carries<ChatModuleEventType, {
    [ChatModuleEventType.UpdateMessageList]: [request: Fill<GetChatList_Chat_C2S>, added: ChatMsgEntry[]];
    [ChatModuleEventType.NewMsg]: [entry: ChatMsgEntry];
    [ChatModuleEventType.BroadcastPopComplete]: [news: unknown];
    [ChatModuleEventType.SelectEmoji]: [face: string];
    [ChatModuleEventType.SelectPlayerPm]: [chosen: unknown];
    [ChatModuleEventType.OneHasReadMaxMsgIdListUpdate]: [record: HasReadMaxMsgId_Chat_S2C];
    [ChatModuleEventType.DeletMsg]: [channel: number, playerId: number];
    [ChatModuleEventType.SelectChatElm]: [entry: ChatMsgEntry];
    [ChatModuleEventType.ChatElmTouchStart]: [entry: ChatMsgEntry];
    [ChatModuleEventType.CurChatTypeChanged]: [channel: Channel];
  }>;

  static readonly ServerChatOpenLimint = SERVERS_TALK_AFTER;
  override readonly moduleId = Feature.Chat;
  readonly sensitiveCheck = sensitiveCheck;
  private readonly lists = Object.values(Channel).filter(Number.isInteger).map(() => new List<ChatMsgEntry>());
  private partners = new List<ChatListInfo_Chat_S2C>();
  /** Id of the last message read, by partner. */
  private readonly lastReadIds = new Map<number, number>();
  /** Numbers of unread messages, by channel. */
  private unread: Record<number, number> = {};
  private _curChannel = Channel.SameServer;
  /** News that the main screen hasn't shown yet. */
  readonly broadcastPopInfoQueue = new List<{ info: ChatMsgEntry }>();

  override onEnterGame(): void {
    this.unread = UserCacheMgr.Ins.getData(UNREAD_KEY) ?? {};
    // The messages of the open tab count as read.
    const unreadOfTab = (channel: Channel) => () => {
      if (this.curChannel === channel && UIMgr.Ins.isOpen("ChatView")) this.markRead(channel);
      return this.unread[channel] ?? 0;
    };
    NoticeMgr.Ins.registerCB(ChatHangupView, () => this.unread[Channel.EChatChannelTypeGuild] ?? 0, this, Feature.Chat);
    NoticeMgr.Ins.registerCB(ChatSamserverChannel, unreadOfTab(Channel.SameServer), this, Feature.Chat);
    NoticeMgr.Ins.registerCB(ChatGuildChannel, unreadOfTab(Channel.EChatChannelTypeGuild), this, Feature.Chat);
    NoticeMgr.Ins.registerCB(ChatZoneChannel, unreadOfTab(Channel.EChatChannelTypeZone), this, Feature.Chat);
    this.updateChatNotice();
  }

  override askData(): void {
    const channels = [Channel.SameServer, Channel.EChatChannelTypeGuild, Channel.EChatChannelTypePrivate];
    if (this.isZoneOpen) channels.push(Channel.EChatChannelTypeZone);
    for (const channelType of channels) this.requestPage(channelType);
  }

  /** The chat between servers may open while the player is online. */
  override onUpdateData(newDay: boolean): void {
    const isFirstDay = TimerManager.Ins.getServerOpenDays() === ChatModule.ServerChatOpenLimint;
    if (newDay && isFirstDay && UnlockMgr.Ins.checkPass(this.moduleId).allow) this.requestPage(Channel.EChatChannelTypeZone);
  }

  /** Requests the messages before `msgId`, or the latest ones. */
  requestPage(channelType: Channel, msgId = 0): void {
    const request = { channelType, msgId };
    ChatProxy.Ins.GetChatListRequest(request, [request]);
  }

  get isZoneOpen(): boolean {
    return TimerManager.Ins.getServerOpenDays() >= ChatModule.ServerChatOpenLimint;
  }

  get EnableTranslate(): boolean {
    return [ZoneType.SEA, ZoneType.EN].includes(ZoneUtils.Ins.area);
  }

  /** The channel that the chat screen shows. */
  get curChannel(): Channel {
    return this._curChannel;
  }

  set curChannel(channel: Channel) {
    this._curChannel = channel;
    this.dispatchEvent(ChatModuleEventType.CurChatTypeChanged, channel);
    this.markRead(channel);
    this.updateChatNotice();
  }

  GetMessageList(channel: Channel): List<ChatMsgEntry> {
    return this.lists[channel]!;
  }

  /** Returns a channel's messages without those of blocked players. */
  unblockedMessages(channel: Channel): ChatMsgEntry[] {
    return [...this.GetMessageList(channel)].filter(({ isBlocked }) => !isBlocked);
  }

  GetPrivatePlayerList(): List<ChatListInfo_Chat_S2C> {
    return this.partners;
  }

  SetMessageList(request: Fill<GetChatList_Chat_C2S>, messages: Iterable<SChatMsg_Chat_S2C>): void {
    const { channelType } = request;
    if (!channelType) return;
    const loadedEntries = [...this.lists[channelType]!];
    const loadedIds = new Set(loadedEntries.map(({ info }) => info.msgId));
    const added = [...messages].filter(({ msgId }) => !loadedIds.has(msgId)).map((info) => new ChatMsgEntry(info));
    this.lists[channelType] = List.of([...loadedEntries, ...added].sort((a, b) => a.info.msgId! - b.info.msgId!));
    this.dispatchEvent(ChatModuleEventType.UpdateMessageList, request, added);
  }

  SetPrivateChatList(partners: Iterable<ChatListInfo_Chat_S2C>): void {
    this.partners = List.of(partners);
    this.dispatchEvent(ChatModuleEventType.UpdateChatList);
  }

  AddNewMsg(info: SChatMsg_Chat_S2C | undefined): void {
    const { channelType, fromPlayer, sendDt } = info ?? {};
    if (!info || !channelType) return;
    const entry = new ChatMsgEntry(info);
    this.lists[channelType]!.add(entry);
    const senderId = fromPlayer?.playerId;
    if (channelType === (Channel.EChatChannelTypePrivate as number) && senderId !== PlayerModule.Ins.playerId) {
      const index = this.partners.getIndexByFunc(({ playerId }) => playerId === senderId);
      const partner = { playerId: senderId, dt: sendDt };
      if (index < 0) this.partners.add(partner);
      else this.partners.set(index, partner);
    }
    // Players who can't chat yet don't see news.
    if (isShownAtHome(info) && UnlockMgr.Ins.checkPass(this.moduleId).allow) {
      this.broadcastPopInfoQueue.add({ info: entry });
      this.dispatchEvent(ChatModuleEventType.ShowBroadcastMsg);
    }
    this.dispatchEvent(ChatModuleEventType.NewMsg, entry);
    this.setUnread(channelType, (this.unread[channelType] ?? 0) + 1);
    this.updateChatNotice();
  }

  /** Empties and reloads a channel whose members have changed. */
  resetChannel(channel: Channel): void {
    this.lists[channel] = new List();
    this.markRead(channel);
    this.dispatchEvent(ChatModuleEventType.UpdateMessageList, { channelType: channel }, []);
    this.updateChatNotice();
    this.requestPage(channel);
  }

  /** Deletes all messages of these players. */
  deleteMsgByPlayerIDs(ids: Iterable<number>): void {
    for (const id of ids) {
      this.lists.forEach((list, channel) => {
        const remainingEntries = [...list].filter(({ info }) => info.fromPlayer?.playerId !== id);
        if (remainingEntries.length === list.length) return;
        this.lists[channel] = List.of(remainingEntries);
        this.dispatchEvent(ChatModuleEventType.DeletMsg, channel, id);
      });
    }
  }

  // Private talks

  /** Returns the messages between the player and another one. */
  getDataProvider(channel: Channel, playerId: number): ChatMsgEntry[] {
    return [...this.GetMessageList(channel)].filter((entry) => entry.isWith(playerId));
  }

  getRecentMsg(playerId: number): ChatMsgEntry | null {
    let recentMsg: ChatMsgEntry | null = null;
    for (const entry of this.getDataProvider(Channel.EChatChannelTypePrivate, playerId)) {
      const { sendDt } = entry.info;
      if (sendDt && (!recentMsg || sendDt > recentMsg.info.sendDt!)) recentMsg = entry;
    }
    return recentMsg;
  }

  hasUnReadMsg(playerId: number): boolean {
    const recentMsg = this.getRecentMsg(playerId);
    return !!recentMsg && (this.lastReadIds.get(playerId) ?? -1) < recentMsg.info.msgId!;
  }

  /** Id of the partner who wrote the newest unread message, or 0. Ignores blocked players. */
  get lastUnread(): number {
    const partners = new Set([...this.partners].map(({ playerId }) => playerId));
    const isUnread = ({ info: { fromPlayer, msgId = 0 } }: ChatMsgEntry): boolean =>
      partners.has(fromPlayer?.playerId) && (this.lastReadIds.get(fromPlayer?.playerId ?? 0) ?? 0) < msgId;
    return this.unblockedMessages(Channel.EChatChannelTypePrivate).findLast(isUnread)?.info.fromPlayer?.playerId ?? 0;
  }

  /** Tells the server how far a talk has been read. */
  reportRead(playerId: number, msgId: number): SentRequest {
    const request = {
      channelType: Channel.EChatChannelTypePrivate, chatPlayerId: playerId, playerId: PlayerModule.Ins.playerId, msgId,
    };
    return ChatProxy.Ins.ReadMsgRequest(request, [request]);
  }

  SetHasReadMaxMsgIdList(records: Iterable<HasReadMaxMsgId_Chat_S2C>): void {
    this.lastReadIds.clear();
    for (const { fromPlayerId = 0, maxMsgId = 0 } of records) this.lastReadIds.set(fromPlayerId, maxMsgId);
    this.dispatchEvent(ChatModuleEventType.HasReadMaxMsgIdListUpdate);
  }

  updateHasReadMaxMsgIdList(playerId: number, record: HasReadMaxMsgId_Chat_S2C): void {
    this.lastReadIds.set(playerId, record.maxMsgId ?? 0);
    this.dispatchEvent(ChatModuleEventType.OneHasReadMaxMsgIdListUpdate, record);
  }

  /** Returns a partner's data from their last message, or else from the cache. */
  getPlayerBaseInfo(playerId: number): BaseInfo_GameDef_S2C | undefined {
    const lastMsg = this.getDataProvider(Channel.EChatChannelTypePrivate, playerId).at(-1)?.info;
    const partner = lastMsg?.fromPlayer?.playerId === playerId ? lastMsg.fromPlayer : lastMsg?.toPlayer;
    return partner ?? PlayerModule.Ins.publicPlayerData.get(PlayerModule.Ins.getPlayerDataKey(playerId))?.baseInfo;
  }

  /** The main screen's dot comes last: updating the channels' dots marks the open channel as read. */
  updateChatNotice(): void {
    NoticeMgr.Ins.updateNotice([ChatSamserverChannel, ChatGuildChannel, ChatZoneChannel, ChatHangupView]);
  }

  private markRead(channel: Channel): void {
    if (this.unread[channel]) this.setUnread(channel, 0);
  }

  private setUnread(channel: Channel, count: number): void {
    this.unread[channel] = count;
    UserCacheMgr.Ins.saveData(UNREAD_KEY, this.unread);
  }
}
