import type { TimedAction } from "@/core/behavior_tree/actions";
import { BaseBtNodeParser, BaseBtNodeVo } from "@/core/behavior_tree/BtNode";
import type { Point } from "@/engine/geometry";
import type { Vec3 } from "@/extension/utils/PosUtils";
import { EEffectStatus_Battle_Enum } from "@/proxy/proto/BattleProto";
import { ParabolicMotion } from "../effect/motions";
import { BattlePathUtils } from "../utils/BattlePathUtils";
import { BehaviorTreeUtils, ResultSideBtType as Side } from "../utils/BehaviorTreeUtils";
import type { BattleResVo } from "../vos/BattleResVo";
import { moveEntity } from "./moves";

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

/** Seconds from a hit until a target that it has thrown lands. */
const THROWN = 0.35;
const SHAKE_SECONDS = 0.25;
/** Additional shake of a critical or deadly hit, and the seconds for which it freezes the scene. */
const HEAVY = { shake: 5, hold: 0.07 };

/** Flies to its targets, then hits them several times. How it flies is up to the kind of bullet. */
export abstract class BaseBulletBtNodeParser<D extends BaseBulletBtNodeVo = BaseBulletBtNodeVo> extends BaseBtNodeParser<D> {
  /** Results to apply, and the first one of each target. */
  private allResults: BattleResVo[] = [];
  protected hits: BattleResVo[] = [];
  private time = 0;
  private hitsLeft = 0;
  private secondsToHit = 0;
  /** The motions of thrown targets, and the seconds until the last one lands. */
  private thrown: TimedAction[] = [];
  private secondsToLand = 0;

  override getCostTime(): number {
    return this._data.Count * this._data.TriggerInterval;
  }

  protected override begin(): void {
    const { Whom, AffectId, Count } = this._data;
    const { blackboard } = this;
    const results = BehaviorTreeUtils.resultsOf(this.getSkillVos(), Whom);
    this.allResults = results.filter((result) => BehaviorTreeUtils.isEffectIDEnabled(blackboard, result, AffectId));
    // Reversed, as the last one that a map gets for a target stays.
    const firstByTarget = new Map([...this.allResults].reverse().map((result) => [result.target.entityId, result]));
    this.hits = [...firstByTarget.values()];
    if (!this.hits.length) return this.finish();
    this.time = this.secondsToHit = this.secondsToLand = 0;
    this.hitsLeft = Count;
    this.launch();
  }

  override onUpdate(dt: number): void {
    this.time += dt;
    if (this.fly(dt, this.time)) this.onUpdateHit(dt);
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

  /** Hits after each interval, then waits until thrown targets have landed. */
  protected onUpdateHit(dt: number): void {
    if (!this._data.IsTriggerAffect) return this.finish();
    this.thrown = this.thrown.filter((motion) => !motion.advance(dt));
    this.secondsToLand -= dt;
    if (!this.hitsLeft) {
      if (this.secondsToLand < 0) this.finish();
      return;
    }
    this.secondsToHit -= dt;
    if (this.secondsToHit >= 0) return;
    this.hitsLeft--;
    this.secondsToHit = this._data.TriggerInterval;
    this.triggerAffectHandler();
  }

  /** Applies one hit. */
  protected triggerAffectHandler(): void {
    const { blackboard } = this;
    const { Count, HitSound, Shake, HitBack, HitFly } = this._data;
    for (const hit of this.hits) this.triggerSingleHitEffect(hit, hit.cmdVo?.touchPos);
    for (const result of this.allResults) blackboard.executeRes(result, (Count - this.hitsLeft) / Count);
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
    const isLast = !this.hitsLeft;
    const crit = 1 << EEffectStatus_Battle_Enum.Crit;
    const isHeavy = this.hits.some(({ target: { life, status } }) => (isLast && life <= 0) || (status & crit) !== 0);
    // Bosses are larger, and shake the scene more.
    const weight = blackboard.getEnitiyScale(this.hits[0]!.skill.sourceId) ** 2;
    blackboard.shakeCamera((isHeavy ? strength + HEAVY.shake : strength) * weight, SHAKE_SECONDS);
    if (isHeavy) blackboard.hold(HEAVY.hold);
  }

  private throwBack(): void {
    const { blackboard } = this;
    const { HitBack, HitFly } = this._data;
    this.secondsToLand = THROWN;
    for (const { target: { entityId: id } } of this.hits) {
      const home = blackboard.getEntityInitPos(id, { x: 0, y: 0, z: 0 });
      if (!home) continue;
      const from = { ...home, x: home.x - HitBack * blackboard.getEntityFacing(id) };
      this.thrown.push(moveEntity(blackboard, new ParabolicMotion(id, from, home, THROWN, HitFly)));
    }
  }
}
