import { at, bool, int64, list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import {
  BaseInfo_GameDef_S2C,
  Equip_GameDef_S2C,
  Hero_GameDef_S2C,
  HeroArtifact_GameDef_S2C,
  Magical_GameDef_S2C,
  ModuleBaseInfo_GameDef_S2C,
  PlayerMoney_GameDef_S2C,
  Rune_GameDef_S2C,
  SClientCost_GameDef_S2C,
  SClientReward_GameDef_S2C,
  SReward_GameDef_S2C,
  VehicleInfo_GameDef_S2C,
} from "./GameDefProto";

export class RechargeInfo_PlayerInfo_S2C extends message({
  count: uint32,
  /** A JSON object. */
  record: string,
  totalMoney: uint32,
  monthTotal: uint32,
  hadVoucher: bool,
  /** In hundredths. */
  dailyTotal: uint32,
}) {}
export class PlayerVip_PlayerInfo_S2C extends message({ vipLevel: uint32, rechargeInfo: obj(() => RechargeInfo_PlayerInfo_S2C) }) {}

export class GetPlayerMoney_PlayerInfo_C2S extends question({}) {}
export class GetPlayerMoneyR_PlayerInfo_S2C extends message({ err: uint32, playerMoney: obj(() => PlayerMoney_GameDef_S2C) }) {}
export class GetPlayerInfo_PlayerInfo_C2S extends question({}) {}
export class GetPlayerInfoR_PlayerInfo_S2C extends message({
  err: uint32,
  info: obj(() => PlayerInfo_PlayerInfo_S2C),
  playerVip: obj(() => PlayerVip_PlayerInfo_S2C),
  playerMoney: obj(() => PlayerMoney_GameDef_S2C),
}) {}
export class PlayerInfoP_PlayerInfo_S2C extends message({ info: obj(() => PlayerInfo_PlayerInfo_S2C) }) {}

export class ChangeAvatar_PlayerInfo_C2S extends message({
  avatar: string,
  /** Whose picture it is: a hero's, a skin's or an item's; missing for a photo. Only heroes have a `code`. */
  type: uint32,
  code: uint32,
}) {}
export class ChangeAvatarR_PlayerInfo_S2C extends message({ err: uint32 }) {}
export class ChangeName_PlayerInfo_C2S extends message({ name: string }) {}
export class ChangeNameR_PlayerInfo_S2C extends message({ err: uint32, clientCost: obj(() => SClientCost_GameDef_S2C) }) {}
export class GetMonthCardReward_PlayerInfo_C2S extends message({}) {}
export class GetMonthCardRewardR_PlayerInfo_S2C extends message({ err: uint32, clientReward: obj(() => SClientReward_GameDef_S2C) }) {}

// Other players. `moduleId` is the feature that asks, 0 for none.

export class PublicPlayerInfo_PlayerInfo_S2C extends message({
  baseInfo: obj(() => BaseInfo_GameDef_S2C),
  heroList: list(obj(() => Hero_GameDef_S2C)),
}) {}
export class GetPublicPlayer_PlayerInfo_C2S extends question({ playerId: uint64, moduleId: uint32 }) {}
export class GetPublicPlayerR_PlayerInfo_S2C extends message({ err: uint32, publicPlayer: obj(() => PublicPlayerInfo_PlayerInfo_S2C) }) {}

export class PushRechargeP_PlayerInfo_S2C extends message({
  playerVipInfo: obj(() => PlayerVip_PlayerInfo_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
  orderId: string,
}) {}
export class PushPlayerVipP_PlayerInfo_S2C extends message({ playerVipInfo: obj(() => PlayerVip_PlayerInfo_S2C) }) {}
export class PushErrorP_PlayerInfo_S2C extends message({ err: uint32 }) {}
export class PushRewardP_PlayerInfo_S2C extends message({ clientReward: obj(() => SClientReward_GameDef_S2C) }) {}
export class GetVipLevelGift_PlayerInfo_C2S extends message({ vipLevel: uint32 }) {}
export class GetVipLevelGiftR_PlayerInfo_S2C extends message({ err: uint32, clientReward: obj(() => SClientReward_GameDef_S2C) }) {}
export class PushBattleCapP_PlayerInfo_S2C extends message({ fightCap: uint64 }) {}
export class redeemRewardP_PlayerInfo_S2C extends message({ clientReward: obj(() => SClientReward_GameDef_S2C) }) {}
export class PlayerMoneyInfoP_PlayerInfo_S2C extends message({ playerMoney: obj(() => PlayerMoney_GameDef_S2C) }) {}

export class GetBasePlayerInfo_PlayerInfo_C2S extends question({ playerId: uint64 }) {}
export class GetBasePlayerInfoR_PlayerInfo_S2C extends message({ err: uint32, baseInfo: obj(() => BaseInfo_GameDef_S2C) }) {}
export class LevelUpRewardP_PlayerInfo_S2C extends message({ level: uint32, clientReward: obj(() => SClientReward_GameDef_S2C) }) {}
export class ChangeFrame_PlayerInfo_C2S extends message({ code: uint64 }) {}
export class ChangeFrameR_PlayerInfo_S2C extends message({ err: uint32, frameId: uint64 }) {}
export class FrameInfoP_PlayerInfo_S2C extends message({ frameId: uint64 }) {}
export class OnNewDayP_PlayerInfo_S2C extends message({}) {}

export class GetMultiTeamPublicPlayer_PlayerInfo_C2S extends question({ tPlayerId: uint64, moduleId: uint32, entityIndex: uint32 }) {}
export class GetMultiTeamPublicPlayerR_PlayerInfo_S2C extends message({
  err: uint32,
  publicPlayer: obj(() => PublicPlayerInfo_PlayerInfo_S2C),
}) {}

/** The player's own record. */
export class PlayerInfo_PlayerInfo_S2C extends message({
  playerId: int64,
  name: string,
  level: int64,
  exp: int64,
  fightCap: int64,
  createDt: int64,
  /** A web address or the name of a built-in picture; empty for the default one. */
  avatar: string,
  /** Id of the worn frame; empty for none. */
  frame: string,
  moduleBaseList: list(obj(() => ModuleBaseInfo_GameDef_S2C)),
  roleSecLevel: uint32,
  loginDays: uint32,
  bindPhoneNum: string,
  /** Time online in seconds. */
  onLineTime: uint32,
  nationalFlag: uint32,
  /** Whether the server has removed the avatar. */
  deleteAvatar: bool,
}) {}

export class GetMultiBasePlayerInfos_PlayerInfo_C2S extends question({ playerIds: list(uint64), isGuild: bool }) {}
export class GetMultiBasePlayerInfosR_PlayerInfo_S2C extends message({ err: uint32, baseInfos: list(obj(() => BaseInfo_GameDef_S2C)) }) {}
export class GetFrameList_PlayerInfo_C2S extends question({}) {}
export class GetFrameListR_PlayerInfo_S2C extends message({ err: uint32, frameIds: list(uint64) }) {}
export class GetGPBasePlayerInfo_PlayerInfo_C2S extends question({ playerId: uint64 }) {}
export class GetGPBasePlayerInfoR_PlayerInfo_S2C extends message({ err: uint32, baseInfo: obj(() => BaseInfo_GameDef_S2C) }) {}
export class GetGPPublicPlayer_PlayerInfo_C2S extends question({ playerId: uint64, moduleId: uint32 }) {}
export class GetGPPublicPlayerR_PlayerInfo_S2C extends message({ err: uint32, publicPlayer: obj(() => PublicPlayerInfo_PlayerInfo_S2C) }) {}

export class FishTankInfo_PlayerInfo_S2C extends message({ heroUuid: string, level: uint32 }) {}
export class PublicPlayerDetailInfo_PlayerInfo_S2C extends message({
  heroList: list(obj(() => Hero_GameDef_S2C)),
  equipList: list(obj(() => Equip_GameDef_S2C)),
  heroArtifactList: at(4, list(obj(() => HeroArtifact_GameDef_S2C))),
  runeList: at(8, list(obj(() => Rune_GameDef_S2C))),
  magicalList: list(obj(() => Magical_GameDef_S2C)),
  fishTanks: list(obj(() => FishTankInfo_PlayerInfo_S2C)),
  vehicleInfo: obj(() => VehicleInfo_GameDef_S2C),
}) {}
export class GetPublicPlayerDetailInfo_PlayerInfo_C2S extends question({ playerId: uint64, moduleId: uint32 }) {}
export class GetPublicPlayerDetailInfoR_PlayerInfo_S2C extends message({
  err: uint32,
  detailInfo: obj(() => PublicPlayerDetailInfo_PlayerInfo_S2C),
}) {}

export class RankInfo_PlayerInfo_S2C extends message({ rank: uint32, baseInfo: obj(() => BaseInfo_GameDef_S2C) }) {}
export class GetPublicPlayerMaster_PlayerInfo_C2S extends question({ playerId: uint64, moduleId: uint32 }) {}
export class GetPublicPlayerMasterR_PlayerInfo_S2C extends message({ err: uint32, masterInfo: obj(() => MasterInfo_PlayerInfo_S2C) }) {}
export class GetPublicPlayerPets_PlayerInfo_C2S extends question({ playerId: uint64, moduleId: uint32 }) {}
export class GetPublicPlayerPetsR_PlayerInfo_S2C extends message({
  err: uint32,
  publicPlayer: list(obj(() => PublicPetInfo_PlayerInfo_S2C)),
}) {}
export class GetPublicPlayers_PlayerInfo_C2S extends question({ playerIds: list(uint64), moduleId: uint32 }) {}
export class GetPublicPlayersR_PlayerInfo_S2C extends message({
  err: uint32,
  publicPlayers: list(obj(() => PublicPlayerInfo_PlayerInfo_S2C)),
}) {}
/** The master of a player who is a pet. */
export class MasterInfo_PlayerInfo_S2C extends message({
  identity: uint32,
  publicPlayer: obj(() => PublicPlayerInfo_PlayerInfo_S2C),
  /** The pet's tribute. */
  gives: list(obj(() => SReward_GameDef_S2C)),
}) {}
export class GetPublicPlayerMasters_PlayerInfo_C2S extends question({ playerIds: list(uint64), moduleId: uint32 }) {}
export class GetPublicPlayerMastersR_PlayerInfo_S2C extends message({
  err: uint32,
  masterInfos: list(obj(() => MasterInfo_PlayerInfo_S2C)),
}) {}

export class GetBindPhoneCheckInfo_PlayerInfo_C2S extends question({ phoneNum: string }) {}
export class GetBindPhoneCheckInfoR_PlayerInfo_S2C extends message({ err: uint32, canBind: bool }) {}
export class SureBindPhoneSuccess_PlayerInfo_C2S extends message({ phoneNum: string }) {}
export class SureBindPhoneSuccessR_PlayerInfo_S2C extends message({ err: uint32 }) {}

export class PushRechargeSuccessP_PlayerInfo_S2C extends message({
  err: uint32,
  orderId: string,
  money: uint32,
  /** US dollars times 10000. */
  usdAmount: uint32,
}) {}
export class PublicPetInfo_PlayerInfo_S2C extends message({ baseInfo: obj(() => BaseInfo_GameDef_S2C), catchDt: uint32 }) {}
export class ChangeNationalFlag_PlayerInfo_C2S extends message({ nationalFlag: uint32 }) {}
export class ChangeNationalFlagR_PlayerInfo_S2C extends message({
  err: int64,
  nationalFlag: uint32,
  clientCost: obj(() => SClientCost_GameDef_S2C),
}) {}
export class PushAvatarP_PlayerInfo_S2C extends message({ err: uint32, avatar: string, deleteAvatar: bool }) {}

export class GetQuestionnaireInfo_PlayerInfo_C2S extends question({}) {}
export class GetQuestionnaireInfoR_PlayerInfo_S2C extends message({
  err: uint32,
  game: string,
  mainPlatform: string,
  questionnaireIds: list(uint32),
}) {}
export class PushQuestionnaireP_PlayerInfo_S2C extends message({ questionnaireIds: list(uint32) }) {}
export class PushUpdateVersionP_PlayerInfo_S2C extends message({
  version: uint32,
  /** JSON list of [type, code, number]. */
  clientReward: string,
  context: string,
}) {}
export class GetUpdateVersionRwd_PlayerInfo_C2S extends message({}) {}
export class GetUpdateVersionRwdR_PlayerInfo_S2C extends message({
  err: int64,
  version: uint32,
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
