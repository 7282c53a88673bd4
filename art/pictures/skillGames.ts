// The fields of the games of skill. Pages show them 720 wide, cut above where a phone is shorter.
import type { Picture } from "../../tools/art/atlas";
import { circle, down, draw, ink, line, move, path, picture, type Pictures, rect } from "../kit";
import { bush, cloud, ellipse, hill, mountain, pine, type Shades, sky, sun, tree, woods } from "../scenes";

const leaf: Shades = ["#3f9a4c", "#5fbf58", "#9fe27a"];
const frosted: Shades = ["#5f9fbd", "#8cc7dc", "#ffffff"];

/** The height of a page's field on the longest phones. */
const HEIGHT = 1290;
const scene = (...parts: string[]): Picture => picture(720, HEIGHT, parts.join(""));

/** A pillar whose end is seen: a bone, or whatever its knobs and its shaft are coloured as. */
const pillar = (shaft: string, shade: string, light: string, mark = ""): Picture =>
  picture(
    110, 987,
    path("M22 60H88V987H22z", ink) + circle(30, 36, 34, ink) + circle(80, 36, 34, ink) +
      path("M27 60H83V987H27z", shaft) + circle(30, 36, 29, shaft) + circle(80, 36, 29, shaft) +
      path("M70 62H83V987H70z", shade) + path("M36 70V980", "none", line(light, 8)) + ellipse(24, 26, 9, 12, light) + mark,
  );

/** Ground that repeats every 720. */
const floor = (top: string, edge: string, soil: string, tuft: string): Picture =>
  picture(
    724, 90,
    rect(0, 14, 724, 76, 0, down(soil, edge)) + rect(0, 8, 724, 22, 0, top) + path("M0 8H724", "none", line(ink, 4)) +
      Array.from({ length: 18 }, (_, i) => path(`M${i * 40} 30q10 18 20 0t20 0`, top)).join("") +
      [60, 210, 390, 540, 660].map((x) => path(`M${x} 10q-6 -12 -12 -10q8 -2 12 4q4 -10 12 -8q-8 4 -12 14z`, tuft)).join(""),
  );

const wing = (x: number, side: number, fill: string, shade: string): string =>
  `<g transform="translate(${x} 60) scale(${side} 1)">${path("M0 0C10 -44 44 -56 66 -46C60 -38 62 -34 70 -30C62 -24 60 -20 64 -14C52 -12 48 -6 48 0C36 -2 20 14 0 0z", ink, line(ink, 8))}${path("M0 0C10 -44 44 -56 66 -46C60 -38 62 -34 70 -30C62 -24 60 -20 64 -14C52 -12 48 -6 48 0C36 -2 20 14 0 0z", fill)}${path("M8 -4C20 -24 36 -34 56 -38M14 0C26 -14 40 -20 56 -22", "none", line(shade, 4))}</g>`;
const wings = (fill: string, shade: string): Picture => picture(150, 96, wing(78, 1, fill, shade) + wing(72, -1, fill, shade));

export default {
  "activity/new_ui/game/": {
    paw: "bone",
    shade: picture(16, 16, rect(0, 0, 16, 16, 0, "#241d4a", 'opacity=".62"'), 4),
  },
  "activity/new_ui/3071/": {
    hdlx_img_lx1: scene(
      sky("#59b9f5", "#dff5ff"), rect(0, 800, 720, 500, 0, "#dff5ff"), sun(570, 190, "#fff3b0"), cloud(60, 150, 1.1), cloud(420, 330, 0.8), cloud(120, 520, 0.9, 0.7),
      move(0, 40, woods(990, "#a6d9b8")), move(0, -20, hill(1100, "M0 40Q180 -50 380 10T720 0", "#8fd873", "#5fbf58")), tree([110, 1150, 0.8], leaf), bush([560, 1160, 0.9], leaf),
    ),
    "auto/": {
      hdlx_img_lx2: floor("#7fd45c", "#a9683a", "#d99a5b", "#b8ec8a"),
      hdlx_img_lx3: pillar("#fff4dc", "#e3cfa6", "#ffffff"),
      hdlx_img_tou: wings("#ffffff", "#c8d6f0"),
    },
  },
  "activity/new_ui/13071/": {
    bxkh_bg_bxlx: scene(
      sky("#2c3c8f", "#8e7fd6"), rect(0, 800, 720, 500, 0, "#8e7fd6"), sun(150, 200, "#fff6d8", 46),
      draw("fireworks", 420, 130, 170, 0, 'opacity=".8"'), draw("sparkler", 110, 420, 120, 0, 'opacity=".5"'),
      mountain([520, 1130, 1.3], frosted), mountain([160, 1140, 1], frosted), hill(1100, "M0 20Q200 -40 400 10T720 0", "#ffffff", "#cfe6f8"), pine([90, 1140, 0.8], frosted), pine([630, 1150, 0.9], frosted),
    ),
    bxkh_img_bxlx1: floor("#ffffff", "#7fb2d9", "#b9dcf2", "#e4f4ff"),
    bxkh_img_bxlx2: pillar("#e8473f", "#b52c37", "#ff9a7d", [130, 330, 530, 730, 930].map((y) => rect(24, y, 62, 26, 0, "#ffd65c") + rect(24, y + 20, 62, 6, 0, "#d99a2b")).join("")),
    bxkh_img_bxlx3: wings("#ffd65c", "#e08a2b"),
  },
} satisfies Pictures;
