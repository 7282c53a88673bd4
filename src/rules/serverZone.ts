/** The calendar of the game servers, whatever the zone of the device. Times are epoch seconds. */
export const HOUR = 3600;
export const DAY = 24 * HOUR;
export const WEEK = 7 * DAY;
/** Hours east of UTC. */
export const SERVER_ZONE = 8;
const SHIFT = SERVER_ZONE * HOUR;

export type TimeOfDay = readonly [hours: number, minutes: number, seconds: number];
export const secondsOfDay = ([hours, minutes, seconds]: TimeOfDay): number => hours * HOUR + minutes * 60 + seconds;

/** The midnight that the moment's day began with. */
export const startOfServerDay = (time: number): number => Math.floor((time + SHIFT) / DAY) * DAY - SHIFT;

/** Monday 1 to Sunday 7. */
export const serverWeekday = (time: number): number => new Date((time + SHIFT) * 1000).getUTCDay() || 7;

/** The midnight that the moment's week began with, on a Monday. */
export const startOfServerWeek = (time: number): number => startOfServerDay(time) - (serverWeekday(time) - 1) * DAY;

/** The moment at which the device's calendar reads what the server zone's reads at `time`. */
export function toDeviceCalendar(time: number): number {
  const wall = new Date((time + SHIFT) * 1000);
  const device = new Date(wall.getUTCFullYear(), wall.getUTCMonth(), wall.getUTCDate(), wall.getUTCHours(), wall.getUTCMinutes());
  return device.getTime() / 1000 + ((time + SHIFT) % 60);
}
