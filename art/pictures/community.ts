// The players' community outside the game.
import { drawEmoji, icon, paw, picture, type Pictures, rect, stroke, tones } from "../kit";

export default {
  "communityWelfare/new_ui/": {
    forum: picture(200, 200, drawEmoji("speech-balloon", 10, 10, 180) + `<g transform="translate(100 96) scale(.72)">${paw(tones.orange[1])}</g>`),
    fans: icon("megaphone", 200), share: icon("wrapped-gift", 200), live: icon("clapper-board", 300),
    due: picture(140, 176, rect(5, 5, 130, 166, 22, "none", stroke("#ffd65c", 7)), 40),
  },
} satisfies Pictures;
