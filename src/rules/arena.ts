import type { TimeWindow } from "@/core/manager/WeeklySchedule";
import { ServerArenaType_Common_Enum as Zone } from "@/proxy/proto/CommonProto";
import { DAY, secondsOfDay, startOfServerWeek, type TimeOfDay, WEEK } from "./serverZone";

/** Free challenges a day, further ones that can be bought, and the points at the start. */
export const ARENA = { free: 5, toBuy: 5, start: 1000 };

/** Returns whether the week's arena season is open, and the seconds until that changes. Undefined without a timetable. */
export function arenaSeason(now: number, [period]: readonly TimeWindow[]): { isOpen: boolean; remainingSeconds: number } | undefined {
  if (!period) return undefined;
  const [from, to, days] = period;
  const timeOn = (day: number, time: TimeOfDay): number => startOfServerWeek(now) + (day - 1) * DAY + secondsOfDay(time);
  const start = timeOn(Math.min(...days), from);
  const end = timeOn(Math.max(...days), to);
  if (now < start) return { isOpen: false, remainingSeconds: start - now };
  if (now < end) return { isOpen: true, remainingSeconds: end - now };
  return { isOpen: false, remainingSeconds: start + WEEK - now };
}

/** Points that the winner takes from the loser: more, the more the loser has. */
export const stakeOf = (winner: number, loser: number): number =>
  Math.min(loser, Math.max(5, Math.min(40, 20 + Math.round((loser - winner) / 20))));

/** Zones with the points from which they start, in ascending order. */
const ZONES = [{ zone: Zone.Normal, from: 0 }, { zone: Zone.Master, from: 1200 }, { zone: Zone.Peak, from: 1400 }] as const;

/** Returns a player's zone in the cross-server arena. */
export const zoneOf = (points: number): Zone => ZONES.findLast(({ from }) => points >= from)!.zone;
