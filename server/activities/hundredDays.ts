import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { isClaimable } from "@/rules/activity";
import { hundredDays } from "@/rules/activity/hundredDays";
import { operations } from "../activity/operations";

export default operations(hundredDays)({
  counters: { days: When.LoginDay },
  onClaim({ data }, { id }) {
    data.rewardDays = Math.max(data.rewardDays, id);
  },
  operate: ({ rows }) => rows.filter(isClaimable),
});
