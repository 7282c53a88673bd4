import { RefClass } from "@/extension/basecore/ClassUtils";
import { Component } from "../Component";
import { ease } from "../ease";
import type { Point } from "../geometry";
import { type Node, NodeEvent } from "../Node";
import { Phase, Stage } from "../Stage";
import { TAP_DISTANCE, TouchDispatcher, type TouchEvent, type WheelEvent } from "../Touch";
import { stopTweens, tween } from "../Tween";

/** Events of a scroll view's node. The argument is the scroll view. */
export const ScrollEvent = { Began: "scroll-began", Scrolling: "scrolling", Ended: "scroll-ended" } as const;

/** Fraction of a pull beyond the end by which the content moves. */
const PULL = 0.4;
/** Exponential decay per second: of the speed within the content and beyond its ends, and of the distance beyond an end. */
const DECAY = { within: 2.5, beyond: 20, overPull: 12 };
/** Pixels per second that count as standing still, and those below which a touch no longer only stops the content. */
const SPEEDS = { still: 20, slow: 150 };

const clamp = (value: number, max: number): number => Math.min(Math.max(value, 0), max);
/** The upper left corner of a node's area, from its anchor. */
const corner = ({ rect }: Node): Point => ({ x: rect.x, y: rect.y + rect.height });

/**
 * Shows a part of its content, which fingers and code can move. An offset tells how far the view has moved right and
 * down from the content's start. A finger that drags takes its touch away from the button it began on.
 */
@RefClass
export class ScrollView extends Component {
  horizontal = false;
  vertical = true;
  /** Whether the content can be pulled beyond its ends and springs back. */
  elastic = true;
  /** Whether the content moves on when the finger leaves it. */
  inertia = true;

  private contentNode: Node | null = null;
  /** Corners of the content and of the view when `keepOffset` last ran. */
  private contentCorner: Point = { x: 0, y: 0 };
  private viewCorner: Point = { x: 0, y: 0 };
  private finger: number | null = null;
  private dragging = false;
  private scrolling = false;
  private speed: Point = { x: 0, y: 0 };
  /** How far the finger has moved the view since the last frame. */
  private fingerMovement: Point = { x: 0, y: 0 };
  private stopMotion: (() => void) | undefined;
  /** The content whose changes of size are followed. */
  #followed: Node | null = null;

  /** The node that moves. By default the first child. */
  get content(): Node | null {
    const content = this.contentNode ?? this.node?.children[0] ?? null;
    if (content !== this.#followed) this.content = content;
    return content;
  }

  set content(content: Node | null) {
    this.#followed?.off(NodeEvent.SizeChanged, this.keepOffset, this);
    this.contentNode = this.#followed = content;
    if (!content) return;
    this.contentCorner = corner(content);
    this.viewCorner = corner(this.node);
    content.on(NodeEvent.SizeChanged, this.keepOffset, this);
    this.move(this.within({ x: 0, y: 0 }));
  }

  /** Setting an offset stops at the content's ends, which can come nearer while the view scrolls. */
  get offsetX(): number {
    return this.content ? corner(this.node).x - this.content.x - corner(this.content).x : 0;
  }

  set offsetX(x: number) {
    this.move(this.within({ x, y: this.offsetY }));
  }

  get offsetY(): number {
    return this.content ? this.content.y + corner(this.content).y - corner(this.node).y : 0;
  }

  set offsetY(y: number) {
    this.move(this.within({ x: this.offsetX, y }));
  }

  getScrollOffset(): Point {
    return { x: this.offsetX, y: this.offsetY };
  }

  /** Returns the offset at which the end of the content is visible. */
  getMaxScrollOffset(): Point {
    const { content, node } = this;
    return { x: Math.max(0, (content?.width ?? 0) - node.width), y: Math.max(0, (content?.height ?? 0) - node.height) };
  }

  isScrolling(): boolean {
    return this.scrolling;
  }

  /** Scrolls to an offset, no further than the content's end, within some seconds or at once. */
  scrollToOffset({ x = this.offsetX, y = this.offsetY }: Partial<Point>, seconds = 0): void {
    this.stopAutoScroll();
    const target = this.within({ x, y });
    if (seconds <= 0) return this.move(target);
    this.begin();
    tween<ScrollView>(this)
      .to(seconds, { offsetX: target.x, offsetY: target.y }, { ease: ease.outCubic })
      .call(() => this.end())
      .start();
  }

  scrollToTop(seconds?: number): void {
    this.scrollToOffset({ y: 0 }, seconds);
  }

  scrollToBottom(seconds?: number): void {
    this.scrollToOffset({ y: Infinity }, seconds);
  }

  /** Stops scrolling. A finger on the view has to be lifted before it can scroll again. */
  stopAutoScroll(): void {
    this.finger = null;
    this.dragging = false;
    this.halt();
    this.end();
  }

  override onEnable(): void {
    const { node } = this;
    node.clips = true;
    // The view may have grown while it was hidden.
    this.keepOffset();
    this.listen(node, NodeEvent.SizeChanged, this.keepOffset);
    this.listen(node, NodeEvent.TouchStart, this.onTouchStart);
    this.listen(node, NodeEvent.TouchMove, this.onTouchMove);
    this.listen(node, [NodeEvent.TouchEnd, NodeEvent.TouchCancel], this.onTouchEnd);
    this.listen(node, NodeEvent.Wheel, this.onWheel);
  }

  override onDisable(): void {
    this.stopAutoScroll();
  }

  override arrange(): void {
    if (!this.stopMotion) this.move(this.within(this.getScrollOffset()));
  }

  /** Keeps what is visible at the upper left in place when the content or the view changes its size. */
  private keepOffset(): void {
    const { content } = this;
    if (!content) return;
    const newViewCorner = corner(this.node);
    // Reading the size may lay out the content now. That calls this function, which has to end first.
    const newContentCorner = corner(content);
    const { contentCorner, viewCorner } = this;
    this.contentCorner = newContentCorner;
    this.viewCorner = newViewCorner;
    if (this.horizontal) content.x += contentCorner.x - newContentCorner.x - viewCorner.x + newViewCorner.x;
    if (this.vertical) content.y += contentCorner.y - newContentCorner.y - viewCorner.y + newViewCorner.y;
  }

  /** Returns the nearest offset within the content. In a direction in which the view doesn't scroll, it stays as it is. */
  protected within({ x, y }: Point): Point {
    const max = this.getMaxScrollOffset();
    return { x: this.horizontal ? clamp(x, max.x) : this.offsetX, y: this.vertical ? clamp(y, max.y) : this.offsetY };
  }

  private move({ x, y }: Point): void {
    const { content, offsetX, offsetY } = this;
    if (!content || (x === offsetX && y === offsetY)) return;
    content.x += offsetX - x;
    content.y += y - offsetY;
    this.node.emit(ScrollEvent.Scrolling, this);
  }

  private begin(): void {
    if (this.scrolling) return;
    this.scrolling = true;
    this.node.emit(ScrollEvent.Began, this);
  }

  private end(): void {
    if (!this.scrolling) return;
    this.scrolling = false;
    // The content may have shrunk meanwhile.
    Stage.Ins.arrange(this);
    this.node.emit(ScrollEvent.Ended, this);
  }

  private halt(): void {
    stopTweens(this);
    this.stopMotion?.();
    this.stopMotion = undefined;
    this.speed = { x: 0, y: 0 };
  }

  private onTouchStart(event: TouchEvent): void {
    if (this.isSlow) this.stopAutoScroll();
    // A touch stops a moving list and does nothing else.
    if (this.scrolling) TouchDispatcher.Ins.steal(event.id, this.node);
    if (this.finger !== null) return;
    this.finger = event.id;
    if (this.scrolling) this.drag();
  }

  private onTouchMove(event: TouchEvent): void {
    if (event.id !== this.finger || (event.holder && event.holder !== this.node)) return;
    if (!this.dragging) {
      if (!this.acceptsDrag(event)) return;
      TouchDispatcher.Ins.steal(event.id, this.node);
      this.drag();
    }
    const point = this.node.toLocal(event.point);
    const previousPoint = this.node.toLocal({ x: event.x - event.dx, y: event.y - event.dy });
    const offset = this.getScrollOffset();
    const nearest = this.within(offset);
    const dx = this.horizontal ? (previousPoint.x - point.x) * (offset.x === nearest.x ? 1 : PULL) : 0;
    const dy = this.vertical ? (point.y - previousPoint.y) * (offset.y === nearest.y ? 1 : PULL) : 0;
    this.fingerMovement.x += dx;
    this.fingerMovement.y += dy;
    const newOffset = { x: offset.x + dx, y: offset.y + dy };
    this.move(this.elastic ? newOffset : this.within(newOffset));
  }

  private onTouchEnd(event: TouchEvent): void {
    if (event.id !== this.finger) return;
    this.finger = null;
    this.dragging = false;
    if (!this.inertia) this.speed = { x: 0, y: 0 };
  }

  /** A vertical wheel also moves a horizontal list. */
  private onWheel(event: WheelEvent): void {
    const offset = this.getScrollOffset();
    const dx = event.x || (this.vertical ? 0 : event.y);
    const newOffset = this.within({ x: offset.x + dx, y: offset.y + event.y });
    if (newOffset.x === offset.x && newOffset.y === offset.y) return;
    event.isHandled = true;
    this.stopAutoScroll();
    this.begin();
    this.move(newOffset);
    this.end();
  }

  /** Whether this view follows a drag. If it can't, a scroll view around it gets the drag. */
  private acceptsDrag({ x, y, startX, startY }: TouchEvent): boolean {
    const dx = Math.abs(x - startX);
    const dy = Math.abs(y - startY);
    if (Math.max(dx, dy) < TAP_DISTANCE) return false;
    const max = this.getMaxScrollOffset();
    if (dx > dy ? this.horizontal && max.x : this.vertical && max.y) return true;
    for (let node = this.node.parent; node; node = node.parent) {
      if (node.getComponent(ScrollView)?.enabled) return false;
    }
    return true;
  }

  /** Whether the content has almost stopped. */
  private get isSlow(): boolean {
    const offset = this.getScrollOffset();
    const nearest = this.within(offset);
    const isWithin = offset.x === nearest.x && offset.y === nearest.y;
    return !!this.stopMotion && !this.dragging && isWithin && Math.hypot(this.speed.x, this.speed.y) < SPEEDS.slow;
  }

  private drag(): void {
    this.halt();
    this.dragging = true;
    this.fingerMovement = { x: 0, y: 0 };
    this.stopMotion = Stage.Ins.on(Phase.Tween, (dt) => (this.dragging ? this.updateSpeed(dt) : this.glide(dt)));
    this.begin();
  }

  private updateSpeed(dt: number): void {
    if (!dt) return;
    this.speed = { x: (this.speed.x + this.fingerMovement.x / dt) / 2, y: (this.speed.y + this.fingerMovement.y / dt) / 2 };
    this.fingerMovement = { x: 0, y: 0 };
  }

  private glide(dt: number): void {
    const offset = this.getScrollOffset();
    const nearest = this.within(offset);
    const newOffset = { x: 0, y: 0 };
    let isMoving = false;
    for (const axis of ["x", "y"] as const) {
      const overPull = offset[axis] - nearest[axis];
      newOffset[axis] = nearest[axis] + overPull * Math.exp(-DECAY.overPull * dt) + this.speed[axis] * dt;
      this.speed[axis] *= Math.exp(-(overPull ? DECAY.beyond : DECAY.within) * dt);
      isMoving ||= Math.abs(overPull) > 1 || Math.abs(this.speed[axis]) > SPEEDS.still;
    }
    this.move(this.elastic && isMoving ? newOffset : this.within(newOffset));
    if (isMoving) return;
    this.halt();
    this.end();
  }
}
