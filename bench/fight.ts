import { readFileSync } from "node:fs";
import type { Container, Sprite } from "pixi.js";
import { Texture } from "@/engine/assets";
import { Skeleton } from "@/engine/components/Skeleton";
import { Node } from "@/engine/Node";
import { SkeletonData } from "@/engine/skeleton/SkeletonData";
import { Stage } from "@/engine/Stage";
import { resetAll } from "@/extension/basecore/state";
import { silentRenderer } from "../tools/bench/silentCard";

const renderer = await silentRenderer();
const pixi = await import("pixi.js");
const { Mirror } = await import("@/engine/render/Mirror");
const { pictures } = await import("@/engine/render/pictures");

const [FIGURES, FRAMES] = [10, 36];
const MODEL = "build/assets/model/1001/1001";

resetAll();
const [text, atlasText] = ["json", "atlas"].map((ending) => readFileSync(`${MODEL}.${ending}`, "utf8")) as [string, string];
const page = new Texture("", 1024, 1024);
pictures.put(page, () => new pixi.TextureSource({ width: 1024, height: 1024 }));
const data = Object.assign(new SkeletonData(), { text, atlasText, textureNames: ["1001.png"], textures: [page] });

const scene = new Node();
for (let i = 0; i < FIGURES; i++) {
  const node = new Node();
  node.setPosition((i % 5) * 100, Math.floor(i / 5) * 100);
  scene.addChild(node);
  const skeleton = node.addComponent(Skeleton);
  skeleton.skeletonData = data;
  skeleton.setAnimation(0, "attack", true);
}
const { root } = new Mirror(renderer);
Stage.Ins.run(scene);
Stage.Ins.step(0);

const spritesOf = (top: Container): Sprite[] =>
  top.children.flatMap((one) => (one instanceof pixi.Sprite ? [one] : spritesOf(one as Container)));
const sprites = spritesOf(root);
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
