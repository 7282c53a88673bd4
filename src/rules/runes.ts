import { RuneLO, RuneSuitLO, RuneUnlockLO } from "@/config/equip";
import type { Fill } from "@/extension/socket/fields";
import type { Rune_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { Rows } from "./rows";

/** A hero's rune slots: three groups of nine, each for one type of rune. */
export const RUNE_SLOTS = 27;
const GROUP = 9;
const TYPES = [3, 1, 2];

export const typeOfSlot = (pos: number): number => TYPES[Math.floor((pos - 1) / GROUP)] ?? 0;

export const isSlotOpen = (pos: number, section: number, rows: Rows): boolean =>
  section > (rows(RuneUnlockLO).get(pos)?.condition ?? Infinity);

/** Returns worn runes by slot. Runes without a slot take the next free one of their type. */
export function runesBySlot<R extends Fill<Rune_GameDef_S2C>>(runes: Iterable<R>, rows: Rows): Map<number, R> {
  const places = new Map<number, R>();
  const others: R[] = [];
  for (const rune of runes) {
    if (rune.pos) places.set(rune.pos, rune);
    else others.push(rune);
  }
  for (const rune of others) {
    const type = rows(RuneLO).get(rune.code ?? 0)?.type;
    const free = Array.from({ length: RUNE_SLOTS }, (_, i) => i + 1).find((pos) => typeOfSlot(pos) === type && !places.has(pos));
    if (free) places.set(free, rune);
  }
  return places;
}

/** Returns how many of the runes belong to a suit. */
export const countOfSuit = ({ suit }: RuneSuitLO, runes: readonly Fill<Rune_GameDef_S2C>[]): number =>
  runes.filter(({ code = 0 }) => suit?.[1].includes(code)).length;

/** Returns the suits completed by worn runes. Of suits completed by the same runes, only the highest level counts. */
export function completeSuits(runes: readonly Fill<Rune_GameDef_S2C>[], rows: Rows): RuneSuitLO[] {
  if (!runes.length) return [];
  const complete = rows(RuneSuitLO).all.filter((suit) => suit.suit && countOfSuit(suit, runes) >= suit.suit[0]);
  const isFiner = (one: RuneSuitLO, other: RuneSuitLO): boolean => one.level > other.level && other.suit![1].includes(one.suit![1][0]!);
  return complete.filter((suit) => !complete.some((other) => isFiner(other, suit)));
}
