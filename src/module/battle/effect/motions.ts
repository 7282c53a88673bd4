import type { TimedAction } from "@/core/behavior_tree/actions";
import { type Ease, ease } from "@/engine/ease";
import { Listener } from "@/extension/eventListener/Listener";
import { PosUtils, type Vec3 } from "@/extension/utils/PosUtils";

export enum MotionEventTypes {
  /** Carries the key and the position. The position is reused, so handlers copy it. */
  Update = 0,
  Complete = 1,
}

/** A motion from one place to another. `key` tells listeners what moves. */
export interface IMotion extends TimedAction {
  readonly key: unknown;
}

export abstract class BaseMotion extends Listener implements IMotion {
  private readonly from: Vec3;
  private readonly to: Vec3;
  private time = 0;

  constructor(readonly key: unknown, from: Vec3, to: Vec3, protected readonly seconds: number) {
    super();
    this.from = { ...from };
    this.to = { ...to };
  }

  advance(dt: number): boolean {
    this.time += dt;
    const ratio = this.seconds > 0 ? Math.min(this.time / this.seconds, 1) : 1;
    const pos = PosUtils.Ins.impl();
    this.place(ratio, this.from, this.to, pos);
    this.dispatchEvent(MotionEventTypes.Update, this.key, pos);
    PosUtils.Ins.recover(pos);
    if (ratio === 1) this.dispatchEvent(MotionEventTypes.Complete, this.key);
    return ratio === 1;
  }

  /** Writes the position at `ratio` into `out`. */
  protected abstract place(ratio: number, from: Vec3, to: Vec3, out: Vec3): void;
}

function mix(ratio: number, from: Vec3, to: Vec3, out: Vec3): void {
  out.x = from.x + (to.x - from.x) * ratio;
  out.y = from.y + (to.y - from.y) * ratio;
  out.z = from.z + (to.z - from.z) * ratio;
}

export class UniformlinearMotion extends BaseMotion {
  /** `speed`: pixels per second. */
  constructor(key: unknown, from: Vec3, to: Vec3, speed: number) {
    super(key, from, to, Math.hypot(to.x - from.x, to.y - from.y) / speed);
  }

  protected place(ratio: number, from: Vec3, to: Vec3, out: Vec3): void {
    mix(ratio, from, to, out);
  }
}

export class TweenMotion extends BaseMotion {
  constructor(key: unknown, from: Vec3, to: Vec3, seconds: number, private readonly curve: Ease = ease.inOutQuad) {
    super(key, from, to, seconds);
  }

  protected place(ratio: number, from: Vec3, to: Vec3, out: Vec3): void {
    mix(this.curve(ratio), from, to, out);
  }
}

/** Follows a quadratic curve with one control point. */
export class BezierMotion extends BaseMotion {
  constructor(
    key: unknown, from: Vec3, to: Vec3, seconds: number,
    private readonly control: Vec3,
    private readonly curve: Ease = ease.linear,
  ) {
    super(key, from, to, seconds);
  }

  protected place(ratio: number, from: Vec3, to: Vec3, out: Vec3): void {
    const t = this.curve(ratio);
    const fromShare = (1 - t) ** 2;
    const controlShare = 2 * t * (1 - t);
    const toShare = t ** 2;
    out.x = fromShare * from.x + controlShare * this.control.x + toShare * to.x;
    out.y = fromShare * from.y + controlShare * this.control.y + toShare * to.y;
  }
}

/** Follows the path of something thrown. z is the height above the ground. */
export class ParabolicMotion extends BaseMotion {
  constructor(key: unknown, from: Vec3, to: Vec3, seconds: number, private readonly height: number) {
    super(key, from, to, seconds);
  }

  protected place(ratio: number, from: Vec3, to: Vec3, out: Vec3): void {
    mix(ratio, from, to, out);
    out.z += this.height * 4 * ratio * (1 - ratio);
  }
}
