import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { tasks } from "@/rules/activity/tasks";
import { running } from "../running";
import { inRounds, rising } from "../taskRun";
import { BONE_COIN, COIN_WORTH } from "./exchange";

export default running(tasks)({
  code: Act.DailyCommonTask2, entrance: 12, place: 1, after: 24, days: 14, title: "骨头庆典", banner: "完成任务，收集骨头币，换取好礼",
  look: ["party-popper", "orange"],
  config: ({ free }) => inRounds(
    rising(free, 2.4, 3, 4, [3, BONE_COIN, COIN_WORTH]),
    [
      [When.ReceiveHangUpRewardTimes, 3, 12, 30],
      [When.HighGashaponTimes, 2, 10, 30],
      [When.ShopBuyTimes, 3, 15, 40],
      [When.LoginDay, 1, 3, 7],
    ],
  ),
});
