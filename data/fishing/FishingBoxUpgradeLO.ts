import { kinds, shells, TOP_BONUS } from "./waters";

/** Slots by kind of fish: each level opens one more. */
const slots = [[1, 1, 1, 0], [1, 1, 1, 1], [1, 1, 2, 1], [1, 2, 2, 1], [1, 2, 2, 2], [1, 2, 3, 2], [2, 2, 3, 2], [2, 3, 3, 2], [2, 3, 4, 2], [2, 3, 4, 3]];

export default slots.map((counts, i) => ({
  level: i + 1,
  ...(i < slots.length - 1 && { nextLevel: i + 2, costs: [shells(60 * (i + 1) ** 1.5)] }),
  color: Math.min(1 + Math.floor((i + 1) / 1.6), 7),
  attributeBonuses: Math.round(10_000 * TOP_BONUS * (i / (slots.length - 1)) ** 1.5 / 100) * 100,
  fishCfg: Object.values(kinds).map(({ type }, kind) => [type, counts[kind]]),
}));
