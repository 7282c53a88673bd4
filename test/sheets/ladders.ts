import type { Node } from "@/engine/Node";
import type { NodeData } from "@/engine/Prefab";
import { Ladder } from "@/module/activity/Ladder";
import { RewardStrip } from "@/module/activity/RewardStrip";
import { isClaimedIn, ladder } from "@/rules/activity/ladder";
import type { Sheet } from "../support/sheets";

const page = { tap: () => {} };
const steps = (done: number, taken: number) =>
  ladder(
    Array.from({ length: 8 }, (_, i) => ({ id: i + 1, max: 10 * (i + 1), rewards: [[3, i < 7 ? 30000201 + (i % 3) : 30000303, i + 1]] })),
    done,
    isClaimedIn(Array.from({ length: taken }, (_, i) => i + 1)),
  );

const way = (done: number, taken: number): [NodeData, (node: Node) => void] => [
  { use: "activity/prefabs/ladder" },
  (node) => node.getComponent(Ladder)!.show(page, steps(done, taken), 2),
];
const strip = (done: number, taken: number): [NodeData, (node: Node) => void] => [
  { use: "activity/prefabs/strip" },
  (node) => node.getComponent(RewardStrip)!.show(page, steps(done, taken), done),
];

export default {
  "ladder in two pages, at 23": way(23, 1),
  "on its second page": way(55, 4),
  "chests at 23, one taken": strip(23, 1),
  "all reached": strip(90, 7),
} satisfies Sheet;
