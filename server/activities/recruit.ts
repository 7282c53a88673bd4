import { recruit } from "@/rules/activity/recruit";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { payTries, requestedTries } from "../activity/tries";
import { pick } from "../chance";
import { ErrorCode, refuse } from "../errors";

export default operations(recruit)({
  operate({ config: { t_const: { cost }, t_pool = [] }, data, player }, args) {
    if (!("times" in args)) return LEFT_TO_ROWS;
    if (!cost) return refuse(ErrorCode.BadRequest);
    const prizes = Array.from({ length: requestedTries(args) }, () => [pick(t_pool, ({ weight }) => weight).reward]);
    const settled = payTries(player, cost, prizes);
    data.extractTimes += prizes.length;
    return settled;
  },
});
