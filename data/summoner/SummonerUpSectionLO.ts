import { MAX_LEVEL, risingCost } from "../player/levels";

/** Each section raises the cap by ten levels, and the chance of critical hits. */
export default Array.from({ length: MAX_LEVEL / 10 }, (_, section) => ({
  section,
  maxLevel: 10 * (section + 1),
  costs: 10 * (section + 1) < MAX_LEVEL ? [[3, 30000002, risingCost(3, 10 * (section + 1))]] : [],
  attr: section ? [[11, 20 * section]] : [],
}));
