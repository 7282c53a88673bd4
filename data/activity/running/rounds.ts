import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { tasks } from "@/rules/activity/tasks";
import { share } from "../../hangup/stages";
import { HERO_BOX } from "../packs";
import { running } from "../running";
import { type Goal, inChains, inRounds, rising } from "../taskRun";

const [WEEK, MONTH] = [7, 28];
/** What every round asks for. */
const GOALS: readonly Goal[] = [
  [When.HangUpChallengeTimes, "挑战关卡", 5, 20, 50],
  [When.ReceiveHangUpRewardTimes, "领取挂机奖励", 3, 10, 20],
  [When.LoginDay, "登录游戏", 1, 3, 5],
];

export default [
  running(tasks)({
    code: Act.FlashCapsuleHigh, entrance: 2, after: 24, days: WEEK, title: "招募狂欢", banner: "招募越多，奖励越丰厚", look: ["magic-wand", "purple"],
    config: inRounds(rising(Act.FlashCapsuleHigh, 2, { steps: 3, times: 3, days: WEEK }), [
      [When.HighGashaponTimes, "高级招募", 10, 60, 130],
      [When.HighGashaponTimes, "高级招募", 20, 80, 160],
      [When.HighGashaponTimes, "高级招募", 40, 100, 200],
    ]),
  }),
  running(tasks)({
    code: Act.MonthCommonTask, entrance: 11, after: 24, days: MONTH, title: "月度任务", banner: "一个月的努力，一轮一轮有回报",
    look: ["spiral-calendar", "blue"],
    config: inRounds(rising(Act.MonthCommonTask, 1.5, { steps: 4, times: 4, days: MONTH }), [
      [When.ReceiveHangUpRewardTimes, "领取挂机奖励", 10, 30, 60, 100],
      [When.ShopBuyTimes, "在商店购买商品", 10, 30, 60, 100],
      [When.HighGashaponTimes, "高级招募", 10, 30, 60, 100],
      [When.LoginDay, "登录游戏", 3, 8, 15, 22],
    ]),
  }),
  ...([
    [Act.LanternCommonTask, 13, "花灯任务", "点亮花灯，走向终极大奖", "red-paper-lantern", "red"],
    [Act.FlashCapsuleHigh7010, 14, "花会寻宝", "一轮一轮，走向终极大奖", "blossom", "pink"],
  ] as const).map(([code, entrance, title, banner, emoji, tone]) => {
    const [rounds, all] = inRounds(rising(code, 1.2, { steps: 3, times: 3, days: WEEK }), GOALS);
    const prize = share(100000 + code, 1.3, { times: 1 / WEEK, goods: HERO_BOX });
    const last = all.at(-1)!;
    return running(tasks)({
      code, entrance, after: 24, days: WEEK, title, banner, look: [emoji, tone],
      config: [rounds, all.map((task) => (task === last ? [task[0], task[1], [...prize, ...task[2]], task[3], task[4]] : task)), 1, prize],
    });
  }),
  running(tasks)({
    code: 19010, entrance: 13, after: 24, days: WEEK, title: "赏月任务", banner: "下一轮有什么？先看一眼", look: ["moon-cake", "gold"],
    config: inRounds(rising(19010, 1.5, { steps: 3, times: 3, days: WEEK }), GOALS),
  }),
  running(tasks)({
    code: Act.OfferTask, entrance: 11, after: 24, days: WEEK, title: "悬赏任务", banner: "每完成一项，下一项更丰厚", look: ["scroll", "brown"],
    config: inChains(rising(Act.OfferTask, 1.5, { steps: 3, times: 3, days: WEEK }), [
      [When.HighGashaponTimes, "高级招募", 5, 20, 50],
      [When.ShopBuyTimes, "在商店购买商品", 5, 15, 35],
      [When.ReceiveHangUpRewardTimes, "领取挂机奖励", 5, 15, 30],
    ]),
  }),
];
