/** The game servers' calendar, independent of the device's time zone. Times are epoch seconds. */
export const HOUR = 3600;
export const DAY = 24 * HOUR;
export const WEEK = 7 * DAY;
/** Hours east of UTC. */
export const SERVER_ZONE = 8;
const SHIFT = SERVER_ZONE * HOUR;

export type TimeOfDay = readonly [hours: number, minutes: number, seconds: number];
export const secondsOfDay = ([hours, minutes, seconds]: TimeOfDay): number => hours * HOUR + minutes * 60 + seconds;

/** Returns the midnight at the start of the day. */
export const startOfServerDay = (time: number): number => Math.floor((time + SHIFT) / DAY) * DAY - SHIFT;

/** Monday 1 to Sunday 7. */
export const serverWeekday = (time: number): number => new Date((time + SHIFT) * 1000).getUTCDay() || 7;

/** Returns the midnight at the start of the week, on Monday. */
export const startOfServerWeek = (time: number): number => startOfServerDay(time) - (serverWeekday(time) - 1) * DAY;

/** Returns the time at which the device's clock shows what the server's shows at `time`. */
export function toDeviceCalendar(time: number): number {
  const wall = new Date((time + SHIFT) * 1000);
  const device = new Date(wall.getUTCFullYear(), wall.getUTCMonth(), wall.getUTCDate(), wall.getUTCHours(), wall.getUTCMinutes());
  return device.getTime() / 1000 + ((time + SHIFT) % 60);
}
