import { marketGoods } from "./goods";

export default marketGoods.map(({ id, grid, limit, special, after = 0 }) => ({
  id, grid, weight: special ? 20 : 100, shopType: 1, timesLimit: limit, showUnlock: after,
}));
