// Gardens with holes, and who looks out of them.
import { ellipse, flower, tuft } from "../scenes";
import { circle, drawEmoji, glow, gradient, ink, picture, type Pictures, rect } from "../kit";
import { crowned } from "../models/moles";

const lawn = (top: string, bottom: string, blades: string, ...petals: readonly string[]): Pictures[string] =>
  picture(
    720, 1000,
    rect(0, 0, 720, 1000, 0, gradient(top, bottom)) +
      Array.from({ length: 26 }, (_, i) => {
        const [x, y] = [(i * 211) % 720, 60 + ((i * 173) % 920)];
        return i % 4 ? tuft([x, y, 0.7], blades) : flower([x, y, 0.8], petals[(i / 4) % petals.length]!);
      }).join(""),
  );

/** Six by six patches in two colours, behind the list of holes. */
const bed = (edge: string, patches: readonly [string, string]): Pictures[string] =>
  picture(
    696, 596,
    rect(2, 2, 692, 592, 40, ink) + rect(6, 6, 684, 584, 36, edge) +
      Array.from({ length: 36 }, (_, i) => {
        const [column, row] = [i % 6, Math.floor(i / 6)];
        return rect(14 + column * 111.5, 18 + row * 94, 109, 91, 18, patches[(column + row) % 2]!);
      }).join(""),
  );

const soil = ellipse(52, 28, 50, 22, "#7a4a2b") + ellipse(52, 25, 49, 21, "#a56a3f");

export default {
  "activity/new_ui/362/": {
    lawn: lawn("#a5e884", "#4fae57", "#3f9a4c", "#ffffff", "#ffc4ec"),
    bed: bed("#8a5a3c", ["#8fdc74", "#7bcf63"]),
    hole: picture(104, 52, soil + ellipse(52, 26, 39, 15, ink) + ellipse(52, 30, 36, 11, "#4a3140")),
    rim: picture(104, 32, `<svg y="-20" width="104" height="52">${rect(0, 27, 104, 25, 0, "none")}<path d="M2 27A50 22 0 0 0 102 27L91 27A39 15 0 0 1 13 27z" fill="#a56a3f"/><path d="M14 36A42 16 0 0 0 60 44" fill="none" stroke="#c98a58" stroke-width="4" stroke-linecap="round"/></svg>`),
    queen: crowned("hamster", "queen"),
    king: crowned("hamster", "king"),
  },
  "activity/new_ui/1362/": {
    lawn: lawn("#b98ae8", "#5a3f9a", "#4a2f8a", "#ffbd2b", "#ff8a35"),
    bed: bed("#4a3140", ["#f2a25a", "#e58a42"]),
    queen: crowned("mouse-face", "queen"),
    king: crowned("mouse-face", "king"),
  },
  "activity/new_ui/2362/": {
    lawn: lawn("#5a5fc0", "#2a2f78", "#3b418f", "#ffe682", "#ff9c92"),
    bed: bed("#2a2452", ["#5d63b8", "#5157a8"]),
    queen: crowned("red-paper-lantern", "queen"),
    king: crowned("red-paper-lantern", "king"),
    glow: picture(130, 130, circle(65, 65, 64, glow("#ffd65c"))),
    fallen: picture(72, 56, `<g opacity=".75" transform="rotate(80 36 28)">${drawEmoji("red-paper-lantern", 10, 2, 50, 2)}</g>`),
  },
} satisfies Pictures;
