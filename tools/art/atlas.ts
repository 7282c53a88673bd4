// Packs pictures into texture pages and draws each page at once.
import { createHash } from "node:crypto";
import { existsSync, readFileSync } from "node:fs";
import { createRequire } from "node:module";
import encode, { init } from "@jsquash/webp/encode.js";
import { Resvg } from "@resvg/resvg-js";
import type { BundleIndex } from "@/engine/Bundle";
import { save } from "../files";
import { png } from "./png";

/** A drawing in SVG, with the borders (left, top, right, bottom) that keep their size when it is stretched. */
export interface Picture {
  width: number;
  height: number;
  body: string;
  borders?: [number, number, number, number];
}

const pageSize = 2048;
/** Pixels to a unit of the design, since the screens of phones have more than the design is wide. */
export const density = 2;
const gap = 2;

/** A picture's place on a page; equal pictures share it. */
interface Place {
  paths: string[];
  picture: Picture;
  x: number;
  y: number;
}

export interface Page {
  width: number;
  height: number;
  places: Place[];
}

/** Draws groups of pictures into a folder, each on textures named `group`-0 and so on; large ones have a file of their own path. */
export async function drawPictures(folder: string, groups: Map<string, Map<string, Picture>>): Promise<BundleIndex> {
  const pages = [...groups].flatMap(([name, pictures]) => {
    const isLarge = ([, { width, height }]: [string, Picture]): boolean => width * height >= 80_000;
    const alone = [...pictures].filter(isLarge);
    const small = new Map([...pictures].filter((entry) => !isLarge(entry)));
    const large = alone.map(([path, picture]) => ({ file: path, ...picture, places: [{ paths: [path], picture, x: 0, y: 0 }] }));
    return [...large, ...layOut(small).map((page, i) => ({ file: `${name}-${i}`, ...page }))];
  });

  const index: BundleIndex = { files: {}, textures: [], frames: {} };
  for (const { file, ...page } of pages) {
    save(`${folder}/${file}.webp`, await render(page, "webp", density));
    for (const { paths, picture, x, y } of page.places) {
      const { width, height, borders = [] } = picture;
      for (const path of paths) index.frames[path] = [index.textures.length, x, y, width, height, ...borders];
    }
    index.textures.push([`${file}.webp`, page.width, page.height]);
  }
  return index;
}

/** Puts pictures in rows of like height, the tallest first, on as few pages as they need. */
export function layOut(pictures: Map<string, Picture>): Page[] {
  const places = new Map<string, Place>();
  for (const [path, picture] of pictures) {
    const key = JSON.stringify(picture);
    if (places.has(key)) places.get(key)!.paths.push(path);
    else places.set(key, { paths: [path], picture, x: 0, y: 0 });
  }
  const list = [...places.values()].sort((a, b) => b.picture.height - a.picture.height);
  const area = list.reduce((sum, { picture: { width, height } }) => sum + (width + gap) * (height + gap), 0);
  const widest = Math.max(...list.map(({ picture }) => picture.width + 2 * gap));
  const rowWidth = Math.min(pageSize, Math.max(widest, Math.ceil(Math.sqrt(area) * 1.1)));

  const pages: Page[] = [];
  let x = pageSize;
  let y = pageSize;
  let row = 0;
  for (const place of list) {
    const { width, height } = place.picture;
    if (x + width + gap > rowWidth) [x, y, row] = [gap, y + row, height + gap];
    if (y + height + gap > pageSize) {
      [x, y, row] = [gap, gap, height + gap];
      pages.push({ width: 0, height: 0, places: [] });
    }
    const page = pages.at(-1)!;
    Object.assign(place, { x, y });
    page.places.push(place);
    x += width + gap;
    page.width = Math.max(page.width, x);
    page.height = Math.max(page.height, y + height + gap);
  }
  return pages;
}

/** Draws a page; one that was drawn before comes from the cache. */
export async function render({ width, height, places }: Page, format: "png" | "webp", scale = 1): Promise<Uint8Array> {
  const part = ({ picture: { width, height, body }, x, y }: Place) =>
    `<svg x="${x}" y="${y}" width="${width}" height="${height}">${body}</svg>`;
  const drawing = svg(width, height, scale, places.map(part).join(""));
  const kind = format === "png" ? "in few colours" : "with edges";
  const file = `.cache/art/${createHash("sha1").update(`${drawing} ${kind}`).digest("hex")}.${format}`;
  if (existsSync(file)) return readFileSync(file);
  const image = new Resvg(drawing, { font: { loadSystemFonts: false } }).render();
  const bytes = format === "png" ? png(image) : await webp(image, places, scale);
  save(file, bytes);
  return bytes;
}

/** A drawing in which paints are named after their colours. */
function svg(width: number, height: number, scale: number, content: string): string {
  const paints = new Set(content.match(/\b(down-\w+-\w+|glow-\w+)\b/g));
  const defs = [...paints].map((id) => {
    const [, top, bottom] = id.split("-");
    const end = (more: string): string => `<stop stop-color="#${top}"/><stop offset="1" stop-color="${more}/>`;
    if (!bottom) return `<radialGradient id="${id}">${end(`#${top}" stop-opacity="0"`)}</radialGradient>`;
    return `<linearGradient id="${id}" x2="0" y2="1">${end(`#${bottom}"`)}</linearGradient>`;
  });
  const size = `width="${width * scale}" height="${height * scale}" viewBox="0 0 ${width} ${height}"`;
  return `<svg xmlns="http://www.w3.org/2000/svg" ${size}><defs>${defs.join("")}</defs>${content}</svg>`;
}

/** A stretched picture blends its last pixels with those beside them, so its edges are drawn once more around it. */
export function drawEdges(pixels: Uint32Array, pageWidth: number, { picture, x, y }: Pick<Place, "x" | "y" | "picture">, scale = 1): void {
  const [left, top] = [Math.round(x * scale), Math.round(y * scale)];
  const [right, bottom] = [Math.round((x + picture.width) * scale), Math.round((y + picture.height) * scale)];
  if (!left || !top) return; // Alone on its page.
  for (let row = top * pageWidth; row < bottom * pageWidth; row += pageWidth) {
    pixels[row + left - 1] = pixels[row + left]!;
    pixels[row + right] = pixels[row + right - 1]!;
  }
  const copy = (to: number, from: number): unknown =>
    pixels.copyWithin(to * pageWidth + left - 1, from * pageWidth + left - 1, from * pageWidth + right + 1);
  copy(top - 1, top);
  copy(bottom, bottom - 1);
}

/** Without loss, and half as large as a PNG. */
async function webp({ pixels, width, height }: ReturnType<Resvg["render"]>, places: Place[], scale: number): Promise<Uint8Array> {
  const data = new Uint8ClampedArray(pixels);
  for (let i = 0; i < data.length; i += 4) {
    const alpha = data[i + 3]!;
    if (alpha && alpha < 255) for (let j = i; j < i + 3; j++) data[j] = (data[j]! * 255) / alpha;
  }
  for (const place of places) drawEdges(new Uint32Array(data.buffer), width, place, scale);
  await encoder;
  return new Uint8Array(await encode({ data, width, height } as ImageData, { lossless: 1 }));
}

const require = createRequire(import.meta.url);
const codec = new WebAssembly.Module(readFileSync(require.resolve("@jsquash/webp/codec/enc/webp_enc_simd.wasm")));
const encoder = (init as (module: WebAssembly.Module) => Promise<unknown>)(codec);
