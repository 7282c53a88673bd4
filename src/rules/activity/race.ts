import type { Triple } from "@/config/table";
import { listOf, type ListRule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { isClaimedIn, ladder } from "./ladder";

const readEnergy = ([item]: readonly [item: number]) => ({ item });

interface EnergyData {
  /** Number of items that can be claimed. */
  due: number;
}

/** The item that moves players forward. Some can be claimed each day. */
export const energy: ListRule<typeof readEnergy, EnergyData> = ({ config: { item }, data: { due } }) => [
  { id: 1, rewards: [[3, item, Math.max(due, 1)]], status: due ? Status.AVAILABLE : Status.RECEIVED },
];
energy.readConfig = readEnergy;
energy.initialData = { due: 0 };

type SentMark = readonly [mileage: number, rewards: readonly Triple[]];
const readMarks = (sent: readonly SentMark[]) => listOf(sent).map(([max, rewards], i) => ({ id: i + 1, max, rewards }));

/** A ladder of rewards for mileage. */
export const race: ListRule<typeof readMarks, { mileage: number; targeted: number[] }> = ({ config, data: { mileage, targeted } }) =>
  ladder(config, mileage, isClaimedIn(targeted));
race.readConfig = readMarks;
race.initialData = { mileage: 0, targeted: [] };
