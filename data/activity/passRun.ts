import type { Triple } from "@/config/table";
import { type EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import { pass } from "@/rules/activity/pass";
import { DAY } from "@/rules/serverZone";
import { share } from "../hangup/stages";
import { type Run, running } from "./running";

interface Pass extends Pick<Run, "entrance" | "title" | "banner" | "help" | "look" | "after" | "day" | "days"> {
  code: number;
  /** In yuan. */
  price: number;
  exp: Exp;
  /** The hero who presents it. */
  model: string;
  isPlayed?: boolean;
  /** What every fifth level gives for nothing, and what one is worth in diamonds. */
  free: Triple;
  /** What the paid track adds to the levels by turns, and to every fifth. */
  paid: { usual: readonly (readonly Triple[])[]; fifth: readonly Triple[] };
}

const [LEVELS, GRANTED] = [30, 5];
/** What a good day brings. */
const LEVEL_EXP = 100;
const LEVEL_PRICE = 100;
/** Percent of a day that the free track pays, half of it on every fifth level. */
const SHARE = 1;

/** A pass of thirty levels, which experience advances. */
export function passRun({ code, price, exp, model, isPlayed = false, free, paid, days = 28, ...run }: Pass): Run<typeof pass> {
  const goods = 1000000 + 100 * code + 1;
  const fifths = LEVELS / 5;
  const each = (count: number, prize?: Triple): Triple[] => share(100000 + code, SHARE / 2, { times: count / days, ...(prize && { goods: prize }) });
  const [common, fine] = [each(LEVELS - fifths), each(fifths, free)];
  const levels = Array.from({ length: LEVELS }, (_, i) => {
    const isFifth = (i + 1) % 5 === 0;
    return [i + 1, isFifth ? fine : common, isFifth ? paid.fifth : paid.usual[i % 5]!, isFifth] as const;
  });
  const exps = Array.from({ length: LEVELS + 1 }, (_, level) => [level, level && LEVEL_EXP] as const);
  const order = [1, goods, days * DAY, 0, levels, exps, GRANTED, 4, LEVEL_PRICE, exp, model, 0, isPlayed ? 1 : 0] as const;
  return running(pass)({ code, days, goods: { [goods]: price }, config: [order], ...run });
}
