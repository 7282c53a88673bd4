import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { ActVIew343Config, dice, type SentBoard } from "@/rules/activity/dice";
import { tasks } from "@/rules/activity/tasks";
import { DIE, PLAIN_TICKET } from "../packs";
import { some } from "../prizes";
import { running } from "../running";
import { inRounds } from "../taskRun";
import { BONE_COIN } from "./exchange";

/** With the laps a throw brings on average what a die is worth. */
const FINDS: readonly Triple[] = [[1, 1, 2], [3, BONE_COIN, 1], some(1, PLAIN_TICKET).reward, [1, 1, 3]];
const BUILDING: readonly Triple[] = [[1, 1, 3], [3, BONE_COIN, 3]];
const ROUND: readonly Triple[] = [[3, 30000201, 1]];

/** Something on each place but the start, with `buildings` on the way. */
function config(board: string, buildings: Readonly<Record<number, string>>): SentBoard {
  const cells = Array.from({ length: ActVIew343Config[board]!.posArr.length - 1 }, (_, i): SentBoard[0][number] => {
    const building = buildings[i + 1];
    return building ? [i + 1, BUILDING, building] : [i + 1, [FINDS[i % FINDS.length]!]];
  });
  return [cells, [some(1, DIE).reward], ROUND, null, null, null, board];
}

const fair = { entrance: 12, after: 24 } as const;
const help = "每颗骰子走一次，最多六格，停在哪里就得到哪里的奖励。每绕一圈，还能领取一份环游奖励。完成每日任务可以得到骰子。";

export default [
  running(dice)({
    ...fair, code: Act.Monopoly, days: 7, boards: [RankType.RankingTypeMonopoly], title: "欢乐环岛", banner: "掷出骰子，绕岛寻宝", look: ["game-die", "green"], help,
    config: config("ywly_bg_ywly", { 6: "kennel", 12: "castle", 17: "wheel", 20: "tent" }),
  }),
  running(dice)({
    ...fair, code: 4343, days: 7, boards: [RankType.RankingTypeMonopoly2], title: "梦幻乐园", banner: "走得最远的，榜上有名", look: ["carousel-horse", "purple"], help,
    config: config("mywz_bg_mhly", { 6: "tent", 12: "wheel", 17: "castle", 20: "kennel" }),
  }),
  running(dice)({
    ...fair, code: 2343, days: 7, boards: [RankType.RankingTypeMonopoly], title: "月夜环岛", banner: "月光下的小岛，藏着糖果", look: ["crescent-moon", "purple"], help,
    config: config("ldch_bg_drcp", { 6: "castle", 12: "tent", 17: "kennel", 20: "wheel" }),
  }),
  running(dice)({
    ...fair, code: 3343, days: 7, boards: [RankType.RankingTypeMonopoly2], title: "樱花环岛", banner: "樱花树下，掷骰子寻宝", look: ["cherry-blossom", "pink"], help,
    config: config("qrjhd_bg_lqxy", { 5: "tent", 8: "castle", 12: "kennel", 15: "wheel" }),
  }),
  running(tasks)({
    ...fair, code: Act.DailyCommonTask, days: 1, title: "骰子任务", banner: "每天完成任务，带走骰子", look: ["clipboard", "blue"],
    config: ({ free }) => inRounds([free(2.5, 4, DIE)], [
      [When.TouchGoldHand, 1],
      [When.ReceiveHangUpRewardTimes, 2],
      [When.HangUpChallengeTimes, 3],
      [When.ShopBuyTimes, 2],
    ]),
  }),
];
