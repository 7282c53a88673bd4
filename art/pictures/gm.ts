// The developers' console.
import { draw, ink, line, path, picture, roundButton, star, type Pictures } from "../kit";

export default {
  "gm/new_ui/": {
    wrench: roundButton("purple", draw("wrench", 16, 16, 40, 2)),
    play: picture(36, 36, path("M10 6l20 12l-20 12z", "#fff", line(ink, 4))),
    star_on: star("gold", 44, true),
    star_off: star("grey", 44, true),
  },
} satisfies Pictures;
