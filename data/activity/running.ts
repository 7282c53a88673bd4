import type { Triple } from "@/config/table";
import type { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import type { AnyRule, SentOf } from "@/rules/activity";
import type { Tone } from "../../art/kit";
import { share } from "../hangup/stages";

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
  /** The last of those days. Who has paid for something there keeps it. */
  until?: number;
  /** How long a run takes, after which the next one begins; without it there is no end. */
  days?: number;
  /** It comes once, and begins as the player opens it; others run for all since the server's opening. */
  isOwn?: true;
  /** It begins each time that a player returns after a long absence, whatever the calendar says. */
  isWelcome?: true;
  /** Its leaderboards, whose places are paid as a run ends. */
  boards?: readonly RankType[];
  title: string;
  /** A line below the title. */
  banner?: string;
  /** What its help button tells. */
  help?: string;
  /** An emoji and a colour, for its icon and its pictures. */
  look: readonly [emoji: string, tone: Tone];
  /** Prices in yuan by the id of the goods. */
  goods: Readonly<Record<number, number>>;
  /** As servers send them. `configOf` has them by name. */
  config: SentOf<R>;
}

/** What a run gives and sells, for its settings. */
export interface Till {
  /**
   * A free reward that can be had so many `times` in a run, or on a day of one without an end: all together are worth so many
   * percent of what a day brings, in diamonds and fine tickets or in `goods` (`share`).
   */
  free(percent: number, times?: number, goods?: Readonly<Triple>): Triple[];
  /** The id of new goods for money, at a price in yuan. Open orders name it, so what is sold keeps its `place`. */
  sold(yuan: number, place?: number): number;
}

/** A run without what follows from its settings. */
export type Plan<R extends AnyRule = AnyRule> = Omit<Run<R>, "rule" | "goods" | "config">;

/** An activity's feature id. */
export const featureOf = (code: number): number => 100000 + code;

/** The id of an activity's goods for money. */
export const goodsOf = (code: number, n = 1): number => 1000000 + 100 * code + n;

/** `running(rule)({ … })`: two calls, so that the settings take the rule's type. */
export const running =
  <R extends AnyRule>(rule: R) =>
  ({ config, ...run }: Plan<R> & { config: SentOf<R> | ((till: Till) => SentOf<R>) }): Run<R> => {
    const { code, days = 1 } = run;
    const goods: Record<number, number> = {};
    const free: Till["free"] = (percent, times = 1, thing) => share(featureOf(code), percent, { times: times / days, goods: thing });
    const sold: Till["sold"] = (yuan, place = Object.keys(goods).length + 1) => {
      const id = goodsOf(code, place);
      goods[id] = yuan;
      return id;
    };
    const settings = typeof config === "function" ? (config as (till: Till) => SentOf<R>)({ free, sold }) : config;
    return { rule, ...run, goods, config: settings };
  };
