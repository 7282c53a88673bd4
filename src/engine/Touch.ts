import { ins } from "@/extension/basecore/state";
import { EarlyTaps, TAP_SERIES_MILLISECONDS } from "./EarlyTaps";
import { inRect, type Point, type Rect } from "./geometry";
import { type Node, NodeEvent } from "./Node";
import { listenersAt, nodesAt } from "./nodesAt";
import { Phase, Stage } from "./Stage";

/** One finger (or the mouse) on the canvas, in world coordinates. */
export class TouchEvent {
  x: number;
  y: number;
  readonly startX: number;
  readonly startY: number;
  /** Movement since the last event. */
  dx = 0;
  dy = 0;
  /** The node that took the touch. */
  target!: Node;
  /** The node whose handler runs. */
  currentTarget!: Node;
  /** A cancel that didn't come from the finger: a scrolling parent took the touch, or the node was hidden. */
  simulated = false;
  /** The scrolling node that took the touch away from its target. */
  holder: Node | null = null;
  /** Nodes that have received the event: a common parent of two targets gets a move only once. */
  private receivers = new Set<Node>();
  /** Parents of the nodes at the start of the touch. They get its end even if the nodes have been moved or removed. */
  private readonly parentsAtStart = new Map<Node, Node | null>();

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

  moveTo(at: Point): void {
    this.receivers.clear();
    this.dx = at.x - this.x;
    this.dy = at.y - this.y;
    this.x = at.x;
    this.y = at.y;
  }

  /** Sends an event to the target and its ancestors below `end`. */
  send(type: string, target: Node, end?: Node): void {
    this.target = target;
    for (let node: Node | null = target; node && node !== end; node = this.parentsAtStart.get(node)!) {
      if (!this.parentsAtStart.has(node)) this.parentsAtStart.set(node, node.parent);
      if (this.receivers.has(node)) continue;
      this.receivers.add(node);
      this.currentTarget = node;
      // An error in one handler must not keep the end of the touch from the others.
      Stage.Ins.guard(() => node.emit(type, this));
    }
  }

  /** Sends a cancel that didn't come from the finger, also to nodes that have just received the current event. */
  cancel(target: Node, end?: Node): void {
    const { receivers } = this;
    this.receivers = new Set();
    this.simulated = true;
    this.send(NodeEvent.TouchCancel, target, end);
    this.simulated = false;
    this.receivers = receivers;
  }
}

/** A turn of the mouse's wheel, in canvas units to the right and down. */
export interface WheelEvent extends Point {
  /** Where the mouse is, in world coordinates. */
  at: Point;
  /** Set by the node that uses the event. */
  isHandled: boolean;
}

interface RawInput extends Point {
  type: "start" | "move" | "end" | "cancel";
  id: number;
  /** Device time in milliseconds since the page was opened. */
  time: number;
  /** Whether no other finger was down. Touches that are still open then have lost their end. */
  isFirst: boolean;
}

/** Pixels that a finger can move during a tap. */
export const TAP_DISTANCE = 18;

interface Touch {
  event: TouchEvent;
  targets: Node[];
  /** Areas of the targets when the touch began: a button that shrinks under the finger is still pressed at its edge. */
  areas: Map<Node, Rect>;
}

/** Finds what a finger touches, topmost first, and sends the rest of the touch there. */
export class TouchDispatcher {
  static get Ins(): TouchDispatcher {
    return ins(TouchDispatcher);
  }

  /** When a finger last came down, in the device's milliseconds. */
  touchedAt = 0;
  /** When the current series of taps began, in the device's milliseconds. */
  tappedFrom = 0;
  /** Called when the mouse moves or a button changes, with the pressed buttons as the browser counts them. */
  onMouseMove: ((at: Point, buttons: number) => void) | undefined;
  /** Functions that end an entry animation. A touch calls them all, as the finger aims at the final position. */
  readonly entryAnimations = new Set<() => void>();
  private readonly queue: RawInput[] = [];
  private readonly touches = new Map<number, Touch>();
  /** Start points of ignored touches, which can still become a drag. */
  private readonly ignoredTouches = new Map<number, Point>();

  constructor() {
    Stage.Ins.on(Phase.Input, () => this.handle());
  }

  /** Handles all waiting input now, rather than in the next frame. */
  handle(): void {
    for (const raw of this.queue.splice(0)) Stage.Ins.guard(() => this.dispatch(raw));
  }

  /** Queues input of the host or a test for the next frame. */
  input(type: RawInput["type"], x: number, y: number, id = 0, time = NaN, isFirst = false): void {
    this.queue.push({ type, id, x, y, time, isFirst });
  }

  /** Sends a turn of the wheel to the innermost node that uses it. */
  wheel(at: Point, turn: Point): void {
    const event: WheelEvent = { ...turn, at, isHandled: false };
    for (const node of nodesAt(at)) {
      Stage.Ins.guard(() => node.emit(NodeEvent.Wheel, event));
      if (event.isHandled) return;
    }
  }

  cursor(at: Point): Node["cursor"] {
    for (const { cursor } of nodesAt(at)) if (cursor) return cursor;
    return "";
  }

  /** Gives a touch to another node. The nodes below it get a simulated cancel. */
  steal(id: number, holder: Node): void {
    const touch = this.touches.get(id);
    if (!touch) return;
    const { event, targets } = touch;
    touch.targets = [...targets.filter((target) => target !== holder && !target.isUnder(holder)), holder];
    event.holder = holder;
    for (const target of targets) if (target.isUnder(holder)) event.cancel(target, holder);
  }

  /** Gives a node all touches on it and on what stands in it. */
  stealAll(holder: Node): void {
    const isWithin = (target: Node): boolean => target === holder || target.isUnder(holder);
    for (const [id, { targets }] of this.touches) if (targets.some(isWithin)) this.steal(id, holder);
  }

  private dispatch({ type, id, time, isFirst, ...at }: RawInput): void {
    if (type === "start") {
      const lostIds = isFirst ? [...this.touches.keys(), ...this.ignoredTouches.keys()] : [id];
      for (const lostId of lostIds) this.cancelLost(lostId);
      return this.begin(id, at, time);
    }
    this.followIgnored(type, id, at);
    const touch = this.touches.get(id);
    if (!touch) return;
    touch.event.moveTo(at);
    if (type !== "move") {
      this.touches.delete(id);
      EarlyTaps.Ins.onTapEnded(at, time);
    }
    sendOn(type, touch, at);
  }

  /** Cancels a touch whose end has been lost. */
  private cancelLost(id: number): void {
    const touch = this.touches.get(id);
    if (touch) for (const target of touch.targets) touch.event.cancel(target);
    this.touches.delete(id);
    this.ignoredTouches.delete(id);
  }

  private begin(id: number, at: Point, time: number): void {
    const now = Date.now();
    if (now - this.touchedAt > TAP_SERIES_MILLISECONDS) this.tappedFrom = now;
    this.touchedAt = now;
    if (!EarlyTaps.Ins.isSecondTap(at, time)) {
      for (const endAnimation of this.entryAnimations) Stage.Ins.guard(endAnimation);
      Stage.Ins.arrangeAll();
      if (!EarlyTaps.Ins.isTooEarly(at, time)) return this.press(id, at, time);
    }
    this.ignoredTouches.set(id, at);
  }

  /** Presses the nodes under a finger, down to the first one that lets nothing through. */
  private press(id: number, at: Point, time: number): void {
    EarlyTaps.Ins.onTapBegan(at, time);
    const touch = this.addTouch(id, at);
    for (const node of listenersAt(at)) {
      if (!node.activeInHierarchy) continue;
      const isLast = !node.letsThrough?.(at);
      if (!this.isTaken(node, touch)) addTarget(touch, node);
      if (isLast || touch.event.holder) return;
    }
  }

  /** Whether a node already follows another finger. */
  private isTaken(node: Node, touch: Touch): boolean {
    const otherTouches = [...this.touches.values()].filter((other) => other !== touch);
    const touchedNodes = otherTouches.flatMap(({ targets }) => targets);
    for (let ancestor: Node | null = node; ancestor; ancestor = ancestor.parent) {
      const area = ancestor;
      if (area.oneFinger && touchedNodes.some((touched) => touched === area || touched.isUnder(area))) return true;
    }
    return false;
  }

  /** Lets an ignored touch become a drag after all, for a node that listens to moves. */
  private followIgnored(type: RawInput["type"], id: number, at: Point): void {
    const start = this.ignoredTouches.get(id);
    const isDrag = type === "move" && !!start && Math.hypot(at.x - start.x, at.y - start.y) > TAP_DISTANCE;
    if (type !== "move" || isDrag) this.ignoredTouches.delete(id);
    const draggedNode = isDrag && [...nodesAt(start)].find((node) => node.hasListener(NodeEvent.TouchMove));
    if (draggedNode) addTarget(this.addTouch(id, start), draggedNode);
  }

  private addTouch(id: number, at: Point): Touch {
    const touch: Touch = { event: new TouchEvent(id, at), targets: [], areas: new Map() };
    this.touches.set(id, touch);
    return touch;
  }
}

function addTarget({ event, targets, areas }: Touch, node: Node): void {
  targets.push(node);
  areas.set(node, node.worldRect);
  event.send(NodeEvent.TouchStart, node);
}

/** Tells a touch's targets how it goes on. */
function sendOn(type: "move" | "end" | "cancel", touch: Touch, at: Point): void {
  const { event, areas } = touch;
  const isOver = (target: Node): boolean => target.hit(at) || inRect(at, areas.get(target) ?? target.worldRect);
  for (const target of [...touch.targets]) {
    // An earlier handler may have taken the touch away from this target.
    if (!touch.targets.includes(target)) continue;
    if (!target.activeInHierarchy) {
      touch.targets = touch.targets.filter((other) => other !== target);
      event.cancel(target);
    } else if (type === "move") event.send(NodeEvent.TouchMove, target);
    else event.send(type === "end" && isOver(target) ? NodeEvent.TouchEnd : NodeEvent.TouchCancel, target);
  }
}
