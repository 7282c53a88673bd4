import type { Point } from "@/engine/geometry";
import { type Node, NodeEvent } from "@/engine/Node";
import { type NodeData, Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { TouchDispatcher } from "@/engine/Touch";

const FRAME = 1 / 60;

/** Puts a prefab on the canvas as the whole scene and runs its first frame. */
export function show(data: NodeData): Node {
  const node = new Prefab(data).instantiate("scene");
  Stage.Ins.run(node);
  Stage.Ins.step(0);
  return node;
}

/** Runs frames for some seconds; without a time, a single one. */
export function step(seconds = FRAME): void {
  for (let left = seconds; left > 1e-9; left -= FRAME) Stage.Ins.step(Math.min(left, FRAME));
}

/** Has a node hear of touches and leave them to what lies beneath. */
export function letThrough(node: Node): void {
  node.on(NodeEvent.TouchStart, () => {});
  node.letsThrough = () => true;
}

/** The middle of a node on the canvas, or a point so far from it; what has just been made takes its place first. */
export function at(node: Node, dx = 0, dy = 0): Point {
  Stage.Ins.settle();
  const { x, y, width, height } = node.worldRect;
  return { x: x + width / 2 + dx, y: y + height / 2 + dy };
}

/** Puts down, moves and lifts a finger, a frame each; the first one has no others beside it. */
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

export function tap(target: Node | Point): void {
  const point = "worldRect" in target ? at(target) : target;
  const one = finger();
  one.down(point);
  one.up(point);
}

/** The same at a moment of the device's clock. */
export function tapAt(target: Node | Point, time: number): void {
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
