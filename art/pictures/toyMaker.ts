// The toy shop: a claw machine, whose claw moves between its back and its front.
import type { Picture } from "../../tools/art/atlas";
import {
  capsule, circle, drawEmoji, gradient, ink, layers, path, picture, type Pictures, rect, ribbon, stroke, type Tone, tones,
} from "../kit";
import { ellipse } from "../scenes";

const rays = [-40, 90, 220, 350, 480, 610, 740].map((x) => path(`M360 990L${x} 10H${x + 60}z`, "#ffffff", 'fill-opacity=".07"')).join("");
const lamp = (x: number, y: number, colour: string): string => circle(x, y, 34, colour, 'opacity=".25"') + circle(x, y, 15, colour);
const room = picture(
  720, 1600,
  rect(0, 0, 720, 1040, 0, gradient("#4a3f9a", "#a765f5")) + rays +
    [60, 180, 300, 420, 540, 660].map((x, i) => lamp(x, 190 + (i % 2) * 36, ["#ffd65c", "#ff8fd0", "#7fe0ff"][i % 3]!)).join("") +
    rect(0, 1000, 720, 600, 0, gradient("#6a4ac0", "#34286e")) + rect(0, 992, 720, 18, 0, "#ffd65c") +
    ellipse(360, 1130, 340, 90, "#ff8fd0", 'opacity=".35"') + ellipse(360, 1130, 270, 66, "#ffd3f0", 'opacity=".35"') +
    drawEmoji("teddy-bear", 8, 850, 150, 4) + drawEmoji("wrapped-gift", 562, 868, 140, 4),
);

const heap = [
  ["soccer-ball", 70, 366, 84], ["duck", 150, 356, 92], ["teddy-bear", 236, 340, 104], ["yo-yo", 332, 362, 82], ["nesting-dolls", 400, 350, 90],
  ["tennis", 104, 414, 76], ["teddy-bear", 180, 412, 86], ["nesting-dolls", 270, 416, 78], ["duck", 346, 414, 80], ["soccer-ball", 414, 420, 70],
] as const;
const back = picture(
  560, 720,
  rect(56, 140, 448, 370, 20, gradient("#bfeaff", "#6fb4f0")) + rect(56, 150, 448, 16, 0, "#4a4f93") + path("M90 470L200 170H250L140 470z", "#ffffff", 'opacity=".25"') +
    heap.map(([name, x, y, size]) => drawEmoji(name, x, y, size, 3)).join(""),
);

const hole = "M84 150H476Q496 150 496 170V470Q496 490 476 490H84Q64 490 64 470V170Q64 150 84 150z";
const frame = (inset: number): string => `M${70 + inset} ${20 + inset}H${490 - inset}Q${530 - inset} ${20 + inset} ${530 - inset} ${60 + inset}V${690 - inset}H${30 + inset}V${60 + inset}Q${30 + inset} ${20 + inset} ${70 + inset} ${20 + inset}z`;
const front = layers(
  560, 720,
  ellipse(280, 700, 260, 18, ink, 'opacity=".3"') +
    path(`${frame(0)}${hole}`, ink, 'fill-rule="evenodd"') + path(`${frame(8)}${hole}`, gradient("#ff8fd0", "#d9489a"), 'fill-rule="evenodd"') +
    path(hole, "none", stroke(ink, 14)) + path(hole, "none", stroke(tones.gold[1], 6)) +
    rect(96, 44, 368, 80, 34, ink) + rect(102, 50, 356, 68, 28, gradient("#fff6b8", "#ffbd2b")) +
    drawEmoji("teddy-bear", 118, 54, 60, 2.4) + drawEmoji("glowing-star", 210, 56, 56, 2.4) + drawEmoji("glowing-star", 294, 56, 56, 2.4) + drawEmoji("teddy-bear", 382, 54, 60, 2.4) +
    rect(48, 508, 464, 54, 20, ink) + rect(54, 513, 452, 42, 16, gradient("#ffd3f0", "#ff9fd6")) +
    rect(120, 474, 14, 60, 7, ink) + circle(127, 470, 24, ink) + circle(127, 470, 18, tones.red[1]) + circle(121, 463, 6, "#ffffff", 'opacity=".8"') +
    circle(216, 532, 17, ink) + circle(216, 530, 13, tones.green[1]) + circle(266, 532, 17, ink) + circle(266, 530, 13, tones.blue[1]) +
    rect(310, 576, 170, 98, 20, ink) + rect(318, 584, 154, 82, 14, "#3f2440") + drawEmoji("paw-prints", 372, 600, 46, 0, 'opacity=".5"') +
    rect(86, 590, 150, 70, 18, ink) + rect(92, 596, 138, 58, 14, tones.purple[1]) + drawEmoji("coin", 132, 596, 56, 2.4),
);

const claw = picture(
  150, 295,
  rect(67, 0, 16, 175, 0, ink) + rect(71, 0, 8, 175, 0, "#a3a9c2") + rect(38, 165, 74, 40, 14, ink) + rect(44, 171, 62, 28, 10, tones.gold[1]) +
    ["M46 201C10 225 14 265 44 283L52 269C36 259 36 237 60 215z", "M104 201C140 225 136 265 106 283L98 269C114 259 114 237 90 215z"].map((arm) => path(arm, "#dfe6f5", stroke(ink, 5))).join(""),
);

/** Background for a machine's owner, in the dialog that asks how often to grab. */
const booth = (tone: Tone): Picture => {
  const shine = [20, 130, 240, 350, 460].map((x) => path(`M260 214L${x} 8H${x + 44}z`, "#ffffff", 'opacity=".12"')).join("");
  return picture(520, 220, rect(2, 2, 516, 216, 22, gradient(tones[tone][1], tones[tone][2]), stroke(ink, 4)) + shine);
};
const star = (name: string): Picture => picture(64, 64, drawEmoji(name, 4, 4, 56, 3));

export default {
  "toyMaker/bg/": { wanjun_img_putong02: booth("blue"), wanjun_img_gaoji02: booth("purple") },
  "toyMaker/new_ui/": {
    room, back, front, claw,
    wanjun_img_putong01: ribbon("blue"), wanjun_img_putong03: star("star"),
    wanjun_img_gaoji01: ribbon("yellow"), wanjun_img_gaoji03: star("glowing-star"),
    ...Object.fromEntries((["green", "blue", "purple", "orange", "red"] as const).map((tone, i) => [`qiu_0${i + 1}`, capsule(tone)])),
  },
} satisfies Pictures;
