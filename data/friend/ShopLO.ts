import { PLAIN_TICKET } from "../activity/packs";
import { some } from "../activity/prizes";
import { universalChip } from "../hero/species";
import type { Goods } from "../shop/goods";
import { row } from "../shop/ShopLO";

/** What friends' hearts pay with. */
const FRIENDSHIP = 11;

/** In the grocery. */
const goods: readonly Goods[] = [
  { item: [3, 30000201, 1], price: 50, limit: 2 },
  { item: some(20, PLAIN_TICKET).reward, price: 100, limit: 2 },
  { item: [3, universalChip(4), 5], price: 220, limit: 1 },
  { item: [3, 30000102, 1], price: 480, limit: 1 },
];

export default goods.map((one, i) => row(2, 2301 + i, { ...one, currency: FRIENDSHIP }));
