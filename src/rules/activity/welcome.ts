import type { Triple } from "@/config/table";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { asOperations, listOf, type ListRule } from "../activity";
import { isClaimedIn, ladder } from "./ladder";
import { bonusOf, readBand, type SentBand } from "./recall";
import { type TaskData, UNREACHABLE } from "./tasks";

export type SentDay = readonly [
  task: number, target: readonly [number], rewards: readonly Triple[], when: When, title: string,
  /** Percentage of the bonus paid on this day. It's only added to days with two rewards. */
  share: number,
  bonus: readonly [type: number, code: number],
];
type SentWelcome = readonly [rounds: number, days: readonly SentDay[], bands: readonly SentBand[]];

const readWelcome = ([rounds, days, bands]: SentWelcome) => ({
  rounds,
  tasks: days.map(([code, [target] = [UNREACHABLE], rewards, when, title, share, bonus]) => (
    { code, target, rewards, when, title, share, bonus }
  )),
  bands: listOf(bands).map(readBand),
});

export interface WelcomeData extends Partial<TaskData> {
  /** Number of days with a login. */
  count: number;
  targeted: number[];
  /** Total paid before the player came back. */
  recallMoney: number;
  endTime?: number;
}

/** A returning player's daily rewards, with a share of their earlier payments. Only the first round is used. */
export const welcome: ListRule<typeof readWelcome, WelcomeData> = ({
  config: { rounds, tasks, bands }, data: { count, targeted, recallMoney },
}) => {
  const days = tasks.slice(0, tasks.length / rounds);
  const wholeBonus = bonusOf(bands, recallMoney);
  const steps = days.map(({ rewards, share, bonus }, i) => {
    const num = Math.ceil((wholeBonus * share) / 100);
    const withBonus: readonly Triple[] = num && rewards.length === 2 ? [[...bonus, num], ...rewards] : rewards;
    return { id: i + 1, max: i + 1, rewards: withBonus };
  });
  const rows = ladder(steps, count, isClaimedIn(targeted), (day) => ({ id: 1, day }));
  return asOperations(rows.map((row, i) => ({ ...row, title: days[i]!.title || "未配置标题", task: days[i]!.code })));
};
welcome.readConfig = readWelcome;
welcome.initialData = { count: 0, targeted: [], recallMoney: 0 };
