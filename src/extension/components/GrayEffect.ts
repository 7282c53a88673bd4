import { RefClass } from "../basecore/ClassUtils";
import { MaterialEffect } from "./MaterialEffect";

/** Draws its node and all below it in grey. */
@RefClass
export class GrayEffect extends MaterialEffect {
  protected readonly paths = ["resources/materials/2d-gray-sprite", "resources/materials/gray-spine"] as const;
  protected override readonly coversChildren = true;
}
