import type { Triple } from "@/config/table";
import { listOf, type ListRule } from "../activity";
import { type Cost, oneUnit, tries } from "./tries";

type SentFind = readonly [id: number, weight: number, rewards: readonly Triple[]];
const readTable = ([cost, finds]: readonly [cost: Cost, finds: readonly SentFind[]]) => ({
  cost, finds: listOf(finds).map(([id, weight, rewards]) => ({ id, weight, rewards })),
});

/** A draw of one reward, by weight. */
export const tableDraw: ListRule<typeof readTable, object> = ({ config }) => tries(oneUnit(config.cost));
tableDraw.readConfig = readTable;
tableDraw.initialData = {};
