import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { type Task, tasks } from "@/rules/activity/tasks";
import { share } from "../../hangup/stages";
import { running } from "../running";
import { BONE_COIN } from "./exchange";

const DAYS = 14;
const EXCHANGE = 100000 + Act.FestivalExchangeShop;

/** What there is to do, further in each round. */
const goals: [when: When, title: string, ...targets: number[]][] = [
  [When.LoginDay, "登录游戏", 1, 3, 7],
  [When.ReceiveHangUpRewardTimes, "领取挂机奖励", 3, 12, 30],
  [When.HighGashaponTimes, "高级招募", 2, 10, 30],
  [When.ShopBuyTimes, "在商店购买商品", 3, 15, 40],
];
const ROUNDS = 3;
const gift = share(100000 + Act.DailyCommonTask2, 2.5, { times: (ROUNDS * goals.length) / DAYS });

export default running(tasks)({
  code: Act.DailyCommonTask2, entrance: 12, place: 1, after: 24, days: DAYS, title: "骨头庆典", banner: "完成任务，收集骨头币，换取好礼",
  look: ["party-popper", "orange"],
  config: [
    ROUNDS,
    Array.from({ length: ROUNDS }, (_, round) =>
      goals.map(([when, title, ...targets], i): Task =>
        [1001 + 10 * round + i, [targets[round]!], [[3, BONE_COIN, 10 * (round + 1)], ...gift], when, title, null, EXCHANGE],
      ),
    ).flat(),
  ],
});
