import type { Triple } from "@/config/table";
import { asOperations, type ListRule } from "../activity";
import { isClaimedIn, ladder, readStep, type SentStep } from "./ladder";
import { oneItem, tries } from "./tries";

type SentBox = readonly [item: number, inside?: readonly { rewards: readonly Triple[]; weight: number }[]];
const readBakery = ([boxes, steps]: readonly [boxes: readonly SentBox[], steps: readonly SentStep[]]) => ({
  boxes: boxes.map(([item, inside = []]) => ({ item, inside })), steps: steps.map(readStep),
});

/** Boxes to open, and a ladder of rewards for their points. */
export const mooncakes: ListRule<typeof readBakery, { grade: number; targeted: number[] }> = ({ config: { boxes, steps }, data }) => [
  ...tries(...boxes.map(({ item }) => oneItem(item))),
  ...asOperations(ladder(steps, data.grade, isClaimedIn(data.targeted), (code) => ({ code }))),
];
mooncakes.readConfig = readBakery;
mooncakes.initialData = { grade: 0, targeted: [] };
