import { angleTo } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { Vec3 } from "@/extension/utils/PosUtils";
import { DirectionType } from "@/rules/battle/BattleClientDef";
import type { SkillEffect } from "../effect/BattleEffectPool";
import { BezierMotion, MotionEventTypes } from "../effect/motions";
import { BattlePathUtils } from "../utils/BattlePathUtils";
import type { BattleResVo } from "../vos/BattleResVo";
import { BaseBulletBtNodeParser, BaseBulletBtNodeVo } from "./BaseBullet";

/** Whether a bullet keeps the direction in which it's drawn, or points to its target. */
export enum BulletFaceTargetBtType { Self = 0, Target = 1 }

/** Hits at once. */
@RefClass
export class BulletImmediatelyBtNodeVo extends BaseBulletBtNodeVo {
  get parser() {
    return BulletImmediatelyBtNodeParser;
  }
}
class BulletImmediatelyBtNodeParser extends BaseBulletBtNodeParser {}

/** Flies from the caster to each target. With several hits, a bullet is fired for each. */
@RefClass
export class BulletLinearBtNodeVo extends BaseBulletBtNodeVo {
  Effect = "";
  Duration = 0.3;
  /** Height of the flight's arc, in pixels. */
  Height = 0;
  Face = BulletFaceTargetBtType.Target;
  Scale = 1;
  /** Start, forwards and up from the caster's feet. */
  FromX = 40;
  FromY = 70;
  /** If set, it starts this high above its target instead. */
  Fall = 0;
  /** Random deviation at the target, in pixels. */
  Spread = 0;

  get parser() {
    return BulletLinearBtNodeParser;
  }
}

/** How far back a falling bullet starts, for each pixel of its height. */
const FALL_SLANT = 0.35;

interface Flight {
  motion: BezierMotion;
  effect: SkillEffect | undefined;
}

class BulletLinearBtNodeParser extends BaseBulletBtNodeParser<BulletLinearBtNodeVo> {
  private launched = 0;
  private flights: Flight[] = [];

  override getCostTime(): number {
    return this._data.Duration + super.getCostTime();
  }

  protected override launch(): void {
    this.launched = 0;
  }

  protected override fly(dt: number, time: number): boolean {
    const { Count, TriggerInterval, Duration } = this._data;
    this.flights = this.flights.filter((flight) => {
      const isOver = flight.motion.advance(dt);
      if (isOver) this.blackboard.effectMgr?.remove(flight.effect);
      return !isOver;
    });
    while (this.launched < Count && time >= this.launched * TriggerInterval) {
      for (const hit of this.hits) this.flights.push(this.shoot(hit));
      this.launched++;
    }
    return time >= Duration;
  }

  protected override end(): void {
    super.end();
    for (const { effect } of this.flights) this.blackboard.effectMgr?.remove(effect);
    this.flights = [];
  }

  private shoot(hit: BattleResVo): Flight {
    const { blackboard } = this;
    const { Effect, Duration, Height, Scale } = this._data;
    const { sourceId } = hit.skill;
    const direction = blackboard.getEntityFacing(sourceId);
    const to = this.deviate(this.hitPlace(hit, hit.cmdVo?.touchPos));
    const from = this.startOf(sourceId, to);
    const control = { x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 + Height * 2, z: 0 };
    const motion = new BezierMotion(sourceId, from, to, Duration, control);
    const path = BattlePathUtils.getSkillEffectPath(hit.cmdVo?.bulletEffect || Effect);
    const effect = blackboard.effectMgr?.add(path, from, { isLoop: true, scale: Scale, direction });
    if (!effect) return { motion, effect };
    const { Root } = effect;
    this.aim(Root, control.x - from.x, control.y - from.y, direction);
    motion.addListener(MotionEventTypes.Update, (_event, [_key, { x, y }]) => {
      this.aim(Root, x - Root.x, y - Root.y, direction);
      Root.setPosition(x, y);
    });
    return { motion, effect };
  }

  private deviate({ x, y, z }: Vec3): Vec3 {
    const randomOffset = (): number => (Math.random() - 0.5) * this._data.Spread;
    return { x: x + randomOffset(), y: y + randomOffset(), z };
  }

  private startOf(sourceId: number, target: Vec3): Vec3 {
    const { blackboard } = this;
    const { FromX, FromY, Fall } = this._data;
    const direction = blackboard.getEntityFacing(sourceId);
    if (Fall) return { ...target, x: target.x - Fall * FALL_SLANT * direction, y: target.y + Fall };
    const scale = blackboard.getEnitiyScale(sourceId);
    const start = { ...target };
    blackboard.getEntityPos(sourceId, start);
    start.x += FromX * scale * direction;
    start.y += FromY * scale;
    return start;
  }

  /** Turns a bullet to where it moves, if it points to its target. */
  private aim(bullet: Node, dx: number, dy: number, direction: number): void {
    const isAiming = this._data.Face === BulletFaceTargetBtType.Target && (dx || dy);
    if (isAiming) bullet.angle = (Math.atan2(dy * direction, dx * direction) * 180) / Math.PI;
  }
}

/** A ray from the caster to each target. */
@RefClass
export class BulletAimTargetBtNodeVo extends BaseBulletBtNodeVo {
  Effect = "";
  /** Seconds for which it's visible before it hits. */
  Duration = 0.2;
  /** Length of the effect's picture in pixels, before it's stretched. */
  Length = 200;
  FromX = 40;
  FromY = 70;

  get parser() {
    return BulletAimTargetBtNodeParser;
  }
}
class BulletAimTargetBtNodeParser extends BaseBulletBtNodeParser<BulletAimTargetBtNodeVo> {
  private rays: (SkillEffect | undefined)[] = [];

  protected override launch(): void {
    const { blackboard } = this;
    const { Effect, Length, FromX, FromY } = this._data;
    this.rays = this.hits.map((hit) => {
      const { sourceId } = hit.skill;
      const direction = blackboard.getEntityFacing(sourceId);
      const from = blackboard.getEntityPos(sourceId, { x: 0, y: 0, z: 0 }) ?? { x: 0, y: 0, z: 0 };
      from.x += FromX * direction;
      from.y += FromY;
      const to = this.hitPlace(hit);
      const effect = blackboard.effectMgr?.add(BattlePathUtils.getSkillEffectPath(Effect), from, { isLoop: true });
      if (effect) {
        effect.flipY = direction === DirectionType.Back;
        effect.Root.angle = angleTo(from, to);
        effect.Root.scaleX = Math.hypot(to.x - from.x, to.y - from.y) / Length;
      }
      return effect;
    });
  }

  protected override fly(_dt: number, time: number): boolean {
    return time >= this._data.Duration;
  }

  protected override end(): void {
    super.end();
    for (const ray of this.rays) this.blackboard.effectMgr?.remove(ray);
    this.rays = [];
  }
}
