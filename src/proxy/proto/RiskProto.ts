import { message, uint32 } from "@/extension/socket/fields";

export enum RiskDifficultyType_Risk_Enum {
  Normal = 0, Difficulty = 1,
}

export class SPosition_Risk_S2C extends message({}) {}
export class Grid_Risk_S2C extends message({}) {}
export class SMine_Risk_S2C extends message({}) {}
export class SShopItem_Risk_S2C extends message({}) {}
export class SShopInfo_Risk_S2C extends message({}) {}
export class SRewardInfo_Risk_S2C extends message({}) {}
export class MazeInfo_Risk_S2C extends message({}) {}
export class FortressInfo_Risk_S2C extends message({}) {}
export class CreepInfo_Risk_S2C extends message({}) {}
export class QuoraInfo_Risk_S2C extends message({}) {}
export class GateInfo_Risk_S2C extends message({}) {}
export class NpcInfo_Risk_S2C extends message({}) {}
export class Event_Risk_S2C extends message({}) {}
export class Layer_Risk_S2C extends message({}) {}
export class GetLayerInfo_Risk_C2S extends message({}) {}
export class GetLayerInfoR_Risk_S2C extends message({ err: uint32 }) {}
export class GetMineInfo_Risk_C2S extends message({}) {}
export class GetMineInfoR_Risk_S2C extends message({ err: uint32 }) {}
export class Walk_Risk_C2S extends message({}) {}
export class WalkR_Risk_S2C extends message({ err: uint32 }) {}
export class ShopBuy_Risk_C2S extends message({}) {}
export class ShopBuyR_Risk_S2C extends message({ err: uint32 }) {}
export class Answer_Risk_C2S extends message({}) {}
export class AnswerR_Risk_S2C extends message({ err: uint32 }) {}
export class GetRiskLayers_Risk_C2S extends message({}) {}
export class GetRiskLayersR_Risk_S2C extends message({ err: uint32 }) {}
export class GetMineRewards_Risk_C2S extends message({}) {}
export class GetMineRewardsR_Risk_S2C extends message({ err: uint32 }) {}
export class LayerInfoP_Risk_S2C extends message({}) {}
export class EventInfoP_Risk_S2C extends message({}) {}
export class TriggerEvent_Risk_C2S extends message({}) {}
export class TriggerEventR_Risk_S2C extends message({ err: uint32 }) {}
export class MineFullP_Risk_S2C extends message({}) {}
export class SQuickBattle_Risk_S2C extends message({}) {}
export class GetQuickBattleInfo_Risk_C2S extends message({}) {}
export class GetQuickBattleInfoR_Risk_S2C extends message({ err: uint32 }) {}
export class QuickBattle_Risk_C2S extends message({}) {}
export class QuickBattleR_Risk_S2C extends message({ err: uint32 }) {}
export class BuyQuickBattleTimes_Risk_C2S extends message({}) {}
export class BuyQuickBattleTimesR_Risk_S2C extends message({ err: uint32 }) {}
export class SRiskData_Risk_S2C extends message({}) {}
export class SRiskProgress_Risk_S2C extends message({}) {}
export class GetLayerProgress_Risk_C2S extends message({}) {}
export class GetLayerProgressR_Risk_S2C extends message({ err: uint32 }) {}
export class GetProgressReward_Risk_C2S extends message({}) {}
export class GetProgressRewardR_Risk_S2C extends message({ err: uint32 }) {}
export class LayerProgressP_Risk_S2C extends message({}) {}
export class Quit_Risk_C2S extends message({}) {}
export class QuitR_Risk_S2C extends message({ err: uint32 }) {}
export class SwitchRisk_Risk_C2S extends message({}) {}
export class SwitchRiskR_Risk_S2C extends message({ err: uint32 }) {}
export class GetRiskMapInfo_Risk_C2S extends message({}) {}
export class GetRiskMapInfoR_Risk_S2C extends message({ err: uint32 }) {}
export class OpenRiskMap_Risk_C2S extends message({}) {}
export class OpenRiskMapR_Risk_S2C extends message({ err: uint32 }) {}
export class QuickBattleInfoP_Risk_S2C extends message({}) {}
export class MineRewardP_Risk_S2C extends message({}) {}
export class GetHangUpInfo_Risk_C2S extends message({}) {}
export class GetHangUpInfoR_Risk_S2C extends message({ err: uint32 }) {}
export class GetHangUpRewards_Risk_C2S extends message({}) {}
export class GetHangUpRewardsR_Risk_S2C extends message({ err: uint32 }) {}
export class HangUpRewardP_Risk_S2C extends message({}) {}
