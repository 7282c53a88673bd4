import { ins } from "@/extension/basecore/state";
import { inRect, type Point, type Rect } from "./geometry";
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
  /** A cancel that didn't come from the finger: a scrolling parent took the touch, or the node was hidden. */
  simulated = false;
  /** The scrolling node that took the touch away from its target. */
  holder: Node | null = null;
  /** Who has heard already: a node around two targets hears of a move once. */
  private heard = new Set<Node>();
  /** What was around each node when it first heard: though it is gone or moved by now, they hear of the end. */
  private readonly around = new Map<Node, Node | null>();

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
    this.heard.clear();
    this.dx = at.x - this.x;
    this.dy = at.y - this.y;
    this.x = at.x;
    this.y = at.y;
  }

  /** Tells the target and its ancestors below `end`. */
  send(type: string, target: Node, end?: Node): void {
    this.target = target;
    for (let node: Node | null = target; node && node !== end; node = this.around.get(node)!) {
      if (!this.around.has(node)) this.around.set(node, node.parent);
      if (this.heard.has(node)) continue;
      this.heard.add(node);
      this.currentTarget = node;
      // Who comes after a broken handler must hear of the end too, or would wait for it for ever.
      Stage.Ins.guard(() => node.emit(type, this));
    }
  }

  /** A cancel that the finger didn't make. */
  cancel(target: Node, end?: Node): void {
    const { heard } = this;
    this.heard = new Set();
    this.simulated = true;
    this.send(NodeEvent.TouchCancel, target, end);
    this.simulated = false;
    this.heard = heard;
  }
}

/** A turn of the mouse's wheel, in canvas units to the right and down. */
export interface WheelEvent extends Point {
  /** Where the mouse is, in world coordinates. */
  at: Point;
  /** Somebody has followed it. */
  taken: boolean;
}

interface Raw extends Point {
  type: "start" | "move" | "end" | "cancel";
  id: number;
  /** By the device, in milliseconds since the page opened. */
  time: number;
  /** Before it no finger was down, whatever ends of touches the device has lost. */
  isFirst: boolean;
}

/** A finger that moves no further taps: that of a hand is never still. */
export const TAP = 18;
/** A finger that has just tapped may tap again within these milliseconds. */
export const CALM = 1000;
/** Who taps twice by habit comes down again so soon and so near. */
const DOUBLE_TAP = { milliseconds: 200, distance: 50 };
/** Milliseconds in which nobody has seen yet what the last tap has brought: the next one was meant for what stood there before. */
const UNSEEN = 250;
/** The same for what a window has uncovered, where a tap pays for something: as long as after a purchase. */
const UNCOVERED = 400;

/** A place where no touch begins. */
export interface Rest {
  readonly area: Rect;
  /** Its end by the device, however few frames there have been until then. */
  until: number;
}

interface Touch {
  event: TouchEvent;
  targets: Node[];
  /** Where they stood when it began: a button that shrinks under the finger is still pressed at its edge. */
  areas: Map<Node, Rect>;
}

/** Finds what a finger touches, topmost first, and sends the rest of the touch there. */
export class TouchDispatcher {
  static get Ins(): TouchDispatcher {
    return ins(TouchDispatcher);
  }

  /** When a finger last came down, in the device's milliseconds. */
  touchedAt = 0;
  /** The same for the first of the taps that have followed one another since then. */
  tappedFrom = 0;
  /** Who wants to know of a mouse all the time, with its buttons as the browser counts them. */
  mouse: ((at: Point, buttons: number) => void) | undefined;
  /** What moves in, and how it comes to rest: a finger that comes down aims at where it will stand. */
  readonly moving = new Set<() => void>();
  private readonly queue: Raw[] = [];
  private readonly touches = new Map<number, Touch>();
  private readonly resting = new Set<Rest>();
  /** Fingers that came down in such a place, and where: they can still drag. */
  private readonly idle = new Map<number, Point>();
  /** The last tap, and whether a screen has come or gone since it began. */
  private last = { x: 0, y: 0, time: NaN, hasOpened: false, hasClosed: false };
  /** When screens, pages and menus came that the player has asked for. */
  private readonly cameAt = new WeakMap<Node, number>();
  /** When a window last went. */
  private uncoveredAt = NaN;

  constructor() {
    Stage.Ins.on(Phase.Input, () => this.handle());
  }

  /** Handles what has come in before the next frame does. */
  handle(): void {
    for (const raw of this.queue.splice(0)) Stage.Ins.guard(() => this.dispatch(raw));
  }

  /** From the host's pointer events, or a test; handled in the next frame. */
  input(type: Raw["type"], x: number, y: number, id = 0, time = NaN, isFirst = false): void {
    this.queue.push({ type, id, x, y, time, isFirst });
  }

  /** The innermost node that can follow the wheel does. */
  wheel(at: Point, by: Point): void {
    const event: WheelEvent = { ...by, at, taken: false };
    for (const node of around(at)) {
      Stage.Ins.guard(() => node.emit(NodeEvent.Wheel, event));
      if (event.taken) return;
    }
  }

  cursor(at: Point): Node["cursor"] {
    for (const { cursor } of around(at)) if (cursor) return cursor;
    return "";
  }

  /** Gives a touch to `by`; the nodes below it hear a simulated cancel. */
  steal(id: number, by: Node): void {
    const touch = this.touches.get(id);
    if (!touch) return;
    const { event, targets } = touch;
    touch.targets = [...targets.filter((target) => target !== by && !target.isUnder(by)), by];
    event.holder = by;
    for (const target of targets) if (target.isUnder(by)) event.cancel(target, by);
  }

  /** Begins no touch in a place, whatever stands there by then, until it is woken. */
  rest(area: Rect): Rest {
    const rest = { area, until: Infinity };
    this.resting.add(rest);
    return rest;
  }

  wake(rest: Rest): void {
    this.resting.delete(rest);
  }

  /** A screen opens or closes: the second tap of who taps twice by habit isn't meant for what stands there then. */
  opened(): void {
    this.last.hasOpened = true;
  }

  closed(): void {
    this.last.hasClosed = true;
  }

  /** A screen, a page or a menu that the player has asked for stands there from now on. */
  came(node: Node): void {
    this.cameAt.set(node, performance.now());
  }

  /** A window goes, and with it what kept taps from all beneath. */
  uncovered(): void {
    this.uncoveredAt = performance.now();
  }

  /** Where the last tap was. */
  get lastAt(): Point {
    return this.last;
  }

  /** The last tap has opened a screen. */
  get hasOpened(): boolean {
    return this.last.hasOpened;
  }

  private rests(at: Point, time: number): boolean {
    const { last } = this;
    const isTwice = time - last.time < DOUBLE_TAP.milliseconds && Math.hypot(at.x - last.x, at.y - last.y) < DOUBLE_TAP.distance;
    if (isTwice && (last.hasOpened || last.hasClosed)) return true;
    const nodes = [...around(at)];
    const isUnseen = (node: Node): boolean => Math.abs(time - this.cameAt.get(node)!) < UNSEEN;
    if (time - last.time < CALM && nodes.some(isUnseen)) return true;
    if (Math.abs(time - this.uncoveredAt) < UNCOVERED && nodes.some(({ pays }) => pays)) return true;
    return [...this.resting].some(({ area, until }) => inRect(at, area) && !(time > until));
  }

  private dispatch({ type, id, time, isFirst, ...at }: Raw): void {
    if (type === "start") {
      for (const lost of isFirst ? [...this.touches.keys(), ...this.idle.keys()] : [id]) this.lose(lost);
      return this.begin(id, at, time);
    }
    const from = this.idle.get(id);
    if (from && (type !== "move" || Math.hypot(at.x - from.x, at.y - from.y) > TAP)) {
      this.idle.delete(id);
      if (type === "move") this.drag(id, from);
    }
    const touch = this.touches.get(id);
    if (!touch) return;
    const { event } = touch;
    event.moveTo(at);
    if (type !== "move") {
      this.touches.delete(id);
      Object.assign(this.last, at, { time });
    }
    const over = (target: Node): boolean => target.hit(at) || inRect(at, touch.areas.get(target) ?? target.worldRect);
    for (const target of [...touch.targets]) {
      // A handler before this one may have taken the touch away from it.
      if (!touch.targets.includes(target)) continue;
      if (!target.activeInHierarchy) {
        touch.targets = touch.targets.filter((other) => other !== target);
        event.cancel(target);
      } else if (type === "move") event.send(NodeEvent.TouchMove, target);
      else event.send(type === "end" && over(target) ? NodeEvent.TouchEnd : NodeEvent.TouchCancel, target);
    }
  }

  /** Its end won't come any more. */
  private lose(id: number): void {
    const touch = this.touches.get(id);
    if (touch) for (const target of touch.targets) touch.event.cancel(target);
    this.touches.delete(id);
    this.idle.delete(id);
  }

  private begin(id: number, at: Point, time: number): void {
    const now = Date.now();
    if (now - this.touchedAt > CALM) this.tappedFrom = now;
    this.touchedAt = now;
    if (this.rests(at, time)) return void this.idle.set(id, at);
    this.last = { ...at, time, hasOpened: false, hasClosed: false };
    for (const rest of this.moving) Stage.Ins.guard(rest);
    Stage.Ins.settle();
    const touch = this.touch(id, at);
    const { scene } = Stage.Ins;
    for (const node of scene ? [...touched(scene, at)] : []) {
      if (!node.activeInHierarchy) continue;
      const isLast = !node.letsThrough?.(at);
      if (!this.isTaken(node, touch)) press(touch, node);
      if (isLast || touch.event.holder) break;
    }
  }

  /** It follows another finger alone. */
  private isTaken(node: Node, touch: Touch): boolean {
    const others = [...this.touches.values()].filter((other) => other !== touch).flatMap(({ targets }) => targets);
    for (let one: Node | null = node; one; one = one.parent) {
      const area = one;
      if (area.oneFinger && others.some((other) => other === area || other.isUnder(area))) return true;
    }
    return false;
  }

  /** Only what follows a finger hears of it. */
  private drag(id: number, from: Point): void {
    const mover = [...around(from)].find((node) => node.hasListener(NodeEvent.TouchMove));
    if (mover) press(this.touch(id, from), mover);
  }

  private touch(id: number, at: Point): Touch {
    const touch: Touch = { event: new TouchEvent(id, at), targets: [], areas: new Map() };
    this.touches.set(id, touch);
    return touch;
  }
}

function press({ event, targets, areas }: Touch, node: Node): void {
  targets.push(node);
  areas.set(node, node.worldRect);
  event.send(NodeEvent.TouchStart, node);
}

/** The node that keeps a touch at a point, and what it stands in. */
function* around(at: Point): Generator<Node> {
  const { scene } = Stage.Ins;
  const keeper = scene && [...touched(scene, at)].find((node) => !node.letsThrough?.(at));
  for (let node = keeper ?? null; node; node = node.parent) yield node;
}

/** The nodes under a point that listen for touches, topmost first. */
function* touched(node: Node, at: Point): Generator<Node> {
  if (!node.active || node.deaf || (node.clips && !node.hit(at))) return;
  for (const child of drawOrder(node).reverse()) yield* touched(child, at);
  if (TOUCHES.some((type) => node.hasListener(type)) && node.hit(at)) yield node;
}

const TOUCHES = [NodeEvent.TouchStart, NodeEvent.TouchMove, NodeEvent.TouchEnd, NodeEvent.TouchCancel];

/** A node's children from back to front. */
export function drawOrder(node: Node): Node[] {
  const { children } = node;
  return children.some((c) => c.zIndex) ? [...children].sort((a, b) => a.zIndex - b.zIndex) : [...children];
}
