import type { MaterialValue } from "@/engine/Material";
import { RefClass } from "../basecore/ClassUtils";
import { Mathf } from "../utils/Mathf";
import { MaterialEffect } from "./MaterialEffect";

/** Darkens its node and all below it. */
@RefClass
export class BlackEffect extends MaterialEffect {
  protected readonly paths = ["resources/materials/2d-black-sprite", "resources/materials/black-spine"] as const;
  protected override readonly loadErrorText = "加载压黑材质失败";
  protected override readonly coversChildren = true;
  private factor = 0.4;

  /** How much it darkens, from 0 to 1. */
  get blackFactor(): number {
    return this.factor;
  }

  set blackFactor(value: number) {
    this.factor = Mathf.clamp(value, 0, 1);
    this.changed();
  }

  protected override parameters(): Record<string, MaterialValue> {
    return { factor: this.factor };
  }
}
