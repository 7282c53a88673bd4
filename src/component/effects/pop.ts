import type { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";

/** Grows a node with a short bounce, to draw attention. */
export function pop(node: Node, from = 0.5): void {
  stopTweens(node);
  node.scale = from;
  tween(node).to(0.12, { scaleX: 1.3, scaleY: 1.3 }).to(0.1, { scaleX: 1, scaleY: 1 }).start();
}
