import type { NodeData } from "@/engine/Prefab";
import type { Node } from "@/engine/Node";
import { PrefabEffectBase } from "@/module/common/effects/PrefabEffectBase";
import { RewardList } from "@/module/common/entites/RewardList";
import type { Sheet } from "../support/sheets";

const effect = (name: string, data: object): [NodeData, (node: Node) => void] => [
  { use: `resources/prefabs/common/${name}`, pin: { bottom: null, horizontalCenter: null } },
  (node) => node.getComponent(PrefabEffectBase)!.playEffect(data, () => {}),
];

export default {
  "more power": effect("fight_up", { add: 1280, total: 21524 }),
  "less power": effect("fight_up", { add: -50, total: 950 }),
  "a new level": effect("level_up", { level: 46, rewards: new RewardList([1, 1, 15]) }),
} satisfies Sheet;
