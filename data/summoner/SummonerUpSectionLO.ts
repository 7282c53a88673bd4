/** Each section raises the cap by ten levels. */
export default Array.from({ length: 10 }, (_, section) => ({
  section,
  maxLevel: 10 * (section + 1),
  costs: section < 9 ? [[3, 30000002, 30 * (section + 1)]] : [],
  attr: section ? [[3, 100 * section]] : [],
}));
