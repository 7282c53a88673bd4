import { tableDraw } from "@/rules/activity/tableDraw";
import { operations } from "../activity/operations";
import { payTries, requestedTries } from "../activity/tries";
import { pick } from "../chance";

export default operations(tableDraw)({
  operate({ config: { cost: [cost], finds }, player }, args) {
    if (!("num" in args)) return undefined;
    const found = Array.from({ length: requestedTries(args) }, () => pick(finds, ({ weight }) => weight));
    const settled = payTries(player, [cost], found.map(({ rewards }) => rewards));
    return { ...settled, info: { bingo: found.map(({ id }) => id) } };
  },
});
