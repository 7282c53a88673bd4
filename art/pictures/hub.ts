// The home screen's own signs.
import { circle, drawEmoji, gradient, icon, ink, path, picture, type Pictures, stroke } from "../kit";

const gilt = gradient("#fff0a0", "#e8941a");
/** Where a coin lies in the heap, back ones first. */
const heap = [[70, 86], [120, 60], [170, 44], [220, 62], [268, 88], [96, 112], [146, 92], [196, 90], [244, 114], [50, 128], [120, 132], [172, 126], [222, 134], [290, 130]];

export default {
  "hangup/new_ui/": {
    cup: icon("trophy", 72),
    megaphone: icon("megaphone", 64),
    common_icon_liebiao: picture(72, 72, [20, 36, 52].map((y) => path(`M16 ${y}H56`, "none", stroke("#7a4a2b", 9))).join("")),
  },
  "touchGold/new_ui/": {
    heap: picture(340, 170, heap.map(([x = 0, y = 0]) => circle(x, y, 34, ink) + circle(x, y - 2, 30, gilt) + circle(x, y - 2, 21, "#ffc93c", stroke("#c9780f", 4)) + drawEmoji("paw-prints", x - 14, y - 16, 28, 0)).join("")),
    paw: picture(
      220,
      270,
      path("M66 270V160Q22 140 24 92Q26 62 52 66Q50 24 82 22Q98 22 110 36Q122 22 138 22Q170 24 168 66Q194 62 196 92Q198 140 154 160V270z", gilt, stroke(ink, 7)) +
        path("M80 262V176", "none", `${stroke("#ffffff", 9)} opacity=".6"`) +
        path("M110 80Q138 82 148 114Q152 140 126 136Q110 130 94 136Q68 140 72 114Q82 82 110 80z", "#ff9fb0") +
        [[50, 94], [84, 54], [136, 54], [170, 94]].map(([x = 0, y = 0]) => `<ellipse cx="${x}" cy="${y}" rx="13" ry="17" fill="#ff9fb0"/>`).join(""),
    ),
  },
  "shuzhi/emoji/0": icon("prohibited"),
} satisfies Pictures;
