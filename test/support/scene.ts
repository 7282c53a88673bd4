import { Prefab, type NodeData } from "@/engine/Prefab";
import type { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";

/** Puts a prefab on the canvas as the whole scene and runs its first frame. */
export function show(data: NodeData): Node {
  const node = new Prefab(data).instantiate("scene");
  Stage.Ins.run(node);
  Stage.Ins.step(0);
  return node;
}
