import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { type Const, type Cost, tries } from "./tries";

interface Recruits extends Const<{ cost?: Cost; max_times?: number }> {
  /** Heroes and things to draw. */
  t_pool?: readonly { reward: Triple; weight: number }[];
}

/** Draws at a price. The page stays open for `max_times` draws, and then as long as the player can pay. */
export const recruit: Rule<Recruits, { extractTimes: number }> = ({ config: { t_const } }) => (t_const.cost ? tries(t_const.cost) : []);
recruit.initialData = { extractTimes: 0 };
