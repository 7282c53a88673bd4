import { UIMgr } from "@/core/manager/UIMgr";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { ins } from "@/extension/basecore/state";
import type { BattleEntityModel } from "../component/BattleEntityModel";
import { BattleEffectPool, type SkillEffect } from "../effect/BattleEffectPool";
import { BattlePathUtils } from "../utils/BattlePathUtils";
import { BaseBattleExpressionDying, type IBattleExpressionDying } from "./BaseBattleExpressionDying";
import { BattleExpressionDyingType as Type } from "./BattleExpressionDyingType";

const random = (from: number, to: number): number => from + Math.random() * (to - from);

/** Falls, and fades where it lies. */
export class BattleExpressionDying0 extends BaseBattleExpressionDying {
  protected readonly seconds = 1.2;

  constructor(model: BattleEntityModel) {
    super(model);
    model.playAction("siwang");
  }

  protected show(ratio: number): void {
    this.model.node.opacity = 255 * Math.min(1, (1 - ratio) * 3);
  }
}

/** Flies off the screen, spinning. */
export class BattleExpressionDying1 extends BaseBattleExpressionDying {
  protected readonly seconds = 0.8;
  private readonly direction = -this.model.direction;
  private readonly distance = UIMgr.Ins.canvasSize.x * random(0.7, 1);
  private readonly height = random(180, 420);
  private readonly degrees = random(500, 900);

  protected show(ratio: number): void {
    const { body } = this.model;
    if (!body) return;
    body.setPosition(this.direction * this.distance * ratio, this.height * 4 * ratio * (1 - ratio * 0.7));
    body.angle = -this.direction * this.degrees * ratio;
    body.scale = 1 - ratio * 0.3;
  }
}

/** Trembles, then bursts and disappears. */
abstract class Bursting extends BaseBattleExpressionDying {
  protected readonly seconds = 0.9;
  protected abstract readonly effect: string;
  protected readonly sound: string = "";
  private burst: SkillEffect | undefined;

  override reset(): void {
    super.reset();
    if (this.burst) BattleEffectPool.Ins.put(this.burst);
    this.burst = undefined;
  }

  protected show(ratio: number): void {
    const { body, hitNode, node } = this.model;
    if (!body) return;
    const bursts = ratio > 0.3;
    body.x = bursts ? 0 : Math.sin(ratio * 110) * 6;
    body.opacity = bursts ? 0 : 255;
    if (!bursts || this.burst) return;
    if (this.sound && !this.model.isBackground) AudioMgr.Ins.playSound(this.sound);
    this.burst = BattleEffectPool.Ins.get(BattlePathUtils.getSpinePath(`${this.effect}/${this.effect}`));
    this.burst.setTimeScale(this.model.timeScale);
    this.burst.Root.y = hitNode?.y ?? 0;
    node.addChild(this.burst.Root);
  }
}

export class BattleExpressionDying2 extends Bursting {
  protected readonly effect = "burst_chest";
  protected override readonly sound = AudioConfig.UI_OpenBox;
}

export class BattleExpressionDying3 extends Bursting {
  protected readonly effect = "burst_crystal";
  protected override readonly sound = AudioConfig.UI_DigCrystal;
}

export class BattleExpressionDying4 extends Bursting {
  protected readonly effect = "burst_smoke";
}

/** Creates the dying expressions. */
export class BattleExpressionDyingMgr {
  static get Ins(): BattleExpressionDyingMgr {
    return ins(BattleExpressionDyingMgr);
  }

  private readonly classes: Record<Type, new (model: BattleEntityModel) => IBattleExpressionDying> = {
    [Type.Normal]: BattleExpressionDying0,
    [Type.FlyExit]: BattleExpressionDying1,
    [Type.CrystalTower]: BattleExpressionDying2,
    [Type.Crystal]: BattleExpressionDying3,
    [Type.Smoke]: BattleExpressionDying4,
  };

  getExpress(type: Type, model: BattleEntityModel): IBattleExpressionDying {
    return new this.classes[type](model);
  }
}
