import { bool, list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import {
  BaseInfo_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C, SimpleTeamInfo_GameDef_S2C,
} from "./GameDefProto";

export enum EFriendType_Friend_Enum {
  Stranger = 0,
  Friend = 1,
  /** The player has sent a request. */
  Asked = 2,
}

export enum FriendGoodsOperationType_Friend_Enum {
  /** Gives a gift and takes the one received. */
  Exchange = 0,
  Give = 1,
  Take = 2,
}

export enum FriendGoodsType_Friend_Enum {
  Zero = 0,
  FriendCatchBall = 1,
}

export enum FriendRewardGiveType_Friend_Enum {
  Heart = 1,
}

export enum FriendPetIdentity_Friend_Enum {
  Tourist = 0,
  Master = 1,
  Pet = 2,
}

export enum FriendPetMailStatus_Friend_Enum {
  Unread = 0,
  Read = 1,
}

export enum FriendPetMailType_Friend_Enum {
  CatchPet1 = 1,
  CatchPet2 = 2,
  Rebel = 3,
  Release = 4,
  Disturb = 5,
}

export enum FriendPetRecordType_Friend_Enum {
  Caught = 1,
  Left = 2,
}

export enum FriendPetWorkEndReason_Friend_Enum {
  Released = 1,
  Lost = 2,
}

/** Parts of a homeland that can be damaged. */
export enum FriendDisturbType_Friend_Enum {
  Sofa = 1,
  Wall = 2,
  Floor = 3,
  Wall2 = 4,
}

export class FriendInfo_Friend_S2C extends message({ baseInfo: obj(() => BaseInfo_GameDef_S2C), relation: uint32, disturbFlag: string }) {}
export class GetFriendList_Friend_C2S extends question({}) {}
export class GetFriendListR_Friend_S2C extends message({ err: uint32, friendList: list(obj(() => FriendInfo_Friend_S2C)) }) {}
export class SelectFriend_Friend_C2S extends message({ friendId: uint64 }) {}
export class SelectFriendR_Friend_S2C extends message({ err: uint32 }) {}
export class AddFriend_Friend_C2S extends message({ friendId: uint64 }) {}
/** The result: a pending request, or a friendship if the other player had asked, too. */
export class AddFriendR_Friend_S2C extends message({ err: uint32, info: obj(() => FriendInfo_Friend_S2C) }) {}
export class GetRequestList_Friend_C2S extends question({}) {}
export class GetRequestListR_Friend_S2C extends message({ err: uint32, requestList: list(obj(() => FriendInfo_Friend_S2C)) }) {}
/** Without `friendId`, accepts as many as there is room for. */
export class AgreeRequest_Friend_C2S extends message({ friendId: uint64 }) {}
export class AgreeRequestR_Friend_S2C extends message({
  err: uint32,
  friendList: list(obj(() => FriendInfo_Friend_S2C)),
  requestList: list(obj(() => FriendInfo_Friend_S2C)),
}) {}
/** Without `friendId`, rejects all. */
export class RejectRequest_Friend_C2S extends message({ friendId: uint64 }) {}
export class RejectRequestR_Friend_S2C extends message({ err: uint32, requestList: list(obj(() => FriendInfo_Friend_S2C)) }) {}
export class DelFriend_Friend_C2S extends message({ friendId: uint64 }) {}
export class DelFriendR_Friend_S2C extends message({ err: uint32, friendId: uint64 }) {}
export class NewRequestP_Friend_S2C extends message({ info: obj(() => FriendInfo_Friend_S2C) }) {}
export class AgreeRequestP_Friend_S2C extends message({ info: obj(() => FriendInfo_Friend_S2C) }) {}
export class DelFriendP_Friend_S2C extends message({ friendId: uint64 }) {}
export class FriendRequestC_Friend_S2C extends message({}) {}
export class AgreeRequestC_Friend_S2C extends message({}) {}
export class DelFriendC_Friend_S2C extends message({}) {}
export class GetFriendGoodsInfo_Friend_C2S extends question({}) {}
export class GetFriendGoodsInfoR_Friend_S2C extends message({ err: uint32, goodList: list(obj(() => FriendGoodsInfo_Friend_S2C)) }) {}
/** A type of gift: whether it was given today, and whether one waits to be taken. */
export class FriendGoodsDetailInfo_Friend_S2C extends message({ type: uint32, given: bool, received: bool }) {}
export class FriendGoodsInfo_Friend_S2C extends message({
  friendId: uint64,
  details: list(obj(() => FriendGoodsDetailInfo_Friend_S2C)),
}) {}
/** Without `friendId`, applies to all friends. */
export class OperateFriendGoods_Friend_C2S extends message({ friendId: uint64, operation: uint32 }) {}
export class OperateFriendGoodsR_Friend_S2C extends message({
  err: uint32,
  goodList: list(obj(() => FriendGoodsInfo_Friend_S2C)),
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
export class OperateFriendGoodP_Friend_S2C extends message({ info: obj(() => FriendGoodsInfo_Friend_S2C) }) {}
export class FriendInfoP_Friend_S2C extends message({ info: obj(() => FriendInfo_Friend_S2C) }) {}
export class GetBlackList_Friend_C2S extends question({}) {}
export class GetBlackListR_Friend_S2C extends message({ err: uint32, blackList: list(obj(() => FriendInfo_Friend_S2C)) }) {}
export class JoinBlackList_Friend_C2S extends message({ blackId: uint64 }) {}
export class JoinBlackListR_Friend_S2C extends message({ err: uint32 }) {}
export class TickOutBlackList_Friend_C2S extends message({ blackId: uint64 }) {}
export class TickOutBlackListR_Friend_S2C extends message({ err: uint32 }) {}
export class RejectFriendP_Friend_S2C extends message({ friendId: uint64 }) {}
/** A homeland's dish. `level` is 0 if there is none, `playerId` is the holder; `dishState` explains the times. */
export class CanInfo_Friend_S2C extends message({ level: uint32, playerId: uint64, openDt: uint32, refreshDt: uint32, totalDt: uint32 }) {}
/** `recoverDt`: start of the current recovery interval, 0 if nothing recovers. */
export class PowerInfo_Friend_S2C extends message({ power: uint32, recoverDt: uint32, buyTimes: uint32 }) {}
/** A homeland's dish and owner. */
export class PetCanInfo_Friend_S2C extends message({ playerId: uint64, canInfo: obj(() => CanInfo_Friend_S2C), masterId: uint64 }) {}
export class PetPlayerInfo_Friend_S2C extends message({ playerId: uint64 }) {}
export class GetFriendPetCanInfo_Friend_C2S extends question({}) {}
export class GetFriendPetCanInfoR_Friend_S2C extends message({
  err: uint32,
  friendInfos: list(obj(() => PetCanInfo_Friend_S2C)),
  capCans: list(obj(() => CanInfo_Friend_S2C)),
  powerInfo: obj(() => PowerInfo_Friend_S2C),
  master: uint64,
  petPlayers: list(obj(() => PetPlayerInfo_Friend_S2C)),
  watchedAdNum: uint32,
  watchAdTime: uint32,
}) {}
export class ChalPetPlayer_Friend_C2S extends message({ playerId: uint64 }) {}
export class ChalPetPlayerR_Friend_S2C extends message({ err: uint32 }) {}
export class ChalMaster_Friend_C2S extends message({}) {}
export class ChalMasterR_Friend_S2C extends message({ err: uint32 }) {}
export class FreePetPlayer_Friend_C2S extends message({ playerId: uint64 }) {}
export class FreePetPlayerR_Friend_S2C extends message({ err: uint32 }) {}
/** Takes a homeland's dish: at once if it's free, otherwise by a fight. */
export class CaptureCan_Friend_C2S extends message({ playerId: uint64 }) {}
export class CaptureCanR_Friend_S2C extends message({
  err: uint32,
  capCans: list(obj(() => CanInfo_Friend_S2C)),
  powerInfo: obj(() => PowerInfo_Friend_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
}) {}
export class OpenCan_Friend_C2S extends message({ level: uint32, watchAd: bool }) {}
export class OpenCanR_Friend_S2C extends message({
  err: uint32,
  capCans: list(obj(() => CanInfo_Friend_S2C)),
  powerInfo: obj(() => PowerInfo_Friend_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
  watchedAdNum: uint32,
  watchAdTime: uint32,
}) {}
export class PetCanInfoP_Friend_S2C extends message({ friendInfos: list(obj(() => PetCanInfo_Friend_S2C)) }) {}
export class GetRecommendList_Friend_C2S extends question({}) {}
export class GetRecommendListR_Friend_S2C extends message({
  err: uint32,
  recommendList: list(obj(() => FriendInfo_Friend_S2C)),
  /** Time of the last free refresh. */
  lFreeDt: uint32,
}) {}
export class RefreshRecommendList_Friend_C2S extends message({}) {}
export class RefreshRecommendListR_Friend_S2C extends message({
  err: uint32,
  recommendList: list(obj(() => FriendInfo_Friend_S2C)),
  lFreeDt: uint32,
  clientCost: obj(() => SClientCost_GameDef_S2C),
}) {}
export class GiveUpCan_Friend_C2S extends message({ level: uint32 }) {}
export class GiveUpCanR_Friend_S2C extends message({ err: uint32, capCans: list(obj(() => CanInfo_Friend_S2C)) }) {}
export class BuyPower_Friend_C2S extends message({ num: uint32 }) {}
export class BuyPowerR_Friend_S2C extends message({
  err: uint32,
  powerInfo: obj(() => PowerInfo_Friend_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
}) {}
export class FakeFriendShare_Friend_C2S extends message({}) {}
export class FakeFriendShareR_Friend_S2C extends message({ err: uint32 }) {}
export class PetMasterP_Friend_S2C extends message({ master: uint64 }) {}
export class SelectPetInfo_Friend_S2C extends message({ baseInfo: obj(() => BaseInfo_GameDef_S2C) }) {}
export class RefreshPetList_Friend_C2S extends message({}) {}
export class RefreshPetListR_Friend_S2C extends message({ err: uint32 }) {}
/** A fight for a dish. `c` and `l` are the challenger's side, `b` and `r` the defender's. */
export class CanRecord_Friend_S2C extends message({
  cBaseInfo: obj(() => BaseInfo_GameDef_S2C),
  tPlayerId: uint64,
  level: uint32,
  result: uint32,
  battleUuid: string,
  dt: uint64,
  lTeam: obj(() => SimpleTeamInfo_GameDef_S2C),
  rTeam: obj(() => SimpleTeamInfo_GameDef_S2C),
  bBaseInfo: obj(() => BaseInfo_GameDef_S2C),
  uuid: string,
  isRead: bool,
}) {}
export class GetCanRecords_Friend_C2S extends question({}) {}
export class GetCanRecordsR_Friend_S2C extends message({ err: uint32, records: list(obj(() => CanRecord_Friend_S2C)) }) {}
/** Without `uuid`, reads all. */
export class ReadCanRecord_Friend_C2S extends message({ uuid: string }) {}
export class ReadCanRecordR_Friend_S2C extends message({ err: uint32, info: obj(() => CanRecord_Friend_S2C) }) {}
export class DelCanRecord_Friend_C2S extends message({}) {}
export class DelCanRecordR_Friend_S2C extends message({ err: uint32 }) {}
export class NewCanRecordP_Friend_S2C extends message({ records: list(obj(() => CanRecord_Friend_S2C)) }) {}
export class PowerInfoP_Friend_S2C extends message({ powerInfo: obj(() => PowerInfo_Friend_S2C) }) {}
/** `beDisturbFlag` is JSON: pairs of a damaged part and the player who did it. */
export class DisturbInfo_Friend_S2C extends message({ beDisturbFlag: string, enviromentHp: uint32, beDisturbDt: uint32 }) {}
export class GetDisturbInfo_Friend_C2S extends question({ playerId: uint64 }) {}
export class GetDisturbInfoR_Friend_S2C extends message({ err: uint32, info: obj(() => DisturbInfo_Friend_S2C) }) {}
export class Disturb_Friend_C2S extends message({ playerId: uint64 }) {}
export class DisturbR_Friend_S2C extends message({
  err: uint32,
  beDisturbFlag: string,
  clientReward: obj(() => SClientReward_GameDef_S2C),
  enviromentHp: uint32,
  powerInfo: obj(() => PowerInfo_Friend_S2C),
  beDisturbDt: uint32,
}) {}
export class ClearHome_Friend_C2S extends message({ playerId: uint64 }) {}
export class ClearHomeR_Friend_S2C extends message({
  err: uint32,
  beDisturbFlag: string,
  enviromentHp: uint32,
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
export class GetPlayerCanInfo_Friend_C2S extends question({ playerId: uint64 }) {}
export class GetPlayerCanInfoR_Friend_S2C extends message({
  err: uint32,
  playerId: uint64,
  petCanInfo: obj(() => PetCanInfo_Friend_S2C),
}) {}
export class DisturbP_Friend_S2C extends message({ info: obj(() => DisturbInfo_Friend_S2C), userName: string }) {}
/** Searches players by id or by a part of the name. */
export class GetByPlayerIdInfo_Friend_C2S extends question({ idOrName: string }) {}
export class GetByPlayerIdInfoR_Friend_S2C extends message({ err: uint32, friendList: list(obj(() => FriendInfo_Friend_S2C)) }) {}
