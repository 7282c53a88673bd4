import type { Node } from "@/engine/Node";
import type { Point } from "@/engine/geometry";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { EffectLayerBtType } from "./BaseEffect";
import { BattleEffectPool, type SkillEffect } from "./BattleEffectPool";

/** Fields to set on an effect; the others keep their defaults. */
export type EffectLook = Partial<Pick<SkillEffect, "layer" | "isLoop" | "scale" | "direction" | "configSpeedRate">> & {
  /** Degrees counter-clockwise, for a caster who faces right. */
  angle?: number;
};

/** The effects that a scene shows. */
@RefClass
export class EffectManager extends BaseComponent {
  bgLayer: Node | null = null;
  objsLayer: Node | null = null;
  effectLayer: Node | null = null;
  msgLayer: Node | null = null;
  /** While the scene is hidden, no effects are created. */
  isBackground = false;
  private readonly effects = new Map<number, SkillEffect>();
  private speed = 1;

  get timeScale(): number {
    return this.speed;
  }

  set timeScale(scale: number) {
    this.speed = scale;
    for (const effect of this.effects.values()) effect.setTimeScale(scale);
  }

  /** Shows an effect until it ends or is removed. */
  add<T extends SkillEffect = SkillEffect>(path: string, { x, y }: Point, look: EffectLook = {}, type?: new () => T): T | undefined {
    const layer = this.layerOf(look.layer ?? EffectLayerBtType.Effect);
    if (this.isBackground || !layer) return undefined;
    const effect = BattleEffectPool.Ins.get(path, type);
    const { angle = 0, ...fields } = look;
    Object.assign(effect, fields);
    effect.setTimeScale(this.speed);
    effect.Root.setPosition(x, y);
    effect.Root.angle = angle * effect.direction;
    // Among the entities, lower effects are drawn in front.
    if (effect.layer === EffectLayerBtType.Objects) effect.Root.zIndex = -Math.round(y);
    layer.addChild(effect.Root);
    this.effects.set(effect.id, effect);
    return effect;
  }

  remove(effect: SkillEffect | undefined): void {
    if (effect && this.effects.delete(effect.id)) BattleEffectPool.Ins.put(effect);
  }

  clear(which: (effect: SkillEffect) => boolean = () => true): void {
    for (const effect of this.effects.values()) if (which(effect)) this.remove(effect);
  }

  override update(dt: number): void {
    for (const effect of this.effects.values()) {
      if (effect.isLoop) continue;
      effect.lifeTime -= dt * this.speed;
      if (effect.lifeTime <= 0) this.remove(effect);
    }
  }

  override onDestroy(): void {
    this.clear();
  }

  play(): void {
    for (const effect of this.effects.values()) effect.play();
  }

  pause(): void {
    for (const effect of this.effects.values()) effect.pause();
  }

  setEffectPos(id: number, { x, y }: Point): void {
    this.effects.get(id)?.Root.setPosition(x, y);
  }

  setEffectAngle(id: number, angle: number): void {
    const effect = this.effects.get(id);
    if (effect) effect.Root.angle = angle;
  }

  getEffectPos(id: number): Point | undefined {
    const effect = this.effects.get(id);
    return effect && { x: effect.Root.x, y: effect.Root.y };
  }

  private layerOf(layer: EffectLayerBtType): Node | null {
    return [this.bgLayer, this.objsLayer, this.effectLayer, this.msgLayer][layer]!;
  }
}
