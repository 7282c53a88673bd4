import { auction, type AuctionData, Operation, priceOf } from "@/rules/activity/auction";
import { operations } from "../activity/operations";
import { randomOf } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { randomInt } from "../random";
import { settle } from "../settle";

/** Possible first bids. Each round adds one, except the last. */
const FIRST_BIDS = [2, 3];
/** Percent for a last round, and for a last bid that isn't halved. */
const CHANCES = { lastRound: 35, success: 50 };

export default operations(auction)({
  operate({ config, data, player }, { type }) {
    const { t_const: { costs }, t_npc_bid_talk } = config;
    const { curRound, isFinish, curNpcCode, curRoundMoney, isDemo } = data;
    if (type === Operation.Start || type === Operation.Demo) {
      if (curRound) refuse(ErrorCode.BadRequest);
      const settled = settle(player, type === Operation.Start ? costs : []);
      const { npcCode } = randomOf(t_npc_bid_talk.filter(({ isFinalNpc }) => !isFinalNpc));
      const bid = randomOf(FIRST_BIDS);
      Object.assign(data, { curRound: 1, curNpcCode: npcCode, curRoundMoney: bid, isDemo: type === Operation.Demo });
      return settled;
    }
    if (!curRound || (type !== Operation.Again && type !== Operation.Sell)) return refuse(ErrorCode.BadRequest);
    if (type === Operation.Sell) {
      const settled = settle(player, [], isDemo ? [] : [priceOf(config, data)]);
      for (const name of Object.keys(data) as (keyof AuctionData)[]) delete data[name];
      return settled;
    }
    if (isFinish) refuse(ErrorCode.NotReached);
    const isLast = randomInt(100) < CHANCES.lastRound;
    const isSuccess = randomInt(100) < CHANCES.success;
    const lastBid = isSuccess ? curRoundMoney : Math.floor(curRoundMoney / 2);
    const bidders = t_npc_bid_talk.filter(({ npcCode, isFinalNpc }) => (isLast ? !!isFinalNpc : !isFinalNpc && npcCode !== curNpcCode));
    Object.assign(data, {
      curRound: curRound + 1, isFinish: isLast, lastNpcCode: curNpcCode, lastRoundMoney: curRoundMoney,
      curNpcCode: randomOf(bidders).npcCode, curRoundMoney: isLast ? lastBid : curRoundMoney + 1,
    });
    return {};
  },
});
