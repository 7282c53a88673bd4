import { ins } from "@/extension/basecore/state";
import { inRect, type Point, type Rect } from "./geometry";
import type { Node } from "./Node";
import { nodesAt } from "./nodesAt";

/** Milliseconds within which taps belong to one series. */
export const TAP_SERIES_MILLISECONDS = 1000;
/** Most time and distance between the two taps of a habitual double tap. */
const DOUBLE_TAP = { milliseconds: 200, distance: 50 };
/** Milliseconds after a screen has appeared in which a quick next tap is ignored: it was meant for what was there before. */
const UNSEEN_MILLISECONDS = 250;
/** Milliseconds after a window has closed in which a tap that pays for something is ignored. */
const UNCOVERED_MILLISECONDS = 400;

/** An area in which no touch begins: that of a button whose tap has yet to show its effect. */
export interface BlockedArea {
  readonly button: Node;
  readonly area: Rect;
  /** Device time at which it ends, however few frames there are until then. */
  until: number;
  /** Device time of the next tap elsewhere. What appears in the area later isn't taken for the button any more. */
  leftAt: number;
}

/** Tells which taps come too early: they were meant for what stood there before, and are ignored. */
export class EarlyTaps {
  static get Ins(): EarlyTaps {
    return ins(EarlyTaps);
  }

  /** The last tap, and whether a screen has opened or closed since it began. */
  private lastTap = { x: 0, y: 0, time: NaN, hasOpened: false, hasClosed: false };
  /** When each screen, page or menu appeared that the player has opened. */
  private readonly appearedAt = new WeakMap<Node, number>();
  /** When a window last closed. */
  private uncoveredAt = NaN;
  private readonly blockedAreas = new Set<BlockedArea>();

  /** Where the last tap was. */
  get lastTapPoint(): Point {
    return this.lastTap;
  }

  /** Whether the last tap has opened a screen. */
  get hasOpened(): boolean {
    return this.lastTap.hasOpened;
  }

  onTapBegan(at: Point, time: number): void {
    this.lastTap = { ...at, time, hasOpened: false, hasClosed: false };
    this.leaveBlockedAreas(at);
  }

  onTapEnded(at: Point, time: number): void {
    Object.assign(this.lastTap, at, { time });
    // Another finger may have tapped a button meanwhile.
    this.leaveBlockedAreas(at);
  }

  /** Called when a screen opens or closes. The second tap of a double tap is ignored then. */
  onScreenOpened(): void {
    this.lastTap.hasOpened = true;
  }

  onScreenClosed(): void {
    this.lastTap.hasClosed = true;
  }

  /** Called when a screen, page or menu appears that the player has opened. Taps on these nodes that come too early are ignored. */
  onScreenAppeared(...nodes: readonly Node[]): void {
    for (const node of nodes) this.appearedAt.set(node, performance.now());
  }

  /** Called when a window stops covering what lies beneath. */
  onWindowGone(): void {
    this.uncoveredAt = performance.now();
  }

  /** Blocks new touches in a button's area until `unblockArea`. */
  blockArea(button: Node, area: Rect): BlockedArea {
    const blockedArea = { button, area, until: Infinity, leftAt: Infinity };
    this.blockedAreas.add(blockedArea);
    return blockedArea;
  }

  unblockArea(blockedArea: BlockedArea): void {
    this.blockedAreas.delete(blockedArea);
  }

  /** Whether it's the second tap of a double tap whose first one has opened or closed a screen. */
  isSecondTap(at: Point, time: number): boolean {
    const { lastTap } = this;
    if (!lastTap.hasOpened && !lastTap.hasClosed) return false;
    const distance = Math.hypot(at.x - lastTap.x, at.y - lastTap.y);
    return time - lastTap.time < DOUBLE_TAP.milliseconds && distance < DOUBLE_TAP.distance;
  }

  /** Whether the player can't have seen yet what a touch would hit. */
  isTooEarly(at: Point, time: number): boolean {
    const nodes = [...nodesAt(at)];
    const isUnseen = (node: Node): boolean => isShortlyBefore(time, this.appearedAt.get(node)! + UNSEEN_MILLISECONDS);
    if (time - this.lastTap.time < TAP_SERIES_MILLISECONDS && nodes.some(isUnseen)) return true;
    if (isShortlyBefore(time, this.uncoveredAt + UNCOVERED_MILLISECONDS) && nodes.some(({ pays }) => pays)) return true;
    return [...this.blockedAreas].some(({ button, area, until, leftAt }) => {
      // A page that comes back with the button isn't new.
      const isNew = (node: Node): boolean => this.appearedAt.get(node)! >= leftAt && !isUnseen(node) && !button.isUnder(node);
      return inRect(at, area) && !(time > until) && !nodes.some(isNew);
    });
  }

  private leaveBlockedAreas(at: Point): void {
    for (const blockedArea of this.blockedAreas) {
      if (!inRect(at, blockedArea.area)) blockedArea.leftAt = Math.min(blockedArea.leftAt, performance.now());
    }
  }
}

/** Whether a touch came up to a second before a moment. One that is further off comes from a host that counts time from another start. */
const isShortlyBefore = (time: number, moment: number): boolean => time < moment && time > moment - TAP_SERIES_MILLISECONDS;
