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

/** Cuts a picture to a shape around its middle. Lengths are in pixels of the node's parent: the node's scale leaves them alone. */
@RefClass
export class CustomScissorEffect extends MaterialEffect {
  protected readonly paths = [ResPathUtils.getMaterialPath("scissor/custom_scissor")] as const;
  protected override readonly failure = "自定义裁剪材质加载失败：";
  @watched declare scissorType: CustomScissorType;
  /** Half the width; 0 for as much as there is. */
  @watched declare scissorRadiusH: number;
  /** Half the height, of all but circles. */
  @watched declare scissorRadiusV: number;
  /** The roundness of the corners of rectangles and rhombi. */
  @watched declare roundedRadius: number;

  constructor() {
    super();
    this.scissorType = CustomScissorType.Circle;
    this.scissorRadiusH = this.scissorRadiusV = this.roundedRadius = 0;
  }

  override onEnable(): void {
    this.node.on(NodeEvent.FormChanged, this.changed, this);
    super.onEnable();
  }

  protected override parameters(): Record<string, MaterialValue> {
    const { width, height, scale } = this.node;
    const part = (length: number): number => length / height / scale;
    return {
      scissorType: this.scissorType,
      scissorRadiusH: part(this.scissorRadiusH),
      scissorRadiusV: part(this.scissorRadiusV),
      roundedRadius: part(this.roundedRadius),
      uvRatio: width / height,
    };
  }
}
