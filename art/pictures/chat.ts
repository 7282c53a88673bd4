// The dogs' faces that players send each other.
import { heroes } from "../figures";
import { drawEmoji, picture, type Pictures } from "../kit";
import { faceOf } from "../rig";

type Sign = [emoji: string, x: number, y: number, size: number];
/** The hero, the eyes, and signs added on a square of 100. */
const expressions: [hero: number, eyes: "eyes" | "eyes_shut" | "eyes_hurt", ...signs: Sign[]][] = [
  [1001, "eyes_shut"],
  [1003, "eyes_hurt", ["droplet", 4, 40, 26], ["droplet", 72, 40, 26]],
  [1007, "eyes", ["red-heart", 20, 34, 30], ["red-heart", 54, 34, 30]],
  [1002, "eyes", ["sunglasses", 20, 26, 66]],
  [1010, "eyes_shut", ["droplet", 20, 56, 22], ["droplet", 60, 56, 22]],
  [1008, "eyes_hurt", ["anger-symbol", 66, 0, 36]],
  [1004, "eyes_shut", ["zzz", 62, -2, 38]],
  [1009, "eyes", ["bone", 26, 56, 46]],
  [1006, "eyes_shut", ["party-popper", 56, 54, 40]],
  [1002, "eyes", ["red-question-mark", 66, -2, 36]],
  [1005, "eyes", ["red-exclamation-mark", 66, -2, 36]],
  [1003, "eyes", ["star", 20, 36, 28], ["star", 56, 36, 28]],
  [1001, "eyes", ["waving-hand", 55, 52, 42]],
  [1007, "eyes_shut", ["thumbs-up", 55, 52, 42]],
  [1004, "eyes_hurt", ["broken-heart", 57, 56, 38]],
];

/** A speech bubble whose tail points to the speaker's head at the left, or at the right. */
const bubble = (color: string, isOwn: boolean) => {
  const shape = `<path d="M12 16C12 7 17 3 24 3H54C61 3 66 8 66 14V30C66 37 61 41 54 41H24C17 41 12 37 12 30V27L2 16z" fill="${color}" stroke="#2c2452" stroke-width="3" stroke-linejoin="round"/>`;
  return picture(68, 44, isOwn ? `<g transform="matrix(-1 0 0 1 68 0)">${shape}</g>` : shape, isOwn ? [16, 28, 26, 13] : [26, 28, 16, 13]);
};

export default {
  "chat/new_ui/": { bubble_other: bubble("#5a61b4", false), bubble_own: bubble("#3f9b6c", true) },
  "chat/new_ui/emoji/": Object.fromEntries(
    expressions.map(([hero, eyes, ...signs], i) => [
      `bq_icon_expression${String(i + 1).padStart(2, "0")}`,
      picture(64, 64, `<g transform="scale(.64)">${faceOf(heroes[hero]!, eyes, 100)}${signs.map(([name, x, y, size]) => drawEmoji(name, x, y, size, 2.4)).join("")}</g>`),
    ]),
  ),
} satisfies Pictures;
