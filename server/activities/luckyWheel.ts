import { Act413ProRewardState as State, type Jackpot, luckyWheel, Operation, type WheelData } from "@/rules/activity/luckyWheel";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { payTries, requestedTries } from "../activity/tries";
import { luckyDraws } from "../chance";
import { ErrorCode, refuse } from "../errors";

export default operations(luckyWheel)({
  firstData: ({ config: { t_const, t_jackpot } }) => ({
    limitcnt: t_const.sure,
    limitinfo: t_jackpot.flatMap(({ itemid: item, limit: limitcnt }) => (limitcnt ? [{ item, limitcnt }] : [])),
  }),
  refresh({ config: { t_reward }, data }) {
    const previousSteps = data.accumulatecntinfo;
    data.accumulatecntinfo = t_reward.map(({ cnt }) => {
      const isClaimed = previousSteps.some((step) => step.cnt === cnt && step.state === State.RECEIVED);
      if (isClaimed) return { cnt, state: State.RECEIVED };
      return { cnt, state: cnt <= data.accumulatecnt ? State.AVAILABLE : State.UNAVAILABLE };
    });
  },
  onClaim({ data }, { max }) {
    data.accumulatecntinfo.find(({ cnt }) => cnt === max)!.state = State.RECEIVED;
  },
  operate({ config: { t_const: { cost, sure }, t_jackpot }, data, player }, args) {
    if (args.id === Operation.Claim || args.code !== undefined) return LEFT_TO_ROWS;
    if (!cost) return refuse(ErrorCode.BadRequest);
    const stocks = structuredClone(data.limitinfo) as WheelData["limitinfo"];
    const [best] = t_jackpot as readonly [Jackpot, ...Jackpot[]];
    let missed = sure - data.limitcnt;
    const prizes = Array.from({ length: requestedTries(args) }, () => {
      const pool = t_jackpot.filter(({ itemid }) => stocks.find(({ item }) => item === itemid)?.limitcnt !== 0);
      const draw = luckyDraws(pool, 1, { best, missed, sure });
      missed = draw.missed;
      const prize = draw.prizes[0]!;
      const stock = stocks.find(({ item }) => item === prize.itemid);
      if (stock) stock.limitcnt!--;
      return prize;
    });
    const settled = payTries(player, cost, prizes.map(({ reward }) => reward));
    Object.assign(data, { limitinfo: stocks, limitcnt: sure - missed, accumulatecnt: data.accumulatecnt + prizes.length });
    return { ...settled, info: { isgrandprix: Number(prizes.includes(best)), itemindex: prizes.map(({ itemid }) => itemid) } };
  },
});
