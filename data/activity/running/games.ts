import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { quiz } from "@/rules/activity/quiz";
import { energy, race } from "@/rules/activity/race";
import { tasks } from "@/rules/activity/tasks";
import { running } from "../running";
import { inRounds } from "../taskRun";

const WEEK = 7;
const TEAMS = [["闪电狼队", "wolf"], ["火狐队", "fox"], ["铁骨队", "bone"], ["圆月队", "moon"], ["旋风队", "cyclone"]] as const;

export default [
  running(race)({
    code: Act.ResourceRanking, entrance: 20, after: 24, days: WEEK, title: "竞速狂欢", banner: "收集能量，跑得最远的是谁", look: ["racing-car", "red"],
    boards: [RankType.RankingTypeActivity23Player, RankType.RankingTypeActivity23Guild],
    config({ free }) {
      const rewards = free(2, 5);
      return [100, 300, 600, 1000, 1500].map((distance) => [distance, rewards]);
    },
  }),
  running(energy)({ code: Act.NationalExchange, after: 24, days: WEEK, title: "竞速能量", look: ["high-voltage", "yellow"], config: [50002501] }),
  running(tasks)({
    code: Act.SpringFestivalRedpacket, entrance: 13, after: 24, days: WEEK, title: "佳节红包", banner: "完成心愿，拆开红包", look: ["red-envelope", "red"],
    config: ({ free }) => inRounds([free(2, 6)], [
      [When.TouchGoldHand, 1],
      [When.ReceiveHangUpRewardTimes, 5],
      [When.HangUpChallengeTimes, 10],
      [When.ShopBuyTimes, 10],
      [When.HighGashaponTimes, 10],
      [When.TouchGoldHand, 4],
    ]),
  }),
  running(quiz)({
    code: Act.FootballQuiz, entrance: 20, after: 24, days: WEEK, title: "足球竞猜", banner: "今天谁会赢？猜对有奖",
    help: "每天有一组球队比赛，选出你认为会赢的一队。\n第二天公布结果，猜对就能领取奖励。", look: ["soccer-ball", "green"],
    config: ({ free }) => ({
      groups: Array.from({ length: WEEK }, (_, day) => [0, 1, 3].map((i) => TEAMS[(day + i) % TEAMS.length]!)),
      prize: free(1, WEEK / 3),
    }),
  }),
];
