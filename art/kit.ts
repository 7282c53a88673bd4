// The game's look: one palette, and the few shapes that every frame, button and icon is made of.
import type { Picture } from "../tools/art/atlas";
import { emoji } from "../tools/art/emoji";

/** Pictures by path; nested paths are joined as they stand. A text names an emoji, drawn as an icon. */
export interface Pictures {
  [path: string]: string | Picture | Pictures;
}

export const ink = "#2c2452";
export const cream = "#fff0cf";

/** Light, middle and dark of each colour. */
export const tones = {
  yellow: ["#ffe682", "#ffbd2b", "#d07a10"],
  orange: ["#ffc07a", "#ff8a35", "#c9501a"],
  red: ["#ff9c92", "#fb5a5f", "#b92c4a"],
  pink: ["#ffc4ec", "#f77fd0", "#b8479a"],
  purple: ["#d9a8ff", "#a765f5", "#6a34bd"],
  blue: ["#93d9ff", "#3ba2fb", "#1c64c8"],
  teal: ["#a0f3e4", "#35c9bd", "#16838a"],
  green: ["#b5f08a", "#57c94f", "#27893f"],
  brown: ["#e3b27c", "#b67c47", "#7a4a2b"],
  grey: ["#d9dcea", "#a3a9c2", "#676d8e"],
  white: ["#ffffff", "#e4e8f7", "#a9b1cf"],
  gold: ["#fff6b8", "#f5d24b", "#a9781b"],
  night: ["#6c73b8", "#4a4f93", "#343870"],
} as const;
export type Tone = keyof typeof tones;

/** A paint that runs from one colour at the top to another at the bottom. */
export function down(top: string, bottom: string): string {
  return `url(#down-${top.slice(1)}-${bottom.slice(1)})`;
}

export function rect(x: number, y: number, width: number, height: number, radius: number, fill: string, more = ""): string {
  return `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}" ${more}/>`;
}

export function circle(x: number, y: number, radius: number, fill: string, more = ""): string {
  return `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}" ${more}/>`;
}

export function path(d: string, fill: string, more = ""): string {
  return `<path d="${d}" fill="${fill}" ${more}/>`;
}

/** An emoji within a square, from its top left corner. */
export function draw(name: string, x: number, y: number, size: number, more = ""): string {
  return `<g transform="translate(${x} ${y}) scale(${size / 32})" ${more}>${emoji(name)}</g>`;
}

export function picture(width: number, height: number, body: string, borders?: Picture["borders"] | number): Picture {
  return { width, height, body, borders: typeof borders === "number" ? [borders, borders, borders, borders] : borders };
}

/** An emoji alone. */
export function icon(name: string, size = 128): Picture {
  return picture(size, size, draw(name, size / 16, size / 16, (size * 7) / 8));
}

/** A thick rounded key with a lip below and a shine above. */
export function button(tone: Tone, width = 220, height = 80): Picture {
  const [light, middle, dark] = tones[tone];
  const radius = height * 0.34;
  const lip = height * 0.1;
  const body =
    rect(1, 1, width - 2, height - 2, radius, ink) +
    rect(4, 4, width - 8, height - 8, radius - 3, dark) +
    rect(4, 4, width - 8, height - 8 - lip, radius - 3, down(light, middle)) +
    rect(radius * 0.7, 8, width - radius * 1.4, height * 0.2, height * 0.1, "#fff", 'opacity=".38"');
  const side = Math.ceil(radius + 4);
  return picture(width, height, body, [side, side, side, side + Math.ceil(lip)]);
}

/** A bordered box: rim, line and filling. */
export function box(size: number, radius: number, rim: Tone, top: string, bottom = top): Picture {
  const [light, middle, dark] = tones[rim];
  const body =
    rect(1, 1, size - 2, size - 2, radius, ink) +
    rect(4, 4, size - 8, size - 8, radius - 3, dark) +
    rect(4, 4, size - 8, size - 11, radius - 3, down(light, middle)) +
    rect(11, 11, size - 22, size - 22, radius - 9, ink) +
    rect(13, 13, size - 26, size - 26, radius - 11, down(top, bottom));
  return picture(size, size, body, radius + 6);
}

export function flatten(pictures: Pictures, prefix = ""): [path: string, picture: Picture][] {
  return Object.entries(pictures).flatMap(([name, art]): [string, Picture][] => {
    if (typeof art === "string") return [[prefix + name, icon(art)]];
    return "body" in art ? [[prefix + name, art as Picture]] : flatten(art as Pictures, prefix + name);
  });
}
