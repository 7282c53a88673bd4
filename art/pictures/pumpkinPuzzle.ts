import { drawEmoji, gradient, type Pictures, rect } from "../kit";
import { sun } from "../scenes";
import { boxes, dogs, dots, puzzle } from "../puzzle";

export default {
  ...puzzle(
    "activity/new_ui/3346/auto/", "mywz_img_pintu", "activity/new_ui/3346/mywz_img_ptbg", ["#f28a2e", "#a8501a", "#ffd08a"],
    rect(0, 0, 600, 450, 0, gradient("#3a1f5c", "#f28a4a")) + dots("#ffe6a8") + sun(470, 110, "#ffe6a8", 60) + rect(0, 340, 600, 110, 0, "#4a2f4f") +
      drawEmoji("jack-o-lantern", 10, 300, 140) + drawEmoji("jack-o-lantern", 460, 310, 130) + dogs([1004, 130, 170, 200], [1007, 280, 180, 200]) + drawEmoji("ghost", 40, 60, 110) + drawEmoji("candy", 250, 370, 70) + drawEmoji("lollipop", 350, 370, 70) + drawEmoji("bat", 240, 40, 90),
  ),
  "activity/new_ui/3346/auto1/": boxes("mywz_icon_lb1", "mywz_icon_lb2"),
} satisfies Pictures;
