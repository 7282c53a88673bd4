import { bool, int32, list, map, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import {
  Equip_GameDef_S2C, Fish_GameDef_S2C, GuildBaseInfo_GameDef_S2C, Hero_GameDef_S2C, HeroArtifact_GameDef_S2C, Magical_GameDef_S2C,
  Rune_GameDef_S2C,
  SClientCost_GameDef_S2C, VehicleInfo_GameDef_S2C,
} from "./GameDefProto";

/** Types of tiles. */
export enum EMapGridType_GuildFortress_Enum {
  Empty = 0, Obstacle = 1, BigBase = 2, MidBase = 3, SmlBase = 4, Crystal = 5, Core = 6, Fortress = 7,
}

export enum EPlayerState_GuildFortress_Enum {
  Dead = 0, Normal = 1, Move = 2, Fight = 3,
}

export enum EActivityState_GuildFortress_Enum {
  Close = 0,
  /** Guilds sign up. They are matched while the war is pending. */
  Match = 1,
  Pending = 2,
  Fight = 3,
}

/** The fighter's state after a request, sent even if it was refused. */
const fighter = { err: uint32, playerInfo: obj(() => AOIMemberInfo_GuildFortress_S2C) };
const paid = { err: uint32, clientCost: obj(() => SClientCost_GameDef_S2C), info: obj(() => AOIMemberInfo_GuildFortress_S2C) };
const round = { weekId: uint32, gameId: uint32 };
const records = { err: uint32, records: list(obj(() => MemberRecord_GuildFortress_S2C)) };

export class CheckInInfo_GuildFortress_C2S extends question({ isMonth: bool }) {}
export class CheckInInfoR_GuildFortress_S2C extends message({
  err: uint32,
  info: list(obj(() => GuildBaseInfo_GameDef_S2C)),
  isCheckIn: bool,
  /** 0 if the guild isn't matched. */
  warfieldId: uint32,
  isAutoCheckIn: bool,
  isOpenWarZone: bool,
}) {}
export class GuildMemberInfo_GuildFortress_S2C extends message({ playerId: uint64, name: string, fightCap: uint64, avatar: string }) {}
export class GetGuildMembers_GuildFortress_C2S extends question({ guildId: uint32, isMonth: bool }) {}
export class GetGuildMembersR_GuildFortress_S2C extends message(
  { err: uint32, infos: list(obj(() => GuildMemberInfo_GuildFortress_S2C)) },
) {}
export class CheckIn_GuildFortress_C2S extends message({}) {}
export class CheckInR_GuildFortress_S2C extends message({ err: uint32, isCheckIn: bool }) {}
export class StateInfo_GuildFortress_S2C extends message({ state: uint32, startDt: uint32, endDt: uint32 }) {}
export class RoundInfo_GuildFortress_S2C extends message({ weekId: uint32, startZeroTime: uint32, gameId: uint32, isMonth: bool }) {}
export class GetRoundTime_GuildFortress_C2S extends question({}) {}
export class GetRoundTimeR_GuildFortress_S2C extends message({
  err: uint32,
  stateInfos: list(obj(() => StateInfo_GuildFortress_S2C)),
  roundInfos: list(obj(() => RoundInfo_GuildFortress_S2C)),
  ...round,
  /** The player's result in the last round, as long as it's new. */
  ended: obj(() => WarfieldActivityEndP_GuildFortress_S2C),
}) {}
export class WarfieldGuildInfo_GuildFortress_S2C extends message({ guildId: uint32, crystalGridId: uint32, killerGuild: uint32 }) {}
export class GetWarFieldsInfo_GuildFortress_C2S extends question({}) {}
export class GetWarFieldsInfoR_GuildFortress_S2C extends message({
  err: uint32,
  info: list(obj(() => GridInfo_GuildFortress_S2C)),
  protectEndDt: uint32,
  allMemberInfo: list(obj(() => AOIMemberInfo_GuildFortress_S2C)),
  playerInfo: obj(() => AOIMemberInfo_GuildFortress_S2C),
  guildInfos: list(obj(() => WarfieldGuildInfo_GuildFortress_S2C)),
}) {}
export class AOIMemberInfo_GuildFortress_S2C extends message({
  playerId: uint64,
  state: uint32,
  stateEndDt: uint32,
  name: string,
  guildId: uint32,
  avatar: string,
  /** Negative at home; the destination during a march. */
  gridId: int32,
  originalGridId: int32,
  serverId: uint32,
  /** 0 for the building itself. */
  fightTargetId: uint64,
  power: uint32,
  fightCap: uint64,
  guildName: string,
  stateStartDt: uint32,
  moveGridNum: uint32,
  /** Lives used up. */
  lifes: uint32,
  speedUpEndDt: uint32,
  continueKillCount: uint32,
  isAttacker: bool,
}) {}
export class GridInfo_GuildFortress_S2C extends message({
  id: uint32,
  ownerGuildId: uint32,
  member: list(obj(() => AOIMemberInfo_GuildFortress_S2C)),
  hp: uint32,
}) {}
export class RecoverNLockTeam_GuildFortress_C2S extends message({ formation: map(uint32, string) }) {}
export class RecoverNLockTeamR_GuildFortress_S2C extends message(fighter) {}
export class Move_GuildFortress_C2S extends message({ gridIds: list(uint32) }) {}
export class MoveR_GuildFortress_S2C extends message(fighter) {}
export class Fight_GuildFortress_C2S extends message({ targetId: uint64 }) {}
export class FightR_GuildFortress_S2C extends message({ ...fighter, battleUuid: string, result: uint32 }) {}
export class MemberStateBroadcastP_GuildFortress_S2C extends message({ member: obj(() => AOIMemberInfo_GuildFortress_S2C) }) {}
export class GetGridInfo_GuildFortress_C2S extends question({ gridId: uint32 }) {}
export class GetGridInfoR_GuildFortress_S2C extends message({ err: uint32, info: obj(() => GridInfo_GuildFortress_S2C) }) {}
export class BroadcastGridInfoP_GuildFortress_S2C extends message({ info: obj(() => GridInfo_GuildFortress_S2C) }) {}
export class RecoverNow_GuildFortress_C2S extends message({}) {}
export class RecoverNowR_GuildFortress_S2C extends message(paid) {}
export class MoveSpeedUp_GuildFortress_C2S extends message({}) {}
export class MoveSpeedUpR_GuildFortress_S2C extends message(paid) {}
export class ContinueKillBroadcastP_GuildFortress_S2C extends message(
  { continueKillCount: uint32, playerId: uint64, avatar: string, name: string },
) {}
export class ShutdownBroadcastP_GuildFortress_S2C extends message({
  winnerId: uint64, winnerName: string, winnerAvatar: string, loserId: uint64, loserName: string, loserAvatar: string,
}) {}
export class Suicide_GuildFortress_C2S extends message({}) {}
export class SuicideR_GuildFortress_S2C extends message({ err: uint32, info: obj(() => AOIMemberInfo_GuildFortress_S2C) }) {}
export class GuildDefeatedP_GuildFortress_S2C extends message({
  guildId: uint32, members: list(uint32), killerGuildId: uint32, gridInfos: list(obj(() => GridInfo_GuildFortress_S2C)),
}) {}
export class DieEndP_GuildFortress_S2C extends message({ info: obj(() => AOIMemberInfo_GuildFortress_S2C) }) {}
/** A player's or a guild's rank. */
export class RankInfo_GuildFortress_S2C extends message({
  rank: uint32, id: uint64, score: uint32, avatar: string, name: string, serverId: uint32, icon: string, fightCap: uint64,
}) {}
export class GetRankInfo_GuildFortress_C2S extends question({ rankType: uint32, ...round }) {}
export class GetRankInfoR_GuildFortress_S2C extends message({
  warfieldId: uint32, rankType: uint32, ranks: list(obj(() => RankInfo_GuildFortress_S2C)), myRanks: obj(() => RankInfo_GuildFortress_S2C),
}) {}
export class WarfieldActivityEndP_GuildFortress_S2C extends message({
  guildRank: uint32, guildScore: uint32, totalKillCount: uint32, gameId: uint32, warfieldId: uint32, isMonth: bool,
}) {}
export class MemberRecord_GuildFortress_S2C extends message({
  info: obj(() => GuildMemberInfo_GuildFortress_S2C), totalKillCount: uint32, totalCaptureCount: uint32,
}) {}
export class GuildMemberFightRecord_GuildFortress_C2S extends question({}) {}
export class GuildMemberFightRecordR_GuildFortress_S2C extends message(records) {}
export class HistoryGuildMemberFightRecord_GuildFortress_C2S extends question(round) {}
export class HistoryGuildMemberFightRecordR_GuildFortress_S2C extends message(records) {}
/** `defender` is missing if a building was attacked. `fightResult` is the attacker's. */
export class PersonalFightRecord_GuildFortress_S2C extends message({
  attacker: obj(() => AOIMemberInfo_GuildFortress_S2C),
  defender: obj(() => AOIMemberInfo_GuildFortress_S2C),
  fightResult: uint32,
  fightUuid: string,
  dt: uint32,
}) {}
export class GetPersonalFightRecord_GuildFortress_C2S extends question({ playerId: uint64, ...round }) {}
export class GetPersonalFightRecordR_GuildFortress_S2C extends message({
  err: uint32, records: list(obj(() => PersonalFightRecord_GuildFortress_S2C)),
}) {}
export class GuildWinner_GuildFortress_S2C extends message({
  weekId: uint32, wafieldId: uint32, name: string, serverId: uint32, avatar: string, icon: string, score: uint32, gameId: uint32,
  fightCap: uint64,
}) {}
export class GetHistoryWinners_GuildFortress_C2S extends question({ isMonth: bool }) {}
export class GetHistoryWinnersR_GuildFortress_S2C extends message(
  { err: uint32, winners: list(obj(() => GuildWinner_GuildFortress_S2C)) },
) {}
export class GuildFortressHeroInfo_GuildFortress_S2C extends message({
  hero: obj(() => Hero_GameDef_S2C),
  equipList: list(obj(() => Equip_GameDef_S2C)),
  runeList: list(obj(() => Rune_GameDef_S2C)),
  heroArtifactList: list(obj(() => HeroArtifact_GameDef_S2C)),
  isAlive: bool,
  magicalList: list(obj(() => Magical_GameDef_S2C)),
  fishList: list(obj(() => Fish_GameDef_S2C)),
  nowHp: uint64,
  vehicle: obj(() => VehicleInfo_GameDef_S2C),
}) {}
export class GetGuildFortressHeroInfo_GuildFortress_C2S extends question({ playerId: uint64 }) {}
export class GetGuildFortressHeroInfoR_GuildFortress_S2C extends message({
  err: uint32, heroList: list(obj(() => GuildFortressHeroInfo_GuildFortress_S2C)),
}) {}
export class GetWarfieldMembers_GuildFortress_C2S extends question({ playerIds: list(uint64) }) {}
export class GetWarfieldMembersR_GuildFortress_S2C extends message(
  { err: uint32, infos: map(uint32, obj(() => AOIMemberInfo_GuildFortress_S2C)) },
) {}
export class SetAutoCheckIn_GuildFortress_C2S extends message({ set: bool }) {}
export class SetAutoCheckInR_GuildFortress_S2C extends message({ err: uint32, isAutoCheckIn: bool }) {}
