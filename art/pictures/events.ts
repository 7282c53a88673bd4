import { circle, drawEmoji, gradient, icon, ink, move, path, picture, type Pictures, plate, rays, rect, type Tone, tones } from "../kit";
import { bush, cloud, ellipse, fence, flower, kennel, sun, tree } from "../scenes";

/** A framed view, with whatever stands in it. */
export function framedView(id: string, width: number, height: number, sky: readonly [string, string], ...scene: string[]): Pictures[string] {
  return picture(
    width,
    height,
    `<clipPath id="event-${id}">${rect(6, 6, width - 12, height - 12, 24, "#000")}</clipPath>${rect(1, 1, width - 2, height - 2, 29, ink)}` +
      `<g clip-path="url(#event-${id})">${rect(0, 0, width, height, 0, gradient(...sky))}${scene.join("")}</g>`,
  );
}

const leaf = ["#3f9a4c", "#5bbd5a", "#a5e68a"] as const;
const meadow = (top: string, bottom: string): string => ellipse(310, 330, 470, 130, gradient(top, bottom));
const week = (id: string, x: number): Pictures[string] =>
  framedView(
    id, 620, 300, ["#5cc3ff", "#c9f0ff"],
    sun(70, 66, "#fff2a8", 34), cloud(x, 30, 0.9), cloud(x + 300, 60, 0.6), meadow("#a5e68a", "#57b35a"),
    tree([590, 240, 0.7], leaf), flower([60, 284, 0.9], "#ff9cc4"), flower([120, 292, 0.7], "#fff"), flower([350, 290, 0.8], "#ffd65c"),
  );
/** A thing that shines on a meadow, between two others. */
const stall = (id: string, thing: string, ...others: [string, string]): Pictures[string] =>
  framedView(
    id, 632, 250, ["#3f7df0", "#bfe6ff"],
    move(246, -90, rays(430, "#fff6b8", "#ffffff", 16)), cloud(18, 16, 0.8, 0.9), cloud(230, 40, 0.5, 0.8), cloud(540, 24, 0.7, 0.9),
    ellipse(120, 290, 300, 96, gradient("#8ed97a", "#57b35a")), ellipse(430, 300, 420, 110, gradient("#b5f08a", "#57b35a")),
    ellipse(461, 214, 96, 14, ink, 'opacity=".2"'), ellipse(336, 222, 40, 8, ink, 'opacity=".2"'), ellipse(582, 222, 40, 8, ink, 'opacity=".2"'),
    drawEmoji(others[0], 296, 142, 80), drawEmoji(others[1], 542, 142, 80), drawEmoji(thing, 376, 42, 170),
    bush([30, 246, 0.7], leaf), flower([96, 238, 0.9], "#ff9cc4"), flower([136, 246, 0.7], "#fff"), flower([240, 244, 0.8], "#ffd65c"),
  );
/** Background of a whole page. Long phones also show `foot`. */
const ground = (top: string, bottom: string, ...foot: string[]): Pictures[string] =>
  picture(720, 1300, rect(0, 0, 720, 1300, 0, gradient(top, bottom)) + foot.join(""));
const blooms = (y: number, ...petals: string[]): string =>
  Array.from({ length: 12 }, (_, i) => flower([24 + i * 61, y + (i % 3) * 12, 1.2 + (i % 2) * 0.2], petals[i % petals.length]!)).join("");
const tile = (tone: Tone, rim: string = tones[tone][0]): Pictures[string] => plate(96, 96, 22, tones[tone][1], tones[tone][2], rim);

export default {
  "activity/new_ui/12/": { qrqd_img_dik: week("week", 180), qrqd_img_dik_en: week("week-en", 240) },
  "activity/new_ui/12/zhongqiu": framedView(
    "moon", 620, 300, ["#2a2f78", "#8a6bd0"],
    circle(460, 130, 112, "#fff6b8", 'opacity=".25"') + circle(460, 130, 92, "#fff0b0"), cloud(20, 40, 0.8, 0.4), cloud(380, 190, 0.9, 0.5),
    meadow("#5b4ba8", "#3b347f"), drawEmoji("red-paper-lantern", 16, 20, 70), drawEmoji("red-paper-lantern", 270, 8, 54),
  ),
  "activity/new_ui/12/ui/": {
    qrqd_img_wpk1: tile("night"), qrqd_img_wpk2: tile("orange", "#fff1b0"), qrqd_img_wpk3: tile("purple"), qrqd_img_wpk4: tile("gold", "#fff"),
    zqqd_img_wpk1: tile("brown"),
  },
  "activity/ui/303/": { xsml_icon_jiangli: icon("wrapped-gift", 80), xsml_icon_tiaozhan: icon("crossed-swords", 80) },
  "activity/new_ui/401/ui/": { qckh_img_tbkuang: tile("night"), qckh_img_tbkuang1: tile("blue") },
  "activity/new_ui/352/": {
    sjbz_bg_zmxs: stall("goalRecruits", "dog-face", "ticket", "trophy"), sjbz_bg_bxxs: stall("goalBoxes", "toolbox", "key", "trophy"),
    sjbz_bg_dqxs: stall("goalSpending", "gem-stone", "shopping-cart", "trophy"),
  },
  "activity/new_ui/405/": {
    xiaofei: stall("spend", "shopping-cart", "money-bag", "gem-stone"), baizhan: stall("climb", "snow-capped-mountain", "trophy", "crossed-swords"),
  },
  "activity/new_ui/34/": {
    baoxiang: stall("chests", "toolbox", "key", "wrapped-gift"), jingsu: stall("race", "racing-car", "chequered-flag", "trophy"),
    zhaomu: stall("recruits", "dog-face", "ticket", "magic-wand"),
  },
  "activity/new_ui/406/": { desktop: icon("desktop-computer", 180) },
  "activity/new_ui/409/": { zlcb_img_bg: stall("power", "flexed-biceps", "crossed-swords", "trophy") },
  "activity/ui/356/": {
    nsj_img_andi2: ground(
      "#b9f0a0", "#4f9d5a",
      ellipse(360, 1290, 560, 190, gradient("#a5e68a", "#4fa653")), fence(1146, 0, 720, ["#c9b8a0", "#fff6e4", "#ffffff"]),
      kennel([360, 1226, 1.1], ["#c98a54", "#e8b27c", "#ffd9a8"], ["#b9424c", "#f0665f", "#ff9c92"]),
      bush([90, 1200, 0.9], leaf), bush([640, 1204, 0.9], leaf), blooms(1266, "#ff7fb0", "#fff", "#ffd65c", "#c79bff"),
    ),
  },
  "activity/new_ui/356/lmqy_bg_zhcq": ground(
    "#c9f0ff", "#5aa0d8",
    cloud(30, 1070, 1.3), cloud(520, 1040, 1.1), ellipse(140, 1310, 420, 150, gradient("#8ed9b0", "#4fa67a")), ellipse(560, 1320, 420, 170, gradient("#a5e6b8", "#57b38a")),
    tree([120, 1220, 0.8], ["#e07fae", "#ff9cc8", "#ffd0e6"]), tree([620, 1226, 0.9], ["#e07fae", "#ff9cc8", "#ffd0e6"]), blooms(1270, "#ff9cc8", "#fff"),
  ),
  "activity/ui/355/": {
    stpd_bg_ghmy: ground(
      "#ffe9b0", "#3fb5c9",
      ...[1050, 1120, 1190].map((y, i) => path(`M-20 ${y}q60 -34 120 0t120 0t120 0t120 0t120 0t120 0t120 0V1320H-20z`, ["#5cc9da", "#3fb5c9", "#2b9ab8"][i]!)),
      drawEmoji("sailboat", 500, 1000, 130, 0), drawEmoji("tropical-fish", 150, 1190, 80, 0), drawEmoji("spiral-shell", 560, 1210, 70, 0),
    ),
  },
  "activity/ui/356/auto/": { nsj_im_goutou: icon("tulip", 176), stpd_img_zz: icon("spiral-shell", 176) },
  "activity/new_ui/356/": {
    dark: plate(78, 78, 16, "#8a5a3c", "#6b4230", "#b67c47"), light: plate(78, 78, 16, "#c9f59a", "#7fd06a", "#f0ffd0"),
    dog: plate(78, 78, 16, "#7fc3ff", "#3b82e0", "#c9e6ff"), prize: plate(78, 78, 16, "#ffd98a", "#f2a53a", "#fff3c4"),
    line: picture(94, 12, rect(0, 0, 94, 12, 6, "#fff6b8", 'opacity=".9"')),
    sweep: picture(90, 590, rect(0, 0, 90, 590, 40, "#ffffff", 'opacity=".45"')),
    light_356: icon("tulip", 80), light_1356: icon("blossom", 80), light_2356: icon("spiral-shell", 80),
  },
  "activity/new_ui/355/": {
    garden: framedView(
      "garden", 680, 410, ["#ffb8d9", "#ffe9d0"],
      sun(560, 80, "#fff2a8", 40), cloud(40, 40, 0.9), ellipse(340, 430, 520, 120, gradient("#a5e68a", "#57b35a")),
      ...[40, 120, 210, 470, 560, 640].map((x, i) => flower([x, 384 + (i % 2) * 12, 1.1], ["#ff7fb0", "#fff", "#ffd65c"][i % 3]!)),
    ),
    chosen: plate(96, 96, 26, "#fff3b0", "#ffd24d", "#ffffff"),
  },
  "activity/new_ui/350/": {
    street: stall("street", "red-paper-lantern", "firecracker", "moon-cake"),
    closed: icon("red-envelope", 170), open: icon("love-letter", 170),
  },
  "activity/new_ui/35/": { wolf: "wolf", fox: "fox", bone: "bone", moon: "full-moon", cyclone: "cyclone", crown: "crown" },
  "activity/new_ui/23/": {
    road: picture(
      680, 460,
      rect(0, 0, 680, 460, 0, gradient("#5cc3ff", "#c9f0ff")) + cloud(60, 40, 0.9) + cloud(420, 80, 0.7) + rect(0, 230, 680, 230, 0, gradient("#a5e68a", "#57b35a")) +
        tree([120, 250, 0.8], leaf) + tree([520, 244, 0.6], leaf) + rect(0, 300, 680, 120, 0, "#e0b57c") + rect(0, 300, 680, 8, 0, "#fff") + rect(0, 412, 680, 8, 0, "#fff") +
        [0, 170, 340, 510].map((x) => rect(x + 30, 356, 90, 8, 4, "#fff", 'opacity=".8"')).join(""),
    ),
    frame: picture(680, 460, path("M0 0H680V460H0zM16 6a10 10 0 0 0-10 10V444a10 10 0 0 0 10 10H664a10 10 0 0 0 10-10V16a10 10 0 0 0-10-10z", ink, 'fill-rule="evenodd"')),
  },
  "activity/new_ui/1023/": {
    table: picture(
      680, 460,
      rect(0, 0, 680, 460, 0, gradient("#ffcf8a", "#fff0cf")) + drawEmoji("fallen-leaf", 60, 50, 80) + drawEmoji("maple-leaf", 440, 140, 90) + drawEmoji("fallen-leaf", 560, 80, 70) +
        rect(0, 290, 680, 170, 0, gradient("#b67c47", "#7a4a2b")) + rect(0, 290, 680, 10, 0, "#fff", 'opacity=".4"') +
        [30, 400, 530].map((x, i) => drawEmoji(["poultry-leg", "hot-beverage", "pancakes"][i]!, x, 306, 110)).join(""),
    ),
  },
  "activity/new_ui/336/": { pumpkin: icon("jack-o-lantern", 120), plain: picture(120, 120, drawEmoji("jack-o-lantern", 8, 8, 104, 3, 'opacity=".45"')) },
  "shuzhi/item/": {
    turkey: "poultry-leg", race_energy: "high-voltage", bouquet: "bouquet", chocolate: "chocolate-bar", teddy: "teddy-bear", flower_seed: "seedling", carnival_point: "glowing-star",
    sports_point: "hundred-points",
  },
  "ext_ui/activity/title/": { banner_img_zmcb: icon("magic-wand", 176), banner_img_bxcb: icon("toolbox", 176) },
} satisfies Pictures;
