import type { Triple } from "@/config/table";
import { TRIES } from "@/rules/activity/tries";
import { multiply } from "@/rules/costs";
import { ErrorCode, refuse } from "../errors";
import type { Player } from "../Player";
import { settle, type Settled } from "../settle";

const MAX_TRIES = Math.max(...TRIES);

/** Returns how many tries a request asks for, ten at most: by `times` or `num`, or by `id` for the first or second button. */
export function requestedTries({ id, num = TRIES[Number(id) - 1], times = num }: Readonly<Record<string, unknown>>): number {
  const isValid = Number.isInteger(times) && Number(times) > 0 && Number(times) <= MAX_TRIES;
  return isValid ? Number(times) : refuse(ErrorCode.BadRequest);
}

/** The same, limited to what the player can pay for, but at least 1. */
export function affordableTries(
  held: (type: number, code: number) => number, [type, code, num]: Triple, args: Record<string, unknown>,
): number {
  const affordable = Math.floor(held(type, code) / num);
  return Math.min(requestedTries(args), Math.max(1, affordable));
}

/** Gives the rewards of all tries, and takes the price for each. */
export const payTries = (player: Player, cost: readonly Triple[], rewards: readonly (readonly Triple[])[]): Settled =>
  settle(player, multiply(cost, rewards.length), rewards.flat());
