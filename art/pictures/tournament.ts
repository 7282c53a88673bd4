import { circle, drawEmoji, gradient, ink, medal, picture, type Pictures, rays, rect, stroke, type Tone, tones } from "../kit";
import { ellipse, stadium } from "../scenes";

const stadiumAtDusk = stadium("#2a1a58", "#d0609a", "purple", ["#4a2f7e", "#e8b8f0", "#a878d0"]);
const trophy = picture(420, 420, rays(420, "#ffe682", "#fff6b8", 14) + drawEmoji("trophy", 90, 78, 240, 6) + drawEmoji("fire", 22, 232, 110, 4) + drawEmoji("fire", 288, 232, 110, 4));

/** A stage's card in the schedule. */
function card(tone: Tone, sign: string) {
  const [light, middle, dark] = tones[tone];
  const shape = rect(10, 10, 640, 130, 24, "#000");
  const body =
    `<clipPath id="stage-${tone}">${shape}</clipPath>` + rect(2, 2, 656, 146, 30, ink) + rect(6, 6, 648, 138, 27, dark) + rect(6, 6, 648, 132, 27, gradient(light, middle)) +
    `<g clip-path="url(#stage-${tone})">${ellipse(560, 76, 190, 120, light, 'opacity=".45"')}${drawEmoji(sign, 500, 12, 126, 4)}</g>`;
  return picture(660, 150, body);
}

/** Around a head in a bracket. */
const ring = (tone: Tone, size = 132) => {
  const [light, middle, dark] = tones[tone];
  const radius = size / 2 - 9;
  const edge = [ink, dark, middle].map((colour, i) => circle(size / 2, size / 2, radius, "none", stroke(colour, 17 - 4 * i))).join("");
  return picture(size, size, edge + circle(size / 2, size / 2, radius, "none", `stroke="${light}" stroke-width="3" stroke-dasharray="26 14" opacity=".9"`));
};

/** A way in a bracket, to be stretched. */
const way = (tone: Tone) => {
  const [light, middle] = tones[tone];
  return picture(24, 24, rect(1, 1, 22, 22, 9, ink) + rect(4, 4, 16, 16, 6, middle) + rect(7, 7, 5, 10, 2.5, light), 10);
};

/** A share of the odds. */
const bar = (tone: Tone) => picture(32, 24, rect(1, 1, 30, 22, 7, ink) + rect(4, 4, 24, 16, 5, tones[tone][1]) + rect(7, 6, 18, 4, 2, tones[tone][0]), 10);

export default {
  "highPVP/new_ui/": {
    stadium: stadiumAtDusk, trophy,
    hall: medal("trophy", "yellow"),
    shop: medal("shopping-bags", "pink"),
    bets: medal("crystal-ball", "purple"),
    record: medal("scroll", "brown"),
    formation: medal("crossed-swords", "blue"),
    packet: medal("red-envelope", "red"),
    left: picture(360, 330, rect(2, 2, 356, 326, 26, ink) + rect(6, 6, 348, 318, 22, gradient("#5a8af0", "#2c4aa8")) + rect(12, 12, 336, 10, 5, "#fff", 'opacity=".2"'), [30, 30, 30, 30]),
    right: picture(360, 330, rect(2, 2, 356, 326, 26, ink) + rect(6, 6, 348, 318, 22, gradient("#f0697a", "#a82c58")) + rect(12, 12, 336, 10, 5, "#fff", 'opacity=".2"'), [30, 30, 30, 30]),
    seat: picture(96, 96, circle(48, 48, 44, gradient("#6c73b8", "#343870"), stroke(ink, 6))),
    hidden: picture(180, 180, rect(4, 4, 172, 172, 30, ink, 'opacity=".45"') + rect(12, 12, 156, 156, 24, "none", `stroke="#fff" stroke-width="4" stroke-dasharray="14 12" opacity=".35"`)),
  },
  "highPVP/new_ui/auto/": {
    wsdh_img_bar1: bar("blue"),
    wsdh_img_bar2: bar("red"),
    wsdh_img_txk0: ring("night"),
    wsdh_img_sc1: card("green", "paw-prints"),
    wsdh_img_sc2: card("teal", "bone"),
    wsdh_img_sc3: card("blue", "boxing-glove"),
    wsdh_img_sc4: card("purple", "crossed-swords"),
    wsdh_img_sc5: card("pink", "fire"),
    wsdh_img_sc6: card("yellow", "trophy"),
    wsdh_img_txk1: ring("white"),
    wsdh_img_txk2: ring("purple"),
    wsdh_img_txk3: ring("gold", 150),
    wsdh_img_xian1: way("night"),
    wsdh_img_xian2: way("gold"),
    wsdh_img_xian3: way("orange"),
    wsdh_img_xian4: way("pink"),
    wsdh_img_xian5: way("teal"),
  },
} satisfies Pictures;
