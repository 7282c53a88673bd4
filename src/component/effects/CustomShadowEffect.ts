import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { toRgba } from "@/engine/color";
import { watched } from "@/engine/Component";
import type { MaterialValue } from "@/engine/Material";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { MaterialEffect } from "@/extension/components/MaterialEffect";
import type { Pair } from "./lengths";

/** Puts a shadow behind a text or picture. */
@RefClass
export class CustomShadowEffect extends MaterialEffect {
  protected readonly paths = [ResPathUtils.getMaterialPath("shadow/custom-2d-shadow")] as const;
  protected override readonly loadErrorText = "阴影材质加载失败：";
  @watched declare color: number;
  /** Pixels to the right and up. */
  @watched declare offset: Pair;
  /** Pixels over which its edge fades. */
  @watched declare blur: number;

  constructor() {
    super();
    this.color = 0x000000;
    this.offset = [0, 0];
    this.blur = 0;
  }

  protected override parameters(): Record<string, MaterialValue> {
    return { shadowColor: toRgba(this.color), shadowOffset: this.offset, shadowBlur: this.blur };
  }
}
