import { bossTargets } from "./bossTargets";

/** For a whole week. */
export default bossTargets(5, [28, 35, 45, 55, 65], 3);
