import type { Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";

export const SPOT_Y = -270;
export const GOAL_LINE = 40;
export const GOAL = { halfWidth: 300, height: 190 };
/** Radius at the goal, in pixels. */
export const RADIUS = 15;
/** How much a shot rises above the straight way. */
const ARC = 130;
const SPIN = 900;
/** Extra share of the flight in which a missed ball fades out behind the goal. */
const FADE_SHARE = 0.3;

/** A ball that flies up the pitch in a curve, and drifts with the wind. */
@RefClass
export class ActView3017Ball extends bind(BaseComponent, { kicked: Node, effect: GameSpine }) {
  /** Curve of the flight over its share t: x = a + b·t, height = c·t - d·t². */
  a = 0;
  b = 0;
  c = 0;
  d = 0;
  /** Wind drift over the whole flight, in pixels. */
  wind = 0;
  targetHeight = 0;
  /** Completed share of the flight. */
  private _tt = 0;
  private _speed = 0;
  private _offset = 0;
  /** Distance that it has dropped since its flight, in pixels. */
  private drop = 0;
  /** It has missed the goal, and flies on. */
  isWide = false;

  get targetPos(): Point {
    return { x: this.a + this.b, y: GOAL_LINE + this.targetHeight };
  }

  /** Aims at a point in the goal or beside it. */
  set targetPos({ x, y }: Point) {
    this.targetHeight = y - GOAL_LINE;
    this.b = x - this.a;
    this.c = this.targetHeight + ARC;
    this.d = ARC;
  }

  /** `speed` is the share of the flight per second. */
  shoot(speed: number): void {
    this.stop();
    this._speed = speed;
  }

  stop(): void {
    this._tt = this._speed = this._offset = this.drop = 0;
    this.isWide = false;
  }

  override onDisable(): void {
    this.stop();
  }

  fly(seconds: number): void {
    this._tt = Math.min(this._tt + seconds * this._speed, this.isWide ? 1 + FADE_SHARE : 1);
    this._offset = this.wind * this._tt ** 2;
  }

  /** Drops the ball after its flight. */
  fall(distance: number): void {
    this.drop += distance;
  }

  realTime(): number {
    return this._tt;
  }

  /** Drift caused by the wind, in pixels. */
  offset(): number {
    return this._offset;
  }

  /** Position after a share of the flight, without the wind. */
  at(share: number): Point & { ground: number } {
    const ground = SPOT_Y + (GOAL_LINE - SPOT_Y) * share;
    return { x: this.a + this.b * share, y: ground + this.c * share - this.d * share ** 2, ground };
  }

  get place(): Point & { ground: number } {
    const { x, y, ground } = this.at(this._tt);
    return { x: x + this._offset, y: Math.max(ground, y - this.drop), ground };
  }

  /** Whether it's a goal. */
  isOK(): boolean {
    const { x, y } = this.place;
    return this._tt === 1 && Math.abs(x) < GOAL.halfWidth - RADIUS && y < GOAL_LINE + GOAL.height - RADIUS;
  }

  /** Celebrates a goal. */
  sparkle(): void {
    this.ui.effect.restart("ui_daoda");
  }

  draw(): void {
    const { x, y, ground } = this.place;
    const { kicked } = this.ui;
    this.node.setPosition(x, ground);
    this.node.scale = 1 - 0.45 * this._tt;
    this.node.opacity = 255 * Math.min(1, 1 - (this._tt - 1) / FADE_SHARE);
    kicked.y = (y - ground) / this.node.scale + 20;
    kicked.angle = -SPIN * this._tt;
  }
}
