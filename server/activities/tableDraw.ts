import { tableDraw } from "@/rules/activity/tableDraw";
import { times } from "@/rules/costs";
import { operations } from "../activity/operations";
import { triesOf } from "../activity/tries";
import { pick } from "../chance";
import { settle } from "../settle";

export default operations(tableDraw)({
  begin: () => ({}),
  operate({ config: [[cost], finds], player }, args) {
    if (!("num" in args)) return undefined;
    const found = Array.from({ length: triesOf(args) }, () => pick(finds, ([, weight]) => weight));
    const settled = settle(player, times([cost], found.length), found.flatMap(([, , rewards]) => rewards));
    return { ...settled, info: { bingo: found.map(([id]) => id) } };
  },
});
