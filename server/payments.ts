import { toDeviceCalendar } from "@/core/manager/serverZone";
import { ofDay, type Player, records } from "./Player";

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
  return ofDay(paid, now, { ofDay: 0, ...(monthOf(paid.day) !== monthOf(now) && { ofMonth: 0 }) });
}
