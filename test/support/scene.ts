import type { Point } from "@/engine/geometry";
import { type Node, NodeEvent } from "@/engine/Node";
import { type NodeData, Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { TouchDispatcher } from "@/engine/Touch";

const FRAME = 1 / 60;

/** Shows a prefab as the whole scene and runs its first frame. */
export function show(data: NodeData): Node {
  const node = new Prefab(data).instantiate("scene");
  Stage.Ins.run(node);
  Stage.Ins.step(0);
  return node;
}

/** Runs frames for a number of seconds; a single frame by default. */
export function step(seconds = FRAME): void {
  for (let left = seconds; left > 1e-9; left -= FRAME) Stage.Ins.step(Math.min(left, FRAME));
}

/** Makes a node notice touches without blocking the nodes below. */
export function letThrough(node: Node): void {
  node.on(NodeEvent.TouchStart, () => {});
  node.letsThrough = () => true;
}

/** Returns the centre of a node on the canvas, plus an offset. Applies pending layouts first. */
export function at(node: Node, dx = 0, dy = 0): Point {
  Stage.Ins.arrangeAll();
  const { x, y, width, height } = node.worldRect;
  return { x: x + width / 2 + dx, y: y + height / 2 + dy };
}

/** Returns a finger that can go down, move and lift, with a frame for each. `isFirst` means that no other finger is down. */
export const finger = (id = 0, isFirst = false) => {
  const send = (type: "start" | "move" | "end" | "cancel", { x, y }: Point): void => {
    TouchDispatcher.Ins.input(type, x, y, id, undefined, isFirst);
    step();
  };
  return {
    down: (point: Point) => send("start", point),
    move: (point: Point) => send("move", point),
    up: (point: Point) => send("end", point),
  };
};

/** Off the screen: a tap there hits nothing, but the player has done something, and the finger isn't at rest. */
export const NOWHERE: Point = { x: 0, y: 5000 };

/** Taps the middle of a node, or a point, as a finger does: whatever lies on top there gets it. */
export function tap(target: Node | Point): void {
  const point = "worldRect" in target ? at(target) : target;
  const one = finger();
  one.down(point);
  one.up(point);
}

/** Taps at a time of the device's clock. */
export function tapAtTime(target: Node | Point, time: number): void {
  const { x, y } = "worldRect" in target ? at(target) : target;
  for (const [type, later] of [["start", 0], ["end", 60]] as const) TouchDispatcher.Ins.input(type, x, y, 0, time + later);
  step();
}

/** Draws a finger over the canvas in ten moves. */
export function drag(from: Point, dx: number, dy: number): void {
  const one = finger();
  one.down(from);
  for (let i = 1; i <= 10; i++) one.move({ x: from.x + (dx * i) / 10, y: from.y + (dy * i) / 10 });
  one.up({ x: from.x + dx, y: from.y + dy });
}
