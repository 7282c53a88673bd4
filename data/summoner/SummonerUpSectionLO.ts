/** Each section raises the cap by ten levels, and the chance of critical hits. */
export default Array.from({ length: 10 }, (_, section) => ({
  section,
  maxLevel: 10 * (section + 1),
  costs: section < 9 ? [[3, 30000002, 30 * (section + 1)]] : [],
  attr: section ? [[11, 20 * section]] : [],
}));
