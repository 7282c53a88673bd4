import { Stage } from "@/engine/Stage";
import { partsOf, showFight } from "../tools/bench/figures";

const [FIGURES, FRAMES] = [10, 36];

const { renderer, root } = await showFight(FIGURES);
const pixi = await import("pixi.js");

const sprites = partsOf(root, pixi.Sprite);
/** Copies of the sprites in as many containers, and their recorded positions. */
const bare = new pixi.Container();
const boxes = new Map([...new Set(sprites.map(({ parent }) => parent))].map((box) => [box, bare.addChild(new pixi.Container())]));
const copies = sprites.map(({ texture, parent }) => boxes.get(parent)!.addChild(new pixi.Sprite(texture)));
const film = Array.from({ length: FRAMES }, () => {
  Stage.Ins.step(1 / 60);
  return sprites.map(({ localTransform: { a, b, tx, ty } }) => [tx, ty, Math.atan2(b, a)] as const);
});
let frame = 0;

export const name = `a frame of ${FIGURES} fighting figures, against the same ${sprites.length} sprites moved by bare PixiJS`;
export const maxRatio = 1.5;
export const ours = (): void => Stage.Ins.step(1 / 60);
export const peer = (): void => {
  frame = (frame + 1) % FRAMES;
  film[frame]!.forEach(([x, y, rotation], i) => {
    copies[i]!.position.set(x, y);
    copies[i]!.rotation = rotation;
  });
  renderer.render(bare);
};
