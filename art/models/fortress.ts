// What moves on the map of the fortress war.
import type { Model } from "../../tools/art/skeleton";
import { circle, drawEmoji, glow, gradient, ink, path, picture, rays, star, stroke, tones } from "../kit";
import { ellipse } from "../scenes";

const sparks = [-70, -20, 34, 76];
const bob = (high: number): [number, number][] => [[0, 0], [0, high], [0, 0]];

/** On buildings: a home's crystal, the dome that keeps it safe, and a fight. */
const places: Model = {
  parts: {
    crystal: {
      hidden: true, at: [100, -110],
      shows: picture(
        84, 96,
        path("M42 4L78 34L42 92L6 34z", gradient("#b8fbff", "#35b8f0"), stroke(ink, 5)) + path(
          "M42 8L58 34L42 84L26 34z", "#e8feff", 'opacity=".6"',
        ),
      ),
    },
    ...Object.fromEntries(
      sparks.map(
        (x, i) => [`spark${i}`, { hidden: true, at: [100 + x * 0.6, -130 + ((i * 31) % 50)] as [number, number], shows: star("blue", 30) }],
      ),
    ),
    dome: {
      hidden: true,
      shows: picture(
        280, 250,
        path("M10 216C10 90 70 10 140 10S270 90 270 216Q140 262 10 216z", gradient("#c9f4ff", "#6fc4ff"), 'opacity=".34"') + path(
          "M10 216C10 90 70 10 140 10S270 90 270 216", "none", `${stroke("#e8fbff", 8)} opacity=".8"`,
        ) + path("M52 130Q66 66 116 40", "none", `${stroke("#fff", 12)} opacity=".6"`),
      ),
    },
    swords: { hidden: true, shows: picture(130, 130, drawEmoji("crossed-swords", 5, 5, 120, 4)) },
    hit: { hidden: true, shows: picture(150, 150, drawEmoji("collision", 5, 5, 140, 0)) },
  },
  motions: {
    ui_shuijing: {
      seconds: 2.4, move: { crystal: bob(14) },
      show: {
        crystal: [[0, "crystal"]], ...Object.fromEntries(sparks.map((_, i) => [`spark${i}`, [[0, `spark${i}`]] as [number, string][]])),
      },
      size: Object.fromEntries(
        sparks.map((_, i) => [`spark${i}`, (i % 2 ? [[0, 0], [1, 1], [0, 0]] : [[1, 1], [0, 0], [1, 1]]) as [number, number][]]),
      ),
    },
    ui_baolei: {
      seconds: 2.6, show: { dome: [[0, "dome"]] }, size: { dome: [[1, 1], [1.03, 1.03], [1, 1]] }, fade: { dome: [0.85, 1, 0.85] },
    },
    ui_zd: {
      seconds: 0.9, show: { swords: [[0, "swords"]], hit: [[0, "hit"]] }, turn: { swords: [-10, 12, -10] },
      size: { swords: [[1, 1], [1.2, 1.2], [1, 1]], hit: [[0.4, 0.4], [1.1, 1.1], [0.4, 0.4]] }, fade: { hit: [0, 0.9, 0] },
    },
  },
};

/** For the player: the goal of a march, fire around those who win again and again, and what befalls those who lose. */
const marks: Model = {
  parts: {
    blaze: { hidden: true, shows: picture(260, 110, [0, 74, 148].map((x, i) => drawEmoji("fire", x + 4, i === 1 ? 4 : 20, i === 1 ? 102 : 84, 2)).join("")) },
    ring: { hidden: true, shows: picture(120, 50, ellipse(60, 25, 52, 19, "none", 'stroke="#fff08a" stroke-width="8"')) },
    flag: { hidden: true, at: [0, 44], shows: picture(110, 110, drawEmoji("triangular-flag", 5, 5, 100, 4)) },
    flames: {
      hidden: true,
      shows: picture(
        190, 190,
        Array.from(
          { length: 9 }, (_, i) => `<g transform="rotate(${i * 40} 95 95)">${drawEmoji("fire", 68, 2, 54, 1.5)}</g>`,
        ).join("") + circle(95, 95, 58, "none", `stroke="${tones.yellow[1]}" stroke-width="8"`),
      ),
    },
    boom: { hidden: true, shows: picture(150, 150, drawEmoji("collision", 5, 5, 140, 0)) },
    cross: {
      hidden: true,
      shows: picture(100, 100, path("M18 18L82 82M82 18L18 82", "none", stroke(ink, 26)) + path("M18 18L82 82M82 18L18 82", "none", stroke(tones.red[1], 16))),
    },
  },
  motions: {
    ui_qj: {
      seconds: 1.2, show: { ring: [[0, "ring"]], flag: [[0, "flag"]] }, size: { ring: [[0.5, 0.5], [1.3, 1.3]] },
      fade: { ring: [1, 0] }, move: { flag: bob(16) },
    },
    ui_zh: {
      seconds: 0.6, show: { boom: [[0, "boom"]], cross: [[0, "cross"]] }, fade: { boom: [1, 1, 0] },
      size: { boom: [[0.3, 0.3], [1.1, 1.1], [1.4, 1.4]], cross: [[0, 0], [0, 0], [1.3, 1.3], [1, 1]] },
    },
    ui_zjls: { seconds: 0.8, show: { blaze: [[0, "blaze"]] }, size: { blaze: [[1, 1], [1.06, 1.16], [1, 1]] } },
    ui_txh: {
      seconds: 3, show: { flames: [[0, "flames"]] }, turn: { flames: [0, 18, 0] }, size: { flames: [[1, 1], [1.08, 1.08], [1, 1]] },
    },
  },
};

/** Red light from all sides of a screen 1280 high: the home is being attacked. */
const SIDES = { top: [0, 640, 12, 3], bottom: [0, -640, 12, 3], left: [-360, 0, 3, 18], right: [360, 0, 3, 18] } as const;
const sides = Object.entries(SIDES);
const alarm: Model = {
  parts: Object.fromEntries(sides.map(([side, [x, y]]) => [side, { hidden: true, at: [x, y], shows: picture(100, 100, circle(50, 50, 50, glow("#ff3b4e"))) }])),
  motions: {
    ui_jb: {
      seconds: 1.2, show: Object.fromEntries(sides.map(([side]) => [side, [[0, side]]])),
      size: Object.fromEntries(sides.map(([side, [, , across, high]]) => [side, [[across, high], [across, high]]])),
      fade: Object.fromEntries(sides.map(([side]) => [side, [0.2, 0.75, 0.2]])),
    },
  },
};

/** The player's own dog on the march. */
const runner: Model = {
  parts: {
    shadow: { at: [0, 4], shows: picture(90, 22, ellipse(45, 11, 42, 9, ink, 'opacity=".3"')) },
    dog: {
      at: [0, 0], joint: [64, 118], shows: picture(128, 128, `<g transform="translate(128) scale(-1 1)">${drawEmoji("dog", 8, 6, 112, 5)}</g>`),
    },
  },
  motions: {
    daiji: { seconds: 0.5, move: { dog: bob(20) }, turn: { dog: [-5, 6, -5] }, size: { shadow: [[1, 1], [0.75, 0.75], [1, 1]] } },
  },
};

/** Results of a war, as long as their screen, in steps of 0.4 seconds. */
const STEPS = 16;
const later = <T>(steps: number, hidden: T, shown: T[]): T[] =>
  Array.from({ length: STEPS }, (_, i) => (i < steps ? hidden : shown[Math.min(i - steps, shown.length - 1)]!));
const grow = (steps: number): [number, number][] => later(steps, [0, 0], [[0, 0], [1.16, 1.16], [1, 1]]);
const stars: [number, number][] = [[-190, 96], [-112, 176], [112, 176], [190, 96]];
const showers: [number, number][] = [[-158, 96], [160, 78]];
const poles = ["left", "right"];
const shown = (...parts: string[]): Record<string, [number, string][]> => Object.fromEntries(parts.map((part) => [part, [[0, part]]]));

const ending: Model = {
  parts: {
    rays: { hidden: true, at: [0, 40], shows: picture(480, 480, rays(480, tones.yellow[0], tones.gold[0], 14)) },
    ...Object.fromEntries(
      poles.map((pole, i) => [
        pole,
        {
          hidden: true as const, at: [i ? 96 : -96, -70] as [number, number], joint: [i ? 30 : 110, 134] as [number, number],
          shows: picture(
            140, 140, `<g transform="${i ? "" : "translate(140) scale(-1 1)"}">${drawEmoji("triangular-flag", 6, 6, 128, 5)}</g>`,
          ),
        },
      ]),
    ),
    castle: { at: [0, -86], joint: [125, 236], shows: picture(250, 250, drawEmoji("castle", 8, 6, 234, 6)) },
    crown: { hidden: true, at: [0, 160], shows: picture(110, 110, drawEmoji("crown", 6, 6, 98, 5)) },
    white: { hidden: true, at: [8, 108], joint: [26, 112], shows: picture(120, 120, drawEmoji("white-flag", 6, 6, 108, 5)) },
    ...Object.fromEntries(stars.map((at, i) => [`star${i}`, { hidden: true as const, at, shows: star("yellow", i % 3 ? 74 : 56) }])),
    ...Object.fromEntries(
      showers.map((at, i) => [`cloud${i}`, { hidden: true as const, at, shows: picture(130, 130, drawEmoji("cloud-with-rain", 6, 6, 118, 5)) }]),
    ),
  },
  motions: {
    shengli: {
      seconds: (STEPS - 1) * 0.4,
      show: shown("rays", "crown", ...poles, ...stars.map((_, i) => `star${i}`)),
      turn: {
        rays: Array.from({ length: STEPS }, (_, i) => i * 12), left: later(0, 0, Array.from({ length: STEPS }, (_, i) => (i % 2 ? 8 : -4))),
        right: later(0, 0, Array.from({ length: STEPS }, (_, i) => (i % 2 ? -8 : 4))),
      },
      size: {
        rays: grow(0), castle: grow(0), left: grow(1), right: grow(1), crown: grow(1), ...Object.fromEntries(stars.map((_, i) => [`star${i}`, grow(1 + (i % 2))])),
      },
      move: { crown: later(3, [0, 0], Array.from({ length: STEPS }, (_, i): [number, number] => [0, i % 2 ? 0 : 10])) },
    },
    shibai: {
      seconds: (STEPS - 1) * 0.4,
      show: shown("white", ...showers.map((_, i) => `cloud${i}`)),
      size: { castle: grow(0), white: grow(1), cloud0: grow(1), cloud1: grow(2) },
      turn: { white: Array.from({ length: STEPS }, (_, i) => (i % 2 ? 5 : -5)) },
      move: {
        cloud0: Array.from({ length: STEPS }, (_, i) => [i * 4, 0]), cloud1: Array.from({ length: STEPS }, (_, i) => [-i * 4, 0]),
      },
    },
  },
};

export default {
  "guildFortress/new_ui/spine/ui_baolei_cj/ui_baolei_cj": places,
  "guildFortress/new_ui/spine/ui_baolei_jm/ui_baolei_jm": marks,
  "guildFortress/new_ui/spine/ui_baolei_jb/ui_baolei_jb": alarm,
  "guildFortress/new_ui/spine/ui_baolei_js/ui_baolei_js": ending,
  "guildFortress/new_ui/spine/xinshi_01/xinshi_01": runner,
} satisfies Record<string, Model>;
