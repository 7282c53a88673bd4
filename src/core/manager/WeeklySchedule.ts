import { List } from "@/extension/basecore/List";
import { secondsOfDay, serverWeekday, startOfServerDay, type TimeOfDay } from "@/rules/serverZone";

/** Weekdays go from Monday, 1, to Sunday, 7. */
export type TimeWindow = readonly [from: TimeOfDay, to: TimeOfDay, weekdays: readonly number[]];

/** Time windows that repeat every week, in the server's zone. */
export class WeeklySchedule {
  readonly windows = new List<TimeWindow>();

  isOpen(time: number): boolean {
    const now = time - startOfServerDay(time);
    const today = serverWeekday(time);
    return this.windows.some(([from, to, weekdays]) => weekdays.includes(today) && now >= secondsOfDay(from) && now < secondsOfDay(to));
  }

  resetSchedule(): void {
    this.windows.clear();
  }
}
