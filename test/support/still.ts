// Runs in the browser. Only draws frames for screenshots, since drawing is most of the work without a graphics card.
import { Container, WebGLRenderer } from "pixi.js";
import { Dirty } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { isLoading } from "./walk";

const { prototype } = WebGLRenderer;
const { render } = prototype;
let drawing = false;

// Rendering into textures still happens, as screenshots need the textures.
prototype.render = function (this: WebGLRenderer, ...args: Parameters<typeof render>): void {
  if (drawing || !(args[0] instanceof Container)) render.apply(this, args);
} as typeof render;

const frame = (): Promise<number> => new Promise(requestAnimationFrame);

/** Waits until nothing has been loading for some frames. */
export async function settled(): Promise<void> {
  for (let quiet = 0; quiet < 8; await frame()) quiet = isLoading() ? 0 : quiet + 1;
}

/** Draws the scene once. */
export async function draw(): Promise<void> {
  await frame();
  drawing = true;
  Stage.Ins.scene!.markDirty(Dirty.Place);
  await frame();
  await frame();
  drawing = false;
}
