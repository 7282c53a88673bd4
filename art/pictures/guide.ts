// The tutorial's finger and what it draws around things.
import { circle, icon, line, picture, type Pictures } from "../kit";

export default {
  "guide/new_ui/": {
    finger: icon("backhand-index-pointing-up", 128),
    halo: picture(160, 160, circle(80, 80, 68, "none", `${line("#ffffff", 14)} opacity=".5"`) + circle(80, 80, 68, "none", line("#ffd65c", 7))),
  },
} satisfies Pictures;
