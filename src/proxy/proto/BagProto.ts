import { int64, list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import {
  Equip_GameDef_S2C,
  PlayerMoney_GameDef_S2C,
  SClientCost_GameDef_S2C,
  SClientReward_GameDef_S2C,
  TimeItem_GameDef_S2C,
} from "./GameDefProto";

/** Items of one code that expire together; 0 for never. */
export class Item_Bag_S2C extends message({ code: uint32, num: int64, expiredDt: uint64 }) {}

export class GetPlayerItem_Bag_C2S extends question({}) {}
export class GetPlayerItemR_Bag_S2C extends message({ err: uint32, itemList: list(obj(() => Item_Bag_S2C)) }) {}
export class GetPlayerEquip_Bag_C2S extends question({}) {}
export class GetPlayerEquipR_Bag_S2C extends message({ err: uint32, equipList: list(obj(() => Equip_GameDef_S2C)) }) {}
export class ExpandEquipBag_Bag_C2S extends message({}) {}
export class ExpandEquipBagR_Bag_S2C extends message({ err: uint32, clientCost: obj(() => SClientCost_GameDef_S2C) }) {}

const change = { clientReward: obj(() => SClientReward_GameDef_S2C), clientCost: obj(() => SClientCost_GameDef_S2C) };

export class UseProp_Bag_C2S extends message({
  code: uint32,
  num: uint32,
  /** The thing chosen from a choice box, exchanged into or paid for. */
  id: uint32,
  /** JSON list of the uuids consumed, or data that a purchase passes through. */
  ext: string,
}) {}
export class UsePropR_Bag_S2C extends message({ err: uint32, ...change }) {}
export class Compound_Bag_C2S extends message({ code: uint32, num: uint32 }) {}
export class CompoundR_Bag_S2C extends message({ err: uint32, ...change }) {}
export class SellProp_Bag_C2S extends message({ code: uint32, num: uint32 }) {}
export class SellPropR_Bag_S2C extends message({ err: uint32, ...change }) {}

export class ItemLevelInfo_Bag_S2C extends message({ code: uint32, level: uint32 }) {}
export class GetRechargeBoxInfo_Bag_C2S extends question({}) {}
export class GetRechargeBoxInfoR_Bag_S2C extends message({ err: uint32, boxes: list(obj(() => ItemLevelInfo_Bag_S2C)) }) {}
/** A change that no request asked for. */
export class ModifyBagP_Bag_S2C extends message(change) {}
export class UseRechargeBox_Bag_C2S extends message({ code: uint32, num: uint32 }) {}
export class UseRechargeBoxR_Bag_S2C extends message({ err: uint32, ...change }) {}
export class GetTimeItemList_Bag_C2S extends question({}) {}
export class GetTimeItemListR_Bag_S2C extends message({ err: uint32, itemList: list(obj(() => TimeItem_GameDef_S2C)) }) {}
export class BagFullInfoP_Bag_S2C extends message({ entityType: uint32 }) {}
export class UsePropBySort_Bag_C2S extends message({ code: uint32, num: uint32 }) {}
export class UsePropBySortR_Bag_S2C extends message({ err: uint32, ...change }) {}
/** All items and currencies that the player holds. */
export class SyncItemMoneyP_Bag_S2C extends message({
  itemList: list(obj(() => Item_Bag_S2C)),
  playerMoney: obj(() => PlayerMoney_GameDef_S2C),
}) {}
