// The stacking puzzle of the hall.
import { drawEmoji, gradient, ink, path, picture, type Pictures, rect, stroke } from "../kit";
import { bush, cloud, hill, type Shades, sun, tree } from "../scenes";

const kinds = [
  "bone", "paw-prints", "carrot", "sunflower", "tennis", "strawberry", "mushroom", "cheese-wedge", "four-leaf-clover", "fish",
  "wrapped-gift", "honey-pot", "ringed-planet", "umbrella", "crown",
];

const leaf: Shades = ["#3f9a4c", "#5fbf58", "#9fe27a"];

export default {
  "MiniGameMatch3/bg/": {
    meadow: picture(
      720, 1600,
      rect(0, 0, 720, 1600, 0, gradient("#8fdcf5", "#d9f7d0")) + sun(600, 260, "#fff3b0") + cloud(130, 300, 1.2) + cloud(520, 430, 0.9) +
        hill(760, "#6fc36a", "#a5e58a", "#7fd07a") + tree([70, 800, 1.1], leaf) + tree([660, 830, 1.3], leaf) +
        hill(1040, "#5fb35f", "#8fd97c", "#5fb35f") + bush([120, 1420, 1.2], leaf) + bush([610, 1450, 1], leaf),
    ),
  },
  "MiniGameMatch3/new_ui/ui/": {
    tile: picture(
      98, 108,
      rect(0, 0, 98, 108, 18, ink) + rect(4, 4, 90, 100, 15, "#7fb35a") + rect(4, 4, 90, 88, 15, "#d9d3b4") +
        rect(4, 4, 90, 84, 15, "#fffdf0"),
    ),
    shade: picture(98, 108, rect(0, 0, 98, 108, 18, "#1d2440")),
    tray: picture(
      120, 124, rect(0, 0, 120, 124, 26, ink) + rect(5, 5, 110, 114, 22, "#b97a3f") + rect(14, 14, 92, 96, 16, "#7a4a25"), [40, 40, 40, 40],
    ),
    full: picture(
      120, 124, path("M26 5H94Q115 5 115 26V98Q115 119 94 119H26Q5 119 5 98V26Q5 5 26 5z", "none", stroke("#ff5f5f", 9)), [40, 40, 40, 40],
    ),
    yxj_icon_fanhui: "outbox-tray",
    yxj_icon_xiluan: "shuffle-tracks-button",
    yxj_icon_shuaxin: "right-arrow-curving-left",
    ...Object.fromEntries(kinds.map((kind, i) => [`tile_${i + 1}`, picture(66, 66, drawEmoji(kind, 3, 3, 60, 2))])),
  },
} satisfies Pictures;
