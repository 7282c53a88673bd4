import type { Triple } from "@/config/table";
import { asOperations, claimStatus, type Row } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

export type SentStep = readonly [id: number, max: number, rewards: readonly Triple[], look?: unknown];

/** A reward that a figure of `max` unlocks. */
export interface Step {
  readonly id: number;
  readonly max: number;
  readonly rewards: readonly Triple[];
}

export const readStep = ([id, max, rewards]: SentStep): Step => ({ id, max, rewards });

/** Returns a function that tells whether an id has been claimed. */
export const isClaimedIn =
  (claimedIds: readonly number[]) =>
  (id: number): boolean =>
    claimedIds.includes(id);

/** Rewards that a growing figure unlocks in order. Requests name them by id, or by `args`. */
export const ladder = (
  steps: readonly Step[], figure: number, isClaimed: (id: number) => boolean, args?: (id: number) => Row["args"],
): Row[] =>
  steps.map(({ id, max, rewards }, i) => {
    const key = Math.min(figure, max);
    // Steps with `args` may have the id 0, which rows can't.
    return { id: args ? i + 1 : id, rewards, key, max, args: args?.(id), status: claimStatus(key >= max, isClaimed(id)) };
  });

/** The request's `id` for claiming a step of a draw's ladder. */
const CLAIM = 4;

/** Rewards for the number of draws, as settings list them. */
export type DrawSteps = readonly { cnt: number; rewards: readonly Triple[] }[];

/** A ladder for the number of draws. Requests name its steps by number, from 1. */
export function drawLadder(drawSteps: DrawSteps, draws: number, isClaimed: (step: number) => boolean): Row[] {
  const steps = drawSteps.map(({ cnt: max, rewards }, i) => ({ id: i + 1, max, rewards }));
  return asOperations(ladder(steps, draws, isClaimed, (step) => ({ id: CLAIM, cnt: step })));
}

/** Returns the page with the first unclaimed step, or else the last page, and the figure at which the one before ended. */
export function pageOf<R extends Row>(steps: readonly R[], pages = 1): { from: number; steps: R[] } {
  const pageNumberOf = (index: number): number => Math.ceil(((index + 1) * (pages || 1)) / steps.length);
  const firstUnclaimed = steps.findIndex(({ status }) => status !== Status.RECEIVED);
  const currentPage = pageNumberOf(firstUnclaimed < 0 ? steps.length - 1 : firstUnclaimed);
  const previousStep = steps.findLast((_, i) => pageNumberOf(i) < currentPage);
  return { from: previousStep?.max ?? 0, steps: steps.filter((_, i) => pageNumberOf(i) === currentPage) };
}
