import { List } from "@/extension/basecore/List";
import { serverWeekday, startOfServerDay } from "@/rules/serverZone";

/** Hours, minutes, seconds. */
export type TimeOfDay = readonly [hours: number, minutes: number, seconds: number];
/** From, to, and the weekdays on which it holds, Monday 1 to Sunday 7. */
export type TimeWindow = readonly [from: TimeOfDay, to: TimeOfDay, weekdays: readonly number[]];

export const secondsOfDay = ([hours, minutes, seconds]: TimeOfDay): number => hours * 3600 + minutes * 60 + seconds;

/** Time windows that return every week, in the server zone. */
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
