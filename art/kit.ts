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

/** A paint with a vertical gradient. */
export function gradient(top: string, bottom: string): string {
  return `url(#down-${top.slice(1)}-${bottom.slice(1)})`;
}

/** A paint that fades towards the edge. */
export function glow(colour: string): string {
  return `url(#glow-${colour.slice(1)})`;
}

export function rect(x: number, y: number, width: number, height: number, radius: number, fill: string, more = ""): string {
  return `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}" ${more}/>`;
}

export function circle(x: number, y: number, radius: number, fill: string, more = ""): string {
  return `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}" ${more}/>`;
}

/** Attributes of a line with round ends. */
export function stroke(colour: string, width: number): string {
  return `stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"`;
}

export function path(d: string, fill: string, more = ""): string {
  return `<path d="${d}" fill="${fill}" ${more}/>`;
}

/** Dark emoji, which wouldn't stand out from their outline. */
const DARK = /^(paw-prints|busts?-in-silhouette|musical-notes?)$/;
const bright = (drawing: string): string => drawing.replace(/#533566/gi, "#b9bfe8").replace(/#(321b41|402a32)/gi, cream);

/** An emoji within a square, from its top left corner, with a line around it. */
export function drawEmoji(name: string, x: number, y: number, size: number, line = size / 40, more = ""): string {
  const drawing = line && DARK.test(name) ? bright(emoji(name)) : emoji(name);
  const edge = (line * 64) / size;
  const shape = drawing.replace(/ fill="[^"]*"/g, "").replace(/ opacity="[^"]*"/g, "");
  const outline = line ? `<g fill="${ink}" stroke="${ink}" stroke-width="${edge.toFixed(2)}" stroke-linejoin="round">${shape}</g>` : "";
  return `<g transform="translate(${x} ${y}) scale(${size / 32})" ${more}>${outline}${drawing}</g>`;
}

export function picture(width: number, height: number, body: string, borders?: Picture["borders"] | number): Picture {
  return { width, height, body, borders: typeof borders === "number" ? [borders, borders, borders, borders] : borders };
}

/** An emoji alone. */
export function icon(name: string, size = 128): Picture {
  return picture(size, size, drawEmoji(name, size * 0.07, size * 0.07, size * 0.86));
}

/** Background of a full screen. */
export function backdrop(top: string, bottom: string): Picture {
  const paw = (i: number): string => drawEmoji("paw-prints", (i % 3) * 260 + (Math.floor(i / 3) % 2) * 120 - 30, Math.floor(i / 3) * 200 + 40, 90, 0, 'opacity=".07"');
  return picture(720, 1600, rect(0, 0, 720, 1600, 0, gradient(top, bottom)) + Array.from({ length: 27 }, (_, i) => paw(i)).join(""));
}

/** A drawing on a coloured medallion. */
export function medallion(tone: Tone, sign: string): Picture {
  const [light, middle, dark] = tones[tone];
  const disc = circle(52, 54, 46, ink) + circle(52, 54, 43, dark) + circle(52, 51, 42, middle) + circle(52, 51, 36, light, 'opacity=".5"');
  return picture(104, 104, disc + sign);
}

/** An emoji on a coloured medallion. */
export const medal = (emoji: string, tone: Tone): Picture => medallion(tone, drawEmoji(emoji, 18, 14, 70, 3));

/** Several drawings as one, each a picture at a place. */
export function layers(width: number, height: number, ...parts: (string | [part: Picture, x: number, y: number])[]): Picture {
  return picture(width, height, parts.map((part) => (typeof part === "string" ? part : move(part[1], part[2], part[0].body))).join(""));
}

export function move(x: number, y: number, body: string): string {
  return `<g transform="translate(${x} ${y})">${body}</g>`;
}

/** A button's body: dark outline, lower lip, and a lighter top. */
function solid(tone: Tone, x: number, y: number, width: number, height: number, radius: number, lip: number): string {
  const [light, middle, dark] = tones[tone];
  return (
    rect(x, y, width, height, radius, ink) +
    rect(x + 3, y + 3, width - 6, height - 6, radius - 3, dark) +
    rect(x + 3, y + 3, width - 6, height - 6 - lip, radius - 3, gradient(light, middle))
  );
}

/** A thick rounded button with a shine above. */
export function button(tone: Tone, width = 220, height = 80): Picture {
  const radius = Math.round(height * 0.34);
  const lip = Math.round(height * 0.1);
  const shine = rect(radius * 0.7, 8, width - radius * 1.4, height * 0.2, height * 0.1, "#fff", 'opacity=".38"');
  return picture(width, height, solid(tone, 1, 1, width - 2, height - 2, radius, lip) + shine, [radius + 4, radius + 4, radius + 4, radius + lip]);
}

/** A round button with a sign on it. */
export function roundButton(tone: Tone, sign: string, size = 72): Picture {
  const shine = path(`M${size * 0.22} ${size * 0.36}a${size * 0.3} ${size * 0.3} 0 0 1 ${size * 0.56} 0`, "none", `stroke="#fff" stroke-width="${size * 0.08}" stroke-linecap="round" opacity=".4"`);
  return picture(size, size, solid(tone, 1, 1, size - 2, size - 2, size / 2 - 1, 6) + shine + sign);
}

/** A frame around a filling. */
export function box(size: number, radius: number, rim: Tone, top: string, bottom = top): Picture {
  const body =
    solid(rim, 1, 1, size - 2, size - 2, radius, 4) +
    rect(10, 10, size - 20, size - 22, radius - 8, ink) +
    rect(12, 12, size - 24, size - 25, radius - 10, gradient(top, bottom)) +
    rect(14.5, 14.5, size - 29, size - 30, radius - 12, "none", `stroke="#fff" stroke-width="4" opacity=".16"`);
  return picture(size, size, body, radius + 6);
}

/** A flat rounded plate, with or without a line around it. */
export function plate(width: number, height: number, radius: number, top: string, bottom = top, line = "none", opacity = 1): Picture {
  const body = rect(1.5, 1.5, width - 3, height - 3, radius, gradient(top, bottom), `stroke="${line}" stroke-width="3" fill-opacity="${opacity}"`);
  return picture(width, height, body, radius + 3);
}

/** The frame that an item's icon stands in. */
export function itemFrame(tone: Tone): Picture {
  const [light, middle, dark] = tones[tone];
  const size = 160;
  const body =
    solid(tone, 2, 2, size - 4, size - 4, 30, 5) +
    rect(13, 13, size - 26, size - 31, 20, gradient(dark, middle)) +
    path(`M33 20h${size - 66}`, "none", `stroke="${light}" stroke-width="6" stroke-linecap="round" opacity=".55"`);
  return picture(size, size, body, 36);
}

export function star(tone: Tone, size: number, rim = false): Picture {
  const [light, middle, dark] = tones[tone];
  const points = Array.from({ length: 10 }, (_, i) => {
    const angle = (i * Math.PI) / 5;
    const radius = (i % 2 ? 0.22 : 0.4) * size;
    return `${(size / 2 + radius * Math.sin(angle)).toFixed(1)} ${(size * 0.53 - radius * Math.cos(angle)).toFixed(1)}`;
  });
  const shape = `M${points.join("L")}z`;
  const pen = (colour: string, width: number) => stroke(colour, size * width);
  return picture(size, size, path(shape, ink, pen(ink, 0.2)) + path(shape, dark, pen(rim ? "#ffe27a" : dark, 0.1)) + path(shape, gradient(light, middle), pen(middle, 0.04)));
}

/** Light that shines from the middle of a square. */
export function rays(size: number, colour: string, core = colour, count = 12): string {
  const middle = size / 2;
  const at = (turn: number) => `${(middle + middle * Math.sin(turn)).toFixed(1)} ${(middle - middle * Math.cos(turn)).toFixed(1)}`;
  const step = (2 * Math.PI) / count;
  const wedges = Array.from({ length: count }, (_, i) => `M${middle} ${middle}L${at((i - 0.24) * step)}L${at((i + 0.24) * step)}z`).join("");
  return path(wedges, glow(colour)) + circle(middle, middle, middle * 0.7, glow(core), 'opacity=".7"');
}

/** A ribbon for a title, with folded tails. */
export function ribbon(tone: Tone, width = 380, height = 92): Picture {
  const dark = tones[tone][2];
  const tail = (flip: string) =>
    `<g transform="${flip}">${path(`M4 34h70v${height - 38}H4l16-${(height - 38) / 2}z`, dark, `stroke="${ink}" stroke-width="4" stroke-linejoin="round"`)}</g>`;
  const body =
    tail("") +
    tail(`translate(${width}) scale(-1 1)`) +
    solid(tone, 44, 2, width - 88, height - 16, 20, 6) +
    path(`M66 12h${width - 132}`, "none", `stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".4"`);
  return picture(width, height, body, [90, 0, 90, 0]);
}

/** A tab, flatter than a button. */
export function tab(tone: Tone, width = 160, height = 64): Picture {
  return picture(width, height, solid(tone, 1, 1, width - 2, height - 2, 20, 3), 26);
}

export function flatten(pictures: Pictures, prefix = ""): [path: string, picture: Picture][] {
  return Object.entries(pictures).flatMap(([name, art]): [string, Picture][] => {
    if (typeof art === "string") return [[prefix + name, icon(art)]];
    return "body" in art ? [[prefix + name, art as Picture]] : flatten(art as Pictures, prefix + name);
  });
}

/** Links of a chain; all five make a whole one. */
export const chain = (links = [0, 1, 2, 3, 4]): Picture => {
  const link = (i: number, colour: string, width: number): string =>
    rect(8, i % 2 ? 20 : 12, 46, i % 2 ? 20 : 36, i % 2 ? 10 : 18, "none", `stroke="${colour}" stroke-width="${width}"`);
  return picture(220, 60, links.map((i) => `<g transform="translate(${i * 40} 0)">${link(i, ink, 16)}${link(i, "#c79bff", 8)}</g>`).join(""));
};

/** The game's sign, centred. */
export const paw = (colour: string): string =>
  [[-34, -26, 13], [-13, -44, 14], [13, -44, 14], [34, -26, 13]].map(([x, y, r]) => circle(x!, y!, r!, colour)).join("") +
  path("M0 -20C24 -20 42 6 34 24C28 38 12 34 0 34S-28 38 -34 24C-42 6 -24 -20 0 -20z", colour);

/** A ball of one colour with a paw on it, closed by a golden clasp. */
export const capsule = (tone: Tone): Picture => {
  const [light, middle, dark] = tones[tone];
  const lid = path("M10 56A50 50 0 0 1 110 56Q60 78 10 56z", gradient(light, middle));
  const seam = path("M10 56Q60 78 110 56", "none", stroke(ink, 10)) + path("M10 56Q60 78 110 56", "none", stroke(tones.gold[1], 5));
  const print = move(60, 40, `<g transform="scale(.5)">${paw("#ffffff")}</g>`);
  return picture(120, 120, circle(60, 60, 56, ink) + circle(60, 60, 50, gradient(middle, dark)) + lid + seam + print + path("M20 46Q26 28 40 20", "none", `${stroke("#ffffff", 7)} opacity=".8"`));
};
