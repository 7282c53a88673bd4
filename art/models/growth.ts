// What shines around a hero who has come or grown.
import type { Model } from "../../tools/art/skeleton";
import { circle, path, picture, star, type Tone, tones } from "../kit";

const ray = (colour: string) => path("M0 0L-24 -330Q0 -340 24 -330z", colour, 'opacity=".34"');
const wheel = (colour: string, core: string) =>
  picture(
    680,
    680,
    Array.from({ length: 14 }, (_, i) => `<g transform="translate(340 340) rotate(${(i * 360) / 14})">${ray(colour)}</g>`).join("") +
      [210, 150, 90].map((radius) => circle(340, 340, radius, core, 'opacity=".18"')).join(""),
  );

const places = Array.from({ length: 10 }, (_, i) => ({ name: `star${i}`, x: Math.cos((i * Math.PI) / 5) * 250, y: Math.sin((i * Math.PI) / 5) * 210 }));

/** Rays that burst open with stars, and then turn. */
function shine(tone: Tone, [burst, stars, turning]: readonly [string, string, string]): Model {
  const [light, middle] = tones[tone];
  const each = <T>(of: (place: (typeof places)[number], i: number) => T) => Object.fromEntries(places.map((place, i) => [place.name, of(place, i)]));
  return {
    parts: { rays: { shows: wheel(light, middle) }, ...each(({ x, y }, i) => ({ at: [x, y] as [number, number], shows: star(tone, i % 2 ? 44 : 64, true) })) },
    motions: {
      [burst]: {
        seconds: 0.6,
        size: { rays: [[0, 0], [1.25, 1.25], [1, 1]], ...each(() => [[0, 0], [1.7, 1.7], [1, 1]] as [number, number][]) },
        move: each(({ x, y }) => [[-x, -y], [x * 0.2, y * 0.2], [0, 0]] as [number, number][]),
      },
      ...(stars && { [stars]: { seconds: 0.6, size: { rays: [[0, 0], [0, 0]], ...each(() => [[0, 0], [1.4, 1.4], [0, 0]] as [number, number][]) } } }),
      [turning]: {
        seconds: 6,
        turn: { rays: [0, 26, 0] },
        size: { rays: [[1, 1], [1.08, 1.08], [1, 1]], ...each((_, i) => (i % 2 ? [[0.5, 0.5], [1.1, 1.1], [0.5, 0.5]] : [[1.1, 1.1], [0.5, 0.5], [1.1, 1.1]]) as [number, number][]) },
      },
    },
  };
}

const reveal = ["ui_hdxwj_jingying_chuxian_1", "ui_hdxwj_jingying_chuxian_2", "ui_hdxwj_jingying_xunhuan"] as const;

export default {
  "hero/new_ui/spine/ui_shengxing/ui_shengxing": shine("gold", ["ui_shengxing_chuxian", "", "ui_shengxing_xunhuan"]),
  ...Object.fromEntries(
    Object.entries({ 4: "purple", 5: "orange", 6: "red", 7: "gold" } as const).map(([quality, tone]) => [`hero/spine/reveal_${quality}`, shine(tone, reveal)]),
  ),
} satisfies Record<string, Model>;
