import { readFile } from "node:fs/promises";
import type { Container, Renderer } from "pixi.js";
import { Bundle } from "@/engine/Bundle";
import { Skeleton } from "@/engine/components/Skeleton";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { SpineAsset } from "@/extension/resources/parsers/assets";
import { files } from "@/platform/files";
import "@/extension/resources/ResourceManager";

/** Has come at once. */
class Image {
  width = 512;
  height = 512;
  naturalWidth = 512;
  decode = (): Promise<void> => Promise.resolve();
}
// PixiJS asks for the browser while it loads.
Object.assign(globalThis, { navigator: globalThis.navigator ?? { userAgent: "" }, Image });
const pixi = await import("pixi.js");
const { Mirror } = await import("@/engine/render/Mirror");

files.use({ read: async (path) => new Uint8Array(await readFile(`build/assets/${path}`)), url: (path) => path });
const MODELS = ["1001", "1002", "1003", "1004", "1005", "2001", "2002", "2003", "2004", "2005"];

const place = (root: Container): void => pixi.updateRenderGroupTransforms(root.renderGroup, true);
let drawn: Container | undefined;
const renderer = {
  resolution: 1,
  render(root: Container) {
    drawn = root;
    root.enableRenderGroup();
    place(root);
  },
};
new Mirror(renderer as unknown as Renderer);
const scene = new Node();
for (const [i, model] of MODELS.entries()) {
  const node = new Node(model);
  node.setPosition(i * 60 - 300, 0);
  scene.addChild(node);
  const figure = node.addComponent(Skeleton);
  figure.skeletonData = await Bundle.asset(`model/${model}/${model}`, SpineAsset);
  figure.setAnimation(0, "attack", true);
}
Stage.Ins.run(scene);
Stage.Ins.step(1 / 60);
await new Promise((done) => setTimeout(done, 10));

/** As many sprites, each in a group of its figure. */
const bare = new pixi.Container();
const sprites: Container[] = [];
const leaves = (node: Container): number => (node.children.length ? node.children.reduce((sum, child) => sum + leaves(child), 0) : 1);
const each = leaves(drawn!) / MODELS.length;
for (const _ of MODELS) {
  const group = new pixi.Container();
  bare.addChild(group);
  for (let i = 0; i < each; i++) sprites.push(group.addChild(new pixi.Sprite()));
}
bare.enableRenderGroup();

let frame = 0;
export const name = "a frame of ten fighting figures, against as many sprites moved by bare PixiJS";
/** Theirs are moved alone; ours follow their bones. */
export const bar = 9;
export const ours = (): void => Stage.Ins.step(1 / 60);
export const peer = (): void => {
  frame++;
  for (const [i, sprite] of sprites.entries()) {
    sprite.position.set((frame + i) % 100, i);
    sprite.rotation = frame / 50 + i;
    sprite.scale.set(1 + (frame % 10) / 100);
  }
  place(bare);
};
