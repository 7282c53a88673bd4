import roundLetters from "@fontsource-variable/fredoka/files/fredoka-latin-wght-normal.woff2";
import { Ticker, WebGLRenderer } from "pixi.js";
import "pixi.js/filters";
import "pixi.js/graphics";
import "pixi.js/mesh";
import "pixi.js/unsafe-eval";
import { LogMgr } from "@/extension/log/LogMgr";
import type { Host } from "@/platform/host";
import { fetchTexture, measurePicture } from "../assets";
import { TextDrawable } from "../components/Label";
import type { Point } from "../geometry";
import { Stage } from "../Stage";
import { TouchDispatcher } from "../Touch";
import { GAME_FONT, lateFonts } from "../typefaces";
import { Mirror } from "./Mirror";
import { pictures } from "./pictures";
import { PictureSource } from "./PictureSource";
import "./twoColors";

const WIDTH = 720;
const HEIGHTS = { least: 1280, most: 1600 };
/** Longest frame. A longer pause, as of a hidden page, counts as one such frame. */
const MAX_STEP_SECONDS = 0.1;
/** A page that stays dark for so long has lost the graphics card for good: only another page may get it back. */
const DARK_SECONDS = 10;
/** Half of a display's frame. A frame may come this much too early. */
const HALF_FRAME_MILLISECONDS = 8;
/** Pixels per line, for wheels that count in lines. */
const LINE = 40;
/** Longest wait for the game's letters. */
const LETTERS_MILLISECONDS = 3000;

/** Draws the scene on a canvas in `parent`, frame after frame. Goes on with the new scene after `resetAll`. */
export async function startHost(parent: HTMLElement): Promise<void> {
  const renderer = new WebGLRenderer();
  // PixiJS would ask for frames of its own.
  Ticker.system.autoStart = false;
  const letters = new FontFace(GAME_FONT, `url("${roundLetters}")`, { weight: "300 600" }).load().then(
    (font) => void document.fonts.add(font),
    (error: unknown) => LogMgr.logError("font", error),
  );
  const longEnough = new Promise((next) => setTimeout(next, LETTERS_MILLISECONDS));
  const ready = renderer.init({ manageImports: false, antialias: true, backgroundColor: 0x2c2452 });
  await Promise.all([ready, Promise.race([letters, longEnough])]);
  rememberMaxAnisotropy(renderer);
  const { canvas } = renderer;
  Object.assign(canvas.style, { position: "absolute", inset: "0", margin: "auto", touchAction: "none" });
  canvas.style.setProperty("--top", "env(safe-area-inset-top, 0px)");
  canvas.style.setProperty("--bottom", "env(safe-area-inset-bottom, 0px)");
  parent.append(canvas);
  listen(canvas);

  fetchTexture.value = pictures.fetch;
  measurePicture.value = PictureSource.measure;
  let hasResized = true;
  let pixelRatio = 0;
  /** The stage for which the renderer was last prepared. */
  let stage: Stage | undefined;
  let mirror: Mirror | undefined;
  let lastFrameTime = performance.now();
  let darkSeconds = 0;
  new ResizeObserver(() => {
    hasResized = true;
  }).observe(parent);
  // A hidden page may lose the graphics card's memory, and with it pictures and painted texts.
  canvas.addEventListener("webglcontextrestored", () => {
    // PixiJS itself forgets only the first 16 of the textures that were bound. The others would be black.
    renderer.resetState();
    PictureSource.forgetCopies();
    stage = undefined;
  });
  // Texts that didn't wait for the letters are laid out and painted anew, those of closed screens as they open.
  void letters.then(() => {
    lateFonts.value++;
    for (const text of Stage.Ins.scene?.getComponentsInChildren(TextDrawable) ?? []) Stage.Ins.arrange(text);
    stage = undefined;
  });

  const prepare = (): void => {
    const isNewStage = stage !== Stage.Ins;
    // A window that moves to another display may keep its size.
    if (!isNewStage && !hasResized && pixelRatio === devicePixelRatio) return;
    hasResized = false;
    pixelRatio = devicePixelRatio;
    const { resolution } = renderer;
    fit(parent, renderer);
    pictures.sharpen();
    // Texts are painted for one resolution.
    if (isNewStage || renderer.resolution !== resolution) {
      mirror?.destroy();
      mirror = new Mirror(renderer);
    }
    mirror!.isOutdated = true;
    stage = Stage.Ins;
    stage.report = (error) => LogMgr.logError("frame", error);
  };
  const frame = (now: number): void => {
    requestAnimationFrame(frame);
    const { frameRate } = Stage.Ins;
    if (frameRate && now - lastFrameTime < 1000 / frameRate - HALF_FRAME_MILLISECONDS) return;
    const dt = Math.min((now - lastFrameTime) / 1000, MAX_STEP_SECONDS);
    lastFrameTime = now;
    darkSeconds = renderer.context.isLost ? darkSeconds + dt : 0;
    if (darkSeconds >= DARK_SECONDS) {
      darkSeconds = -Infinity;
      LogMgr.logError("the graphics card is lost");
      // Waits for the network, else there would be no page any more. Meanwhile, the report leaves.
      (globalThis as Host).loadAnew?.();
    }
    prepare();
    Stage.Ins.step(Math.max(dt, 0) * Stage.Ins.speed);
  };
  prepare();
  requestAnimationFrame(frame);
}

/** Keeps a value that PixiJS reads for each texture. Each read would wait until the graphics card has finished its work. */
function rememberMaxAnisotropy({ gl, context }: WebGLRenderer): void {
  const maxAnisotropy = context.extensions.anisotropicFiltering?.MAX_TEXTURE_MAX_ANISOTROPY_EXT;
  if (!maxAnisotropy) return;
  const getParameter = gl.getParameter.bind(gl);
  const value = getParameter(maxAnisotropy) as number;
  gl.getParameter = (parameter: number) => (parameter === maxAnisotropy ? value : (getParameter(parameter) as unknown));
}

/** Sets the canvas's height by the window's shape, within bounds. A wide window shows more of the scene beside the canvas. */
function fit(parent: HTMLElement, renderer: WebGLRenderer): void {
  const { clientWidth, clientHeight } = parent;
  if (!clientWidth || !clientHeight) return;
  const height = Math.round(Math.min(Math.max((WIDTH * clientHeight) / clientWidth, HEIGHTS.least), HEIGHTS.most));
  const scale = Math.min(clientWidth / WIDTH, clientHeight / height);
  const side = Math.floor((clientWidth / scale - WIDTH) / 2);
  const { canvas } = renderer;
  renderer.resize(WIDTH + 2 * side, height, scale * Math.min(devicePixelRatio, 3));
  canvas.style.width = `${(WIDTH + 2 * side) * scale}px`;
  canvas.style.height = `${height * scale}px`;

  const barHeight = (clientHeight - height * scale) / 2;
  const style = getComputedStyle(canvas);
  const coveredAt = (edge: string): number => Math.max(Number.parseFloat(style.getPropertyValue(edge)) - barHeight, 0) / scale || 0;
  Stage.Ins.resize(WIDTH, height, coveredAt("--top"), coveredAt("--bottom"), side);
}

function listen(canvas: HTMLCanvasElement): void {
  const pointOf = ({ clientX, clientY }: MouseEvent): Point => {
    const { left, top, width, height } = canvas.getBoundingClientRect();
    const { size, side } = Stage.Ins;
    return { x: ((clientX - left) / width - 0.5) * (size.width + 2 * side), y: (0.5 - (clientY - top) / height) * size.height };
  };
  const forward = (name: string, type: "start" | "move" | "end" | "cancel", source: HTMLElement | Window): void =>
    source.addEventListener(name, (event) => {
      const { pointerId, button, isPrimary } = event as PointerEvent;
      if (type === "start" && button > 0) return;
      const { x, y } = pointOf(event as PointerEvent);
      TouchDispatcher.Ins.input(type, x, y, pointerId, event.timeStamp, isPrimary);
      // Browsers open keyboards, windows and sound only during the event of a lifted finger.
      if (type === "end") TouchDispatcher.Ins.handle();
    });
  forward("pointerdown", "start", canvas);
  // A finger that leaves the canvas still moves and ends its touch.
  forward("pointermove", "move", window);
  forward("pointerup", "end", window);
  forward("pointercancel", "cancel", window);
  canvas.addEventListener("pointermove", (event) => {
    if (event.pointerType === "mouse" && !event.buttons) canvas.style.cursor = TouchDispatcher.Ins.cursor(pointOf(event));
  });
  for (const name of ["pointermove", "pointerdown", "pointerup"] as const) {
    canvas.addEventListener(name, (event) => {
      if (event.pointerType === "mouse") TouchDispatcher.Ins.onMouseMove?.(pointOf(event), event.buttons);
    });
  }
  const onWheel = (event: WheelEvent): void => {
    // The browser zooms with this.
    if (event.ctrlKey) return;
    event.preventDefault();
    const unit = (event.deltaMode ? LINE : 1) * (Stage.Ins.size.height / canvas.clientHeight);
    TouchDispatcher.Ins.wheel(pointOf(event), { x: event.deltaX * unit, y: event.deltaY * unit });
  };
  canvas.addEventListener("wheel", onWheel, { passive: false });
  canvas.addEventListener("contextmenu", (event) => event.preventDefault());
}
