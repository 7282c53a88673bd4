import type { Triple } from "@/config/table";
import type { ListRule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

type SentShop = readonly [feature: number, goods: readonly Triple[]];
const readShops = (sent: readonly SentShop[]) => sent.flatMap(([jumpId, goods]) => goods.map((thing) => ({ jumpId, shown: [thing] })));

/** Recommended goods of shops, by the shop's feature. */
export const specialGoods: ListRule<typeof readShops, object> = ({ config }) =>
  config.map((goods, i) => ({ ...goods, id: i + 1, status: Status.UNAVAILABLE }));
specialGoods.readConfig = readShops;
specialGoods.initialData = {};
