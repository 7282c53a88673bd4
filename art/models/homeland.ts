// What visitors leave behind in a homeland, and the pets who work there.
import type { Picture } from "../../tools/art/atlas";
import type { Model, Part } from "../../tools/art/skeleton";
import { type Figure, heroes } from "../figures";
import { effect } from "./bursts";
import { circle, drawEmoji, ink, path, picture, star, stroke } from "../kit";
import { figure } from "../rig";

const fly = picture(22, 16, path("M10 6Q4 -2 2 4T10 8M12 6Q18 -2 20 4T12 8", "#fff", stroke(ink, 1.5)) + circle(11, 9, 4, ink));

/** Pops up, lasts while flies circle, and is swept away in a cloud of sparks. */
function mess(shows: Picture, [appears, lasts, goes]: [string, string, string], flies: [x: number, y: number][]): Model {
  const flight = flies.map((at, i): [string, Part] => [`fly${i}`, { shows: fly, at, hidden: true }]);
  const sparks = [[-50, 20], [10, 46], [52, 8], [-8, -24]].map((at, i): [string, Part] => [`spark${i}`, { shows: star("yellow", 34), at: at as [number, number], hidden: true }]);
  const all = (parts: [string, Part][]) => parts.map(([name]) => name);
  return {
    parts: { mess: { shows }, ...Object.fromEntries([...flight, ...sparks]) },
    motions: {
      [appears]: { seconds: 0.7, size: { mess: [[0, 0], [1.3, 1.3], [0.9, 0.9], [1.06, 1.06], [1, 1]] }, turn: { mess: [-14, 8, -4, 0, 0] } },
      [lasts]: {
        seconds: 2.4,
        size: { mess: [[1, 1], [1.03, 0.98], [1, 1]] },
        move: Object.fromEntries(all(flight).map((name, i) => [name, [[0, 0], [26, 14], [8, 30], [-24, 12], [0, 0]].map(([x, y]) => [x! * (i % 2 ? -1 : 1), y!] as [number, number])])),
        show: Object.fromEntries(all(flight).map((name) => [name, [[0, name]]])),
      },
      [goes]: {
        seconds: 2,
        size: { mess: [[1, 1], [1.12, 0.9], [0.7, 0.7], [0, 0], [0, 0]], ...Object.fromEntries(all(sparks).map((name) => [name, [[0, 0], [0.6, 0.6], [1.2, 1.2], [0.8, 0.8], [0, 0]]])) },
        turn: { mess: [0, 20, -30, 40, 40] },
        show: Object.fromEntries(all(sparks).map((name) => [name, [[0, name]]])),
      },
    },
  };
}

const fluff = (x: number, y: number, r: number): string => circle(x, y, r + 3, ink) + circle(x, y, r, "#fff8ea");
const torn = picture(
  170, 110,
  path("M20 26L58 84M44 18L84 82M70 14L108 78", "none", stroke(ink, 11)) + path("M20 26L58 84M44 18L84 82M70 14L108 78", "none", stroke("#5b2f2a", 5)) +
    [[112, 72, 18], [136, 86, 14], [94, 92, 13], [126, 56, 11]].map(([x, y, r]) => fluff(x!, y!, r!)).join(""),
);
const splash = (colour: string, x: number, y: number, size: number): string =>
  path(`M${x} ${y - size}q${size * 0.5} ${size * 0.4} ${size * 1.1} ${size * 0.2}q${-size * 0.4} ${size * 0.7} ${size * 0.2} ${size * 1.2}q${-size * 0.9} ${-size * 0.1} ${-size * 1.2} ${size * 0.9}q${-size * 0.2} ${-size * 0.9} ${-size * 1.2} ${-size * 0.8}q${size * 0.5} ${-size * 0.6} ${size * 0.1} ${-size * 1.1}q${size * 0.6} ${size * 0.1} ${size} ${-size * 0.4}z`, colour, stroke(ink, 4));
const painted = picture(190, 150, splash("#ff6fae", 64, 56, 40) + splash("#5fd0ff", 130, 76, 34) + splash("#ffd65c", 84, 108, 24) + path("M60 96V132M132 110V142", "none", stroke("#ff6fae", 7)));
const muddy = picture(
  230, 120,
  path("M30 70Q10 40 60 36T130 24T196 50T206 92T130 104T56 98T30 70z", "#7a5030", stroke("#5b3a21", 6)) + path("M64 56Q90 44 120 52", "none", stroke("#a8754a", 8)) +
    drawEmoji("paw-prints", 122, 50, 44, 0) + drawEmoji("paw-prints", 56, 56, 36, 0),
);
const spilt = picture(170, 140, `<g transform="rotate(72 84 74)">${drawEmoji("wastebasket", 34, 24, 96)}</g>` + drawEmoji("banana", 108, 84, 40) + drawEmoji("fish", 6, 90, 40) + drawEmoji("cheese-wedge", 74, 104, 30));

/** Swings a tool without haste. */
function worker(look: Figure): Model {
  const { parts, motions } = figure(look);
  const { "gongji attack gongji3": blow, "daiji idle": rest } = motions;
  const cheers = Object.entries(motions).find(([names]) => names.includes("shengli"))!;
  return { parts, motions: { work: { ...blow!, seconds: 1.8, show: undefined, events: undefined }, daiji: rest!, shengli: cheers[1] } };
}

const folder = "friend/new_ui/home/";
const work = "friendPet/new_ui/interactImg/";
const workers = [
  { ...heroes[1002]!, weapon: "broom", cape: undefined, hat: "cap" }, { ...heroes[1008]!, weapon: "wrench" }, { ...heroes[1004]!, weapon: "hammer", shield: undefined },
  { ...heroes[1010]!, weapon: "cleaver", hat: undefined }, { ...heroes[1006]!, weapon: "book" },
] as const;

export default {
  [`${folder}ui_cj/ui_cj`]: mess(torn, ["ui_cj", "ui_cj3", "ui_cj5_xf"], [[-40, 40]]),
  [`${folder}ui_cj2/ui_cj2`]: mess(painted, ["ui_cj2", "ui_cj4", "ui_cj5_xf2"], []),
  [`${folder}ui_jiayuan/ui_jiayuan`]: mess(muddy, ["ui_jiayuan", "ui_jiayuan2", "ui_jiayuan3_ql"], [[50, 50]]),
  [`${folder}ui_ljt/ui_ljt`]: mess(spilt, ["ui_ljt", "ui_ljt2", "ui_ljt_qj"], [[-20, 60], [40, 54]]),
  [`${folder}ui_jiayuan_xq/ui_jiayuan_xq`]: {
    parts: Object.fromEntries([[-46, 30], [44, 44], [50, -26], [-40, -30]].map((at, i) => [`spark${i}`, { shows: star("yellow", 26), at: at as [number, number] }])),
    motions: { "ui_jiayuan_xq ui_shousi_xingxing ui_shousi_hanqi": { seconds: 1.6, size: { spark0: [[0, 0], [1, 1], [0, 0], [0, 0]], spark1: [[0, 0], [0, 0], [1, 1], [0, 0]], spark2: [[1, 1], [0, 0], [0, 0], [1, 1]], spark3: [[0, 0], [0.6, 0.6], [1, 1], [0, 0]] } } },
  },
  "friendPet/new_ui/success/success": effect("yellow", { success: "glow" }),
  ...Object.fromEntries(workers.map((look, i) => [`${work}QJ_0${i + 1}/QJ_0${i + 1}`, worker(look)])),
} satisfies Record<string, Model>;
