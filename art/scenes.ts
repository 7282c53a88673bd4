// Landscapes: a sky, a horizon, a ground, and things that stand in them.
import type { Picture } from "../tools/art/atlas";
import { circle, down, draw, move, path, picture, rect } from "./kit";

/** Higher than the screen is designed, for long phones; the middle 1280 are always seen. */
export const width = 720;
export const height = 1560;

export const cloud = (x: number, y: number, size: number, opacity = 0.9) =>
  move(x, y, `<g transform="scale(${size})" fill="#fff" opacity="${opacity}"><circle cx="30" cy="30" r="22"/><circle cx="62" cy="22" r="30"/><circle cx="98" cy="32" r="22"/><rect x="10" y="28" width="108" height="26" rx="13"/></g>`);

/** A shape that runs from an edge line down to the bottom. */
export const hill = (y: number, line: string, top: string, bottom: string) => move(0, y, path(`${line}V${height - y}H0z`, down(top, bottom)));

export const sun = (x: number, y: number, colour: string) => circle(x, y, 150, colour, 'opacity=".2"') + circle(x, y, 105, colour, 'opacity=".4"') + circle(x, y, 70, colour);

export type Thing = [emoji: string, x: number, y: number, size: number];

/** Things without a line around them, each from the middle of its foot. */
export const things = (...list: Thing[]) => list.map(([name, x, y, size]) => draw(name, x - size / 2, y - size * 0.97, size, 0)).join("");

export interface Field {
  sky: [top: string, bottom: string];
  light: string;
  far: [top: string, bottom: string];
  ground: [top: string, bottom: string];
  /** The trodden middle where the fights are. */
  floor: [top: string, bottom: string];
  behind: Thing[];
  around: Thing[];
  clouds?: number;
}

/** Where the idle fights happen: the ground begins at a third of the height and leaves its middle free. */
export function field({ sky, light, far, ground, floor, behind, around, clouds = 0.8 }: Field): Picture {
  const body =
    rect(0, 0, width, height, 0, down(...sky)) +
    sun(590, 250, light) +
    cloud(30, 230, 1.3, clouds) +
    cloud(330, 160, 0.9, clouds * 0.8) +
    cloud(420, 360, 1.1, clouds * 0.7) +
    hill(430, "M0 90C90 0 190 10 290 70S470 0 560 30S680 60 720 30", ...far) +
    things(...behind) +
    hill(560, "M0 40C140 0 260 10 380 26S620 50 720 16", ...ground) +
    path("M-40 760C120 690 600 690 760 760V1130C600 1210 120 1210 -40 1130z", down(...floor)) +
    things(...around);
  return picture(width, height, body);
}
