import type { Triple } from "@/config/table";
import { gifts, type SentGift, type uniques } from "@/rules/activity/gifts";
import { type Plan, type Run, running } from "./running";

export interface Pack {
  title: string;
  /** In yuan. */
  price?: number;
  rewards?: readonly Triple[];
  /** A pack that costs nothing, in place of price and rewards: so many percent of what a day brings. */
  free?: number;
  /** What it gives in place of diamonds. */
  goods?: Readonly<Triple>;
  limit?: number;
  needs?: SentGift[6];
  look?: readonly unknown[];
}

/** An activity that sells packs, or gives them away. Those of a day, or of a run that `isDaily`, come back each day. */
export function giftRun(
  { packs, isDaily = false, ...run }: Plan & { packs: readonly Pack[]; isDaily?: boolean }, rule: typeof gifts | typeof uniques = gifts,
): Run<typeof gifts> {
  const turns = isDaily ? run.days! : 1;
  return running(rule)({
    ...run,
    config: (till) => packs.map(({ title, price, free, goods, limit = 1, rewards = till.free(free!, limit * turns, goods), needs = null, look = [] }, i): SentGift => [
      i + 1, price ? till.sold(price, i + 1) : 0, rewards, limit, isDaily || run.days === 1 ? 1 : 0, title, needs, ...look,
    ]),
  });
}
