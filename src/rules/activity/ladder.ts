import type { Triple } from "@/config/table";
import { type Row, stateOf } from "../activity";

export type Step = readonly [id: number, max: number, rewards: readonly Triple[], ...look: unknown[]];

/** Rewards that become due one after the other as a figure grows. Requests name them by `args`. */
export const ladder = (
  steps: readonly Step[], figure: number | undefined, isTaken: (id: number) => boolean, args: (id: number) => Row["args"],
): Row[] =>
  steps.map(([id, max, rewards], i) => {
    const key = Math.min(figure ?? 0, max);
    return { id: i + 1, rewards, key, max, args: args(id), status: stateOf(key >= max, isTaken(id)) };
  });
