import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { prizeTasks } from "@/rules/activity/tasks";
import { FAIR_TICKET, HERO_BOX } from "../packs";
import { running } from "../running";
import { inRounds } from "../taskRun";

export default running(prizeTasks)({
  code: Act.DailyCommonTask2, entrance: 12, place: 1, after: 24, day: 5, days: 7, title: "骨头庆典", banner: "玩满一周，挑一位狗将回家",
  look: ["party-popper", "orange"],
  config({ free }) {
    const tickets = free(5, 12, FAIR_TICKET);
    const [rounds, tasks] = inRounds([tickets, tickets, tickets], [
      [When.ReceiveHangUpRewardTimes, 3, 7, 12],
      [When.HighGashaponTimes, 2, 7, 15],
      [When.ShopBuyTimes, 3, 7, 12],
      [When.TouchGoldHand, 1, 3, 5],
    ]);
    return [rounds, tasks, null, free(8, 1, HERO_BOX)];
  },
});
