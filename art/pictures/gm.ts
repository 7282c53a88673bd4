// The developers' console, and the recording of the screen.
import { drawEmoji, ink, path, picture, type Pictures, roundButton, star, stroke } from "../kit";

export default {
  "gm/new_ui/": {
    wrench: roundButton("purple", drawEmoji("wrench", 16, 16, 40, 2)),
    play: picture(36, 36, path("M10 6l20 12l-20 12z", "#fff", stroke(ink, 4))),
    star_on: star("gold", 44, true),
    star_off: star("grey", 44, true),
  },
  "main/new_ui/record": roundButton("red", drawEmoji("movie-camera", 16, 16, 40, 2)),
} satisfies Pictures;
