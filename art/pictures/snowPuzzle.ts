import { drawEmoji, gradient, type Pictures, rect } from "../kit";
import { pine, type Shades, sun } from "../scenes";
import { boxes, dogs, dots, puzzle } from "../puzzle";

const leaves: Shades = ["#2d6a5a", "#459a76", "#d8f0ff"];

export default {
  ...puzzle(
    "activity/new_ui/5346/auto/", "sdqd_img_pintu", "activity/new_ui/5346/sdqd_img_ptbg", ["#57a0d8", "#2a5a8f", "#d8f0ff"],
    rect(0, 0, 600, 450, 0, gradient("#24407a", "#8fc4e8")) + dots("#ffffff") + sun(90, 90, "#f4fbff", 46) + rect(0, 330, 600, 120, 0, "#eef8ff") +
      pine([90, 360, 1.2], leaves) + pine([530, 350, 1.1], leaves) + drawEmoji("christmas-tree", 220, 120, 180) + dogs([1001, 110, 220, 180], [1008, 320, 220, 180]) + drawEmoji("snowman", 470, 300, 120) + drawEmoji("wrapped-gift", 260, 340, 90),
  ),
  "activity/new_ui/5346/auto1/": boxes("sdqd_icon_libao1", "sdqd_icon_libao2"),
} satisfies Pictures;
