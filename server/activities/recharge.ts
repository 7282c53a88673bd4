import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { dailyRecharge } from "@/rules/activity/dailyRecharge";
import { rechargeDays, type RechargeDaysData } from "@/rules/activity/rechargeDays";
import { claimedIdsOf, rechargeLadder } from "@/rules/activity/rechargeLadder";
import { rechargePages } from "@/rules/activity/rechargePages";
import { startOfServerDay } from "@/rules/serverZone";
import { operations } from "../activity/operations";

interface SavedDays extends RechargeDaysData {
  /** The last day with a recharge. */
  last: number;
}

export default [
  operations(dailyRecharge)({
    counters: { total: When.RechargeMoney },
    inMoney: (config, { sum }) => ({ ...config, t_reward: config.t_reward.map((tier) => ({ ...tier, price: sum(tier.price) })) }),
  }),
  operations(rechargeLadder)({
    counters: { amount: When.RechargeMoney },
    inMoney: ([unused, cycles], { sum }) => [
      unused, cycles.map(([cycle, tiers]) => [cycle, tiers.map(([id, amount, ...rest]) => [id, sum(amount), ...rest])]),
    ],
    onClaim({ data }, { id }) {
      data.targeted = JSON.stringify([...claimedIdsOf(data), id]);
    },
  }),
  operations(rechargePages)({
    counters: { amount: When.RechargeMoney },
    inMoney: (steps, { sum }) => steps.map(([id, amount, ...rest]) => [id, sum(amount), ...rest]),
    onClaim({ data }, { id }) {
      const claimedIds = JSON.parse(data.rewardTargeted) as number[];
      data.rewardTargeted = JSON.stringify([...claimedIds, id]);
    },
  }),
  operations(rechargeDays)({
    firstData: () => ({ last: 0 }) as Partial<SavedDays>,
    onDeed({ data, now }, kind) {
      const saved = data as SavedDays;
      const today = startOfServerDay(now);
      if (kind !== When.RechargeMoney || saved.last === today) return;
      saved.last = today;
      saved.day++;
    },
  }),
];
