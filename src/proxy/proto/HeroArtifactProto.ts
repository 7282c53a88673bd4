import { bool, list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import {
  HeroArtifact_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C, SReward_GameDef_S2C, UuidCostInfo_GameDef_S2C,
} from "./GameDefProto";

/** Changed toys. A `num` of 0 means that the toy is gone. */
const heroArtifactList = list(obj(() => HeroArtifact_GameDef_S2C));
const changed = { err: uint32, heroArtifactList };
const paid = { ...changed, clientCost: obj(() => SClientCost_GameDef_S2C) };
const slots = list(obj(() => HeroArtifactLockSlot_HeroArtifact_S2C));

export class GetHeroArtifactInfo_HeroArtifact_C2S extends question({}) {}
export class GetHeroArtifactInfoR_HeroArtifact_S2C extends message({
  ...changed,
  historyList: list(obj(() => ArtifactHistoryInfo_HeroArtifact_S2C)),
  commonInfo: obj(() => HeroArtifactCommonInfo_HeroArtifact_S2C),
}) {}
export class HeroArtifactPutOn_HeroArtifact_C2S extends message({ uuid: string, heroUuid: string }) {}
export class HeroArtifactPutOnR_HeroArtifact_S2C extends message(changed) {}
export class HeroArtifactPutDown_HeroArtifact_C2S extends message({ uuid: string }) {}
export class HeroArtifactPutDownR_HeroArtifact_S2C extends message(changed) {}
export class HeroArtifactListP_HeroArtifact_S2C extends message({ heroArtifactList }) {}
/** A toy that the player has owned. `received`: whether its star point has been claimed. */
export class ArtifactHistoryInfo_HeroArtifact_S2C extends message({ code: uint32, dt: uint64, received: bool }) {}
export class ArtifactHistoryListP_HeroArtifact_S2C extends message({
  historyList: list(obj(() => ArtifactHistoryInfo_HeroArtifact_S2C)),
}) {}
export class SlotUuidInfo_HeroArtifact_S2C extends message({ slot: uint32, uuid: string }) {}
export class HeroArtifactNewUpStar_HeroArtifact_C2S extends message({ uuid: string }) {}
/** `uuid`: the toy with its new star. */
export class HeroArtifactNewUpStarR_HeroArtifact_S2C extends message({ ...paid, uuid: string }) {}
export class HeroArtifactRollback_HeroArtifact_C2S extends message({ uuid: string }) {}
export class HeroArtifactRollbackR_HeroArtifact_S2C extends message({
  ...paid,
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
export class HeroArtifactRollbackPreview_HeroArtifact_C2S extends question({ uuid: string }) {}
export class HeroArtifactRollbackPreviewR_HeroArtifact_S2C extends message({
  err: uint32,
  rewards: list(obj(() => SReward_GameDef_S2C)),
}) {}
export class HeroArtifactCommonInfo_HeroArtifact_S2C extends message({ starPoint: uint32 }) {}
export class GetHeroArtifactStarPoint_HeroArtifact_C2S extends message({ code: uint32 }) {}
export class GetHeroArtifactStarPointR_HeroArtifact_S2C extends message({
  err: uint32,
  history: obj(() => ArtifactHistoryInfo_HeroArtifact_S2C),
}) {}
export class UpGradeHeroArtifact_HeroArtifact_C2S extends message({ uuid: string }) {}
export class UpGradeHeroArtifactR_HeroArtifact_S2C extends message(paid) {}
export class UpSectionHeroArtifact_HeroArtifact_C2S extends message({
  uuid: string,
  uuidInfos: list(obj(() => UuidCostInfo_GameDef_S2C)),
}) {}
export class UpSectionHeroArtifactR_HeroArtifact_S2C extends message(paid) {}
export class HeroArtifactLockSlot_HeroArtifact_S2C extends message({ lockSlotId: uint32 }) {}
export class HeroArtifactBaptize_HeroArtifact_C2S extends message({ uuid: string, slotLock: slots }) {}
export class HeroArtifactBaptizeR_HeroArtifact_S2C extends message(paid) {}
export class HeroArtifactBaptizeExchange_HeroArtifact_C2S extends message({ uuidLeft: string, uuidRight: string, slotExchange: slots }) {}
export class HeroArtifactBaptizeExchangeR_HeroArtifact_S2C extends message(paid) {}
export class HeroArtifactBaptizeReset_HeroArtifact_C2S extends message({ uuid: string }) {}
export class HeroArtifactBaptizeResetR_HeroArtifact_S2C extends message(changed) {}
