// Light, rings and stars behind successes and rewards, for all screens.
import type { Picture } from "../../tools/art/atlas";
import type { Model, Motion, Part } from "../../tools/art/skeleton";
import { chain, circle, gradient, ink, move, path, paw, picture, rays, rect, star, stroke, type Tone, tones } from "../kit";

/** `burst` plays once and is gone, `appear` plays once and stays, `glow` and `pulse` repeat, `leave` ends a glow. */
type Kind = "burst" | "appear" | "glow" | "pulse" | "leave";
type Pair = [x: number, y: number];

const rayPicture = (tone: Tone): Picture => picture(360, 360, rays(360, tones[tone][0]));

const parts = (tone: Tone): Record<string, Part> => {
  const [, middle] = tones[tone];
  return {
    rays: { shows: rayPicture(tone), hidden: true },
    ring: { shows: picture(180, 180, circle(90, 90, 80, "none", `stroke="${middle}" stroke-width="14" opacity=".7"`) + circle(90, 90, 80, "none", 'stroke="#fff" stroke-width="6"')), hidden: true },
    ...Object.fromEntries(Array.from({ length: 8 }, (_, i) => [`spark${i}`, { shows: star(tone, 34), hidden: true }])),
  };
};

const sparks = <T>(track: (x: number, y: number, i: number) => T[]): Record<string, T[]> =>
  Object.fromEntries(Array.from({ length: 8 }, (_, i) => [`spark${i}`, track(Math.cos((i * Math.PI) / 4 + 0.3), Math.sin((i * Math.PI) / 4 + 0.3), i)]));

const kinds: Record<Kind, Motion> = {
  burst: {
    seconds: 0.9,
    size: { rays: [[0.2, 0.2], [1.25, 1.25], [1.3, 1.3], [1.35, 1.35]], ring: [[0.2, 0.2], [1.5, 1.5], [2.1, 2.1], [2.2, 2.2]], ...sparks((_x, _y, i): Pair[] => [[0.3, 0.3], i % 2 ? [1.2, 1.2] : [0.8, 0.8], [0.2, 0.2]]) },
    turn: { rays: [0, 16, 24, 30], ...sparks((_x, _y, i) => [0, i % 2 ? 90 : -90]) },
    move: sparks((x, y): Pair[] => [[0, 0], [x * 130, y * 130], [x * 175, y * 160 - 26]]),
    fade: { rays: [0.4, 1, 0.7, 0], ring: [1, 0.8, 0, 0] },
  },
  appear: {
    seconds: 0.8,
    size: { rays: [[0.1, 0.1], [1.25, 1.25], [0.95, 0.95], [1, 1]], ring: [[0.2, 0.2], [1.8, 1.8], [2.2, 2.2], [2.2, 2.2]], ...sparks((_x, _y, i): Pair[] => [[0, 0], [1.3, 1.3], i % 2 ? [1, 1] : [0.5, 0.5]]) },
    turn: { rays: [-40, 0] },
    move: sparks((x, y): Pair[] => [[0, 0], [x * 150, y * 150], [x * 136, y * 136]]),
    fade: { rays: [0, 1, 1, 1], ring: [1, 0.7, 0, 0] },
  },
  glow: {
    seconds: 5,
    size: { rays: [[1, 1], [1.07, 1.07], [1, 1]], ring: [[0, 0], [0, 0]], ...sparks((_x, _y, i): Pair[] => (i % 2 ? [[1, 1], [0.4, 0.4], [1, 1]] : [[0.5, 0.5], [1.1, 1.1], [0.5, 0.5]])) },
    turn: { rays: [0, 30, 60], ...sparks((_x, _y, i) => [0, i % 2 ? 36 : -36, 0]) },
    move: sparks((x, y): Pair[] => [[x * 136, y * 136], [x * 142, y * 142], [x * 136, y * 136]]),
  },
  pulse: {
    seconds: 1.2,
    size: { rays: [[0.75, 0.75], [1.05, 1.05], [0.75, 0.75]], ring: [[0.5, 0.5], [1.4, 1.4], [1.9, 1.9]], ...sparks((): Pair[] => [[0, 0], [0, 0]]) },
    fade: { rays: [0.4, 1, 0.4], ring: [1, 0.7, 0] },
  },
  leave: {
    seconds: 0.4,
    size: { rays: [[1, 1], [1.2, 1.2], [0, 0]], ring: [[0, 0], [0, 0]], ...sparks((): Pair[] => [[0.8, 0.8], [0, 0]]) },
    move: sparks((x, y): Pair[] => [[x * 136, y * 136], [x * 60, y * 60]]),
  },
};

/** Hides parts of kinds that don't stay. */
const endOf = (kind: Kind): [number, null][] => (kind === "burst" || kind === "leave" ? [[kinds[kind].seconds, null]] : []);

/** One tone per model; animations by name. */
export function effect(tone: Tone, animations: Record<string, Kind>): Model {
  const own = parts(tone);
  const shown = (kind: Kind): Motion["show"] => Object.fromEntries(Object.keys(own).map((part) => [part, [[0, part], ...endOf(kind)]]));
  return {
    parts: own,
    motions: Object.fromEntries(Object.entries(animations).map(([name, kind]) => [name, { ...kinds[kind], show: shown(kind) }])),
  };
}
/** A model whose only animation bears its name. */
export const singleEffect = (path: string, tone: Tone, kind: Kind): [string, Model] => [path, effect(tone, { [path.split("/").at(-1)!]: kind })];

/** A kind in several tones, with an animation each. */
export function bursts(colours: Record<string, Tone>, kind: Kind = "burst"): Model {
  const own = Object.entries(colours).map(([name, tone]) => [name, parts(tone)] as const);
  const names = Object.keys(own[0]![1]);
  return {
    parts: Object.fromEntries(names.map((part) => [part, { hidden: true, shows: Object.fromEntries(own.map(([name, pictures]) => [`${part}_${name}`, pictures[part]!.shows as Picture])) }])),
    motions: Object.fromEntries(own.map(([name]) => [name, { ...kinds[kind], show: Object.fromEntries(names.map((part) => [part, [[0, `${part}_${name}`], ...endOf(kind)]])) }])),
  };
}
const rolled: Record<string, Tone> = {
  ui_xilianchenggong: "white", ui_xilianchenggong_qing: "green", ui_xilianchenggong_lan: "blue", ui_xilianchenggong_zi: "purple",
  ui_xilianchenggong_huang: "orange", ui_xilianchenggong_hong: "red",
};

/** On the plates that name a fish's colour. */
const rated: Record<string, Tone> = {
  ui_pinzhi_lv: "green", ui_pinzhi_lan: "blue", ui_pinzhi_zi: "purple", ui_pinzhi_cheng: "orange", ui_pinzhi_hong: "red", ui_pinzhi_huang: "gold",
};

/** A chain that holds, and breaks. */
const bond = effect("purple", { ui_xkyx: "glow", ui_dl: "burst" });
bond.parts.chain = { shows: chain(), hidden: true };
const held = bond.motions.ui_xkyx!;
Object.assign(held, { show: { ...held.show, chain: [[0, "chain"]] }, size: { ...held.size, chain: [[1.7, 1.7], [1.75, 1.75], [1.7, 1.7]] } });

const steps: Record<string, Kind> = { ui_tpcg_chuxian_01: "appear", ui_tpcg_chuxian_02: "burst", xunhuan: "glow", ui_tpcg_xunhuan: "glow", ui_tpcg_xiaoshi: "leave" };

/** A crystal that floats above its place and bursts open. */
const crystal = (tone: Tone): Picture => {
  const [light, middle, dark] = tones[tone];
  return picture(150, 190, path("M75 8L128 56V130L75 182L22 130V56z", middle, stroke(ink, 6)) + path("M75 10L24 58V128L75 178z", light) + path("M75 10L126 58L75 82L24 58z", "#fff", 'opacity=".6"') + path("M100 72V154L126 128V60z", dark, 'opacity=".4"'));
};
const qualities: Tone[] = ["green", "blue", "purple", "orange", "red"];
const crystals = Object.fromEntries(qualities.map((tone, i) => [`baoxiang_${i + 1}`, crystal(tone)]));

/** The two halves of a ball with a toy in it. */
const half = (tone: Tone, lower: boolean): Picture => {
  const [light, middle, dark] = tones[tone];
  return lower
    ? picture(200, 110, path("M8 8H192A92 92 0 0 1 8 8z", gradient(middle, dark), stroke(ink, 7)) + path("M14 14H186", "none", stroke(tones.gold[1], 9)))
    : picture(200, 110, path("M8 102A92 92 0 0 1 192 102z", gradient(light, middle), stroke(ink, 7)) + move(100, 62, `<g transform="scale(.72)">${paw("#ffffff")}</g>`));
};
const balls: Record<string, Tone> = { ui_hdxwj_lan: "blue", ui_hdxwj_zi: "purple", ui_hdxwj_cheng: "orange", ui_hdxwj_hong: "red", ui_hdxwj_huang: "gold" };
const clothes = <T extends string>(names: Record<T, Tone>, paint: (tone: Tone) => Picture) => Object.fromEntries(Object.entries<Tone>(names).map(([name, tone]) => [name, paint(tone)]));
const light = parts("yellow").rays!;
/** Behind the guild skills of each profession. */
const professions: Record<string, Tone> = {
  ui_kejizhongxin_zhanshi: "red", ui_kejizhongxin_tanke: "orange", ui_kejizhongxin_ck: "purple", ui_kejizhongxin_fashi: "blue",
  ui_kejizhongxin_fuzhu: "teal", ui_kejizhongxin_youxia: "green",
};

/** A bar lights up. */
const flash: Model = {
  parts: { bar: { shows: picture(360, 36, rect(0, 0, 360, 36, 18, "#ffffff")), hidden: true } },
  motions: { ui_sg: { seconds: 0.6, show: { bar: [[0, "bar"], [0.6, null]] }, size: { bar: [[1, 1], [1.02, 1.15], [1.04, 1.3]] }, fade: { bar: [0, 0.8, 0] } } },
};

const plank = (x: number) => picture(60, 128, path("M4 4H56V124H4z", gradient("#b67c47", "#7a4a2b"), stroke(ink, 5)) + path("M22 8V120M40 8V120", "none", stroke("#5b3a2a", 4)) + circle(x, 66, 6, "#ffd24d", stroke(ink, 4)));
const shards = Array.from({ length: 6 }, (_, i) => `shard${i}`);

export default {
  "hero/ui/spine/ui_sx/ui_sx": effect("yellow", { ui_sx: "burst" }),
  "hero/ui/spine/ui_sx/ui_sg": flash,
  "hero/spine/cheer": effect("white", { cheers: "burst" }),
  "hero/new_spine/ui_xkyx": bond,
  "heroTransform/new_spine/ui_tpcg/ui_tpcg": effect("teal", steps),
  "heroTransform/new_spine/ui_tpcg/ui_gzcg_02": effect("yellow", steps),
  "heroTransform/new_spine/ui_qugan_dx/ui_chongwugaizao_liuguag": effect("teal", { ui_chongwugaizao_dian: "glow", ui_chongwugaizao_liuguag: "glow", ui_chongwugaizao_chuxian: "appear", ui_yxgz_zhongji_jinjie: "burst" }),
  "heroTransform/new_spine/ui_tianfushu/ui_tianfushu": effect("teal", { ui_tianfushu_dianji: "pulse", ui_tianfushu_changliang: "glow", ui_tianfushu_jihuo: "burst" }),
  "magical/new_spine/ui_magical/ui_magical": effect("purple", { ui_sjcg: "burst", ui_kycg: "burst", ui_sx_xz: "glow", ui_sx_01: "burst", ui_sx_02: "burst", ui_sxcg: "burst" }),
  "summoner/new_spine/ui_xlsc_xz/ui_xlsc_xz": effect("yellow", { ui_xlsc_xz: "glow", ui_xlsc_xz2: "glow" }),
  "guild/spine/ui_kejizhongxin": bursts(professions, "glow"),
  "guild/spine/ui_yxqd_lmhb": effect("gold", { ui_yxqd_lmhb_di: "appear", ui_yxqd_lmhb: "glow" }),
  ...Object.fromEntries([
    singleEffect("activity/new_ui/415/spine/ui_xzcq/ui_xzcq_gm", "gold", "glow"),
    singleEffect("activity/new_ui/415/spine/ui_xzcq/ui_xzcq_xh", "pink", "glow"),
    singleEffect("hero/new_spine/ui_ljtl", "purple", "burst"),
    singleEffect("miniGameSaveGoat/spine/joy", "yellow", "burst"),
    singleEffect("MiniGameLine/spine/ui_yibihuaxx/ui_yibihuaxx", "yellow", "burst"),
    singleEffect("hero/new_spine/ui_taizi_fg", "purple", "glow"),
    singleEffect("hero/new_spine/ui_xkyx_cj", "purple", "glow"),
    singleEffect("resources/spine/new_ui/ui_mrrw/ui_mrrw", "yellow", "glow"),
    singleEffect("bag/spine/ui_fwjh_hc", "yellow", "burst"),
    singleEffect("activity/new_ui/27/spine/ui_nslx", "red", "glow"),
    singleEffect("activity/new_ui/71/spine/ui_xiangzi", "white", "burst"),
    singleEffect("activity/new_ui/419/spine/ui_yxzh_zh/ui_yxzh_xh", "orange", "burst"),
    singleEffect("activity/ui/343/spine/ui_daoda/ui_daoda", "yellow", "burst"),
    singleEffect("activity/ui/346/effect/ui_kaixiang/ui_kaixiang", "gold", "burst"),
    singleEffect("activity/ui/343/spine/ui_jianzhu/ui_jianzhu", "gold", "glow"),
    singleEffect("rune/spine_fwhc/ui_fuwen_huiju/ui_fuwen_huiju", "blue", "burst"),
    singleEffect("rune/spine_fwhc/ui_fuwentubiao_faguang/ui_fuwentubiao_faguang", "blue", "glow"),
    singleEffect("rune/spine_fwhc/ui_fuwentubiao_faguang/glow_red", "red", "glow"),
    singleEffect("rune/spine_fwhc/ui_fuwentubiao_faguang/glow_green", "green", "glow"),
    singleEffect("rune/spine_fwhc/ui_fuwentubiao_faguang/glow_blue", "blue", "glow"),
    singleEffect("toyTransform/new_spine/ui_guangxiao/ui_wanjugaizao", "yellow", "burst"),
    singleEffect("toyMain/new_spine/ui_xlcg/ui_xlcg", "yellow", "burst"),
    singleEffect("summoner/new_ui/titleSpine/ui_chenghao_jhcg", "yellow", "burst"),
    singleEffect("horse/new_ui/spine/ui_zaiju_jhcg", "yellow", "burst"),
    singleEffect("horse/new_ui/spine/ui_zaiju_jdt_sj", "green", "burst"),
    singleEffect("handBook/ui/spine/ui_tujian_01/ui_tujian_01", "yellow", "burst"),
    singleEffect("hangup/new_spine/ui_gc/ui_gc", "yellow", "burst"),
    singleEffect("fishing/spine/ui_jhcg/ui_jhcg", "yellow", "burst"),
  ]),
  "activity/new_ui/strip/ui_jfcc": effect("gold", { ui_yxqd_jfcc: "glow", ui_jfcc: "burst" }),
  "fishing/spine/ui_pinzhi/ui_pinzhi": bursts(rated, "glow"),
  "min_game/spine/ui_qhbd": bursts({ ui_qhbd_perfect: "gold", ui_qhbd_good: "green" }),
  "fishing/spine/ui_diaodaola/ui_diaodaola": effect("yellow", { ui_diaodaola: "burst", ui_diaodaola_02: "glow" }),
  "toyMain/new_spine/ui_xilianchenggong/ui_xilianchenggong": bursts(rolled),
  "battle/new_spine/ui_shengli/ui_shengli": effect("yellow", { ui_shengli_02: "appear", ui_shengli_03: "burst" }),
  "battle/new_spine/ui_shengli/ui_guangxiao": effect("white", { ui_guangxiao: "burst" }),
  ...Object.fromEntries(Object.entries<Tone>({ l: "green", z: "purple", c: "orange", h: "red" }).map(([letter, tone]) => [
    `canyon/spine/ui_hdxsb_${letter}`,
    effect(tone, { [`ui_hdxsb_cx_${letter}`]: "appear", [`ui_hdxsb2_xh_${letter}`]: "burst", [`ui_hdxsb3_xs_${letter}`]: "leave" }),
  ])),
  "crystal_tower/spine/ui_baoxiang_dongxiao/ui_baoxiang_dongxiao": {
    parts: { light: { ...light, hidden: true }, box: { shows: crystals.baoxiang_1, skins: crystals }, ...Object.fromEntries(Object.entries(parts("yellow")).filter(([name]) => name.startsWith("spark"))) },
    motions: {
      ui_baoxiang_gx: { seconds: 2, move: { box: [[0, 0], [0, 10], [0, 0]] }, turn: { light: [0, 30, 60] }, size: { light: [[0.8, 0.8], [0.9, 0.9], [0.8, 0.8]] }, show: { light: [[0, "light"]] } },
      ui_baoxiang_sg: { seconds: 1.8, size: { box: [[1, 1], [1.05, 0.97], [0.98, 1.03], [1, 1]] } },
      ui_baoxiang_dongxiao: {
        seconds: 1.2,
        turn: { box: [0, -8, 8, -10, 10, 0, 0], light: [0, 60] },
        size: { box: [[1, 1], [1.04, 0.96], [1.08, 1.04], [1.12, 1.08], [1.3, 1.3], [0, 0], [0, 0]], light: [[0, 0], [0, 0], [0.6, 0.6], [1.4, 1.4], [0, 0]], ...sparks((): Pair[] => [[0, 0], [0, 0], [0.4, 0.4], [1.3, 1.3], [0.2, 0.2]]) },
        move: sparks((x, y): Pair[] => [[0, 0], [0, 0], [0, 0], [x * 130, y * 130], [x * 190, y * 180]]),
        show: { light: [[0, "light"]], ...Object.fromEntries(Array.from({ length: 8 }, (_, i) => [`spark${i}`, [[0.5, `spark${i}`], [1.18, null]] as [number, string | null][]])) },
      },
    },
  },
  "resources/spine/new_ui/ui_hdxwj_zi/ui_hdxwj_zi": {
    parts: {
      light: { ...light, hidden: true, skins: clothes(balls, rayPicture) },
      lower: { at: [0, 0], shows: half("purple", true), joint: [100, 8], skins: clothes(balls, (tone) => half(tone, true)) },
      upper: { at: [0, 0], shows: half("purple", false), joint: [100, 102], skins: clothes(balls, (tone) => half(tone, false)) },
    },
    motions: {
      ui_hdxwj_zi: {
        seconds: 1.9,
        move: { upper: [[0, 700], [0, 0], [0, 0], [0, 0], [0, 0], [90, 300], [160, 900]], lower: [[0, 700], [0, 0], [0, 0], [0, 0], [0, 0], [-60, -300], [-100, -900]] },
        turn: { upper: [0, 0, -10, 10, -12, 60, 120], lower: [0, 0, -10, 10, -12, -40, -90], light: [0, 90] },
        size: { light: [[0, 0], [0, 0], [0.6, 0.6], [0.8, 0.8], [1, 1], [2.2, 2.2], [1.6, 1.6]] },
        show: { light: [[0.2, "light"]] },
      },
      ui_hdxw_xunhuan: { seconds: 3, turn: { light: [0, 30, 60] }, size: { light: [[1.5, 1.5], [1.6, 1.6], [1.5, 1.5]] }, show: { light: [[0, "light"]], upper: [[0, null]], lower: [[0, null]] } },
    },
  },
  "MineClearance/new_ui/spine/ui_symg_km": {
    parts: { left: { at: [-60, 64], shows: plank(50), joint: [0, 64] }, right: { at: [60, 64], shows: plank(10), joint: [60, 64] } },
    motions: { ui_symg_km: { seconds: 0.8, size: { left: [[1, 1], [1, 1], [0.1, 1]], right: [[1, 1], [1, 1], [0.1, 1]] }, turn: { left: [0, 2, 0], right: [0, -2, 0] } } },
  },
  "MineClearance/new_ui/spine/ui_symg_dkxs": {
    parts: Object.fromEntries(shards.map((name, i) => [name, { at: [(i % 3) * 40 - 40, i < 3 ? 24 : -24], shows: picture(52, 56, move(0, 0, path("M6 8L44 4L48 40L20 52L4 36z", gradient("#7d86c8", "#4f5596"), stroke(ink, 5)))) }])),
    motions: {
      ui_symg_dkxs: {
        seconds: 0.6,
        move: Object.fromEntries(shards.map((name, i) => [name, [[0, 0], [((i % 3) - 1) * 30, 50 - (i % 2) * 20], [((i % 3) - 1) * 70, -90]] as Pair[]])),
        turn: Object.fromEntries(shards.map((name, i) => [name, [0, i * 20 - 50, i * 50 - 120]])),
        fade: Object.fromEntries(shards.map((name) => [name, [1, 1, 0]])),
      },
    },
  },
} satisfies Record<string, Model>;
