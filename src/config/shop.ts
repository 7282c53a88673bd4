import { costs, int, ints, jsonOf, jsonText, lang, ref, rewards, table, text } from "./table";

/** Goods of refreshing shops; hidden up to the idle section `showUnlock`. */
export class RefreshShopLO extends table({
  id: ref("ShopLO"), grid: int, weight: int, level: int, hangUpSystem: int, shopType: int, timesLimit: int,
  activityCodes: jsonText, levelRange: jsonText, showUnlock: int,
}) {}

/** Goods. `limit`: the kind of purchase limit, and the number; `discount`: the tenths of the full price that are paid, 0 for all. */
export class ShopLO extends table({
  id: int, type: int, subType: int, name: lang, reward: rewards, costs, limit: ints, wholeLifeCosts: costs,
  unlock: jsonOf<readonly [kind: number, value?: number]>(),
  displayPriority: int, discountDisplay: int, wholeLifeDiscountDisplay: int, batchBuy: int, discount: int, discountReview: int,
  wholeLifeDiscountReview: int, isRadio: int, isPopup: int, targetRewards: text, isSpecial: text,
}) {}

export class ShopWorkLO extends table({
  shopType: int, workType: int, initFreeRefreshTimes: int, maxFreeRefreshTimes: int, reFreeRefreshTimesCD: int,
  maxADRefreshTimes: int, shopName: lang, moduleType: int, autoRefreshTimesCD: int,
}) {}
