// Posters that festivals show first each day. The bones `gb` and `ljqw` carry the buttons, others the texts of ActPLTLabelConfig.
import type { Model, Part } from "../../tools/art/skeleton";
import { heroes } from "../figures";
import { drawEmoji, gradient, ink, move, picture, rays, rect, type Tone, tones } from "../kit";
import { headOf } from "../rig";

type Pair = [x: number, y: number];

/** Seconds until all are on stage, and of the whole; the part between repeats. */
const [ENTER, ALL] = [1.2, 4.2];

/** Comes in as actor `i`, then breathes. Keys are 0.6 s apart; those at `ENTER` and `ALL` are equal. */
const entrance = (i: number): Pair[] => [[0, 0], i % 2 ? [0.6, 0.6] : [1.15, 1.15], [1, 1], [1.04, 0.97], [1, 1], [0.98, 1.03], [1.02, 0.99], [1, 1]];
const hop = (i: number): Pair[] => [[0, 0], [0, 0], [0, 0], [0, i % 2 ? 26 : 0], [0, 0], [0, i % 2 ? 0 : 26], [0, 0], [0, 0]];

function poster(name: string, tone: Tone, cast: readonly number[], things: readonly string[], texts: Record<string, Pair>): Model {
  const [light, middle, dark] = tones[tone];
  const card = picture(
    620,
    760,
    rect(2, 2, 616, 756, 46, ink) + rect(8, 8, 604, 744, 40, light) + rect(20, 20, 580, 720, 32, gradient(middle, dark)) +
      `<svg x="20" y="20" width="580" height="720">${move(-110, -70, rays(800, light, "#ffffff", 16))}</svg>`,
  );
  const spot = (i: number, count: number, width: number): number => ((i + 0.5) / count - 0.5) * width;
  const dogs = cast.map((code, i): [string, Part] => [
    `dog${i}`, { shows: picture(250, 250, headOf(heroes[code]!, 250)), at: [spot(i, cast.length, 510), i % 2 ? -70 : -130], joint: [125, 240] },
  ]);
  const gifts = things.map((thing, i): [string, Part] => [
    `thing${i}`, { shows: picture(110, 110, drawEmoji(thing, 8, 8, 94)), at: [spot(i, things.length, 480), -230], joint: [55, 105] },
  ]);
  const bones = Object.entries({ gb: [290, 360] as Pair, ljqw: [0, -270] as Pair, ...texts }).map(([bone, at]): [string, Part] => [bone, { at }]);
  const actors = [...dogs, ...gifts];
  return {
    parts: { card: { shows: card }, ...Object.fromEntries([...actors, ...bones]) },
    motions: {
      [name]: {
        seconds: ALL,
        size: { card: [[0.7, 0.7], [1.03, 1.03], [1, 1], [1, 1], [1, 1], [1, 1], [1, 1], [1, 1]], ...Object.fromEntries(actors.map(([part], i) => [part, entrance(i)])) },
        move: Object.fromEntries(dogs.map(([part], i) => [part, hop(i)])),
        turn: Object.fromEntries(gifts.map(([part], i) => [part, [0, 0, 0, i % 2 ? 8 : -8, 0, i % 2 ? -8 : 8, 0, 0]])),
        events: { loop: ENTER },
      },
    },
  };
}

const festival: Record<string, Pair> = { shouchong_zi: [0, 300], wjlsq_zi: [0, 215] };

const all: [name: string, ...Parameters<typeof poster> extends [string, ...infer Rest] ? Rest : never][] = [
  ["ui_pailian_sea", "orange", [1001, 1003, 1005], ["wrapped-gift", "bone", "party-popper", "wrapped-gift"], festival],
  ["ui_pailiantu_03_sea", "purple", [1004, 1001, 1006], ["red-paper-lantern", "moon-cake", "full-moon", "red-paper-lantern"], festival],
  ["ui_pailiantu_04_sea", "pink", [1002, 1005, 1003], ["cherry-blossom", "bouquet", "wrapped-gift", "cherry-blossom"], festival],
  ["ui_pailiantu_05_di_en", "purple", [1002, 1007, 1004], ["gem-stone", "wrapped-gift", "gem-stone"], { zimu_zs: [0, 330], dizuo: [0, 215] }],
];

export default Object.fromEntries(all.map(([name, ...look]) => [`ext_ui/activity/texiao/${name}/${name}`, poster(name, ...look)]));
