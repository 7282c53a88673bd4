import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { dailyRecharge } from "@/rules/activity/dailyRecharge";
import { rechargeDays, type RechargeDaysData } from "@/rules/activity/rechargeDays";
import { rechargeLadder, takenOf } from "@/rules/activity/rechargeLadder";
import { rechargePages } from "@/rules/activity/rechargePages";
import { startOfServerDay } from "@/rules/serverZone";
import { operations } from "../activity/operations";

export default [
  operations(dailyRecharge)({
    sums: { total: When.RechargeMoney },
  }),
  operations(rechargeLadder)({
    sums: { amount: When.RechargeMoney },
    took: ({ data }, { id }) => void (data.targeted = JSON.stringify([...takenOf(data), id])),
  }),
  operations(rechargePages)({
    sums: { amount: When.RechargeMoney },
    took: ({ data }, { id }) => void (data.rewardTargeted = JSON.stringify([...(JSON.parse(data.rewardTargeted) as number[]), id])),
  }),
  operations(rechargeDays)({
    begin: () => ({ last: 0 }) as object,
    counted({ data, now }, kind) {
      const [today, noted] = [startOfServerDay(now), data as RechargeDaysData & { last: number }];
      if (kind !== When.RechargeMoney || noted.last === today) return;
      noted.last = today;
      noted.day++;
    },
  }),
];
