import { universalChip } from "../hero/species";
import { row } from "../shop/ShopLO";

/** What friends' hearts pay with. */
const FRIENDSHIP = 11;

/** In the grocery. */
export default [
  { item: [3, 30000201, 1], price: 50, limit: 2 },
  { item: [3, 30000101, 1], price: 100, limit: 2 },
  { item: [3, universalChip(4), 5], price: 220, limit: 1 },
  { item: [3, 30000102, 1], price: 480, limit: 1 },
].map((goods, i) => row(2, 2301 + i, { ...goods, item: goods.item as [number, number, number], currency: FRIENDSHIP }));
