import { Container, Matrix, Sprite, Texture } from "pixi.js";
import type { Skeleton } from "../components/Skeleton";
import type { Node } from "../Node";
import type { Pictures } from "../skeleton/Pose";
import type { Look } from "../skeleton/Rig";
import type { Leaf } from "./leaves";
import { pictures } from "./pictures";
import { View } from "./View";

/** A sprite placed by a matrix. Decomposing that, as PixiJS does, would cost more than the rest of the frame. */
class Limb extends Sprite {
  private shownFrame: Look["frame"] | undefined;
  private shownColor = 0xffffff;
  private shownAlpha = 1;

  override updateLocalTransform(): void {}

  /** Takes its matrix from six numbers of `places`, from index `at` on. The parent tells PixiJS that it has moved. */
  show({ frame }: Look, places: Float32Array, at: number, color: number, alpha: number, ready: () => void): void {
    const { localTransform } = this;
    localTransform.a = places[at]!;
    localTransform.b = places[at + 1]!;
    localTransform.c = places[at + 2]!;
    localTransform.d = places[at + 3]!;
    localTransform.tx = places[at + 4]!;
    localTransform.ty = places[at + 5]!;
    if (color !== this.shownColor) this.tint = this.shownColor = color;
    if (alpha !== this.shownAlpha) this.alpha = this.shownAlpha = alpha;
    if (frame === this.shownFrame && this.texture !== Texture.EMPTY) return;
    this.shownFrame = frame;
    this.texture = pictures.texture(frame, ready);
  }
}

/** Multiplies the node's colour by that of the picture. */
function tint(color: number, { red, green, blue }: Look): number {
  if (red === 1 && green === 1 && blue === 1) return color;
  const part = (shift: number, factor: number): number => Math.round(((color >> shift) & 255) * factor) << shift;
  return part(16, red) | part(8, green) | part(0, blue);
}

const matrix = new Matrix();
const NOTHING: Pictures = { looks: [], matrices: new Float32Array() };

/** Draws one sprite per slot, placed by the slot's bone. */
export function skeletonLeaf(skeleton: Skeleton): Leaf {
  const box = new Container();
  const limbs: (Limb | undefined)[] = [];
  /** Used instead of `limbs` when the skeleton has a material. */
  const views: (View | undefined)[] = [];
  const ready = (): void => skeleton.redraw();

  const drawWithMaterial = (look: Look, [a, b, c, d, x, y]: Float32Array, node: Node): Container => {
    const { slot, frame } = look;
    const view = (views[slot] ??= new View());
    const area = { x: 0, y: 0, width: frame.width, height: frame.height };
    const display = view.update({ texture: pictures.texture(frame, ready), area, node, material: skeleton.material, ready });
    display.setFromMatrix(matrix.set(a!, b!, c!, d!, x!, y!));
    display.tint = tint(node.color, look);
    display.alpha = look.alpha * skeleton.visibleShare(slot);
    return display;
  };

  return {
    update(node) {
      const { material, pictures } = skeleton;
      const { color } = node;
      const { children } = box;
      const { looks, matrices } = pictures ?? NOTHING;
      for (let i = 0; i < looks.length; i++) {
        const look = looks[i]!;
        const { slot } = look;
        let display: Container;
        if (material) display = drawWithMaterial(look, matrices.subarray(i * 6), node);
        else {
          const limb = (limbs[slot] ??= new Limb());
          limb.show(look, matrices, i * 6, tint(color, look), look.alpha * skeleton.visibleShare(slot), ready);
          display = limb;
        }
        if (display === children[i]) continue;
        display.blendMode = look.blend;
        box.addChildAt(display, i);
      }
      if (children.length > looks.length) box.removeChildren(looks.length);
      box._onUpdate();
      return box;
    },
    isAnimated: () => !!skeleton.material && views.some((view) => view?.isAnimated),
    destroy() {
      for (const display of [...limbs, ...views]) display?.destroy();
      box.destroy();
    },
  };
}
