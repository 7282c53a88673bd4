import { MAX_LEVEL, risingCost } from "../player/levels";
import { levels } from "./species";

export default levels(MAX_LEVEL).map((level) => ({
  level,
  costs: [[1, 2, Math.floor(10 * level ** 1.6) * 10], [3, 30000001, risingCost(5, level)]],
}));
