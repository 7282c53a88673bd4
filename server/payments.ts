import { startOfServerDay, toDeviceCalendar } from "@/core/manager/serverZone";
import { type Player, records } from "./Player";

const own = records("Payments", () => ({
  count: 0,
  total: 0,
  ofDay: 0,
  ofMonth: 0,
  /** When anything was last asked here. */
  day: 0,
  /** How often, by goods. */
  bought: {} as Record<number, number>,
  /** The VIP levels whose gift they have had. */
  gifts: [] as number[],
}));

const monthOf = (time: number): number => new Date(toDeviceCalendar(time) * 1000).getMonth();

/** What a player has paid for. */
export function payments(player: Player, now: number): ReturnType<typeof own> {
  const paid = own(player);
  const day = startOfServerDay(now);
  if (paid.day !== day) Object.assign(paid, { day, ofDay: 0, ...(monthOf(paid.day) !== monthOf(day) && { ofMonth: 0 }) });
  return paid;
}
