import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { install } from "@/rules/activity/install";
import { limitRank } from "@/rules/activity/limitRank";
import { shown } from "@/rules/activity/shown";
import { running } from "../running";

const WEEK = 7;

export default [
  running(limitRank)({
    code: Act.LimitTimeRanking, entrance: 2, after: 24, days: WEEK, title: "限时冲榜", banner: "招募和开宝箱，比比谁更多",
    help: "活动期间的高级招募和打开的水晶各有一个排行榜。\n活动结束时按名次发放奖励，奖励会寄到邮箱。", look: ["bar-chart", "gold"],
    boards: [RankType.RankingTypeRecruit7Day, RankType.RankingTypeColour7Day],
    config: [[RankType.RankingTypeRecruit7Day, 10], [RankType.RankingTypeColour7Day, 20]],
  }),
  running(shown)({
    code: Act.OfflineFightCapRank, entrance: 2, after: 24, days: WEEK, title: "战力冲榜", banner: "线下的荣耀，线上的战力",
    help: "活动结束时按战力决定名次。\n冠军和前一百名会收到寄往家中的纪念奖励。", look: ["flexed-biceps", "red"],
    config: { t_const: { title1: "服务器第一", reward1: "冠军奖杯，寄到家里", title2: "前一百名", reward2: "限定纪念徽章", url: "ranking" } },
  }),
  running(install)({
    code: Act.GameCommunityTask2, after: 15, day: 1, until: 7, title: "收藏游戏", look: ["desktop-computer", "blue"],
    config: ({ free }) => ({ t_rewards: [{ id: 1, rewards: free(1, 1 / 7) }] }),
  }),
  // It announces events by a rota of its own, which the calendar doesn't keep: only developers see it.
  running(shown)({
    code: Act.ActivityPreview, entrance: 2, after: 24, days: 28, title: "活动预告", banner: "下一场热闹，先睹为快", look: ["megaphone", "blue"], config: [],
  }),
];
