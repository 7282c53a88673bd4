// Waters to fish in: the fisher's pier lies to the left of their middle, his float to the right of it.
import type { Picture } from "../../tools/art/atlas";
import { fishes, fishIcon } from "../fishes";
import {
  box, circle, drawEmoji, gradient, icon, ink, layers, medal, path, picture, type Pictures, plate, rect, roundButton, stroke, type Tone,
  tones,
} from "../kit";
import { cloud, ellipse, hill, mist, mountain, pine, rock, type Shades, sky, sun, things, tree, tuft, woods } from "../scenes";

const leaf: Shades = ["#3f9a4c", "#5fbf58", "#9fe27a"];
const stone: Shades = ["#8b8fb0", "#a9aecb", "#ced3e8"];
const ice: Shades = ["#86c4e4", "#b9e3f5", "#ffffff"];
const fir: Shades = ["#1f5a56", "#2f7a6e", "#5fa893"];
const HORIZON = 620;

const water = (top: string, bottom: string, shine: string): string =>
  rect(0, HORIZON, 720, 1000, 0, gradient(top, bottom)) +
  Array.from({ length: 26 }, (_, i) => {
    const y = HORIZON + 14 + i * i * 1.3 + i * 6;
    const wide = 30 + i * 7;
    return path(`M${(i * 263) % 720 - wide / 2} ${y}q${wide / 2} ${-4 - i * 0.3} ${wide} 0M${(i * 263 + 390) % 720 - wide / 2} ${y + 9}q${wide / 2} ${-4 - i * 0.3} ${wide} 0`, "none", `${stroke(shine, 2 + i * 0.16)} opacity=".55"`);
  }).join("");

const pier = ([dark, middle, light]: Shades): string =>
  [40, 190, 318].map((x) => rect(x, 1000, 26, 170, 6, dark) + ellipse(x + 13, 1168, 34, 9, "#ffffff", 'opacity=".3"')).join("") +
  path("M-10 978H318L352 1034H-10z", middle) + path("M-10 1034H352V1056H-10z", dark) +
  path("M60 978L48 1034M136 978L132 1034M212 978L216 1034M284 978L298 1034", "none", stroke(dark, 4)) + path("M-10 982H318", "none", stroke(light, 5));

const reeds = (x: number, y: number, size: number): string =>
  `<g transform="translate(${x} ${y}) scale(${size})">${path("M0 0Q-6 -70 -16 -110M8 0Q10 -80 12 -140M18 0Q30 -60 40 -96", "none", stroke("#4f9a4c", 7))}${rect(5, -166, 14, 40, 7, "#8a5a3c")}${rect(-24, -136, 13, 34, 6, "#8a5a3c")}</g>`;
const pad = (x: number, y: number, size: number): string => `<g transform="translate(${x} ${y}) scale(${size})">${path("M0 0L42 -9A48 16 0 1 0 46 5z", "#5fbf58")}${path("M0 0L-34 3M0 0L-12 -10M0 0L-10 12", "none", stroke("#3f9a4c", 3))}</g>`;
const floe = (x: number, y: number, size: number): string => `<g transform="translate(${x} ${y}) scale(${size})">${path("M-70 0L-40 -22H50L74 -2L40 16H-46z", "#ffffff")}${path("M-70 0L-46 16H40L74 -2V12L40 30H-46L-70 14z", "#a9d6f2")}</g>`;

const scene = (behind: string[], sea: string, planks: Shades, before: string[]): Picture => picture(720, 1600, [...behind, sea, pier(planks), ...before].join(""));

const scenes: Picture[] = [
  scene(
    [sky("#6fc4f5", "#eefbd8"), sun(560, 250, "#fff3b0"), cloud(80, 230, 1.1), cloud(380, 330, 0.8, 0.8), woods(520, "#a9dca0"), hill(570, "M0 30C180 0 520 10 720 34", "#8fd47a", "#6cbf64"), tree([90, 640, 0.8], leaf), tree([640, 634, 0.9], leaf), tree([470, 626, 0.5], leaf)],
    water("#8fdcf0", "#2f8fc4", "#e4fbff"),
    ["#a06a42", "#c98d5b", "#e3b27c"],
    [reeds(640, 800, 0.8), rock([420, 720, 0.5], stone), rock([690, 1080, 1], stone), things(["bone", 470, 722, 40]), pad(420, 1100, 1.1), pad(600, 1180, 1.3), tuft([20, 990, 1], "#7fc860")],
  ),
  scene(
    [sky("#2a2f6e", "#c98ad0"), path("M560 190A80 80 0 1 1 470 300A62 62 0 0 0 560 190z", "#fff3c8"), ...[[90, 180], [200, 300], [330, 140], [650, 420], [60, 420], [280, 430], [420, 420]].map(([x, y], i) => circle(x!, y!, 2 + (i % 3), "#ffffff", 'opacity=".85"')), mountain([150, 650, 1.1], ["#4a4688", "#5f5aa0", "#a9a0d8"]), mountain([610, 650, 1.2], ["#4a4688", "#5f5aa0", "#a9a0d8"]), pine([70, 640, 0.7], fir), pine([660, 636, 0.8], fir), pine([590, 632, 0.5], fir)],
    water("#8f7fd0", "#2a3080", "#e0d4ff"),
    ["#5a4460", "#7d6078", "#a98aa0"],
    [path("M500 690A34 12 0 1 0 560 690A30 8 0 0 1 500 690z", "#fff3c8", 'opacity=".8"'), pad(420, 1090, 1), pad(620, 1010, 0.9), things(["lotus", 630, 1006, 60]), reeds(680, 860, 0.9), mist(660, 0.25, "#d8c8ff")],
  ),
  scene(
    [sky("#36b0ee", "#ffe9c8"), sun(180, 300, "#fff8d0", 58), cloud(420, 220, 1.2), cloud(60, 420, 0.8, 0.8), hill(586, "M0 34C60 0 200 4 260 34S520 40 720 20", "#f7e0a8", "#e0bc7c"), things(["palm-tree", 80, 626, 170], ["palm-tree", 180, 622, 110], ["sailboat", 560, 646, 90])],
    water("#6ff0e0", "#1a86b8", "#f4fffb"),
    ["#b5844f", "#e3b884", "#f7dcae"],
    [things(["coral", 660, 1110, 110], ["coral", 430, 1170, 80], ["spiral-shell", 30, 984, 50]), rock([700, 850, 0.7], ["#c98f6c", "#e8b48c", "#ffd8b0"])],
  ),
  scene(
    [sky("#14204a", "#4a8fa8"), ...["#5ff0b8", "#7fd0ff", "#c98aff"].map((colour, i) => path(`M-20 ${300 + i * 60}Q180 ${150 + i * 50} 380 ${290 + i * 40}T740 ${210 + i * 50}V${330 + i * 60}Q560 ${330 + i * 50} 380 ${410 + i * 40}T-20 ${430 + i * 60}z`, colour, 'opacity=".3"')), ...[[90, 140], [240, 100], [520, 130], [660, 200], [400, 180]].map(([x, y], i) => circle(x!, y!, 2 + (i % 3), "#ffffff")), mountain([130, 650, 1.2], ice), mountain([600, 650, 1.3], ice)],
    water("#5fb4d0", "#16386e", "#d8fff8"),
    ["#6f8fb0", "#a9c8e0", "#ffffff"],
    [floe(560, 740, 0.8), floe(420, 690, 0.5), floe(660, 1080, 1.4), floe(430, 1190, 1.2), things(["penguin", 570, 738, 60])],
  ),
];

/** A round sign with a view of the water. */
const card = ({ body }: Picture, i: number): Picture =>
  picture(200, 200, `<clipPath id="ground-${i}">${circle(100, 100, 84, "#000")}</clipPath>${circle(100, 100, 97, ink)}${circle(100, 100, 93, "#ffd24d")}${circle(100, 100, 86, ink)}<g clip-path="url(#ground-${i})"><g transform="translate(-74 -120) scale(.36)">${body.replace(/ opacity="([^"]+)"/g, ' fill-opacity="$1" stroke-opacity="$1"')}</g></g>`);

const jar = (colour: string, sign: string): Picture => layers(128, 128, path("M30 34H98L104 112Q104 120 96 120H32Q24 120 24 112z", colour, stroke(ink, 6)) + rect(24, 16, 80, 22, 8, "#c98d5b", stroke(ink, 6)) + path("M36 50L38 104", "none", `${stroke("#fff", 7)} opacity=".5"`) + drawEmoji(sign, 36, 48, 58, 3));
const sign = (name: string, tone: Tone) => layers(104, 104, [roundButton(tone, "", 104), 0, 0], drawEmoji(name, 22, 18, 62, 3));

export default {
  "shuzhi/fish/": {
    ...Object.fromEntries(Object.keys(fishes).map((code) => [code, fishIcon(Number(code), 128)])),
    bait_1: jar("#cfe8a8", "worm"),
    bait_2: jar("#ffd0b8", "bacon"),
    bait_3: jar("#a9e8ff", "shrimp"),
    bait_4: jar("#ffe9a0", "bone"),
    whetstone: picture(128, 128, `<g transform="rotate(-18 64 64)">${rect(16, 50, 96, 38, 10, "#a3a9c2", stroke(ink, 6))}${rect(22, 56, 84, 10, 5, "#d9dcea")}</g>${drawEmoji("sparkles", 70, 10, 46, 2)}`),
    power: icon("flexed-biceps"),
    rod: icon("fishing-pole"),
    hook: icon("hook"),
    line: picture(128, 128, circle(64, 64, 50, "#b67c47", stroke(ink, 6)) + circle(64, 64, 36, "#dff6ff", stroke(ink, 5)) + path("M36 50Q64 36 92 50M32 64Q64 50 96 64M36 78Q64 64 92 78", "none", stroke("#6fb4f0", 5)) + circle(64, 64, 10, "#7a4a2b", stroke(ink, 5))),
    float: picture(128, 128, path("M64 40V10", "none", stroke(ink, 14)) + path("M64 40V11", "none", stroke("#ffd24d", 7)) + circle(64, 72, 38, "#ffffff", stroke(ink, 6)) + path("M26 72A38 38 0 0 1 102 72z", "#fb5a5f", stroke(ink, 6)) + circle(48, 54, 8, "#fff", 'opacity=".7"')),
  },
  "resources/ui/module_open/": { fishing: medal("fishing-pole", "blue"), fish_tank: medal("tropical-fish", "teal") },
  "fishing/ground_bg/": Object.fromEntries(scenes.map((one, i) => [i + 1, one])),
  "fishing/ground/": Object.fromEntries(scenes.map((one, i) => [i + 1, card(one, i)])),
  "fishing/new_ui/": {
    dy_btn_tuoguan1: sign("robot", "grey"),
    dy_btn_tuoguan2: sign("robot", "green"),
    box: sign("bucket", "blue"),
    gear: sign("fishing-pole", "orange"),
    book: sign("open-book", "purple"),
    order: sign("clipboard", "yellow"),
    ground: sign("world-map", "teal"),
    shop: sign("shopping-cart", "pink"),
    shadow: picture(180, 70, '<path d="M176 36C150 8 90 0 44 26L8 8Q18 34 8 62L44 46C90 70 150 62 176 36z" fill="#0f2a5a" opacity=".55"/>'),
    tank: layers(
      240, 240, [box(240, 40, "blue", "#a9ecff", "#3f9fd8"), 0, 0], path("M22 60Q60 46 100 60T180 60T218 58", "none", `${stroke("#ffffff", 5)} opacity=".6"`),
      path("M16 188Q70 172 124 188T224 182V194Q224 218 200 218H40Q16 218 16 194z", "#e8cf94"), things(["coral", 58, 200, 66], ["herb", 186, 202, 46]),
      drawEmoji("tropical-fish", 82, 76, 92),
    ),
    aquarium: picture(
      630, 280,
      rect(1, 1, 628, 278, 40, ink) + rect(5, 5, 620, 270, 36, tones.blue[1]) + rect(16, 16, 598, 248, 28, gradient("#b9f0ff", "#3a94d0")) +
        [90, 260, 430].map((x) => path(`M${x} 16h50l60 248h-90z`, "#ffffff", 'opacity=".12"')).join("") +
        path("M16 236Q150 206 320 232T614 226V238Q614 264 588 264H42Q16 264 16 238z", "#e8cf94") + path("M16 236Q150 206 320 232T614 226", "none", stroke("#fff0c4", 5)) +
        things(["coral", 66, 246, 72], ["herb", 120, 250, 46], ["spiral-shell", 300, 252, 40], ["amphora", 420, 254, 64], ["herb", 370, 252, 50]) +
        path("M22 50Q110 34 200 50T380 50T608 46", "none", `${stroke("#ffffff", 5)} opacity=".7"`),
    ),
    breakthrough: icon("up-arrow", 72),
    deep: picture(720, 1600, rect(0, 0, 720, 1600, 0, gradient("#6fd8f0", "#14407c")) + [60, 220, 380, 540].map((x) => path(`M${x} 0h70L${x + 250} 1600h-210z`, "#ffffff", 'opacity=".07"')).join("") + path("M0 1420Q180 1360 360 1420T720 1410V1600H0z", "#e8cf94") + things(["coral", 90, 1430, 130], ["coral", 640, 1440, 170], ["spiral-shell", 420, 1470, 70], ["amphora", 250, 1450, 90])),
    glass: picture(104, 100, rect(0, 0, 104, 100, 18, gradient("#c9f6ff", "#4fb0e4")) + path("M8 22Q30 14 52 22T96 22", "none", `${stroke("#ffffff", 4)} opacity=".7"`) + path("M0 84Q26 76 52 84T104 82V88Q104 100 90 100H14Q0 100 0 88z", "#e8cf94")),
    bubble: picture(30, 30, circle(15, 15, 11, "#ffffff", 'opacity=".35"') + circle(15, 15, 11, "none", `${stroke("#ffffff", 2.5)} opacity=".9"`) + circle(11, 11, 3, "#fff")),
    card: sign("credit-card", "teal"),
    bite: picture(360, 150, path("M180 4L208 30L248 10L262 40L308 26L310 58L354 66L330 88L352 116L304 118L296 144L252 128L222 148L182 126L140 148L112 126L66 144L60 116L10 118L34 88L6 64L52 58L54 26L100 40L114 10L152 30z", "#ffd65c", stroke("#c9501a", 6))),
    toast: plate(260, 64, 30, "#2c2452", "#2c2452", "none", 0.72),
  },
} satisfies Pictures;
