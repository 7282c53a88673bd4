import { ResPathUtils } from "@/core/utils/ResPathUtils";
import type { SpriteFrame } from "@/engine/assets";
import { watched } from "@/engine/Component";
import type { MaterialValue } from "@/engine/Material";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { MaterialEffect } from "@/extension/components/MaterialEffect";
import { type Edges, innerArea, type Pair } from "./lengths";

/** Covers a picture with rows of another one. Lengths are in pixels. */
@RefClass
export class UvRepeatEffect extends MaterialEffect {
  protected readonly paths = [ResPathUtils.getMaterialPath("uv_repeat/uv_repeat")] as const;
  /** The repeated picture. Without one, the effect is off. */
  @watched declare detailImg: SpriteFrame | null;
  /** Gap between two copies. */
  @watched declare detailImgGap: Pair;
  @watched declare detailImgScale: Pair;
  /** Horizontal shift of the first row and every other one, and that of the rows between. */
  @watched declare detailImgOffset: Pair;
  /** Speed to the right and up, per second. */
  @watched declare detailImgMoveSpeed: Pair;
  /** From 0 to 5. */
  @watched declare brightness: number;
  /** Margins without the pattern. */
  @watched declare showTextureRange: Edges;

  constructor() {
    super();
    this.detailImg = null;
    this.detailImgGap = this.detailImgOffset = this.detailImgMoveSpeed = [0, 0];
    this.detailImgScale = [1, 1];
    this.brightness = 1;
    this.showTextureRange = [0, 0, 0, 0];
  }

  override changed(property?: string): void {
    if (property === "detailImg") this.apply();
    else super.changed();
  }

  protected override canApply(): boolean {
    return !!this.detailImg;
  }

  protected override parameters(): Record<string, MaterialValue> {
    const { width, height } = this.node;
    const [scaleX, scaleY] = this.detailImgScale;
    const [gapX, gapY] = this.detailImgGap;
    const [oddRowOffset, evenRowOffset] = this.detailImgOffset;
    const [speedX, speedY] = this.detailImgMoveSpeed;
    const detailWidth = this.detailImg!.width * scaleX;
    const detailHeight = this.detailImg!.height * scaleY;
    return {
      detailTexture: this.detailImg,
      uvRange: [(detailWidth + gapX) / width, (detailHeight + gapY) / height],
      showUvRange: [detailWidth / width, detailHeight / height],
      rowUvOffset: [oddRowOffset / width, evenRowOffset / width],
      uvMoveSpeed: [-speedX / width, speedY / height],
      brightness: this.brightness,
      showTextureRange: innerArea(this.showTextureRange, this.node),
    };
  }
}
