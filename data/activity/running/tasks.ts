import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { tasks } from "@/rules/activity/tasks";
import { FAIR_TICKET } from "../packs";
import { running } from "../running";
import { inRounds } from "../taskRun";

export default running(tasks)({
  code: Act.DailyCommonTask2, entrance: 12, place: 1, after: 24, day: 5, days: 14, title: "骨头庆典", banner: "完成任务，赢取庆典券",
  look: ["party-popper", "orange"],
  config({ free }) {
    const tickets = free(2.4, 12, FAIR_TICKET);
    return inRounds([tickets, tickets, tickets], [
      [When.ReceiveHangUpRewardTimes, 3, 11, 29],
      [When.HighGashaponTimes, 2, 11, 29],
      [When.ShopBuyTimes, 3, 16, 39],
      [When.TouchGoldHand, 1, 4, 9],
    ]);
  },
});
