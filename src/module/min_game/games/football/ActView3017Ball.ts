import type { Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";

export const SPOT = -270;
export const GOAL_LINE = 40;
export const GOAL = { halfWidth: 300, height: 190 };
/** Half a ball at the goal. */
export const RADIUS = 15;
/** How much a shot rises above the straight way. */
const ARC = 130;
const SPIN = 900;
/** The part of its way on which a ball that has missed the goal is lost from sight behind it. */
const BEYOND = 0.3;

/** It flies up the pitch in a curve, and the wind takes it aside. */
@RefClass
export class ActView3017Ball extends bind(BaseComponent, { kicked: Node }) {
  /** Aside it begins at `a` and goes `b`; it rises by `c` and falls by `d`. */
  a = 0;
  b = 0;
  c = 0;
  d = 0;
  /** How far the wind takes it on its whole way. */
  wind = 0;
  targetHeight = 0;
  private _tt = 0;
  private _speed = 0;
  private _offset = 0;
  private fallen = 0;
  /** It has missed the goal, and flies on. */
  isWide = false;

  get targetPos(): Point {
    return { x: this.a + this.b, y: GOAL_LINE + this.targetHeight };
  }

  /** A point of the goal, or beside it. */
  set targetPos({ x, y }: Point) {
    this.targetHeight = y - GOAL_LINE;
    Object.assign(this, { b: x - this.a, c: this.targetHeight + ARC, d: ARC });
  }

  /** So many flights a second. */
  shoot(speed: number): void {
    this.stop();
    this._speed = speed;
  }

  stop(): void {
    this._tt = this._speed = this._offset = this.fallen = 0;
    this.isWide = false;
  }

  override onDisable(): void {
    this.stop();
  }

  fly(seconds: number): void {
    this._tt = Math.min(this._tt + seconds * this._speed, this.isWide ? 1 + BEYOND : 1);
    this._offset = this.wind * this._tt ** 2;
  }

  /** Its flight is over. */
  fall(way: number): void {
    this.fallen += way;
  }

  /** The part of its way that lies behind it. */
  realTime(): number {
    return this._tt;
  }

  /** How far the wind has taken it. */
  offset(): number {
    return this._offset;
  }

  /** Where it is after a part of its way, without the wind. */
  at(part: number): Point & { ground: number } {
    const ground = SPOT + (GOAL_LINE - SPOT) * part;
    return { x: this.a + this.b * part, y: ground + this.c * part - this.d * part ** 2, ground };
  }

  get place(): Point & { ground: number } {
    const { x, y, ground } = this.at(this._tt);
    return { x: x + this._offset, y: Math.max(ground, y - this.fallen), ground };
  }

  /** It has come between the posts. */
  isOK(): boolean {
    const { x, y } = this.place;
    return this._tt === 1 && Math.abs(x) < GOAL.halfWidth - RADIUS && y < GOAL_LINE + GOAL.height - RADIUS;
  }

  draw(): void {
    const { x, y, ground } = this.place;
    const { kicked } = this.ui;
    this.node.setPosition(x, ground);
    this.node.scale = 1 - 0.45 * this._tt;
    this.node.opacity = 255 * Math.min(1, 1 - (this._tt - 1) / BEYOND);
    kicked.y = (y - ground) / this.node.scale + 20;
    kicked.angle = -SPIN * this._tt;
  }
}
