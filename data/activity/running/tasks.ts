import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { type Task, tasks } from "@/rules/activity/tasks";
import { share } from "../../hangup/stages";
import { running } from "../running";
import { BONE_COIN, COIN_WORTH } from "./exchange";

const DAYS = 14;
const EXCHANGE = 100000 + Act.FestivalExchangeShop;

/** What there is to do, further in each round. */
const goals: [when: When, title: string, ...targets: number[]][] = [
  [When.LoginDay, "登录游戏", 1, 3, 7],
  [When.ReceiveHangUpRewardTimes, "领取挂机奖励", 3, 12, 30],
  [When.HighGashaponTimes, "高级招募", 2, 10, 30],
  [When.ShopBuyTimes, "在商店购买商品", 3, 15, 40],
];
/** Each round pays as much more as the first. */
const coins = [1, 2, 3].map((part) =>
  share(100000 + Act.DailyCommonTask2, (2.4 * part) / 6, { times: goals.length / DAYS, goods: [3, BONE_COIN, COIN_WORTH] }),
);

export default running(tasks)({
  code: Act.DailyCommonTask2, entrance: 12, place: 1, after: 24, days: DAYS, title: "骨头庆典", banner: "完成任务，收集骨头币，换取好礼",
  look: ["party-popper", "orange"],
  config: [
    coins.length,
    coins.flatMap((rewards, round) =>
      goals.map(([when, title, ...targets], i): Task => [1001 + 10 * round + i, [targets[round]!], rewards, when, title, null, EXCHANGE]),
    ),
  ],
});
