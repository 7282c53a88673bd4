// Heads, whole figures and busts of the player's own side.
import type { Picture } from "../../tools/art/atlas";
import { type Figure, heroes, skins, summoners } from "../figures";
import { drawEmoji, picture, type Pictures } from "../kit";
import { headOf, still } from "../rig";

/** A part of the figure around a point above its feet. */
const portrait = (size: number, scale: number, above: number, body: string) =>
  picture(size, size, `<g transform="translate(${size / 2} ${size / 2}) scale(${scale}) translate(0 ${above})">${body}</g>`);

const head = (look: Figure) => picture(128, 128, headOf(look, 128));
const chip = (look: Figure) => picture(128, 128, head(look).body + drawEmoji("puzzle-piece", 74, 74, 50, 3));

const each = (looks: Record<string, Figure>, prefix: string, paint: (look: Figure) => Picture) =>
  Object.fromEntries(Object.entries(looks).map(([name, look]) => [prefix + name, paint(look)]));

const dressed = { ...heroes, ...skins, ...summoners };

export default {
  "shuzhi/": {
    ...each(dressed, "head_", head),
    ...each(dressed, "full/", (look) => portrait(300, 0.92, 142, still(look))),
    ...each(heroes, "item/chip_", chip),
  },
  "heroBust/": each(dressed, "", (look) => portrait(480, 2, 150, still(look))),
} satisfies Pictures;
