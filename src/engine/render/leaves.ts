import { Sprite as PixiSprite, type Container } from "pixi.js";
import type { AnyClass } from "@/extension/basecore/ClassUtils";
import type { Drawable } from "../components/Drawable";
import { TextDrawable } from "../components/Label";
import { Sprite } from "../components/Sprite";
import type { Node } from "../Node";
import type { TextBlock } from "../text";
import { paint, type Painting } from "./paint";
import { pictures } from "./pictures";

/** What the renderer draws for one component. */
export interface Leaf {
  /** Takes over what changed; returns what is to be shown now. */
  update(node: Node): Container | undefined;
  destroy(): void;
}
type MakeLeaf<T extends Drawable = never> = (component: T, resolution: number) => Leaf;

/** The drawing of each component class. */
const makers: [AnyClass<Drawable>, MakeLeaf][] = [
  [Sprite, spriteLeaf],
  [TextDrawable, textLeaf],
];

export const leafFor = (component: Drawable, resolution: number): Leaf =>
  (makers.find(([type]) => component instanceof type)![1] as MakeLeaf<Drawable>)(component, resolution);

function spriteLeaf(sprite: Sprite): Leaf {
  const view = new PixiSprite();
  return {
    update(node) {
      const { frame } = sprite;
      if (!frame) return undefined;
      view.texture = pictures.texture(frame, () => sprite.redraw());
      view.setSize(node.width, node.height);
      view.position.set(-node.width * node.anchorX, -node.height * (1 - node.anchorY));
      view.tint = node.color;
      return view;
    },
    destroy: () => view.destroy(),
  };
}

function textLeaf(text: TextDrawable, resolution: number): Leaf {
  const view = new PixiSprite();
  view.roundPixels = true;
  let painting: Painting | undefined;
  let painted: { block: TextBlock; color: number } | undefined;
  return {
    update(node) {
      const { block, corner } = text;
      // A text all of one colour is painted white and tinted, so that its colour can change at every frame.
      const color = block.runs.some(({ style }) => style.color !== undefined || style.outline) ? node.color : 0xffffff;
      if (block !== painted?.block || color !== painted.color) {
        painting?.texture.destroy(true);
        painting = block.runs.some((run) => run.text) ? paint(block, color, resolution) : undefined;
        painted = { block, color };
      }
      if (!painting) return undefined;
      view.texture = painting.texture;
      view.tint = color === node.color ? 0xffffff : node.color;
      view.position.set(corner.x - painting.border, -corner.y - painting.border);
      return view;
    },
    destroy() {
      view.destroy();
      painting?.texture.destroy(true);
    },
  };
}
