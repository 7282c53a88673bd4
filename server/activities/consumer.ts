import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { consumer, tasksOf } from "@/rules/activity/consumer";
import { operations } from "../activity/operations";
import type { Player } from "../Player";
import { profile } from "../profile";

/** Who pays with money has further to go, for more. */
const typeOf = (player: Player): number => (profile(player).vipLevel ? 2 : 1);

export default operations(consumer)({
  begin: ({ player }) => ({ consumerRewardType: typeOf(player), tasks: [], roundNum: 0, totalGrade: 0 }),
  tasks: ({ config, data }) => tasksOf(config, data.consumerRewardType).map(([code, , , when]) => [code, when]),
  sums: { totalGrade: When.ConsumeDiamond },
  took({ config, data }, { id }) {
    data.tasks.find((task) => task.code === id)!.targeted = true;
    if (data.tasks.some(({ targeted }) => !targeted)) return;
    data.roundNum = (data.roundNum ?? 0) + 1;
    if (data.roundNum >= config[2][0]) return;
    // What was spent beyond a round counts for the next one.
    const most = Math.max(...tasksOf(config, data.consumerRewardType).map(([, [target]]) => target));
    data.tasks = data.tasks.map(({ code, key }) => ({ code, key: Math.max(key - most, 0), targeted: false }));
  },
});
