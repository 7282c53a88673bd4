import type { Point } from "./geometry";
import { type Node, NodeEvent } from "./Node";
import { Stage } from "./Stage";

/** Yields the node that keeps a touch at a point, then its ancestors. */
export function* nodesAt(at: Point): Generator<Node> {
  const keeper = listenersAt(at).find((node) => !node.letsThrough?.(at));
  for (let node = keeper ?? null; node; node = node.parent) yield node;
}

/** Returns the nodes under a point that listen for touches, topmost first. */
export function listenersAt(at: Point): Node[] {
  const { scene } = Stage.Ins;
  return scene ? [...listenersWithin(scene, at)] : [];
}

function* listenersWithin(node: Node, at: Point): Generator<Node> {
  if (!node.active || node.ignoresTouches || (node.clips && !node.hit(at))) return;
  for (const child of drawOrder(node).reverse()) yield* listenersWithin(child, at);
  if (TOUCHES.some((type) => node.hasListener(type)) && node.hit(at)) yield node;
}

const TOUCHES = [NodeEvent.TouchStart, NodeEvent.TouchMove, NodeEvent.TouchEnd, NodeEvent.TouchCancel];

/** Returns a node's children from back to front. */
export function drawOrder({ children }: Node): Node[] {
  return children.some((child) => child.zIndex) ? [...children].sort((a, b) => a.zIndex - b.zIndex) : [...children];
}
