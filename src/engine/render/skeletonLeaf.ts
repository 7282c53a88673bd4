import { Container, Sprite, Texture } from "pixi.js";
import type { Skeleton } from "../components/Skeleton";
import type { Node } from "../Node";
import type { Pictures } from "../skeleton/pictures";
import type { Look, Shape } from "../skeleton/Rig";
import type { Leaf } from "./leaves";
import { Patch } from "./Patch";
import { pictures } from "./pictures";

/** Takes a matrix from six numbers of `places`, from index `at` on. The parent tells PixiJS that its parts have moved. */
function place({ localTransform }: Container, places: Float32Array, at: number): void {
  localTransform.a = places[at]!;
  localTransform.b = places[at + 1]!;
  localTransform.c = places[at + 2]!;
  localTransform.d = places[at + 3]!;
  localTransform.tx = places[at + 4]!;
  localTransform.ty = places[at + 5]!;
}

/** A sprite placed by a matrix. Decomposing that, as PixiJS does, would cost more than the rest of the frame. */
class Limb extends Sprite {
  private shownFrame: Look["frame"] | undefined;
  private shownColor = 0xffffff;
  private shownAlpha = 1;

  override updateLocalTransform(): void {}

  show({ frame }: Look, places: Float32Array, at: number, color: number, alpha: number, ready: () => void): void {
    place(this, places, at);
    if (color !== this.shownColor) this.tint = this.shownColor = color;
    if (alpha !== this.shownAlpha) this.alpha = this.shownAlpha = alpha;
    if (frame === this.shownFrame && this.texture !== Texture.EMPTY) return;
    this.shownFrame = frame;
    this.texture = pictures.texture(frame, ready);
  }
}

/** Multiplies the node's colour by that of the picture, whose parts go from 0 to 1. */
function tint(color: number, red: number, green: number, blue: number): number {
  if (red === 1 && green === 1 && blue === 1) return color;
  const part = (shift: number, factor: number): number => Math.round(((color >> shift) & 255) * factor) << shift;
  return part(16, red) | part(8, green) | part(0, blue);
}

const NOTHING: Pictures = { looks: [], matrices: new Float32Array() };

/** Draws one picture per slot, placed by the slot's bone. */
export function skeletonLeaf(skeleton: Skeleton): Leaf {
  const box = new Container();
  const limbs: (Limb | undefined)[] = [];
  /** Used instead of `limbs` for what isn't a plain picture. */
  const patches: (Patch | undefined)[] = [];
  const ready = (): void => skeleton.redraw();

  const drawPatch = (look: Look, shape: Shape | undefined, color: number, node: Node): Patch => {
    const { slot, dark } = look;
    const { material } = skeleton;
    let patch = patches[slot];
    if (!patch?.fits(look, shape, material)) {
      patch?.destroy();
      patch = patches[slot] = new Patch(material);
    }
    patch.show(look, shape, color, dark && tint(node.color, ...dark), node, ready);
    return patch;
  };

  return {
    update(node) {
      const { material, pictures } = skeleton;
      const { color } = node;
      const { children } = box;
      const { looks, matrices, shapes } = pictures ?? NOTHING;
      for (let i = 0; i < looks.length; i++) {
        const look = looks[i]!;
        const { slot } = look;
        let display: Container;
        const shape = shapes?.[i];
        const partColor = tint(color, look.red, look.green, look.blue);
        const alpha = look.alpha * skeleton.visibleShare(slot);
        if (material || shape || look.dark) {
          display = drawPatch(look, shape, partColor, node);
          display.alpha = alpha;
          place(display, matrices, i * 6);
        } else {
          const limb = (limbs[slot] ??= new Limb());
          limb.show(look, matrices, i * 6, partColor, alpha, ready);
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
    isAnimated: () => !!skeleton.material && patches.some((patch) => patch?.isAnimated),
    destroy() {
      for (const display of [...limbs, ...patches]) display?.destroy();
      box.destroy();
    },
  };
}
