// The tutorial's finger and what it draws around things.
import { circle, cream, icon, picture, type Pictures, rect, stroke } from "../kit";

/** Dots that grow towards the corners, as comics are printed. */
const dots = Array.from({ length: 30 * 66 }, (_, i) => {
  const [x, y] = [(i % 30) * 24 + (Math.floor(i / 30) % 2) * 12, Math.floor(i / 30) * 24];
  return [x, y, Math.hypot((x - 360) / 360, (y - 800) / 800) * 11 - 7] as const;
});

export default {
  "guide/new_ui/": {
    paper: picture(720, 1600, rect(0, 0, 720, 1600, 0, cream) + dots.map(([x, y, size]) => (size > 1 ? circle(x, y, Number(size.toFixed(1)), "#ffd9a0") : "")).join("")),
    finger: icon("backhand-index-pointing-up", 128),
    halo: picture(160, 160, circle(80, 80, 68, "none", `${stroke("#ffffff", 14)} opacity=".5"`) + circle(80, 80, 68, "none", stroke("#ffd65c", 7))),
  },
} satisfies Pictures;
