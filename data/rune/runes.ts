// The numbers from which the rows of runes follow.
import type { Attribute, Triple } from "@/config/table";

export const RUNE = 7;
export const LEVELS = 6;
/** What combining takes besides runes. */
export const DUST = 34000001;

const [ATTACK, LIFE, DEFENCE] = [1, 2, 3];
const [RED, GREEN, BLUE] = [1, 2, 3];

interface Suit {
  name: string;
  type: number;
  /** In hundredths, before the first level. */
  attr: readonly Attribute[];
}

const kinds: readonly Suit[] = [
  { name: "利齿符文", type: RED, attr: [[ATTACK, 267]] },
  { name: "烈焰符文", type: RED, attr: [[ATTACK, 187], [LIFE, 600]] },
  { name: "四叶草符文", type: GREEN, attr: [[LIFE, 2000]] },
  { name: "坚盾符文", type: GREEN, attr: [[LIFE, 1400], [DEFENCE, 32]] },
  { name: "水滴符文", type: BLUE, attr: [[DEFENCE, 108]] },
  { name: "雷电符文", type: BLUE, attr: [[DEFENCE, 76], [ATTACK, 80]] },
];

/** So many runes of a kind complete a suit. */
export const SUIT = 4;

export const suits = kinds.map((suit, i) => ({
  ...suit, id: i + 1, code: (level: number): number => 70000000 + (i + 1) * 100 + level, skill: (level: number): number => suitSkill(i + 1, level),
}));
export const suitSkill = (suit: number, level: number): number => 13040000 + 100 * suit + level;

/** A level of runes counts as sixteen of other gear. */
const growth = (level: number): number => (1 + 0.06 * (16 * level - 1)) * 1.13 ** (1.6 * level);

export const grown = (attr: readonly Attribute[], level: number): Attribute[] =>
  attr.map(([type, value]) => [type, Math.round(value * growth(level))]);

export const dust = (level: number): Triple => [3, DUST, 10 * 3 ** (level - 1)];
