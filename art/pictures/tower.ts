// The towers of glory.
import type { Picture } from "../../tools/art/atlas";
import { circle, gradient, icon, ink, path, picture, type Pictures, rect, stroke } from "../kit";
import { bush, cloud, ellipse, flower } from "../scenes";

const edge = stroke(ink, 5);
const WIDE = 640;

interface Look {
  wall: readonly [top: string, bottom: string];
  stone: string;
  ledge: string;
  window: string;
}

const dark: Look = { wall: ["#6a62a8", "#544d8e"], stone: "#7a72b8", ledge: "#8f88c8", window: "#3a3468" };
const lit: Look = { wall: ["#f0c98a", "#dca768"], stone: "#f7dcaa", ledge: "#fff0cf", window: "#fff3a8" };

const stones: readonly [x: number, y: number, wide: number][] = [
  [66, 26, 54], [520, 40, 52], [90, 128, 44], [500, 150, 60], [70, 176, 40], [548, 92, 34], [300, 20, 46], [336, 176, 50],
];
const ledge = (y: number, colour: string): string => rect(14, y, WIDE - 28, 28, 10, colour, edge) + rect(26, y + 5, WIDE - 52, 6, 3, "#fff", 'opacity=".35"');
const window = (x: number, { window: glass, ledge: frame }: Look): string =>
  path(`M${x - 46} 168V76a46 46 0 0 1 92 0V168z`, frame, edge) + path(`M${x - 32} 160V78a32 32 0 0 1 64 0V160z`, glass, stroke(ink, 4)) + path(`M${x} 48V160M${x - 32} 100H${x + 32}`, "none", stroke(ink, 4));

/** A storey, whose window is on the guardian's side or on the other one. */
const storey = (look: Look, x: number): Picture =>
  picture(
    WIDE,
    230,
    rect(44, -6, WIDE - 88, 242, 0, gradient(...look.wall), edge) + stones.map(([at, y, wide]) => rect(at, y, wide, 20, 7, look.stone, 'opacity=".8"')).join("") + window(x, look) + window(WIDE - x, look) + ledge(200, look.ledge),
  );

const battlement = Array.from({ length: 6 }, (_, i) => rect(26 + i * 104, 148, 68, 60, 8, lit.wall[0], edge)).join("");
const leaf = ["#3f9a4c", "#5fbf58", "#9fe27a"] as const;

export default {
  "champion/new_ui/mainView/": {
    pt_img_weitongguan: storey(dark, 124),
    pt_img_weitongguan2: storey(dark, 150),
    pt_img_yitonguan1: storey(lit, 124),
    pt_img_yitonguan2: storey(lit, 150),
    roof: picture(WIDE, 230, battlement + ledge(200, lit.ledge)),
    ground: picture(
      720,
      460,
      path("M0 210Q180 176 360 190T720 206V460H0z", gradient("#8fdc8a", "#4ba35c")) + path("M250 460L300 200H420L470 460z", "#f0dcaa") + path("M84 -6H636V200H84z", gradient(...lit.wall), edge) +
        path("M280 200V104a80 80 0 0 1 160 0V200z", "#8a5a3c", edge) + path("M360 26V200", "none", stroke(ink, 4)) + circle(344, 124, 6, "#ffd24d", stroke(ink, 3)) + circle(376, 124, 6, "#ffd24d", stroke(ink, 3)) +
        bush([70, 236, 0.9], leaf) + bush([650, 240, 1], leaf) + flower([160, 262, 0.9], "#ffffff") + flower([560, 270, 0.9], "#ff9ac0"),
    ),
    shine: picture(220, 220, circle(110, 110, 108, "#fff3a8", 'opacity=".22"') + circle(110, 110, 78, "#fff3a8", 'opacity=".35"')),
    place: picture(170, 50, ellipse(85, 25, 80, 20, "#fff3a8", 'opacity=".35"') + ellipse(85, 25, 62, 15, "none", stroke("#fff3a8", 4))),
    records: icon("magnifying-glass-tilted-left", 64),
  },
  "resources/new_ui/common/common/": { common_icon_pwsbx5: icon("wrapped-gift"), common_icon_pwsbxdk5: icon("package") },
  "champion/scene/": {
    sky: picture(720, 1800, rect(0, 0, 720, 1800, 0, gradient("#34407f", "#f5a97f")) + Array.from({ length: 26 }, (_, i) => circle((i * 211) % 720, 40 + ((i * 97) % 620), 2 + (i % 3), "#fff", 'opacity=".7"')).join("") + Array.from({ length: 9 }, (_, i) => cloud(((i * 317) % 700) - 80, 420 + i * 150, 0.8 + (i % 3) * 0.3, 0.3)).join("") + ellipse(360, 1790, 520, 130, "#fff", 'opacity=".25"')),
  },
} satisfies Pictures;
