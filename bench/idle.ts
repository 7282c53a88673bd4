import type { Renderer } from "pixi.js";
import { Label } from "@/engine/components/Label";
import { Sprite } from "@/engine/components/Sprite";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { resetAll } from "@/extension/basecore/state";

// PixiJS asks for the browser while it loads.
Object.assign(globalThis, { navigator: globalThis.navigator ?? { userAgent: "" } });
const { Mirror } = await import("@/engine/render/Mirror");

const [ROUNDS, FRAMES] = [100, 1000];

/** Milliseconds for some frames in which nothing changes. */
function cost(nodes: number): number {
  let draws = 0;
  new Mirror({ resolution: 1, render: () => draws++ } as unknown as Renderer);
  const scene = new Node();
  for (let i = 0; i < nodes; i++) {
    const node = new Node();
    if (i % 2) node.addComponent(Sprite);
    else node.addComponent(Label);
    scene.addChild(node);
  }
  Stage.Ins.run(scene);
  Stage.Ins.step(0);
  draws = 0;
  const times = Array.from({ length: ROUNDS }, () => {
    const start = performance.now();
    for (let i = 0; i < FRAMES; i++) Stage.Ins.step(1 / 60);
    return performance.now() - start;
  });
  // The next scene has a stage and a mirror of its own.
  resetAll();
  if (draws) throw new Error("it draws though nothing changed");
  return times.sort((a, b) => a - b)[ROUNDS / 2]!;
}

export const name = "a frame in which nothing changes, with 10,000 sprites and labels against 10";
export const maxRatio = 1.3;
export function ratio(): number {
  cost(10);
  return cost(10_000) / cost(10);
}
