import { daily, type Goods, honour, marketGoods, tokens } from "./goods";

const DIAMOND = 1;
/** How long a limit holds. */
const [DAY, WEEK] = [1, 2];
/** What special goods lie in. */
const LIGHT = "resources/spine/new_ui/ui_mrrw/ui_mrrw";

/** A shop's goods; those of other features stand with them. */
export const row = (
  type: number, id: number, { item, price, currency = DIAMOND, paidWith, limit, discount = 0, special, unlock }: Goods, period = DAY,
) => ({
  id, type, reward: [item], costs: [paidWith ? [3, paidWith, price] : [1, currency, price]],
  limit: limit ? [period, limit] : [0], discount, isSpecial: special ? LIGHT : "", unlock,
});

export default [
  ...marketGoods.map(({ id, ...goods }) => row(1, id, goods)),
  ...daily.map((goods, i) => row(2, 2001 + i, goods)),
  ...honour.map((goods, i) => row(3, 3001 + i, goods, WEEK)),
  ...tokens.map((goods, i) => row(7, 7001 + i, goods)),
];
