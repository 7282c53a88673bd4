import { blindBox, Operation, wishesLeft } from "@/rules/activity/blindBox";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { payTries, requestedTries } from "../activity/tries";
import { luckyDraws } from "../chance";
import { ErrorCode, refuse } from "../errors";

export default operations(blindBox)({
  firstData: ({ config }) => ({ wishItemCnt: config.t_wish.map(({ wishcnt }) => ({ wishcnt })) }),
  onClaim({ data }, { id }) {
    data.accCntItems |= 1 << id;
  },
  operate({ config: { t_const: { cost }, t_wish, t_wishcnt: [{ baodicnt, weight }], t_jackpot }, data, player }, args) {
    if (args.id === Operation.Claim || args.code !== undefined) return LEFT_TO_ROWS;
    if (args.id === Operation.Wish) {
      const { wishcnt } = data.wishItemCnt[Number(args.index) - 1] ?? refuse(ErrorCode.BadRequest);
      if (!wishcnt) refuse(ErrorCode.Limit);
      data.wishRewardId = Number(args.index);
      return {};
    }
    const num = requestedTries(args);
    const wish = t_wish[data.wishRewardId - 1];
    if (!cost || !wish || !wishesLeft(data)) return refuse(ErrorCode.NotReached);
    const stock = data.wishItemCnt[data.wishRewardId - 1]!;
    const best = { reward: wish.wishrewards, weight };
    const usualPrizes = t_jackpot.filter((prize) => prize.weight);
    let missed = data.grandPrixCnt;
    let { wishcnt } = stock;
    const prizes = Array.from({ length: num }, () => {
      // One by one, as the grand prize may run out.
      const pool = wishcnt ? [...usualPrizes, best] : usualPrizes;
      const draw = luckyDraws(pool, 1, { best, missed, sure: wishcnt ? baodicnt : Infinity });
      missed = draw.missed;
      if (draw.prizes[0] === best) wishcnt--;
      return draw.prizes[0]!;
    });
    const settled = payTries(player, cost, prizes.map(({ reward }) => reward));
    stock.wishcnt = wishcnt;
    if (!wishcnt) data.wishRewardId = 0;
    Object.assign(data, { accCnt: data.accCnt + num, grandPrixCnt: missed });
    return { ...settled, info: { isBigReward: Number(prizes.includes(best)) } };
  },
});
