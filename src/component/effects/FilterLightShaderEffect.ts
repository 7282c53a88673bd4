import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { toRgba } from "@/engine/color";
import type { MaterialValue } from "@/engine/Material";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { MaterialEffect } from "@/extension/components/MaterialEffect";

/** A band of light that passes over a picture from time to time. */
@RefClass
export class FilterLightShaderEffect extends MaterialEffect {
  static readonly Path = ResPathUtils.getShaderPath("filter-light/filter-light-mat");
  protected readonly paths = [FilterLightShaderEffect.Path] as const;
  /** Passes per second. */
  speed = 1;
  color = 0xffffff;
  /** Direction of movement, in degrees clockwise from the right. */
  angle = 30;
  /** Half the band's width, as a fraction of the picture. */
  size = 0.2;
  /** Seconds before and after each pass. */
  startDelay = 0;
  endDelay = 1;
  private time = 0;

  doStart(): void {
    this.enabled = true;
  }

  doStop(): void {
    this.enabled = false;
  }

  override onEnable(): void {
    this.time = 0;
    super.onEnable();
  }

  override update(dt: number): void {
    this.time = (this.time + dt) % (this.startDelay + 1 / this.speed + this.endDelay);
    this.changed();
  }

  protected override parameters(): Record<string, MaterialValue> {
    const place = Math.min(Math.max((this.time - this.startDelay) * this.speed, 0), 1);
    return { color: toRgba(this.color), angle: this.angle, size: this.size, place };
  }
}
