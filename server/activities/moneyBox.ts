import { boxOf, moneyBox, type MoneyBoxData } from "@/rules/activity/moneyBox";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { startOfServerDay } from "@/rules/serverZone";
import { daily } from "../../data/task/tasks";
import { operations } from "../activity/operations";

interface Saved extends MoneyBoxData {
  day: number;
  /** Today's progress, by kind of task. */
  done: Record<number, number>;
}

/** Experience for a whole daily task; parts count, too. */
const TASK_EXP = 10;
/** The tasks that players have from the start. */
const tasks = daily.filter(({ cogs }) => !cogs);

export default operations(moneyBox)({
  firstData: ({ config }) => ({ index: config.t_moneybox[0]!.level, day: 0, done: {} }) as Partial<Saved>,
  onDeed({ config, data, now }, kind, num) {
    const saved = data as Saved;
    const day = startOfServerDay(now);
    if (saved.day !== day) Object.assign(saved, { day, done: {} });
    const previousCount = saved.done[kind] ?? 0;
    const count = previousCount + num;
    saved.done[kind] = count;
    let gain = 0;
    for (const { subType, target } of tasks) {
      if (subType === kind) gain += (TASK_EXP * (Math.min(count, target) - Math.min(previousCount, target))) / target;
    }
    const { exp: fullExp = 0 } = boxOf(config, data) ?? {};
    data.exp = Math.min(data.exp + gain, fullExp);
  },
  onClaim({ config, data }, { kind, status }) {
    if (kind === "order") {
      data.canreceive ||= status === Status.CANBUY;
      return;
    }
    const levels = config.t_moneybox.map(({ level }) => level);
    const nextLevel = levels[levels.indexOf(data.index) + 1] ?? data.index;
    Object.assign(data, { index: nextLevel, exp: 0, canreceive: false });
  },
});
