import { HundredDaysLoginLO } from "@/config/activity";
import { UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { type Given, isWaiting, type Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { constant } from "../rows";
import { ladder } from "./ladder";

export interface DaysData {
  days: number;
  /** The days whose rewards have been taken. */
  rewardDays: number;
}

/** The stage that has to be passed before any day pays. */
export const stageOf = ({ tables }: Pick<Given<unknown, DaysData>, "tables">): number =>
  constant<number>("HundredDaysLoginLimit", tables) ?? 0;

/** A long ladder of days, for those who have come far enough. */
export const hundredDays: Rule<unknown, DaysData> = (given) => {
  const { days, rewardDays } = given.data;
  const isOpen = given.meets(UnlockType.HangUpSection, stageOf(given));
  const all = [...given.tables(HundredDaysLoginLO).all].sort((a, b) => a.id - b.id);
  const rows = ladder(all.map(({ id, reward }) => [id, id, reward.triples]), days || 1, (id) => id <= rewardDays);
  return isOpen ? rows : rows.map((row) => (isWaiting(row) ? { ...row, status: Status.FADE_AVAILABLE } : row));
};
hundredDays.fresh = { days: 0, rewardDays: 0 };
