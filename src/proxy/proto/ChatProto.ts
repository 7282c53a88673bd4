import { int32, int64, list, message, obj, question, string, uint64 } from "@/extension/socket/fields";
import { BaseInfo_GameDef_S2C } from "./GameDefProto";

/** Chat channels. The client stores a channel's messages under this number. */
export enum EChatChannelType_Chat_Enum {
  EChatChannelTypeWorld = 0,
  EChatChannelTypeGuild = 1,
  EChatChannelTypeSystem = 2,
  EChatChannelTypePrivate = 3,
  SameServer = 4,
  EChatChannelTypeZone = 5,
  EChatChannelTypeNewZone = 6,
}

export enum EChatSendCheckType_Chat_Enum {
  None = 0,
  Length = 1,
}

const partner = { tPlayerId: int64 };

export class SChatMsg_Chat_S2C extends message({
  msgId: uint64,
  channelType: int32,
  fromPlayer: obj(() => BaseInfo_GameDef_S2C),
  toPlayer: obj(() => BaseInfo_GameDef_S2C),
  sendDt: int64,
  content: string,
  broadcastId: int32,
}) {}
/** A chat partner, and the time of their last message. */
export class ChatListInfo_Chat_S2C extends message({ playerId: int64, dt: int64 }) {}
export class HasReadMaxMsgId_Chat_S2C extends message({ fromPlayerId: uint64, maxMsgId: uint64 }) {}

const partners = { err: int64, chatList: list(obj(() => ChatListInfo_Chat_S2C)) };

/** Requests the messages before `msgId`, or the newest ones without it. */
export class GetChatList_Chat_C2S extends question({ channelType: int32, msgId: uint64 }) {}
export class GetChatListR_Chat_S2C extends message({
  err: int64,
  messageList: list(obj(() => SChatMsg_Chat_S2C)),
  chatList: list(obj(() => ChatListInfo_Chat_S2C)),
  hasReadMaxMsgIdList: list(obj(() => HasReadMaxMsgId_Chat_S2C)),
  unReadMaxMsgId: uint64,
}) {}
export class SendMessage_Chat_C2S extends message({
  channelType: int32, checkType: int32, content: string, moduleId: int32, params: string, playerId: int64, teamId: int64,
}) {}
export class SendMessageR_Chat_S2C extends message({ err: int64 }) {}
export class NewMessageP_Chat_S2C extends message({ message: obj(() => SChatMsg_Chat_S2C) }) {}
export class BroadcastP_Chat_S2C extends message({ message: obj(() => SChatMsg_Chat_S2C) }) {}
export class ReadMsg_Chat_C2S extends message({ channelType: int32, chatPlayerId: int64, playerId: int64, msgId: uint64 }) {}
export class ReadMsgR_Chat_S2C extends message({ err: int64 }) {}
export class AddChatList_Chat_C2S extends message(partner) {}
export class AddChatListR_Chat_S2C extends message(partners) {}
export class RemoveChatList_Chat_C2S extends message(partner) {}
export class RemoveChatListR_Chat_S2C extends message(partners) {}
/** `msgIds` are player ids. All messages of these players are deleted. */
export class DeleteChatMsgP_Chat_S2C extends message({ msgIds: list(int64) }) {}
export class GetServerBlackList_Chat_C2S extends question({}) {}
export class GetServerBlackListR_Chat_S2C extends message({ err: int64 }) {}
export class ServerBlackListP_Chat_S2C extends message({}) {}
export class ChatTeamInfoP_Chat_S2C extends message({}) {}
export class UpdateVersionP_Chat_S2C extends message({ client: string }) {}
