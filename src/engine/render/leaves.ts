import type { Container } from "pixi.js";
import type { AnyClass } from "@/extension/basecore/ClassUtils";
import type { Drawable } from "../components/Drawable";
import { TextDrawable } from "../components/Label";
import { Skeleton } from "../components/Skeleton";
import { Sprite } from "../components/Sprite";
import type { Node } from "../Node";
import type { TextBlock } from "../text";
import { paint, type Painting } from "./paint";
import { pictures } from "./pictures";
import { shapeOf } from "./shape";
import { skeletonLeaf } from "./skeletonLeaf";
import { View } from "./View";

/** What the renderer draws for one component. */
export interface Leaf {
  /** Takes over what changed; returns what is to be shown now. */
  update(node: Node): Container | undefined;
  /** Looks different at every frame. */
  moves(): boolean;
  destroy(): void;
}
type MakeLeaf<T extends Drawable = never> = (component: T, resolution: number) => Leaf;

/** The drawing of each component class. */
const makers: [AnyClass<Drawable>, MakeLeaf][] = [
  [Sprite, spriteLeaf],
  [TextDrawable, textLeaf],
  [Skeleton, skeletonLeaf],
];

export const leafFor = (component: Drawable, resolution: number): Leaf =>
  (makers.find(([type]) => component instanceof type)![1] as MakeLeaf<Drawable>)(component, resolution);

function spriteLeaf(sprite: Sprite): Leaf {
  const view = new View();
  return {
    update(node) {
      const { width, height } = node;
      const { frame, material } = sprite;
      if (!frame || !width || !height) return undefined;
      const ready = (): void => sprite.redraw();
      const texture = pictures.texture(frame, ready);
      const shape = shapeOf(sprite, width, height);
      const display = view.update({ texture, area: { x: 0, y: 0, width, height }, node, shape, material, ready });
      display.tint = node.color;
      return display;
    },
    moves: () => view.moves,
    destroy: () => view.destroy(),
  };
}

function textLeaf(text: TextDrawable, resolution: number): Leaf {
  const view = new View();
  let painting: Painting | undefined;
  let painted: { block: TextBlock; color: number } | undefined;
  return {
    update(node) {
      const { block, corner, material } = text;
      // A text all of one colour is painted white and tinted, so that its colour can change at every frame.
      const color = block.runs.some(({ style }) => style.color !== undefined || style.outline) ? node.color : 0xffffff;
      if (block !== painted?.block || color !== painted.color) {
        painting?.texture.destroy(true);
        painting = block.runs.some((run) => run.text) ? paint(block, color, resolution) : undefined;
        painted = { block, color };
      }
      if (!painting) return undefined;
      const { texture, border } = painting;
      const { rect } = node;
      const area = { x: corner.x - rect.x - border, y: rect.y + rect.height - corner.y - border, width: texture.width, height: texture.height };
      const display = view.update({ texture, area, node, material, ready: () => text.redraw() });
      display.roundPixels = true;
      display.tint = color === node.color ? 0xffffff : node.color;
      return display;
    },
    moves: () => view.moves,
    destroy() {
      view.destroy();
      painting?.texture.destroy(true);
    },
  };
}
