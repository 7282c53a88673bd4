import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { toRgba } from "@/engine/color";
import { watched } from "@/engine/Component";
import { Label } from "@/engine/components/Label";
import type { MaterialValue } from "@/engine/Material";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { MaterialEffect } from "@/extension/components/MaterialEffect";

export enum LabelColorGradualEffectFillType {
  TopToBottom,
  LeftToRight,
}

/** Fills a text with a colour gradient. The node keeps its own colour for when the effect is off. */
@RefClass
export class LabelColorGradualEffect extends MaterialEffect {
  protected readonly paths = [ResPathUtils.getMaterialPath("gradual/label-color-gradual")] as const;
  protected override readonly loadErrorText = "渐变材质加载失败：";
  @watched declare beginColor: number;
  @watched declare endColor: number;
  @watched declare fillType: LabelColorGradualEffectFillType;

  constructor() {
    super();
    this.beginColor = 0x000000;
    this.endColor = 0xffffff;
    this.fillType = LabelColorGradualEffectFillType.TopToBottom;
  }

  /** Applies a changed outline colour. */
  refreshOutLineState(): void {
    this.changed();
  }

  forceUpdateMaterialState(): void {
    this.apply();
  }

  protected override parameters(): Record<string, MaterialValue> {
    const label = this.getComponent(Label);
    return {
      beginColor: toRgba(this.beginColor),
      endColor: toRgba(this.endColor),
      useVertical: this.fillType === LabelColorGradualEffectFillType.TopToBottom ? 1 : 0,
      outLineColor: toRgba(label?.outlineWidth ? label.outlineColor : 0xffffff),
    };
  }
}
