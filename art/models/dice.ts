import type { Model } from "../../tools/art/skeleton";
import { circle, gradient, ink, picture, rect, stroke } from "../kit";

const [LEFT, MIDDLE, RIGHT] = [34, 65, 96];
const PIPS: readonly (readonly (readonly [x: number, y: number])[])[] = [
  [[MIDDLE, MIDDLE]],
  [[LEFT, RIGHT], [RIGHT, LEFT]],
  [[LEFT, RIGHT], [MIDDLE, MIDDLE], [RIGHT, LEFT]],
  [[LEFT, LEFT], [RIGHT, LEFT], [LEFT, RIGHT], [RIGHT, RIGHT]],
  [[LEFT, LEFT], [RIGHT, LEFT], [MIDDLE, MIDDLE], [LEFT, RIGHT], [RIGHT, RIGHT]],
  [[LEFT, LEFT], [RIGHT, LEFT], [LEFT, MIDDLE], [RIGHT, MIDDLE], [LEFT, RIGHT], [RIGHT, RIGHT]],
];
const face = (pips: (typeof PIPS)[number]): string =>
  pips.map(([x, y]) => circle(x, y, pips.length === 1 ? 20 : 13, pips.length === 1 || pips.length === 4 ? "#fb5a5f" : ink)).join("");
const blank = rect(3, 3, 124, 130, 30, ink) + rect(7, 7, 116, 122, 26, "#b9c0e0") + rect(7, 7, 116, 114, 26, gradient("#ffffff", "#e4e8f7"));

/** A die on its edge, with three visible faces. */
const tumbling = (...faces: readonly [top: number, left: number, right: number]): string => {
  const side = (matrix: string, pips: number, fill: string): string =>
    `<g transform="matrix(${matrix}) scale(.56)">${rect(3, 3, 124, 124, 14, fill, stroke(ink, 8))}${face(PIPS[pips - 1]!)}</g>`;
  return side(".87 .5 -.87 .5 65 2", faces[0], "#ffffff") + side(".87 .5 0 1 2 38", faces[1], "#e4e8f7") + side(".87 -.5 0 1 65 74", faces[2], "#b9c0e0");
};
const spins = { spin1: picture(130, 146, tumbling(3, 1, 5)), spin2: picture(130, 146, tumbling(6, 4, 2)), spin3: picture(130, 146, tumbling(2, 5, 1)) };
const SECONDS = 0.9;
const LANDED = SECONDS * 0.62;

/** The die. Its six faces lie on top of each other, "6" first; the thrower shows one of them. */
export default {
  "activity/ui/343/spine/ui_touzi/ui_touzi": {
    parts: {
      shadow: { shows: picture(130, 34, '<ellipse cx="65" cy="17" rx="62" ry="15" fill="#1f1b3d" opacity=".3"/>'), at: [0, -66] },
      die: { shows: { blank: picture(130, 136, blank), ...spins } },
      ...Object.fromEntries([6, 5, 4, 3, 2, 1].map((pips) => [`face${pips}`, { on: "die", at: [0, 2], shows: { [pips]: picture(130, 130, face(PIPS[pips - 1]!)) } }])),
    },
    motions: {
      ui_touzi: {
        seconds: SECONDS,
        move: { die: [[-190, 210], [-120, 30], [-60, 120], [-20, 0], [0, 40], [0, 0], [0, 0], [0, 0], [0, 0]] },
        turn: { die: [0, -150, -290, -400, -350, -360, -360, -360, -360] },
        size: { die: [[0.7, 0.7], [1.05, 0.9], [1, 1], [1.1, 0.88], [1, 1], [1.16, 0.86], [0.95, 1.08], [1, 1], [1, 1]], shadow: [[0.3, 0.3], [0.9, 0.9], [0.6, 0.6], [1, 1], [0.9, 0.9], [1.1, 1.1], [1, 1]] },
        show: { die: [[0, "spin1"], [0.14, "spin2"], [0.28, "spin3"], [0.42, "spin1"], [LANDED, "blank"]] },
        fade: Object.fromEntries([1, 2, 3, 4, 5, 6].map((pips) => [`face${pips}`, [0, 0, 0, 0, 0, 0, 1, 1, 1]])),
      },
    },
  },
} satisfies Record<string, Model>;
