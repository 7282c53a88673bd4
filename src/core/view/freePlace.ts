import { TextDrawable } from "@/engine/components/Label";
import { Sprite } from "@/engine/components/Sprite";
import type { Point, Rect, Size } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { State } from "@/extension/basecore/state";
import { GameButton } from "@/extension/game/GameButton";
import { ViewDarkMask } from "./ViewDarkMask";

/** Pixels between two positions that are tried. */
const STEP = 20;
/** Largest areas to avoid, in square pixels. Larger things are cards or whole screens. */
const MAX_AREAS = { button: 220 * 130, picture: 450 * 450 };
/** Cost of covering a picture, or anything behind a panel's backdrop. Texts and buttons cost 1. */
const WEIGHTS = { picture: 0.2, darkened: 0.05 };

type Obstacle = Rect & { weight: number };

/** Areas of the messages, after their movement. */
const messageAreas = new State(() => new Map<Node, Rect>());

/** Returns a position for a message, in its parent's coordinates, where it covers the least of texts and buttons, then of pictures. */
export function freePlace(message: Node): Point {
  const { scene } = Stage.Ins;
  const { width, height } = message;
  const obstacles: Obstacle[] = [];
  if (scene) collectObstacles(scene, message, obstacles);
  obstacles.push(...otherMessages(message));
  const { x, y } = cheapestPosition({ width, height }, obstacles);
  messageAreas.value.set(message, { x: x - width / 2, y: y - height / 2, width, height });
  return message.parent!.toLocal({ x, y });
}

/** Tries positions from the top down, and from the middle to the sides. */
function cheapestPosition(message: Size, obstacles: readonly Obstacle[]): Point {
  const { size, insets } = Stage.Ins;
  const maxDistance = (size.width - message.width) / 2;
  const top = (size.height - message.height) / 2 - insets.top;
  const bottom = (message.height - size.height) / 2 + insets.bottom;
  let best = { x: 0, y: 0 };
  let leastCost = Infinity;
  for (let y = top; y > bottom; y -= STEP) {
    for (let distance = 0; distance <= maxDistance; distance += STEP) {
      for (const x of [distance, -distance]) {
        const cost = costAt({ x, y }, message, obstacles);
        if (!cost) return { x, y };
        if (cost < leastCost) {
          best = { x, y };
          leastCost = cost;
        }
      }
    }
  }
  return best;
}

/** Returns the cost of what a message covers at a position. */
function costAt({ x, y }: Point, { width, height }: Size, obstacles: readonly Obstacle[]): number {
  let cost = 0;
  for (const obstacle of obstacles) {
    const coveredWidth = Math.min(obstacle.x + obstacle.width, x + width / 2) - Math.max(obstacle.x, x - width / 2);
    const coveredHeight = Math.min(obstacle.y + obstacle.height, y + height / 2) - Math.max(obstacle.y, y - height / 2);
    if (coveredWidth > 0 && coveredHeight > 0) cost += coveredWidth * coveredHeight * obstacle.weight;
  }
  return cost;
}

function* otherMessages(message: Node): Generator<Obstacle> {
  for (const [other, rect] of messageAreas.value) {
    if (!other.activeInHierarchy) messageAreas.value.delete(other);
    else if (other !== message) yield { ...rect, weight: 1 };
  }
}

function collectObstacles(node: Node, message: Node, obstacles: Obstacle[]): void {
  if (node === message || messageAreas.value.has(node) || !node.active || !node.opacity || node.culled) return;
  if (node.getComponent(ViewDarkMask)) for (const behind of obstacles) behind.weight = WEIGHTS.darkened;
  const area = node.width * node.height;
  const isText = !!node.getComponent(TextDrawable)?.string;
  const isButton = area < MAX_AREAS.button && !!node.getComponent(GameButton);
  const isPicture = area < MAX_AREAS.picture && !!node.getComponent(Sprite)?.frame;
  if (isText || isButton) obstacles.push({ ...node.worldRect, weight: 1 });
  else if (isPicture) obstacles.push({ ...node.worldRect, weight: WEIGHTS.picture });
  for (const child of node.children) collectObstacles(child, message, obstacles);
}
