/** Each section raises the cap by ten levels, and speed by two. */
export default Array.from({ length: 10 }, (_, id) => ({
  id,
  level: 10 * (id + 1),
  attr: [[4, 200 * id]],
  costs: id < 9 ? [[3, 30000002, 30 * (id + 1)]] : [],
}));
