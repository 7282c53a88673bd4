import { row } from "../shop/ShopLO";
import { SHELL } from "./waters";

const BAIT_SHOP = 11;
const goods = [
  { item: [3, 37000002, 1], price: 6, limit: 0 },
  { item: [3, 37000003, 1], price: 15, limit: 30 },
  { item: [3, 37000004, 1], price: 60, limit: 5 },
  { item: [3, 37000011, 1], price: 40, limit: 10 },
] as const;

export default goods.map((one, i) => row(BAIT_SHOP, 1000 * BAIT_SHOP + i + 1, { ...one, currency: SHELL }));
