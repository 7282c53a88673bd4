// The pages of draws: what players see before the prize comes out.
import { RING } from "@/rules/activity/treasureHunt";
import type { Picture } from "../../tools/art/atlas";
import { circle, drawEmoji, gradient, icon, ink, path, picture, type Pictures, rect, star, stroke, type Tone, tones } from "../kit";
import { ellipse, pine } from "../scenes";

type Place = readonly [emoji: string, x: number, y: number, size: number, opacity?: number];

const things = (...all: Place[]): string =>
  all.map(([emoji, x, y, size, opacity = 1]) => drawEmoji(emoji, x - size / 2, y - size / 2, size, 2, `opacity="${opacity}"`)).join("");
/** Background of a page. */
const ground = (top: string, bottom: string, ...more: string[]): Pictures[string] => picture(720, 1000, rect(0, 0, 720, 1000, 0, gradient(top, bottom)) + more.join(""));

/** An old map whose dashed way leads from find to find. */
function map(): Pictures[string] {
  const places = RING.map(([x, y]) => [355 + x, 374 - y] as const);
  const edge = "M34 30Q60 14 110 26T260 20T430 26T600 18T678 38Q694 120 684 220T690 420T682 600Q670 646 600 640T420 646T240 640T90 644Q30 646 26 590T18 400T28 200T34 30z";
  const way = `M${places.map(([x, y]) => `${x} ${y}`).join("L")}z`;
  return picture(
    710, 660,
    path(edge, ink, stroke(ink, 12)) + path(edge, gradient("#ffe9b8", "#e8bd74")) +
      path("M60 470Q150 430 240 480T330 600Q200 640 80 620z", "#c9985a", 'opacity=".35"') + path("M470 60Q600 50 650 130T620 260Q520 250 480 180z", "#c9985a", 'opacity=".35"') +
      things(["palm-tree", 250, 470, 70, 0.55], ["mountain", 480, 470, 76, 0.5], ["sailboat", 190, 250, 64, 0.5], ["compass", 530, 250, 70, 0.5]) +
      path(way, "none", `${stroke("#b0452f", 8)} stroke-dasharray="4 22"`) +
      places.map(([x, y]) => circle(x, y + 4, 58, "#8a5a3c", 'opacity=".3"') + circle(x, y, 54, "#fff3d0")).join("") +
      ellipse(355, 400, 120, 40, "#8a5a3c", 'opacity=".35"') + circle(355, 327, 104, "#f2c25c") + circle(355, 327, 94, "#fff0b0"),
  );
}

/** A cabinet with three shelves, a slot for the wish beside them and a tray below. */
function machine(): Pictures[string] {
  const shelf = (y: number): string => rect(40, y, 432, 14, 6, "#8a5ad0") + rect(40, y, 432, 6, 3, "#d9a8ff");
  return picture(
    700, 560,
    rect(10, 14, 680, 540, 46, ink) + rect(15, 19, 670, 526, 42, gradient("#b98cff", "#6a34bd")) + rect(30, 34, 452, 392, 30, ink) + rect(35, 39, 442, 382, 26, gradient("#4a3a9a", "#2f2768")) +
      [150, 276, 402].map(shelf).join("") + path("M60 60L140 60L60 240z", "#fff", 'opacity=".08"') +
      rect(46, 446, 420, 98, 22, ink) + rect(51, 451, 410, 88, 18, gradient("#2f2768", "#1b1740")) +
      rect(496, 34, 180, 512, 30, ink, 'opacity=".28"') + [0, 1, 2, 3, 4, 5].map((i) => circle(60 + i * 116, 27, 5, i % 2 ? "#fff6b8" : "#ff9ad0")).join(""),
  );
}
const gift = (tone: Tone, bow: Tone): Pictures[string] => {
  const [light, middle, dark] = tones[tone];
  const ribbon = tones[bow][1];
  return picture(
    100, 100,
    rect(12, 38, 76, 56, 10, gradient(middle, dark), stroke(ink, 5)) + rect(6, 24, 88, 24, 8, gradient(light, middle), stroke(ink, 5)) + rect(42, 26, 16, 66, 0, ribbon) +
      path("M50 24Q24 -2 22 16Q24 28 50 24Q76 28 78 16Q76 -2 50 24z", ribbon, stroke(ink, 4)) + path("M16 32H36", "none", `${stroke("#fff", 5)} opacity=".6"`),
  );
};
const question = (body: string): string => body + path("M38 62Q38 50 50 50Q62 50 62 60Q62 68 50 70V76M50 84V85", "none", stroke("#fff", 6));
const boxes = ([["blue", "yellow"], ["pink", "white"], ["green", "red"], ["orange", "blue"]] as const).map(([tone, bow]) => gift(tone, bow));

/** An egg, whole or with its top gone. */
function egg([light, middle, dark]: readonly string[], isBroken: boolean): Pictures[string] {
  const shell = "M70 12C104 12 126 66 126 100C126 134 102 152 70 152S14 134 14 100C14 66 36 12 70 12z";
  const crack = "M16 92L36 78L52 98L70 76L90 98L106 78L124 92C128 134 102 152 70 152S12 134 16 92z";
  const shape = isBroken ? crack : shell;
  return picture(
    140, 160,
    ellipse(70, 148, 52, 10, ink, 'opacity=".3"') + path(shape, ink, stroke(ink, 9)) + path(shape, gradient(light!, middle!)) +
      (isBroken ? ellipse(70, 96, 46, 12, dark!, 'opacity=".55"') : path("M38 76Q42 40 62 30", "none", `${stroke("#fff", 11)} opacity=".75"`) + path("M30 116Q70 140 110 116", "none", `${stroke(dark!, 8)} opacity=".4"`)),
  );
}
const gold = ["#fff6a8", "#f5b52a", "#a9681b"];
const silver = ["#ffffff", "#b9c4e6", "#6a769e"];

/** Ten wedges in two colours, and the frame that holds them. */
const disc = (tones2: readonly [string, string], rim: string): Pictures[string] => {
  const at = (turn: number, radius: number): string => `${(280 + radius * Math.sin(turn)).toFixed(1)} ${(280 - radius * Math.cos(turn)).toFixed(1)}`;
  const wedge = (i: number): string => {
    const [from, to] = [i - 0.5, i + 0.5].map((turn) => (turn * Math.PI) / 5) as [number, number];
    return path(`M280 280L${at(from, 262)}A262 262 0 0 1 ${at(to, 262)}z`, tones2[i % 2]!, stroke("#fff6d8", 4));
  };
  return picture(560, 560, circle(280, 280, 276, ink) + circle(280, 280, 270, rim) + Array.from({ length: 10 }, (_, i) => wedge(i)).join("") + circle(280, 280, 66, rim, stroke(ink, 6)));
};
const frame = (top: string, bottom: string, bulb: string): Pictures[string] =>
  picture(
    640, 660,
    path("M180 560L130 650H510L460 560z", gradient(top, bottom), stroke(ink, 8)) + circle(320, 310, 306, ink) + circle(320, 310, 299, gradient(top, bottom)) +
      Array.from({ length: 20 }, (_, i) => circle(320 + 289 * Math.sin((i * Math.PI) / 10), 310 - 289 * Math.cos((i * Math.PI) / 10), 7, i % 2 ? "#fff" : bulb)).join(""),
  );
const pointer = (tone: Tone): Pictures[string] => picture(80, 110, path("M40 104L11 55.5A34 34 0 1 1 69 55.5z", gradient(tones[tone][0], tones[tone][1]), stroke(ink, 7)) + circle(40, 38, 14, "#fff6d8", stroke(ink, 5)));

/** A flower card: its back, and the light side that prizes lie on. */
const card = (tone: Tone, flower: string, isOpen: boolean): Pictures[string] => {
  const [light, middle, dark] = tones[tone];
  return picture(
    170, 176,
    rect(2, 2, 166, 172, 22, ink) + rect(6, 6, 158, 164, 18, isOpen ? gradient("#fff6e0", "#ffe0b0") : gradient(light, middle)) + rect(14, 14, 142, 148, 13, "none", stroke(isOpen ? middle : "#fff6d8", 4)) +
      (isOpen ? "" : drawEmoji(flower, 43, 44, 84, 3) + drawEmoji(flower, 18, 18, 26, 0, 'opacity=".6"') + drawEmoji(flower, 126, 132, 26, 0, 'opacity=".6"') + path("M26 150Q90 166 144 150", "none", `${stroke(dark, 4)} opacity=".35"`)),
  );
};

/** What cards lie on. */
const table = (top: string, bottom: string): Pictures[string] =>
  picture(640, 620, rect(2, 2, 636, 616, 40, ink) + rect(8, 8, 624, 604, 35, gradient(top, bottom)) + rect(24, 24, 592, 572, 26, "none", 'stroke="#f2c25c" stroke-width="5" opacity=".7"'));

/** Waves that repeat every 680, on 1400. */
const waves = (y: number, colour: string, high: number): Pictures[string] =>
  picture(1400, 420, path(`M0 ${y}${Array.from({ length: 21 }, () => `q17 -${high} 34 0t34 0`).join("")}V420H0z`, colour) +
    Array.from({ length: 40 }, (_, i) => path(`M${((i % 20) * 149) % 680 + (i < 20 ? 0 : 680)} ${y + 40 + ((i % 20) * 83) % 300}q12 -8 24 0t24 0`, "none", `${stroke("#fff", 5)} opacity=".35"`)).join(""));

const curtain = (x: number, flip: number): string =>
  `<g transform="translate(${x} 0) scale(${flip} 1)">${[0, 1, 2].map((i) => path(`M${i * 40} 180H${i * 40 + 44}V860Q${i * 40 + 22} 880 ${i * 40} 860z`, i % 2 ? "#a3344a" : "#c9485a")).join("")}</g>`;

/** A jar with a sign on it, whole or with its top broken off. */
function jar(tone: Tone, sign: string, isBroken = false): Pictures[string] {
  const [light, middle, dark] = tones[tone];
  const body = "M22 44Q8 76 22 108Q30 122 60 122Q90 122 98 108Q112 76 98 44z";
  return picture(
    120, 128,
    ellipse(60, 118, 44, 9, ink, 'opacity=".3"') +
      (isBroken
        ? path("M16 78L34 66L46 84L62 66L78 84L90 68L104 78Q106 96 98 108Q90 122 60 122Q30 122 22 108Q14 96 16 78z", gradient(middle, dark), stroke(ink, 6))
        : path(body, gradient(light, dark), stroke(ink, 6)) + rect(24, 20, 72, 26, 10, middle, stroke(ink, 6)) + rect(40, 6, 40, 18, 8, light, stroke(ink, 5)) + drawEmoji(sign, 34, 54, 52, 2) + path("M28 62Q26 76 30 90", "none", `${stroke("#fff", 6)} opacity=".6"`)),
  );
}
const jars = (names: readonly (readonly [whole: string, broken: string, tone: Tone])[], sign: string): Pictures =>
  Object.fromEntries(names.flatMap(([whole, broken, tone]) => [[whole, jar(tone, sign)], ...(broken ? [[broken, jar(tone, sign, true)]] : [])]));
const floor = (top: string, bottom: string, ...around: Place[]): Pictures[string] => ground(top, bottom, things(...around));

const arrow = (fill: string): Pictures[string] => picture(44, 44, path("M8 30L22 8L36 30L22 24z", fill, stroke(ink, 5)));

export default {
  "activity/new_ui/15/": { car: icon("racing-car", 96), track: picture(700, 760, rect(2, 2, 696, 756, 60, ink) + rect(9, 9, 682, 742, 54, gradient("#6fc95f", "#3f9a4c")) + rect(208, 238, 300, 319, 44, "none", stroke("#3b3f63", 92)) + rect(208, 238, 300, 319, 44, "none", 'stroke="#fff" stroke-width="5" stroke-dasharray="22 18" opacity=".8"') + things(["chequered-flag", 358, 370, 110], ["evergreen-tree", 300, 460, 54], ["evergreen-tree", 420, 456, 48])) },
  "activity/new_ui/15/auto/": { fcdz_img_jiantou1: arrow("#8b92b8"), fcdz_img_jiantou2: arrow("#ffd24d") },
  "activity/new_ui/39/": {
    ground: ground(
      "#3a5fb8", "#1c2a66",
      Array.from({ length: 40 }, (_, i) => circle((i * 137) % 720, 210 + ((i * 83) % 560), 2 + (i % 3), "#fff", 'opacity=".7"')).join(""), circle(610, 300, 44, "#fff6d8"), circle(592, 288, 40, "#355aae"),
      ellipse(120, 830, 340, 130, "#8fb4e8"), ellipse(640, 840, 300, 150, "#8fb4e8"),
      ...[[40, 728, 0.8], [150, 716, 0.6], [560, 704, 0.7], [680, 716, 0.9]].map(([x, y, size]) => pine([x!, y!, size!], ["#2f6a7e", "#4a93a0", "#e8f6ff"])),
      path("M0 776Q180 724 360 756T720 750V1000H0z", gradient("#ffffff", "#b9d4f5")), things(["snowman", 620, 800, 130], ["wrapped-gift", 70, 850, 70]),
    ),
    ...Object.fromEntries(boxes.map((box, i) => [`gift${i}`, box])),
  },
  "activity/new_ui/423/auto/": { yxdh_img_jh1: icon("wrapped-gift", 96), yxdh_img_jh2: picture(96, 96, rect(14, 44, 68, 44, 8, gradient("#ffd24d", "#f2a53a"), stroke(ink, 5)) + rect(41, 44, 14, 44, 0, "#fb5a5f") + drawEmoji("sparkles", 16, 0, 64, 2)) },
  "activity/new_ui/423/": {
    ground: floor("#2a2f78", "#14163a", ["full-moon", 600, 320, 130, 0.5], ["red-paper-lantern", 50, 330, 80, 0.6], ["cloud", 160, 900, 120, 0.12]),
    frame: picture(640, 640, rect(2, 2, 636, 636, 40, ink) + rect(8, 8, 624, 624, 35, "#f2b35a") + rect(20, 20, 600, 600, 26, gradient("#5a2f4a", "#33203f")) + [1, 2, 3, 4].map((i) => path(`M${20 + i * 120} 30V610M30 ${20 + i * 120}H610`, "none", `${stroke("#f2b35a", 3)} opacity=".18"`)).join("")),
  },
  "activity/new_ui/340/": {
    shelf: picture(690, 500, rect(2, 2, 686, 496, 36, ink, 'opacity=".35"') + [158, 318, 478].map((y) => rect(20, y, 650, 18, 9, "#7a4a2b") + rect(20, y, 650, 8, 4, "#e3b27c")).join("")),
    ground_340: floor("#6a3fa8", "#2a1b48", ["bat", 60, 250, 70, 0.6], ["ghost", 660, 260, 70, 0.6], ["spider-web", 50, 880, 90, 0.4]),
    ground_1340: floor("#c9485a", "#5a1f3a", ["firecracker", 60, 250, 70, 0.6], ["full-moon", 650, 250, 100, 0.5]),
    ground_2340: floor("#ff9cc4", "#8a3a78", ["balloon", 60, 250, 90, 0.7], ["birthday-cake", 660, 250, 80, 0.7]),
    ground_3340: floor("#35c9bd", "#1c5f8a", ["spiral-shell", 60, 250, 80, 0.7], ["tropical-fish", 660, 250, 80, 0.7]),
  },
  "activity/new_ui/340/auto/": jars([["zdpd_img_dl1", "zdpd_img_dl2", "blue"], ["zdpd_img_dc1", "zdpd_img_dc2", "orange"], ["zdpd_img_dj1", "zdpd_img_dj2", "gold"]], "cherry-blossom"),
  "activity/new_ui/340/auto1/": jars([["wsjh_img_lgz1", "wsjh_img_lgz2", "green"], ["wsjh_img_cgz1", "wsjh_img_cgz2", "orange"], ["wsjh_img_hgz1", "wsjh_img_hgz2", "red"]], "jack-o-lantern"),
  "activity/ui/1340/auto/": jars([["cjhd_icon_dllan2", "", "blue"], ["cjhd_icon_dlhong2", "", "red"], ["cjhd_icon_dljin2", "", "gold"]], "red-paper-lantern"),
  "activity/new_ui/3340/auto/": jars([["qwpd_img_xz1", "qwpd_img_xz2", "blue"], ["qwpd_img_xz3", "qwpd_img_xz4", "purple"], ["qwpd_img_xz5", "qwpd_img_xz6", "gold"]], "star"),
  "activity/ui/424/ui/": {
    hall: ground("#4a2f6a", "#241a40", ellipse(360, 400, 330, 190, "#fff0b0", 'opacity=".12"'), rect(0, 560, 720, 440, 0, gradient("#8a5a3c", "#4f3226")), ...[0, 1, 2, 3, 4, 5].map((i) => path(`M0 ${600 + i * 70}H720`, "none", `${stroke("#3a241b", 4)} opacity=".5"`)), curtain(0, 1), curtain(720, -1)),
    pedestal: picture(260, 90, ellipse(130, 76, 124, 13, ink, 'opacity=".35"') + rect(30, 22, 200, 52, 8, gradient("#e8e0ff", "#a79fcb"), stroke(ink, 5)) + rect(12, 6, 236, 26, 10, "#fff", stroke(ink, 5))),
    bubble: picture(214, 84, path("M92 66L106 82L120 66z", "#fff", stroke(ink, 5)) + rect(3, 3, 208, 66, 18, "#fff", stroke(ink, 5)) + path("M94 64L106 76L118 64z", "#fff"), [24, 24, 24, 24]),
    strike: picture(40, 8, rect(0, 0, 40, 8, 4, "#ff5a5f"), 3),
  },
  "activity/new_ui/368/": {
    ground: ground("#8ae3ff", "#2f8fdc", things(["cloud", 90, 222, 80, 0.9], ["desert-island", 560, 222, 70, 0.8])),
    sea1: waves(30, "#3fa5e8", 14), sea2: waves(30, "#2a83cc", 18),
  },
  "activity/new_ui/1353/": {
    ground: ground("#8a4fc8", "#3b2570", things(["full-moon", 640, 300, 150, 0.35], ["cherry-blossom", 60, 330, 80, 0.4], ["cherry-blossom", 680, 820, 70, 0.3])),
    bxkh_bg_dt1: table("#2f7d6a", "#1c5548"), bxkh_bg_dt2: table("#a8466a", "#6a2a4c"),
  },
  "activity/new_ui/1353/auto/": {
    bxkh_img_hp1: card("purple", "hibiscus", false), bxkh_img_hp2: card("purple", "hibiscus", true),
    bxkh_img_bp1: card("blue", "cherry-blossom", false), bxkh_img_bp2: card("blue", "cherry-blossom", true),
  },
  "activity/new_ui/400/": {
    harbour: ground("#8ad8ff", "#2f7fd0", rect(0, 560, 720, 440, 0, gradient("#3f9fe0", "#1f5fb0")), things(["sun", 610, 300, 110, 0.9], ["cloud", 130, 320, 130, 0.9], ["ferry", 360, 480, 330]),
      ...Array.from({ length: 14 }, (_, i) => path(`M${(i * 173) % 700} ${590 + ((i * 97) % 130)}q14 -10 28 0t28 0`, "none", `${stroke("#fff", 5)} opacity=".4"`))),
    quay: picture(720, 200, rect(0, 20, 720, 180, 0, gradient("#c9985a", "#7a4a2b")) + rect(0, 10, 720, 26, 8, "#e3b27c", stroke(ink, 5)) + [0, 1, 2, 3, 4, 5, 6].map((i) => path(`M${50 + i * 104} 40V200`, "none", stroke("#6b4230", 5))).join("")),
  },
  "activity/new_ui/18/": {
    plate: picture(360, 200, ellipse(180, 110, 176, 84, ink) + ellipse(180, 104, 172, 80, "#ffffff") + ellipse(180, 100, 150, 66, "#cfe0ff") + ellipse(180, 98, 132, 56, "#eaf2ff")),
    star: star("yellow", 66, true),
    moon: picture(420, 420, circle(210, 210, 208, "#fff3b0", 'opacity=".16"') + circle(210, 210, 176, "#fff3b0", 'opacity=".3"') + circle(210, 210, 146, "#fff0b0")),
  },
  "activity/new_ui/422/": {
    ground: ground("#ffb05a", "#c23a4a", things(["red-paper-lantern", 40, 330, 70, 0.5], ["red-paper-lantern", 680, 330, 70, 0.5], ["chicken", 60, 850, 90, 0.35])),
    nest: picture(440, 470, rect(1, 1, 438, 468, 36, ink, 'opacity=".28"') + [0, 1, 2].map((i) => rect(16, 138 + i * 150, 408, 18, 9, "#7a4a2b") + rect(16, 138 + i * 150, 408, 8, 4, "#e3b27c")).join("")),
  },
  "activity/new_ui/422/auto/": { hdyx_img_jindan1: egg(gold, false), hdyx_img_jindan2: egg(gold, true), hdyx_img_yindan1: egg(silver, false), hdyx_img_yindan2: egg(silver, true) },
  "activity/new_ui/413/": {
    "xyzp_bg_zp": ground("#7a3fd0", "#2f2768", things(["firecracker", 50, 340, 70, 0.4], ["fireworks", 660, 330, 90, 0.4])),
    "xyzp_img_zp1": frame("#ff9a5a", "#c23a4a", "#ffe27a"), "xyzp_img_zp2": disc(["#ffe9b8", "#ffb36a"], "#f5b52a"),
    "xyzp1_bg_zp": ground("#3a6fd0", "#1b2c68", things(["snowflake", 50, 340, 70, 0.4], ["snowflake", 660, 330, 90, 0.4])),
    "xyzp1_img_zp1": frame("#8ad0ff", "#3a5fc8", "#fff6b8"), "xyzp1_img_zp2": disc(["#eaf6ff", "#a8d4ff"], "#6fa8f5"),
  },
  "activity/new_ui/413/auto/": { xyzp_img_zp3: pointer("red"), xyzp1_img_zp3: pointer("blue") },
  "activity/new_ui/414/": {
    ground: ground("#6a4fd0", "#2f2768", things(["bat", 660, 240, 70, 0.6], ["bat", 70, 260, 54, 0.5])),
    machine: machine(),
    ...Object.fromEntries(boxes.map((box, i) => [`box${i}`, picture(100, 100, question((box as Picture).body))])),
    door: picture(400, 84, rect(1, 1, 398, 82, 16, ink) + rect(5, 5, 390, 74, 12, gradient("#ffd98a", "#f2a53a")) + path("M20 26H380M20 48H380", "none", `${stroke("#a9781b", 4)} opacity=".5"`) + drawEmoji("paw-prints", 176, 18, 48, 0, 'opacity=".5"')),
    wish: picture(170, 170, circle(85, 85, 83, ink) + circle(85, 85, 78, gradient("#fff6b8", "#f5a623")) + circle(85, 85, 66, gradient("#5a3fb8", "#2f2768"))),
    add: picture(110, 110, circle(55, 55, 50, "#fff", 'opacity=".16"') + path("M55 26V84M26 55H84", "none", stroke("#fff", 14))),
    chosen: picture(132, 132, rect(4, 4, 124, 124, 26, "none", `stroke="#ffe27a" stroke-width="8"`)),
  },
  "activity/new_ui/367/": {
    ground: ground("#7fe3f5", "#2f8fdc", things(["palm-tree", 60, 230, 110], ["umbrella-on-ground", 670, 220, 96])),
    map: map(),
  },
} satisfies Pictures;
