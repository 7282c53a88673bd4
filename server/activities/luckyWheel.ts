import { Act413ProRewardState as State, type Jackpot, luckyWheel, type WheelData } from "@/rules/activity/luckyWheel";
import { operations } from "../activity/operations";
import { payTries, requestedTries } from "../activity/tries";
import { luckyDraws } from "../chance";
import { ErrorCode, refuse } from "../errors";

const CLAIM = 3;

export default operations(luckyWheel)({
  firstData: ({ config: { t_const, t_jackpot } }) => ({
    limitcnt: t_const.sure,
    limitinfo: t_jackpot.flatMap(({ itemid: item, limit: limitcnt }) => (limitcnt ? [{ item, limitcnt }] : [])),
  }),
  refresh({ config: { t_reward }, data }) {
    const before = data.accumulatecntinfo;
    data.accumulatecntinfo = t_reward.map(({ cnt }) => {
      const isTaken = before.some((step) => step.cnt === cnt && step.state === State.RECEIVED);
      return { cnt, state: isTaken ? State.RECEIVED : cnt <= data.accumulatecnt ? State.AVAILABLE : State.UNAVAILABLE };
    });
  },
  onClaim: ({ data }, { max }) => void (data.accumulatecntinfo.find(({ cnt }) => cnt === max)!.state = State.RECEIVED),
  operate({ config: { t_const: { cost, sure }, t_jackpot }, data, player }, args) {
    if (args.id === CLAIM || args.code !== undefined) return undefined;
    if (!cost) return refuse(ErrorCode.BadRequest);
    const left = structuredClone(data.limitinfo) as WheelData["limitinfo"];
    const [best] = t_jackpot as readonly [Jackpot, ...Jackpot[]];
    let missed = sure - data.limitcnt;
    const found = Array.from({ length: requestedTries(args) }, () => {
      const pool = t_jackpot.filter(({ itemid }) => left.find(({ item }) => item === itemid)?.limitcnt !== 0);
      const draw = luckyDraws(pool, 1, { best, missed, sure });
      ({ missed } = draw);
      const prize = draw.prizes[0]!;
      const stock = left.find(({ item }) => item === prize.itemid);
      if (stock) stock.limitcnt!--;
      return prize;
    });
    const settled = payTries(player, cost, found.map(({ reward }) => reward));
    Object.assign(data, { limitinfo: left, limitcnt: sure - missed, accumulatecnt: data.accumulatecnt + found.length });
    return { ...settled, info: { isgrandprix: Number(found.includes(best)), itemindex: found.map(({ itemid }) => itemid) } };
  },
});
