import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { among, ladder } from "./ladder";

/** What moves players on: an item, some of which they find each day. */
export const energy: Rule<readonly [item: number], { due: number }> = ({ config: [item], data: { due } }) => [
  { id: 1, rewards: [[3, item, Math.max(due, 1)]], status: due ? Status.AVAILABLE : Status.RECEIVED },
];
energy.fresh = { due: 0 };

export type RaceConfig = readonly (readonly [mileage: number, rewards: readonly Triple[]])[];

/** A long way with rewards beside it. */
export const race: Rule<RaceConfig, { mileage: number; targeted: number[] }> = ({ config, data: { mileage, targeted } }) =>
  ladder(config.map(([max, rewards], i) => [i + 1, max, rewards]), mileage, among(targeted));
race.fresh = { mileage: 0, targeted: [] };
