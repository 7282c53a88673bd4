import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { watched } from "@/engine/Component";
import type { MaterialValue } from "@/engine/Material";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { MaterialEffect } from "@/extension/components/MaterialEffect";

/** Shows a picture out of focus. */
@RefClass
export class BlurEffect extends MaterialEffect {
  protected readonly paths = [ResPathUtils.getMaterialPath("blur")] as const;
  /** In the picture's pixels. */
  @watched declare radius: number;

  constructor() {
    super();
    this.radius = 12;
  }

  protected override parameters(): Record<string, MaterialValue> {
    return { blurRadius: this.radius };
  }
}
