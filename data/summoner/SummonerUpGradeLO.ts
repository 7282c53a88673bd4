import { levelGold, MAX_LEVEL } from "../player/levels";
import { gearAttr } from "./gear";

/** Costs the gold of a hero's level. A new trainer doesn't help yet. */
export default Array.from({ length: MAX_LEVEL }, (_, i) => ({
  level: i + 1,
  costs: i + 1 < MAX_LEVEL ? [levelGold(i + 1)] : [],
  attr: i ? gearAttr(0.1, i + 1) : [],
}));
