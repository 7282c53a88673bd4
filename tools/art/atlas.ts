// Packs pictures into texture pages and draws each page at once; a page that was drawn before comes from the cache.
import { createHash } from "node:crypto";
import { existsSync, mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { Resvg } from "@resvg/resvg-js";
import type { BundleIndex } from "@/engine/Bundle";

/** A drawing in SVG, with the borders (left, top, right, bottom) that keep their size when it is stretched. */
export interface Picture {
  width: number;
  height: number;
  body: string;
  borders?: [number, number, number, number];
}

const pageSize = 2048;
const gap = 2;

type Placed = [path: string, x: number, y: number];

/** Draws pictures on textures named `name`-0 and so on; those of an area from `large` on have their own. */
export function drawPictures(name: string, pictures: Map<string, Picture>, save: (file: string, png: Uint8Array) => void, large = 80_000): BundleIndex {
  const index: BundleIndex = { files: {}, textures: [], frames: {} };
  const page = (file: string, width: number, height: number, placed: Placed[]) => {
    const content = placed.map(([path, x, y]) => place(pictures.get(path)!, x, y)).join("");
    save(file, render(svg(width, height, content)));
    for (const [path, x, y] of placed) {
      const picture = pictures.get(path)!;
      index.frames[path] = [index.textures.length, x, y, picture.width, picture.height, ...(picture.borders ?? [])];
    }
    index.textures.push([file, width, height]);
  };

  const same = new Map<string, string>();
  const paths = [...pictures].flatMap(([path, picture]) => {
    const key = JSON.stringify(picture);
    if (same.has(key)) return [];
    same.set(key, path);
    return [path];
  });
  const isLarge = (path: string) => pictures.get(path)!.width * pictures.get(path)!.height >= large;
  for (const path of paths.filter(isLarge)) page(`${path}.png`, pictures.get(path)!.width, pictures.get(path)!.height, [[path, 0, 0]]);
  shelves(paths.filter((path) => !isLarge(path)), pictures).forEach(({ width, height, placed }, i) => page(`${name}-${i}.png`, width, height, placed));
  for (const [path, picture] of pictures) index.frames[path] ??= index.frames[same.get(JSON.stringify(picture))!]!;
  return index;
}

/** Rows of pictures of like height, tallest first. */
function shelves(paths: string[], pictures: Map<string, Picture>): { width: number; height: number; placed: Placed[] }[] {
  const pages: { width: number; height: number; placed: Placed[] }[] = [];
  const area = paths.reduce((sum, path) => sum + (pictures.get(path)!.width + gap) * (pictures.get(path)!.height + gap), 0);
  const widest = Math.max(...paths.map((path) => pictures.get(path)!.width + 2 * gap));
  const rowWidth = Math.min(pageSize, Math.max(widest, Math.ceil(Math.sqrt(area) * 1.1)));
  let x = pageSize;
  let y = pageSize;
  let row = 0;
  for (const path of paths.sort((a, b) => pictures.get(b)!.height - pictures.get(a)!.height)) {
    const { width, height } = pictures.get(path)!;
    if (x + width + gap > rowWidth) [x, y, row] = [gap, y + row, height + gap];
    if (y + height + gap > pageSize) {
      [x, y, row] = [gap, gap, height + gap];
      pages.push({ width: 0, height: 0, placed: [] });
    }
    const page = pages.at(-1)!;
    page.placed.push([path, x, y]);
    x += width + gap;
    page.width = Math.max(page.width, x);
    page.height = Math.max(page.height, y + height + gap);
  }
  return pages;
}

/** A whole drawing; paints named after their colours are defined here. */
export function svg(width: number, height: number, content: string): string {
  const paints = new Set(content.match(/down-\w+-\w+/g));
  const defs = [...paints].map((id) => {
    const [, top, bottom] = id.split("-");
    return `<linearGradient id="${id}" x2="0" y2="1"><stop stop-color="#${top}"/><stop offset="1" stop-color="#${bottom}"/></linearGradient>`;
  });
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><defs>${defs.join("")}</defs>${content}</svg>`;
}

/** A drawing at a place, cut at its edges. */
export function place({ width, height, body }: Picture, x: number, y: number): string {
  return `<svg x="${x}" y="${y}" width="${width}" height="${height}">${body}</svg>`;
}

export function render(drawing: string): Uint8Array {
  const file = `.cache/art/${createHash("sha1").update(drawing).digest("hex")}.png`;
  if (existsSync(file)) return readFileSync(file);
  const png = new Resvg(drawing, { font: { loadSystemFonts: false } }).render().asPng();
  mkdirSync(".cache/art", { recursive: true });
  writeFileSync(file, png);
  return png;
}
