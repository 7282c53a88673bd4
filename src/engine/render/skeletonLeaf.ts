import { Container, Matrix, Sprite, Texture } from "pixi.js";
import type { Skeleton } from "../components/Skeleton";
import type { Node } from "../Node";
import type { Picture } from "../skeleton/Pose";
import type { Leaf } from "./leaves";
import { pictures } from "./pictures";
import { View } from "./View";

/** Stands where a matrix puts it: to take that apart, as PixiJS does, would cost more than all else in a frame. */
class Limb extends Sprite {
  private shown: Picture["frame"] | undefined;
  private colour = 0xffffff;
  private share = 1;

  override updateLocalTransform(): void {}

  /** Its parent tells PixiJS that it has moved. */
  show({ frame, matrix }: Picture, color: number, alpha: number, ready: () => void): void {
    const { localTransform: place } = this;
    place.a = matrix[0];
    place.b = matrix[1];
    place.c = matrix[2];
    place.d = matrix[3];
    place.tx = matrix[4];
    place.ty = matrix[5];
    if (color !== this.colour) this.tint = this.colour = color;
    if (alpha !== this.share) this.alpha = this.share = alpha;
    if (frame === this.shown && this.texture !== Texture.EMPTY) return;
    this.shown = frame;
    this.texture = pictures.texture(frame, ready);
  }
}

/** Multiplies a colour by the node's. */
function tint(color: number, { red, green, blue }: Picture): number {
  if (red === 1 && green === 1 && blue === 1) return color;
  const part = (shift: number, by: number): number => Math.round(((color >> shift) & 255) * by) << shift;
  return part(16, red) | part(8, green) | part(0, blue);
}

const matrix = new Matrix();

/** One picture a slot, placed by its bone. */
export function skeletonLeaf(skeleton: Skeleton): Leaf {
  const box = new Container();
  const limbs: (Limb | undefined)[] = [];
  /** In place of the limbs when they wear a material. */
  const views: (View | undefined)[] = [];
  const ready = (): void => skeleton.redraw();

  const wearing = (picture: Picture, node: Node): Container => {
    const { slot, frame } = picture;
    const view = (views[slot] ??= new View());
    const area = { x: 0, y: 0, width: frame.width, height: frame.height };
    const display = view.update({ texture: pictures.texture(frame, ready), area, node, material: skeleton.material, ready });
    display.setFromMatrix(matrix.set(...picture.matrix));
    display.tint = tint(node.color, picture);
    display.alpha = picture.alpha * skeleton.shareOf(slot);
    return display;
  };

  return {
    update(node) {
      const { material, pictures } = skeleton;
      const { color } = node;
      const { children } = box;
      for (let i = 0; i < pictures.length; i++) {
        const picture = pictures[i]!;
        const { slot } = picture;
        let display: Container;
        if (material) display = wearing(picture, node);
        else {
          const limb = (display = limbs[slot] ??= new Limb());
          limb.show(picture, tint(color, picture), picture.alpha * skeleton.shareOf(slot), ready);
        }
        if (display === children[i]) continue;
        display.blendMode = picture.blend;
        box.addChildAt(display, i);
      }
      if (children.length > pictures.length) box.removeChildren(pictures.length);
      box._onUpdate();
      return box;
    },
    moves: () => !!skeleton.material && views.some((one) => one?.moves),
    destroy() {
      for (const one of [...limbs, ...views]) one?.destroy();
      box.destroy();
    },
  };
}
