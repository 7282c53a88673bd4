import { ResPathUtils } from "@/core/utils/ResPathUtils";
import type { MaterialValue } from "@/engine/Material";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { MaterialEffect } from "@/extension/components/MaterialEffect";

/** Scrolls its node's picture sideways in a loop. */
@RefClass
export class UvOffsetEffect extends MaterialEffect {
  protected readonly paths = [ResPathUtils.getMaterialPath("uv_offset")] as const;
  protected override readonly loadErrorText = "uv偏移材质加载失败：";
  /** Pixels a second, to the right. */
  speed = 0;
  private valid = true;
  private offset = 0;

  /** While false, the effect is off. */
  get isValidity(): boolean {
    return this.valid;
  }

  set isValidity(value: boolean) {
    this.valid = value;
    this.apply();
  }

  override update(dt: number): void {
    if (!this.speed) return;
    this.offset = (this.offset - (this.speed * dt) / this.node.width) % 1;
    this.changed();
  }

  protected override canApply(): boolean {
    return this.valid;
  }

  protected override parameters(): Record<string, MaterialValue> {
    return { uvOffset: [this.offset, 0] };
  }
}
