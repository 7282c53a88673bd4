import { PLAIN_TICKET as TICKET } from "../activity/packs";
import { share } from "../hangup/stages";

export const HOME = 805;
type Triple = [type: number, code: number, num: number];
type Pool = [...Triple, weight: number][];

const FRIENDSHIP = 11;
/** What is worth so many diamonds, and now and then ten times as many of them. */
const pool = (worth: Triple[]): Pool => {
  const num = worth[0]![2];
  return [[1, 1, 10 * num, 2], [TICKET[0], TICKET[1], num / TICKET[2], 50], [1, FRIENDSHIP, 5 * num, 48]];
};

/** `times` a day somebody who comes back often gets one. */
export const dishes = [
  { name: "烤红薯", seconds: 300, price: 5, weight: 30, color: 1, times: 8 },
  { name: "蔬菜汤", seconds: 900, price: 10, weight: 26, color: 2, times: 6 },
  { name: "双层汉堡", seconds: 3600, price: 25, weight: 20, color: 3, times: 4 },
  { name: "厚切牛排", seconds: 7200, price: 40, weight: 14, color: 4, times: 3 },
  { name: "龙虾大餐", seconds: 14400, price: 60, weight: 10, color: 5, times: 2 },
].map((dish, i) => ({ ...dish, level: i + 1, pool: pool(share(HOME, 0.7, { times: dish.times })) }));

/** For a mess, and for an end to one. */
export const prizes = (times: number) =>
  pool(share(HOME, 0.75, { times })).concat([[3, 30000201, 1, 3]]).map(([type, code, num, weight], i) => ({ index: i + 1, rewards: [[type, code, num]], weight }));
