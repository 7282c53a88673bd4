import { treasureHunt } from "@/rules/activity/treasureHunt";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { payTries, requestedTries } from "../activity/tries";
import { luckyDraws } from "../chance";

export default operations(treasureHunt)({
  operate({ config: { t_reward_n, t_const: { cost: [cost], sure } }, data, player }, args) {
    if (!("num" in args)) return LEFT_TO_ROWS;
    const { prizes, missed } = luckyDraws(t_reward_n, requestedTries(args), { best: t_reward_n.at(-1)!, missed: data.missed, sure });
    const settled = payTries(player, [cost], prizes.map(({ rewards }) => rewards));
    data.missed = missed;
    return { ...settled, info: { bingo: prizes.map(({ index }) => index) } };
  },
});
