import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** What shops have that is worth a look: `[the shop's feature, things]`. */
export const specialGoods: Rule<readonly (readonly [feature: number, things: readonly Triple[]])[], object> = ({ config }) =>
  config
    .flatMap(([jumpId, things]) => things.map((thing) => ({ jumpId, shown: [thing] })))
    .map((row, i) => ({ ...row, id: i + 1, status: Status.UNAVAILABLE }));
specialGoods.fresh = {};
