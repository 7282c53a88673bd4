import { at, bool, int32, int64, list, message, obj, question, string, uint32 } from "@/extension/socket/fields";
import { BaseInfo_GameDef_S2C, CommonRankItem_GameDef_S2C, GuildBaseInfo_GameDef_S2C, Hero_GameDef_S2C } from "./GameDefProto";

/** The war from a member's view. Until the battle, the other guild's lanes are only included as far as they are lit. */
const war = {
  self: obj(() => WarGuildEntity_GuildWar_S2C),
  /** Missing while guilds are matched, and with a bye. */
  opponent: obj(() => WarGuildEntity_GuildWar_S2C),
  zoneInfo: obj(() => WarZoneInfo_GuildWar_S2C),
  lastEnroll: obj(() => WarEnrollInfo_GuildWar_S2C),
  /** Number of the guild's sign-ins this week. */
  activeNum: uint32,
  zhaoMing: obj(() => ZhaoMingInfo_GuildWar_S2C),
  /** Whether the player gets no reward for this war, as without having enrolled. Tags 7 and 8 have told earlier clients the opposite. */
  isUnpaid: at(9, bool),
};
const battle = {
  records: list(obj(() => RouteBattleRecord_GuildWar_S2C)),
  info: obj(() => GuildBattleInfo_GuildWar_S2C),
};

export class WarZoneInfo_GuildWar_S2C extends message({ id: uint32, warType: uint32 }) {}
/** The guild for which the player has last enrolled in this round. */
export class WarEnrollInfo_GuildWar_S2C extends message({ guildId: int64 }) {}
export class WarPlayerEntity_GuildWar_S2C extends message({
  baseInfo: obj(() => BaseInfo_GameDef_S2C), heroList: list(obj(() => Hero_GameDef_S2C)),
}) {}
export class RouteInfo_GuildWar_S2C extends message({ index: uint32, entities: list(obj(() => WarPlayerEntity_GuildWar_S2C)) }) {}
export class WarGuildEntity_GuildWar_S2C extends message({
  guild: obj(() => GuildBaseInfo_GameDef_S2C), routes: list(obj(() => RouteInfo_GuildWar_S2C)), selfEnrolled: bool,
}) {}
/** Powers are the values after the duel, out of 100. */
export class BattleRecord_GuildWar_S2C extends message({
  uuid: string, challenger: int64, beChallenger: int64, challengerPower: uint32, beChallengerPower: uint32, challengerCostPower: uint32,
  beChallengerCostPower: uint32, result: uint32, battleDt: uint32,
}) {}
/** `result` is the own guild's, or the left guild's in battles of others. */
export class RouteBattleRecord_GuildWar_S2C extends message({
  index: uint32, result: uint32, records: list(obj(() => BattleRecord_GuildWar_S2C)),
}) {}
export class GetGuildWarInfo_GuildWar_C2S extends question({}) {}
export class GetGuildWarInfoR_GuildWar_S2C extends message({ err: int32, ...war }) {}
export class Enroll_GuildWar_C2S extends message({}) {}
export class EnrollR_GuildWar_S2C extends message({ err: int32, ...war }) {}
export class ChangeRoute_GuildWar_C2S extends message({ playerId: int64, index: uint32 }) {}
export class ChangeRouteR_GuildWar_S2C extends message({ err: int32, ...war }) {}
/** Moves a fighter up by one place. */
export class ChangePosition_GuildWar_C2S extends message({ playerId: int64 }) {}
export class ChangePositionR_GuildWar_S2C extends message({ err: int32, ...war }) {}
export class GetBattleRecord_GuildWar_C2S extends question({}) {}
export class GetBattleRecordR_GuildWar_S2C extends message({ err: int32, ...battle }) {}
export class BattleRecordP_GuildWar_S2C extends message(battle) {}
/** `score`: lanes won. */
export class GuildBattleInfo_GuildWar_S2C extends message({ guildId: int64, result: uint32, score: uint32 }) {}
export class WarBattleInfo_GuildWar_S2C extends message({
  leftGuildId: int64, rightGuildId: int64, infos: list(obj(() => GuildBattleInfo_GuildWar_S2C)),
  records: list(obj(() => RouteBattleRecord_GuildWar_S2C)),
}) {}
export class RoundBattleInfo_GuildWar_S2C extends message({ roundNum: uint32, battles: list(obj(() => WarBattleInfo_GuildWar_S2C)) }) {}
export class GetBattleList_GuildWar_C2S extends question({}) {}
export class GetBattleListR_GuildWar_S2C extends message({
  err: int32, rounds: list(obj(() => RoundBattleInfo_GuildWar_S2C)), guilds: list(obj(() => GuildBaseInfo_GameDef_S2C)),
}) {}
export class GetBattleDetail_GuildWar_C2S extends question({ roundNum: uint32, guildId: int64 }) {}
export class GetBattleDetailR_GuildWar_S2C extends message({
  err: int32, info: obj(() => WarBattleInfo_GuildWar_S2C), players: list(obj(() => BaseInfo_GameDef_S2C)),
}) {}
export class GuildWarInfoP_GuildWar_S2C extends message(war) {}
export class PlayerEnrollInfo_GuildWar_S2C extends message({ playerId: int64, guildId: int64 }) {}
export class StatusInfo_GuildWar_S2C extends message({ status: uint32, startDt: uint32, endDt: uint32 }) {}
export class RoundStatusInfo_GuildWar_S2C extends message({ roundNum: uint32, statusList: list(obj(() => StatusInfo_GuildWar_S2C)) }) {}
export class GetAllRoundStatusDt_GuildWar_C2S extends question({}) {}
/** The rounds of a season, and the first round of the next one. */
export class GetAllRoundStatusDtR_GuildWar_S2C extends message({ err: int32, rounds: list(obj(() => RoundStatusInfo_GuildWar_S2C)) }) {}
export class GetMvpInfo_GuildWar_C2S extends question({ roundNum: uint32, guildId: int64 }) {}
/** The ranks' `key` is the number of duels won. */
export class GetMvpInfoR_GuildWar_S2C extends message({
  err: int32, roundNum: uint32, guildId: int64, ranks: list(obj(() => CommonRankItem_GameDef_S2C)),
}) {}
/** A lane of the other guild, and the number of flares lighting it. */
export class ZhaoMingRoute_GuildWar_S2C extends message({ index: uint32, num: uint32 }) {}
/** `left`: the player's remaining flares. */
export class ZhaoMingInfo_GuildWar_S2C extends message({ routes: list(obj(() => ZhaoMingRoute_GuildWar_S2C)), left: uint32 }) {}
export class ZhaoMing_GuildWar_C2S extends message({ index: uint32 }) {}
export class ZhaoMingR_GuildWar_S2C extends message({ err: int32 }) {}
export class GuildZhaoMingInfoP_GuildWar_S2C extends message({ zhaoMing: obj(() => ZhaoMingInfo_GuildWar_S2C) }) {}
