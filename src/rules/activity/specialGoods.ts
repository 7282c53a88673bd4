import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** Recommended goods of shops, by the shop's feature. */
export const specialGoods: Rule<readonly (readonly [feature: number, things: readonly Triple[]])[], object> = ({ config }) =>
  config
    .flatMap(([jumpId, things]) => things.map((thing) => ({ jumpId, shown: [thing] })))
    .map((row, i) => ({ ...row, id: i + 1, status: Status.UNAVAILABLE }));
specialGoods.initialData = {};
