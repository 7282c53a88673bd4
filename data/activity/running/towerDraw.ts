import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { type SentCell, type SentTower, towerDraw } from "@/rules/activity/towerDraw";
import { FAIR_TICKET } from "../packs";
import { running } from "../running";
import { BONE_COIN } from "./exchange";

const LEVELS = 20;
/** The first level can be climbed with few tickets. */
const FLOORS = [3, 3, 4, 4, 5];
/** Four diamonds on average, in which the last reward of a level makes up for a fifth. */
const FINDS: readonly Triple[] = [[1, 1, 3], [3, BONE_COIN, 2], [1, 1, 5], [3, BONE_COIN, 3], [1, 1, 4]];
const LOOKS = ["snow", "ice", "crystal"];

const floorsOf = (level: number): SentTower["t_reward"] => {
  const floors = FLOORS[(level - 1) % FLOORS.length]!;
  const last: Triple = [1, 1, floors * FINDS.length + 4];
  return Array.from({ length: floors }, (_, floor) => ({
    id: level, layers: floor + 1, picture: LOOKS[(level + floor) % LOOKS.length]!,
    rewards: FINDS.map((find, i): SentCell => {
      const isLast = floor === floors - 1 && i === FINDS.length - 1;
      return [10 * (floor + 1) + i, [isLast ? last : FINDS[(i + floor + level) % FINDS.length]!], null, Number(!isLast)];
    }),
  }));
};

export default running(towerDraw)({
  code: Act.LotteryDrawTower, entrance: 17, after: 24, days: 7, boards: [RankType.RankingTypeLotteryDrawTower], title: "冰塔跳跳乐",
  banner: "一路往上跳，塔顶有大奖", look: ["ice", "blue"],
  help: "每跳一次消耗一张庆典券，顶到哪个方块就得到哪个奖励。一层的奖励拿完后会爬到上一层。拿到塔顶的大奖，就能前往下一座塔。",
  config: { t_const: { item_const: FAIR_TICKET[1] }, t_reward: Array.from({ length: LEVELS }, (_, i) => floorsOf(i + 1)).flat() },
});
