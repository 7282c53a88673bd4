import type { Triple } from "@/config/table";
import type { Rule } from "../activity";

/** What a code brings to who has come back, and to who types it in. */
type ConveneConfig = readonly [owner: readonly Triple[], friend: readonly Triple[]];

export interface ConveneData {
  /** Returning players have one. */
  convene?: string;
  /** Players whose codes this one has typed in. */
  greeted: number[];
}

/** Friends greet who has come back by a code, which both are paid for. */
export const convene: Rule<ConveneConfig, ConveneData> = () => [];
convene.fresh = { greeted: [] };
