// Where teams are lined up.
import { circle, gradient, ink, layers, medal, path, picture, type Pictures, plate, rect, stroke, tab, type Tone, tones } from "../kit";

const ring = (fill: string, edge: string): string => `<ellipse cx="90" cy="42" rx="80" ry="34" fill="${fill}" stroke="${edge}" stroke-width="5"/>`;

/** A meadow with a worn patch of ground, seen from above. */
const field = picture(
  720,
  520,
  rect(0, 0, 720, 520, 0, gradient("#9ddf7c", "#5fae57")) +
    Array.from({ length: 7 }, (_, i) => `<rect x="0" y="${i * 80}" width="720" height="40" fill="#fff" opacity=".06"/>`).join("") +
    `<ellipse cx="360" cy="262" rx="330" ry="196" fill="#e8cf94"/><ellipse cx="360" cy="252" rx="318" ry="184" fill="#f6e3b1"/>` +
    Array.from({ length: 26 }, (_, i) => {
      const [x, y] = [(i * 137) % 720, (i * 89) % 500];
      const isGrass = ((x - 360) / 340) ** 2 + ((y - 262) / 206) ** 2 > 1;
      return isGrass ? path(`M${x} ${y}l6 -16l5 16m2 0l8 -12l1 12`, "none", stroke("#3f8f45", 4)) : "";
    }).join(""),
);

/** What the stars of a hero stand on, in the colour of its quality. */
const shelf = (tone: Tone) => plate(96, 32, 15, tones[tone][1], tones[tone][2], ink);

export default {
  "hero/ui/formation/": {
    bz_img_tianjia: layers(180, 84, ring("#2c2452", "#fff").replace("/>", ' fill-opacity=".35" stroke-dasharray="18 10"/>') + path("M90 24V60M66 42H114", "none", stroke(ink, 14)) + path("M90 24V60M66 42H114", "none", stroke("#fff", 8))),
  },
  "hero/new_ui/formation/": {
    field,
    bz_btn_yeqian1: tab("yellow", 120, 56),
    bz_btn_yeqian2: tab("night", 120, 56),
    bz_img_xingxingdi: shelf("blue"),
    row: plate(72, 34, 15, "#1f1b3d", "#1f1b3d", "none", 0.45),
    spot: picture(160, 60, `<ellipse cx="80" cy="30" rx="76" ry="26" fill="${ink}" opacity=".22"/>`),
    unknown: layers(150, 150, rect(4, 4, 142, 142, 28, "#1f1b3d", 'opacity=".55"') + circle(75, 75, 50, "none", 'stroke="#8b92d6" stroke-width="6" stroke-dasharray="16 12"')),
  },
  "resources/new_ui/common/btn/formation": medal("crossed-swords", "blue"),
  "resources/new_ui/common/common/": {
    common_img_bzzise: shelf("purple"),
    common_img_cengse: shelf("orange"),
    common_img_hongse: shelf("red"),
    common_img_jinse: shelf("gold"),
  },
} satisfies Pictures;
