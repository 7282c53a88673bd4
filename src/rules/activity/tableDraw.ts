import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { type Cost, oneUnit, tries } from "./tries";

type Find = readonly [id: number, weight: number, rewards: readonly Triple[]];

/** A draw of one reward, by weight. */
export const tableDraw: Rule<readonly [cost: Cost, finds: readonly Find[]], object> = ({ config: [cost] }) => tries(oneUnit(cost));
tableDraw.initialData = {};
