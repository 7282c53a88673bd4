import type { Fill } from "@/extension/socket/fields";
import type { BuyInfo_Shop_S2C } from "@/proxy/proto/ShopProto";
import { lockReason } from "./goodsOf";
import { ShopModule } from "./ShopModule";
import type { ShopGoodsCellData } from "./ShopUIItem";

/** Returns one purchase for each chosen item, within limits and holdings. Earlier goods are paid first. */
export function autoPurchases(chosen: readonly number[], goods: readonly ShopGoodsCellData[]): Fill<BuyInfo_Shop_S2C>[] {
  const budget = new Map<number, number>();
  return goods.flatMap(({ alterOptiId: id, grid, buyNum, data }) => {
    const price = data.costs.entites.get(0);
    if (!price) return [];
    const left = budget.get(price.code) ?? price.hasNum;
    const isBought = chosen.includes(id) && !lockReason(data) && left >= price.num && buyNum < ShopModule.Ins.getMaxNum(id);
    budget.set(price.code, isBought ? left - price.num : left);
    return isBought ? [{ id, num: 1, grid }] : [];
  });
}
