// The care for what guilds grow together, and the sun above it.
import type { Model, Motion } from "../../tools/art/skeleton";
import { icon, picture, rays } from "../kit";
import { cares } from "../pictures/gardens";

type Pair = [x: number, y: number];
const pieces = Array.from({ length: 7 }, (_, i) => ({ name: `piece${i}`, x: ((i * 3) % 7 - 3) * 44, start: i }));
const each = <T>(of: (piece: (typeof pieces)[number]) => T): Record<string, T> => Object.fromEntries(pieces.map((piece) => [piece.name, of(piece)]));
const KEYS = 13;
/** How far a piece has fallen at each key. */
const way = (start: number): number[] => Array.from({ length: KEYS }, (_, key) => Math.min(Math.max((key - start) / 5, 0), 1));

/** Pieces that rain down. */
const rain = (look: string): Motion => ({
  seconds: 1.1, even: true,
  show: each(() => [[0, look]]),
  move: each(({ x, start }) => way(start).map((t): Pair => [x, 200 - 250 * t * t])),
  fade: each(({ start }) => way(start).map((t) => (t > 0 && t < 1 ? 1 : 0))),
});

/** Scissors that cut, and a bug that flies away. */
const others: Record<string, (look: string) => Motion> = {
  scissors: (look) => ({
    ...rain("leaf"),
    show: { ...rain("leaf").show, tool: [[0, look], [1.1, null]] },
    turn: { tool: [0, -26, 12, -26, 12, -26, 0] },
    move: { ...rain("leaf").move, tool: [[-190, 60], [-90, 60], [-60, 50], [-20, 60], [20, 50], [60, 60], [150, 60]] },
  }),
  bug: (look) => ({
    seconds: 1.1,
    show: { tool: [[0, look], [1.1, null]] },
    turn: { tool: [0, -10, 10, -10, 20, 90, 200] },
    move: { tool: [[0, 20], [-6, 20], [6, 20], [0, 10], [60, 150], [170, 120], [280, -120]] },
  }),
};

const given = (names: readonly string[]): Model => {
  const looks = Object.fromEntries(names.map((name, i) => [`care${i}`, icon(name, 60)]));
  return {
    parts: { ...each(() => ({ shows: { ...looks, leaf: icon("herb", 50) }, hidden: true })), tool: { shows: Object.fromEntries(names.map((name, i) => [`tool${i}`, icon(name, 130)])), hidden: true } },
    motions: Object.fromEntries(names.map((name, i) => [`care${i}`, others[name]?.(`tool${i}`) ?? rain(`care${i}`)])),
  };
};

const sunshine: Model = {
  parts: { rays: { shows: picture(160, 160, rays(160, "#fff6b8", "#ffffff")) } },
  motions: { daiji: { seconds: 24, even: true, turn: { rays: [0, -120, -240, -360] }, fade: { rays: [0.5, 0.9, 0.5, 0.9, 0.5, 0.9, 0.5] } } },
};

export default {
  "activity/new_ui/363/new_spine/sunshine": sunshine,
  ...Object.fromEntries(Object.entries(cares).map(([folder, names]) => [`activity/new_ui/363/new_spine/${folder}`, given(names)])),
} satisfies Record<string, Model>;
