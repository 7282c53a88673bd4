import { HeroArtifactLO } from "@/config/heroArtifact";
import { constant, type Rows } from "./rows";

/** Slots for entries that a toy can have. */
export const SLOTS = [1, 2, 3, 4, 5];

/** A toy's entries can be rolled from a colour and a star on. */
export function canBaptize(code: number, rows: Rows): boolean {
  const [color, star] = constant<number[]>("HeroArtifactBaptizeLimit", rows) ?? [];
  const toy = rows(HeroArtifactLO).get(code);
  return !!toy && toy.color >= color! && toy.sectionLevel >= star!;
}

/** The star that opens a slot. */
export const starOfSlot = (slot: number, rows: Rows): number =>
  new Map(constant<[slot: number, star: number][]>("HeroArtifactBaptizeUnlockCount", rows)).get(slot) ?? Infinity;

/** Slots open one after another. */
export function openSlots(code: number, rows: Rows): number {
  const star = rows(HeroArtifactLO).get(code)?.sectionLevel ?? 0;
  const closed = SLOTS.findIndex((slot) => star < starOfSlot(slot, rows));
  return closed < 0 ? SLOTS.length : closed;
}
