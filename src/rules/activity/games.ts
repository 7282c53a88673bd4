import type { Rule } from "../activity";
import { any, type Const, type Cost, tries } from "./tries";

/** Layers of cans to break, and the shop for what is in them. */
export const cans: Rule<{ readonly 6: Cost; readonly 8?: number }, unknown> = ({ config }) => tries(any(config[6]));

/** Tickets to draw with. */
export const draw: Rule<Const<{ cost: Cost }>, unknown> = ({ config }) => tries(any(config.t_const.cost));

/** Antiques to appraise, round by round. */
export const auction: Rule<Const<{ costs: Cost; rewards: Cost }>, { curRound?: number }> = ({ config }) =>
  tries(any(config.t_const.costs));
