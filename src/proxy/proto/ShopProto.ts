import { bool, list, message, obj, question, uint32, uint64 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

export enum ShopType_Shop_Enum {
  ShopTypeRefresh = 1,
  ShopTypeMystery = 2,
  ShopTypeHonour = 3,
  ShopTypeHeroSpirit = 4,
  ShopTypeHeroChallenge = 5,
  ShopTypeNihility = 6,
  ShopTypeToyGash = 7,
  ShopTypeRaceGashapon = 8,
  ShopTypeFestivalActivity = 9,
  ShopTypeNationalDay = 10,
  ShopTypeBait = 11,
}

/** How a shop's goods are refreshed. */
export enum ShopWorkType_Shop_Enum {
  Fixed = 0,
  FreeAndBuyRefresh = 1,
  NoneGridRefresh = 2,
}

/** Goods on sale. `num`: how many the player has bought. */
export class SBuyRecord_Shop_S2C extends message({ id: uint32, grid: uint32, num: uint32 }) {}
/** `refreshDt`: time of the next automatic refresh, or of the next free one. */
export class SShopInfo_Shop_S2C extends message({
  buyRecords: list(obj(() => SBuyRecord_Shop_S2C)),
  count: uint32,
  buyCount: uint32,
  adRefreshTimes: uint32,
  adRefreshDt: uint64,
  autoBuyInfo: obj(() => AutoBuyInfo_Shop_S2C),
  refreshDt: uint64,
}) {}

const shop = { err: uint32, type: uint32, shopInfo: obj(() => SShopInfo_Shop_S2C) };
const bought = { ...shop, clientReward: obj(() => SClientReward_GameDef_S2C), clientCost: obj(() => SClientCost_GameDef_S2C) };

export class GetShopInfo_Shop_C2S extends question({ type: uint32 }) {}
export class GetShopInfoR_Shop_S2C extends message(shop) {}
export class BuyGoods_Shop_C2S extends message({ id: uint32, grid: uint32, num: uint32 }) {}
export class BuyGoodsR_Shop_S2C extends message(bought) {}
export class RefreshGoods_Shop_C2S extends message({ type: uint32 }) {}
export class RefreshGoodsR_Shop_S2C extends message(bought) {}
export class ShopRefreshP_Shop_S2C extends message({ type: uint32 }) {}
export class BuyInfo_Shop_S2C extends message({ id: uint32, num: uint32, grid: uint32 }) {}
export class BuyGoodsBatch_Shop_C2S extends message({ type: uint32, infos: list(obj(() => BuyInfo_Shop_S2C)) }) {}
export class BuyGoodsBatchR_Shop_S2C extends message(bought) {}
export class SetAutoBuyGoods_Shop_C2S extends message({ type: uint32, ids: list(uint32) }) {}
export class SetAutoBuyGoodsR_Shop_S2C extends message(shop) {}
export class SetAutoSwitch_Shop_C2S extends message({ type: uint32, autoSwitch: bool }) {}
export class SetAutoSwitchR_Shop_S2C extends message(shop) {}
export class AutoBuyInfo_Shop_S2C extends message({ autoSwitch: bool, autoBuyIds: list(uint32), autoBuyDt: uint64 }) {}
export class RefreshGoodsByAD_Shop_C2S extends message({ type: uint32 }) {}
export class RefreshGoodsByADR_Shop_S2C extends message(shop) {}
