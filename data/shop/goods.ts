// What the shops sell, with prices in diamonds unless another currency stands before them.
import type { Triple } from "@/config/table";
import { universalChip } from "../hero/species";
import { DUST, RUNE, suits } from "../rune/runes";
import { HANGER, invitation, MEDAL } from "../summoner/items";
import { box, OIL, WHEEL } from "../vehicle/vehicles";

const [GOLD, SOUL] = [2, 12];
const [BONE, FINE_FOOD] = [30000001, 30000002];
const [RUNE_TICKET, SHIELD_TICKET, TREASURE_TICKET, CHARM_TICKET, TREASURE_BOX] = [34000011, 34000012, 34100021, 34100022, 34100032];

export interface Goods {
  item: Triple;
  price: number;
  currency?: number;
  /** The item that pays, in place of money. */
  paidWith?: number;
  /** How often one player may buy it until the goods change, or until the limit begins anew. */
  limit: number;
  /** A sign that tells how many tenths of the usual one `price` is. */
  discount?: number;
  special?: boolean;
  /** The kind of its lock, and what that asks for. */
  unlock?: readonly [kind: number, value: number];
  /** Hidden up to this stage. */
  after?: number;
}

const LEVEL = 1;
const item = (code: number, num: number): Triple => [3, code, num];
const gold = (num: number): Triple => [1, GOLD, num];
const runes = (level: number, price: number): Goods[] => suits.map(({ code }) => ({ item: [RUNE, code(level), 1], price, limit: 2, after: 20 }));

/** The market fills each place with one of these. */
export const market: readonly (readonly Goods[])[] = [
  [{ item: item(30000201, 1), price: 8, limit: 3, discount: 8 }, { item: item(30000202, 1), price: 20, limit: 2, discount: 8 }, { item: item(30000203, 1), price: 42, limit: 1, discount: 7 }],
  [{ item: item(30000002, 100), price: 24, limit: 2, discount: 8 }, { item: item(30000002, 300), price: 63, limit: 1, discount: 7 }],
  [{ item: item(30000001, 500), price: 40000, currency: GOLD, limit: 2 }, { item: item(30000001, 1000), price: 25, limit: 2 }],
  [{ item: item(30000102, 1), price: 80, limit: 2, discount: 8 }, { item: item(30000102, 5), price: 350, limit: 1, discount: 7, special: true }],
  [{ item: item(universalChip(3), 5), price: 60000, currency: GOLD, limit: 1 }, { item: item(universalChip(4), 5), price: 45, limit: 1 }],
  [{ item: item(universalChip(5), 5), price: 90, limit: 1, discount: 9 }, { item: item(universalChip(6), 3), price: 120, limit: 1, discount: 8, special: true }],
  [{ item: gold(100000), price: 30, limit: 2 }, { item: gold(300000), price: 80, limit: 1, discount: 9 }],
  [{ item: item(30000303, 1), price: 70, limit: 1, discount: 7 }, { item: item(30000304, 1), price: 40, limit: 1 }],
  [{ item: item(30000301, 3), price: 12, limit: 2 }, { item: item(30000110, 1), price: 90, limit: 1 }, { item: item(30000170, 1), price: 60, limit: 2, after: 30 }],
  runes(1, 10),
  runes(2, 20),
  runes(3, 40),
];

/** Always there, some a day. */
export const daily: readonly Goods[] = [
  { item: item(30000201, 1), price: 10, limit: 10 },
  { item: item(30000202, 1), price: 25, limit: 5 },
  { item: item(30000203, 1), price: 60, limit: 3 },
  { item: item(30000002, 100), price: 30, limit: 10 },
  { item: item(30000102, 1), price: 100, limit: 10 },
  { item: item(30000110, 1), price: 100, limit: 1 },
  { item: item(30000180, 1), price: 300000, currency: GOLD, limit: 2 },
  { item: item(DUST, 100), price: 100000, currency: GOLD, limit: 5 },
  { item: item(OIL, 50), price: 100000, currency: GOLD, limit: 5 },
  { item: item(WHEEL, 10), price: 30, limit: 5 },
  { item: item(box(3), 5), price: 30, limit: 4 },
  { item: item(box(4), 5), price: 60, limit: 3 },
  { item: item(box(5), 5), price: 100, limit: 2 },
  { item: item(box(6), 5), price: 160, limit: 1, unlock: [LEVEL, 30] },
  { item: item(MEDAL, 1), price: 300000, currency: GOLD, limit: 1 },
  { item: item(HANGER, 1), price: 400000, currency: GOLD, limit: 1 },
  { item: item(invitation(4), 1), price: 50, limit: 1 },
  { item: item(invitation(6), 1), price: 120, limit: 1 },
  { item: item(30000191, 1), price: 50, limit: 1 },
  { item: item(30000192, 1), price: 100, limit: 1 },
  { item: item(30000193, 1), price: 150, limit: 1 },
  { item: item(RUNE_TICKET, 1), price: 40, limit: 1 },
  { item: item(TREASURE_TICKET, 1), price: 150, limit: 1 },
  { item: item(TREASURE_BOX, 1), price: 300, limit: 1 },
  // A player whose heroes are grown up has bones and fine food to spare.
  { item: item(30000201, 1), price: 800, paidWith: BONE, limit: 8, unlock: [LEVEL, 40] },
  { item: item(30000202, 1), price: 100, paidWith: FINE_FOOD, limit: 5, unlock: [LEVEL, 50] },
  { item: item(30000203, 1), price: 250, paidWith: FINE_FOOD, limit: 3, unlock: [LEVEL, 50] },
  { item: item(SHIELD_TICKET, 1), price: 40, limit: 1 },
  { item: item(CHARM_TICKET, 1), price: 100, limit: 1 },
  // Bones come in faster than gold lets heroes eat them, and fine food is short.
  { item: item(FINE_FOOD, 100), price: 2400, paidWith: BONE, limit: 3, unlock: [LEVEL, 40] },
];

/** For what farewells have left. */
export const honour: readonly Goods[] = [
  { item: item(universalChip(3), 10), price: 300, currency: SOUL, limit: 0 },
  { item: item(universalChip(4), 10), price: 800, currency: SOUL, limit: 5 },
  { item: item(universalChip(5), 10), price: 2000, currency: SOUL, limit: 3 },
  { item: item(universalChip(6), 5), price: 3000, currency: SOUL, limit: 1, special: true },
];

/** Goods by id: `1PN` for the Nth choice of the market's place P, then 2000 and 3000. */
export const marketGoods = market.flatMap((choices, place) => choices.map((goods, i) => ({ ...goods, id: 1001 + 10 * place + i, grid: place + 1 })));

/** For the claw machines. */
export const tokens: readonly Goods[] = [
  { item: item(33000001, 1), price: 20, limit: 0 },
  { item: item(33000002, 1), price: 100, limit: 0 },
];
