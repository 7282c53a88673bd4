// Runs in the browser: a scene with every way to draw, on a grid of cells.
import { CustomListRender } from "@/core/render/CustomListRender";
import { fetchTexture, SpriteFrame, Texture } from "@/engine/assets";
import { capture } from "@/engine/capture";
import { Label } from "@/engine/components/Label";
import { Mask } from "@/engine/components/Mask";
import { RichText } from "@/engine/components/RichText";
import { Skeleton } from "@/engine/components/Skeleton";
import { Sprite } from "@/engine/components/Sprite";
import { effects } from "@/engine/effects";
import type { Point } from "@/engine/geometry";
import { Material } from "@/engine/Material";
import { Node } from "@/engine/Node";
import { startHost } from "@/engine/render/host";
import { SkeletonData } from "@/engine/skeleton/SkeletonData";
import { Stage } from "@/engine/Stage";

const CELL = 80;

function picture(width: number, height: number, ...colors: string[]): SpriteFrame {
  const canvas = Object.assign(document.createElement("canvas"), { width, height });
  const context = canvas.getContext("2d")!;
  colors.forEach((color, i) => {
    context.fillStyle = color;
    context.fillRect((i * width) / colors.length, 0, width / colors.length, height);
  });
  return new SpriteFrame(new Texture(canvas.toDataURL(), width, height));
}

/** A triangle of one colour, by default a see-through grey that is already multiplied by its opacity. What is dark in it turns `dark`. */
function model(dark = "ff0000", color: readonly number[] = [64, 64, 64, 128]): SkeletonData {
  const canvas = Object.assign(document.createElement("canvas"), { width: 40, height: 40 });
  const pixels = new Uint8ClampedArray(6400).map((_, i) => color[i % 4]!);
  canvas.getContext("2d")!.putImageData(new ImageData(pixels, 40), 0, 0);
  const mesh = { type: "mesh", uvs: [0, 0, 1, 0, 1, 1], triangles: [0, 1, 2], vertices: [0, 40, 40, 40, 40, -40] };
  const json = {
    bones: [{ name: "root" }],
    slots: [{ name: "slot", bone: "root", attachment: "grey", dark }],
    skins: [{ name: "default", attachments: { slot: { grey: mesh } } }],
  };
  const data = Object.assign(new SkeletonData(), { text: JSON.stringify(json), atlasText: "page.png\ngrey\n  xy: 0, 0\n  size: 40, 40\n" });
  data.addPage("page.png", new Texture(canvas.toDataURL(), 40, 40));
  return data;
}

async function start(): Promise<Node> {
  Object.assign(document.body.style, { margin: "0", height: "100vh", background: "#000" });
  await startHost(document.body);
  const scene = new Node("scene");
  Stage.Ins.run(scene);
  return scene;
}

/** Draws a single still picture in the middle of the page. */
export async function drawOne(): Promise<void> {
  const sprite = (await start()).addComponent(Sprite);
  sprite.frame = new SpriteFrame(new Texture("/picture.svg", 40, 40));
}

/** Draws two numbers. One of them leaves the scene after a moment, and comes back once the game's letters are there. */
export async function drawNumbers(): Promise<void> {
  const scene = await start();
  const draw = (y: number): Node => {
    const node = new Node();
    scene.addChild(node);
    node.y = y;
    Object.assign(node.addComponent(Label), { string: "1234567890", fontSize: 60 });
    return node;
  };
  draw(0);
  const closed = draw(100);
  await new Promise((done) => setTimeout(done, 200));
  closed.removeFromParent();
  const timer = setInterval(() => {
    if (!document.fonts.size) return;
    clearInterval(timer);
    scene.addChild(closed);
  }, 200);
}

/** Draws a row of pictures with a file each. Returns where they are on the page. */
export async function drawMany(): Promise<Record<string, [x: number, y: number]>> {
  const scene = await start();
  const places: Record<string, [number, number]> = {};
  for (let i = 0; i < 30; i++) {
    const node = new Node();
    scene.addChild(node);
    node.x = 20 * i - 300;
    node.setSize(20, 20);
    Object.assign(node.addComponent(Sprite), { fit: true, frame: picture(10 + i, 10, "#ff8000") });
    places[i] = [innerWidth / 2 + node.x, innerHeight / 2];
  }
  await new Promise((done) => setTimeout(done, 500));
  return places;
}

/** Draws black models that turn into these colours, each behind a plain picture. Counts the calls to the graphics card for a frame. */
export async function drawTogether(...colors: string[]): Promise<Record<string, [x: number, y: number]>> {
  const scene = await start();
  const frame = picture(40, 40, "#ff8000");
  const places = colors.map((color, i): [string, [number, number]] => {
    const node = new Node();
    scene.addChild(node);
    node.x = 90 * i - 300;
    node.addComponent(Skeleton).skeletonData = model(color, [0, 0, 0, 255]);
    const above = new Node();
    node.addChild(above);
    above.y = -60;
    above.setSize(20, 20);
    Object.assign(above.addComponent(Sprite), { fit: true, frame });
    return [color, [innerWidth / 2 + node.x + 25, innerHeight / 2]];
  });
  await new Promise((done) => setTimeout(done, 500));
  let calls = 0;
  const card = WebGL2RenderingContext.prototype;
  const { drawElements } = card;
  card.drawElements = function (...call) {
    calls++;
    drawElements.apply(this, call);
  };
  scene.scale = 0.999;
  await new Promise((done) => setTimeout(done, 200));
  document.body.dataset.calls = String(calls);
  return Object.fromEntries(places);
}

/** Shows the picture at an address, and then what stands there later. */
export async function drawNews(forget: () => Promise<void>): Promise<void> {
  const scene = await start();
  for (let i = 0; i < 2; i++) {
    const node = new Node();
    scene.addChild(node);
    const texture = new Texture(`${location.origin}/news.svg`, 40, 40);
    await fetchTexture.value!(texture);
    node.addComponent(Sprite).frame = new SpriteFrame(texture);
    await new Promise((done) => setTimeout(done, 200));
    await forget();
  }
}

/** Shows many large pictures one after the other, and then some of them again. */
export async function drawAgain(): Promise<void> {
  const scene = await start();
  const pictureOf = (color: string): SpriteFrame => {
    const size = 'width="2048" height="2048"';
    const drawing = `<svg xmlns="http://www.w3.org/2000/svg" ${size}><rect fill="${color}" ${size}/></svg>`;
    return new SpriteFrame(new Texture(`data:image/svg+xml,${encodeURIComponent(drawing)}`, 2048, 2048));
  };
  const show = async (frame: SpriteFrame): Promise<Node> => {
    const node = new Node();
    scene.addChild(node);
    node.setSize(CELL, CELL);
    Object.assign(node.addComponent(Sprite), { fit: true, frame });
    await fetchTexture.value!(frame.texture);
    await new Promise((done) => setTimeout(done, 200));
    return node;
  };
  const behind = await show(pictureOf("#ff0000"));
  behind.culled = true;
  const first = await show(pictureOf("#ff8000"));
  first.active = false;
  // Another texture of the same file.
  (await show(pictureOf("#ff8000"))).destroy();
  const others = Array.from({ length: 18 }, (_, i) => pictureOf(`#0000${i + 10}`));
  for (const frame of others.slice(0, 16)) (await show(frame)).destroy();
  await new Promise((done) => setTimeout(done, 1000));
  (await show(others[16]!)).destroy();
  // A screen needs the picture that would be the next to go, and a new one.
  const next = others[7]!;
  await fetchTexture.value!(next.texture);
  (await show(others[17]!)).destroy();
  (await show(next)).destroy();
  behind.culled = false;
  first.active = true;
}

/** Draws everything. Returns the point on the page at which to check each drawing. */
export async function drawAll(): Promise<Record<string, [x: number, y: number]>> {
  const scene = await start();
  const places: Record<string, [number, number]> = {};
  const scale = innerHeight / Stage.Ins.size.height;
  const mark = (name: string, { x, y }: Point): void => void (places[name] = [innerWidth / 2 + x * scale, innerHeight / 2 - y * scale]);
  const cell = (name: string, aside = 0): Node => {
    const index = Object.keys(places).length;
    const node = new Node(name);
    node.setPosition(-300 + (index % 7) * 100, 500 - Math.floor(index / 7) * 100);
    node.setSize(CELL, CELL);
    scene.addChild(node);
    mark(name, { x: node.x + aside, y: node.y });
    return node;
  };
  const sprite = (node: Node, frame: SpriteFrame): Sprite => Object.assign(node.addComponent(Sprite), { fit: true, frame });

  const orange = picture(40, 40, "#ff8000");
  for (const name of Object.keys(effects)) {
    const { params } = effects[name]!;
    const material = new Material(name);
    for (const [param, type] of Object.entries(params)) {
      material.set(param, { float: 0.5, vec2: [0.5, 0.5], vec4: [0, 0.5, 0, 1], sampler2D: orange }[type]);
    }
    sprite(cell(name), orange).addMaterial(material);
  }

  const halves = picture(40, 40, "#ff0000", "#0000ff");
  sprite(cell("tinted", -20), halves).node.color = 0x800000;
  sprite(cell("flipped", -20), halves).flipX = true;
  Object.assign(sprite(cell("filled", -30), halves), { fill: "horizontal", fillRange: 0.25 });
  Object.assign(sprite(cell("not filled", -10), halves), { fill: "horizontal", fillRange: 0.25 });
  const { texture } = picture(120, 40, "#00ff00", "#ff0000", "#0000ff");
  const filled = Object.assign(sprite(cell("filled later", 20), new SpriteFrame(texture, 40, 0, 80)), { fill: "horizontal", fillRange: 0 });

  const masked = cell("masked");
  masked.addComponent(Mask);
  const wide = new Node();
  masked.addChild(wide);
  wide.setSize(CELL * 2, CELL);
  sprite(wide, orange);
  mark("beyond the mask", { x: masked.x + CELL / 2 + 5, y: masked.y });

  const copied = sprite(cell("captured", -20), halves);
  const plate = Object.assign(picture(40, 40, "#ff8000"), { borders: [4, 4, 4, 4] });
  const greyed = sprite(cell("greyed later"), plate);

  const mixed = cell("like parts together");
  for (const [name, parts] of Object.entries({ one: { back: "#ff0000", front: "#00ff00" }, other: { back: "#0000ff" } })) {
    const child = new Node(name);
    mixed.addChild(child);
    for (const [part, color] of Object.entries(parts)) {
      const node = new Node(part);
      child.addChild(node);
      node.setSize(CELL, CELL);
      sprite(node, picture(4, 4, color));
    }
  }
  mixed.addComponent(CustomListRender);

  for (const [name, string] of [["text", "■"], ["number", "8"]] as const) {
    const label = Object.assign(cell(name).addComponent(Label), { string, fontSize: 90, outlineWidth: 8, outlineColor: 0xff00ff });
    label.node.color = 0x00ff00;
  }
  const painted = Object.assign(cell("text in other colours").addComponent(Label), { string: "■", fontSize: 90, outlineWidth: 8 });
  const paint = new Material("label-color-gradual");
  for (const name of ["beginColor", "endColor"]) paint.set(name, [0, 0, 1, 1]);
  painted.addMaterial(paint);
  Object.assign(cell("rich text").addComponent(RichText), { string: "<color=#123456>■</color>", fontSize: 90 });
  const grown = Object.assign(cell("text that has grown").addComponent(Label), { string: "a line of small letters", fontSize: 12 });
  grown.node.color = 0x00ff00;
  cell("model", 25).addComponent(Skeleton).skeletonData = model();

  // Waits for the pictures to load.
  await new Promise((done) => setTimeout(done, 500));
  copied.frame = capture(scene.find("flipped")!);
  filled.fillRange = 1;
  greyed.addMaterial(new Material("2d-gray-sprite"));
  Object.assign(grown, { string: "■", fontSize: 90 });
  return places;
}
