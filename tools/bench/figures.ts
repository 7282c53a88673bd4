import { readFileSync } from "node:fs";
import type { Container, WebGLRenderer } from "pixi.js";
import { Texture } from "@/engine/assets";
import { Skeleton } from "@/engine/components/Skeleton";
import { Node } from "@/engine/Node";
import { SkeletonData } from "@/engine/skeleton/SkeletonData";
import { Stage } from "@/engine/Stage";
import { resetAll } from "@/extension/basecore/state";
import { silentRenderer } from "./silentCard";

const MODEL = "build/assets/model/1001/1001";

interface Shown {
  renderer: WebGLRenderer;
  root: Container;
}

/** Shows figures that fight, on a graphics card that draws nothing. `adapt` may change their model's JSON. */
export async function showFight(figures: number, adapt = (json: string): string => json): Promise<Shown> {
  const renderer = await silentRenderer();
  const { TextureSource } = await import("pixi.js");
  const { Mirror } = await import("@/engine/render/Mirror");
  const { pictures } = await import("@/engine/render/pictures");

  resetAll();
  const [json, atlasText] = ["json", "atlas"].map((ending) => readFileSync(`${MODEL}.${ending}`, "utf8")) as [string, string];
  const page = new Texture("", 1024, 1024);
  pictures.put(page, () => new TextureSource({ width: 1024, height: 1024 }));
  const data = Object.assign(new SkeletonData(), { text: adapt(json), atlasText, textureNames: ["1001.png"], textures: [page] });

  const scene = new Node();
  for (let i = 0; i < figures; i++) {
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
  return { renderer, root };
}

/** Returns all parts of a kind within a container. */
export const partsOf = <T extends Container>(top: Container, type: new (...options: never[]) => T): T[] =>
  top.children.flatMap((one) => (one instanceof type ? [one] : partsOf(one as Container, type)));
