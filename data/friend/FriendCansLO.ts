import { dishes } from "./dishes";

/** `openDts` are the seconds until a dish is ready, `quickCap` the diamonds for all of them. */
export default dishes.map(({ level, weight, name, color, seconds, price, pool }) => ({
  level, weight, name, color, icon: `dish/${level}`, openDts: seconds, quickCap: price, poolRewards: pool,
  showRewards: pool.map(([type, code, num]) => [type, code, num]),
}));
