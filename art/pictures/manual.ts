// Background of the trainer's manual. It repeats downwards without a seam.
import { circle, ink, picture, rect, type Pictures } from "../kit";
import { bush, ellipse, flower, kennel, rock, type Shades, things, tree, tuft } from "../scenes";

const leaf: Shades = ["#3f9a4c", "#5fc05a", "#9be37f"];
const [plank, red, grey]: Shades[] = [["#a8683a", "#d08a50", "#eeb478"], ["#b03a3a", "#e2566b", "#ff9a9a"], ["#7d86a8", "#a9b1cf", "#d6dcef"]];
const stripes = Array.from({ length: 4 }, (_, i) => rect(0, i * 180.5, 720, 90.25, 0, "#ffffff", 'opacity=".05"')).join("");

export default {
  "summoner/new_ui/": {
    ground: picture(
      720,
      722,
      rect(0, 0, 720, 722, 0, "#67c163") + stripes + ellipse(330, 330, 250, 150, "#ffffff", 'opacity=".07"') + tree([64, 320, 0.95], leaf) +
        kennel([612, 330, 0.8], plank!, red!) + bush([648, 600, 0.9], leaf) + rock([70, 690, 0.8], grey!) + bush([38, 96, 0.6], leaf) +
        things(["tennis", 470, 200, 40], ["bone", 250, 440, 46], ["construction", 330, 260, 62], ["soccer-ball", 520, 470, 46], ["construction", 120, 600, 62], ["flying-disc", 430, 640, 50]) +
        flower([420, 60, 0.9], "#ff9ac0") + flower([450, 74, 0.7], "#ffffff") + flower([650, 430, 0.9], "#c79bff") + flower([210, 700, 0.8], "#ffd65c") +
        tuft([300, 90, 1], "#4aa854") + tuft([560, 120, 0.9], "#4aa854") + tuft([180, 380, 0.9], "#4aa854") + tuft([600, 690, 1], "#4aa854"),
    ),
    mark: picture(24, 24, circle(12, 12, 11, ink) + circle(12, 12, 8, "#ffffff")),
  },
} satisfies Pictures;
