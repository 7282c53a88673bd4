import { toDeviceCalendar } from "@/rules/serverZone";
import { type Player, records, resetDaily } from "../Player";

/** An item that can pay for goods instead of money. */
export const RECHARGE_GOLD = 30000401;

const recordOf = records("Payments", () => ({
  count: 0,
  total: 0,
  ofDay: 0,
  ofMonth: 0,
  /** Day of the last read. */
  day: 0,
  /** Purchases by goods. */
  bought: {} as Record<number, number>,
  /** Unpaid orders, the latest one last. */
  orders: [] as { id: string; goodsId: number; ext?: string }[],
  /** Whether they ever had recharge gold. */
  hadVoucher: false,
  /** VIP levels whose gift has been claimed. */
  gifts: [] as number[],
}));

const monthOf = (time: number): number => new Date(toDeviceCalendar(time) * 1000).getMonth();

/** With the sums of the day and the month. */
export function payments(player: Player, now: number): ReturnType<typeof recordOf> {
  const paid = recordOf(player);
  return resetDaily(paid, now, { ofDay: 0, ...(monthOf(paid.day) !== monthOf(now) && { ofMonth: 0 }) });
}
