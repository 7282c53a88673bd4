import { universalChip } from "../hero/species";
import { row } from "../shop/ShopLO";
import { GLOW_STICK } from "./NihilityLO";

/** For the party's pay. */
export default [
  { item: [3, 30000102, 1], price: 16, limit: 2 },
  { item: [3, universalChip(4), 5], price: 9, limit: 2 },
  { item: [3, 30000201, 2], price: 3, limit: 3 },
  { item: [3, 33000002, 1], price: 5, limit: 2 },
].map((goods, i) => row(6, 6001 + i, { ...goods, item: goods.item as [number, number, number], paidWith: GLOW_STICK }));
