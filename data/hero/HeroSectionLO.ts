import { capCosts, MAX_LEVEL } from "../player/levels";

/** Each section raises the cap by ten levels, and speed by two. */
export default Array.from({ length: MAX_LEVEL / 10 }, (_, id) => ({
  id,
  level: 10 * (id + 1),
  attr: [[4, 200 * id]],
  costs: capCosts(10 * (id + 1)),
}));
