import type { TimedAction } from "@/core/behavior_tree/actions";
import { BaseBtNodeParser, BaseBtNodeVo } from "@/core/behavior_tree/BtNode";
import { angleTo, type Point } from "@/engine/geometry";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { Vec3 } from "@/extension/utils/PosUtils";
import { EEffectStatus_Battle_Enum } from "@/proxy/proto/BattleProto";
import { DirectionType } from "@/rules/battle/BattleClientDef";
import type { SkillEffect } from "../effect/BattleEffectPool";
import { BezierMotion, MotionEventTypes, ParabolicMotion } from "../effect/motions";
import { BattlePathUtils } from "../utils/BattlePathUtils";
import { BehaviorTreeUtils, ResultSideBtType as Side } from "../utils/BehaviorTreeUtils";
import type { BattleResVo } from "../vos/BattleResVo";
import { moveEntity } from "./moves";

/** Whether a bullet keeps the direction in which it's drawn, or points to its target. */
export enum BulletFaceTargetBtType { Self = 0, Target = 1 }

/** A bullet, which applies results to its targets. */
export abstract class BaseBulletBtNodeVo extends BaseBtNodeVo {
  /** Whether hits apply the results; else the bullet is only for show. */
  IsTriggerAffect = true;
  /** Number of hits. Each applies an equal part of the results. */
  Count = 1;
  TriggerInterval = 0.15;
  /** Effect whose results it applies; 0 for any. */
  AffectId = 0;
  Whom = Side.Foes;
  HitEffect = "hit";
  HitSound = "Battle_Hit";
  /** Point of impact, forwards and up from the target's feet. */
  EffectOffset: Point = { x: 0, y: 68 };
  Rotate = 0;
  HitScale = 1;
  /** Distance and height of the target's throw, in pixels. */
  HitBack = 0;
  HitFly = 0;
  /** How strongly a hit shakes the scene. Critical hits shake it more. */
  Shake = 2;

  abstract override get parser(): new () => BaseBtNodeParser;
}

/** Seconds for which a push or throw lasts. */
const THROWN = 0.35;
/** Additional shake of a critical or deadly hit, and the seconds for which it freezes the scene. */
const HEAVY = { shake: 5, hold: 0.07 };

export abstract class BaseBulletBtNodeParser<D extends BaseBulletBtNodeVo = BaseBulletBtNodeVo> extends BaseBtNodeParser<D> {
  /** Results to apply, and the first one of each target. */
  private allResults: BattleResVo[] = [];
  protected hits: BattleResVo[] = [];
  private time = 0;
  private hitTime = 0;
  private triggers = 0;
  private nextTrigger = 0;
  private thrown: TimedAction[] = [];

  override getCostTime(): number {
    return this._data.Count * this._data.TriggerInterval;
  }

  override onUpdate(dt: number): void {
    this.time += dt;
    if (this.fly(dt, this.time)) this.onUpdateHit(dt);
  }

  protected override begin(): void {
    const { Whom, AffectId, Count } = this._data;
    const { blackboard } = this;
    const results = BehaviorTreeUtils.resultsOf(this.getSkillVos(), Whom);
    this.allResults = results.filter((result) => BehaviorTreeUtils.isEffectIDEnabled(blackboard, result, AffectId));
    // Reversed, as the last one that a map gets for a target stays.
    const firstByTarget = new Map(this.allResults.toReversed().map((result) => [result.target.entityId, result]));
    this.hits = [...firstByTarget.values()];
    if (!this.hits.length) return this.finish();
    this.time = this.nextTrigger = this.hitTime = 0;
    this.triggers = Count;
    this.launch();
  }

  protected override end(): void {
    this.hits = this.allResults = [];
    this.thrown = [];
  }

  protected launch(): void {}

  /** Returns true once it has reached its targets. */
  protected fly(_dt: number, _time: number): boolean {
    return true;
  }

  protected onUpdateHit(dt: number): void {
    if (!this._data.IsTriggerAffect) return this.finish();
    this.hitTime -= dt;
    this.thrown = this.thrown.filter((motion) => !motion.advance(dt));
    if (!this.triggers) {
      if (this.hitTime < 0) this.finish();
      return;
    }
    this.nextTrigger -= dt;
    if (this.nextTrigger >= 0) return;
    this.triggers--;
    this.nextTrigger = this._data.TriggerInterval;
    this.triggerAffectHandler();
  }

  /** Applies one hit. */
  protected triggerAffectHandler(): void {
    const { blackboard } = this;
    const { Count, HitSound, Shake, HitBack, HitFly } = this._data;
    for (const hit of this.hits) this.triggerSingleHitEffect(hit, hit.cmdVo?.touchPos);
    for (const result of this.allResults) blackboard.executeRes(result, (Count - this.triggers) / Count);
    if (HitSound) blackboard.playSound(HitSound);
    if (Shake) this.shake(Shake);
    if (HitBack || HitFly) this.throwBack();
  }

  /** Shows a hit. Returns false if there is nothing to show. */
  protected triggerSingleHitEffect(hit: BattleResVo | undefined, position?: Vec3): boolean {
    const { blackboard } = this;
    const { AffectId, HitEffect, HitScale, Rotate } = this._data;
    if (!hit || !(hit.target.entityId > 0) || !hit.skill.effectId) return false;
    if (!BehaviorTreeUtils.isEffectIDEnabled(blackboard, hit, AffectId)) return false;
    const name = hit.cmdVo?.hitEffect || HitEffect;
    const direction = blackboard.getEntityFacing(hit.target.entityId);
    const look = { direction, angle: Rotate, scale: HitScale };
    if (name) blackboard.effectMgr?.add(BattlePathUtils.getSkillEffectPath(name), this.hitPlace(hit, position), look);
    return true;
  }

  protected hitPlace({ target: { entityId } }: BattleResVo, position?: Vec3): Vec3 {
    const { blackboard } = this;
    const { x, y } = this._data.EffectOffset;
    const place = { ...(position ?? blackboard.getEntityPos(entityId, { x: 0, y: 0, z: 0 }) ?? { x: 0, y: 0, z: 0 }) };
    const scale = blackboard.getEnitiyScale(entityId);
    place.x += x * scale * blackboard.getEntityFacing(entityId);
    place.y += y * scale;
    return place;
  }

  private shake(strength: number): void {
    const { blackboard } = this;
    const isLast = !this.triggers;
    const crit = 1 << EEffectStatus_Battle_Enum.Crit;
    const isHeavy = this.hits.some(({ target: { life, status } }) => (isLast && life <= 0) || (status & crit) !== 0);
    // Bosses are larger, and shake the scene more.
    const weight = blackboard.getEnitiyScale(this.hits[0]!.skill.sourceId) ** 2;
    blackboard.shakeCamera((isHeavy ? strength + HEAVY.shake : strength) * weight, 0.25);
    if (isHeavy) blackboard.hold(HEAVY.hold);
  }

  private throwBack(): void {
    const { blackboard } = this;
    const { HitBack, HitFly } = this._data;
    // The bullet lasts until its targets have landed.
    this.hitTime = THROWN;
    for (const { target: { entityId: id } } of this.hits) {
      const home = blackboard.getEntityInitPos(id, { x: 0, y: 0, z: 0 });
      if (!home) continue;
      const from = { ...home, x: home.x - HitBack * blackboard.getEntityFacing(id) };
      this.thrown.push(moveEntity(blackboard, new ParabolicMotion(id, from, home, THROWN, HitFly)));
    }
  }
}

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
    const { Effect, Duration, Height, Face, Scale, FromX, FromY, Fall, Spread } = this._data;
    const { sourceId } = hit.skill;
    const direction = blackboard.getEntityFacing(sourceId);
    const randomOffset = (): number => (Math.random() - 0.5) * Spread;
    const to = this.hitPlace(hit, hit.cmdVo?.touchPos);
    to.x += randomOffset();
    to.y += randomOffset();
    const from = { ...to, x: to.x - Fall * 0.35 * direction, y: to.y + Fall };
    if (!Fall) {
      const scale = blackboard.getEnitiyScale(sourceId);
      blackboard.getEntityPos(sourceId, from);
      from.x += FromX * scale * direction;
      from.y += FromY * scale;
    }
    const control = { x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 + Height * 2, z: 0 };
    const motion = new BezierMotion(sourceId, from, to, Duration, control);
    const path = BattlePathUtils.getSkillEffectPath(hit.cmdVo?.bulletEffect || Effect);
    const effect = blackboard.effectMgr?.add(path, from, { isLoop: true, scale: Scale, direction });
    if (!effect) return { motion, effect };
    const { Root } = effect;
    const aim = (dx: number, dy: number): void => {
      if (Face === BulletFaceTargetBtType.Target && (dx || dy)) Root.angle = (Math.atan2(dy * direction, dx * direction) * 180) / Math.PI;
    };
    aim(control.x - from.x, control.y - from.y);
    motion.addListener(MotionEventTypes.Update, (_event, [_key, { x, y }]) => {
      aim(x - Root.x, y - Root.y);
      Root.setPosition(x, y);
    });
    return { motion, effect };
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
