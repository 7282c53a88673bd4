/** Two achievements lead to the next level. */
export default Array.from({ length: 10 }, (_, i) => ({
  level: i + 1,
  exp: i < 9 ? 20 : 0,
  isShow: 1,
  rewards: i ? [[1, 1, 20 * (i + 1)], [3, 30000102, 1 + Math.floor(i / 3)]] : [],
}));
