import { MAX_LEVEL, risingCost } from "../player/levels";

/** Each section raises the cap by ten levels, and speed by two. */
export default Array.from({ length: MAX_LEVEL / 10 }, (_, id) => ({
  id,
  level: 10 * (id + 1),
  attr: [[4, 200 * id]],
  costs: 10 * (id + 1) < MAX_LEVEL ? [[3, 30000002, risingCost(3, 10 * (id + 1))]] : [],
}));
