// What moves on the map of the fortress war.
import type { Model } from "../../tools/art/skeleton";
import { circle, down, draw, ink, line, path, picture, star, tones } from "../kit";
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
        path("M42 4L78 34L42 92L6 34z", down("#b8fbff", "#35b8f0"), line(ink, 5)) + path(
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
        path("M10 216C10 90 70 10 140 10S270 90 270 216Q140 262 10 216z", down("#c9f4ff", "#6fc4ff"), 'opacity=".34"') + path(
          "M10 216C10 90 70 10 140 10S270 90 270 216", "none", `${line("#e8fbff", 8)} opacity=".8"`,
        ) + path("M52 130Q66 66 116 40", "none", `${line("#fff", 12)} opacity=".6"`),
      ),
    },
    swords: { hidden: true, shows: picture(130, 130, draw("crossed-swords", 5, 5, 120, 4)) },
    hit: { hidden: true, shows: picture(150, 150, draw("collision", 5, 5, 140, 0)) },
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

/** For the player: the goal of a march, and fire around those who win again and again. */
const marks: Model = {
  parts: {
    ring: { hidden: true, shows: picture(120, 50, ellipse(60, 25, 52, 19, "none", 'stroke="#fff08a" stroke-width="8"')) },
    flag: { hidden: true, at: [0, 44], shows: picture(110, 110, draw("triangular-flag", 5, 5, 100, 4)) },
    flames: {
      hidden: true,
      shows: picture(
        190, 190,
        Array.from(
          { length: 10 },
          (_, i) => `<g transform="rotate(${i * 36} 95 95)">${path("M95 2Q118 26 108 46H82Q72 26 95 2z", down(tones.orange[0], tones.red[1]))}</g>`,
        ).join("") + circle(95, 95, 58, "none", `stroke="${tones.yellow[1]}" stroke-width="8"`),
      ),
    },
  },
  motions: {
    ui_qj: {
      seconds: 1.2, show: { ring: [[0, "ring"]], flag: [[0, "flag"]] }, size: { ring: [[0.5, 0.5], [1.3, 1.3]] },
      fade: { ring: [1, 0] }, move: { flag: bob(16) },
    },
    ui_txh: {
      seconds: 3, show: { flames: [[0, "flames"]] }, turn: { flames: [0, 18, 0] }, size: { flames: [[1, 1], [1.08, 1.08], [1, 1]] },
    },
  },
};

/** The player's own dog on the march. */
const runner: Model = {
  parts: {
    shadow: { at: [0, 4], shows: picture(90, 22, ellipse(45, 11, 42, 9, ink, 'opacity=".3"')) },
    dog: {
      at: [0, 0], joint: [64, 118], shows: picture(128, 128, `<g transform="translate(128) scale(-1 1)">${draw("dog", 8, 6, 112, 5)}</g>`),
    },
  },
  motions: {
    daiji: { seconds: 0.5, move: { dog: bob(20) }, turn: { dog: [-5, 6, -5] }, size: { shadow: [[1, 1], [0.75, 0.75], [1, 1]] } },
  },
};

export default {
  "guildFortress/new_ui/spine/ui_baolei_cj/ui_baolei_cj": places,
  "guildFortress/new_ui/spine/ui_baolei_jm/ui_baolei_jm": marks,
  "guildFortress/new_ui/spine/xinshi_01/xinshi_01": runner,
} satisfies Record<string, Model>;
