import { int32, int64, list, message, obj, string, uint32, uint64 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

export enum EMailStatus_Mail_Enum {
  EMailStatusUnread = 0,
  EMailStatusRead = 1,
}

/** What a value of a mail's template is: a text, things with their numbers, or a name. */
export enum EMailValueType_Mail_Enum {
  EMailValueTypeText = 1,
  EMailValueTypeCode = 2,
  EMailValueTypeCommon = 3,
}

/** Kinds of mail that are more than the key of their template. */
export enum EMailType_Mail_Enum {
  EMailTypeSystem = 1,
  EMailTypeReward = 2,
  EMailTypeGuildKillReward = 5,
  EMailTypeGuildBossHurt = 6,
  EMailTypeRecharge = 7,
  EMailTypeCreateRole = 8,
  EMailTypePersonalMessage = 176,
  EMailTypeFriendPet = 208,
  EMailTypeFriendPetAutoMerge = 210,
  EMailTypeEliminationBetWin = 524, EMailTypeEliminationBetLose = 525, EMailTypeEliminationBetSettlement = 526,
}

/** `content`, `propertys` and `attachs` are JSON lists, `ext` is a JSON record. */
export class MailInfo_Mail_S2C extends message({
  uuid: string, key: uint32, status: uint32, theme: string, content: string, propertys: string, attachs: string,
  sendTime: uint64, expireTime: uint64, ext: string,
}) {}

const mails = { mailList: list(obj(() => MailInfo_Mail_S2C)) };
const blocked = { err: int32, blackList: list(int64) };

export class GetMailList_Mail_C2S extends message({}) {}
export class GetMailListR_Mail_S2C extends message({ err: int32, ...mails }) {}
/** No `uuid` stands for all regular mails, "FriendPet" for all of pets. */
export class ReadMail_Mail_C2S extends message({ uuid: string }) {}
export class ReadMailR_Mail_S2C extends message({
  err: int32,
  clientReward: obj(() => SClientReward_GameDef_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
  uuids: list(string),
}) {}
export class DelMail_Mail_C2S extends message({ uuids: list(string) }) {}
export class DelMailR_Mail_S2C extends message({ err: int32, uuids: list(string) }) {}
export class NewMailP_Mail_S2C extends message({ mail: obj(() => MailInfo_Mail_S2C) }) {}
export class AutoDelMailP_Mail_S2C extends message({ uuids: list(string) }) {}
export class AddPersonalMail_Mail_C2S extends message({ playerId: int64, content: string }) {}
export class AddPersonalMailR_Mail_S2C extends message({ err: int32 }) {}
export class AutoModMailP_Mail_S2C extends message(mails) {}
export class GetMailBlackList_Mail_C2S extends message({}) {}
export class GetMailBlackListR_Mail_S2C extends message(blocked) {}
export class JoinMailBlackList_Mail_C2S extends message({ blackId: int64 }) {}
export class JoinMailBlackListR_Mail_S2C extends message(blocked) {}
export class TickOutMailBlackList_Mail_C2S extends message({ blackId: int64 }) {}
export class TickOutMailBlackListR_Mail_S2C extends message(blocked) {}
