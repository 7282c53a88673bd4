import { int32, list, message, obj, question } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

const state = { err: int32, info: obj(() => SDailyFortress_DailyFortress_S2C) };

/** Challenges left today, challenges bought today, and cleared stages. */
export class SDailyFortress_DailyFortress_S2C extends message({ cTimes: int32, hBuyTimes: int32, passL: list(int32) }) {}
export class GetDailyFortressInfo_DailyFortress_C2S extends question({}) {}
export class GetDailyFortressInfoR_DailyFortress_S2C extends message(state) {}
export class Challenge_DailyFortress_C2S extends message({ code: int32 }) {}
export class ChallengeR_DailyFortress_S2C extends message(state) {}
export class Sweep_DailyFortress_C2S extends message({ code: int32 }) {}
export class SweepR_DailyFortress_S2C extends message({ ...state, clientReward: obj(() => SClientReward_GameDef_S2C) }) {}
export class BuyTimes_DailyFortress_C2S extends message({ num: int32 }) {}
export class BuyTimesR_DailyFortress_S2C extends message({ ...state, clientCost: obj(() => SClientCost_GameDef_S2C) }) {}
export class DailyFortressInfoP_DailyFortress_S2C extends message({ info: obj(() => SDailyFortress_DailyFortress_S2C) }) {}
