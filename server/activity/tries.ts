import type { Triple } from "@/config/table";
import { TRIES } from "@/rules/activity/tries";
import { multiply } from "@/rules/costs";
import { ErrorCode, refuse } from "../errors";
import type { Player } from "../Player";
import { settle, type Settled } from "../settle";

const MOST = Math.max(...TRIES);

/** Returns how many tries a request asks for, ten at most: by `times` or `num`, or by `id` for the first or second button. */
export function requestedTries({ id, num = TRIES[Number(id) - 1], times = num }: Readonly<Record<string, unknown>>): number {
  return Number.isInteger(times) && Number(times) > 0 && Number(times) <= MOST ? Number(times) : refuse(ErrorCode.BadRequest);
}

/** The same, limited to what the player can pay for, but at least 1. */
export const affordableTries = (
  held: (type: number, code: number) => number, [type, code, num]: Triple, args: Record<string, unknown>,
): number =>
  Math.min(requestedTries(args), Math.max(1, Math.floor(held(type, code) / num)));

/** Gives the rewards of all tries, and takes the price for each. */
export const payTries = (player: Player, cost: readonly Triple[], found: readonly (readonly Triple[])[]): Settled =>
  settle(player, multiply(cost, found.length), found.flat());
