import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { watched } from "@/engine/Component";
import type { MaterialValue } from "@/engine/Material";
import { NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { MaterialEffect } from "@/extension/components/MaterialEffect";

export enum CustomScissorType {
  Circle = 1,
  Rectangle,
  Rhombus,
  Ellipse,
}

/** Cuts a picture to a shape around its centre. Lengths are in pixels of the node's parent, whatever the node's scale. */
@RefClass
export class CustomScissorEffect extends MaterialEffect {
  protected readonly paths = [ResPathUtils.getMaterialPath("scissor/custom_scissor")] as const;
  protected override readonly loadErrorText = "自定义裁剪材质加载失败：";
  @watched declare scissorType: CustomScissorType;
  /** Half the width, or 0 for the full width. */
  @watched declare scissorRadiusH: number;
  /** Half the height. Circles ignore it. */
  @watched declare scissorRadiusV: number;
  /** Corner radius of rectangles and rhombi. */
  @watched declare roundedRadius: number;

  constructor() {
    super();
    this.scissorType = CustomScissorType.Circle;
    this.scissorRadiusH = 0;
    this.scissorRadiusV = 0;
    this.roundedRadius = 0;
  }

  override onEnable(): void {
    this.node.on(NodeEvent.FormChanged, this.changed, this);
    super.onEnable();
  }

  protected override parameters(): Record<string, MaterialValue> {
    const { width, height, scale } = this.node;
    const fractionOfHeight = (length: number): number => length / height / scale;
    return {
      scissorType: this.scissorType,
      scissorRadiusH: fractionOfHeight(this.scissorRadiusH),
      scissorRadiusV: fractionOfHeight(this.scissorRadiusV),
      roundedRadius: fractionOfHeight(this.roundedRadius),
      uvRatio: width / height,
    };
  }
}
