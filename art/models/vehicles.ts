// Vehicles: one layer behind the rider and one before him. Their root is where his feet stand; he fits in at 0.6 of his size.
import type { Picture } from "../../tools/art/atlas";
import type { Model, Motion, Part } from "../../tools/art/skeleton";
import { heroes } from "../figures";
import { circle, drawEmoji, ink, move, path, picture, rect, stroke } from "../kit";
import { still } from "../rig";

const edge = stroke(ink, 5);
/** A drawing around the root; its box goes from the left and the top to the right and the bottom. */
const around = (left: number, top: number, right: number, bottom: number, body: string): Pick<Part, "shows" | "joint"> => ({ shows: picture(right - left, bottom - top, move(-left, -top, body)), joint: [-left, -top] });
const wheel = (size: number, hub: string): Picture => {
  const middle = size + 4;
  return picture(2 * middle, 2 * middle, circle(middle, middle, size, "#4a4f6c", edge) + circle(middle, middle, size * 0.55, hub, edge) + path(`M${middle} ${middle - size * 0.4}V${middle + size * 0.4}M${middle - size * 0.4} ${middle}H${middle + size * 0.4}`, "none", stroke(ink, 4)));
};
const shadow: Part = { on: "ground", at: [0, -66], shows: picture(270, 34, '<ellipse cx="135" cy="17" rx="132" ry="16" fill="#1f1b3d" opacity=".26"/>') };
const flame = picture(84, 56, path("M80 8C44 0 10 10 4 28C10 46 44 56 80 48z", "#ff7a2e", edge) + path("M80 18C56 14 36 20 32 28C36 36 56 42 80 38z", "#ffe27a"));

const rolls: Motion = { seconds: 0.9, move: { frame: [[0, 0], [0, 4], [0, 0], [0, 3], [0, 0]] }, turn: { wheel_a: [0, -120, -240, -360], wheel_b: [0, -120, -240, -360] } };
const floats: Motion = { seconds: 2, move: { frame: [[0, 0], [0, 8], [0, 0]] }, turn: { frame: [0, 1, 0] }, size: { flame: [[1, 1], [1.25, 0.9], [0.9, 1.05], [1.2, 0.9], [1, 1]] }, fade: { lamp: [0.3, 1, 0.3] } };
const trots: Motion = { seconds: 0.8, move: { frame: [[0, 0], [0, 6], [0, 0], [0, 6], [0, 0]] }, turn: { leg_a: [26, -26, 26], leg_b: [-26, 26, -26], tail: [0, 30, 0, 30, 0] } };

const lower = (x: number, y: number): Part => ({ at: [x, y] });
const dachshund = heroes[1006]!;

/** Front and back of each, and how it moves. `frame` carries the parts that bob together. */
const vehicles: [front: Record<string, Part>, back: Record<string, Part>, motion: Motion][] = [
  [
    {
      frame: { on: "ground" },
      body: { on: "frame", ...around(-126, -46, 140, 60, path("M-116 44Q-124 -8 -84 -16L-60 -40Q-10 -20 30 -32Q112 -24 130 22Q132 44 116 48z", "#fb5a5f", edge) + path("M-106 28Q0 44 126 26", "none", stroke("#ffffff", 9)) + path("M-54 -28Q-8 -10 34 -22", "none", `${stroke("#ffb0a8", 7)}`) + circle(114, 12, 13, "#fff3b0", edge) + drawEmoji("paw-prints", -36, -18, 46, 0)) },
      wheel_a: { on: "ground", at: [-74, -42], shows: wheel(28, "#ffd24d") },
      wheel_b: { on: "ground", at: [80, -42], shows: wheel(28, "#ffd24d") },
    },
    { yinying: shadow, frame: { on: "ground" }, seat: { on: "frame", ...around(-140, -116, 60, 20, path("M-128 -74H-84L-76 -60H-120zM-104 -60L-92 -10", "#ffd24d", edge) + path("M-74 10L-84 -86Q-70 -106 -44 -100Q-24 -96 -26 -70L-20 10z", "#7a2440", edge)) } },
    rolls,
  ],
  [
    { frame: { on: "ground" }, cloud: { on: "frame", ...around(-140, -50, 146, 66, [[-96, 20, 34], [-46, 26, 32], [94, 18, 36], [42, 26, 34], [0, 16, 40], [-66, -2, 30], [70, -4, 30]].map(([x, y, r]) => circle(x!, y!, r!, "#ffffff", edge)).join("") + path("M-104 24Q-66 -24 -30 4Q0 -6 34 4Q70 -26 104 22Q60 56 0 50T-104 24z", "#ffffff", stroke("#ffffff", 16)) + path("M14 18Q20 10 26 18M58 18Q64 10 70 18M36 28Q42 36 48 28", "none", stroke(ink, 5)) + circle(6, 30, 7, "#ffb0c0") + circle(78, 30, 7, "#ffb0c0")) } },
    { yinying: shadow, frame: { on: "ground" }, puff: { on: "frame", ...around(-130, -70, 130, 30, [[-84, -14, 36], [-34, -30, 34], [26, -30, 34], [80, -16, 36]].map(([x, y, r]) => circle(x!, y!, r!, "#d5ecfb", edge)).join("")) } },
    floats,
  ],
  [
    {
      ground: lower(28, -8),
      frame: { on: "ground" },
      flame: { on: "frame", at: [-128, -18], shows: flame, joint: [80, 28] },
      hull: { on: "frame", ...around(-150, -40, 176, 76, path("M-132 -16Q-60 -34 -46 -24Q0 -6 46 -26Q130 -24 166 18Q130 60 20 58H-100Q-130 56 -132 -16z", "#f4f6ff", edge) + path("M106 -8Q146 0 166 18Q146 42 110 52Q96 22 106 -8z", "#fb5a5f", edge) + path("M-132 50L-146 70H-70L-50 54z", "#3ba2fb", edge) + circle(44, 20, 17, "#8fdcff", edge) + circle(-16, 22, 17, "#8fdcff", edge)) },
    },
    { ground: lower(28, -8), yinying: { ...shadow, at: [0, -70] }, frame: { on: "ground" }, fin: { on: "frame", ...around(-156, -104, 60, 20, path("M-120 0L-146 -76Q-140 -94 -110 -86L-54 0z", "#3ba2fb", edge) + path("M-60 10Q-56 -46 -10 -46T44 10z", "#6a6f9c", edge)) } },
    floats,
  ],
  [
    {
      frame: { on: "ground" },
      tub: { on: "frame", ...around(-142, -56, 156, 62, path("M-126 -22H126Q134 50 84 54H-84Q-134 50 -126 -22z", "#8fdcff", edge) + rect(-138, -36, 276, 20, 10, "#ffffff", edge) + path("M-104 4Q-100 34 -80 38", "none", stroke("#ffffff", 8)) + [[-60, -40, 15], [-36, -44, 11], [48, -42, 14], [-86, -42, 12]].map(([x, y, r]) => circle(x!, y!, r! * 0.8, "#ffffff", stroke(ink, 3))).join("")) },
      wheel_a: { on: "ground", at: [-70, -56], shows: wheel(16, "#ffd24d") },
      wheel_b: { on: "ground", at: [70, -56], shows: wheel(16, "#ffd24d") },
    },
    { yinying: shadow, frame: { on: "ground" }, tap: { on: "frame", ...around(-140, -110, 140, 0, path("M98 -16V-78Q98 -96 78 -96H70V-82", "none", stroke(ink, 20)) + path("M98 -16V-78Q98 -96 78 -96H70V-82", "none", stroke("#ffd24d", 10)) + rect(-120, -34, 240, 30, 14, "#5fb4e0", edge) + drawEmoji("duck", -122, -94, 60, 3)) } },
    rolls,
  ],
  [
    {
      ground: lower(-7, 25),
      frame: { on: "ground" },
      leg_a: { on: "frame", at: [-70, -46], ...around(-18, -10, 20, 46, path("M-12 -6H12V30Q18 40 8 40H-10Q-16 40 -12 30z", dachshund.coat, edge)) },
      leg_b: { on: "frame", at: [66, -46], ...around(-18, -10, 20, 46, path("M-12 -6H12V30Q18 40 8 40H-10Q-16 40 -12 30z", dachshund.coat, edge)) },
      body: { on: "frame", ...around(-128, -20, 130, 66, path("M-112 24Q-116 -6 -80 -8H80Q116 -6 114 28T76 58H-76Q-110 56 -112 24z", dachshund.coat, edge) + path("M-70 46Q0 56 70 46", "none", stroke("#fff3dd", 9)) + path("M-40 -8H44L36 30Q0 42 -32 30z", "#fb5a5f", edge) + path("M-32 22Q2 34 36 22", "none", stroke("#ffd24d", 6))) },
      head: { on: "frame", at: [112, -14], shows: picture(160, 160, `<g transform="translate(80 206) scale(.72)">${still({ ...dachshund, hat: undefined, build: undefined }, "head", "eyes")}</g>`), joint: [80, 126] },
    },
    {
      ground: lower(-7, 25),
      yinying: { ...shadow, at: [0, -88] },
      frame: { on: "ground" },
      tail: { on: "frame", at: [-104, -6], ...around(-56, -66, 14, 12, path("M0 0Q-34 -10 -40 -50", "none", stroke(ink, 24)) + path("M0 0Q-34 -10 -40 -50", "none", stroke(dachshund.coat, 14))) },
      leg_a: { on: "frame", at: [-46, -46], ...around(-18, -10, 20, 40, path("M-12 -6H12V26Q18 34 8 34H-10Q-16 34 -12 26z", dachshund.dark, edge)) },
      leg_b: { on: "frame", at: [88, -46], ...around(-18, -10, 20, 40, path("M-12 -6H12V26Q18 34 8 34H-10Q-16 34 -12 26z", dachshund.dark, edge)) },
    },
    trots,
  ],
  [
    {
      frame: { on: "ground" },
      saucer: { on: "frame", ...around(-150, -30, 150, 62, path("M-140 12Q-90 -22 0 -20T140 12Q90 54 0 54T-140 12z", "#a765f5", edge) + path("M-116 6Q-60 -12 0 -10T116 6", "none", stroke("#d9a8ff", 8)) + [-92, -48, 0, 48, 92].map((x) => circle(x, 26 - Math.abs(x) * 0.12, 11, "#ffe27a", edge)).join("")) },
      lamp: { on: "frame", ...around(-120, -4, 120, 50, [-92, -48, 0, 48, 92].map((x) => circle(x, 26 - Math.abs(x) * 0.12, 17, "#fff6c8", 'opacity=".7"')).join("")) },
      dome: { on: "frame", ...around(-92, -176, 92, 6, path("M-82 -8C-92 -120 -50 -166 0 -166S92 -120 82 -8Q0 8 -82 -8z", "#bfe8ff", `fill-opacity=".22" ${edge}`) + path("M-58 -70Q-54 -126 -18 -144", "none", `${stroke("#fff", 10)} opacity=".8"`)) },
    },
    { yinying: shadow, frame: { on: "ground" }, deck: { on: "frame", ...around(-100, -40, 100, 20, path("M-88 -6Q0 -44 88 -6Q0 20 -88 -6z", "#5a2f9e", edge)) } },
    floats,
  ],
];

/** An animation bears the name of its model. */
const layer = (name: string, parts: Record<string, Part>, motion: Motion): Model => ({ parts: { ground: {}, ...parts }, motions: { [name]: motion } });

export default Object.fromEntries(
  vehicles.flatMap(([front, back, motion], i) =>
    [[`vehicle_${i + 1}`, front] as const, [`vehicle_${i + 1}_back`, back] as const].map(([name, parts]) => [`model/${name}/${name}`, layer(name, parts, motion)]),
  ),
) satisfies Record<string, Model>;
