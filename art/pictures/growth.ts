// Heroes' screens: cards, skills, and what their growth shows.
import {
  backdrop, box, circle, drawEmoji, gradient, ink, layers, medal, path, picture, type Pictures, plate, roundButton, stroke, type Tone,
  tones,
} from "../kit";
import { fence, kennel, things, tree } from "../scenes";

/** The card that a hero stands on, in the colour of its quality. */
const card = (tone: Tone) => box(128, 30, tone, tones[tone][1], tones[tone][2]);

/** A ring of flames around an awakened skill. */
const ring = picture(
  140,
  140,
  Array.from({ length: 12 }, (_, i) => `<g transform="rotate(${i * 30} 70 70)">${path("M62 14Q70 -6 78 14z", tones.orange[1], stroke(tones.red[2], 2))}</g>`).join("") +
    circle(70, 70, 58, "none", `stroke="${tones.orange[0]}" stroke-width="6"`),
);

/** The round floor of a stage. */
const floor = (y: number, rx: number, fill: string, more = ""): string => `<ellipse cx="300" cy="${y}" rx="${rx}" ry="${rx * 0.2}" fill="${fill}" ${more}/>`;
const stage = picture(
  600,
  170,
  floor(100, 292, ink, 'opacity=".35"') + floor(92, 280, ink) + floor(90, 275, "#4b4f9c") + floor(72, 275, ink) + floor(71, 270, gradient("#b9c2ff", "#7d86dd")) +
    floor(70, 222, "#fff", 'opacity=".16"') + floor(70, 160, "#fff", 'opacity=".16"'),
);

/** Where the dogs live, in the evening. */
const yard = (() => {
  const leaf = ["#373c86", "#454b9c", "#5860b4"] as const;
  const plank = ["#7c6cc0", "#9a8ad8", "#b7a8ee"] as const;
  const roofs = [["#a04a86", "#c8639c", "#e08ab4"], ["#3f6fc0", "#5a92e0", "#86b4f4"], ["#b8703c", "#dc9450", "#f4b878"]] as const;
  return picture(
    720,
    360,
    tree([60, 214, 0.9], leaf, "#4b3f86") + tree([668, 216, 0.95], leaf, "#4b3f86") + tree([420, 200, 0.8], leaf, "#4b3f86") + fence(216, 0, 720, leaf, 0.9) +
      path("M0 220C190 188 520 190 720 222V360H0z", gradient("#5a62bb", "#353a80")) + kennel([170, 276, 1.05], plank, roofs[0]) + kennel([548, 280, 1.1], plank, roofs[1]) +
      kennel([360, 320, 1.25], plank, roofs[2]) + things(["bone", 452, 346, 44], ["soccer-ball", 262, 338, 42]),
  );
})();

export default {
  "resources/new_ui/skill/": {
    juese_img_cwjineng_01: plate(72, 34, 14, tones.red[1], tones.red[2], ink),
    juese_img_cwjineng_02: plate(72, 34, 14, tones.blue[1], tones.blue[2], ink),
    frame: layers(128, 128, circle(64, 66, 60, ink) + circle(64, 64, 57, "#8b92d6") + circle(64, 64, 50, ink) + circle(64, 64, 48, gradient("#aab4ff", "#7782dd"))),
    ring,
  },
  "hero/new_ui/": {
    // Cards of three qualities.
    common_img_jskuang03: box(128, 30, "white", "#8c93de", "#5f66b4"),
    common_img_jskuang04: card("orange"),
    common_img_jskuang05: card("red"),
    common_img_jskuang06: card("gold"),
    stage,
    yard,
    bg: backdrop("#7a86ea", "#33387c"),
    arrow: picture(48, 48, path("M10 16H26V6L44 24L26 42V32H10z", tones.green[1], stroke(ink, 4))),
    hold: picture(96, 96, circle(48, 48, 44, "#ffd65c", 'opacity=".35"') + circle(48, 48, 44, "none", 'stroke="#ffd65c" stroke-width="6"')),
    "subView/juese_img_xing1": layers(96, 96, drawEmoji("star", 12, 10, 72, 3)),
    "subView/juese_img_xing2": layers(96, 96, drawEmoji("glowing-star", 12, 10, 72, 3)),
    "subView/juese_img_xing3": layers(96, 96, drawEmoji("dizzy", 12, 10, 72, 3)),
    next: roundButton("yellow", path("M30 22L46 35L30 48", "none", stroke(ink, 15)) + path("M30 22L46 35L30 48", "none", stroke("#fff", 8))),
    reveal_bg: backdrop("#ffffff", "#7a7fb0"),
    shadow: picture(160, 32, `<ellipse cx="80" cy="16" rx="78" ry="14" fill="${ink}" opacity=".3"/>`),
    way_bag: medal("dog-face", "orange"),
    way_formation: medal("crossed-swords", "blue"),
    way_handbook: medal("open-book", "purple"),
  },
} satisfies Pictures;
