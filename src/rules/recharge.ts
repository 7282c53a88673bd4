/** `module_id` of packs of diamonds, and of goods that only money buys. */
export const GOODS_KIND = { diamonds: 1010, moneyOnly: 1012 };
