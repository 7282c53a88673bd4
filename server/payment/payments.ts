import { toDeviceCalendar } from "@/rules/serverZone";
import { ofDay, type Player, records } from "../Player";

/** The item that pays for goods in place of money. */
export const RECHARGE_GOLD = 30000401;

const own = records("Payments", () => ({
  count: 0,
  total: 0,
  ofDay: 0,
  ofMonth: 0,
  /** When anything was last asked here. */
  day: 0,
  /** How often, by goods. */
  bought: {} as Record<number, number>,
  /** What they are about to pay, the last one at the end. */
  orders: [] as { id: string; goodsId: number; ext?: string }[],
  /** They have held vouchers. */
  hadVoucher: false,
  /** The VIP levels whose gift they have had. */
  gifts: [] as number[],
}));

const monthOf = (time: number): number => new Date(toDeviceCalendar(time) * 1000).getMonth();

/** What a player has paid for. */
export function payments(player: Player, now: number): ReturnType<typeof own> {
  const paid = own(player);
  return ofDay(paid, now, { ofDay: 0, ...(monthOf(paid.day) !== monthOf(now) && { ofMonth: 0 }) });
}
