import { universalChip } from "../hero/species";
import { row } from "../shop/ShopLO";

/** What duels pay with. */
const COIN = 3;

export default [
  { item: [3, 30000102, 1], price: 90, limit: 2 },
  { item: [3, universalChip(4), 5], price: 40, limit: 2 },
  { item: [3, universalChip(5), 5], price: 80, limit: 1 },
  { item: [3, universalChip(6), 3], price: 110, limit: 1 },
  { item: [3, 30000203, 1], price: 50, limit: 2 },
].map((goods, i) => row(2, 2201 + i, { ...goods, item: goods.item as [number, number, number], currency: COIN }));
