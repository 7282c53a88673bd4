import type { Triple } from "@/config/table";
import { listOf, type Row, stateOf } from "../activity";

export type Step = readonly [id: number, max: number, rewards: readonly Triple[], ...look: unknown[]];

/** Whether an id stands in a list of those that have been taken. */
export const among =
  (taken: readonly number[] | undefined) =>
  (id: number): boolean =>
    listOf(taken).includes(id);

/** Rewards that become due one after the other as a figure grows. Requests name them by their ids, or by `args`. */
export const ladder = (
  steps: readonly Step[], figure: number | undefined, isTaken: (id: number) => boolean, args?: (id: number) => Row["args"],
): Row[] =>
  steps.map(([id, max, rewards], i) => {
    const key = Math.min(figure ?? 0, max);
    return { id: args ? i + 1 : id, rewards, key, max, args: args?.(id), status: stateOf(key >= max, isTaken(id)) };
  });
