import type { ListRule } from "../activity";
import { isClaimedIn, ladder, readStep, type SentStep } from "./ladder";

/** `help` counts only if it's a text. */
type SentDays = readonly [unused: 0, steps: readonly SentStep[], help?: unknown];
const readDays = ([, steps, help]: SentDays) => ({ steps: steps.map(readStep), help });

export interface RechargeDaysData {
  /** Number of days with a recharge. */
  day: number;
  targeted: number[];
}

export const rechargeDays: ListRule<typeof readDays, RechargeDaysData> = ({ config: { steps }, data: { day, targeted } }) =>
  ladder(steps, day, isClaimedIn(targeted));
rechargeDays.readConfig = readDays;
rechargeDays.initialData = { day: 0, targeted: [] };
