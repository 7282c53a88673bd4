import { achievements } from "./tasks";

const LEVELS = achievements.length / 2;

/** Two achievements lead to the next level. From the tenth on they pay alike. */
export default Array.from({ length: LEVELS }, (_, i) => ({
  level: i + 1,
  exp: i + 1 < LEVELS ? 20 : 0,
  isShow: 1,
  rewards: i ? [[1, 1, 20 * Math.min(i + 1, 10)], [3, 30000102, 1 + Math.floor(Math.min(i, 9) / 3)]] : [],
}));
