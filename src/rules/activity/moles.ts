import type { Rule } from "../activity";
import { type Const, type Cost, tries } from "./tries";

/** Moles to hit, which bring gifts to buy. */
export const moles: Rule<Const<{ cost: Cost; ext_code?: number }>, { giftMap?: object }> = ({ config }) => tries(config.t_const.cost);
