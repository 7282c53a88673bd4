import { list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import {
  BaseInfo_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C, SimpleHero_GameDef_S2C, SReward_GameDef_S2C,
} from "./GameDefProto";

/** Today's counts. `askHelpTimes` is the gold earned by pets. */
export class TimesInfo_FriendPet_S2C extends message({
  interactTimes: uint32,
  askHelpTimes: uint64,
  catchTimes: uint32,
  rebelTimes: uint32,
}) {}
/** An interaction with a pet. `id` is a row of `FriendPetInteractLO`. */
export class PetReocrd_FriendPet_S2C extends message({ id: uint32, dt: uint32, baseInfo: obj(() => BaseInfo_GameDef_S2C) }) {}
export class PetInfo_FriendPet_S2C extends message({
  baseInfo: obj(() => BaseInfo_GameDef_S2C),
  catchDt: uint32,
  petRecords: list(obj(() => PetReocrd_FriendPet_S2C)),
}) {}
export class WorkInfo_FriendPet_S2C extends message({
  baseInfo: obj(() => BaseInfo_GameDef_S2C),
  rewards: list(obj(() => SReward_GameDef_S2C)),
  reason: uint32,
}) {}
export class GetFriendPetInfo_FriendPet_C2S extends question({}) {}
export class GetFriendPetInfoR_FriendPet_S2C extends message({
  err: uint32,
  master: obj(() => PetInfo_FriendPet_S2C),
  petInfos: list(obj(() => PetInfo_FriendPet_S2C)),
  timesInfo: obj(() => TimesInfo_FriendPet_S2C),
  workInfos: list(obj(() => WorkInfo_FriendPet_S2C)),
}) {}
/** A player who can be captured. `identity` is a `FriendPetIdentity`. */
export class SelectPetInfo_FriendPet_S2C extends message({ baseInfo: obj(() => BaseInfo_GameDef_S2C), identity: uint32 }) {}
export class SelectPetList_FriendPet_C2S extends question({}) {}
export class SelectPetListR_FriendPet_S2C extends message({ err: uint32, selectList: list(obj(() => SelectPetInfo_FriendPet_S2C)) }) {}
export class CatchPet_FriendPet_C2S extends message({ playerId: uint64 }) {}
/** The battle follows in a message of its own. */
export class CatchPetR_FriendPet_S2C extends message({
  err: uint32,
  playerId: uint64,
  battleUuid: string,
  result: uint32,
  clientCost: obj(() => SClientCost_GameDef_S2C),
}) {}
export class AskForHelp_FriendPet_C2S extends message({ playerId: uint64 }) {}
export class AskForHelpR_FriendPet_S2C extends message({ err: uint32 }) {}
export class Rebel_FriendPet_C2S extends message({}) {}
export class RebelR_FriendPet_S2C extends message({
  err: uint32,
  battleUuid: string,
  result: uint32,
  clientCost: obj(() => SClientCost_GameDef_S2C),
}) {}
export class ReleasePet_FriendPet_C2S extends message({ playerId: uint64 }) {}
export class ReleasePetR_FriendPet_S2C extends message({ err: uint32 }) {}
export class Interact_FriendPet_C2S extends message({ playerId: uint64, id: uint32 }) {}
export class InteractR_FriendPet_S2C extends message({ err: uint32, clientReward: obj(() => SClientReward_GameDef_S2C) }) {}
export class GetWorkRewards_FriendPet_C2S extends message({ playerId: uint64 }) {}
export class GetWorkRewardsR_FriendPet_S2C extends message({ err: uint32, clientReward: obj(() => SClientReward_GameDef_S2C) }) {}
export class WorkEndP_FriendPet_S2C extends message({ info: obj(() => WorkInfo_FriendPet_S2C) }) {}
export class WorkNewRecordP_FriendPet_S2C extends message({ playerId: uint64, record: obj(() => PetReocrd_FriendPet_S2C) }) {}
export class EntityInfo_FriendPet_S2C extends message({ type: uint32, code: uint32 }) {}
/** The player's master or pets have changed. */
export class MasterChangeP_FriendPet_S2C extends message({ master: obj(() => PetInfo_FriendPet_S2C) }) {}
export class GetRecords_FriendPet_C2S extends question({}) {}
export class GetRecordsR_FriendPet_S2C extends message({ err: uint32, records: list(obj(() => PetReocrd_FriendPet_S2C)) }) {}
/** `id`: a row of `BroadcastLO`; `baseInfo`: the player concerned. */
export class BroadcastRecord_FriendPet_S2C extends message({
  id: uint32,
  baseInfo: obj(() => BaseInfo_GameDef_S2C),
  dt: uint32,
  likes: uint32,
}) {}
export class LikeCountInfo_FriendPet_S2C extends message({ times: uint32 }) {}
export class GetBroadcastRecords_FriendPet_C2S extends question({}) {}
export class GetBroadcastRecordsR_FriendPet_S2C extends message({
  err: uint32,
  records: list(obj(() => BroadcastRecord_FriendPet_S2C)),
  likeCountInfo: obj(() => LikeCountInfo_FriendPet_S2C),
}) {}
export class Like_FriendPet_C2S extends message({ id: uint32 }) {}
export class LikeR_FriendPet_S2C extends message({ err: uint32, likeCountInfo: obj(() => LikeCountInfo_FriendPet_S2C) }) {}
export class BuyCatchTimes_FriendPet_C2S extends message({ num: uint32 }) {}
export class BuyCatchTimesR_FriendPet_S2C extends message({ err: uint32, timesInfo: obj(() => TimesInfo_FriendPet_S2C) }) {}
export class GetCurWorkRewards_FriendPet_C2S extends message({ playerId: uint64 }) {}
export class GetCurWorkRewardsR_FriendPet_S2C extends message({ err: uint32, clientReward: obj(() => SClientReward_GameDef_S2C) }) {}
export class RevengeInfo_FriendPet_S2C extends message({ baseInfo: obj(() => BaseInfo_GameDef_S2C), dt: uint32 }) {}
export class GetRevengeList_FriendPet_C2S extends question({}) {}
export class GetRevengeListR_FriendPet_S2C extends message({ err: uint32, revengeList: list(obj(() => RevengeInfo_FriendPet_S2C)) }) {}
/** A player concerned by a letter. `heroList` is sent once it has been read. */
export class MailEntityInfo_FriendPet_S2C extends message({
  playerId: uint64,
  name: string,
  baseInfo: obj(() => BaseInfo_GameDef_S2C),
  heroList: list(obj(() => SimpleHero_GameDef_S2C)),
}) {}
export class PetMailInfo_FriendPet_S2C extends message({
  uuid: string,
  type: uint32,
  status: uint32,
  result: uint32,
  pet: obj(() => MailEntityInfo_FriendPet_S2C),
  master: obj(() => MailEntityInfo_FriendPet_S2C),
  otherMaster: obj(() => MailEntityInfo_FriendPet_S2C),
  sendTime: uint32,
  expireTime: uint32,
  battleUuid: string,
}) {}
export class GetPetMailList_FriendPet_C2S extends question({}) {}
export class GetPetMailListR_FriendPet_S2C extends message({ err: uint32, mailList: list(obj(() => PetMailInfo_FriendPet_S2C)) }) {}
/** Without `uuid`, reads all. */
export class ReadPetMail_FriendPet_C2S extends message({ uuid: string }) {}
export class ReadPetMailR_FriendPet_S2C extends message({ err: uint32, mail: obj(() => PetMailInfo_FriendPet_S2C) }) {}
export class DelPetMail_FriendPet_C2S extends message({ uuid: string }) {}
export class DelPetMailR_FriendPet_S2C extends message({ err: uint32, delList: list(string) }) {}
export class NewMailP_FriendPet_S2C extends message({}) {}
