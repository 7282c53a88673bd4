import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { type Const, type Cost, oneUnit, tries } from "./tries";

/** Positions of the ten finds around the best one. */
export const RING: readonly (readonly [x: number, y: number])[] = [
  [0, 300], [150, 260], [280, 160], [290, -10], [177, -157], [14, -206], [-165, -178], [-280, -10], [-280, 160], [-150, 260],
];

interface Hunts extends Const<{ cost: Cost; sure?: number }> {
  /** The finds in the order of `RING`, with the best one last. */
  t_reward_n: readonly { index: number; rewards: readonly Triple[]; weight: number }[];
}

/** A draw that is certain to give the best find after `sure` tries without it. */
export const treasureHunt: Rule<Hunts, { missed: number }> = ({ config }) => tries(oneUnit(config.t_const.cost));
treasureHunt.initialData = { missed: 0 };
