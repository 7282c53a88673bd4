import type { Tone } from "../../art/kit";
import type { AnyRule, ConfigOf } from "@/rules/activity";

/** What the local servers run. */
export interface Run<R extends AnyRule = AnyRule> {
  rule: R;
  code: number;
  /** The window that lists it. */
  entrance?: number;
  /** Its place there; those without one follow. */
  place?: number;
  /** Opens once this stage has been passed. */
  after?: number;
  /** Of a player's days the first on which it's listed; without one the calendar lists it. */
  day?: number;
  /** How long a run takes, after which the next one begins; without it there is no end. */
  days?: number;
  title: string;
  /** A line below the title. */
  banner?: string;
  /** What its help button tells. */
  help?: string;
  /** An emoji and a colour, for its icon and its pictures. */
  look: readonly [emoji: string, tone: Tone];
  /** Prices in yuan by the id of the goods. */
  goods?: Readonly<Record<number, number>>;
  config: ConfigOf<R>;
}

/** `running(rule)({ … })`: two calls, so that the settings take the rule's type. */
export const running =
  <R extends AnyRule>(rule: R) =>
  (run: Omit<Run<R>, "rule">): Run<R> => ({ rule, ...run });

/** The id of an activity's goods for money. */
export const goodsOf = (code: number, n = 1): number => 1000000 + 100 * code + n;
