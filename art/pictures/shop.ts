// The market: a stall at night, and the cards of its goods.
import { circle, drawEmoji, gradient, move, path, paw, picture, type Pictures, plate, rect, stroke } from "../kit";
import { ellipse } from "../scenes";

const lantern = (x: number, y: number, colour: string): string =>
  path(`M${x} 0V${y}`, "none", stroke("#2a1f47", 4)) + ellipse(x, y + 34, 70, 60, colour, 'opacity=".16"') + ellipse(x, y + 34, 30, 36, colour) +
  ellipse(x - 8, y + 26, 9, 18, "#fff6b8", 'opacity=".7"') + rect(x - 14, y - 4, 28, 8, 3, "#8a5a3c") + rect(x - 14, y + 64, 28, 8, 3, "#8a5a3c");

const market = picture(
  720, 1600,
  rect(0, 0, 720, 1600, 0, gradient("#2b2357", "#4a3a86")) + Array.from({ length: 26 }, (_, i) => circle((i * 137) % 720, (i * 71) % 330, 1 + (i % 3), "#fff6b8", 'opacity=".7"')).join("") +
    circle(610, 130, 46, "#fff0cf") + circle(592, 118, 42, "#2e265c") + lantern(70, 150, "#ff8a35") + lantern(300, 110, "#fb5a5f") + lantern(486, 170, "#ffbd2b") +
    drawEmoji("package", 560, 480, 110, 0) + drawEmoji("amphora", 470, 500, 90, 0) + drawEmoji("wrapped-gift", 20, 500, 90, 0) +
    rect(0, 590, 720, 1010, 0, gradient("#7d5540", "#4b3050")) + [690, 820, 950, 1080, 1210, 1340, 1470].map((y) => path(`M0 ${y}H720`, "none", stroke("#5c3c3f", 5))).join("") +
    rect(0, 576, 720, 26, 0, "#b67c47"),
);

/** A rug for the floor, where few goods leave it empty. */
const rug = picture(
  720, 260,
  ellipse(360, 158, 300, 88, "#3a2846") + ellipse(360, 150, 300, 88, "#b9436a") + ellipse(360, 150, 262, 73, "none", stroke("#ffd65c", 6)) +
    move(360, 158, `<g transform="scale(1.5 .8)">${paw("#e26b8c")}</g>`) +
    drawEmoji("package", 10, 22, 130, 0) + drawEmoji("package", -50, 88, 150, 0) + drawEmoji("basket", 596, 42, 130, 0) + drawEmoji("red-apple", 560, 132, 46, 0),
);

export default {
  "shop/new_ui/": {
    card: plate(96, 96, 22, "#5d58a8", "#474090", "#8b85da"),
    card_special: plate(96, 96, 22, "#c0653f", "#8f3d5c", "#ffd65c"),
    discount: plate(76, 50, 14, "#ff6e6e", "#d43d57", "#ffc2b0"),
  },
  // Apart from the cards, as other screens show those, too.
  "shop/scene/": { bg: market, rug },
} satisfies Pictures;
