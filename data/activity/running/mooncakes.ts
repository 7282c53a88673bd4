import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { mooncakes } from "@/rules/activity/mooncakes";
import { DIAMOND, DUMPLING, MOONCAKE, ORANGE_CHIP, SAUSAGE, SOUL } from "../packs";
import { COIN, odds, some } from "../prizes";
import { type Plan, running } from "../running";
import { rising } from "../taskRun";

const fillings = [some(5, SOUL), some(8, SOUL), some(1, DIAMOND), some(1, COIN), some(2, DIAMOND), some(1, SAUSAGE), some(1, ORANGE_CHIP)];
/** Worth a diamond each, as are the boxes. */
const inside = odds(fillings, undefined, 1).map(({ reward, weight }) => ({ rewards: [reward], weight }));
const TARGETS = [50, 100, 200, 300, 500, 800];

const bakery = ([, item]: typeof MOONCAKE, plan: Omit<Plan, "after" | "days" | "boards">) =>
  running(mooncakes)({
    after: 24, days: 7, boards: [RankType.RankingTypeMoonCake], ...plan,
    config: ({ free }) => [
      [[item, inside]],
      rising(free, 0.8, TARGETS.length, 1).map((rewards, i) => [i + 1, TARGETS[i]!, rewards]),
    ],
  });

export default [
  bakery(MOONCAKE, {
    code: Act.MoonCakeEating, title: "月饼大会", banner: "切开月饼，看看藏着什么馅", look: ["moon-cake", "orange"],
    help: "每吃一个月饼，都能得到里面藏着的奖励和10点积分。积分达到目标后，可以领取额外奖励。",
  }),
  bakery(DUMPLING, {
    code: 1018, title: "汤圆大会", banner: "咬开汤圆，看看藏着什么馅", look: ["cooked-rice", "red"],
    help: "每吃一个汤圆，都能得到里面藏着的奖励和10点积分。积分达到目标后，可以领取额外奖励。",
  }),
];
