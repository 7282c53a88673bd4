import type { Model } from "../../tools/art/skeleton";
import { path, picture, stroke } from "../kit";
import { singleEffect } from "./bursts";

/** Where lights twinkle on the ground, and where waves roll, from its middle. */
const GLINTS = [[-300, 320], [-170, 130], [-250, -90], [-320, -330], [-60, 390], [20, -20], [-40, -280], [150, 240], [250, 60], [310, 380], [190, -190], [300, -380]] as const;
const WAVES = [[-240, 400], [120, 330], [-90, 210], [230, 120], [-280, 40], [60, -60]] as const;
const LIGHTS = 4;

const glint = picture(44, 44, path("M22 2L26 18L42 22L26 26L22 42L18 26L2 22L18 18z", "#fff", 'opacity=".9"'));
const wave = picture(150, 30, path("M6 20q23 -16 46 0t46 0t46 0", "none", `${stroke("#fff", 6)} opacity=".8"`));

/** By turns a quarter of them lights up. */
const glints: Model = {
  parts: Object.fromEntries(GLINTS.map(([x, y], i) => [`glint${i}`, { at: [x, y], shows: glint }])),
  motions: {
    ui_hdlx_cj: {
      seconds: 4.8,
      fade: Object.fromEntries(GLINTS.map((_, i) => [`glint${i}`, Array.from({ length: 2 * LIGHTS + 1 }, (_key, key) => Number(key % (2 * LIGHTS) === 2 * (i % LIGHTS) + 1))])),
    },
  },
};
const waves: Model = {
  parts: Object.fromEntries(WAVES.map(([x, y], i) => [`wave${i}`, { at: [x, y], shows: wave }])),
  motions: {
    ui_xcqf: {
      seconds: 6,
      move: Object.fromEntries(WAVES.map((_, i) => [`wave${i}`, i % 2 ? [[-40, 0], [40, -14], [-40, 0]] : [[40, 0], [-40, -14], [40, 0]]])),
      fade: Object.fromEntries(WAVES.map((_, i) => [`wave${i}`, i % 2 ? [0.2, 1, 0.2] : [1, 0.2, 1]])),
    },
  },
};

export default {
  "activity/new_ui/348/spine/ui_hdlx_cj/ui_hdlx_cj": glints,
  "activity/new_ui/348/spine/ui_xcqf/ui_xcqf": waves,
  // A place that the player reaches, and a box that holds twice as much.
  ...Object.fromEntries([
    singleEffect("activity/new_ui/348/spine/ui_hdlx/ui_hdlx_dianji", "yellow", "burst"),
    singleEffect("activity/new_ui/348/spine/ui_hdlx/ui_hdlx_sbjl", "green", "burst"),
  ]),
} satisfies Record<string, Model>;
