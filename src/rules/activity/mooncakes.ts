import type { Triple } from "@/config/table";
import { asOperations, type Rule } from "../activity";
import { isClaimedIn, ladder, type Step } from "./ladder";
import { oneItem, tries } from "./tries";

type Box = readonly [item: number, inside?: readonly { rewards: readonly Triple[]; weight: number }[]];
type Bakes = readonly [boxes: readonly Box[], steps: readonly Step[]];

/** Boxes to open, and a ladder of rewards for their points. */
export const mooncakes: Rule<Bakes, { grade: number; targeted: number[] }> = ({ config: [boxes, steps], data }) => [
  ...tries(...boxes.map(([code]) => oneItem(code))),
  ...asOperations(ladder(steps, data.grade, isClaimedIn(data.targeted), (code) => ({ code }))),
];
mooncakes.initialData = { grade: 0, targeted: [] };
