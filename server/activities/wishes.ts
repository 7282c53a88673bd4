import { Operation, Payment, wishes, type WishesConfig, type WishesData } from "@/rules/activity/wishes";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { tally } from "../activity/tally";
import { wins } from "../activity/wins";
import { pick } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { settle } from "../settle";

const recentWins = wins("Wishes");

/** Returns the data after a wish, with an offer for each of its grids. */
function fulfil({ grids }: WishesConfig, wishCode: number): Pick<WishesData, "refreshId" | "buyRecords"> {
  const wishGrids = grids.filter(({ wish }) => wish === wishCode);
  const buyRecords = wishGrids.map(({ grid, offers }) => ({ grid, id: pick(offers, ({ weight }) => weight).id, num: 0 }));
  return { refreshId: wishCode, buyRecords };
}

export default operations(wishes)({
  firstData: ({ config }) => fulfil(config, config.wishes[0]!.code),
  refresh({ data, world }) {
    data.records = recentWins.all(world);
  },
  onClaim({ data, player, world }, { id, rewards = [] }, num) {
    tally(data.buyRecords, { grid: id }, { num });
    recentWins.add(player, rewards, world);
  },
  operate({ config, data, player }, { oper, refreshId, costType }) {
    if (oper !== Operation.Wish) return LEFT_TO_ROWS;
    const { code, cost, voucher } = config.wishes.find((wish) => wish.code === refreshId) ?? refuse(ErrorCode.BadRequest);
    const settled = settle(player, [costType === Payment.Voucher ? voucher : cost]);
    Object.assign(data, fulfil(config, code));
    return settled;
  },
});
