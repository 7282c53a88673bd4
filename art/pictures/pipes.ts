// The pieces of the water puzzle, drawn along the sides that they join.
import type { Picture } from "../../tools/art/atlas";
import { PipeType, SIDES } from "@/rules/pipes";
import { backdrop, circle, drawEmoji, ink, path, picture, type Pictures, rect, stroke } from "../kit";

const [MIDDLE, REACH] = [60, 51.5];
const outOf = (side: number): readonly [number, number] => {
  const way = ((90 - 60 * side) * Math.PI) / 180;
  return [MIDDLE + REACH * Math.cos(way), MIDDLE - REACH * Math.sin(way)];
};
/** Two sides are joined by a curve, others meet in the middle. */
const route = (sides: readonly number[]): string => {
  const [[x, y], other] = [outOf(sides[0]!), sides[1]];
  if (sides.length !== 2) return sides.map((side) => `M${MIDDLE} ${MIDDLE}L${outOf(side).join(" ")}`).join("");
  return `M${x} ${y}Q${MIDDLE} ${MIDDLE} ${outOf(other!).join(" ")}`;
};
/** Flat ends, as pieces meet at their edges. */
const along = (way: string, color: string, width: number): string =>
  path(way, "none", stroke(color, width).replace('linecap="round"', 'linecap="butt"'));
const pipe = (type: PipeType): Picture => {
  const way = route(SIDES[type]!);
  const tube = along(way, ink, 40) + along(way, "#8b93b8", 31) + along(way, "#c9cfe8", 19);
  return picture(120, 120, tube);
};
/** Water that has come in by a side, which is on top. */
const water = (type: PipeType, entrySide: number): Picture => {
  const way = route(SIDES[type]!.map((side) => side - entrySide));
  return picture(120, 120, along(way, "#2f8fe8", 20) + along(way, "#8fe0ff", 7));
};
/** Drawn apart from the pieces, to stay upright when these are turned. */
const ends = {
  [`end_${PipeType.Start}`]: circle(60, 60, 34, ink) + circle(60, 60, 29, "#3b93ea") + drawEmoji("droplet", 38, 36, 44, 2),
  [`end_${PipeType.End}`]: circle(60, 60, 36, ink) + circle(60, 60, 31, "#f0a83b") + drawEmoji("bathtub", 34, 34, 52, 2),
  [`reached_${PipeType.Start}`]: circle(60, 60, 29, "#8fe0ff", 'opacity=".5"'),
  [`reached_${PipeType.End}`]: circle(60, 60, 31, "#57c94f", 'opacity=".85"') + drawEmoji("dog-face", 34, 32, 52, 2),
};
const all = [1, 2, 3, 4, 5, 6, 7, 8, 9];
const hexagon = (x: number, y: number, size: number, fill: string): string => {
  const corners = [0, 60, 120, 180, 240, 300].map((angle) => (angle * Math.PI) / 180);
  return path(`M${corners.map((angle) => `${(x + size * Math.cos(angle)).toFixed(1)} ${(y + size * Math.sin(angle)).toFixed(1)}`).join("L")}z`, fill);
};

export default {
  "miniGameWaterPipe/bg/": { jsg_bg_bg1: backdrop("#2f7dc8", "#1f3f86") },
  "miniGameWaterPipe/ui/": {
    ...Object.fromEntries(all.flatMap((type) => [
      [`pipe_${type}`, pipe(type)], ...SIDES[type]!.map((side, entry) => [`water_${type}_${entry}`, water(type, side)]),
    ])),
    ...Object.fromEntries(Object.entries(ends).map(([name, end]) => [name, picture(120, 120, end)])),
    hexagon: picture(122, 108, hexagon(61, 54, 59, ink) + hexagon(61, 54, 54, "#3b4a94") + hexagon(61, 51, 50, "#5566b8")),
    lock: picture(26, 26, rect(4, 10, 18, 14, 4, "#ffd65c", stroke(ink, 2)) + path("M8 11V8a5 5 0 0 1 10 0V11", "none", stroke(ink, 3))),
    bubble: picture(40, 40, circle(20, 20, 17, "#fff", 'fill-opacity=".12"') + circle(20, 20, 17, "none", `${stroke("#d9f0ff", 3)} opacity=".6"`) + circle(14, 13, 4, "#fff", 'opacity=".7"')),
    tap: picture(
      62, 62, circle(31, 31, 22, "none", stroke(ink, 15)) + path("M31 12V50M12 31H50", "none", stroke(ink, 14)) + circle(31, 31, 22, "none", stroke("#f0584b", 8)) +
        path("M31 12V50M12 31H50", "none", stroke("#f0584b", 7)) + circle(31, 31, 7, "#ffd65c", stroke(ink, 3)),
    ),
  },
} satisfies Pictures;
