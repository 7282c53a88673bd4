import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { exploring, type SentConfig } from "@/rules/activity/exploring";
import { CHAPTERS, weights } from "../chapters";
import { FAIR_TICKET } from "../packs";
import { type Plan, running } from "../running";
import { BONE_COIN } from "./exchange";

const [type, item] = FAIR_TICKET;

const config: SentConfig = [
  weights,
  [
    [1, [[3, 30000201, 1]], [[3, BONE_COIN, 5]], 3],
    [2, [[type, item, 2]], [[3, BONE_COIN, 5]], 2],
    [3, [[3, 30000102, 1]], [[3, BONE_COIN, 55]], 1],
  ],
  [[1, CHAPTERS, [[type, item, 1]]]],
  null, null, null, null, [CHAPTERS, CHAPTERS],
];

const map = (run: Pick<Plan, "code" | "entrance" | "title" | "banner" | "look">) =>
  running(exploring)({
    ...run, after: 24, days: 7, boards: [RankType.RankingTypeIsland], config,
    help: "每走一步消耗一张庆典券，可以向前或斜向前走。路上有宝箱、商店和好运，走到每章的终点还有章节奖励。",
  });

export default [
  map({ code: Act.NewMagpie, entrance: 15, title: "海岛探险", banner: "选一条路，看看沙滩上藏着什么", look: ["desert-island", "teal"] }),
  map({ code: 1348, title: "月下寻宝", banner: "沿着月光，一步一步找宝藏", look: ["full-moon", "purple"], entrance: 13 }),
  map({ code: 2348, title: "派对寻宝", banner: "穿过派对，找到最大的礼物", look: ["wrapped-gift", "pink"], entrance: 21 }),
];
