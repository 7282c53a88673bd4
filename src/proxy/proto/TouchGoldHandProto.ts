import { bool, int32, message, obj, question, string, uint32 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

/** Today's free uses, bought uses and uses for advertisements, and the time of the last advertisement. */
export class TouchGoldHandInfo_TouchGoldHand_S2C extends message({
  freeTimes: uint32, hBuyTimes: uint32, watchedAdNum: uint32, watchAdTime: uint32,
}) {}

const info = obj(() => TouchGoldHandInfo_TouchGoldHand_S2C);

export class GetTouchGoldHandInfo_TouchGoldHand_C2S extends question({}) {}
export class GetTouchGoldHandInfoR_TouchGoldHand_S2C extends message({ err: int32, info }) {}
export class TouchGold_TouchGoldHand_C2S extends message({ times: uint32, watchAd: bool }) {}
/** `showList`: JSON list with the multiplier of each use. */
export class TouchGoldR_TouchGoldHand_S2C extends message({
  err: int32,
  clientReward: obj(() => SClientReward_GameDef_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
  showList: string,
  info,
  watchAd: bool,
}) {}
export class TouchGoldP_TouchGoldHand_S2C extends message({ info }) {}
