import type { Picture } from "../../tools/art/atlas";
import { backdrop, drawEmoji, gradient, icon, medal, move, picture, type Pictures, rect, tab } from "../kit";
import { stadium } from "../scenes";

/** Its lower edge fades into the page. */
const fade = `<mask id="fade">${rect(0, 0, 720, 301, 0, "#ffffff")}${rect(0, 300, 720, 100, 0, gradient("#ffffff", "#000000"))}</mask>`;
/** The part of a stadium in which two teams meet. */
const stage = ({ body }: Picture): Picture => picture(720, 400, `${fade}<g mask="url(#fade)">${move(0, -540, body)}</g>`);

/** The prizes, where the page would be empty. */
const podium = picture(
  720, 300,
  `<g opacity=".3">${[[140, 170], [285, 120], [430, 200]].map(([x, y]) => rect(x!, y!, 150, 300 - y!, 16, "#ffffff")).join("")}</g>` +
    `<g opacity=".6">${drawEmoji("trophy", 300, 6, 120)}${drawEmoji("2nd-place-medal", 172, 86, 86)}${drawEmoji("3rd-place-medal", 462, 116, 86)}</g>`,
);

export default {
  "season_arena/new_ui/": {
    jjc_img_di2: backdrop("#f0955a", "#a84a50"),
    jjc_img_di3: backdrop("#7a6af0", "#4a2f8c"),
    stage1: stage(stadium("#f08a4a", "#ffe0a0", "orange", ["#843c30", "#ffd9a0", "#e0a060"])),
    stage2: stage(stadium("#2f3a8c", "#8a9af0", "purple", ["#4a2f7e", "#c8c0f8", "#8a80d0"])),
    record: medal("scroll", "brown"),
    rank: medal("bar-chart", "blue"),
    reward: medal("wrapped-gift", "pink"),
    kings: medal("crown", "gold"),
    pass: medal("ticket", "green"),
    podium,
    points: icon("trophy", 64),
    "ui/": { jjc_btn_jingji1: tab("orange"), jjc_btn_jingji2: tab("purple") },
  },
} satisfies Pictures;
