import { circle, drawEmoji, icon, ink, medal, path, picture, type Pictures, plate, rect, stroke, tones } from "../kit";
import { arena, castle, cloud, hill, landscape, mountain, type Shades, sky, sun, things, woods } from "../scenes";

/** Landscapes for the stages of the season, each higher up. */
const place = (top: string, bottom: string, peaks: Shades, grass: [edge: string, light: string, dark: string], more: string[]) =>
  landscape(
    [sky(top, bottom), ...more, mountain([120, 690, 1.5], peaks), mountain([620, 690, 1.7], peaks), mountain([380, 700, 1.1], peaks), hill(690, "M0 14C180 0 520 0 720 16", grass[1], grass[2])],
    arena(grass[0], [grass[1], grass[2]], grass[2]),
    [],
  );

/** The pennant that a promotion battle lights. */
const pennant = (fill: string): string => path("M20 8V84M20 10H76L62 30L76 50H20", fill, stroke(ink, 6));

export default {
  "qualifying/ui/sea/": {
    pws_img_st1: place("#6fb8f2", "#eafbff", ["#8fb8a8", "#a9d0bc", "#ffffff"], ["#6fa850", "#b8e488", "#8cc868"], [sun(560, 300, "#fff3b0"), cloud(140, 280, 1), woods(640, "#9fd8a0")]),
    pws_img_st2: place("#f0a060", "#ffe8c0", ["#b8785a", "#d89870", "#ffe8c8"], ["#a86a3c", "#f0c088", "#d89c60"], [sun(200, 330, "#fff0c0", 80), cloud(520, 250, 1.1, 0.8, "#ffd8a8")]),
    pws_img_st3: place("#4a6ad0", "#c8e4ff", ["#7a98d8", "#a0bcec", "#ffffff"], ["#5a78b8", "#d8ecff", "#a8c8f0"], [cloud(120, 250, 1.2), cloud(540, 330, 1), cloud(300, 430, 0.8, 0.8)]),
    pws_img_st4: place("#2a1f5a", "#b070d0", ["#5a4090", "#7a5cb8", "#ffe8a0"], ["#4a3478", "#b898e0", "#8a68c0"], [circle(540, 270, 54, "#fff6e0"), things(["glowing-star", 120, 240, 50], ["glowing-star", 300, 170, 34], ["glowing-star", 640, 420, 40]), castle([364, 700, 1.2])]),
    pws_img_liubian1: picture(92, 92, pennant(tones.yellow[1])),
    pws_img_liubian2: picture(92, 92, pennant("#4a4f93")),
    pws_img_dianzan1: icon("thumbs-up", 64),
    pws_img_dianzan2: picture(64, 64, circle(32, 32, 30, tones.yellow[1], stroke(ink, 3)) + drawEmoji("thumbs-up", 10, 9, 44)),
    full: picture(96, 52, rect(3, 3, 90, 46, 20, tones.red[1], stroke(ink, 5)) + rect(14, 9, 68, 10, 5, "#fff", 'opacity=".4"')),
    record: medal("scroll", "brown"),
    honour: medal("trophy", "yellow"),
    rank: medal("bar-chart", "blue"),
    reward: medal("wrapped-gift", "pink"),
    daily: medal("calendar", "green"),
    zone: plate(96, 96, 22, "#ffd65c", "#f0a52c", ink),
  },
  "qualifying/ui/auto/": {
    gj_img_shengli: picture(110, 64, rect(4, 4, 102, 56, 18, tones.green[1], stroke(ink, 5)) + drawEmoji("trophy", 33, 9, 44)),
    gj_img_shibai: picture(110, 64, rect(4, 4, 102, 56, 18, tones.grey[2], stroke(ink, 5)) + drawEmoji("broken-heart", 33, 10, 42)),
  },
  "rank/new_ui/rank/": {
    phb_img_txk1: picture(132, 132, circle(66, 66, 58, "none", stroke(tones.gold[1], 9))),
    phb_img_txk2: picture(132, 132, circle(66, 66, 58, "none", stroke(tones.white[2], 9))),
    phb_img_txk3: picture(132, 132, circle(66, 66, 58, "none", stroke(tones.orange[1], 9))),
  },
} satisfies Pictures;
