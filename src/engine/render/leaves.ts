import { Container, Sprite as PixiSprite } from "pixi.js";
import type { AnyClass } from "@/extension/basecore/ClassUtils";
import type { Drawable } from "../components/Drawable";
import { TextDrawable } from "../components/Label";
import { Particle } from "../components/Particle";
import { Skeleton } from "../components/Skeleton";
import { Sprite } from "../components/Sprite";
import type { Node } from "../Node";
import type { Letters } from "./paint";
import { pictures } from "./pictures";
import { shapeOf } from "./shape";
import { skeletonLeaf } from "./skeletonLeaf";
import { textLeaf } from "./textLeaf";
import { View } from "./View";

/** Draws one component. */
export interface Leaf {
  /** Applies changes, and returns what is shown from now on. */
  update(node: Node): Container | undefined;
  /** Whether it looks different in every frame even while its component doesn't change. */
  isAnimated(): boolean;
  destroy(): void;
}
type MakeLeaf<T extends Drawable = never> = (component: T, letters: Letters) => Leaf;

/** The functions that draw each class of components. */
const makers: { type: AnyClass<Drawable>; makeLeaf: MakeLeaf }[] = [
  { type: Sprite, makeLeaf: spriteLeaf },
  { type: TextDrawable, makeLeaf: textLeaf },
  { type: Skeleton, makeLeaf: skeletonLeaf },
  { type: Particle, makeLeaf: particleLeaf },
];

export function leafFor(component: Drawable, letters: Letters): Leaf {
  const { makeLeaf } = makers.find(({ type }) => component instanceof type)!;
  return (makeLeaf as MakeLeaf<Drawable>)(component, letters);
}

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
      // Borders are as large as in the picture.
      const size = frame.borders ? frame : undefined;
      const display = view.update({ texture, area: { x: 0, y: 0, width, height }, node, shape, size, material, ready });
      display.tint = node.color;
      display.roundPixels = sprite.snaps;
      return display;
    },
    isAnimated: () => view.isAnimated,
    destroy: () => view.destroy(),
  };
}

function particleLeaf(particle: Particle): Leaf {
  const box = new Container();
  return {
    update(node) {
      const { frame, specks, glow } = particle;
      const [startSize, endSize] = particle.size;
      const [startOpacity, endOpacity] = particle.opacity;
      const count = frame ? specks.length : 0;
      while (box.children.length < count) box.addChild(new PixiSprite({ anchor: 0.5 }));
      box.blendMode = glow ? "add" : "normal";
      box.children.forEach((child, i) => {
        const speck = specks[i];
        child.visible = i < count;
        if (!speck || !frame) return;
        const ageShare = speck.age / speck.life;
        (child as PixiSprite).texture = pictures.texture(frame, () => particle.redraw());
        child.position.set(speck.x, -speck.y);
        child.scale.set(startSize + (endSize - startSize) * ageShare);
        child.alpha = (startOpacity + (endOpacity - startOpacity) * ageShare) / 255;
        child.angle = -speck.angle;
        child.tint = node.color;
      });
      return box;
    },
    isAnimated: () => false,
    destroy: () => box.destroy({ children: true }),
  };
}
