import { message, uint32 } from "@/extension/socket/fields";

export class EliteArenaBattleTeam_EliteArena_S2C extends message({}) {}
export class EliteArenaPlayer_EliteArena_S2C extends message({}) {}
export class SimpleBattle_EliteArena_S2C extends message({}) {}
export class EliteArenaGroup_EliteArena_S2C extends message({}) {}
export class EliteArenaBattle_EliteArena_S2C extends message({}) {}
export class StageInfo_EliteArena_S2C extends message({}) {}
export class ZoneInfo_EliteArena_S2C extends message({}) {}
export class GetEliteArenaInfo_EliteArena_C2S extends message({}) {}
export class GetEliteArenaInfoR_EliteArena_S2C extends message({ err: uint32 }) {}
export class GetEliteArenaGroupInfo_EliteArena_C2S extends message({}) {}
export class GetEliteArenaGroupInfoR_EliteArena_S2C extends message({ err: uint32 }) {}
export class Vote_EliteArena_C2S extends message({}) {}
export class VoteR_EliteArena_S2C extends message({ err: uint32 }) {}
export class GetRankBattleRecord_EliteArena_C2S extends message({}) {}
export class GetRankBattleRecordR_EliteArena_S2C extends message({ err: uint32 }) {}
export class GetSelfBattles_EliteArena_C2S extends message({}) {}
export class GetSelfBattlesR_EliteArena_S2C extends message({ err: uint32 }) {}
export class VoteRecord_EliteArena_S2C extends message({}) {}
export class GetVoteRecords_EliteArena_C2S extends message({}) {}
export class GetVoteRecordsR_EliteArena_S2C extends message({ err: uint32 }) {}
export class EliteArenaStageInfoP_EliteArena_S2C extends message({}) {}
export class EliteArenaBattleP_EliteArena_S2C extends message({}) {}
export class EliteArenaPlayerInfoP_EliteArena_S2C extends message({}) {}
export class EliteArenaVoteNumP_EliteArena_S2C extends message({}) {}
export class TaskProgress_EliteArena_S2C extends message({}) {}
export class TaskInfo_EliteArena_S2C extends message({}) {}
export class AchieveInfo_EliteArena_S2C extends message({}) {}
export class GetTaskInfo_EliteArena_C2S extends message({}) {}
export class GetTaskInfoR_EliteArena_S2C extends message({ err: uint32 }) {}
export class GetTaskReward_EliteArena_C2S extends message({}) {}
export class GetTaskRewardR_EliteArena_S2C extends message({ err: uint32 }) {}
export class GetAchieveReward_EliteArena_C2S extends message({}) {}
export class GetAchieveRewardR_EliteArena_S2C extends message({ err: uint32 }) {}
export class EliteArenaTaskInfoP_EliteArena_S2C extends message({}) {}
export class Enter_EliteArena_C2S extends message({}) {}
export class EnterR_EliteArena_S2C extends message({ err: uint32 }) {}
export class CoinRewardP_EliteArena_S2C extends message({}) {}
