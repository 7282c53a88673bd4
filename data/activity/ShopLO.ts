import type { Triple } from "@/config/table";
import { row } from "../shop/ShopLO";
import { BONE_COIN, COIN_WORTH } from "./running/exchange";

const [SHOP, WEEK] = [9, 2];

/** In the store of the festival's square. */
const goods: [item: Triple, worth: number, limit: number][] = [
  [[3, 30000102, 1], 100, 5],
  [[3, 30000303, 1], 100, 5],
  [[3, 34100021, 1], 150, 2],
  [[3, 33000002, 1], 100, 3],
  [[3, 30000203, 1], 60, 10],
  [[3, 30000201, 1], 10, 30],
];

export default goods.map(([item, worth, limit], i) =>
  row(SHOP, 9001 + i, { item, price: Math.ceil(worth / COIN_WORTH), paidWith: BONE_COIN, limit }, WEEK),
);
