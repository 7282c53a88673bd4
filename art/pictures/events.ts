import { circle, down, draw, icon, ink, picture, type Pictures, plate, rect, type Tone, tones } from "../kit";
import { cloud, ellipse, flower, sun, tree } from "../scenes";

/** A framed view, with whatever stands in it. */
function view(id: string, width: number, height: number, sky: readonly [string, string], ...scene: string[]): Pictures[string] {
  return picture(
    width,
    height,
    `<clipPath id="event-${id}">${rect(6, 6, width - 12, height - 12, 24, "#000")}</clipPath>${rect(1, 1, width - 2, height - 2, 29, ink)}` +
      `<g clip-path="url(#event-${id})">${rect(0, 0, width, height, 0, down(...sky))}${scene.join("")}</g>`,
  );
}

const leaf = ["#3f9a4c", "#5bbd5a", "#a5e68a"] as const;
const meadow = (top: string, bottom: string): string => ellipse(310, 330, 470, 130, down(top, bottom));
const week = (id: string, x: number): Pictures[string] =>
  view(
    id, 620, 300, ["#5cc3ff", "#c9f0ff"],
    sun(70, 66, "#fff2a8", 34), cloud(x, 30, 0.9), cloud(x + 300, 60, 0.6), meadow("#a5e68a", "#57b35a"),
    tree([590, 240, 0.7], leaf), flower([60, 284, 0.9], "#ff9cc4"), flower([120, 292, 0.7], "#fff"), flower([350, 290, 0.8], "#ffd65c"),
  );
/** A thing on a meadow, with two others in the air. */
const stall = (id: string, thing: string, ...others: [string, string]): Pictures[string] =>
  view(
    id, 632, 250, ["#5a6be0", "#c9a5ff"],
    cloud(20, 20, 0.8, 0.7), cloud(430, 40, 0.6, 0.7), ellipse(316, 290, 470, 110, down("#a5e68a", "#57b35a")),
    draw(thing, 420, 60, 160), draw(others[0], 330, 40, 76), draw(others[1], 330, 140, 76), flower([60, 236, 0.9], "#ff9cc4"),
  );
const tile = (tone: Tone, rim: string = tones[tone][0]): Pictures[string] => plate(96, 96, 22, tones[tone][1], tones[tone][2], rim);

export default {
  "activity/new_ui/12/": { qrqd_img_dik: week("week", 180), qrqd_img_dik_en: week("week-en", 240) },
  "activity/new_ui/12/zhongqiu": view(
    "moon", 620, 300, ["#2a2f78", "#8a6bd0"],
    circle(460, 130, 112, "#fff6b8", 'opacity=".25"') + circle(460, 130, 92, "#fff0b0"), cloud(20, 40, 0.8, 0.4), cloud(380, 190, 0.9, 0.5),
    meadow("#5b4ba8", "#3b347f"), draw("red-paper-lantern", 16, 20, 70), draw("red-paper-lantern", 270, 8, 54),
  ),
  "activity/new_ui/12/ui/": {
    qrqd_img_wpk1: tile("night"), qrqd_img_wpk2: tile("orange", "#fff1b0"), qrqd_img_wpk3: tile("purple"), qrqd_img_wpk4: tile("gold", "#fff"),
    zqqd_img_wpk1: tile("brown"),
  },
  "activity/new_ui/401/ui/": { qckh_img_tbkuang: tile("night"), qckh_img_tbkuang1: tile("blue") },
  "activity/new_ui/405/": { xiaofei: stall("spend", "shopping-cart", "money-bag", "gem-stone") },
  "activity/new_ui/34/": {
    baoxiang: stall("chests", "toolbox", "key", "wrapped-gift"), jingsu: stall("race", "racing-car", "chequered-flag", "trophy"),
    zhaomu: stall("recruits", "dog-face", "ticket", "magic-wand"),
  },
  "activity/new_ui/406/": { desktop: icon("desktop-computer", 180) },
  "activity/new_ui/409/": { "zlcb_img_bg.png": stall("power", "flexed-biceps", "crossed-swords", "trophy") },
  "ext_ui/activity/title/": { banner_img_zmcb: icon("magic-wand", 176), banner_img_bxcb: icon("toolbox", 176) },
} satisfies Pictures;
