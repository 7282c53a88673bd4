import { EntranceTimeLO } from "@/config/system";
import { MODULE_Common_Enum as Feature, ServerArenaType_Common_Enum as Zone } from "@/proxy/proto/CommonProto";
import type { Rows } from "./rows";
import { DAY, secondsOfDay, startOfServerWeek, WEEK } from "./serverZone";

/** Challenges that a day brings, and how many more can be bought. */
export const ARENA = { free: 5, toBuy: 5, start: 1000 };

/** When the week's season of the arenas ends; they rest until the next one. */
export function arenaEnd(now: number, rows: Rows): number {
  const [[, end, days]] = rows(EntranceTimeLO).get(Feature.SeasonArena)!.timeConfig!;
  return startOfServerWeek(now) + (Math.max(...days) - 1) * DAY + secondsOfDay(end);
}

/** The week's season of the arenas, or the rest after it, and how long that still lasts. */
export function arenaSeason(now: number, rows: Rows): { isOpen: boolean; left: number } {
  const end = arenaEnd(now, rows);
  return now < end ? { isOpen: true, left: end - now } : { isOpen: false, left: startOfServerWeek(now) + WEEK - now };
}

/** What the winner of a duel takes from the loser: the more, the more the loser has. */
export const stakeOf = (winner: number, loser: number): number =>
  Math.min(loser, Math.max(5, Math.min(40, 20 + Math.round((loser - winner) / 20))));

/** From so many points on, from the lowest. */
const ZONES: readonly (readonly [zone: Zone, from: number])[] = [[Zone.Normal, 0], [Zone.Master, 1200], [Zone.Peak, 1400]];

/** Where a player fights in the arena across servers. */
export const zoneOf = (points: number): Zone => ZONES.findLast(([, from]) => points >= from)![0];
