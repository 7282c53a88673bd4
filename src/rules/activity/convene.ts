import type { Triple } from "@/config/table";
import type { ListRule } from "../activity";

/** Rewards for the returning player, and for a friend who enters their code. */
type SentRewards = readonly [owner: readonly Triple[], friend: readonly Triple[]];
const readRewards = ([forOwner, forFriend]: SentRewards) => ({ forOwner, forFriend });

export interface ConveneData {
  /** A returning player's own code. */
  convene?: string;
  /** Players whose codes this one has entered. */
  greeted: number[];
}

/** Friends enter a returning player's code, and both are rewarded. */
export const convene: ListRule<typeof readRewards, ConveneData> = () => [];
convene.readConfig = readRewards;
convene.initialData = { greeted: [] };
