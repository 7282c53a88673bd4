import { Operation, Payment, wishes, type WishesConfig, type WishesData } from "@/rules/activity/wishes";
import { operations } from "../activity/operations";
import { tally } from "../activity/tally";
import { wins } from "../activity/wins";
import { pick } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { settle } from "../settle";

const bought = wins("Wishes");

const fulfil = (config: WishesConfig, wish: number): Pick<WishesData, "refreshId" | "buyRecords"> => ({
  refreshId: wish,
  buyRecords: config.grids.filter((place) => place.wish === wish).map(({ grid, offers }) => (
    { grid, id: pick(offers, ({ weight }) => weight).id, num: 0 }
  )),
});

export default operations(wishes)({
  firstData: ({ config }) => fulfil(config, config.wishes[0]!.code),
  refresh: ({ data, world }) => void (data.records = bought.all(world)),
  onClaim({ data, player, world }, { id, rewards = [] }, num) {
    tally(data.buyRecords, { grid: id }, { num });
    bought.add(player, rewards, world);
  },
  operate({ config, data, player }, { oper, refreshId, costType }) {
    if (oper !== Operation.Wish) return undefined;
    const { code, cost, voucher } = config.wishes.find((wish) => wish.code === refreshId) ?? refuse(ErrorCode.BadRequest);
    const settled = settle(player, [costType === Payment.Voucher ? voucher : cost]);
    Object.assign(data, fulfil(config, code));
    return settled;
  },
});
