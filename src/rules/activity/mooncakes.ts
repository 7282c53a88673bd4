import type { Triple } from "@/config/table";
import { byOperation, type Rule } from "../activity";
import { among, ladder, type Step } from "./ladder";
import { item, tries } from "./tries";

type Box = readonly [item: number, inside?: readonly { rewards: readonly Triple[]; weight: number }[]];
type Bakes = readonly [boxes: readonly Box[], steps: readonly Step[]];

/** Boxes to open, and a ladder of rewards for their points. */
export const mooncakes: Rule<Bakes, { grade: number; targeted: number[] }> = ({ config: [boxes, steps], data }) => [
  ...tries(...boxes.map(([code]) => item(code))),
  ...byOperation(ladder(steps, data.grade, among(data.targeted), (code) => ({ code }))),
];
mooncakes.fresh = { grade: 0, targeted: [] };
