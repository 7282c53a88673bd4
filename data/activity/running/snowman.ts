import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { FULL, type SentLevel, type SentSnowman, snowman } from "@/rules/activity/snowman";
import { FAIR_TICKET } from "../packs";
import { running } from "../running";
import { BONE_COIN } from "./exchange";

const [type, item] = FAIR_TICKET;
const coins = (num: number): Triple => [3, BONE_COIN, num];

/** Three diamonds on average; the field's rewards bring the rest of what a throw costs. */
const DROPS: SentSnowman[1] = [
  { rewards: [[1, 1, 2]], weight: 55 },
  { rewards: [coins(2)], weight: 35 },
  { rewards: [[1, 1, 8]], weight: 10 },
];
const TARGETS = [1, 2, 2, 3, 3, 4];
const FIELDS = TARGETS.map((target, i): SentLevel => [i + 1, null, [[1, 1, 2 * FULL * target]], target]);

export default running(snowman)({
  code: Act.BeachDiaoBao, entrance: 17, after: 24, days: 7, boards: [RankType.RankingTypeBeachDiaoBao, RankType.RankingTypeNewZoneBeachRank],
  title: "雪人大作战", banner: "堆出大雪人，雪场步步升级", look: ["snowman", "blue"],
  help: "每扔一次雪球消耗一张庆典券。雪堆满后，可以让雪人升一级。雪人达到目标等级，雪场就会升级并送出奖励，雪人则重新开始。自动模式会轮流扔雪球和堆雪人。",
  config: ({ free }) => {
    const gift = free(0.5, 4);
    return { 0: [[type, item, 0]], 1: DROPS, 2: FIELDS, 10: [1, 2, 3, 4].map((level) => [level, null, gift, level] as const) };
  },
});
