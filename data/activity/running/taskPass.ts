import { EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { taskPass } from "@/rules/activity/taskPass";
import { universalChip } from "../../hero/species";
import { passRun } from "../passRun";
import type { Run } from "../running";
import { type Goal, inRounds } from "../taskRun";

const ROUNDS = 5;
/** What each round asks for: four things of every day, then two that take longer. */
const GOALS: Goal[] = [
  [When.ReceiveHangUpRewardTimes, 4, 10, 18, 28, 40],
  [When.HangUpChallengeTimes, 10, 25, 45, 70, 100],
  [When.ShopBuyTimes, 4, 10, 18, 28, 40],
  [When.TouchGoldHand, 2, 5, 9, 14, 20],
  [When.HighGashaponTimes, 10, 30, 60, 100, 150],
  [When.ChampionTimes, 1, 3, 6, 10, 15],
];
const [DAILY_GOALS, ACHIEVEMENTS] = [4, 201];
/** All together they lead to the last level. */
const [DAILY_EXP, EXP] = [40, 70];

const [DIAMOND, TICKET] = [[1, 1], [3, 30000102]] as const;

function run(exp: Exp, look: Omit<Parameters<typeof passRun>[0], "exp" | "free" | "paid" | "price">): Run<typeof taskPass> {
  const orders = passRun({
    ...look, exp, hidesTasks: true, price: 68, days: 14, after: 24, free: [3, universalChip(4), 9],
    paid: {
      usual: [[[...DIAMOND, 60]], [[3, 30000201, 6]], [[...DIAMOND, 60]], [[3, 33000002, 1]]],
      fifth: [[...TICKET, 2], [3, universalChip(5), 5]],
    },
  });
  const [, all] = inRounds(Array<[]>(ROUNDS).fill([]), GOALS);
  const tasks = all.map(([, target, , ...rest], i) => {
    const [round, place] = [Math.floor(i / GOALS.length), i % GOALS.length];
    const isDaily = place < DAILY_GOALS;
    const id = isDaily ? DAILY_GOALS * round + place + 1 : ACHIEVEMENTS + (GOALS.length - DAILY_GOALS) * round + place - DAILY_GOALS;
    return [id, target, [[2, exp, isDaily ? DAILY_EXP : EXP]], ...rest] as const;
  });
  return { ...orders, rule: taskPass, config: [orders.config as Run<typeof taskPass>["config"][0], [ROUNDS, tasks]] };
}

const help = "<@title>战令任务\n完成战令任务获得经验并升级。一轮任务全部领取后，开始下一轮。\n<@title>奖励\n每一级都有免费奖励。解锁进阶奖励后，立即提升5级，并可补领已达到等级的全部进阶奖励。";

export default [
  run(Exp.EExpTypeTaskWarOrder, {
    code: 386, entrance: 16, title: "惊魂战令", banner: "一轮一轮，越玩越大胆", look: ["skull", "purple"], model: "1008", help,
  }),
  run(Exp.EExpTypeTaskWarOrder1, {
    code: 1386, entrance: 19, title: "花灯战令", banner: "点亮一盏又一盏花灯", look: ["candle", "orange"], model: "1004", help,
  }),
];
