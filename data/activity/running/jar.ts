import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { jar, jarTasks } from "@/rules/activity/jar";
import { running } from "../running";
import { inRounds, rising } from "../taskRun";

const fair = { entrance: 21, after: 24, days: 7 } as const;
/** The residents of a server alone fill it almost as far. */
const STEPS = [150, 400, 700, 1100, 1500];

export default [
  running(jarTasks)({
    ...fair, code: Act.MergeServerJar, boards: [RankType.RankingTypeMergeServerJarPlayer], title: "装满罐子", banner: "每完成一项，罐子里就多十分", look: ["cookie", "brown"],
    config: ({ free }) => inRounds(rising(free, 2, 3, 3), [
      [When.HangUpChallengeTimes, 5, 23, 58],
      [When.ReceiveHangUpRewardTimes, 3, 13, 28],
      [When.CrystalTowerOpenTowerBox, 3, 8, 18],
    ]),
  }),
  running(jar)({
    ...fair, code: Act.MergeServerJarCenter, title: "全服罐子", banner: "大家一起装，人人都有份", look: ["honey-pot", "yellow"],
    help: "全服玩家完成“装满罐子”的任务，罐子就会越来越满。\n积分达到后，每位玩家都能领取一次奖励。",
    config: ({ free }) => [rising(free, 2, STEPS.length, 1).map((rewards, i) => [i + 1, STEPS[i]!, rewards] as const)],
  }),
];
