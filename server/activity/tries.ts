import type { Triple } from "@/config/table";
import { TRIES } from "@/rules/activity/tries";
import { times } from "@/rules/costs";
import { ErrorCode, refuse } from "../errors";
import type { Player } from "../Player";
import { settle, type Settled } from "../settle";

const MOST = Math.max(...TRIES);

/** How often a request tries, up to ten times: `times` or `num` says so, or its `id` names the first or the second button. */
export function triesOf({ id, num = TRIES[Number(id) - 1], times = num }: Readonly<Record<string, unknown>>): number {
  return Number.isInteger(times) && Number(times) > 0 && Number(times) <= MOST ? Number(times) : refuse(ErrorCode.BadRequest);
}

/** The same, where whoever can't pay for all of them makes as many as he can. */
export const triesFor = (held: (type: number, code: number) => number, [type, code, num]: Triple, args: Record<string, unknown>): number =>
  Math.min(triesOf(args), Math.max(1, Math.floor(held(type, code) / num)));

/** Gives what each try has found, and takes the price of one for each. */
export const payTries = (player: Player, cost: readonly Triple[], found: readonly (readonly Triple[])[]): Settled =>
  settle(player, times(cost, found.length), found.flat());
