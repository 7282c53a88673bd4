import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { energy, race } from "@/rules/activity/race";
import { running } from "../running";
import { rising } from "../taskRun";

const STEPS = [100, 300, 600, 1000, 1500];

export default [
  running(race)({
    code: Act.ThanksgivingFeast, entrance: 17, after: 24, days: 7, title: "感恩盛宴", banner: "烤鸡越多，名次越高", look: ["poultry-leg", "brown"],
    help: "在冒险中收集烤鸡，端上餐桌。\n达到目标可领取奖励，活动结束后按排名发放奖励。",
    boards: [RankType.RankingTypeActivity23Player, RankType.RankingTypeActivity23Guild],
    config: ({ free }) => rising(free, 0.5, STEPS.length, 1).map((rewards, i) => [STEPS[i]!, rewards]),
  }),
  running(energy)({ code: 1025, after: 24, days: 7, title: "盛宴烤鸡", look: ["poultry-leg", "orange"], config: [50102501] }),
];
