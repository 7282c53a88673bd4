import { COIN, GOLD_COIN, SCREW } from "./toys";

/** After so many grabs in all, diamonds and things for toys. */
const grades = [[10, 30, [COIN, 5]], [30, 50, [GOLD_COIN, 2]], [60, 50, [SCREW, 20]], [100, 100, [GOLD_COIN, 5]], [160, 100, [SCREW, 40]],
  [240, 150, [GOLD_COIN, 10]], [340, 150, [SCREW, 80]], [500, 300, [GOLD_COIN, 20]]] as const;

export default grades.map(([times, diamonds, [item, num]], i) => ({ id: i + 1, times, rewards: [[1, 1, diamonds], [3, item, num]] }));
