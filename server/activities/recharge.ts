import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { dailyRecharge } from "@/rules/activity/dailyRecharge";
import { rechargeDays, type RechargeDaysData } from "@/rules/activity/rechargeDays";
import { rechargeLadder, takenOf } from "@/rules/activity/rechargeLadder";
import { rechargePages } from "@/rules/activity/rechargePages";
import { startOfServerDay } from "@/rules/serverZone";
import { operations } from "../activity/operations";

export default [
  operations(dailyRecharge)({
    counters: { total: When.RechargeMoney },
  }),
  operations(rechargeLadder)({
    counters: { amount: When.RechargeMoney },
    onClaim: ({ data }, { id }) => void (data.targeted = JSON.stringify([...takenOf(data), id])),
  }),
  operations(rechargePages)({
    counters: { amount: When.RechargeMoney },
    onClaim: ({ data }, { id }) => void (data.rewardTargeted = JSON.stringify([...(JSON.parse(data.rewardTargeted) as number[]), id])),
  }),
  operations(rechargeDays)({
    firstData: () => ({ last: 0 }) as object,
    onDeed({ data, now }, kind) {
      const [today, noted] = [startOfServerDay(now), data as RechargeDaysData & { last: number }];
      if (kind !== When.RechargeMoney || noted.last === today) return;
      noted.last = today;
      noted.day++;
    },
  }),
];
