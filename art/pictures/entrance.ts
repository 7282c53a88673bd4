// The cards of the game modes: a scene with its heroes above the place for the texts.
import { type Figure, heroes, monsters } from "../figures";
import { backdrop, circle, drawEmoji, gradient, ink, path, picture, type Pictures, rect, stroke, type Tone, tones } from "../kit";
import { still } from "../rig";
import { bush, cloud, ellipse, pine, rock, type Shades, tree } from "../scenes";

const leaf: Shades = ["#2f8a4c", "#4fb45a", "#95df7a"];
const stone: Shades = ["#a77a4c", "#c99a62", "#f0cf94"];

/** A figure by its feet. A negative size turns it to the left. */
const stands = (look: Figure, x: number, y: number, size = 0.62): string =>
  `<g transform="translate(${x} ${y}) scale(${size} ${Math.abs(size)})">${still(look)}</g>`;
const sign = (emoji: string, x: number, y: number, size: number): string => drawEmoji(emoji, x - size / 2, y - size / 2, size, 3);
const ground = (top: string, bottom: string, y = 205): string => path(`M0 ${y}Q150 ${y - 26} 300 ${y}V400H0z`, gradient(top, bottom));
const rays = (colour: string): string =>
  Array.from({ length: 12 }, (_, i) =>
    path("M0 0L-34 -320H34z", colour, `opacity=".22" transform="translate(150 130) rotate(${i * 30})"`),
  ).join("");

function card(tone: Tone, sky: [top: string, bottom: string], ...scene: string[]) {
  const [light, middle, dark] = tones[tone];
  const id = `card-${tone}`;
  const body =
    `<clipPath id="${id}">${rect(11, 11, 278, 372, 28, "#000")}</clipPath>` +
    rect(2, 2, 296, 392, 36, ink) +
    rect(6, 6, 288, 384, 32, dark) +
    rect(6, 6, 288, 378, 32, gradient(light, middle)) +
    `<g clip-path="url(#${id})">${rect(0, 0, 300, 400, 0, gradient(...sky))}${scene.join("")}` +
    path("M0 250Q150 226 300 250V400H0z", gradient(middle, dark)) +
    `${path("M0 250Q150 226 300 250", "none", stroke(light, 5))}</g>`;
  return picture(300, 396, body);
}

const tower = (x: number, y: number): string =>
  [0, 1, 2, 3]
    .map((floor) => {
      const [wide, foot] = [92 - floor * 15, y - floor * 44];
      const door = path(`M${x - 9} ${foot}V${foot - 18}a9 9 0 0 1 18 0V${foot}z`, "#5b4a8f");
      return (
        rect(x - wide / 2, foot - 40, wide, 42, 4, "#efeafc") +
        rect(x + wide / 2 - 12, foot - 40, 12, 42, 4, "#bdb2e0") +
        door +
        rect(x - wide / 2 - 7, foot - 46, wide + 14, 10, 5, "#e8625a")
      );
    })
    .join("") + sign("star", x, y - 200, 46);
const pillar = (x: number, y: number, high: number): string =>
  rect(x - 17, y - 8, 34, 12, 3, stone[1]) +
  rect(x - 12, y - high, 24, high - 4, 2, stone[2]) +
  rect(x + 4, y - high, 8, high - 4, 2, stone[1]) +
  rect(x - 18, y - high - 8, 36, 12, 3, stone[1]);
const houses = (colour: string, lit: string): string =>
  [
    [0, 120, 52],
    [48, 170, 44],
    [90, 110, 60],
    [146, 186, 48],
    [192, 130, 52],
    [240, 165, 60],
  ]
    .map(
      ([x, high, wide]) =>
        rect(x!, 250 - high!, wide!, 200, 4, colour) +
        path(
          `M${x! + 12} ${270 - high!}v70M${x! + 28} ${278 - high!}v60`,
          "none",
          `stroke="${lit}" stroke-width="7" stroke-dasharray="8 12"`,
        ),
    )
    .join("");

export default {
  "entrance/new_ui/": {
    wfrk_bg_zidi: backdrop("#8a7bf0", "#4a3f9a"),
    wfrk_img_shilian: card(
      "blue", ["#3f8df0", "#c4ecff"], rays("#fff"), cloud(-20, 60, 0.8), cloud(190, 40, 0.8), tower(190, 226),
      ground("#9fe07a", "#5fbf58", 222), bush([280, 244, 0.5], leaf), stands(heroes[1001]!, 88, 240),
    ),
    wfrk_img_jingjichang: card(
      "red", ["#b9344f", "#ffb27a"], rays("#fff0b0"), ground("#f3cf92", "#d9a05c"), stands(heroes[1002]!, 82, 240),
      stands(heroes[1005]!, 222, 240, -0.62), sign("crossed-swords", 152, 78, 78),
    ),
    wfrk_img_huangyeboss: card(
      "green", ["#4aa08a", "#e2f7b8"], circle(220, 90, 40, "#fff6c0"), tree([18, 222, 0.8], leaf), pine([272, 226, 0.8], leaf),
      ground("#86cf62", "#4c9c4a", 214), stands(monsters[2008]!, 156, 236, -0.84),
    ),
    wfrk_img_mengjingtiaozhan: card(
      "orange", ["#f08a4a", "#fff0b8"], circle(80, 90, 38, "#fff8d0"), ground("#f5d590", "#d9a25c"), pillar(50, 216, 120),
      pillar(252, 216, 140), pillar(204, 212, 84), rock([118, 224, 0.5], stone), stands(heroes[1006]!, 142, 236),
    ),
    wfrk_img_xiagushouweizhan: card(
      "teal", ["#2fa3b5", "#d6fbf0"],
      path("M0 60L60 80L84 230H0zM300 40L236 76L214 230H300z", "#b9805a") +
        path("M0 60L60 80L66 130L0 118zM300 40L236 76L232 128L300 112z", "#d9a074"),
      ground("#e8c48c", "#c9935c"), stands(heroes[1003]!, 70, 240, 0.52), stands(heroes[1004]!, 162, 236, 0.68),
    ),
    wfrk_img_migong: card(
      "purple", ["#3a2a78", "#a98af0"], circle(222, 74, 34, "#fff3c0"),
      path("M20 130H110V230H20zM190 110H290V230H190z", "#5c468f") + path("M20 130H110V146H20zM190 110H290V126H190z", "#8468c0"),
      ground("#7a5fb8", "#4f3a8c"), sign("candle", 226, 190, 60), stands(heroes[1010]!, 130, 236),
    ),
    wfrk_img_paiweisai: card(
      "yellow", ["#f7a93c", "#fff3c0"], rays("#fff"), rect(18, 200, 88, 90, 8, "#d9dcea"), rect(106, 172, 88, 120, 8, "#ffd65c"),
      rect(194, 214, 88, 90, 8, "#e3a877"), stands(heroes[1008]!, 62, 204, 0.46), stands(heroes[1009]!, 150, 176, 0.5),
      stands(heroes[1003]!, 238, 218, -0.46),
    ),
    wfrk_img_lierenjingbiaosai: card(
      "brown", ["#c98a52", "#ffeec0"], tree([40, 226, 0.9], leaf), ground("#b9d070", "#7fa04c"), sign("bullseye", 220, 130, 100),
      stands(heroes[1003]!, 104, 236),
    ),
    wfrk_img_wushendahui: card(
      "pink", ["#a8428c", "#ffd0e8"], rays("#fff"), ellipse(150, 236, 130, 24, "#fff", 'opacity=".35"'), sign("fire", 52, 186, 76),
      sign("fire", 248, 186, 76), stands(heroes[1007]!, 150, 236, 0.7),
    ),
    wfrk_img_shaludushi: card(
      "night", ["#1f2252", "#7a6cc8"], circle(66, 70, 36, "#fff3c0"), houses("#2e2f66", "#ffd65c"), ground("#4a4f93", "#343870", 226),
      stands(monsters[2007]!, 170, 236, -0.78),
    ),
  },
} satisfies Pictures;
