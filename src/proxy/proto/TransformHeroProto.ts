import { list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, TransformHero_GameDef_S2C } from "./GameDefProto";

/** Progress of the current step, and today's advertisements. */
export class TransformInfo_TransformHero_S2C extends message({
  /** The hero being transformed. */
  heroUuid: string,
  transformProGress: uint32,
  transformTotalProGress: uint32,
  /** Time at which the progress was measured. */
  transformUpdateDt: uint64,
  adReduceProgressTimes: uint32,
  adReduceProgressDt: uint64,
}) {}

const info = obj(() => TransformInfo_TransformHero_S2C);
const hero = obj(() => TransformHero_GameDef_S2C);
const cost = obj(() => SClientCost_GameDef_S2C);

export class GetTransformHeroInfo_TransformHero_C2S extends question({}) {}
export class GetTransformHeroInfoR_TransformHero_S2C extends message({ err: uint32, heroList: list(hero), transformInfo: info }) {}
/** Completes the current hero's step, or starts that of another hero. */
export class TransformHero_TransformHero_C2S extends message({ uuid: string }) {}
/** `step`: the completed step, if any. */
export class TransformHeroR_TransformHero_S2C extends message({
  err: uint32,
  clientCost: cost,
  hero,
  transformInfo: info,
  step: obj(() => TransformHeroP_TransformHero_S2C),
}) {}
/** `code`: the talent. */
export class ChooseTransformBuff_TransformHero_C2S extends message({ uuid: string, code: uint32 }) {}
export class ChooseTransformBuffR_TransformHero_S2C extends message({ err: uint32 }) {}
export class FinishTransformHero_TransformHero_C2S extends message({ uuid: string }) {}
export class FinishTransformHeroR_TransformHero_S2C extends message({ err: uint32, heroList: list(hero), transformInfo: info }) {}
export class ResetTransformHeroBuff_TransformHero_C2S extends message({ uuid: string }) {}
export class ResetTransformHeroBuffR_TransformHero_S2C extends message({ err: uint32, clientCost: cost }) {}
/** A step. `type`: a `HeroTransformType`; `level`: the level at which it was completed. */
export class TransformHeroP_TransformHero_S2C extends message({ type: uint32, level: uint32 }) {}
export class TransformHeroSecondP_TransformHero_S2C extends message({ heroList: list(hero), transformInfo: info }) {}
export class GetTransformingHeroInfo_TransformHero_C2S extends question({}) {}
export class GetTransformingHeroInfoR_TransformHero_S2C extends message({ err: uint32, transformInfo: info }) {}
export class ReduceTransformingTimeByAD_TransformHero_C2S extends message({}) {}
export class ReduceTransformingTimeByADR_TransformHero_S2C extends message({ err: uint32, transformInfo: info }) {}
export class ReduceTransformingTimeByItem_TransformHero_C2S extends message({ num: uint32 }) {}
export class ReduceTransformingTimeByItemR_TransformHero_S2C extends message({ err: uint32, transformInfo: info, clientCost: cost }) {}
