import { EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { shown } from "@/rules/activity/shown";
import { challenges } from "@/rules/activity/tasks";
import { passRun } from "../passRun";
import { running } from "../running";
import { type Goal, task } from "../taskRun";

const DAYS = 28;
/** What there is to do, three times over: it all makes the last level. */
const goals: Goal[] = [
  [When.HangUpChallengeTimes, 100, 400, 1000],
  [When.CrystalTowerOpenTowerBox, 20, 100, 250],
  [When.HeroUpGradeTimes, 20, 100, 250],
  [When.ChampionTimes, 3, 15, 40],
  [When.ToyMakerEntryTimes, 5, 20, 50],
  [When.TouchGoldHand, 5, 30, 80],
];
const EXP = [100, 150, 250];

export default [
  passRun({
    code: 303, entrance: 2, after: 30, days: DAYS, exp: Exp.EExpTypeHonorOrder, hidesTasks: true, price: 68, model: "1010",
    title: "荣誉勋章", banner: "完成挑战，赢得荣誉", look: ["military-medal", "gold"],
    free: [3, 30000201, 8], paid: { usual: [[[1, 1, 60]], [[3, 30000201, 6]]], fifth: [[3, 30000102, 2], [3, 30000303, 1]] },
  }),
  running(challenges)({
    code: 306, entrance: 2, after: 30, days: DAYS, title: "荣誉挑战", banner: "完成挑战，赢得荣誉", look: ["boxing-glove", "gold"],
    // Saved games know the tasks by these ids.
    config: [1, goals.flatMap(([when, ...targets], i) =>
      targets.map((target, step) => task(100 * (i + 1) + step, when, target, [[2, Exp.EExpTypeHonorOrder, EXP[step]!]])),
    )],
  }),
  // The local region has no such page outside: only developers see this one.
  running(shown)({
    code: 403, entrance: 1, after: 13, title: "关注有礼", banner: "关注我们，第一时间知道新消息", look: ["megaphone", "pink"],
    config: { t_const: { vip_level: 1 }, t_event_reward: [{ rewards: [[1, 1, 100], [3, 30000102, 2]] }] },
  }),
  running(shown)({ code: 94, entrance: 1, day: 1, after: 13, title: "VIP特权", look: ["gem-stone", "purple"], config: [] }),
];
