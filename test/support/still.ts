// Runs in the browser: has it draw a frame only when a picture is taken. Where no graphics card helps, that's most of the work.
import { Container, WebGLRenderer } from "pixi.js";
import { Dirty } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { isLoading } from "./walk";

const { prototype } = WebGLRenderer;
const { render } = prototype;
let drawing = false;

// What is drawn into textures stays in the picture.
prototype.render = function (this: WebGLRenderer, ...args: Parameters<typeof render>): void {
  if (drawing || !(args[0] instanceof Container)) render.apply(this, args);
} as typeof render;

const frame = (): Promise<number> => new Promise(requestAnimationFrame);

/** Nothing is loaded, nor has been for some frames. */
export async function settled(): Promise<void> {
  for (let quiet = 0; quiet < 8; await frame()) quiet = isLoading() ? 0 : quiet + 1;
}

/** Draws the scene as it is now. */
export async function draw(): Promise<void> {
  await frame();
  drawing = true;
  Stage.Ins.scene!.change(Dirty.Place);
  await frame();
  await frame();
  drawing = false;
}
