// What moves on the pages of events.
import type { Model } from "../../tools/art/skeleton";
import { draw, icon, picture, rays } from "../kit";

/** A thing in front of its light, with others that float around it. */
const floating = (name: string, thing: string, ...around: string[]): Model => {
  const places = around.map((_, i): [number, number] => [(i % 2 ? 1 : -1) * (104 + 12 * i), 60 - 46 * i]);
  return {
    parts: {
      rays: { shows: picture(300, 300, rays(300, "#fff6b8", "#ffffff")) },
      thing: { shows: picture(190, 190, draw(thing, 10, 10, 170)) },
      ...Object.fromEntries(around.map((one, i) => [`around${i}`, { shows: icon(one, 72), at: places[i] }])),
    },
    motions: {
      [name]: {
        seconds: 3,
        turn: { rays: [0, 15, 30], thing: [-3, 3, -3], ...Object.fromEntries(around.map((_, i) => [`around${i}`, i % 2 ? [8, -8, 8] : [-8, 8, -8]])) },
        move: { thing: [[0, 0], [0, 12], [0, 0]], ...Object.fromEntries(around.map((_, i) => [`around${i}`, [[0, 0], [0, i % 2 ? 18 : -14], [0, 0]]])) },
      },
    },
  };
};

export default {
  "activity/new_ui/12/spine/ui_zhongqiu/ui_zhongqiu": floating("ui_zhongqiu", "rabbit-face", "moon-cake", "moon-cake"),
} satisfies Record<string, Model>;
