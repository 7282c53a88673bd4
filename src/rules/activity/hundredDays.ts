import { HundredDaysLoginLO } from "@/config/activity";
import { UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { isClaimable, type Rule, type RuleInput } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { constant } from "../rows";
import { ladder } from "./ladder";

export interface DaysData {
  days: number;
  /** Number of days claimed. */
  rewardDays: number;
}

/** The stage to pass before any day can be claimed. */
export const requiredStage = ({ tables }: Pick<RuleInput<unknown, DaysData>, "tables">): number =>
  constant<number>("HundredDaysLoginLimit", tables) ?? 0;

/** A long ladder of daily rewards, locked until the player has passed a stage. */
export const hundredDays: Rule<unknown, DaysData> = (context) => {
  const { days, rewardDays } = context.data;
  const isOpen = context.meets(UnlockType.HangUpSection, requiredStage(context));
  const sorted = [...context.tables(HundredDaysLoginLO).all].sort((a, b) => a.id - b.id);
  const steps = sorted.map(({ id, reward }) => ({ id, max: id, rewards: reward.triples }));
  const rows = ladder(steps, days || 1, (id) => id <= rewardDays);
  return isOpen ? rows : rows.map((row) => (isClaimable(row) ? { ...row, status: Status.FADE_AVAILABLE } : row));
};
hundredDays.initialData = { days: 0, rewardDays: 0 };
