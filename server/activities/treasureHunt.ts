import { treasureHunt } from "@/rules/activity/treasureHunt";
import { times } from "@/rules/costs";
import { operations } from "../activity/operations";
import { triesOf } from "../activity/tries";
import { luckyDraws } from "../chance";
import { settle } from "../settle";

export default operations(treasureHunt)({
  begin: () => ({ missed: 0 }),
  operate({ config: { t_reward_n, t_const: { cost: [cost], sure } }, data, player }, args) {
    if (!("num" in args)) return undefined;
    const { found, missed } = luckyDraws(t_reward_n, triesOf(args), { best: t_reward_n.at(-1)!, missed: data.missed, sure });
    const settled = settle(player, times([cost], found.length), found.flatMap(({ rewards }) => rewards));
    data.missed = missed;
    return { ...settled, info: { bingo: found.map(({ index }) => index) } };
  },
});
