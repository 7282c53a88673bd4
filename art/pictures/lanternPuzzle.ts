import { drawEmoji, gradient, type Pictures, rect } from "../kit";
import { boxes, dogs, dots, puzzle } from "../puzzle";

export default {
  ...puzzle(
    "activity/new_ui/4346/auto/", "ldch_img_pintu", "activity/new_ui/4346/ldch_img_ptbg", ["#d9566a", "#8a2a3f", "#ffb0a0"],
    rect(0, 0, 600, 450, 0, gradient("#7a1f3f", "#f2705a")) + dots("#ffe27a") + drawEmoji("sparkles", 30, 40, 140) + drawEmoji("sparkles", 420, 40, 150) + drawEmoji("glowing-star", 260, 30, 80) + rect(0, 350, 600, 100, 0, "#5c1f36") +
      dogs([1002, 50, 190, 190], [1006, 200, 160, 220], [1009, 370, 190, 190]) + drawEmoji("firecracker", 10, 340, 90) + drawEmoji("red-envelope", 270, 370, 70) + drawEmoji("firecracker", 500, 340, 90),
  ),
  "activity/new_ui/4346/auto1/": boxes("ldch_icon_lb1", "ldch_icon_lb2"),
} satisfies Pictures;
