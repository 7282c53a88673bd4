import { int32, list, message, obj, question, uint32 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

const err = int32;
const clientReward = obj(() => SClientReward_GameDef_S2C);

// The client has no screens for this mode.

export class SStage_AbyssLair_S2C extends message({ code: uint32 }) {}
export class SChapter_AbyssLair_S2C extends message({ id: uint32, stageList: list(obj(() => SStage_AbyssLair_S2C)) }) {}
export class GetAbyssLairInfo_AbyssLair_C2S extends question({}) {}
export class GetAbyssLairInfoR_AbyssLair_S2C extends message({ err, chapterList: list(obj(() => SChapter_AbyssLair_S2C)) }) {}
export class Challenge_AbyssLair_C2S extends message({ code: uint32 }) {}
export class ChallengeR_AbyssLair_S2C extends message({ err }) {}
export class BuyAbyssLairChal_AbyssLair_C2S extends message({ num: uint32 }) {}
export class BuyAbyssLairChalR_AbyssLair_S2C extends message({ err, clientCost: obj(() => SClientCost_GameDef_S2C) }) {}
export class GetBoxReward_AbyssLair_C2S extends message({ id: uint32 }) {}
export class GetBoxRewardR_AbyssLair_S2C extends message({ err, clientReward }) {}
