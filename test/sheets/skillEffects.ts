import type { Node } from "@/engine/Node";
import type { NodeData } from "@/engine/Prefab";
import { BattleEffectPool } from "@/module/battle/effect/BattleEffectPool";
import { BattlePathUtils } from "@/module/battle/utils/BattlePathUtils";
import type { Sheet } from "../support/sheets";

const effect = (name: string): [NodeData, (node: Node) => void] => [
  { size: [128, 150] },
  (node) => {
    const shown = BattleEffectPool.Ins.get(BattlePathUtils.getSkillEffectPath(name));
    shown.isLoop = true;
    shown.scale = 0.72;
    node.addChild(shown.Root);
  },
];

const names = [
  "hit", "hit_heavy", "hit_fire", "hit_ice", "hit_magic", "hit_heart", "hit_water", "hit_dark", "hit_mud", "hit_metal", "firework",
  "slash", "slash_fire", "slash_dark", "claws", "bite", "thrust", "punch", "arrow", "orb", "book", "heart", "boomerang", "star",
  "mud", "fireball", "spark", "seed", "rocket", "cleaver", "wave", "leaf", "ready", "smoke", "quake", "ice_spikes", "blizzard",
  "wall", "shield", "heal", "hearts", "repair", "galaxy", "charge", "fog", "hypnosis", "sleep", "breath", "starfall", "hit_poison",
];

export default Object.fromEntries(names.map((name) => [name, effect(name)])) satisfies Sheet;
