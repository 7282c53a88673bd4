import { toDeviceCalendar } from "@/rules/serverZone";
import type { Player } from "../Player";
import { records, resetDaily } from "../records";

/** An item that can pay for goods instead of money. */
export const RECHARGE_GOLD = 30000401;

const recordOf = records("Payments", () => ({
  /** Number of payments. */
  count: 0,
  /** Sums paid: ever, today, and this month. */
  total: 0,
  ofDay: 0,
  ofMonth: 0,
  /** When the day of the last read began. */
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

/** Saved payments, with the sums of a new day or month reset. */
export function payments(player: Player, now: number): ReturnType<typeof recordOf> {
  const paid = recordOf(player);
  const isSameMonth = monthOf(paid.day) === monthOf(now);
  return resetDaily(paid, now, isSameMonth ? { ofDay: 0 } : { ofDay: 0, ofMonth: 0 });
}
