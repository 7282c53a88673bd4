import type { Triple } from "@/config/table";
import type { Rule } from "../activity";

/** Rewards for the returning player, and for a friend who enters their code. */
type ConveneConfig = readonly [owner: readonly Triple[], friend: readonly Triple[]];

export interface ConveneData {
  /** A returning player's own code. */
  convene?: string;
  /** Players whose codes this one has entered. */
  greeted: number[];
}

/** Friends enter a returning player's code, and both are rewarded. */
export const convene: Rule<ConveneConfig, ConveneData> = () => [];
convene.initialData = { greeted: [] };
