import type { EntranceTimeLO } from "@/config/system";
import type { TimeWindow } from "@/core/manager/WeeklySchedule";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { secondsOfDay, startOfServerDay } from "./serverZone";

const WEEKDAYS = [1, 2, 3, 4, 5, 6, 7];

/** Returns a mode's weekly opening times with all their weekdays. The canyon's row only names the first and last day. */
export function periodsIn({ id, timeConfig }: EntranceTimeLO): readonly TimeWindow[] {
  if (!Array.isArray(timeConfig)) return [];
  const periods = timeConfig as readonly TimeWindow[];
  if (id !== Feature.Canyon) return periods;
  return periods.map(([from, to, days]) => {
    const firstDay = days[0]!;
    const lastDay = days.at(-1)!;
    return [from, to, WEEKDAYS.filter((day) => day >= firstDay && day <= lastDay)];
  });
}

/** Returns whether a time lies within the hours of a window, whatever the weekday. */
export function isWithinHours(time: number, [from, to]: TimeWindow): boolean {
  const timeOfDay = time - startOfServerDay(time);
  return timeOfDay >= secondsOfDay(from) && timeOfDay < secondsOfDay(to);
}
