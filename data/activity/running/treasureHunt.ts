import type { ConfigOf } from "@/rules/activity";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { treasureHunt } from "@/rules/activity/treasureHunt";
import { DIAMOND, FEAST, HERO_BOX, ORANGE_CHIP, RED_CHIP, SAUSAGE } from "../packs";
import { COIN, odds, ONE_TICKET, type Prize, some } from "../prizes";
import { running } from "../running";

const finds = [
  some(2, DIAMOND), some(1, SAUSAGE), some(2, COIN), some(1, FEAST), some(4, DIAMOND),
  some(1, ORANGE_CHIP), some(4, COIN), some(1, RED_CHIP), some(10, DIAMOND), some(10, COIN),
];

function hunt(best: Prize, sure?: number): ConfigOf<typeof treasureHunt> {
  const t_reward_n = odds([...finds, best], sure).map(({ reward, weight }, i) => ({ index: i + 1, rewards: [reward], weight }));
  return { t_reward_n, t_const: { cost: ONE_TICKET, sure } };
}

export default [
  running(treasureHunt)({
    code: Act.NewNormalDraw, entrance: 15, after: 24, days: 7, title: "海岛寻宝", banner: "顺着藏宝图，挖出沉睡的宝藏", look: ["world-map", "teal"],
    help: "每次寻宝消耗1张庆典券，从藏宝图上随机获得一份宝藏。地图中央藏着终极大奖。",
    config: hunt(some(2, HERO_BOX)),
  }),
  running(treasureHunt)({
    code: Act.ImmortalTreasure, entrance: 20, after: 24, days: 7, title: "秘境寻宝", banner: "寻宝次数越多，离终极大奖越近", look: ["compass", "gold"],
    help: "每次寻宝消耗1张庆典券，从藏宝图上随机获得一份宝藏。一直没有找到终极大奖时，达到一定次数必得。",
    config: hunt(some(1, HERO_BOX), 50),
  }),
];
