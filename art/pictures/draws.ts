// The pages of draws: what players see before the prize comes out.
import { RING } from "@/rules/activity/treasureHunt";
import type { Picture } from "../../tools/art/atlas";
import { circle, down, draw, ink, line, path, picture, type Pictures, rect, type Tone, tones } from "../kit";
import { ellipse } from "../scenes";

type Place = readonly [emoji: string, x: number, y: number, size: number, opacity?: number];

const things = (...all: Place[]): string =>
  all.map(([emoji, x, y, size, opacity = 1]) => draw(emoji, x - size / 2, y - size / 2, size, 2, `opacity="${opacity}"`)).join("");
/** Behind a whole page. */
const ground = (top: string, bottom: string, ...more: string[]): Pictures[string] => picture(720, 1000, rect(0, 0, 720, 1000, 0, down(top, bottom)) + more.join(""));

/** An old map whose dashed way leads from find to find. */
function map(): Pictures[string] {
  const places = RING.map(([x, y]) => [355 + x, 374 - y] as const);
  const edge = "M34 30Q60 14 110 26T260 20T430 26T600 18T678 38Q694 120 684 220T690 420T682 600Q670 646 600 640T420 646T240 640T90 644Q30 646 26 590T18 400T28 200T34 30z";
  const way = `M${places.map(([x, y]) => `${x} ${y}`).join("L")}z`;
  return picture(
    710, 660,
    path(edge, ink, line(ink, 12)) + path(edge, down("#ffe9b8", "#e8bd74")) +
      path("M60 470Q150 430 240 480T330 600Q200 640 80 620z", "#c9985a", 'opacity=".35"') + path("M470 60Q600 50 650 130T620 260Q520 250 480 180z", "#c9985a", 'opacity=".35"') +
      things(["palm-tree", 250, 470, 70, 0.55], ["mountain", 480, 470, 76, 0.5], ["sailboat", 190, 250, 64, 0.5], ["compass", 530, 250, 70, 0.5]) +
      path(way, "none", `${line("#b0452f", 8)} stroke-dasharray="4 22"`) +
      places.map(([x, y]) => circle(x, y + 4, 58, "#8a5a3c", 'opacity=".3"') + circle(x, y, 54, "#fff3d0")).join("") +
      ellipse(355, 400, 120, 40, "#8a5a3c", 'opacity=".35"') + circle(355, 327, 104, "#f2c25c") + circle(355, 327, 94, "#fff0b0"),
  );
}

/** A cabinet with three shelves, a slot for the wish beside them and a tray below. */
function machine(): Pictures[string] {
  const shelf = (y: number): string => rect(40, y, 432, 14, 6, "#8a5ad0") + rect(40, y, 432, 6, 3, "#d9a8ff");
  return picture(
    700, 560,
    rect(10, 14, 680, 540, 46, ink) + rect(15, 19, 670, 526, 42, down("#b98cff", "#6a34bd")) + rect(30, 34, 452, 392, 30, ink) + rect(35, 39, 442, 382, 26, down("#4a3a9a", "#2f2768")) +
      [150, 276, 402].map(shelf).join("") + path("M60 60L140 60L60 240z", "#fff", 'opacity=".08"') +
      rect(46, 446, 420, 98, 22, ink) + rect(51, 451, 410, 88, 18, down("#2f2768", "#1b1740")) +
      rect(496, 34, 180, 512, 30, ink, 'opacity=".28"') + [0, 1, 2, 3, 4, 5].map((i) => circle(60 + i * 116, 27, 5, i % 2 ? "#fff6b8" : "#ff9ad0")).join(""),
  );
}
const gift = (tone: Tone, bow: Tone): Pictures[string] => {
  const [light, middle, dark] = tones[tone];
  const ribbon = tones[bow][1];
  return picture(
    100, 100,
    rect(12, 38, 76, 56, 10, down(middle, dark), line(ink, 5)) + rect(6, 24, 88, 24, 8, down(light, middle), line(ink, 5)) + rect(42, 26, 16, 66, 0, ribbon) +
      path("M50 24Q24 -2 22 16Q24 28 50 24Q76 28 78 16Q76 -2 50 24z", ribbon, line(ink, 4)) + path("M16 32H36", "none", `${line("#fff", 5)} opacity=".6"`),
  );
};
const question = (body: string): string => body + path("M38 62Q38 50 50 50Q62 50 62 60Q62 68 50 70V76M50 84V85", "none", line("#fff", 6));
const boxes = ([["blue", "yellow"], ["pink", "white"], ["green", "red"], ["orange", "blue"]] as const).map(([tone, bow]) => gift(tone, bow));

export default {
  "activity/new_ui/414/": {
    ground: ground("#6a4fd0", "#2f2768", things(["bat", 660, 240, 70, 0.6], ["bat", 70, 260, 54, 0.5])),
    machine: machine(),
    ...Object.fromEntries(boxes.map((box, i) => [`box${i}`, picture(100, 100, question((box as Picture).body))])),
    door: picture(400, 84, rect(1, 1, 398, 82, 16, ink) + rect(5, 5, 390, 74, 12, down("#ffd98a", "#f2a53a")) + path("M20 26H380M20 48H380", "none", `${line("#a9781b", 4)} opacity=".5"`) + draw("paw-prints", 176, 18, 48, 0, 'opacity=".5"')),
    wish: picture(170, 170, circle(85, 85, 83, ink) + circle(85, 85, 78, down("#fff6b8", "#f5a623")) + circle(85, 85, 66, down("#5a3fb8", "#2f2768"))),
    add: picture(110, 110, circle(55, 55, 50, "#fff", 'opacity=".16"') + path("M55 26V84M26 55H84", "none", line("#fff", 14))),
    chosen: picture(132, 132, rect(4, 4, 124, 124, 26, "none", `stroke="#ffe27a" stroke-width="8"`)),
  },
  "activity/new_ui/367/": {
    ground: ground("#7fe3f5", "#2f8fdc", things(["palm-tree", 60, 230, 110], ["umbrella-on-ground", 670, 220, 96])),
    map: map(),
  },
} satisfies Pictures;
