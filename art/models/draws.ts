// What moves until the prize of a draw comes out.
import type { Picture } from "../../tools/art/atlas";
import type { Model, Part } from "../../tools/art/skeleton";
import { circle, glow, gradient, icon, ink, path, picture, rays, star, stroke, type Tone } from "../kit";
import activity from "../pictures/activity";
import { bursts, effect, singleEffect } from "./bursts";

const { "activity/new_ui/415/": moneyBox } = activity;

/** Something that comes, searches about and goes. */
const searching = (name: string, thing: string): Model => ({
  parts: { thing: { shows: icon(thing, 230) } },
  motions: {
    [name]: {
      seconds: 1.3,
      size: { thing: [[0, 0], [1.2, 1.2], [1, 1], [1, 1], [1.15, 1.15], [0, 0]] },
      turn: { thing: [-90, 0, 200, 420, 700, 720] },
      fade: { thing: [0, 1, 1, 1, 1, 0] },
    },
  },
});

/** A box that shakes until it bursts. */
const bursting = (name: string, thing: string): Model => {
  const { parts, motions: { light } } = effect("gold", { light: "burst" });
  const late = <T>(track: T[], before: T): T[] => [before, before, before, ...track];
  const { move = {}, size = {}, turn = {} } = light!;
  return {
    parts: { ...parts, thing: { shows: icon(thing, 150), joint: [75, 140], at: [0, -65] } },
    motions: {
      [name]: {
        seconds: 1.3,
        move: Object.fromEntries(Object.entries(move).map(([part, track]) => [part, late(track, [0, 0])])),
        size: { ...Object.fromEntries(Object.entries(size).map(([part, track]) => [part, late(track, [0, 0])])), thing: [[0.4, 0.4], [1, 1], [1.1, 0.9], [0.94, 1.1], [1.25, 1.25], [0, 0], [0, 0]] },
        turn: { ...Object.fromEntries(Object.entries(turn).map(([part, track]) => [part, late(track, 0)])), thing: [0, -7, 8, -9, 9, 0, 0] },
        show: Object.fromEntries(Object.keys(parts).map((part) => [part, [[0.55, part], [1.29, null]]])),
      },
    },
  };
};

/** A hammer comes down, and the shell flies apart. */
const smashed = (): Model => {
  const shard = (colour: string): Part["shows"] => picture(44, 40, path("M4 8L38 4L40 34L16 38z", colour, stroke("#2c2452", 5)));
  const kinds = { ui_yd_jin: ["#f5b52a", "#fff6a8"], ui_yd_lan: ["#b9c4e6", "#ffffff"] } as const;
  const shards = [0, 1, 2, 3, 4, 5];
  const name = (kind: string, i: number): string => `${kind}${i}`;
  return {
    parts: {
      ...Object.fromEntries(Object.entries(kinds).flatMap(([kind, colours]) => shards.map((i) => [name(kind, i), { shows: shard(colours[i % 2]!), hidden: true as const }]))),
      hammer: { shows: icon("hammer", 130), joint: [110, 120], at: [70, 0] },
    },
    motions: Object.fromEntries(Object.keys(kinds).map((kind) => [kind, {
      seconds: 0.95,
      turn: { hammer: [20, 50, -30, -24, -24, -24], ...Object.fromEntries(shards.map((i) => [name(kind, i), [0, 0, 0, 60 * i - 150, 120 * i - 300, 160 * i - 400]])) },
      fade: { hammer: [1, 1, 1, 0.6, 0, 0], ...Object.fromEntries(shards.map((i) => [name(kind, i), [1, 1, 1, 1, 1, 0]])) },
      move: Object.fromEntries(shards.map((i) => [name(kind, i), [[0, 0], [0, 0], [0, 0], [(i - 2.5) * 20, 50 + (i % 3) * 22], [(i - 2.5) * 30, 20 + (i % 3) * 10], [(i - 2.5) * 34, -70]] as [number, number][]])),
      show: Object.fromEntries(shards.map((i) => [name(kind, i), [[0.32, name(kind, i)]] as [number, string][]])),
    }])),
  };
};

/** The gangway comes down, and somebody waves. */
const arriving: Model = {
  parts: {
    light: { shows: picture(420, 420, rays(420, "#fff6b8", "#ffffff")) },
    bell: { shows: icon("bellhop-bell", 190) },
    star1: { shows: icon("glowing-star", 80), at: [-130, 40] },
    star2: { shows: icon("glowing-star", 80), at: [130, 60] },
  },
  motions: {
    arrive: {
      seconds: 1.1,
      size: { light: [[0, 0], [0.6, 0.6], [1.2, 1.2], [1.3, 1.3], [0, 0]], bell: [[0.3, 0.3], [1.1, 0.9], [0.95, 1.1], [1.2, 1.2], [0, 0]], star1: [[0, 0], [0, 0], [1, 1], [1.3, 1.3], [0, 0]], star2: [[0, 0], [0, 0], [1.2, 1.2], [1, 1], [0, 0]] },
      turn: { light: [0, 60], bell: [0, -14, 14, -8, 0], star1: [0, 180], star2: [0, -180] },
    },
  },
};

/** A ship that rocks, with somebody aboard. */
const ship = (dog: string, [light, dark, sail]: readonly [string, string, string]): Model => ({
  parts: {
    ship: { at: [0, 20] },
    mast: { on: "ship", at: [-26, 74], shows: picture(90, 130, path("M66 124V6", "none", stroke("#7a4a2b", 7)) + path("M60 12L8 96H60z", sail, stroke(ink, 5)) + path("M72 30L88 96H72z", "#fff", stroke(ink, 4))) },
    dog: { on: "ship", at: [30, 44], shows: icon(dog, 70) },
    hull: { on: "ship", shows: picture(170, 62, path("M6 8H164L138 56H34z", gradient(light, dark), stroke(ink, 6)) + path("M18 22H152", "none", `${stroke("#fff", 5)} opacity=".6"`)) },
  },
  motions: { daiji: { seconds: 2, turn: { ship: [-5, 5, -5] }, move: { ship: [[0, 0], [0, 7], [0, 0]] } } },
});

const vase = picture(190, 220, path("M66 12H124L118 50Q176 90 160 150Q150 206 95 208Q40 206 30 150Q14 90 72 50z", gradient("#8ae0d0", "#2a8f94"), stroke(ink, 8)) + path("M34 118Q95 146 156 118M38 150Q95 178 152 150", "none", stroke("#fff6d8", 7)) + path("M60 84Q66 72 80 64", "none", `${stroke("#fff", 9)} opacity=".7"`));
const shards = [0, 1, 2, 3, 4, 5, 6, 7];
/** A vase nobody knows the worth of. */
const unknown: Model = {
  parts: { vase: { shows: vase } },
  motions: { ui_qqjs: { seconds: 4, turn: { vase: [-2, 2, -2] }, move: { vase: [[0, 0], [0, 8], [0, 0]] } } },
};
/** Behind the vase, also while that breaks. */
const limelight: Model = {
  parts: { rays: { shows: picture(380, 380, rays(380, "#fff6b8", "#ffffff")) } },
  motions: { ui_qqjs_gs: { seconds: 4, turn: { rays: [0, 30, 60] } } },
};
const shard = (colour: string): Picture => picture(64, 56, path("M6 12L40 4L58 30L30 52L8 40z", colour, stroke(ink, 6)));
/** Something that shakes until it flies apart. `pieces` alternate. */
const breaking = (name: string, thing: Picture, pieces: readonly Picture[]): Model => ({
  parts: {
    thing: { shows: thing },
    ...Object.fromEntries(shards.map((i) => [`shard${i}`, { hidden: true as const, shows: pieces[i % pieces.length]! }])),
  },
  motions: {
    [name]: {
      seconds: 1.2,
      turn: { thing: [0, -6, 8, -8, 0, 0, 0], ...Object.fromEntries(shards.map((i) => [`shard${i}`, [0, 0, 0, 0, 60 * i - 200, 130 * i - 400, 140 * i - 420]])) },
      move: Object.fromEntries(shards.map((i) => [`shard${i}`, [[0, 0], [0, 0], [0, 0], [0, 0], [(i - 3.5) * 34, 70 - (i % 3) * 30], [(i - 3.5) * 50, -70], [(i - 3.5) * 52, -80]] as [number, number][]])),
      show: { thing: [[0.6, null]], ...Object.fromEntries(shards.map((i) => [`shard${i}`, [[0.6, `shard${i}`]] as [number, string][]])) },
    },
  },
});
const gavel: Model = {
  parts: { block: { shows: picture(220, 60, path("M10 30H210L196 56H24z", gradient("#b67c47", "#7a4a2b"), stroke(ink, 7))), at: [0, -90] }, gavel: { shows: icon("hammer", 240), joint: [200, 220], at: [110, -60] } },
  motions: { ui_qqjs_pmcg: { seconds: 1.1, turn: { gavel: [0, -50, -54, 26, 14, 26, 20, 20] }, fade: { gavel: [0, 1, 1, 1, 1, 1, 1, 0], block: [0, 1, 1, 1, 1, 1, 1, 0] }, size: { block: [[1, 1], [1, 1], [1, 1], [1.1, 0.85], [1, 1], [1, 1]] } } },
};
const spirit: Model = {
  parts: { spirit: { shows: icon("ghost", 150) } },
  motions: { daiji: { seconds: 2.4, move: { spirit: [[0, 0], [0, 16], [0, 0]] }, turn: { spirit: [-4, 4, -4] } } },
};

/** As the cans of each floor open. */
const opened: Record<string, Tone> = {
  ui_zadan_lan: "blue", ui_zadan_cheng: "orange", ui_zadan_jin: "gold", ui_zanangua_lv: "green", ui_zanangua_jin: "orange", ui_zanangua_hong: "red",
  deng2: "blue", deng1: "red", deng3: "gold", ui_baoxiang_lan: "blue", ui_baoxiang_zi: "purple", ui_baoxiang_jin: "gold",
};

/** Around a prize that is still to be chosen, and on the board that tells of the special one. */
const hints = effect("gold", { ui_dianji: "glow", ui_wsj_dianji: "glow", ui_tsjl: "burst", ui_wsj_tsjl: "burst", ui_tsjl_xunhuan: "glow" });
hints.parts.plate = { shows: picture(380, 380, circle(190, 190, 190, glow("#fff6b8"))), hidden: true };
hints.parts.sheen = { shows: picture(150, 330, path("M90 0H150L60 330H0z", "#fff", 'opacity=".3"')), at: [0, -60], hidden: true };
Object.assign(hints.motions, {
  ui_tsjl_diban: { seconds: 0.8, size: { plate: [[0.2, 0.2], [1.1, 1.1], [1, 1]] }, show: { plate: [[0, "plate"]] } },
  ui_saoguang: { seconds: 2.4, move: { sheen: [[-290, 0], [290, 0], [290, 0]] }, fade: { sheen: [0, 1, 0, 0, 0] }, show: { sheen: [[0, "sheen"]] } },
});

const fir: Model = {
  parts: { tree: { shows: icon("christmas-tree", 560), joint: [280, 530], at: [0, -250] } },
  motions: { ui_shengdanshu: { seconds: 0.9, turn: { tree: [0, -5, 5, -6, 6, -4, 0] }, size: { tree: [[1, 1], [1.03, 0.97], [0.98, 1.02], [1, 1]] } }, daiji: { seconds: 3, turn: { tree: [-1, 1, -1] } } },
};

/** Around the best card of a board: rays behind it, and stars that twinkle at its corners by turns. */
const bestCard = (name: string, tone: Tone): [string, Model][] => {
  const corners = [[-76, 74], [76, 74], [76, -74], [-76, -74]] as const;
  const twinkles: [number, number][][] = [[[0.2, 0.2], [1.2, 1.2], [0.2, 0.2]], [[1.2, 1.2], [0.2, 0.2], [1.2, 1.2]]];
  const stars: Model = {
    parts: Object.fromEntries(corners.map(([x, y], i) => [`star${i}`, { at: [x, y], shows: star(tone, 56, true) }])),
    motions: { [`${name}_02`]: { seconds: 1.6, size: Object.fromEntries(corners.map((_, i) => [`star${i}`, twinkles[i % 2]!])) } },
  };
  const folder = "activity/new_ui/1353/spine/ui_bxkh_lan_01/";
  return [singleEffect(`${folder}${name}_01`, tone, "glow"), [`${folder}${name}_02`, stars]];
};

export default {
  "activity/new_ui/39/effect/ui_shengdanshu": fir,
  "activity/new_ui/39/effect/ui_shengdanshu_lh": effect("gold", { ui_shengdanshu_lh: "burst" }),
  "activity/new_ui/423/spine/ui_hd_kh/ui_hd_kh": effect("gold", { ui_hd_kh: "burst" }),
  "activity/new_ui/423/spine/ui_hd_kh/ui_qwpt_01": effect("red", { ui_qwpt_01: "burst" }),
  "activity/new_ui/423/spine/ui_hd_qp/ui_hd_qp": searching("ui_hd_qp", "red-paper-lantern"),
  "activity/new_ui/340/spine/open": bursts(opened),
  "activity/new_ui/340/spine/hints": hints,
  "activity/ui/424/spine/ui_qqjs": unknown,
  "activity/ui/424/spine/ui_qqjs_gs": limelight,
  "activity/ui/424/spine/ui_qqjs_pogd": breaking("ui_qqjs_pogd", vase, [shard("#8ae0d0"), shard("#2a8f94")]),
  "activity/new_ui/415/spine/ui_xzcq/ui_xzcq": breaking("ui_xzcq", moneyBox.pig2, [shard("#ff9fb8"), icon("coin", 64), shard("#e0688c")]),
  "activity/ui/424/spine/ui_qqjs_pmcg": gavel,
  "activity/ui/424/spine/ui_qqjs_jscg_di": bursts({ ui_qqjs_jscg_di: "gold", ui_qqjs_jssb_di: "blue" }, "appear"),
  "activity/ui/424/spine/spirit": spirit,
  "activity/new_ui/368/spine/xinshi_02/xinshi_02": ship("dog-face", ["#ff9c92", "#e8485a", "#ffd24d"]),
  "activity/new_ui/368/spine/xinshi_03/xinshi_03": ship("poodle", ["#e3b27c", "#9a6540", "#eaf6ff"]),
  "activity/new_ui/400/arrival": arriving,
  "activity/new_ui/422/spine/ui_yd_jd/ui_yd_jin": smashed(),
  "activity/new_ui/422/spine/ui_yd_zj/ui_yd_zj": bursting("ui_yd_zj", "trophy"),
  "activity/new_ui/422/spine/ui_yd_jdqp/ui_yd_jdqp": searching("ui_yd_jdqp", "egg"),
  "activity/new_ui/413/spine/boom": effect("gold", { ui_zp_tsjl: "burst", ui_zp_jlcx: "appear" }),
  "activity/new_ui/413/spine/ui_zp/ui_zp": effect("gold", { ui_zp: "glow" }),
  "activity/new_ui/413/spine/ui_zp_02/ui_zp_02": effect("blue", { ui_zp_02: "glow" }),
  "activity/new_ui/414/spine/ui_mh_tc": bursting("ui_mh_tc", "wrapped-gift"),
  "activity/new_ui/414/spine/ui_zp_tsjl": effect("gold", { ui_zp_tsjl: "burst", ui_zp_jlcx: "appear" }),
  "activity/new_ui/draws/flash": effect("gold", { flash: "burst" }),
  "activity/new_ui/367/spine/ui_xunbaoyiji/ui_xunbaoyiji": searching("ui_xunbaoyiji", "compass"),
  ...Object.fromEntries([
    ...bestCard("ui_bxkh_zi", "purple"),
    ...bestCard("ui_bxkh_lan", "blue"),
    singleEffect("activity/new_ui/414/spine/ui_mh_zjdj", "pink", "burst"),
    singleEffect("activity/new_ui/367/spine/ui_xunbaoyiji/ui_liangguang", "yellow", "burst"),
  ]),
} satisfies Record<string, Model>;
