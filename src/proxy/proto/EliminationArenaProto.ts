import { bool, int64, list, map, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import { BaseInfo_GameDef_S2C, CommonRankItem_GameDef_S2C, SBasePet_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

export enum EliminationArenaStage_EliminationArena_Enum {
  GroupStage = 1, RoundOf32 = 2, RoundOf16 = 3, RoundOf8 = 4, Quarterfinals = 5, Semifinals = 6, Finals = 7,
}
export enum EliminationArenaStatus_EliminationArena_Enum { Close = 0, Adjust = 1, LockTeam = 2, Battle = 3, Account = 4, Relax = 5 }

const baseInfos = list(obj(() => BaseInfo_GameDef_S2C));
const clientReward = obj(() => SClientReward_GameDef_S2C);
const ranks = {
  err: int64, selfRank: obj(() => CommonRankItem_GameDef_S2C), ranks: list(obj(() => CommonRankItem_GameDef_S2C)),
};

export class TeamInfo_EliminationArena_S2C extends message({ attackTeam: list(obj(() => SBasePet_GameDef_S2C)) }) {}
/** A battle of a match, with its result for the challenger. */
export class TeamBattleRecord_EliminationArena_S2C extends message({
  teamId: uint32, result: uint32, battleUuid: string, challengerHurt: uint64, beChallengerHurt: uint64,
}) {}
export class TeamHeroList_EliminationArena_S2C extends message({
  teamId: uint32,
  challengerTeam: obj(() => TeamInfo_EliminationArena_S2C),
  beChallengerTeam: obj(() => TeamInfo_EliminationArena_S2C),
  challengerHidden: bool,
  beChallengerHidden: bool,
}) {}
const teamBattleRecords = list(obj(() => TeamBattleRecord_EliminationArena_S2C));
/** A match. `groupId` is its group in the group stage, and later its position in the bracket, from 1. */
export class BattleRecord_EliminationArena_S2C extends message({
  challenger: uint64, beChallenger: uint64, battleDt: uint64, teamBattleRecords, round: uint32, groupId: uint32,
  teamHeroList: list(obj(() => TeamHeroList_EliminationArena_S2C)),
}) {}
const round = { stage: uint32, records: list(obj(() => BattleRecord_EliminationArena_S2C)) };
export class RoundBattleInfo_EliminationArena_S2C extends message(round) {}
export class GetBattleList_EliminationArena_C2S extends question({ playerId: uint64, stage: uint32 }) {}
export class GetBattleListR_EliminationArena_S2C extends message({
  err: uint32, baseInfos, roundBattleInfos: list(obj(() => RoundBattleInfo_EliminationArena_S2C)), playerRankMap: map(uint64, uint32),
}) {}
export class RoundBattleInfo2_EliminationArena_S2C extends message(round) {}
export class BattleScheduleInfo_EliminationArena_S2C extends message({
  roundBattleInfos: list(obj(() => RoundBattleInfo2_EliminationArena_S2C)),
}) {}
export class GetBattleScheduleList_EliminationArena_C2S extends question({}) {}
export class GetBattleScheduleListR_EliminationArena_S2C extends message({
  err: uint32, baseInfos, battleScheduleInfos: list(obj(() => BattleScheduleInfo_EliminationArena_S2C)),
}) {}
/** `groupId`: groups 1 to 8, or 9 for the knockout stages. */
export class GetRanks_EliminationArena_C2S extends question({ groupId: uint32 }) {}
export class GetRanksR_EliminationArena_S2C extends message(ranks) {}
/** The player's likes for a season's winners, by player id. */
export class ThumbsUpRecords_EliminationArena_S2C extends message({ season: uint32, thumbsUpRecord: map(uint64, uint32) }) {}
export class GetEliminationArenaInfo_EliminationArena_C2S extends question({}) {}
/** `selfStage`: last stage reached by the player. */
export class GetEliminationArenaInfoR_EliminationArena_S2C extends message({
  err: uint32, stage: uint32, selfStage: uint32, groupId: uint32, score: uint32, ext: string,
  thumbsUpRecords: list(obj(() => ThumbsUpRecords_EliminationArena_S2C)), season: uint32, teamIds: list(uint32),
}) {}
/** `betRate` is in hundredths. */
export class FightPlayerInfo_EliminationArena_S2C extends message({
  playerId: uint64, heatDegree: uint32, betRate: uint32, rank: uint32,
}) {}
export class BattleRecordForBet_EliminationArena_S2C extends message({
  challenger: obj(() => BaseInfo_GameDef_S2C), beChallenger: obj(() => BaseInfo_GameDef_S2C), battleDt: uint64, teamBattleRecords,
  round: uint32, groupId: uint32, heroList: list(obj(() => TeamHeroList_EliminationArena_S2C)),
}) {}
export class BattleBetInfo_EliminationArena_S2C extends message({
  uuid: string, fightPlayers: map(uint64, obj(() => FightPlayerInfo_EliminationArena_S2C)), battleUuids: list(string),
  battleInfo: obj(() => BattleRecordForBet_EliminationArena_S2C),
}) {}
/** `betResult`: chips won. */
export class HistoryBetInfo_EliminationArena_S2C extends message({
  betPlayerId: map(uint64, uint32), betInfo: obj(() => BattleBetInfo_EliminationArena_S2C), stage: uint32, betResult: uint32,
}) {}
/** `betChip`: chips held; `betPlayerId`: current stakes by the player bet on. */
export class PlayerBetInfo_EliminationArena_S2C extends message({
  betChip: uint32, betPlayerId: map(uint64, uint32), historyInfos: list(obj(() => HistoryBetInfo_EliminationArena_S2C)),
}) {}
export class GetBetInfo_EliminationArena_C2S extends question({}) {}
export class GetBetInfoR_EliminationArena_S2C extends message({
  err: uint32, playerInfo: obj(() => PlayerBetInfo_EliminationArena_S2C), betInfos: list(obj(() => BattleBetInfo_EliminationArena_S2C)),
  stage: uint32,
}) {}
export class RewardBetChipP_EliminationArena_S2C extends message({ clientRewards: clientReward }) {}
export class EliminationArenaBet_EliminationArena_C2S extends message({ uuid: string, betPlayerId: uint64, chip: uint32 }) {}
export class EliminationArenaBetR_EliminationArena_S2C extends message({ err: uint32, betChip: uint32 }) {}
export class TopDataInfo_EliminationArena_S2C extends message({ rank: uint32, playerId: uint64, thumbsUpTimes: uint32 }) {}
export class HistoryTopData_EliminationArena_S2C extends message({
  season: uint32, topDataInfo: list(obj(() => TopDataInfo_EliminationArena_S2C)),
}) {}
export class GetHistoryTopData_EliminationArena_C2S extends question({}) {}
export class GetHistoryTopDataR_EliminationArena_S2C extends message({
  err: uint32, historyTopData: list(obj(() => HistoryTopData_EliminationArena_S2C)), baseInfos,
}) {}
export class EliminationArenaThumbsUp_EliminationArena_C2S extends message({ playerId: uint64, times: uint32, season: uint32 }) {}
export class EliminationArenaThumbsUpR_EliminationArena_S2C extends message({
  err: uint32, rankThumbsUpRecordMap: map(uint64, uint32), thumbsUpRecords: list(obj(() => ThumbsUpRecords_EliminationArena_S2C)),
  clientReward,
}) {}
export class GetServerArenaHistoryRanks_EliminationArena_C2S extends question({}) {}
export class GetServerArenaHistoryRanksR_EliminationArena_S2C extends message(ranks) {}
export class GetRedPacketData_EliminationArena_C2S extends question({}) {}
export class GetRedPacketDataR_EliminationArena_S2C extends message({ err: int64, curStage: int64, playerIds: list(int64), baseInfos }) {}
export class ReceiveRedPacket_EliminationArena_C2S extends message({ playerId: uint64 }) {}
export class ReceiveRedPacketR_EliminationArena_S2C extends message({ err: int64, clientReward, playerIds: list(int64), baseInfos }) {}
export class HiddenTeam_EliminationArena_C2S extends message({ teamIds: list(uint32) }) {}
export class HiddenTeamR_EliminationArena_S2C extends message({ err: int64, teamIds: list(uint32) }) {}
