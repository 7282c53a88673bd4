// Screens of the tower, the fortress, the trial bosses, the crystals and the maze.
import type { Picture } from "../../tools/art/atlas";
import {
  box, circle, drawEmoji, gradient, icon, ink, layers, medal, move, path, picture, type Pictures, plate, rect, roundButton, star, stroke,
  tab, type Tone, tones,
} from "../kit";
import { bush, cloud, ellipse, flower, type Shades, tree } from "../scenes";

const edge = stroke(ink, 5);
const leaf: Shades = ["#3f9a4c", "#5fbf58", "#9fe27a"];

/** A slab of stone that floats; its top is at the place. */
const slab = (x: number, y: number, wide: number, top = "#cfd3ee"): string =>
  path(`M${x - wide} ${y}Q${x - wide * 0.8} ${y + 44} ${x} ${y + 50}T${x + wide} ${y}z`, gradient("#8f94c4", "#5a5f9c"), edge) + `<ellipse cx="${x}" cy="${y}" rx="${wide}" ry="${wide * 0.2 + 6}" fill="${top}" stroke="${ink}" stroke-width="5"/>` + ellipse(x - wide * 0.2, y - 3, wide * 0.5, wide * 0.08, "#fff", 'opacity=".45"');
/** Steps from one landing to the next, which lies above on the other side; the guardian waits half-way. */
const steps = (grass: string): string =>
  slab(40, 290, 34) + slab(110, 240, 36) + slab(180, 190, 38) + slab(275, 132, 74, grass) + slab(352, 88, 36) + slab(420, 54, 92, grass) + bush([486, 54, 0.28], leaf) + flower([352, 56, 0.5], "#ffffff");
const mirrored = (width: number, body: string) => `<g transform="translate(${width}) scale(-1 1)">${body}</g>`;

/** Five stages of a fortress, each higher than the one before. */
const keep = (floor: number): Picture => {
  const colour = ["#c9a27a", "#b5b9d8", "#cfc8ea", "#8f94c4", "#6f5cc0"][floor]!;
  const roof = ["#e0975a", "#5aa879", "#4d93d6", "#e8625a", "#ffc93c"][floor]!;
  const tower = (x: number, high: number, wide: number) =>
    rect(x - wide / 2, 108 - high, wide, high, 3, colour, edge) + path(`M${x - wide * 0.66} ${110 - high}L${x} ${110 - high - wide}L${x + wide * 0.66} ${110 - high}z`, roof, edge) + path(`M${x - 5} ${128 - high}v12h10v-12a5 5 0 0 0 -10 0z`, "#3f3568");
  const wings = floor ? tower(34, 32 + floor * 4, 26) + tower(94, 32 + floor * 4, 26) : "";
  return picture(128, 128, ellipse(64, 112, 60, 12, "#1f1b3d", 'opacity=".3"') + wings + tower(64, 42 + floor * 5, 42) + path("M54 110V94a10 10 0 0 1 20 0V110z", "#7a4f35", stroke(ink, 4)));
};

/** A piece of the ring on which the crystals lie; corners are seen from its middle, y up. */
const segment = (tone: Tone, corners: [number, number][]): Picture => {
  const [light, middle, dark] = tones[tone];
  const [wide, high] = [0, 1].map((axis) => Math.max(...corners.map((corner) => Math.abs(corner[axis as 0 | 1]))) + 12) as [number, number];
  const shape = `M${corners.map(([x, y]) => `${x + wide} ${high - y}`).join("L")}z`;
  const inner = `<g transform="translate(${wide} ${high}) scale(.8) translate(${-wide} ${-high})">${path(shape, "none", `${stroke(light, 7)} opacity=".7"`)}</g>`;
  return picture(wide * 2, high * 2, move(0, 6, path(shape, dark, stroke(ink, 16))) + path(shape, gradient(middle, dark), stroke(ink, 14)) + path(shape, gradient(light, middle), stroke(middle, 5)) + inner);
};
const crystals: Tone[] = ["green", "blue", "purple", "orange", "red"];
const ring: [number, number][][] = [
  [[78, 115], [-102, 78], [-110, -22], [-67, -115], [111, 32], [111, 45]],
  [[43, 138], [-132, 4], [-132, -24], [-49, -94], [60, -138], [131, 75], [130, 90]],
  [[-54, 122], [-125, -86], [0, -124], [125, -86], [54, 122]],
  [[-46, 138], [-130, 90], [-130, 70], [-56, -140], [130, -18], [130, 4]],
  [[-77, 115], [-110, 45], [-110, 26], [65, -116], [109, -17], [104, 77]],
];
const shard = (tone: Tone): Picture => {
  const [light, middle] = tones[tone];
  return picture(48, 56, path("M24 4L42 18V42L24 52L6 42V18z", middle, stroke(ink, 4)) + path("M24 6L8 19V41L24 50z", light) + path("M24 6L40 19L24 26L8 19z", "#fff", 'opacity=".65"'));
};

const cell = (top: string, bottom: string, rim: string): Picture => picture(128, 128, rect(2, 2, 124, 124, 24, ink) + rect(6, 12, 116, 110, 20, bottom) + rect(6, 6, 116, 106, 20, gradient(top, bottom)) + rect(14, 14, 100, 90, 14, "none", `stroke="${rim}" stroke-width="4" opacity=".5"`));

const door = path("M16 120V46Q16 8 64 8T112 46V120z", "#8b8fb0", stroke(ink, 6)) + path("M28 120V50Q28 22 64 22T100 50V120z", gradient("#b67c47", "#7a4a2b"), stroke(ink, 5)) + path("M46 28V120M64 22V120M82 28V120", "none", stroke("#5b3a2a", 4)) + circle(88, 78, 7, "#ffd24d", stroke(ink, 4));

export default {
  "endlessTower/ui/": {
    slds_img_qiao3: picture(540, 350, steps("#8fdc8a")),
    slds_img_qiao2: picture(540, 350, mirrored(540, steps("#9fe0c8"))),
    slds_img_qiao1: picture(
      720,
      1260,
      move(0, 100, path("M0 470Q180 420 360 450T720 440V1160H0z", gradient("#8fdc8a", "#4ba35c")) + tree([640, 600, 0.9], leaf) + bush([60, 640, 0.8], leaf) + bush([560, 760, 1.1], leaf) + flower([160, 700, 1], "#ffffff") + flower([420, 680, 0.9], "#ff9ac0") + path("M40 470Q90 430 180 440Q240 420 270 470Q250 520 170 520Q70 530 40 470z", "#f0dcaa")) +
        move(194, 268, steps("#8fdc8a")) + cloud(20, 370, 0.9, 0.8),
    ),
    trail: picture(540, 300, path("M125 280L195 230L265 180L360 122L437 78L495 44", "none", `${stroke("#fff6b8", 12)} stroke-dasharray="1 26"`)),
    halo: picture(150, 60, ellipse(75, 30, 70, 26, "#fff6b8", 'opacity=".35"') + ellipse(75, 30, 48, 17, "#ffffff", 'opacity=".5"')),
    daily: icon("wrapped-gift", 110),
  },
  "endlessTower/scene/": { sky: picture(720, 1800, rect(0, 0, 720, 1800, 0, gradient("#5a63c8", "#f7b7d2")) + Array.from({ length: 14 }, (_, i) => cloud((i * 283) % 640 - 60, 90 + i * 122, 0.7 + (i % 3) * 0.3, 0.25 + (i % 2) * 0.15)).join("")) },
  "daily_fortress/new_ui/auto/": Object.fromEntries([0, 1, 2, 3, 4].map((floor) => [`mengjing_img_gk${floor + 1}`, keep(floor)])),
  "daily_fortress/new_ui/": {
    add: roundButton("green", path("M28 15V39M16 27H40", "none", 'stroke="#fff" stroke-width="8" stroke-linecap="round"'), 56),
    chosen: picture(218, 132, rect(5, 5, 208, 122, 22, "none", stroke("#ffd65c", 8)), 40),
    recommend: icon("thumbs-up", 64),
  },
  "trial_boss/new_ui/ui/": { box: icon("wrapped-gift"), yewaiboss_btn_lan: tab("blue"), yewaiboss_btn_hong: tab("red") },
  "crystal_tower/new_ui/ui_atlas/": {
    ...Object.fromEntries(crystals.map((tone, i) => [`baoxiang_btn_zp${i + 1}`, segment(tone, ring[i]!)])),
    ...Object.fromEntries(crystals.map((tone, i) => [`baoxiang_icon_bx${i + 1}`, shard(tone)])),
    pedestal: picture(260, 130, path("M24 40L50 116Q130 136 210 116L236 40z", gradient("#8f94c4", "#4a4f93"), edge) + `<ellipse cx="130" cy="40" rx="108" ry="30" fill="#cfd3ee" stroke="${ink}" stroke-width="5"/><ellipse cx="130" cy="38" rx="78" ry="19" fill="#7fd4ff" opacity=".7"/>`),
  },
  "canyon/new_ui/": {
    card: box(200, 30, "gold", "#7c84de", "#41468f"),
    level_on: star("gold", 48),
    level_off: star("night", 48),
    chest: icon("package"),
    flag: medal("triangular-flag", "orange"),
    blessing: medal("sparkles", "purple"),
  },
  // The squares of the maze: closed, open, and what one finds there.
  "MineClearance/new_ui/auto/": { cjrw_img_gou: icon("check-mark-button", 72), symg_img_xyc2: layers(128, 128, path("M22 116V48Q22 12 64 12T106 48V116z", "#5a2f9e", stroke(ink, 7)), path("M36 116V52Q36 28 64 28T92 52V116z", gradient("#ff9ae0", "#7a4fd0")), drawEmoji("down-arrow", 42, 52, 44, 2)) },
  "MineClearance/new_ui/": {
    cell: cell("#7d86c8", "#4f5596", "#b3baff"),
    cell_open: cell("#3c3f74", "#2f3162", "#5a5f9c"),
    cell_next: cell("#b5c0ff", "#6f7ad0", "#ffffff"),
    door: picture(128, 128, door),
    gate: picture(420, 420, `<g transform="scale(3.3)">${ellipse(64, 120, 62, 7, "#1f1b3d", 'opacity=".4"')}${door}</g>`),
    fog: picture(160, 160, [[44, 50, 40], [112, 44, 42], [34, 106, 32], [82, 92, 52], [128, 112, 32], [76, 132, 26]].map(([x, y, r], i) => circle(x!, y!, r!, ["#7b84cb", "#8a93d8"][i % 2]!)).join("") + [[56, 40, 20], [104, 76, 26], [48, 100, 16]].map(([x, y, r]) => ellipse(x!, y!, r! * 1.3, r! * 0.7, "#fff", 'opacity=".2"')).join("")),
    paw: icon("paw-prints"),
    blast: icon("collision"),
    warning: plate(72, 48, 20, "#8d95e0", "#7178c8", ink),
    headstone: icon("headstone"),
  },
  "shuzhi/maze/": { chest: icon("package"), heal: icon("mending-heart"), food: icon("meat-on-bone"), altar: icon("candle"), trap: icon("bomb"), shop: icon("shopping-bags"), key: icon("old-key"), gold: icon("money-bag"), rest: icon("camping"), enemy: icon("crossed-swords"), boss: icon("ogre") },
} satisfies Pictures;
