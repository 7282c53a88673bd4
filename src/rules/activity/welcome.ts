import type { Triple } from "@/config/table";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { asOperations, type Rule } from "../activity";
import { isClaimedIn, ladder } from "./ladder";
import { type Band, bonusOf } from "./recall";
import type { TaskData } from "./tasks";

export type WelcomeDay = readonly [
  task: number, target: readonly [number], rewards: readonly Triple[], when: When, title: string,
  /** Percentage of the bonus paid on this day. It's only added to days with two rewards. */
  share: number,
  bonus: readonly [type: number, code: number],
];
type WelcomeConfig = readonly [rounds: number, days: readonly WelcomeDay[], bands: readonly Band[]];

export interface WelcomeData extends Partial<TaskData> {
  /** Number of days with a login. */
  count: number;
  targeted: number[];
  /** Total paid before the player came back. */
  recallMoney: number;
  endTime?: number;
}

/** A returning player's daily rewards, with a share of their earlier payments. Only the first round is used. */
export const welcome: Rule<WelcomeConfig, WelcomeData> = ({ config: [rounds, all, bands], data: { count, targeted, recallMoney } }) => {
  const days = all.slice(0, all.length / rounds);
  const whole = bonusOf(bands, recallMoney);
  const rewardsOf = ([, , rewards, , , share, bonus]: WelcomeDay): readonly Triple[] => {
    const num = Math.ceil((whole * share) / 100);
    return num && rewards.length === 2 ? [[...bonus, num], ...rewards] : rewards;
  };
  return asOperations(ladder(days.map((day, i) => [i + 1, i + 1, rewardsOf(day)]), count, isClaimedIn(targeted), (day) => ({ id: 1, day })))
    .map((row, i) => ({ ...row, title: days[i]![4] }));
};
welcome.initialData = { count: 0, targeted: [], recallMoney: 0 };
