import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { sailing } from "@/rules/activity/sailing";
import { DIAMOND, FEAST, HERO_BOX, ORANGE_CHIP, RED_CHIP, SAUSAGE, TICKET } from "../packs";
import { COIN, odds, ONE_TICKET, some } from "../prizes";
import { running } from "../running";

const finds = [
  some(1, TICKET), some(1, HERO_BOX), some(1, FEAST), some(1, RED_CHIP), some(1, ORANGE_CHIP), some(1, SAUSAGE),
  some(6, DIAMOND), some(4, COIN), some(3, DIAMOND), some(2, COIN), some(2, DIAMOND),
];

export default running(sailing)({
  code: Act.NewNormalDraw2, entrance: 15, after: 24, days: 7, boards: [RankType.RankingTypeSailDraw], title: "扬帆起航", banner: "添把风力，看谁驶得最远", look: ["sailboat", "blue"],
  help: "每次添加风力消耗1张庆典券，随机获得奖励，小船也会向前航行一段。航行里程越远，排行榜上的名次越好。",
  config: { t_const: { cost: ONE_TICKET }, t_reward_n: odds(finds).map(({ reward, weight }) => ({ rewards: [reward], weight })) },
});
