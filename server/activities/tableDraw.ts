import { tableDraw } from "@/rules/activity/tableDraw";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { payTries, requestedTries } from "../activity/tries";
import { pick } from "../chance";

export default operations(tableDraw)({
  operate({ config: { cost: [cost], finds }, player }, args) {
    if (!("num" in args)) return LEFT_TO_ROWS;
    const prizes = Array.from({ length: requestedTries(args) }, () => pick(finds, ({ weight }) => weight));
    const settled = payTries(player, [cost], prizes.map(({ rewards }) => rewards));
    return { ...settled, info: { bingo: prizes.map(({ id }) => id) } };
  },
});
