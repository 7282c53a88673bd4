import { Container, Matrix } from "pixi.js";
import type { Skeleton } from "../components/Skeleton";
import { multiply } from "../geometry";
import type { Attachment } from "../skeleton/Rig";
import type { Leaf } from "./leaves";
import { pictures } from "./pictures";
import { View } from "./View";

const matrix = new Matrix();

/** Multiplies a colour by the node's. */
function tint(color: number, red: number, green: number, blue: number): number {
  const part = (shift: number, by: number): number => Math.round(((color >> shift) & 255) * by) << shift;
  return part(16, red) | part(8, green) | part(0, blue);
}

/** One picture a slot, placed by its bone. */
export function skeletonLeaf(skeleton: Skeleton): Leaf {
  const box = new Container();
  const views = new Map<number, View>();
  const show = (slot: number, { frame, place, color }: Attachment, node: Parameters<Leaf["update"]>[0]): Container => {
    const { rig, world, colors } = skeleton.pose!;
    const { bone, blend } = rig.slots[slot]!;
    let view = views.get(slot);
    if (!view) views.set(slot, (view = new View()));
    const { width, height } = frame;
    const ready = (): void => skeleton.redraw();
    const texture = pictures.texture(frame, ready);
    const display = view.update({ texture, area: { x: 0, y: 0, width, height }, node, material: skeleton.material, ready });
    const [a, b, c, d, x, y] = multiply(world[bone]!, place);
    // From the picture's upper left corner, and with y downwards.
    matrix.set(a, -b, -c, d, x - (a * width - c * height) / 2, -y + (b * width - d * height) / 2);
    display.setFromMatrix(matrix);
    display.tint = tint(node.color, colors[slot * 4]! * color[0], colors[slot * 4 + 1]! * color[1], colors[slot * 4 + 2]! * color[2]);
    display.alpha = skeleton.slotAlpha(slot) * color[3];
    display.blendMode = blend;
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
    moves: () => [...views.values()].some((view) => view.moves),
    destroy() {
      for (const view of views.values()) view.destroy();
      box.destroy();
    },
  };
}
