import { grown, MAX_REFINE, WHEEL } from "./vehicles";

export default Array.from({ length: MAX_REFINE + 1 }, (_, level) => ({
  level, costs: level < MAX_REFINE ? [[3, WHEEL, 5 * (level + 1)]] : [], attr: grown(level ? 0.02 : 0, level / MAX_REFINE),
}));
