// Runs in the browser: has it draw a frame only when a picture is taken. Where no graphics card helps, that's most of the work.
import { Container, WebGLRenderer } from "pixi.js";
import { Dirty } from "@/engine/Node";
import { Stage } from "@/engine/Stage";

const { prototype } = WebGLRenderer;
const { render } = prototype;
let drawing = false;

// What is drawn into textures stays in the picture.
prototype.render = function (this: WebGLRenderer, ...args: Parameters<typeof render>): void {
  if (drawing || !(args[0] instanceof Container)) render.apply(this, args);
} as typeof render;

const frame = (): Promise<number> => new Promise(requestAnimationFrame);

/** Draws the scene as it is now. */
export async function draw(): Promise<void> {
  await frame();
  drawing = true;
  Stage.Ins.scene!.change(Dirty.Place);
  await frame();
  await frame();
  drawing = false;
}
