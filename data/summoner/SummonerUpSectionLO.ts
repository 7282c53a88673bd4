import { capCosts, MAX_LEVEL } from "../player/levels";

/** Each section raises the cap by ten levels, and the chance of critical hits. */
export default Array.from({ length: MAX_LEVEL / 10 }, (_, section) => ({
  section,
  maxLevel: 10 * (section + 1),
  costs: capCosts(10 * (section + 1)),
  attr: section ? [[11, 20 * section]] : [],
}));
