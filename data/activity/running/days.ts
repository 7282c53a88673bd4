import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { festiveSignIn } from "@/rules/activity/festiveSignIn";
import { hundredDays } from "@/rules/activity/hundredDays";
import { signIn } from "@/rules/activity/signIn";
import { type SentTask, tasks } from "@/rules/activity/tasks";
import type { Triple } from "@/config/table";
import { SAUSAGE, TICKET } from "../packs";
import { running, type Till } from "../running";
import { inRounds, rising, task } from "../taskRun";

const WEEK = 7;

/** A reward for each day of a week, the last one the best. */
function week(free: Till["free"], percent: number): Triple[] {
  const [diamonds, sausages, tickets] = [free(0.3 * percent, 3), free(0.2 * percent, 3, SAUSAGE), free(0.5 * percent, 1, TICKET)];
  return [diamonds, sausages, diamonds, sausages, diamonds, sausages, tickets].flat();
}

/** On the last day comes a friend. */
const KNIGHT: Triple = [4, 41001204, 1];

const tasksOf = (rewards: readonly Triple[]): readonly SentTask[] => rewards.map((reward, i) => task(1001 + i, When.LoginDay, i + 1, [reward]));

export default [
  // Whenever a player begins, the week is whole.
  running(tasks)({
    code: Act.SevenLoginDay, after: 6, day: 1, until: 14, title: "七日签到", look: ["calendar", "orange"],
    config: ({ free }) => [1, tasksOf(week((percent, times = 1, goods) => free(percent, times / WEEK, goods), 4).with(-1, KNIGHT))],
  }),
  running(hundredDays)({
    code: Act.HundredDaysLogin, entrance: 4, after: 9, day: 2, title: "百日千抽", banner: "每天十张招募券，百天就是一千抽", look: ["ticket", "gold"], config: [],
  }),
  running(signIn)({
    code: Act.NewSignIn, entrance: 2, after: 24, days: WEEK, title: "活力签到", banner: "每天汪一声，礼物到手", look: ["paw-prints", "teal"],
    config: ({ free }) => week(free, 2),
  }),
  running(signIn)({
    code: Act.DailyLogin, entrance: 13, after: 24, days: WEEK, title: "佳节登录", banner: "团圆的日子，天天有礼", look: ["red-paper-lantern", "orange"],
    config: ({ free }) => week(free, 2),
  }),
  running(festiveSignIn)({
    code: Act.DoubleElevenSignIn, entrance: 17, after: 24, days: WEEK, title: "冰雪签到", banner: "签到拿礼，任务再拿一份", look: ["gloves", "blue"],
    config: ({ free }) => ({
      days: Array<Triple[]>(4).fill(free(1.2, 4)).flat(),
      tasks: inRounds(rising(free, 1.2, 1, 4), [
        [When.ShopBuyTimes, 10],
        [When.HighGashaponTimes, 10],
        [When.HangUpChallengeTimes, 10],
        [When.ReceiveHangUpRewardTimes, 10],
      ]),
    }),
  }),
  running(tasks)({
    code: ActCodeEnum.Act8010, after: 24, days: WEEK, title: "中秋签到", look: ["moon-cake", "purple"], config: ({ free }) => [1, tasksOf(week(free, 2.5))],
  }),
];
