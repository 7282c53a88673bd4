import type { Container, Renderer } from "pixi.js";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { resetAll } from "@/extension/basecore/state";

// PixiJS asks for the browser while it loads.
Object.assign(globalThis, { navigator: globalThis.navigator ?? { userAgent: "" } });
const pixi = await import("pixi.js");
const { Mirror } = await import("@/engine/render/Mirror");

const [WINDOWS, ROWS, CELLS] = [4, 25, 20];

interface Tree<T> {
  x: number;
  y: number;
  addChild(child: T): unknown;
}

/** 2,000 nodes below a root, of which each frame moves 200. */
function tree<T extends Tree<T>>(make: () => T): { root: T; move(): void } {
  const [root, all] = [make(), [] as T[]];
  const add = (parent: T, count: number): T[] =>
    Array.from({ length: count }, () => {
      const child = make();
      parent.addChild(child);
      all.push(child);
      return child;
    });
  for (const window of add(root, WINDOWS)) for (const row of add(window, ROWS)) add(row, CELLS - 1);
  let frame = 0;
  return {
    root,
    move() {
      frame++;
      for (let i = frame % 10; i < all.length; i += 10) {
        all[i]!.x = frame % 700;
        all[i]!.y = i;
      }
    },
  };
}

/** What PixiJS does for a frame before it draws. */
const place = (root: Container): void => pixi.updateRenderGroupTransforms(root.renderGroup, true);

resetAll();
const scene = tree(() => new Node());
const renderer = {
  resolution: 1,
  render(root: Container) {
    root.enableRenderGroup();
    place(root);
  },
};
new Mirror(renderer as unknown as Renderer);
Stage.Ins.run(scene.root);

const bare = tree<Container>(() => new pixi.Container());
bare.root.enableRenderGroup();

export const name = "a frame with 200 of 2,000 nodes changed, against bare PixiJS containers";
export const maxRatio = 2;
export const ours = (): void => {
  scene.move();
  Stage.Ins.step(1 / 60);
};
export const peer = (): void => {
  bare.move();
  place(bare.root);
};
