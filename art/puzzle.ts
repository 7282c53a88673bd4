import { circle, drawEmoji, icon, move, picture, type Pictures, plate, rect } from "./kit";
import { heroes } from "./figures";
import { headOf } from "./rig";

const [WIDTH, HEIGHT, COLUMNS, ROWS] = [200, 150, 3, 3];
export const dots = (colour: string): string =>
  Array.from({ length: 40 }, (_, i) => circle((i * 71) % 600, (i * 53) % 300, 1.5 + (i % 3), colour, `opacity="${0.4 + (i % 3) * 0.2}"`)).join("");
export const dogs = (...cast: readonly [code: number, x: number, y: number, size: number][]): string =>
  cast.map(([code, x, y, size]) => move(x, y, headOf(heroes[code]!, size))).join("");

/** A picture in pieces, dark and lit, with its background. */
export const puzzle = (path: string, piece: string, ground: string, frame: readonly [string, string, string], body: string): Pictures => ({
  [ground]: plate(640, 486, 30, ...frame),
  [path]: Object.fromEntries(Array.from({ length: COLUMNS * ROWS }, (_, i) => {
    const [x, y] = [WIDTH * (i % COLUMNS), HEIGHT * Math.floor(i / COLUMNS)];
    const lit = `<svg width="${WIDTH}" height="${HEIGHT}" viewBox="${x} ${y} ${WIDTH} ${HEIGHT}">${body}</svg>`;
    return [
      [`${piece}${i + 1}`, picture(WIDTH, HEIGHT, rect(0, 0, WIDTH, HEIGHT, 14, "#2a2c58") + drawEmoji("puzzle-piece", 62, 26, 76, 0, 'opacity=".14"'))],
      [`${piece}l${i + 1}`, picture(WIDTH, HEIGHT, lit)],
    ] as const;
  }).flat()),
});
export const boxes = (closed: string, open: string) => ({ [closed]: icon("wrapped-gift", 110), [open]: picture(110, 110, drawEmoji("package", 8, 8, 94, 2, 'opacity=".5"')) });
