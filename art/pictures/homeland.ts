// Homelands: the yard with its dishes, and where pets work.
import type { Picture } from "../../tools/art/atlas";
import {
  circle, drawEmoji, glow, gradient, icon, ink, medal, path, picture, type Pictures, plate, rect, roundButton, stroke, type Tone, tones,
} from "../kit";
import { arena, bush, cloud, fence, hill, house, kennel, landscape, type Shades, sky, sun, things, tree, tuft, woods } from "../scenes";

const blue: Shades = ["#3f66a8", "#5c86cc", "#86acea"];
const red: Shades = ["#a8443c", "#d4645a", "#f0908a"];
const green: Shades = ["#3f8f4a", "#5fb45e", "#8ad67c"];
const white: Shades = ["#c9cfe8", "#f4f6ff", "#ffffff"];
const plank: Shades = ["#a8693c", "#c98a55", "#e8b27c"];

const sofa = `<g transform="translate(508 700)">${
  rect(-10, 30, 190, 74, 22, gradient("#ff9db4", "#d8587c"), stroke(ink, 6)) + rect(8, 0, 154, 70, 24, gradient("#ffb8c8", "#e8708f"), stroke(ink, 6)) + rect(-18, 40, 40, 68, 18, "#e8708f", stroke(ink, 6)) + rect(148, 40, 40, 68, 18, "#e8708f", stroke(ink, 6)) + rect(22, 58, 60, 30, 12, "#ffd0da", stroke(ink, 4)) + rect(88, 58, 60, 30, 12, "#ffd0da", stroke(ink, 4))
}</g>`;
const table = `<g transform="translate(170 905)">${
  path("M-70 30V76M70 30V76", "none", stroke(ink, 20)) + path("M-70 30V76M70 30V76", "none", stroke("#a8693c", 11)) + `<ellipse cx="0" cy="22" rx="104" ry="34" fill="${ink}"/><ellipse cx="0" cy="17" rx="100" ry="31" fill="#c98a55"/><ellipse cx="0" cy="12" rx="94" ry="26" fill="#e8b27c"/>`
}</g>`;

const yard = landscape(
  [
    sky("#58b6f4", "#f4ffe6"), sun(600, 300, "#fff3b0"), cloud(90, 250, 1.1), cloud(430, 210, 0.9), woods(560, "#9fdc9a"), hill(610, "M0 40C160 0 520 0 720 36", "#a5e08a", "#7ccb68"),
    fence(700, 0, 720, white, 1), tree([660, 690, 1.3], green), house([230, 735, 2], "#fff0d0", red), kennel([468, 716, 0.9], plank, blue), hill(720, "M0 14C180 0 520 0 720 16", "#9be07c", "#56b060"),
  ],
  arena("#a8754a", ["#f6dcae", "#e4bd86"], "#d8ae76") + sofa + table,
  [tuft([70, 1120, 1.2], "#7fc860"), things(["sunflower", 690, 1180, 90], ["tulip", 24, 1190, 84]), bush([700, 1370, 1.6], green), bush([10, 1440, 1.7], green), bush([430, 1560, 1.7], green)],
);

/** A room or garden where a pet does its work. */
const workplace = (top: string, bottom: string, floor: string, ...list: Parameters<typeof things>): Picture =>
  picture(620, 360, `<clipPath id="w"><rect width="620" height="360" rx="28"/></clipPath><g clip-path="url(#w)">${rect(0, 0, 620, 360, 0, gradient(top, bottom)) + rect(0, 236, 620, 140, 0, floor) + things(...list)}</g>` + rect(4, 4, 612, 352, 25, "none", stroke(ink, 7)));

const badge = (tone: Tone): Picture => picture(150, 52, rect(4, 4, 142, 44, 20, gradient(tones[tone][0], tones[tone][1]), stroke(ink, 5)));
const steam = [40, 64, 88].map((x) => path(`M${x} 40q-10 -10 0 -18t0 -18`, "none", `${stroke("#fff", 6)} opacity=".85"`)).join("");
const dishes = ["roasted-sweet-potato", "pot-of-food", "hamburger", "cut-of-meat", "lobster"];

export default {
  "friend/new_ui/home/": {
    yard,
    neighbours: medal("houses", "green"),
    back_home: medal("house-with-garden", "orange"),
    mess: medal("bomb", "red"),
    games: medal("video-game", "purple"),
    letters: icon("closed-mailbox-with-raised-flag", 120),
    letter: medal("envelope", "yellow"),
    clean: icon("broom", 56),
    making: icon("cooking", 64),
    bubble: picture(170, 74, path("M26 6H144Q164 6 164 26V38Q164 56 144 56H96L84 70L74 56H26Q6 56 6 38V26Q6 6 26 6z", "#fff", stroke(ink, 5))),
    slot: picture(130, 130, circle(65, 65, 60, ink) + circle(65, 64, 55, gradient("#4d5296", "#34386e")) + circle(65, 64, 46, "#2a2d5c")),
    shine: picture(200, 200, circle(100, 100, 98, glow("#fff3b0"))),
    lane: plate(720, 190, 40, "#343a78", "#262a5c", ink, 0.86),
    prev: roundButton("blue", path("M42 20L24 36L42 52", "none", stroke("#fff", 9))),
    next: roundButton("blue", path("M30 20L48 36L30 52", "none", stroke("#fff", 9))),
  },
  "friend/ui2/": {
    jy_img_huikuang: badge("grey"), jy_img_kuanglv: badge("green"), jy_img_lankuang: badge("blue"), jy_img_zikuang: badge("purple"), jy_img_kuangcheng: badge("orange"),
    jy_img_kuanghong: badge("red"),
  },
  "shuzhi/dish/": Object.fromEntries(dishes.flatMap((emoji, i) => [[`${i + 1}`, icon(emoji)], [`${i + 1}_01`, picture(128, 128, drawEmoji("shallow-pan-of-food", 10, 30, 108) + steam)]])),
  "friendPet/new_ui/interactImg/": {
    jy_img_cj1: workplace("#ffe2b8", "#ffc98a", "#b5794a", ["cooking", 470, 250, 110], ["teapot", 120, 250, 90], ["cheese-wedge", 560, 320, 70]),
    jy_img_cj2: workplace("#9fe0ff", "#e8fbff", "#8fd06a", ["deciduous-tree", 100, 260, 170], ["sunflower", 520, 270, 100], ["carrot", 430, 330, 70]),
    jy_img_cj3: workplace("#c9b8ff", "#e8dcff", "#8a6ac0", ["toolbox", 110, 270, 110], ["gear", 520, 240, 100]),
    jy_img_cj4: workplace("#b8e8d8", "#e4fff4", "#5fa890", ["books", 110, 270, 110], ["globe-showing-asia-australia", 520, 260, 100]),
    jy_img_cj5: workplace("#8f97c8", "#b8bfe4", "#6a72a8", ["bed", 310, 290, 150]),
  },
  "friendPet/new_ui/auto/": { jy_img_shu: icon("plus", 48), pet: medal("dog-face", "orange"), master: medal("crown", "gold"), locked: icon("locked", 56) },
  "friend/new_ui/": { jy_btn_fanpan: medal("collision", "red"), jy_btn_zhuabu: medal("knot", "orange") },
  "resources/ui/module_open/": { home: medal("house-with-garden", "green"), pet: medal("dog-face", "yellow") },
} satisfies Pictures;
