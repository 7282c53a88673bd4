// Ways through a beach, moonlight and a party, and what can be found there.
import { cloud, ellipse } from "../scenes";
import { drawEmoji, gradient, icon, ink, layers, path, picture, type Pictures, rect, stroke } from "../kit";

const ground = (top: string, bottom: string, ...things: (readonly [emoji: string, x: number, y: number, size: number])[]): Pictures[string] =>
  picture(
    720, 1000,
    rect(0, 0, 720, 1000, 0, gradient(top, bottom)) +
      Array.from({ length: 18 }, (_, i) => path(`M${(i * 157) % 700} ${60 + ((i * 211) % 900)}q16 -12 32 0t32 0`, "none", `${stroke("#fff", 5)} opacity=".25"`)).join("") +
      things.map(([emoji, x, y, size]) => ellipse(x + size / 2, y + size * 0.94, size * 0.4, size * 0.1, ink, 'opacity=".2"') + drawEmoji(emoji, x, y, size, 3)).join(""),
  );

/** A flat stone to stand on. */
const stone = (edge: string, top: string, light: string): Pictures[string] =>
  picture(124, 72, ellipse(62, 42, 60, 28, ink) + ellipse(62, 40, 56, 25, edge) + ellipse(62, 32, 56, 24, top) + ellipse(54, 27, 36, 11, light, 'opacity=".7"'));

export default {
  "activity/new_ui/348/": {
    csyc_bg_xcqf: ground("#8fe6ef", "#ffe2a0", ["palm-tree", 590, 300, 120], ["palm-tree", 10, 620, 130], ["crab", 620, 800, 70], ["sailboat", 20, 260, 80]),
    hdlx_bg_haidai: ground("#3b418f", "#8a5ed0", ["full-moon", 570, 240, 120], ["pine-decoration", 10, 640, 110], ["rabbit", 610, 780, 90]),
    party: ground("#ff9ccf", "#ffd98a", ["balloon", 600, 260, 110], ["party-popper", 16, 660, 100], ["birthday-cake", 600, 780, 100]),
  },
  "activity/new_ui/348/auto/": {
    csyc_img_taizi: stone("#c98a4e", "#f7cf8a", "#fff0cf"),
    hdlx_img_taizi: stone("#6a34bd", "#b48af0", "#e8d6ff"),
    cloud: picture(120, 70, cloud(0, 4, 0.95, 1)),
    arrow: picture(38, 34, path("M6 8H32L19 28z", "#ffe27a", stroke(ink, 6)) + path("M6 8H32L19 28z", "#ffe27a", stroke("#ffe27a", 2))),
    box: icon("package"),
    big_box: icon("wrapped-gift"),
    riddle: icon("crystal-ball"),
    double: icon("four-leaf-clover"),
    discount: icon("ticket"),
    shop: icon("convenience-store"),
    prize: layers(140, 140, drawEmoji("trophy", 6, 6, 128, 4)),
  },
} satisfies Pictures;
