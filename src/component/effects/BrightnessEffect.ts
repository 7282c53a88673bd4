import { ResPathUtils } from "@/core/utils/ResPathUtils";
import type { MaterialValue } from "@/engine/Material";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { MaterialEffect } from "@/extension/components/MaterialEffect";

/** Brightens its node, for flashes. */
@RefClass
export class BrightnessEffect extends MaterialEffect {
  protected readonly paths = [ResPathUtils.getMaterialPath("color-offset")] as const;
  private factor = 0;

  /** Value added to the colours, from 0 to 1. At 0 the effect is off. */
  get brightness(): number {
    return this.factor;
  }

  set brightness(factor: number) {
    this.factor = factor;
    if (!this.node) return;
    const shouldBeOn = factor > 0;
    if (shouldBeOn === this.isOn) this.changed();
    else this.apply();
  }

  protected override canApply(): boolean {
    return this.factor > 0;
  }

  protected override parameters(): Record<string, MaterialValue> {
    return { colorFactor: this.factor };
  }
}
