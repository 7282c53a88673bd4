import { levelGold, MAX_LEVEL, risingCost } from "../player/levels";
import { levels } from "./species";

export default levels(MAX_LEVEL).map((level) => ({
  level,
  costs: [levelGold(level), [3, 30000001, risingCost(5, level)]],
}));
