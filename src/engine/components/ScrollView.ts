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
/** In pixels per second: below `still` the content stops, below `slow` a touch also presses what it hits. */
const SPEEDS = { still: 20, slow: 150 };

/** Puts a value between 0 and a maximum. */
const clamp = (value: number, max: number): number => Math.min(Math.max(value, 0), max);

/**
 * Shows a part of its content, its first child, which fingers and code can move. An offset tells how far the view has moved right and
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

  /** Where the content stood at offset 0 when it was last placed. */
  #start: Point | undefined;
  private scrolling = false;
  /** The finger on the view. Others are ignored. */
  private finger: number | null = null;
  /** How far the finger has moved the view since the last frame. */
  private fingerMovement: Point = { x: 0, y: 0 };
  /** Pixels per second. */
  private speed: Point = { x: 0, y: 0 };
  /** Set while a finger or its speed moves the content. Ends the step that does so in each frame. */
  private stopMotion: (() => void) | undefined;

  get content(): Node | null {
    return this.node.children[0] ?? null;
  }

  /** Setting an offset stops at the content's ends, which can come nearer while the view scrolls. */
  get offsetX(): number {
    return this.getScrollOffset().x;
  }

  set offsetX(x: number) {
    this.move(this.within({ x, y: this.offsetY }));
  }

  get offsetY(): number {
    return this.getScrollOffset().y;
  }

  set offsetY(y: number) {
    this.move(this.within({ x: this.offsetX, y }));
  }

  getScrollOffset(): Point {
    const { content } = this;
    if (!content) return { x: 0, y: 0 };
    const start = this.startOf(content);
    return { x: start.x - content.x, y: content.y - start.y };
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
    this.beginScrolling();
    tween<ScrollView>(this)
      .to(seconds, { offsetX: target.x, offsetY: target.y }, { ease: ease.outCubic })
      .call(() => this.stopAutoScroll())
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
    stopTweens(this);
    this.stopMotion?.();
    this.stopMotion = undefined;
    if (!this.scrolling) return;
    this.scrolling = false;
    // The content may have shrunk meanwhile.
    Stage.Ins.arrange(this);
    this.node.emit(ScrollEvent.Ended, this);
  }

  override onLoad(): void {
    this.content?.on(NodeEvent.SizeChanged, this.keepOffset, this);
    this.keepOffset();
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

  /** Returns where the content stands at offset 0: with its upper left corner in that of the view. */
  private startOf(content: Node): Point {
    // Read first, as the content's size may depend on it.
    const view = this.node.rect;
    const { rect } = content;
    return { x: view.x - rect.x, y: view.y + view.height - rect.y - rect.height };
  }

  /** Keeps what is visible at the upper left in place when the content or the view changes its size. At first that is the start. */
  private keepOffset(): void {
    const { content } = this;
    if (!content) return;
    // Reading the size may lay out the content now. That calls this function, which has to end first.
    const newStart = this.startOf(content);
    const { x, y } = this.#start ?? content;
    this.#start = newStart;
    if (this.horizontal) content.x += newStart.x - x;
    if (this.vertical) content.y += newStart.y - y;
  }

  /** Returns the nearest offset within the content. In a direction in which the view doesn't scroll, it stays as it is. */
  protected within({ x, y }: Point): Point {
    const max = this.getMaxScrollOffset();
    return { x: this.horizontal ? clamp(x, max.x) : this.offsetX, y: this.vertical ? clamp(y, max.y) : this.offsetY };
  }

  private move({ x, y }: Point): void {
    const { content, offsetX, offsetY } = this;
    if (!content || (x === offsetX && y === offsetY)) return;
    this.#start = this.startOf(content);
    if (this.horizontal) content.x = this.#start.x - x;
    if (this.vertical) content.y = this.#start.y + y;
    this.node.emit(ScrollEvent.Scrolling, this);
  }

  private beginScrolling(): void {
    if (this.scrolling) return;
    this.scrolling = true;
    this.node.emit(ScrollEvent.Began, this);
  }

  private onTouchStart(event: TouchEvent): void {
    if (this.isNearlyStill()) this.stopAutoScroll();
    // A touch stops a moving list and does nothing else.
    if (this.scrolling) TouchDispatcher.Ins.steal(event.id, this.node);
    if (this.finger !== null) return;
    this.finger = event.id;
    if (this.scrolling) this.beginDrag();
  }

  private onTouchMove(event: TouchEvent): void {
    if (event.id !== this.finger || (event.holder && event.holder !== this.node)) return;
    if (!this.stopMotion) {
      if (!this.acceptsDrag(event)) return;
      TouchDispatcher.Ins.steal(event.id, this.node);
      this.beginDrag();
    }
    this.follow(event);
  }

  private onTouchEnd(event: TouchEvent): void {
    if (event.id !== this.finger) return;
    this.finger = null;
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
    this.beginScrolling();
    this.move(newOffset);
    this.stopAutoScroll();
  }

  /** Whether the content glides, but so slowly that a touch is meant for what it hits. */
  private isNearlyStill(): boolean {
    if (!this.stopMotion || this.finger !== null || Math.hypot(this.speed.x, this.speed.y) >= SPEEDS.slow) return false;
    const offset = this.getScrollOffset();
    const nearest = this.within(offset);
    return offset.x === nearest.x && offset.y === nearest.y;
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

  private beginDrag(): void {
    stopTweens(this);
    this.speed = { x: 0, y: 0 };
    this.fingerMovement = { x: 0, y: 0 };
    this.stopMotion ??= Stage.Ins.on(Phase.Tween, (dt) => (this.finger === null ? this.glide(dt) : this.updateSpeed(dt)));
    this.beginScrolling();
  }

  /** Moves the content with the finger, and less than that beyond its ends. */
  private follow(event: TouchEvent): void {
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

  /** Measures the speed at which the finger will leave the content, as the mean of the last frames. */
  private updateSpeed(dt: number): void {
    if (!dt) return;
    this.speed = { x: (this.speed.x + this.fingerMovement.x / dt) / 2, y: (this.speed.y + this.fingerMovement.y / dt) / 2 };
    this.fingerMovement = { x: 0, y: 0 };
  }

  /** Slows the content down, and brings it back from beyond its ends. */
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
    if (!isMoving) this.stopAutoScroll();
  }
}
