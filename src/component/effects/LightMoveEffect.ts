import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { parseColor, toRgba } from "@/engine/color";
import { watched } from "@/engine/Component";
import type { MaterialValue } from "@/engine/Material";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { MaterialEffect } from "@/extension/components/MaterialEffect";
import { Mathf } from "@/extension/utils/Mathf";
import { type Edges, innerArea, type Pair } from "./lengths";

/** Bands of light that move over a picture, one after another. Lengths are in pixels. */
@RefClass
export class LightMoveEffect extends MaterialEffect {
  protected readonly paths = [ResPathUtils.getMaterialPath("light_move/light_move")] as const;
  @watched declare lightColor: number;
  /** Margins without light. */
  @watched declare showLightRange: Edges;
  /** Speed to the right and up, per second. */
  @watched declare uvMoveSpeed: Pair;
  @watched declare lightHeight: number;
  /** Distance from the start of one band to the next. */
  @watched declare lightSpace: number;
  /** Degrees, from -90 to 90. */
  @watched declare rotate: number;

  constructor() {
    super();
    this.lightColor = parseColor("#ffffff14");
    this.showLightRange = [0, 0, 0, 0];
    this.uvMoveSpeed = [0, 0];
    this.lightHeight = 10;
    this.lightSpace = 30;
    this.rotate = 0;
  }

  protected override parameters(): Record<string, MaterialValue> {
    const { width, height } = this.node;
    const [x, y] = this.uvMoveSpeed;
    return {
      lightColor: toRgba(this.lightColor),
      showLightRange: innerArea(this.showLightRange, this.node),
      uvMoveSpeed: [-x / width, y / height],
      lightHeight: this.lightHeight / height,
      lightSpace: this.lightSpace / height,
      rotate: Mathf.clamp(this.rotate, -90, 90),
      nodeSize: [width, height],
    };
  }
}
