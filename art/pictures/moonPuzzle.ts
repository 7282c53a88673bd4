import { drawEmoji, gradient, move, type Pictures, rect } from "../kit";
import { hill, sun } from "../scenes";
import { boxes, dogs, dots, puzzle } from "../puzzle";

export default {
  ...puzzle(
    "activity/new_ui/346/auto2/", "bfly_img_pintu", "activity/new_ui/346/bfly_img_ptbg", ["#6b58b8", "#3b2f7a", "#b9a8e8"],
    rect(0, 0, 600, 450, 0, gradient("#2c2a6b", "#8f6fc4")) + dots("#fff") + sun(300, 150, "#fff0b8", 96) + move(0, 0, hill(340, "M0 20Q150 -40 300 0T600 10V600H0z", "#5aa06a", "#2d5f54")) +
      dogs([1001, 60, 200, 200], [1003, 200, 170, 220], [1005, 350, 200, 200]) + drawEmoji("moon-cake", 40, 384, 60) + drawEmoji("red-paper-lantern", 500, 60, 80) + drawEmoji("red-paper-lantern", 20, 60, 80),
  ),
  "activity/new_ui/346/auto/": boxes("bfly_icon_lb1", "bfly_icon_lb2"),
} satisfies Pictures;
