import { fastestTier, production } from "@/rules/activity/production";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { operations } from "../activity/operations";

export default operations(production)({
  /** Production starts with the run, so latecomers find what has piled up. */
  firstData: ({ config: { tiers: [first] }, startDt }) => ({ cdCodeL: first ? [first.id] : [], lReapDt: startDt }),
  counters: { rechargeAmounts: When.RechargeMoney },
  inMoney: ([piece, tiers, prices], { sum }) => [
    piece, tiers.map(([id, seconds, priceCode, recharged, ...rest]) => [id, seconds, priceCode, sum(recharged), ...rest]), prices,
  ],
  /** Produces at the old speed until now, before a new tier applies. */
  refresh({ config, data, now }) {
    const { seconds = Infinity } = fastestTier(config, data) ?? {};
    while (data.lReapDt + seconds <= now) {
      data.lReapDt += seconds;
      data.rewards.push(...config.piece);
    }
    for (const { id, recharged } of config.tiers) {
      if (recharged && recharged <= data.rechargeAmounts && !data.cdCodeL.includes(id)) data.cdCodeL.push(id);
    }
  },
  operate: ({ rows: [produced] }, { operType }) => (operType ? undefined : [produced!]),
  onClaim({ data }, { id, tier }) {
    if (tier) data.cdCodeL.push(id);
    else data.rewards = [];
  },
});
