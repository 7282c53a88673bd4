import type { Triple } from "@/config/table";
import { listOf, type Rule, stateOf } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** What moves players on: an item, some of which they find each day. */
export const energy: Rule<readonly [item: number], { due: number }> = ({ config: [item], data: { due } }) => [
  { id: 1, rewards: [[3, item, Math.max(due, 1)]], status: due ? Status.AVAILABLE : Status.RECEIVED },
];

export type RaceConfig = readonly (readonly [mileage: number, rewards: readonly Triple[]])[];

/** A long way with rewards beside it. */
export const race: Rule<RaceConfig, { mileage: number; targeted: number[] }> = ({ config, data: { mileage, targeted } }) =>
  config.map(([max, rewards], i) => ({
    id: i + 1, rewards, key: Math.min(mileage, max), max,
    status: stateOf(mileage >= max, listOf(targeted).includes(i + 1)),
  }));
