import { Container, NineSliceSprite, Sprite as PixiSprite, Text } from "pixi.js";
import type { AnyClass } from "@/extension/basecore/ClassUtils";
import { Label } from "../components/Label";
import { Sprite } from "../components/Sprite";
import type { Node } from "../Node";
import { SYSTEM_FONT } from "../text";
import { pictures } from "./pictures";

/** What the renderer draws for one component. */
export interface Leaf {
  readonly box: Container;
  update(node: Node): void;
  destroy(): void;
}
type MakeLeaf = (component: never) => Leaf;

/** The drawing of each component class. */
const makers: [AnyClass, MakeLeaf][] = [
  [Sprite, spriteLeaf],
  [Label, labelLeaf],
];

export const leafFor = (component: object): ((component: object) => Leaf) | undefined =>
  makers.find(([type]) => component instanceof type)?.[1] as ((component: object) => Leaf) | undefined;

function spriteLeaf(sprite: Sprite): Leaf {
  const box = new Container();
  let view: PixiSprite | NineSliceSprite | undefined;
  let shown: unknown;
  return {
    box,
    update(node) {
      if (sprite.frame !== shown) {
        shown = sprite.frame;
        view?.destroy();
        view = undefined;
        const { frame } = sprite;
        if (frame) {
          const texture = pictures.texture(frame, () => {
            shown = undefined;
            sprite.redraw();
          });
          const [leftWidth, topHeight, rightWidth, bottomHeight] = frame.borders ?? [];
          view = frame.borders ? new NineSliceSprite({ texture, leftWidth, topHeight, rightWidth, bottomHeight }) : new PixiSprite(texture);
          box.addChild(view);
        }
      }
      if (!view) return;
      view.width = node.width;
      view.height = node.height;
      view.position.set(-node.width * node.anchorX, -node.height * (1 - node.anchorY));
      view.tint = node.color;
    },
    destroy: () => box.destroy({ children: true }),
  };
}

function labelLeaf(label: Label): Leaf {
  const view = new Text();
  const box = new Container({ children: [view] });
  return {
    box,
    update(node) {
      view.text = label.lines.join("\n");
      view.style = {
        fontFamily: label.fontFamily || SYSTEM_FONT,
        fontSize: label.drawnSize,
        lineHeight: label.lineHeight || label.drawnSize * 1.25,
        fontWeight: label.bold ? "bold" : "normal",
        fontStyle: label.italic ? "italic" : "normal",
        align: label.align,
        fill: node.color,
        stroke: label.outlineWidth ? { color: label.outlineColor, width: label.outlineWidth * 2, join: "round" } : undefined,
      };
      const across = { left: 0, center: 0.5, right: 1 }[label.align];
      const down = { top: 0, center: 0.5, bottom: 1 }[label.vertical];
      view.anchor.set(across, down);
      view.position.set(node.width * (across - node.anchorX), node.height * (down - 1 + node.anchorY));
    },
    destroy: () => box.destroy({ children: true }),
  };
}
