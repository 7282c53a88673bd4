// What recruiting brings: a hero of five, chips otherwise.
import { growing } from "../hero/species";

const guests = growing.filter(({ isGift }) => !isGift);

/** How likely a hero is among heroes, by colour. */
const SHARE: Record<number, number> = { 3: 40, 4: 30, 5: 20, 6: 10 };

export const HIGH = 1;
/** One place in ten draws is filled from here. */
export const RED = 2;
export const LOW = 3;

const heroes = (of = guests) => of.map(({ code, color }) => ({ type: 4, code: code(1), num: 1, weight: SHARE[color]! }));
const chips = (num: number, weight: number, of = guests) => of.map(({ chip, color }) => ({ type: 3, code: chip, num, weight: SHARE[color]! * weight }));

export const pools = [
  [HIGH, [...heroes(), ...chips(8, 4)]],
  [RED, heroes(guests.filter(({ color }) => color === 6))],
  [LOW, [...chips(3, 1, guests.filter(({ color }) => color < 6)), { type: 3, code: 30000001, num: 20, weight: 100 }]],
] as const;
