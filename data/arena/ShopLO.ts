import { universalChip } from "../hero/species";
import type { Goods } from "../shop/goods";
import { row } from "../shop/ShopLO";

/** What duels pay with. */
const COIN = 3;

const goods: readonly Goods[] = [
  { item: [3, 30000102, 1], price: 90, limit: 2 },
  { item: [3, universalChip(4), 5], price: 40, limit: 2 },
  { item: [3, universalChip(5), 5], price: 80, limit: 1 },
  { item: [3, universalChip(6), 3], price: 110, limit: 1 },
  { item: [3, 30000203, 1], price: 50, limit: 2 },
];

export default goods.map((one, i) => row(2, 2201 + i, { ...one, currency: COIN }));
