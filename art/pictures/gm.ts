// The developers' console, and the recording of the screen.
import { draw, ink, line, path, picture, roundButton, star, type Pictures } from "../kit";

export default {
  "gm/new_ui/": {
    wrench: roundButton("purple", draw("wrench", 16, 16, 40, 2)),
    play: picture(36, 36, path("M10 6l20 12l-20 12z", "#fff", line(ink, 4))),
    star_on: star("gold", 44, true),
    star_off: star("grey", 44, true),
  },
  "main/new_ui/record": roundButton("red", draw("movie-camera", 16, 16, 40, 2)),
} satisfies Pictures;
