// The leak below the water puzzle.
import type { Model, Motion } from "../../tools/art/skeleton";
import { circle, icon, ink, path, picture, rect, stroke } from "../kit";

const drops = [-70, -40, -12, 12, 40, 70].map((x, i) => ({ name: `drop${i}`, x, height: 26 + ((i * 17) % 30) }));
const drop = icon("droplet", 30);
const cracked = picture(
  170, 50,
  rect(18, 7, 134, 36, 4, ink) + rect(18, 12, 134, 26, 0, "#8b93b8") + rect(18, 15, 134, 14, 0, "#c9cfe8") + [4, 144].map((x) => rect(x, 2, 22, 46, 5, "#8b93b8", stroke(ink, 5))).join("") +
    path("M76 13L88 22L80 28L92 38", "none", stroke(ink, 5)) + circle(88, 33, 4, "#8fe0ff"),
);

const drip: Motion = {
  seconds: 1.6,
  size: { drop2: [[0, 0], [0.7, 0.7], [1, 1], [0.9, 1.1], [0.9, 1.1]] },
  move: { drop2: [[12, -14], [12, -16], [12, -20], [12, -40], [12, -90]] },
  fade: { drop2: [1, 1, 1, 1, 0] },
};
const gush: Motion = {
  seconds: 0.8,
  move: Object.fromEntries(drops.map(({ name, x, height }) => [name, [[0, -4], [x * 0.5, height], [x, height * 0.6], [x * 1.3, -80]]])),
  fade: Object.fromEntries(drops.map(({ name }) => [name, [1, 1, 1, 0]])),
};

export default {
  "miniGameWaterPipe/effect/ui_xiushuiguan": {
    parts: { ...Object.fromEntries(drops.map(({ name }) => [name, { shows: drop, hidden: true }])), pipe: { shows: cracked } },
    motions: {
      shui: { ...drip, show: { drop2: [[0, "drop2"]] } },
      ui_xiushuiguan: { ...gush, show: Object.fromEntries(drops.map(({ name }) => [name, [[0, name]]])) },
    },
  },
} satisfies Record<string, Model>;
