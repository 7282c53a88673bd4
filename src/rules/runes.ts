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
  const bySlot = new Map<number, R>();
  const runesWithoutSlot: R[] = [];
  for (const rune of runes) {
    if (rune.pos) bySlot.set(rune.pos, rune);
    else runesWithoutSlot.push(rune);
  }
  for (const rune of runesWithoutSlot) {
    const type = rows(RuneLO).get(rune.code ?? 0)?.type;
    const freeSlot = Array.from({ length: RUNE_SLOTS }, (_, i) => i + 1).find((pos) => typeOfSlot(pos) === type && !bySlot.has(pos));
    if (freeSlot) bySlot.set(freeSlot, rune);
  }
  return bySlot;
}

/** Returns the codes of the runes that belong to a suit. */
function codesOf({ suit }: RuneSuitLO): readonly number[] {
  const [_neededCount, codes] = suit ?? [0, []];
  return codes;
}

/** Returns how many of the runes belong to a suit. */
export function countOfSuit(suit: RuneSuitLO, runes: readonly Fill<Rune_GameDef_S2C>[]): number {
  const codes = codesOf(suit);
  return runes.filter(({ code = 0 }) => codes.includes(code)).length;
}

/** Returns the suits completed by worn runes. Of suits completed by the same runes, only the highest level counts. */
export function completeSuits(runes: readonly Fill<Rune_GameDef_S2C>[], rows: Rows): RuneSuitLO[] {
  if (!runes.length) return [];
  const completeRows = rows(RuneSuitLO).all.filter((row) => {
    const [neededCount] = row.suit ?? [Infinity];
    return countOfSuit(row, runes) >= neededCount;
  });
  const replaces = (better: RuneSuitLO, row: RuneSuitLO): boolean =>
    better.level > row.level && codesOf(row).includes(codesOf(better)[0]!);
  return completeRows.filter((row) => !completeRows.some((better) => replaces(better, row)));
}
