import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { type Const, type Cost, tries } from "./tries";

interface Recruits extends Const<{ cost?: Cost; max_times?: number }> {
  /** Who and what comes. */
  t_pool?: readonly { reward: Triple; weight: number }[];
}

/** So many draws, and further ones for who can pay. */
export const recruit: Rule<Recruits, { extractTimes: number }> = ({ config: { t_const } }) => (t_const.cost ? tries(t_const.cost) : []);
recruit.fresh = { extractTimes: 0 };
