import { ResPathUtils } from "@/core/utils/ResPathUtils";
import type { MaterialValue } from "@/engine/Material";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { MaterialEffect } from "@/extension/components/MaterialEffect";

/** Lets its node pulse between brighter and darker. */
@RefClass
export class ColorOffsetEffect extends MaterialEffect {
  protected readonly paths = [ResPathUtils.getMaterialPath("color-offset")] as const;
  protected override readonly loadErrorText = "颜色偏移材质加载失败：";
  /** Value added to the colours at the brightest, from 0 to 1. */
  maxFactor = 0.5;
  /** Seconds from the darkest to the brightest. */
  cycleTime = 1;
  private lowest = -0.5;
  private factor = 0;
  private direction = 1;

  /** Value added to the colours at the darkest, -1 or more. */
  get minFactor(): number {
    return this.lowest;
  }

  set minFactor(value: number) {
    this.lowest = Math.max(value, -1);
  }

  override onEnable(): void {
    this.factor = 0;
    this.direction = 1;
    super.onEnable();
  }

  override update(dt: number): void {
    if (!this.isOn) return;
    this.factor += (dt * this.direction * (this.maxFactor - this.minFactor)) / this.cycleTime;
    if (this.factor >= this.maxFactor) this.direction = -1;
    else if (this.factor <= this.minFactor) this.direction = 1;
    this.changed();
  }

  protected override parameters(): Record<string, MaterialValue> {
    return { colorFactor: this.factor };
  }
}
