import type { Node } from "@/engine/Node";
import type { NodeData } from "@/engine/Prefab";
import { BattleEffectPool } from "@/module/battle/effect/BattleEffectPool";
import { BattlePathUtils } from "@/module/battle/utils/BattlePathUtils";
import type { Sheet } from "../support/sheets";

const effect = (name: string): [NodeData, (node: Node) => void] => [
  { size: [165, 200] },
  (node) => {
    const shown = BattleEffectPool.Ins.get(BattlePathUtils.getSkillEffectPath(name));
    shown.isLoop = true;
    node.addChild(shown.Root);
  },
];

export default {
  hit: effect("hit"),
  heal: effect("heal"),
} satisfies Sheet;
