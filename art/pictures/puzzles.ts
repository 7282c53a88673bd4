import { circle, drawEmoji, gradient, icon, move, picture, type Pictures, plate, rect } from "../kit";
import { heroes } from "../figures";
import { headOf } from "../rig";
import { hill, pine, type Shades, sun } from "../scenes";

const [WIDTH, HEIGHT, COLUMNS, ROWS] = [200, 150, 3, 3];
const leaves: Shades = ["#2d6a5a", "#459a76", "#d8f0ff"];
const dots = (colour: string): string =>
  Array.from({ length: 40 }, (_, i) => circle((i * 71) % 600, (i * 53) % 300, 1.5 + (i % 3), colour, `opacity="${0.4 + (i % 3) * 0.2}"`)).join("");
const dogs = (...cast: readonly [code: number, x: number, y: number, size: number][]): string =>
  cast.map(([code, x, y, size]) => move(x, y, headOf(heroes[code]!, size))).join("");

/** A picture in pieces, dark and lit, with its background. */
const puzzle = (path: string, piece: string, ground: string, frame: readonly [string, string, string], body: string): Pictures => ({
  [ground]: plate(640, 486, 30, ...frame),
  [path]: Object.fromEntries(Array.from({ length: COLUMNS * ROWS }, (_, i) => {
    const [x, y] = [WIDTH * (i % COLUMNS), HEIGHT * Math.floor(i / COLUMNS)];
    const lit = `<svg width="${WIDTH}" height="${HEIGHT}" viewBox="${x} ${y} ${WIDTH} ${HEIGHT}">${body}</svg>`;
    return [
      [`${piece}${i + 1}`, picture(WIDTH, HEIGHT, rect(0, 0, WIDTH, HEIGHT, 14, "#2a2c58") + drawEmoji("puzzle-piece", 62, 26, 76, 0, 'opacity=".14"'))],
      [`${piece}l${i + 1}`, picture(WIDTH, HEIGHT, lit)],
    ] as const;
  }).flat()),
});
const boxes = (closed: string, open: string) => ({ [closed]: icon("wrapped-gift", 110), [open]: picture(110, 110, drawEmoji("package", 8, 8, 94, 2, 'opacity=".5"')) });

export default {
  ...puzzle(
    "activity/new_ui/346/auto2/", "bfly_img_pintu", "activity/new_ui/346/bfly_img_ptbg", ["#6b58b8", "#3b2f7a", "#b9a8e8"],
    rect(0, 0, 600, 450, 0, gradient("#2c2a6b", "#8f6fc4")) + dots("#fff") + sun(300, 150, "#fff0b8", 96) + move(0, 0, hill(340, "M0 20Q150 -40 300 0T600 10V600H0z", "#5aa06a", "#2d5f54")) +
      dogs([1001, 60, 200, 200], [1003, 200, 170, 220], [1005, 350, 200, 200]) + drawEmoji("moon-cake", 40, 384, 60) + drawEmoji("red-paper-lantern", 500, 60, 80) + drawEmoji("red-paper-lantern", 20, 60, 80),
  ),
  "activity/new_ui/346/auto/": boxes("bfly_icon_lb1", "bfly_icon_lb2"),
  ...puzzle(
    "activity/new_ui/3346/auto/", "mywz_img_pintu", "activity/new_ui/3346/mywz_img_ptbg", ["#f28a2e", "#a8501a", "#ffd08a"],
    rect(0, 0, 600, 450, 0, gradient("#3a1f5c", "#f28a4a")) + dots("#ffe6a8") + sun(470, 110, "#ffe6a8", 60) + rect(0, 340, 600, 110, 0, "#4a2f4f") +
      drawEmoji("jack-o-lantern", 10, 300, 140) + drawEmoji("jack-o-lantern", 460, 310, 130) + dogs([1004, 130, 170, 200], [1007, 280, 180, 200]) + drawEmoji("ghost", 40, 60, 110) + drawEmoji("candy", 250, 370, 70) + drawEmoji("lollipop", 350, 370, 70) + drawEmoji("bat", 240, 40, 90),
  ),
  "activity/new_ui/3346/auto1/": boxes("mywz_icon_lb1", "mywz_icon_lb2"),
  ...puzzle(
    "activity/new_ui/4346/auto/", "ldch_img_pintu", "activity/new_ui/4346/ldch_img_ptbg", ["#d9566a", "#8a2a3f", "#ffb0a0"],
    rect(0, 0, 600, 450, 0, gradient("#7a1f3f", "#f2705a")) + dots("#ffe27a") + drawEmoji("sparkles", 30, 40, 140) + drawEmoji("sparkles", 420, 40, 150) + drawEmoji("glowing-star", 260, 30, 80) + rect(0, 350, 600, 100, 0, "#5c1f36") +
      dogs([1002, 50, 190, 190], [1006, 200, 160, 220], [1009, 370, 190, 190]) + drawEmoji("firecracker", 10, 340, 90) + drawEmoji("red-envelope", 270, 370, 70) + drawEmoji("firecracker", 500, 340, 90),
  ),
  "activity/new_ui/4346/auto1/": boxes("ldch_icon_lb1", "ldch_icon_lb2"),
  ...puzzle(
    "activity/new_ui/5346/auto/", "sdqd_img_pintu", "activity/new_ui/5346/sdqd_img_ptbg", ["#57a0d8", "#2a5a8f", "#d8f0ff"],
    rect(0, 0, 600, 450, 0, gradient("#24407a", "#8fc4e8")) + dots("#ffffff") + sun(90, 90, "#f4fbff", 46) + rect(0, 330, 600, 120, 0, "#eef8ff") +
      pine([90, 360, 1.2], leaves) + pine([530, 350, 1.1], leaves) + drawEmoji("christmas-tree", 220, 120, 180) + dogs([1001, 110, 220, 180], [1008, 320, 220, 180]) + drawEmoji("snowman", 470, 300, 120) + drawEmoji("wrapped-gift", 260, 340, 90),
  ),
  "activity/new_ui/5346/auto1/": boxes("sdqd_icon_libao1", "sdqd_icon_libao2"),
} satisfies Pictures;
