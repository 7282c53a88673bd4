import { message, uint32 } from "@/extension/socket/fields";

export class SWchessHero_Wchess_S2C extends message({}) {}
export class SWchessPlayer_Wchess_S2C extends message({}) {}
export class SWchessRoom_Wchess_S2C extends message({}) {}
export class SWchessCard_Wchess_S2C extends message({}) {}
export class GetWchessRoomInfo_Wchess_C2S extends message({}) {}
export class GetWchessRoomInfoR_Wchess_S2C extends message({ err: uint32 }) {}
export class CreateRoom_Wchess_C2S extends message({}) {}
export class CreateRoomR_Wchess_S2C extends message({ err: uint32 }) {}
export class JoinRoom_Wchess_C2S extends message({}) {}
export class JoinRoomR_Wchess_S2C extends message({ err: uint32 }) {}
export class StartMatch_Wchess_C2S extends message({}) {}
export class StartMatchR_Wchess_S2C extends message({ err: uint32 }) {}
export class EndMatch_Wchess_C2S extends message({}) {}
export class EndMatchR_Wchess_S2C extends message({ err: uint32 }) {}
export class LeaveRoom_Wchess_C2S extends message({}) {}
export class LeaveRoomR_Wchess_S2C extends message({ err: uint32 }) {}
export class GetHeroList_Wchess_C2S extends message({}) {}
export class GetHeroListR_Wchess_S2C extends message({ err: uint32 }) {}
export class ChangeCard_Wchess_C2S extends message({}) {}
export class ChangeCardR_Wchess_S2C extends message({ err: uint32 }) {}
export class BuyCard_Wchess_C2S extends message({}) {}
export class BuyCardR_Wchess_S2C extends message({ err: uint32 }) {}
export class PutOnHero_Wchess_C2S extends message({}) {}
export class PutOnHeroR_Wchess_S2C extends message({ err: uint32 }) {}
export class ChangeFormation_Wchess_C2S extends message({}) {}
export class ChangeFormationR_Wchess_S2C extends message({ err: uint32 }) {}
export class WchessRoomInfoP_Wchess_S2C extends message({}) {}
export class BattleResultP_Wchess_S2C extends message({}) {}
export class HeroListP_Wchess_S2C extends message({}) {}
export class SellCard_Wchess_C2S extends message({}) {}
export class SellCardR_Wchess_S2C extends message({ err: uint32 }) {}
export class GetCardList_Wchess_C2S extends message({}) {}
export class GetCardListR_Wchess_S2C extends message({ err: uint32 }) {}
export class LockAutoRefreshCards_Wchess_C2S extends message({}) {}
export class LockAutoRefreshCardsR_Wchess_S2C extends message({ err: uint32 }) {}
export class BarrageInfo_Wchess_S2C extends message({}) {}
export class BarrageListP_Wchess_S2C extends message({}) {}
export class BuyExp_Wchess_C2S extends message({}) {}
export class BuyExpR_Wchess_S2C extends message({ err: uint32 }) {}
export class BattleRecordInfo_Wchess_S2C extends message({}) {}
export class BattlePlayerBack_Wchess_C2S extends message({}) {}
export class BattlePlayerBackR_Wchess_S2C extends message({ err: uint32 }) {}
export class ExitChess_Wchess_C2S extends message({}) {}
export class ExitChessR_Wchess_S2C extends message({ err: uint32 }) {}
export class BattleDetailInfo_Wchess_S2C extends message({}) {}
export class BattleDetailListP_Wchess_S2C extends message({}) {}
export class GetRank_Wchess_C2S extends message({}) {}
export class GetRankR_Wchess_S2C extends message({ err: uint32 }) {}
export class GetStarLevelReward_Wchess_C2S extends message({}) {}
export class GetStarLevelRewardR_Wchess_S2C extends message({ err: uint32 }) {}
export class BattleInfoP_Wchess_S2C extends message({}) {}
export class SOpponentInfo_Wchess_S2C extends message({}) {}
export class SWchessResultLog_Wchess_S2C extends message({}) {}
export class GetWchessResultLog_Wchess_C2S extends message({}) {}
export class GetWchessResultLogR_Wchess_S2C extends message({ err: uint32 }) {}
export class SPlayerCount_Wchess_S2C extends message({}) {}
export class GetWchessPlayerCount_Wchess_C2S extends message({}) {}
export class GetWchessPlayerCountR_Wchess_S2C extends message({ err: uint32 }) {}
export class SHeroCount_Wchess_S2C extends message({}) {}
export class GetWchessHeroCount_Wchess_C2S extends message({}) {}
export class GetWchessHeroCountR_Wchess_S2C extends message({ err: uint32 }) {}
export class GetReservedPlayerCount_Wchess_C2S extends message({}) {}
export class GetReservedPlayerCountR_Wchess_S2C extends message({ err: uint32 }) {}
export class ReceivedAchieveLevel_Wchess_S2C extends message({}) {}
export class GetAchieveLevel_Wchess_C2S extends message({}) {}
export class GetAchieveLevelR_Wchess_S2C extends message({ err: uint32 }) {}
export class WchessAchieveTask_Wchess_S2C extends message({}) {}
export class GetAchieveTaskProgress_Wchess_C2S extends message({}) {}
export class GetAchieveTaskProgressR_Wchess_S2C extends message({ err: uint32 }) {}
export class GetAchieveRewards_Wchess_C2S extends message({}) {}
export class GetAchieveRewardsR_Wchess_S2C extends message({ err: uint32 }) {}
export class AllCompleteTask_Wchess_S2C extends message({}) {}
export class WchessTaskP_Wchess_S2C extends message({}) {}
export class AchieveLevelP_Wchess_S2C extends message({}) {}
