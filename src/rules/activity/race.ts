import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { isClaimedIn, ladder } from "./ladder";

/** The item that moves players forward. Some can be claimed each day. */
export const energy: Rule<readonly [item: number], { due: number }> = ({ config: [item], data: { due } }) => [
  { id: 1, rewards: [[3, item, Math.max(due, 1)]], status: due ? Status.AVAILABLE : Status.RECEIVED },
];
energy.initialData = { due: 0 };

export type RaceConfig = readonly (readonly [mileage: number, rewards: readonly Triple[]])[];

/** A ladder of rewards for mileage. */
export const race: Rule<RaceConfig, { mileage: number; targeted: number[] }> = ({ config, data: { mileage, targeted } }) =>
  ladder(config.map(([max, rewards], i) => [i + 1, max, rewards]), mileage, isClaimedIn(targeted));
race.initialData = { mileage: 0, targeted: [] };
