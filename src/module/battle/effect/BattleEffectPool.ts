import { TimerManager } from "@/core/manager/TimerManager";
import { ins } from "@/extension/basecore/state";
import { BaseProfiler } from "@/extension/profiler/BaseProfiler";
import { BaseEffect } from "./BaseEffect";

/** An effect from the pool. */
export class SkillEffect extends BaseEffect {}

interface Idle {
  effect: SkillEffect;
  since: number;
}

/** Keeps unused effects by path, for reuse. */
export class BattleEffectPool extends BaseProfiler {
  /** Seconds after which an idle effect is dropped. */
  static readonly EFFECT_EXCEED_TIME = 60;

  static get Ins(): BattleEffectPool {
    return ins(BattleEffectPool);
  }

  /** By path, oldest first. */
  private readonly idle = new Map<string, Idle[]>();
  private lastSweep = 0;

  get size(): number {
    return [...this.idle.values()].reduce((sum, { length }) => sum + length, 0);
  }

  get<T extends SkillEffect = SkillEffect>(path: string, type: new () => T = SkillEffect as new () => T): T {
    const effect = (this.idle.get(path)?.pop()?.effect as T | undefined) ?? new type();
    effect.impl();
    effect.init(path);
    return effect;
  }

  put(effect: SkillEffect): void {
    const path = effect.resPath || effect.pathWillLoad;
    effect.leaveScene();
    if (!path || !effect.Root.isValid) return;
    const now = TimerManager.Ins.getServerTime();
    const list = this.idle.get(path) ?? [];
    if (!list.some((idle) => idle.effect === effect)) list.push({ effect, since: now });
    this.idle.set(path, list);
    if (now > this.lastSweep) this.sweep(now - BattleEffectPool.EFFECT_EXCEED_TIME);
    this.lastSweep = now;
  }

  customClear(): void {
    this.sweep(Infinity);
  }

  override freeMemory(): number {
    const { size } = this;
    this.customClear();
    return size;
  }

  dispose(): void {
    this.customClear();
  }

  /** Destroys effects that were put back before that time. */
  private sweep(before: number): void {
    for (const [path, list] of this.idle) {
      while (list.length && list[0]!.since < before) {
        const { effect } = list.shift()!;
        effect.destory();
        effect.Root.destroy();
      }
      if (!list.length) this.idle.delete(path);
    }
  }
}
