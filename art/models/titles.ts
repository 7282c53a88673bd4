// Badges of the finest titles, which move, and the glitter around them.
import type { Picture } from "../../tools/art/atlas";
import type { Model } from "../../tools/art/skeleton";
import { path, picture } from "../kit";
import gear from "../pictures/gear";

const badges = gear["shuzhi/title/"] as Record<string, Picture>;
const glint = picture(48, 48, path("M24 1Q27 21 47 24Q27 27 24 47Q21 27 1 24Q21 21 24 1z", "#fffbe0"));
const places: [x: number, y: number][] = [[-128, 22], [-70, -34], [-30, 34], [58, 26], [96, -30], [132, 16]];

const live = (place: number): [string, Model] => [
  `shuzhi/title/live_${place}/live_${place}`,
  {
    parts: { badge: { shows: badges[place]! } },
    motions: { [`live_${place}`]: { seconds: 1.8, size: { badge: [[1, 1], [1.04, 1.04], [1, 1]] }, move: { badge: [[0, 0], [0, 4], [0, 0]] } } },
  },
];

export default {
  ...Object.fromEntries([8, 9, 10].map(live)),
  "shuzhi/title/glitter/glitter": {
    parts: Object.fromEntries(places.map((at, i) => [`glint${i}`, { at, shows: glint }])),
    motions: {
      glitter: {
        seconds: 2.4,
        size: Object.fromEntries(places.map((_, i) => [`glint${i}`, Array.from({ length: 7 }, (_, key): [number, number] => (key === ((i * 5) % 6) ? [1, 1] : [0, 0]))])),
        turn: Object.fromEntries(places.map((_, i) => [`glint${i}`, [0, 90]])),
      },
    },
  },
} satisfies Record<string, Model>;
