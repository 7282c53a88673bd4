import { circle, drawEmoji, gradient, ink, move, path, picture, type Pictures, rays, rect, tones } from "../kit";
import { framedView } from "./events";

const floor = (top: string, bottom: string): string => rect(0, 350, 680, 140, 0, gradient(top, bottom)) + rect(0, 350, 680, 6, 0, "#fff", 'opacity=".5"');
const bunting = ["red", "yellow", "teal", "pink", "blue", "orange", "green"] as const;
const flags = Array.from({ length: 14 }, (_, i) => {
  const [x, y] = [i * 50 + 4, 16 + 26 * Math.sin((Math.PI * (i + 0.5)) / 7) ** 2];
  return path(`M${x} ${y}h38l-19 34z`, tones[bunting[i % bunting.length]!][1], `stroke="${ink}" stroke-width="3" stroke-linejoin="round"`);
}).join("");

const JAR = "M52 70h216q34 10 34 60v190q0 50 -50 50H68q-50 0 -50 -50V130q0 -50 34 -60z";
const SWEETS = ["cookie", "candy", "lollipop", "bone", "cupcake", "doughnut", "chocolate-bar"];

export default {
  "activity/new_ui/375/": {
    party: framedView(
      "party", 680, 470, ["#ffd0e6", "#ff9cc4"],
      move(-60, -130, rays(680, "#fff3c4", "#ffffff", 16)), floor("#f7b77c", "#c9803f"), flags, drawEmoji("balloon", 24, 120, 96), drawEmoji("balloon", 566, 250, 84),
      drawEmoji("wrapped-gift", 60, 330, 96), drawEmoji("wrapped-gift", 470, 350, 80),
    ),
    cake: picture(340, 340, circle(170, 316, 150, "#00000022") + drawEmoji("birthday-cake", 10, 0, 320, 5)),
  },
  "activity/new_ui/377/": {
    kitchen: framedView(
      "kitchen", 680, 490, ["#fff0c2", "#ffd27a"],
      move(-10, -110, rays(700, "#ffffff", "#fff8dc", 16)), floor("#d99a5b", "#a8672f"), flags, drawEmoji("bone", 60, 360, 90), drawEmoji("paw-prints", 540, 370, 80),
    ),
    glass: picture(320, 380, path(JAR, "#e8fbff", `opacity=".55" stroke="${ink}" stroke-width="7"`)),
    sweets: picture(
      280, 300,
      Array.from({ length: 30 }, (_, i) => {
        const [column, line] = [i % 5, Math.floor(i / 5)];
        return drawEmoji(SWEETS[(i * 3 + line) % SWEETS.length]!, column * 53 + (line % 2 ? 8 : -4), 248 - line * 48, 62, 2);
      }).join(""),
    ),
    shine: picture(
      320, 380,
      path(JAR, "none", `stroke="${ink}" stroke-width="7"`) + path("M48 140q0 -34 18 -42v190q-18 -8 -18 -34z", "#fff", 'opacity=".6"') +
        rect(40, 28, 240, 50, 16, ink) + rect(46, 33, 228, 40, 12, tones.red[1]) + rect(46, 33, 228, 14, 7, tones.red[0]),
    ),
  },
} satisfies Pictures;
