// Finds and taps what a player sees.
import { UIMgr } from "@/core/manager/UIMgr";
import { TextDrawable } from "@/engine/components/Label";
import { Mask } from "@/engine/components/Mask";
import { inRect, type Point } from "@/engine/geometry";
import { type Node, NodeEvent } from "@/engine/Node";
import { TouchDispatcher } from "@/engine/Touch";
import { GameButton } from "@/extension/game/GameButton";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { at, finger } from "./scene";

/** Lifting a finger here presses nothing. */
const AWAY = { x: 1e5, y: 1e5 };

function* named(node: Node, what: string): Generator<Node> {
  if (!node.active || !node.opacity || !node.scaleX) return;
  if (node.name === what || node.getComponent(TextDrawable)?.string === what) yield node;
  for (const child of node.children) yield* named(child, what);
}

const isOfButton = (node: Node): boolean => !!node.getComponent(GameButton) || (!!node.parent && isOfButton(node.parent));

/** Whether a mask, such as a list's, hides the point. */
function isCut(node: Node, point: Point): boolean {
  for (let one = node.parent; one; one = one.parent) if (one.getComponent(Mask) && !inRect(point, one.worldRect)) return true;
  return false;
}

/** Taps a node by name or text, as a finger does. Returns false if there is none, or another screen covers it. */
export function tryTap(what: string): boolean {
  const one = finger();
  // Finishes opening animations, so that nodes are at their final positions.
  for (const arrive of TouchDispatcher.Ins.entryAnimations) arrive();
  for (const name of UIMgr.Ins.shownNames.reverse()) {
    const root = UIMgr.Ins.getView(name)?.root;
    // The last tap may have closed it.
    if (!root) continue;
    // Includes the dark background of a dialog.
    const screen = root.parent!;
    // Buttons come first, since a heading may have the same text.
    const [buttons, others] = [true, false].map((is) => [...named(root, what)].filter((node) => isOfButton(node) === is));
    for (const node of [...buttons!, ...others!]) {
      const point = at(node);
      if (isCut(node, point)) continue;
      let isReached = false;
      const hear = (): void => void (isReached = true);
      screen.on(NodeEvent.TouchStart, hear);
      one.down(point);
      screen.off(NodeEvent.TouchStart, hear);
      if (isReached) {
        one.up(point);
        return true;
      }
      one.up(AWAY);
    }
  }
  return false;
}

export const isLoading = (): boolean => (ResourceManager.sInstance as unknown as { loading: Map<string, unknown> }).loading.size > 0;
