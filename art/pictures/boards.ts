// Islands with a way around them, drawn along the boards' rings.
import { ActVIew343Config } from "@/rules/activity/dice";
import { circle, drawEmoji, gradient, ink, path, picture, type Pictures, stroke, type Tone, tones } from "../kit";
import { ellipse } from "../scenes";

type Place = readonly [emoji: string, x: number, y: number, size: number];

/** The grid's unit, as the page has it, and the middle of the picture. */
const [WIDTH, HEIGHT, MIDDLE_X, MIDDLE_Y] = [65, 47, 420, 380];
const SHORE = "#ffe9b0";

/** Land along the ring, its stones in two colours by turns, and the sea in its middle. */
function island(board: string, land: readonly [soil: string, grass: string, light: string], stones: readonly [Tone, Tone], ...things: readonly Place[]): Pictures[string] {
  const { startPoint, posArr } = ActVIew343Config[board]!;
  const points = posArr.map(([[x, y]]) => [MIDDLE_X + startPoint[0] + x * WIDTH, MIDDLE_Y - startPoint[1] - y * HEIGHT] as const);
  const way = (fall: number, colour: string, width: number, more = ""): string =>
    path(`M${points.map(([x, y]) => `${x.toFixed(0)} ${(y + fall).toFixed(0)}`).join("L")}z`, "none", stroke(colour, width) + more);
  const stone = ([x, y]: readonly [number, number], i: number): string => {
    const [light, middle, dark] = tones[i ? stones[i % 2]! : "gold"];
    const shape = (fall: number, fill: string, size: number): string =>
      path(`M${x} ${y + fall - 26}L${x + 37} ${y + fall}L${x} ${y + fall + 26}L${x - 37} ${y + fall}z`, fill, stroke(fill, size));
    return shape(10, ink, 24) + shape(8, dark, 18) + shape(0, middle, 18) + shape(-1, light, 8);
  };
  const [soil, grass, light] = land;
  const flag = points[0]!;
  return picture(
    2 * MIDDLE_X, 2 * MIDDLE_Y,
    way(34, "#ffffff", 142, ' opacity=".35"') + way(26, soil, 126) + way(8, SHORE, 128) + way(0, grass, 116) + way(-2, light, 84, ' opacity=".55"') +
      things.map(([emoji, x, y, size]) => ellipse(x, y, size * 0.36, size * 0.09, ink, 'opacity=".18"') + drawEmoji(emoji, x - size / 2, y - size * 0.94, size, 2)).join("") +
      points.map(stone).join("") + drawEmoji("chequered-flag", flag[0] - 17, flag[1] - 20, 34, 0),
  );
}

const sea = (top: string, bottom: string): Pictures[string] =>
  picture(
    720, 1000,
    path("M0 0H720V1000H0z", gradient(top, bottom)) +
      Array.from({ length: 16 }, (_, i) => {
        const [x, y] = [(i * 197) % 680, 210 + ((i * 131) % 760)];
        return path(`M${x} ${y}q14 -12 28 0t28 0`, "none", `${stroke("#fff", 5)} opacity=".3"`);
      }).join(""),
  );
const meadow = ["#8a5a3c", "#6fc95f", "#b8ec8a"] as const;

/** Buildings for bundles of rewards. */
const buildings = Object.fromEntries(
  Object.entries({ kennel: "house-with-garden", castle: "castle", wheel: "ferris-wheel", tent: "circus-tent" }).map(([name, emoji]) => [
    name, picture(128, 128, ellipse(64, 114, 50, 12, ink, 'opacity=".25"') + drawEmoji(emoji, 6, 2, 116, 3)),
  ]),
);

export default {
  "activity/ui/343/": {
    sea: sea("#7fe3f5", "#2f8fdc"),
    ywly_bg_ywly: island("ywly_bg_ywly", meadow, ["white", "teal"], ["palm-tree", 200, 300, 110], ["palm-tree", 720, 620, 120], ["sailboat", 470, 540, 84]),
  },
  "activity/ui/343/ui/": {
    ...buildings,
    bubble: picture(96, 104, path("M40 88L48 102L56 88z", "#fff", stroke("#fff", 4)) + circle(48, 46, 44, "#fff", 'opacity=".92"') + circle(48, 46, 39, "#d8f1ff", 'opacity=".75"') + ellipse(34, 26, 12, 7, "#fff")),
  },
  "activity/new_ui/343/": {
    sea: sea("#ffd98a", "#f28a4e"),
    ssy_bg_dafuweng: island("ssy_bg_dafuweng", ["#8a4a3c", "#f2b35a", "#ffe39a"], ["white", "orange"], ["jack-o-lantern", 470, 560, 100]),
  },
  "activity/new_ui/3343/": {
    sea: sea("#ffc4ec", "#a765f5"),
    qrjhd_bg_lqxy: island("qrjhd_bg_lqxy", ["#7a4a8a", "#f79ad0", "#ffd0ec"], ["white", "pink"], ["cherry-blossom", 420, 372, 90]),
  },
  "activity/new_ui/2343/": {
    sea: sea("#5a6be0", "#2a2f78"),
    ldch_bg_drcp: island("ldch_bg_drcp", ["#3b347f", "#7a6cc8", "#b0a5f0"], ["white", "purple"], ["crescent-moon", 470, 540, 90]),
  },
  "activity/new_ui/2343/auto/": buildings,
  "activity/new_ui/4343/": {
    sea: sea("#c9a5ff", "#5a6be0"),
    mywz_bg_mhly: island("mywz_bg_mhly", ["#7a4a8a", "#f7a8d8", "#ffd9f0"], ["white", "pink"], ["balloon", 190, 300, 100], ["lollipop", 720, 620, 100], ["carousel-horse", 470, 540, 100]),
  },
  "shuzhi/item/": { die: "game-die" },
} satisfies Pictures;
