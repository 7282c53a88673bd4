// Packs pictures into texture pages. The pages are SVG: browsers render them as fast as they decode pixels, at a tenth of the size.
import type { BundleIndex } from "@/engine/Bundle";
import { save } from "../files";

/** An SVG drawing. `borders` (left, top, right, bottom) keep their size when it's stretched. */
export interface Picture {
  width: number;
  height: number;
  body: string;
  borders?: [number, number, number, number];
}

const pageSize = 2048;
/** Side length if the pictures don't fit on one page, since a screen only shows a few of so many. */
const smallPageSize = 1024;
/** Pixels per design unit, since phone screens have more pixels than the design is wide. */
export const density = 2;
/** Area of a picture that gets a file of its own. */
const LARGE = 80_000;
/** Units between pictures, enough to keep them from blending with each other down to an eighth of their size. */
const gap = 4;

/** A picture's position on a page. Equal pictures share one. */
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

/** Draws groups of pictures into a folder, on textures named `group`-0 and so on. Large pictures have a file of their own. */
export function drawPictures(folder: string, groups: Map<string, Map<string, Picture>>): BundleIndex {
  const pages: (Page & { file: string })[] = [];
  for (const [name, pictures] of groups) {
    const smallPictures = new Map<string, Picture>();
    for (const [path, picture] of pictures) {
      const { width, height } = picture;
      if (width * height < LARGE) smallPictures.set(path, picture);
      else pages.push({ file: path, width, height, places: [{ paths: [path], picture, x: 0, y: 0 }] });
    }
    pages.push(...layOut(smallPictures).map((page, i) => ({ file: `${name}-${i}`, ...page })));
  }

  const index: BundleIndex = { files: {}, textures: [], frames: {} };
  for (const { file, ...page } of pages) {
    save(`${folder}/${file}.svg`, drawing(page));
    for (const { paths, picture, x, y } of page.places) {
      const { width, height, borders = [] } = picture;
      for (const path of paths) index.frames[path] = [index.textures.length, x, y, width, height, ...borders];
    }
    index.textures.push([`${file}.svg`, page.width, page.height]);
  }
  return index;
}

/** Lays pictures out in rows, tallest first, on as few pages as possible. */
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
  const size = area > pageSize ** 2 ? smallPageSize : pageSize;
  const rowWidth = Math.min(size, Math.max(widest, Math.ceil(Math.sqrt(area) * 1.1)));

  const pages: Page[] = [];
  let x = size;
  let y = size;
  let rowHeight = 0;
  for (const place of list) {
    const { width, height } = place.picture;
    if (x + width + gap > rowWidth) {
      x = gap;
      y += rowHeight;
      rowHeight = height + gap;
    }
    if (y + height + gap > size) {
      x = gap;
      y = gap;
      rowHeight = height + gap;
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

/** Returns a page as SVG. */
export function drawing({ width, height, places }: Page): string {
  const parts = places.map((place, i) => {
    const { picture, x, y } = place;
    const element = `<svg id="p${i}" x="${x}" y="${y}" width="${picture.width}" height="${picture.height}">${picture.body}</svg>`;
    // Pictures with a page of their own start at its corner, and need no edges.
    return x && y ? element + edges(place, `p${i}`) : element;
  });
  return svg(width, height, parts.join(""));
}

/**
 * Repeats a picture's edges around it, since stretched pictures blend their last pixels with those beside them. One slightly larger copy
 * has all four: browsers build each copy anew, which takes phones long.
 */
function edges({ picture: { width, height }, x, y }: Place, id: string): string {
  const pixel = 1 / density;
  const [wide, high] = [width + 2 * pixel, height + 2 * pixel];
  const around = `M0 0H${wide}V${high}H0zM${pixel} ${pixel}H${width + pixel}V${height + pixel}H${pixel}z`;
  const copy = `<use href="#${id}" transform="scale(${wide / width} ${high / height})" x="${-x}" y="${-y}"/>`;
  return (
    `<clipPath id="${id}c"><path clip-rule="evenodd" d="${around}"/></clipPath>` +
    `<g transform="translate(${x - pixel} ${y - pixel})" clip-path="url(#${id}c)">${copy}</g>`
  );
}

/** Returns an SVG with the gradients that its content refers to. Their names contain their colours. */
function svg(width: number, height: number, content: string): string {
  const paints = new Set(content.match(/\b(down-\w+-\w+|glow-\w+)\b/g));
  const defs = [...paints].map((id) => {
    const [, top, bottom] = id.split("-");
    const stops = (last: string): string => `<stop stop-color="#${top}"/><stop offset="1" ${last}/>`;
    if (!bottom) return `<radialGradient id="${id}">${stops(`stop-color="#${top}" stop-opacity="0"`)}</radialGradient>`;
    return `<linearGradient id="${id}" x2="0" y2="1">${stops(`stop-color="#${bottom}"`)}</linearGradient>`;
  });
  const size = `width="${width * density}" height="${height * density}" viewBox="0 0 ${width} ${height}"`;
  return `<svg xmlns="http://www.w3.org/2000/svg" ${size}><defs>${defs.join("")}</defs>${content}</svg>`;
}
