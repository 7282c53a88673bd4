import type { Triple } from "@/config/table";
import { type EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import { type TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { pass } from "@/rules/activity/pass";
import { DAY } from "@/rules/serverZone";
import { type Plan, type Run, running } from "./running";

interface Pass extends Plan {
  /** In yuan. */
  price: number;
  /** The hero who presents it. */
  model: string;
  /** What the paid track adds to the levels by turns, and to every fifth. */
  paid: { usual: readonly (readonly Triple[])[]; fifth: readonly Triple[] };
}

/** What the paid track is worth, by its price. */
const REBATE = 4;
/** Longer than any run: its end is that of the pass. */
const SECONDS = 28 * DAY;
const isFifth = (i: number): boolean => i % 5 === 4;
const paidAt = ({ usual, fifth }: Pass["paid"], i: number): readonly Triple[] => (isFifth(i) ? fifth : usual[i % usual.length]!);

const [LEVELS, GRANTED] = [30, 5];
/** What a good day brings, for a pass of as many days. */
const LEVEL_EXP = 100;
const LEVEL_PRICE = 100;
/** Percent of a day that the free track pays, half of it on every fifth level. */
const SHARE = 1;

/** A pass of thirty levels, which experience of a kind advances. Every fifth gives `free`, whose number is what one is worth in diamonds. */
export function passRun(
  { price, exp, model, hidesTasks = false, free, paid, days = 28, ...run }: Pass & { exp: Exp; free: Triple; hidesTasks?: boolean },
): Run<typeof pass> {
  const exps = Array.from({ length: LEVELS + 1 }, (_, level) => [level, level && Math.round((LEVEL_EXP * days) / 28)] as const);
  return running(pass)({
    ...run, days,
    config(till) {
      const fifths = LEVELS / 5;
      const [common, fine] = [till.free(SHARE / 2, LEVELS - fifths), till.free(SHARE / 2, fifths, free)];
      const levels = Array.from({ length: LEVELS }, (_, i) => [i + 1, isFifth(i) ? fine : common, paidAt(paid, i), isFifth(i)] as const);
      return [[
        1, till.sold(price), SECONDS, 0, levels, exps, GRANTED, REBATE, LEVEL_PRICE, exp, model, 0, hidesTasks ? 1 : 0,
      ]];
    },
  });
}

/**
 * A pass whose levels are stages of a mode. It opens from `stage` on, or is said to lead there, and has no end. Who paid for it when
 * its levels were others, `before`, keeps those.
 */
export function stagePass(
  { price, reached, stage = 0, stages, before, model, free, paid, ...run }: Pass & {
    reached: When; stage?: number; stages: readonly number[]; before?: readonly number[]; free?: Pass["paid"];
  },
): Run<typeof pass> {
  const levelsAt = (all: readonly number[]) => all.map((level, i) => [level, free ? paidAt(free, i) : [], paidAt(paid, i), isFifth(i)] as const);
  return running(pass)({
    ...run,
    config({ sold }) {
      const goods = sold(price);
      return [...(before ? [before] : []), stages].map((all, i) =>
        [i + 1, goods, 0, stage, levelsAt(all), [], 0, REBATE, 0, 0, model, reached, 1] as const);
    },
  });
}
