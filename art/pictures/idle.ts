// Around the idle fights: signs of the rounds, the bowl that fills, the torch's dishes.
import type { Picture } from "../../tools/art/atlas";
import { monsters } from "../figures";
import { circle, drawEmoji, gradient, icon, ink, path, picture, type Pictures, plate, stroke, tab, type Tone, tones } from "../kit";
import { headOf } from "../rig";

const dot = (top: string, bottom: string) => picture(24, 24, circle(12, 12, 11, ink) + circle(12, 12, 8, gradient(top, bottom)));
const dish = (tone: Tone): Picture => {
  const [light, middle, dark] = tones[tone];
  return picture(150, 150, circle(75, 78, 70, ink) + circle(75, 78, 66, dark) + circle(75, 74, 66, middle) + circle(75, 74, 50, gradient("#fff6e4", light), stroke(dark, 4)) + path("M30 52Q42 28 66 21", "none", `${stroke("#fff", 7)} opacity=".6"`));
};

/** A bowl with more or less food in it, from its foot in the middle. */
export const bowl = (heap: number): string =>
  (heap ? path(`M-52 -44Q${-40 + heap * 3} ${-50 - heap * 16} 0 ${-52 - heap * 17}T52 -44z`, "#b5703c", stroke(ink, 5)) + [[-24, 0], [6, 10], [28, -2], [-6, -6]].slice(0, heap + 1).map(([x, up]) => drawEmoji("bone", x! - 15, -74 - heap * 7 - up!, 30, 2)).join("") : "") +
  path("M-66 -46H66L78 -6Q78 0 70 0H-70Q-78 0 -78 -6z", gradient("#ff9c92", "#c9303f"), stroke(ink, 5)) +
  `<ellipse cx="0" cy="-46" rx="66" ry="11" fill="${heap ? "none" : "#7a2030"}" stroke="${ink}" stroke-width="5"/>` +
  drawEmoji("bone", -22, -42, 44, 2.4) + path("M-58 -34L-64 -12", "none", `${stroke("#fff", 6)} opacity=".6"`);

export default {
  "hangup/new_ui/": {
    common_img_yd1: dot("#ffe682", "#f59a1f"),
    common_img_yd2: dot("#6a70b4", "#474c92"),
    common_icon_guaiwu2: picture(72, 72, headOf(monsters[2001]!, 72)),
    common_icon_guaiwu1: picture(72, 72, headOf(monsters[2007]!, 72)),
    common_icon_boss: icon("crown", 80),
    common_icon_bxg: picture(80, 80, `<g transform="scale(.62)">${path("M12 62V46Q14 16 40 16H88Q114 16 116 46V62z", gradient("#e3b27c", "#b67c47"), stroke(ink, 6)) + path("M14 58H114V104Q114 112 104 112H24Q14 112 14 104z", gradient("#b67c47", "#7a4a2b"), stroke(ink, 6)) + path("M30 20V110M98 20V110", "none", stroke("#ffd24d", 10)) + path("M54 50H74V74H54z", "#ffd24d", stroke(ink, 5))}</g>`),
    bowl: picture(160, 110, `<g transform="translate(80 100)">${bowl(0)}</g>`),
    lixianshouyi_img_dian1: dot("#6a70b4", "#474c92"),
    lixianshouyi_img_dian2: dot("#b5f08a", "#3fae3f"),
  },
  "hangup/ui_gsd/": {
    gsd_btn_wxz: tab("night"),
    gsd_btn_yxz: tab("yellow"),
    gsd_img_fz1: icon("shallow-pan-of-food", 72),
    gsd_img_fz2: picture(72, 72, `<g opacity=".55">${icon("shallow-pan-of-food", 72).body}</g>`),
    gsd_img_gou1: icon("smiling-face-with-sunglasses", 72),
    gsd_img_gou2: picture(72, 72, `<g opacity=".55">${icon("smiling-face-with-sunglasses", 72).body}</g>`),
    gsd_img_xiaowan2: dish("white"),
    gsd_img_xiaowan: dish("green"),
    gsd_img_wan1: dish("blue"),
    gsd_img_wan4: dish("purple"),
    gsd_img_wan2: dish("orange"),
    gsd_img_wan3: dish("red"),
    full: plate(60, 34, 14, tones.red[1], tones.red[2], ink),
  },
} satisfies Pictures;
