// The ranked season: a badge for each stage, the chest that fills, and who fights whom.
import type { Picture } from "../../tools/art/atlas";
import type { Model, Motion, Part } from "../../tools/art/skeleton";
import { circle, drawEmoji, gradient, ink, move, path, paw, picture, rays, rect, star, stroke, type Tone, tones } from "../kit";
import { effect } from "./bursts";

const stages: Tone[] = ["brown", "orange", "white", "gold", "green", "blue", "purple", "red"];

const shield = (tone: Tone): Picture => {
  const [light, middle, dark] = tones[tone];
  const edge = "M100 10Q142 34 186 30V112Q186 172 100 212Q14 172 14 112V30Q58 34 100 10z";
  const inner = "M100 32Q136 50 168 48V110Q168 158 100 190Q32 158 32 110V48Q64 50 100 32z";
  const half = path("M100 32Q64 50 32 48V110Q32 158 100 190z", light, 'opacity=".35"');
  return picture(200, 222, path(edge, dark, stroke(ink, 9)) + path(edge, gradient(light, dark)) + path(inner, middle, stroke(ink, 4)) + half + move(100, 114, paw(tone === "white" ? "#8d97c4" : "#fff")));
};

/** The left one of a pair. */
const wing = (tone: Tone): Picture => {
  const [light, middle] = tones[tone];
  const feather = (y: number, reach: number): string => path(`M118 ${y + 44}Q${118 - reach * 0.6} ${y + 40} ${118 - reach} ${y - 8}Q${118 - reach * 0.3} ${y + 4} 118 ${y}z`, gradient(light, middle), stroke(ink, 5));
  return picture(126, 150, feather(92, 62) + feather(58, 88) + feather(24, 112));
};

const crown = picture(120, 78, path("M12 66L6 18L36 38L60 6L84 38L114 18L108 66z", gradient(tones.gold[0], tones.gold[1]), stroke(ink, 6)) + circle(60, 46, 9, tones.red[1], stroke(ink, 3)) + circle(28, 50, 6, tones.blue[1]) + circle(92, 50, 6, tones.blue[1]));

function badge(tone: Tone, stage: number): Model {
  const wings = stage < 3 ? [] : [["wing_left", -1], ["wing_right", 1]] as const;
  const parts: Record<string, Part> = {
    ...(stage >= 6 && { light: { shows: picture(340, 340, rays(340, tones[tone][0], "#fff3b0")) } }),
    ...Object.fromEntries(wings.map(([name, side]) => [name, {
      shows: side < 0 ? wing(tone) : picture(126, 150, `<g transform="translate(126 0) scale(-1 1)">${wing(tone).body}</g>`),
      joint: side < 0 ? [120, 90] : [6, 90], at: [side * 74, 26],
    } satisfies Part])),
    shield: { shows: shield(tone) },
    ...(stage === 8 && { crown: { shows: crown, joint: [60, 72], at: [0, 96], on: "shield" } satisfies Part }),
  };
  const loop: Motion = {
    seconds: 2.4,
    move: { shield: [[0, 0], [0, 7], [0, 0]], wing_left: [[0, 0], [0, 7], [0, 0]], wing_right: [[0, 0], [0, 7], [0, 0]] },
    turn: { wing_left: [0, -10, 4, -10, 0], wing_right: [0, 10, -4, 10, 0], light: [0, 30, 60], crown: [0, 3, 0, -3, 0] },
  };
  const name = `ui_paiweisaidw0${stage}`;
  return { parts, motions: { [stage === 8 ? name : `${name}_2`]: loop } };
}

const coins = (count: number): string =>
  Array.from({ length: count }, (_, i) => move(48 + (i % 5) * 24 + (Math.floor(i / 5) % 2) * 10, 74 - Math.floor(i / 5) * 15, circle(0, 0, 13, tones.gold[1], stroke(ink, 4)) + circle(0, 0, 6, tones.gold[0]))).join("");

/** Heights at which the coins look over the chest's edge, by its fill. */
const HEAP_HEIGHTS = [30, 62, 54, 40];

/** A chest with more and more coins in it. */
function chest(fill: number): Model {
  const back = picture(190, 100, path("M24 90V44Q24 12 60 12H130Q166 12 166 44V90z", tones.brown[2], stroke(ink, 7)) + path("M36 88V46Q36 24 62 24H128Q154 24 154 46V88z", "#4a2b1a"));
  const front = picture(190, 82, rect(12, 8, 166, 66, 12, gradient(tones.brown[0], tones.brown[1]), stroke(ink, 7)) + rect(12, 30, 166, 14, 0, tones.gold[1], stroke(ink, 4)) + rect(80, 20, 30, 38, 8, tones.gold[0], stroke(ink, 5)) + circle(95, 37, 6, ink));
  const heap = picture(190, 100, coins([0, 5, 9, 14][fill]!));
  const isFull = fill === 3;
  return {
    parts: {
      ...(isFull && { light: { shows: picture(260, 260, rays(260, "#ffe27a", "#fff3b0")) } }),
      back: { shows: back, at: [0, 46] }, heap: { shows: heap, at: [0, HEAP_HEIGHTS[fill]!] }, front: { shows: front },
      ...(isFull && Object.fromEntries([-60, 0, 62].map((x, i) => [`spark${i}`, { shows: star("yellow", 30), at: [x, 70 + (i % 2) * 26] } satisfies Part]))),
    },
    motions: {
      [`ui_paiweisaigjbx_${fill + 1}`]: {
        seconds: isFull ? 0.9 : 1.8,
        move: { heap: [[0, 0], [0, isFull ? 9 : 3], [0, 0]] },
        turn: { light: [0, 15, 30] },
        size: { spark0: [[0, 0], [1, 1], [0, 0]], spark1: [[1, 1], [0, 0], [1, 1]], spark2: [[0, 0], [1, 1], [0, 0]] },
      },
    },
  };
}

const letter = (d: string): Picture => picture(150, 170, path(d, "none", stroke(ink, 46)) + path(d, "none", stroke("#fff", 30)) + path(d, "none", stroke(tones.red[1], 16)));
const versus: Model = {
  parts: {
    light: { shows: picture(420, 420, rays(420, "#ffe27a", "#fff3b0")), hidden: true },
    v: { shows: letter("M34 34L74 134L114 34"), at: [-62, 16], hidden: true },
    s: { shows: letter("M114 48Q96 28 70 32Q38 38 42 62Q46 80 76 84Q110 90 108 114Q102 140 70 138Q44 136 34 118"), at: [62, -16], hidden: true },
    swords: { shows: picture(120, 120, drawEmoji("crossed-swords", 10, 10, 100)), at: [0, 110], hidden: true },
  },
  motions: {
    ui_paiweisaipipei_1: {
      seconds: 0.8,
      move: { v: [[-500, 60], [0, 0], [-12, 0], [0, 0], [0, 0]], s: [[500, -60], [0, 0], [12, 0], [0, 0], [0, 0]] },
      size: { light: [[0, 0], [0.4, 0.4], [1.2, 1.2], [1, 1], [1, 1]], swords: [[0, 0], [0, 0], [1.4, 1.4], [0.9, 0.9], [1, 1]] },
      turn: { light: [0, 40] },
      show: Object.fromEntries(["light", "v", "s", "swords"].map((part) => [part, [[0, part]]])),
    },
  },
};

const folder = "qualifying/ui/seaspine/";
export default {
  ...Object.fromEntries(stages.map((tone, i) => [`${folder}Rank/ui_paiweisaidw0${i + 1}`, badge(tone, i + 1)])),
  ...Object.fromEntries([0, 1, 2, 3].map((fill) => [`${folder}ui_paiweisaigjbx_${fill + 1}`, chest(fill)])),
  [`${folder}Rank/ui_paiweisaidwxx`]: effect("yellow", { ui_paiweisaidwxx_1: "burst", ui_paiweisaidwxx_2: "leave" }),
  [`${folder}ui_paiweisaihz`]: effect("white", { ui_paiweisaihz1: "burst", ui_paiweisaihz2: "leave" }),
  [`${folder}ui_paiweisaiwtth`]: effect("white", { ui_paiweisaiwtth: "burst" }),
  [`${folder}light`]: effect("yellow", { idle: "glow" }),
  [`${folder}ui_paiweisaipipei`]: versus,
} satisfies Record<string, Model>;
