import { TextDrawable } from "@/engine/components/Label";
import type { Point, Rect } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { GameButton } from "@/extension/game/GameButton";

/** Between two places that are tried. */
const STEP = 20;
/** What is larger is a card or a whole screen: a note may lie on it. */
const BUTTON = 220 * 130;

/** For its parent, a place for a note: where it hides as little as can be of what is read or pressed. */
export function freePlace(note: Node): Point {
  const { scene, size, insets } = Stage.Ins;
  const { width, height } = note;
  const taken = scene ? [...marks(scene, note)] : [];
  const hidden = ({ x, y }: Point): number => {
    let sum = 0;
    for (const one of taken) {
      const w = Math.min(one.x + one.width, x + width / 2) - Math.max(one.x, x - width / 2);
      const h = Math.min(one.y + one.height, y + height / 2) - Math.max(one.y, y - height / 2);
      if (w > 0 && h > 0) sum += w * h;
    }
    return sum;
  };
  let [best, least] = [{ x: 0, y: 0 }, Infinity];
  const side = (size.width - width) / 2;
  // From the top down, and from the middle to the sides.
  for (let y = (size.height - height) / 2 - insets.top; y > (height - size.height) / 2 + insets.bottom; y -= STEP) {
    for (let away = 0; away <= side; away += STEP) {
      for (const x of [away, -away]) {
        const sum = hidden({ x, y });
        if (sum < least) [best, least] = [{ x, y }, sum];
        if (!sum) return note.parent!.toLocal(best);
      }
    }
  }
  return note.parent!.toLocal(best);
}

function* marks(node: Node, but: Node): Generator<Rect> {
  if (node === but || !node.active || !node.opacity || node.culled) return;
  const isText = !!node.getComponent(TextDrawable)?.string;
  if (isText || (node.getComponent(GameButton) && node.width * node.height < BUTTON)) yield node.worldRect;
  for (const child of node.children) yield* marks(child, but);
}
