import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { watched } from "@/engine/Component";
import type { MaterialValue } from "@/engine/Material";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { MaterialEffect } from "@/extension/components/MaterialEffect";

/** Makes the light parts of a frame glow. */
@RefClass
export class HeroQualityRectEffect extends MaterialEffect {
  protected readonly paths = [ResPathUtils.getMaterialPath("quality_rect/hero_quality_rect")] as const;
  /** Only parts brighter than this glow, from 0 to 1. */
  @watched declare thresholdColor: number;
  /** From -1 to 5; 0 for no change. */
  @watched declare brightness: number;

  constructor() {
    super();
    this.thresholdColor = 0.2;
    this.brightness = 0;
  }

  protected override parameters(): Record<string, MaterialValue> {
    return { threshold_color: this.thresholdColor, brightness: this.brightness };
  }
}
