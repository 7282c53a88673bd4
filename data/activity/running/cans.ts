import type { Triple } from "@/config/table";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { cans, CHOSEN, type SentCan } from "@/rules/activity/cans";
import { DIAMOND, ORANGE_CHIP, SAUSAGE } from "../packs";
import { COIN, ONE_TICKET, some } from "../prizes";
import { type Plan, running } from "../running";

/**
 * Diamonds and coins in the cans of each floor, beside the chosen prize. Higher up that is worth more, and they less: on average
 * the way to it wins what it costs.
 */
const FLOORS = [
  { diamonds: [1, 1, 2, 2, 2, 3, 3, 3], coins: [1, 2, 2], best: [some(20, DIAMOND), some(12, COIN), some(2, SAUSAGE), some(1, ORANGE_CHIP)] },
  { diamonds: [1, 1, 1, 1, 2, 2, 2, 2], coins: [1, 1, 2], best: [some(23, DIAMOND), some(14, COIN), some(2, SAUSAGE), some(1, ORANGE_CHIP)] },
  { diamonds: [1, 1, 1, 1, 1, 1, 1, 1], coins: [1, 1, 1], best: [some(26, DIAMOND), some(16, COIN), some(3, SAUSAGE), some(1, ORANGE_CHIP)] },
] as const;
const SPECIAL: readonly Triple[] = [some(10, DIAMOND).reward, some(1, SAUSAGE).reward, some(1, SAUSAGE).reward];

function pool(floor: number): [SentCan[]] {
  const { diamonds, coins } = FLOORS[floor]!;
  const inside = [...diamonds.map((num) => some(num, DIAMOND)), ...coins.map((num) => some(num, COIN))].map(({ reward }) => reward);
  const kinds = [...new Set(inside.map(String))];
  const all: SentCan[] = inside.map((reward, i) => [100 * floor + i + 2, null, [reward], null, null, CHOSEN + 1 + kinds.indexOf(String(reward))]);
  return [[[100 * floor + 1, null, [], null, null, CHOSEN], ...all]];
}

const help = "先为每一层选好心仪的奖励，再敲开罐子，每次消耗1张庆典券。找到心仪的奖励后就能进入下一层；敲开一层的最后一个罐子，还能得到特殊奖励。";
const floors = (plan: Omit<Plan, "after" | "days" | "boards" | "help">, shop: number, gifts: number | null = null) =>
  running(cans)({
    after: 24, days: 7, boards: [RankType.RankingTypeNanGuaDeng], help, ...plan,
    config: [SPECIAL, FLOORS.map(({ best }) => best.map(({ reward }) => reward)), null, pool(0), pool(1), pool(2), ONE_TICKET, null, shop, gifts],
  });

export default [
  floors({ code: Act.NanGuaDeng, entrance: 16, title: "幽灵古堡", banner: "敲开南瓜罐，里面有什么在动", look: ["castle", "orange"] }, 2122),
  floors({ code: Act.LanternKnockCan, entrance: 19, title: "福灯神宫", banner: "一盏一盏敲亮好运", look: ["amphora", "red"] }, 43),
  floors({ code: ActCodeEnum.Act2340, entrance: 21, title: "春日派对", banner: "敲开罐子，里面是生日礼物", look: ["amphora", "pink"] }, 2122),
  floors({ code: ActCodeEnum.Act3340, entrance: 15, title: "海星派对", banner: "退潮以后，箱子里有星星", look: ["spiral-shell", "teal"] }, 2122, 8006),
];
