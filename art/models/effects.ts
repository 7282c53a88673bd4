// Animations of the interface.
import type { Picture } from "../../tools/art/atlas";
import type { Model, Motion, Part } from "../../tools/art/skeleton";
import { heroes } from "../figures";
import { circle, icon, ink, move, path, picture, rays, rect, ribbon, star, stroke, type Tone, tones } from "../kit";
import { widthOf, write } from "../letters";
import { figure, headOf } from "../rig";

const prefixed = <T>(prefix: string, record: Record<string, T> = {}) => Object.fromEntries(Object.entries(record).map(([name, value]) => [prefix + name, value]));

/** Keys of a loop, begun half-way. */
const later = <T>(keys: T[]): T[] => [...keys.slice(keys.length >> 1), ...keys.slice(1, (keys.length >> 1) + 1)];

/** Heroes who drop in one after another and then wait together; places are seen from the middle of the screen. */
function troupe(places: [hero: string, x: number, y: number][]): Model {
  const parts: Record<string, Part> = {};
  const wait: Motion = { seconds: 1.4, turn: {}, move: {}, size: {}, show: {} };
  const arrive: Motion = { seconds: 1.5, move: {}, size: {} };
  places.forEach(([hero, x, y], i) => {
    const prefix = `${hero}_`;
    const model = figure(heroes[hero]!);
    parts[prefix] = { at: [x, y] };
    for (const [name, part] of Object.entries(model.parts)) {
      const shows = part.shows && !("body" in part.shows) ? prefixed(prefix, part.shows as Record<string, never>) : part.shows;
      parts[prefix + name] = { ...part, on: prefix + (part.on ?? ""), shows };
    }
    const idle = model.motions["daiji idle"]!;
    const shift = <T>(tracks?: Record<string, T[]>) => prefixed(prefix, i % 2 ? Object.fromEntries(Object.entries(tracks ?? {}).map(([name, keys]) => [name, later(keys)])) : tracks);
    Object.assign(wait.turn!, shift(idle.turn));
    Object.assign(wait.move!, shift(idle.move));
    Object.assign(wait.size!, shift(idle.size));
    wait.show![`${prefix}eyes`] = [[0, `${prefix}eyes`], [0.2 + i * 0.21, `${prefix}eyes_shut`], [0.32 + i * 0.21, `${prefix}eyes`]];
    const fall = (at: number, there: [number, number], up: [number, number], down: [number, number]) => Array.from({ length: 11 }, (_, k) => (k <= at ? there : k === at + 3 ? up : down));
    arrive.move![`${prefix}pose`] = fall(i + 1, [0, 1100], [0, 46], [0, 0]);
    arrive.size![`${prefix}yinying`] = fall(i + 1, [0, 0], [0.8, 0.8], [1, 1]);
  });
  return { parts, motions: { move: arrive, daiji: wait } };
}

const spark = star("yellow", 36);
const sparks = Array.from({ length: 6 }, (_, i) => ({ name: `spark${i}`, x: Math.cos((i * Math.PI) / 3 + 0.5) * 70, y: Math.sin((i * Math.PI) / 3 + 0.5) * 70 }));

/** A hopping icon, for the chosen entry of a menu. */
const hopping = (sign: Picture): Model => ({
  parts: { icon: { shows: sign, joint: [52, 96], at: [0, -44] } },
  motions: {
    daiji: { seconds: 1.2, move: { icon: [[0, 0], [0, 9], [0, 0], [0, 0], [0, 0]] }, size: { icon: [[1.06, 0.94], [0.97, 1.05], [1.06, 0.94], [1, 1], [1.06, 0.94]] }, turn: { icon: [0, 5, 0, -3, 0] } },
  },
});

/** Light behind successes. */
const light = picture(480, 480, rays(480, "#ffe27a", "#fff3b0"));
const [little, large]: [x: number, y: number][] = [[0.4, 0.4], [1.1, 1.1]];

/** A text in the game's letters. */
function written(letters: string, size: number): Picture {
  const width = Math.ceil((widthOf(letters) * size) / 100) + 24;
  return picture(width, size + 28, move(12, 12, write(letters, size, [[ink, 40], ["#fff", 18]])));
}

/** A digit that goes by too fast to be read. */
const spinning = (digit: string): Picture => written(digit, 40);

/** Stars on an arch over a title. */
const arc = (i: number): [x: number, y: number] => [(i - 2.5) * 104, 176 - (i - 2.5) ** 2 * 16];

/** The light in which an item of a quality appears, and the shine that keeps running over it. */
const appearance = (name: string, tone: Tone): Model => {
  const [light, middle] = tones[tone];
  const shine = path("M0 150L52 0H84L32 150zM44 150L96 0H108L56 150z", "#fff", 'opacity=".55"');
  const glow = rect(6, 6, 188, 188, 44, "none", `stroke="${light}" stroke-width="12"`) + rect(14, 14, 172, 172, 36, middle, 'opacity=".25"');
  return {
    parts: {
      glow: { shows: picture(200, 200, glow) },
      shine: { shows: picture(110, 150, shine) },
      ...Object.fromEntries(sparks.map(({ name: part }) => [part, { shows: star(tone, 36) }])),
    },
    motions: {
      [`ui_wupin_${name}_chuxian`]: {
        seconds: 0.5,
        size: { glow: [[0.5, 0.5], [1.15, 1.15], [1.4, 1.4]], ...Object.fromEntries(sparks.map(({ name: part }) => [part, [[0.3, 0.3], [1.2, 1.2], [0.2, 0.2]]])) },
        move: Object.fromEntries(sparks.map(({ name: part, x, y }) => [part, [[0, 0], [x * 1.3, y * 1.3], [x * 1.7, y * 1.7]]])),
        fade: { glow: [0.9, 0.7, 0], shine: [0, 0, 0], ...Object.fromEntries(sparks.map(({ name: part }) => [part, [1, 1, 0]])) },
      },
      [`ui_wupin_${name}_saoguang`]: {
        seconds: 2.4,
        move: { shine: [[-50, 0], [0, 0], [50, 0], [50, 0], [50, 0], [50, 0], [50, 0]] },
        fade: { glow: [0, 0], shine: [0, 0.8, 0, 0, 0, 0, 0], ...Object.fromEntries(sparks.map(({ name: part }) => [part, [0, 0]])) },
      },
    },
  };
};

/** A glint that comes and goes on a star. */
const glint = (size: number, seconds: number): Motion => ({
  seconds,
  size: { glint: [[0, 0], [size, size], [0, 0], [0, 0], [0, 0]] },
  turn: { glint: [0, 60, 120, 120, 120] },
});

export default {
  "login/spine/common_denglu/common_denglu": troupe([["1004", -215, -100], ["1005", 215, -90], ["1002", -120, -155], ["1007", 125, -160], ["1001", 0, -210]]),
  "login/ui/common/effects/common_dianji/common_dianji": {
    parts: {
      ring: { shows: picture(120, 120, circle(60, 60, 50, "none", `stroke="${ink}" stroke-width="12" opacity=".35"`) + circle(60, 60, 50, "none", 'stroke="#fff" stroke-width="7"')) },
      ...Object.fromEntries(sparks.map(({ name }) => [name, { shows: spark }])),
    },
    motions: {
      effect: {
        seconds: 0.45,
        size: { ring: [[0.2, 0.2], [0.9, 0.9], [1.1, 1.1]], ...Object.fromEntries(sparks.map(({ name }) => [name, [[0.4, 0.4], [1, 1], [0.3, 0.3]]])) },
        move: Object.fromEntries(sparks.map(({ name, x, y }) => [name, [[0, 0], [x * 0.8, y * 0.8], [x, y]]])),
        fade: { ring: [1, 0.8, 0], ...Object.fromEntries(sparks.map(({ name }) => [name, [1, 1, 0]])) },
      },
    },
  },
  "resources/spine/new_ui/ui_xingxing/ui_xingxing": {
    parts: { glint: { at: [6, 8], shows: picture(40, 40, path("M20 1Q22 18 39 20Q22 22 20 39Q18 22 1 20Q18 18 20 1z", "#fff")) } },
    motions: { "ui_xiaoxing ui_xxx": glint(0.9, 1.6), ui_daxing: glint(1.8, 1.6) },
  },
  "resources/spine/new_ui/ui_gongxihuode/ui_gongxihuode": {
    parts: {
      rays: { shows: light },
      ...Object.fromEntries(sparks.map(({ name }, i) => [name, { at: arc(i), shows: spark }])),
    },
    motions: {
      ui_gongxihuode_chuxian: {
        seconds: 0.5,
        size: { rays: [[0, 0], [1.4, 1.4], [1.2, 1.2]], ...Object.fromEntries(sparks.map(({ name }, i) => [name, [[0, 0], [1.6, 1.6], i % 2 ? little : large]])) },
        move: Object.fromEntries(sparks.map(({ name }, i) => [name, [[-arc(i)[0], -arc(i)[1]], [arc(i)[0] * 0.2, 40], [0, 0]]])),
      },
      ui_gongxihuode_xingxing: {
        seconds: 4,
        turn: { rays: [0, 24, 0], ...Object.fromEntries(sparks.map(({ name }, i) => [name, [0, i % 2 ? 40 : -40, 0]])) },
        size: {
          rays: [[1.2, 1.2], [1.35, 1.35], [1.2, 1.2]],
          ...Object.fromEntries(sparks.map(({ name }, i) => [name, i % 2 ? [little, large, little] : [large, little, large]])),
        },
      },
    },
  },
  ...Object.fromEntries(
    Object.entries({ lv: "green", lan: "blue", zi: "purple", cheng: "orange", hong: "red", jin: "yellow" } as const).map(([name, tone]) => [
      `resources/spine/new_ui/ui_wupinchuxian/ui_wupinchuxian_${name}`,
      appearance(name, tone),
    ]),
  ),
  "resources/spine/new_ui/ui_zhanlitisheng/ui_diban": {
    parts: { band: { shows: picture(700, 150, path("M0 75Q350 -10 700 75Q350 160 0 75z", "#ffd65c", 'opacity=".5"') + path("M60 75Q350 30 640 75Q350 120 60 75z", "#fff6b8", 'opacity=".7"')) } },
    motions: { ui_diban: { seconds: 0.5, size: { band: [[0, 0.4], [1.05, 1.2], [1, 1]] }, fade: { band: [1, 1, 0] } } },
  },
  "resources/spine/new_ui/ui_zhanlitisheng/ui_zhanlitisheng": {
    parts: {
      flash: { shows: picture(700, 150, path("M0 75Q350 55 700 75Q350 95 0 75z", "#fff", 'opacity=".9"')) },
      ...Object.fromEntries(sparks.map(({ name }, i) => [name, { at: [(i - 2.5) * 100, 0], shows: spark }])),
    },
    motions: {
      ui_zhanlitisheng: {
        seconds: 0.9,
        move: Object.fromEntries(sparks.map(({ name }, i) => [name, [[0, -60], [0, 30 + (i % 3) * 30], [0, 80 + (i % 3) * 40]]])),
        size: Object.fromEntries(sparks.map(({ name }) => [name, [[0.2, 0.2], [1, 1], [0.4, 0.4]]])),
        fade: { flash: [0, 0], ...Object.fromEntries(sparks.map(({ name }) => [name, [1, 1, 0]])) },
      },
      ui_guangmang: {
        seconds: 0.5,
        size: { flash: [[0.2, 0.4], [1, 1.6], [1.3, 0.2]] },
        fade: { flash: [0.9, 0.9, 0], ...Object.fromEntries(sparks.map(({ name }) => [name, [0, 0]])) },
      },
    },
  },
  "resources/spine/new_ui/ui_zhanlitisheng_szgd/ui_zhanlitisheng_szgd": {
    parts: { digit: { shows: Object.fromEntries([..."0123456789"].map((digit) => [`digit${digit}`, spinning(digit)])) } },
    motions: {
      ui_zhanlitisheng_szgd: {
        seconds: 0.5,
        show: { digit: [..."3718502946"].map((digit, i) => [i * 0.05, `digit${digit}`]) },
        move: { digit: Array.from({ length: 11 }, (_, i): [number, number] => [0, i % 2 ? 7 : -7]) },
      },
    },
  },
  "resources/spine/newui/ui_xiangouyouhui/ui_xiangouyouhui": {
    parts: {
      rim: { shows: picture(156, 66, rect(4, 4, 148, 58, 19, "none", stroke("#fffbe0", 4))) },
      gleam: { shows: picture(46, 52, path("M18 2H44L28 50H2z", "#ffffff", 'opacity=".7"')) },
    },
    motions: {
      ui_xiangouyouhui: {
        seconds: 2.4,
        move: { gleam: [[-50, 0], [50, 0], [50, 0], [50, 0]] },
        fade: { rim: [0.1, 0.9, 0.1], gleam: [0, 1, 0, 0, 0, 0, 0] },
      },
    },
  },
  "resources/spine/ui/common_tyz_tishengxji/common_tyz_tishengxji": {
    parts: {
      rays: { shows: light },
      ribbon: { shows: ribbon("orange", 460, 100), at: [0, 92] },
      ...Object.fromEntries(sparks.map(({ name }) => [name, { shows: spark }])),
    },
    motions: {
      common_tyz_tishengxji: {
        seconds: 1.8,
        size: {
          rays: [[0, 0], [0.8, 0.8], [0.75, 0.75], [0.8, 0.8], [0.75, 0.75], [0, 0]],
          ribbon: [[0, 1], [1.1, 1], [1, 1], [1, 1], [1, 1], [0, 0]],
        },
        turn: { rays: [0, 60] },
        move: Object.fromEntries(sparks.map(({ name, x, y }) => [name, [[0, 0], [x * 2, y * 1.6], [x * 2.8, y * 2]]])),
        fade: Object.fromEntries(sparks.map(({ name }) => [name, [1, 1, 0]])),
      },
    },
  },
  "hangup/spine/menu/hero": hopping(picture(104, 104, headOf(heroes[1001]!, 104))),
  "hangup/spine/menu/equipment": hopping(icon("crossed-swords", 104)),
  "hangup/spine/menu/crystal": hopping(icon("gem-stone", 104)),
  "hangup/spine/menu/adventure": hopping(icon("world-map", 104)),
  "hangup/spine/menu/bag": hopping(icon("backpack", 104)),
  "hangup/spine/menu/campaign": hopping(icon("triangular-flag", 104)),
} satisfies Record<string, Model>;
