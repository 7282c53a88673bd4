import { ins } from "@/extension/basecore/state";
import type { Point } from "./geometry";
import { type Node, NodeEvent } from "./Node";
import { Phase, Stage } from "./Stage";

/** One finger (or the mouse) on the canvas, in world coordinates. */
export class TouchEvent {
  x: number;
  y: number;
  readonly startX: number;
  readonly startY: number;
  /** The way since the event before. */
  dx = 0;
  dy = 0;
  /** The node that took the touch. */
  target!: Node;
  /** The node whose handler runs. */
  currentTarget!: Node;
  /** A cancel made by a scrolling parent, not by the device. */
  simulated = false;
  /** While the touch starts: whether nodes beneath are spared. */
  swallow = true;
  private stopped = false;

  constructor(
    readonly id: number,
    at: Point,
  ) {
    this.x = this.startX = at.x;
    this.y = this.startY = at.y;
  }

  get point(): Point {
    return { x: this.x, y: this.y };
  }

  /** Ancestors of the node don't hear of this event. */
  stopPropagation(): void {
    this.stopped = true;
  }

  moveTo(at: Point): void {
    this.dx = at.x - this.x;
    this.dy = at.y - this.y;
    this.x = at.x;
    this.y = at.y;
  }

  /** Tells the target and its ancestors. */
  send(type: string, target: Node, below?: Node): void {
    this.target = target;
    this.stopped = false;
    for (let node: Node | null = target; node && node !== below && !this.stopped; node = node.parent) {
      if (!node.hasListener(type)) continue;
      this.currentTarget = node;
      node.emit(type, this);
    }
  }
}

type Raw = { type: "start" | "move" | "end" | "cancel"; id: number; x: number; y: number };

/** Finds what a finger touches, topmost first, and sends the rest of the touch there. */
export class TouchDispatcher {
  static get Ins(): TouchDispatcher {
    return ins(TouchDispatcher);
  }

  private readonly queue: Raw[] = [];
  private readonly touches = new Map<number, { event: TouchEvent; targets: Node[] }>();

  constructor() {
    Stage.Ins.on(Phase.Input, () => {
      for (const raw of this.queue.splice(0)) this.dispatch(raw);
    });
  }

  /** From the host's pointer events, or a test; handled in the next frame. */
  input(type: Raw["type"], x: number, y: number, id = 0): void {
    this.queue.push({ type, id, x, y });
  }

  /** Takes a touch away from the nodes below `by`, which hear a simulated cancel. */
  steal(id: number, by: Node): void {
    const touch = this.touches.get(id);
    if (!touch) return;
    touch.event.simulated = true;
    for (const target of touch.targets) touch.event.send(NodeEvent.TouchCancel, target, by);
    touch.event.simulated = false;
    touch.targets = [by];
  }

  private dispatch({ type, id, x, y }: Raw): void {
    if (type === "start") return this.begin(id, { x, y });
    const touch = this.touches.get(id);
    if (!touch) return;
    touch.event.moveTo({ x, y });
    if (type !== "move") this.touches.delete(id);
    const name = { move: NodeEvent.TouchMove, end: NodeEvent.TouchEnd, cancel: NodeEvent.TouchCancel }[type];
    for (const target of touch.targets) if (target.activeInHierarchy) touch.event.send(name, target);
  }

  private begin(id: number, at: Point): void {
    const event = new TouchEvent(id, at);
    const touch = { event, targets: [] as Node[] };
    this.touches.set(id, touch);
    const { scene } = Stage.Ins;
    if (scene) {
      for (const node of touched(scene, at)) {
        event.swallow = true;
        touch.targets.push(node);
        event.send(NodeEvent.TouchStart, node);
        if (event.swallow) break;
      }
    }
  }
}

/** The nodes under a point that listen for touches, topmost first. */
function* touched(node: Node, at: Point): Generator<Node> {
  if (!node.active || (node.clips && !node.hit(at))) return;
  for (const child of drawOrder(node).reverse()) yield* touched(child, at);
  if (node.hasListener(NodeEvent.TouchStart) && node.hit(at)) yield node;
}

/** A node's children from back to front. */
export function drawOrder(node: Node): Node[] {
  const { children } = node;
  return children.some((c) => c.zIndex) ? [...children].sort((a, b) => a.zIndex - b.zIndex) : [...children];
}
