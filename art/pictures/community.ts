// The players' community outside the game.
import { icon, line, picture, rect, type Pictures } from "../kit";

export default {
  "communityWelfare/new_ui/": {
    friends: icon("speech-balloon", 200), live: icon("clapper-board", 300),
    due: picture(140, 176, rect(5, 5, 130, 166, 22, "none", line("#ffd65c", 7)), 40),
  },
} satisfies Pictures;
