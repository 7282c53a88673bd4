import { TextDrawable } from "@/engine/components/Label";
import { Sprite } from "@/engine/components/Sprite";
import type { Point, Rect } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { State } from "@/extension/basecore/state";
import { GameButton } from "@/extension/game/GameButton";
import { ViewDarkMask } from "./ViewDarkMask";

/** Pixels between two positions that are tried. */
const STEP = 20;
/** Largest areas to avoid, in square pixels. Larger things are cards or whole screens. */
const LARGEST = { button: 220 * 130, picture: 450 * 450 };
/** Cost of covering a picture, or anything behind a panel's backdrop. Texts and buttons cost 1. */
const WEIGHTS = { picture: 0.2, darkened: 0.05 };

type Mark = Rect & { weight: number };

/** Areas of the messages, after their movement. */
const places = new State(() => new Map<Node, Rect>());

/** Returns a position for a message, in its parent's coordinates, where it covers the least of texts and buttons, then of pictures. */
export function freePlace(note: Node): Point {
  const { scene, size, insets } = Stage.Ins;
  const { width, height } = note;
  const taken: Mark[] = [];
  if (scene) collectTaken(scene, note, taken);
  taken.push(...otherNotes(note));
  const hidden = ({ x, y }: Point): number => {
    let sum = 0;
    for (const one of taken) {
      const w = Math.min(one.x + one.width, x + width / 2) - Math.max(one.x, x - width / 2);
      const h = Math.min(one.y + one.height, y + height / 2) - Math.max(one.y, y - height / 2);
      if (w > 0 && h > 0) sum += w * h * one.weight;
    }
    return sum;
  };
  const find = (): Point => {
    let [best, least] = [{ x: 0, y: 0 }, Infinity];
    const side = (size.width - width) / 2;
    // From the top down, and from the middle to the sides.
    for (let y = (size.height - height) / 2 - insets.top; y > (height - size.height) / 2 + insets.bottom; y -= STEP) {
      for (let away = 0; away <= side; away += STEP) {
        for (const x of [away, -away]) {
          const sum = hidden({ x, y });
          if (sum < least) [best, least] = [{ x, y }, sum];
          if (!sum) return best;
        }
      }
    }
    return best;
  };
  const { x, y } = find();
  places.value.set(note, { x: x - width / 2, y: y - height / 2, width, height });
  return note.parent!.toLocal({ x, y });
}

function* otherNotes(note: Node): Generator<Mark> {
  for (const [other, rect] of places.value) {
    if (!other.activeInHierarchy) places.value.delete(other);
    else if (other !== note) yield { ...rect, weight: 1 };
  }
}

function collectTaken(node: Node, but: Node, taken: Mark[]): void {
  if (node === but || places.value.has(node) || !node.active || !node.opacity || node.culled) return;
  if (node.getComponent(ViewDarkMask)) for (const behind of taken) behind.weight = WEIGHTS.darkened;
  const area = node.width * node.height;
  const isText = !!node.getComponent(TextDrawable)?.string;
  if (isText || (node.getComponent(GameButton) && area < LARGEST.button)) taken.push({ ...node.worldRect, weight: 1 });
  else if (area < LARGEST.picture && node.getComponent(Sprite)?.frame) taken.push({ ...node.worldRect, weight: WEIGHTS.picture });
  for (const child of node.children) collectTaken(child, but, taken);
}
