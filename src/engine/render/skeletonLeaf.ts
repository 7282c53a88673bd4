import { Container, Matrix, Sprite } from "pixi.js";
import type { Skeleton } from "../components/Skeleton";
import { multiply } from "../geometry";
import type { Attachment } from "../skeleton/Rig";
import type { Leaf } from "./leaves";
import { pictures } from "./pictures";
import { View } from "./View";

const matrix = new Matrix();

/** Stands where its matrix says, without the way over angles and scales. */
class Placed extends Sprite {
  override updateLocalTransform(): void {}

  place(a: number, b: number, c: number, d: number, x: number, y: number): void {
    this.localTransform.set(a, b, c, d, x, y);
    this._onUpdate();
  }
}

/** Multiplies a colour by the node's. */
function tint(color: number, red: number, green: number, blue: number): number {
  const part = (shift: number, by: number): number => Math.round(((color >> shift) & 255) * by) << shift;
  return part(16, red) | part(8, green) | part(0, blue);
}

/** What a slot is drawn with: a plain sprite, or a view of its own for a material. */
interface Part {
  sprite: Placed | undefined;
  view: View | undefined;
  tint: number;
}

/** One picture a slot, placed by its bone. */
export function skeletonLeaf(skeleton: Skeleton): Leaf {
  const box = new Container();
  const parts = new Map<number, Part>();
  const ready = (): void => skeleton.redraw();
  const show = (slot: number, { frame, place, color }: Attachment, node: Parameters<Leaf["update"]>[0]): Container => {
    const { rig, world, colors } = skeleton.pose!;
    const { bone, blend } = rig.slots[slot]!;
    let part = parts.get(slot);
    if (!part) parts.set(slot, (part = { sprite: undefined, view: undefined, tint: -1 }));
    const { width, height } = frame;
    const texture = pictures.texture(frame, ready);
    const [a, b, c, d, x, y] = multiply(world[bone]!, place);
    // From the picture's upper left corner, and with y downwards.
    const [left, top] = [x - (a * width - c * height) / 2, -y + (b * width - d * height) / 2];
    let display: ReturnType<View["update"]>;
    if (skeleton.material) {
      part.view ??= new View();
      display = part.view.update({ texture, area: { x: 0, y: 0, width, height }, node, material: skeleton.material, ready });
      display.setFromMatrix(matrix.set(a, -b, -c, d, left, top));
    } else {
      const sprite = (part.sprite ??= new Placed());
      if (sprite.texture !== texture) sprite.texture = texture;
      sprite.place(a, -b, -c, d, left, top);
      display = sprite;
    }
    const colour = tint(node.color, colors[slot * 4]! * color[0], colors[slot * 4 + 1]! * color[1], colors[slot * 4 + 2]! * color[2]);
    if (colour !== part.tint || skeleton.material) display.tint = part.tint = colour;
    display.alpha = skeleton.slotAlpha(slot) * color[3];
    if (display.blendMode !== blend) display.blendMode = blend;
    return display;
  };
  return {
    update(node) {
      const wanted: Container[] = [];
      for (const slot of skeleton.pose?.order ?? []) {
        const attachment = skeleton.attachment(slot);
        if (attachment) wanted.push(show(slot, attachment, node));
      }
      if (wanted.length !== box.children.length || wanted.some((one, i) => one !== box.children[i])) {
        box.removeChildren();
        if (wanted.length) box.addChild(...wanted);
      }
      return box;
    },
    moves: () => !!skeleton.material && [...parts.values()].some(({ view }) => view?.moves),
    destroy() {
      for (const { sprite, view } of parts.values()) {
        sprite?.destroy();
        view?.destroy();
      }
      box.destroy();
    },
  };
}
