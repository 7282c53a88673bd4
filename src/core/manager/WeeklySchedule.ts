import { List } from "@/extension/basecore/List";
import { isWithinHours } from "@/rules/periods";
import { serverWeekday, type TimeOfDay } from "@/rules/serverZone";

/** Weekdays go from Monday, 1, to Sunday, 7. */
export type TimeWindow = readonly [from: TimeOfDay, to: TimeOfDay, weekdays: readonly number[]];

/** Time windows that repeat every week, in the server's zone. */
export class WeeklySchedule {
  readonly windows = new List<TimeWindow>();

  isOpen(time: number): boolean {
    const today = serverWeekday(time);
    const todaysWindows = this.windows.filter(([_from, _to, weekdays]) => weekdays.includes(today));
    return todaysWindows.some((window) => isWithinHours(time, window));
  }

  resetSchedule(): void {
    this.windows.clear();
  }
}
