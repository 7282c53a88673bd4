import { circle, drawEmoji, glow, icon, type Pictures, tones } from "../kit";
import { cloud, ellipse, flower, tree } from "../scenes";
import { framedView } from "./events";

const spot = (x: number, y: number, colour: string): string =>
  ellipse(x, y, 150, 40, colour, 'opacity=".5"') + ellipse(x, y - 4, 120, 28, "#fff", 'opacity=".35"');
const leaf = ["#c05a9a", "#f08cc4", "#ffc4e4"] as const;

export default {
  "activity/new_ui/419/": {
    stage: framedView(
      "trade", 680, 500, ["#3b2f86", "#7a55c8"],
      circle(340, 240, 330, glow("#ffd98a"), 'opacity=".45"'), ellipse(340, 520, 520, 190, "#4a3a9e"), spot(164, 352, tones.teal[1]), spot(516, 352, tones.gold[1]),
    ),
    trade: icon("left-right-arrow", 96),
    change: icon("counterclockwise-arrows-button", 64),
  },
  "activity/new_ui/412/": {
    stage: framedView(
      "encounter", 680, 400, ["#ff9cc8", "#ffe3c4"],
      circle(340, 190, 220, glow("#ffffff"), 'opacity=".7"'), cloud(40, 40, 0.9, 0.7), cloud(470, 70, 0.8, 0.7), tree([70, 330, 0.9], leaf), tree([620, 330, 0.8], leaf),
      ellipse(340, 450, 560, 150, "#8fd68a"), flower([120, 372, 0.9], "#fff"), flower([560, 376, 0.9], "#ff9cc4"), flower([230, 388, 0.7], "#ffd65c"),
      drawEmoji("sparkles", 190, 60, 46), drawEmoji("sparkles", 450, 40, 40),
    ),
    heart: icon("red-heart", 96),
    gift: icon("wrapped-gift", 96),
  },
} satisfies Pictures;
