import { MAX_LEVEL } from "../player/levels";
import { gearAttr } from "./gear";

/** Costs the gold of a hero's level. A new trainer doesn't help yet. */
export default Array.from({ length: MAX_LEVEL }, (_, i) => ({
  level: i + 1,
  costs: i + 1 < MAX_LEVEL ? [[1, 2, Math.floor(10 * (i + 1) ** 1.6) * 10]] : [],
  attr: i ? gearAttr(0.1, i + 1) : [],
}));
