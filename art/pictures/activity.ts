import type { Picture } from "../../tools/art/atlas";
import {
  circle, drawEmoji, gradient, icon, ink, layers, medal, move, path, picture, type Pictures, plate, rays, rect, star, stroke, tab,
  type Tone, tones,
} from "../kit";

/** Behind a hero on sale. */
function heroCard(tone: Tone): Pictures[string] {
  const [light, middle, dark] = tones[tone];
  const edge = rect(1, 1, 678, 328, 30, ink) + rect(4, 4, 672, 322, 27, light) + rect(9, 9, 662, 312, 23, gradient(middle, dark));
  return picture(680, 330, edge + `<svg x="9" y="9" width="662" height="312">${move(-60, -70, rays(420, light, "#ffffff"))}</svg>`);
}
const heroCards = { shadow: heroCard("purple"), stars: heroCard("blue"), rose: heroCard("pink"), snow: heroCard("teal") };

/** Where a hero presents an offer, in the light. */
const stage = (top: Tone, bottom: Tone): Picture =>
  layers(
    620, 330, [plate(620, 330, 30, tones[top][1], tones[bottom][1], tones[top][0]), 0, 0],
    `<svg x="8" y="8" width="604" height="314">${move(212, -93, rays(500, tones[top][0], "#ffffff", 16))}</svg>` +
      drawEmoji("bone", 30, 250, 50, 2, 'opacity=".3"') + drawEmoji("paw-prints", 250, 16, 60, 0, 'opacity=".16"'),
  );

/** A money box on four legs, the larger the fuller it is. */
function moneyPig(size: number): string {
  const [light, middle, dark] = ["#ffd3de", "#ff9fb8", "#e0688c"];
  const edge = stroke(ink, 8);
  const leg = (x: number): string => rect(x, 196, 44, 52, 16, dark, edge);
  const ear = (side: number): string => path(`M${150 + side * 28} 92Q${150 + side * 44} 36 ${150 + side * 88} 52Q${150 + side * 96} 92 ${150 + side * 72} 116z`, middle, edge);
  const eye = (x: number): string => circle(x, 134, 10, ink) + circle(x - 3, 130, 3.5, "#fff");
  const body =
    path("M258 150q34 -6 26 -30t-20 4", "none", stroke(ink, 14)) + path("M258 150q34 -6 26 -30t-20 4", "none", stroke(middle, 6)) + leg(70) + leg(186) + leg(104) + leg(152) +
    `<ellipse cx="150" cy="154" rx="116" ry="82" fill="${gradient(light, middle)}" ${edge}/>` + ear(-1) + ear(1) + rect(120, 78, 60, 13, 6.5, ink) +
    eye(104) + eye(196) + circle(78, 166, 15, dark, 'opacity=".45"') + circle(222, 166, 15, dark, 'opacity=".45"') +
    `<ellipse cx="150" cy="164" rx="36" ry="26" fill="${middle}" ${edge}/>` + circle(138, 164, 6.5, ink) + circle(162, 164, 6.5, ink) +
    path("M62 116Q76 90 100 82", "none", `${stroke("#fff", 9)} opacity=".7"`);
  return `<g transform="translate(150 276) scale(${size}) translate(-150 -252)">${body}</g>`;
}

export default {
  "activity/new_ui/45006/": { xkyx_img_jsk1: heroCard("purple"), ...heroCards },
  "activity/ui/46006/": heroCards,
  "activity/new_ui/38006/": heroCards,
  "activity/new_ui/strip/": { crown: icon("crown", 64) },
  // The lantern board: lit, dark, and a cell without one.
  "activity/new_ui/423/auto/": {
    yxdh_img_dl1: picture(96, 96, circle(48, 50, 46, "#ffe27a", 'opacity=".45"') + drawEmoji("red-paper-lantern", 8, 8, 80)),
    yxdh_img_dl2: picture(96, 96, drawEmoji("red-paper-lantern", 8, 8, 80, 2, 'opacity=".45"')),
    yxdh_img_dl3: icon("rock", 96),
  },
  "activity/new_ui/366/auto/": {
    mrth_img_lbx: plate(96, 96, 22, "#ffb94d", "#f28a2e", "#ffe39a"),
    // The free chest, waiting and taken.
    mrth_icon_bx1: icon("wrapped-gift", 150),
    mrth_icon_bx2: picture(150, 150, drawEmoji("wrapped-gift", 8, 8, 134, 2, 'opacity=".45"')),
  },
  // The money box, at first and once it's more than half full.
  "activity/new_ui/415/": {
    pig1: picture(300, 300, drawEmoji("coin", 118, 2, 64, 2) + moneyPig(0.9)),
    pig2: picture(300, 300, drawEmoji("coin", 20, 14, 74, 2) + drawEmoji("coin", 206, 14, 74, 2) + drawEmoji("coin", 113, -4, 74, 2) + moneyPig(1)),
    stage: plate(580, 340, 30, tones.pink[1], tones.pink[2], tones.pink[0]),
  },
  "activity/new_ui/420/": { day: plate(300, 236, 28, tones.blue[1], tones.blue[2], tones.blue[0]), last: plate(300, 236, 28, tones.yellow[1], tones.orange[2], tones.yellow[0]) },
  // A slot that players fill.
  "activity/new_ui/427/": {
    slot: plate(92, 92, 20, "#2e3060", "#3a3d78", "#8b92d6"), plus: icon("plus", 64), swap: medal("counterclockwise-arrows-button", "blue"),
  },
  "activity/new_ui/21/": { safe: picture(180, 180, drawEmoji("shield", 10, 4, 160) + drawEmoji("paw-prints", 56, 48, 68)) },
  // The first recharge: its stage, and a day's row, which lights up once it's due.
  "activity/new_ui/345/auto/": {
    stage: stage("orange", "red"),
    sc_img_ditiao1: plate(620, 146, 24, "#6b72bb", "#585ea8", "#8b92d6"),
    sc_img_ditiao2: plate(620, 146, 24, "#ffb94d", "#f28a2e", "#ffe39a"),
  },
  // Timed offers: those of the first days, and the others by their activities.
  "activity/new_ui/16/": {
    blue: stage("blue", "purple"), green: stage("green", "teal"), purple: stage("purple", "pink"), gold: stage("yellow", "orange"),
    teal: stage("teal", "blue"), pink: stage("pink", "purple"),
  },
  // Tabs of the day's recharge, chosen and not, in two colours by turns.
  "activity/new_ui/417/": {
    mrsc_img_xz: tab("yellow"),
    mrsc_img_xz02: tab("night"),
    mrsc_img_weixz02: tab("orange"),
    mrsc_img_weixz: tab("purple"),
  },
  // The carnival: its points, and its days' tabs: chosen, and not chosen in the second week and the first.
  "activity/new_ui/407/": {
    score: star("gold", 96, true),
    "auto/": { qtkh_img_yeqian1: tab("yellow", 96, 104), qtkh_img_yeqian2: tab("teal", 96, 104), qtkh_img_yeqian3: tab("pink", 96, 104) },
  },
  "resources/ui/module_open/": { carnival: medal("party-popper", "pink") },
  "activity/new_ui/8/auto/": {
    mrqd_img_hdk1: plate(96, 96, 22, "#ffb94d", "#f28a2e", "#ffe39a"),
    mrqd_img_hdk2: plate(96, 96, 22, "#6b72bb", "#585ea8", "#8b92d6"),
  },
} satisfies Pictures;
