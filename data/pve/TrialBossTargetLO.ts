import { bossTargets } from "./bossTargets";

export default bossTargets(7, [25, 30, 40, 50, 60], 1);
