import { BREEDER, EXPERIENCE, HOOK, LINE, LUCK, SIZE, THRIFT, VIGOUR } from "./waters";

/** What can be had of each attribute, by its colours. */
const rolls: readonly (readonly [type: number, step: number, ...colors: number[]])[] = [
  [LINE, 80, 1, 2, 3], [HOOK, 80, 1, 2, 3], [LUCK, 120, 3, 5, 7], [SIZE, 100, 2, 4], [EXPERIENCE, 150, 2, 4, 5], [VIGOUR, 120, 4, 6],
  [THRIFT, 150, 3, 6], [BREEDER, 100, 5, 7],
];
const WEIGHTS = [300, 250, 200, 120, 60, 25, 8];

export default rolls
  .flatMap(([type, step, ...colors]) => colors.map((color) => ({ type, color, poolId: color, weight: WEIGHTS[color - 1]!, valueRage: [step * color, 2 * step * color] })))
  .map((row, i) => ({ code: i + 1, ...row }));
