import { costs, int, jsonOf, lang, listTable, picture, ref, table, text, triples } from "./table";

/** Codes of `WayLO`: where something is obtained. */
const ways = jsonOf<number[]>();

/** Items; what `effect` holds depends on `type`. */
export class ItemLO extends table({
  id: int, name: lang, icon: picture, sellRewards: triples, type: int, subType: int, effect: text, rewardsShow: text, maxNum: int,
  useType: int, desc: lang, showInPropWarehouse: int, indexInPropWarehouse: int, maxUseOnce: int, moduleId: int,
  timeLimitType: int, batchType: int, goodsId: ref("ShopLO"), showType: int, color: int, ways,
}) {}

export class ItemTypeLO extends table({ type: int, desc: lang }) {}

/** Currencies. `re_code` is another one that pays when this one runs short. */
export class PropertyColorLO extends listTable({
  type: int, code: int, num: int, color: int, icon: picture, re_code: int, name: lang, shortDesc: lang, desc: lang, modules: ways,
  showType: text, activityCode: int,
}) {
  static find(type: number, code: number): PropertyColorLO | undefined {
    return this.rows.find((row) => row.type === type && row.code === code);
  }
}

/** Prices of repeated purchases; `num` counts them from 1. */
export class PublicBuyCostLO extends listTable({ type: int, num: int, costs }) {}

/** What goods cost in recharge gold. */
export class RechargeLevelLO extends table({ id: int, costs: int }) {}

/** Where things are obtained. `moduleId` is the feature to open. */
export class WayLO extends table({ code: int, desc: lang, moduleId: int }) {}
