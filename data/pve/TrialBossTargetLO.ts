import { bossTargets } from "./bossTargets";

/** Each target advances the mode's pass. */
export default bossTargets(7, [25, 30, 40, 50, 60], 1, [[2, 12, 25]]);
