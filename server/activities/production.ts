import { fastestTier, production } from "@/rules/activity/production";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { operations } from "../activity/operations";

export default operations(production)({
  /** Production starts with the run, so latecomers find what has piled up. */
  firstData: ({ config: [, [first]], startDt }) => ({ cdCodeL: first ? [first[0]] : [], lReapDt: startDt }),
  counters: { rechargeAmounts: When.RechargeMoney },
  /** Produces at the old speed until now, before a new tier applies. */
  refresh({ config, data, now }) {
    const [piece, tiers] = config;
    const seconds = fastestTier(config, data)?.[1] ?? Infinity;
    for (; data.lReapDt + seconds <= now; data.lReapDt += seconds) data.rewards.push(...piece);
    const fresh = tiers.filter(([id, , , amount]) => amount && amount <= data.rechargeAmounts && !data.cdCodeL.includes(id));
    data.cdCodeL.push(...fresh.map(([id]) => id));
  },
  operate: ({ rows }, { operType }) => (operType ? undefined : [rows[0]!]),
  onClaim({ data }, { id, tier }) {
    if (tier) data.cdCodeL.push(id);
    else data.rewards = [];
  },
});
