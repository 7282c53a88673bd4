import type { Fill } from "@/extension/socket/fields";
import type { BuyInfo_Shop_S2C } from "@/proxy/proto/ShopProto";
import { lockReason } from "./goodsOf";
import { ShopModule } from "./ShopModule";
import type { ShopGoodsCellData } from "./ShopUIItem";

/** Returns one purchase for each chosen item, within limits and holdings. Earlier goods are paid first. */
export function autoPurchases(chosenIds: readonly number[], goods: readonly ShopGoodsCellData[]): Fill<BuyInfo_Shop_S2C>[] {
  const purchases: Fill<BuyInfo_Shop_S2C>[] = [];
  const remainingMoney = new Map<number, number>();
  for (const { alterOptiId: id, grid, buyNum, data } of goods) {
    const price = data.costs.entites.get(0);
    if (!price || !chosenIds.includes(id) || lockReason(data) || buyNum >= ShopModule.Ins.getMaxNum(id)) continue;
    const money = remainingMoney.get(price.code) ?? price.hasNum;
    if (money < price.num) continue;
    remainingMoney.set(price.code, money - price.num);
    purchases.push({ id, num: 1, grid });
  }
  return purchases;
}
