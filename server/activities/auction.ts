import { auction, type AuctionData, Operation, priceOf } from "@/rules/activity/auction";
import { operations } from "../activity/operations";
import { randomOf } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { randomInt } from "../random";
import { settle } from "../settle";

/** Possible first bids. Each round adds one, except the last. */
const FIRST = [2, 3];
/** Percent for a last round, and for a last bid that isn't halved. */
const CHANCES = { last: 35, well: 50 };

export default operations(auction)({
  operate({ config, data, player }, { type }) {
    const { t_const: { costs }, t_npc_bid_talk } = config;
    const { curRound, isFinish, curNpcCode, curRoundMoney, isDemo } = data;
    const begin = (more: Partial<AuctionData>): void => {
      const { npcCode } = randomOf(t_npc_bid_talk.filter(({ isFinalNpc }) => !isFinalNpc));
      Object.assign(data, { curRound: 1, curNpcCode: npcCode, curRoundMoney: randomOf(FIRST), ...more });
    };
    if (type === Operation.Start || type === Operation.Demo) {
      if (curRound) refuse(ErrorCode.BadRequest);
      const settled = settle(player, type === Operation.Start ? costs : []);
      begin({ isDemo: type === Operation.Demo });
      return settled;
    }
    if (!curRound || (type !== Operation.Again && type !== Operation.Sell)) return refuse(ErrorCode.BadRequest);
    if (type === Operation.Sell) {
      const settled = settle(player, [], isDemo ? [] : [priceOf(config, data)]);
      for (const name of Object.keys(data) as (keyof AuctionData)[]) delete data[name];
      return settled;
    }
    if (isFinish) refuse(ErrorCode.NotReached);
    const isLast = randomInt(100) < CHANCES.last;
    const isWell = randomInt(100) < CHANCES.well;
    const others = t_npc_bid_talk.filter(({ npcCode, isFinalNpc }) => (isLast ? !!isFinalNpc : !isFinalNpc && npcCode !== curNpcCode));
    const money = isLast ? (isWell ? curRoundMoney : Math.floor(curRoundMoney / 2)) : curRoundMoney + 1;
    Object.assign(data, {
      curRound: curRound + 1, isFinish: isLast, lastNpcCode: curNpcCode, lastRoundMoney: curRoundMoney,
      curNpcCode: randomOf(others).npcCode, curRoundMoney: money,
    });
    return {};
  },
});
