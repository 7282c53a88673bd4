import { universalChip } from "../hero/species";
import type { Goods } from "../shop/goods";
import { row } from "../shop/ShopLO";
import { GLOW_STICK } from "./NihilityLO";

/** For the party's pay. */
const goods: readonly Goods[] = [
  { item: [3, 30000102, 1], price: 16, limit: 2 },
  { item: [3, universalChip(4), 5], price: 9, limit: 2 },
  { item: [3, 30000201, 2], price: 3, limit: 3 },
  { item: [3, 33000002, 1], price: 5, limit: 2 },
];

export default goods.map((one, i) => row(6, 6001 + i, { ...one, paidWith: GLOW_STICK }));
