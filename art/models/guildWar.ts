// Who and what fights in the guild war: robots in two colours and sizes, towers, crystals, and cups that are won or break.
import type { Picture } from "../../tools/art/atlas";
import type { Model, Part } from "../../tools/art/skeleton";
import type { Figure } from "../figures";
import { circle, drawEmoji, gradient, ink, move, path, picture, rays, rect, stroke, type Tone, tones } from "../kit";
import { cups } from "../pictures/guildWar";
import { figure } from "../rig";
import { effect } from "./bursts";

const robot = (tone: Tone, isLarge: boolean): Model => {
  const [light, middle, dark] = tones[tone];
  const look: Figure = {
    coat: middle, light: "#e4e8f7", dark, ears: "antenna", skull: "square", snout: "grille", eyes: light, glowing: true, tailless: true, tunic: dark, trim: "#ffd24d",
    weapon: isLarge ? "hammer" : "wrench", build: isLarge ? "huge" : "usual", fights: "smash",
  };
  return figure(look);
};

const tower = (tone: Tone): [whole: Picture, ruin: Picture] => {
  const [light, middle, dark] = tones[tone];
  const wall = gradient("#f1efff", "#a7a3cf");
  const foot = path("M26 170L34 78H96L104 170Q65 184 26 170z", wall, stroke(ink, 6)) + path("M52 176V140Q52 126 65 126T78 140V176z", dark, stroke(ink, 4));
  const crown = path("M22 82V52H38V62H56V52H74V62H92V52H108V82Q65 94 22 82z", wall, stroke(ink, 6));
  const roof = path("M65 2L100 52H30z", gradient(light, middle), stroke(ink, 6)) + circle(65, 100, 11, middle, stroke(ink, 4));
  const torn = path("M26 170L32 104L48 116L58 92L74 118L90 96L104 170Q65 184 26 170z", wall, stroke(ink, 6)) + path("M52 176V140Q52 126 65 126T78 140V176z", dark, stroke(ink, 4));
  return [picture(130, 184, roof + foot + crown), picture(130, 184, torn + path("M4 178L18 160L30 178zM98 180L112 158L126 180z", wall, stroke(ink, 4)))];
};

const crystal = (tone: Tone): [whole: Picture, ruin: Picture] => {
  const [light, middle, dark] = tones[tone];
  const base = path("M18 168Q65 196 112 168L100 146H30z", gradient("#d7d2f2", "#8b86b8"), stroke(ink, 6));
  const gem = path("M65 4L104 62L65 150L26 62z", gradient(light, middle), stroke(ink, 6)) + path("M65 4L80 62L65 150L50 62z", light, 'opacity=".7"') + path("M26 62H104", "none", stroke(dark, 4));
  const shards = path("M40 150L30 112L52 126zM62 152L60 96L80 138zM86 150L98 118L102 148z", gradient(middle, dark), stroke(ink, 4));
  return [picture(130, 188, gem + base), picture(130, 188, shards + base)];
};

const flame = (size: number): Picture => picture(size, size, drawEmoji("fire", 2, 2, size - 4, 0));

/** A building in its halo, or on fire. */
function building([whole, ruin]: [Picture, Picture], tone: Tone): Model {
  const flames = [[-26, 30], [22, 46], [2, 8]].map((at, i): [string, Part] => [`flame${i}`, { shows: flame([60, 52, 70][i]!), at: at as [number, number], hidden: true }]);
  return {
    parts: {
      halo: { shows: picture(220, 220, rays(220, tones[tone][0])), at: [0, 20] },
      walls: { shows: { whole, ruin }, at: [0, 40] },
      ...Object.fromEntries(flames),
    },
    motions: {
      daiji1: {
        seconds: 3, turn: { halo: [0, 30] }, fade: { halo: [0.35, 0.75, 0.35] },
        move: { walls: [[0, 0], [0, 2], [0, 0]] }, show: { walls: [[0, "whole"]], halo: [[0, "halo"]] },
      },
      daiji2: {
        seconds: 0.9,
        size: Object.fromEntries(flames.map(([name], i) => [name, i % 2 ? [[1, 1], [0.86, 1.16], [1, 1]] : [[0.9, 1.1], [1.06, 0.92], [0.9, 1.1]]])),
        show: { walls: [[0, "ruin"]], halo: [[0, null]], ...Object.fromEntries(flames.map(([name]) => [name, [[0, name]]])) },
      },
    },
  };
}

/** A cup that turns golden, and one that breaks. */
const cupModel: Model = {
  parts: {
    light: { shows: picture(170, 170, rays(170, "#fff3b0")), hidden: true },
    cup: { shows: { gold: cups.gold, broken: cups.broken, grey: cups.grey } },
  },
  motions: {
    jiangbei: {
      seconds: 1, size: { cup: [[1, 1], [1.7, 1.7], [0.9, 0.9], [1.15, 1.15], [1, 1]], light: [[0, 0], [1.2, 1.2], [1, 1], [0.6, 0.6], [0, 0]] }, turn: { light: [0, 60], cup: [0, -12, 8, 0] },
      show: { cup: [[0, "grey"], [0.22, "gold"]], light: [[0, "light"]] },
    },
    liebei: { seconds: 1, turn: { cup: [0, -14, 14, -10, 8, 0] }, size: { cup: [[1, 1], [1.1, 1.1], [0.86, 0.86], [1, 1]] }, show: { cup: [[0, "grey"], [0.45, "broken"]] } },
  },
};

const word = (text: string, tone: Tone): Picture =>
  picture(360, 120, rect(10, 26, 340, 72, 36, gradient(tones[tone][0], tones[tone][2]), stroke(ink, 7)) + move(0, 0, drawEmoji(text, 120, 0, 120, 3)));
/** A sign that falls in, stays and goes. */
const banner: Model = {
  parts: { light: { shows: picture(480, 480, rays(480, "#ffe27a")) }, sign: { shows: word("crossed-swords", "red") } },
  motions: {
    ui_gjls: { seconds: 0.8, size: { sign: [[2.4, 2.4], [0.9, 0.9], [1.08, 1.08], [1, 1]], light: [[0, 0], [1.2, 1.2], [1, 1]] }, fade: { sign: [0, 1, 1, 1] }, turn: { light: [0, 30] } },
    "ui_gjls+xh": { seconds: 4, size: { sign: [[1, 1], [1.04, 1.04], [1, 1]] }, turn: { light: [30, 90, 150] } },
    "ui_gjls+xh+xs": { seconds: 0.5, size: { sign: [[1, 1], [1.2, 1.2], [0, 0]], light: [[1, 1], [1.3, 1.3], [0, 0]] } },
  },
};

const spine = "guild_war/new_spine/";
export default {
  [`${spine}lanxiaojiqiren/lanxiaojiqiren`]: robot("blue", false),
  [`${spine}hongxiaojiqiren/hongxiaojiqiren`]: robot("red", false),
  [`${spine}landajiqiren/landajiqiren`]: robot("blue", true),
  [`${spine}hongdajiqiren/hongdajiqiren`]: robot("red", true),
  [`${spine}common_ta_02/common_ta_02`]: building(tower("blue"), "blue"),
  [`${spine}common_ta_01/common_ta_01`]: building(tower("red"), "red"),
  [`${spine}ui_guanjunliansai/common_sj_02`]: building(crystal("blue"), "blue"),
  [`${spine}ui_guanjunliansai/common_sj_01`]: building(crystal("red"), "red"),
  [`${spine}ui_guanjunliansai/ui_fangyuta_h3`]: effect("blue", { ui_fangyuta_h: "burst" }),
  [`${spine}ui_guanjunliansai/ui_fangyuta_h`]: effect("red", { ui_fangyuta_h: "burst" }),
  [`${spine}ui_guanjunliansai/ui_fangyuta_l`]: effect("blue", { ui_fangyuta_l: "burst" }),
  [`${spine}ui_guanjunliansai/ui_fangyuta_hong`]: effect("red", { ui_fangyuta_hong: "burst" }),
  [`${spine}cup/cup`]: cupModel,
  [`${spine}result/result`]: effect("gold", { ui_sheng_yw: "burst", ui_shengli_cx: "appear", ui_shengli_xh: "glow" }),
  [`${spine}draw/draw`]: effect("blue", { he_Draw: "burst", ui_shengli_cx: "appear", ui_shengli_xh: "glow" }),
  [`${spine}lost/lost`]: effect("grey", { ui_shengli_cx: "appear", ui_shengli_xh: "glow" }),
  [`${spine}banner/banner`]: banner,
} satisfies Record<string, Model>;
