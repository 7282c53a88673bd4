// Heroes' screens: cards, skills, and what their growth shows.
import { backdrop, box, circle, down, draw, ink, layers, line, medal, path, picture, plate, roundButton, tones, type Pictures, type Tone } from "../kit";

/** The card that a hero stands on, in the colour of its quality. */
const card = (tone: Tone) => box(128, 30, tone, tones[tone][1], tones[tone][2]);

/** A ring of flames around an awakened skill. */
const ring = picture(
  140,
  140,
  Array.from({ length: 12 }, (_, i) => `<g transform="rotate(${i * 30} 70 70)">${path("M62 14Q70 -6 78 14z", tones.orange[1], line(tones.red[2], 2))}</g>`).join("") +
    circle(70, 70, 58, "none", `stroke="${tones.orange[0]}" stroke-width="6"`),
);

/** Light that falls on a stage. */
const stage = picture(
  720,
  720,
  path("M300 0L60 640H660L420 0z", down("#ffffff", "#9aa5ff"), 'opacity=".14"') +
    `<ellipse cx="360" cy="640" rx="270" ry="54" fill="#2b2f73" opacity=".55"/><ellipse cx="360" cy="630" rx="240" ry="44" fill="#8f9bff" opacity=".45"/>`,
);

export default {
  "resources/new_ui/skill/": {
    juese_img_cwjineng_01: plate(72, 34, 14, tones.red[1], tones.red[2], ink),
    juese_img_cwjineng_02: plate(72, 34, 14, tones.blue[1], tones.blue[2], ink),
    frame: layers(128, 128, circle(64, 66, 60, ink) + circle(64, 64, 57, "#8b92d6") + circle(64, 64, 50, ink) + circle(64, 64, 48, down("#aab4ff", "#7782dd"))),
    ring,
  },
  "hero/new_ui/": {
    common_img_jskuang03: card("blue"),
    common_img_jskuang04: card("orange"),
    common_img_jskuang05: card("red"),
    common_img_jskuang06: card("gold"),
    stage,
    bg: backdrop("#7a86ea", "#33387c"),
    arrow: picture(48, 48, path("M10 16H26V6L44 24L26 42V32H10z", tones.green[1], line(ink, 4))),
    hold: picture(96, 96, circle(48, 48, 44, "#ffd65c", 'opacity=".35"') + circle(48, 48, 44, "none", 'stroke="#ffd65c" stroke-width="6"')),
    "subView/juese_img_xing1": layers(96, 96, draw("star", 12, 10, 72, 3)),
    "subView/juese_img_xing2": layers(96, 96, draw("glowing-star", 12, 10, 72, 3)),
    "subView/juese_img_xing3": layers(96, 96, draw("dizzy", 12, 10, 72, 3)),
    next: roundButton("yellow", path("M30 22L46 35L30 48", "none", line(ink, 15)) + path("M30 22L46 35L30 48", "none", line("#fff", 8))),
    reveal_bg: backdrop("#ffffff", "#7a7fb0"),
    shadow: picture(160, 32, `<ellipse cx="80" cy="16" rx="78" ry="14" fill="${ink}" opacity=".3"/>`),
    way_bag: medal("dog-face", "orange"),
    way_formation: medal("crossed-swords", "blue"),
    way_handbook: medal("open-book", "purple"),
  },
} satisfies Pictures;
