import type { Triple } from "@/config/table";
import { type Gift, gifts, type uniques } from "@/rules/activity/gifts";
import { goodsOf, type Run, running } from "./running";

export interface Pack {
  title: string;
  /** In yuan; none for a free one. */
  price?: number;
  rewards: readonly Triple[];
  limit?: number;
  needs?: Gift[6];
  look?: readonly unknown[];
}

/** An activity that sells packs, or gives them away. */
export function giftRun(
  { packs, ...run }: Omit<Run, "rule" | "goods" | "config"> & { packs: readonly Pack[] }, rule: typeof gifts | typeof uniques = gifts,
): Run<typeof gifts> {
  const resets = run.days === 1 ? 1 : 0;
  return running(rule)({
    ...run,
    goods: Object.fromEntries(packs.flatMap(({ price }, i) => (price ? [[goodsOf(run.code, i + 1), price]] : []))),
    config: packs.map(({ title, price, rewards, limit = 1, needs = null, look = [] }, i): Gift => [
      i + 1, price ? goodsOf(run.code, i + 1) : 0, rewards, limit, resets, title, needs, ...look,
    ]),
  });
}
