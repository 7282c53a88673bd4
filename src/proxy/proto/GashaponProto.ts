import { bool, list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C, SReward_GameDef_S2C } from "./GameDefProto";

/** Number of draws of a type, and the time from which a draw is free; 0 for never. */
export class GashaponInfo_Gashapon_S2C extends message({
  type: uint32, times: uint32, adInfo: obj(() => AdInfo_Gashapon_S2C), freeDt: uint64,
}) {}

const one = { err: uint32, info: obj(() => GashaponInfo_Gashapon_S2C) };
const drawn = {
  err: uint32,
  clientReward: obj(() => SClientReward_GameDef_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
  info: obj(() => GashaponInfo_Gashapon_S2C),
};

export class GetUserGashaponInfo_Gashapon_C2S extends question({ type: uint32 }) {}
export class GetUserGashaponInfoR_Gashapon_S2C extends message(one) {}
/** `code`: the type and number of draws, see `GashaponConfig`. */
export class MakeGashapon_Gashapon_C2S extends message({ code: uint32, isFree: bool }) {}
/** `results`: the draws in order. In the reward, heroes that the player already had are replaced by chips. */
export class MakeGashaponR_Gashapon_S2C extends message({ ...drawn, results: list(obj(() => SReward_GameDef_S2C)) }) {}
export class GashaponRecord_Gashapon_S2C extends message({ playerName: string, code: uint32, dt: uint64 }) {}
export class GetGashaponRecord_Gashapon_C2S extends question({ type: uint32 }) {}
export class GetGashaponRecordR_Gashapon_S2C extends message({ err: uint32, records: list(obj(() => GashaponRecord_Gashapon_S2C)) }) {}
export class ReFreeTimesP_Gashapon_S2C extends message({ info: obj(() => GashaponInfo_Gashapon_S2C) }) {}
export class GetUserGashaponInfos_Gashapon_C2S extends question({}) {}
export class GetUserGashaponInfosR_Gashapon_S2C extends message({ err: uint32, infos: list(obj(() => GashaponInfo_Gashapon_S2C)) }) {}
export class MakeProgressGashapon_Gashapon_C2S extends message({ code: uint32 }) {}
export class MakeProgressGashaponR_Gashapon_S2C extends message(drawn) {}
export class GetTimesRewards_Gashapon_C2S extends message({ code: uint32 }) {}
export class GetTimesRewardsR_Gashapon_S2C extends message(drawn) {}
/** Draws for advertisements today, and the time of the last one. */
export class AdInfo_Gashapon_S2C extends message({ times: uint32, lDt: uint64 }) {}
export class WatchAd_Gashapon_C2S extends message({}) {}
export class WatchAdR_Gashapon_S2C extends message(drawn) {}
