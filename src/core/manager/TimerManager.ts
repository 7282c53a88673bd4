import { Stage } from "@/engine/Stage";
import { List } from "@/extension/basecore/List";
import { ins } from "@/extension/basecore/state";
import { type Carries, Listener } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { DateUtils } from "@/extension/utils/DateUtils";
import { EntranceTimeLO } from "@/config/system";
import { AgentMgr } from "../agent/AgentMgr";
import { periodsIn } from "@/rules/periods";
import { DAY, HOUR, secondsOfDay, startOfServerDay, type TimeOfDay, toDeviceCalendar } from "@/rules/serverZone";
import { WeeklySchedule } from "./WeeklySchedule";

export enum TimerManagerEventType {
  /** Time windows of features have opened or closed. The argument is the features' ids. */
  EntranceTimeUpdate = 0,
}

/** The game server's clock and calendar. Times are epoch seconds. */
export class TimerManager extends Listener {
  static get Ins(): TimerManager {
    return ins(TimerManager);
  }

  declare readonly events: Carries<TimerManagerEventType, { [TimerManagerEventType.EntranceTimeUpdate]: [ids: number[]] }>;

  /** Server time minus device time, in seconds. */
  private difference = 0;
  /** Whether each feature's time window was open at the last check. */
  private openEntrances: Map<number, boolean> | undefined;
  /** Those that are set: they follow each change of the clock. */
  readonly alarms = new Set<Alarm>();

  dispose(): void {
    for (const alarm of this.alarms) alarm.stop();
  }

  /** Server time with fractions, for animations. */
  get now(): number {
    return Date.now() / 1000 + this.difference;
  }

  /** Server time in whole seconds. The flag has no effect. */
  getServerTime(_flag?: boolean): number {
    return Math.floor(this.now);
  }

  /** Sets the clock to the server's time. Differences up to a second come from the network and are ignored, unless `exactly`. */
  setServerTime(time: number, exactly = false): void {
    const difference = time - Date.now() / 1000;
    if (exactly || Math.abs(difference - this.difference) > 1) this.shift(difference - this.difference);
  }

  /** Moves the clock by some seconds, until the server's next time corrects it. */
  shift(seconds: number): void {
    this.difference += seconds;
    for (const alarm of this.alarms) alarm.restartTimer();
  }

  // The calendar

  /** Midnight at which the server's first day began. */
  getOpenServerTime(): number {
    return startOfServerDay(AgentMgr.Ins.loginGameR?.serverOpenDt ?? this.getServerTime());
  }

  getTimeInDaysAfterServerOpen(days: number): number {
    return this.getOpenServerTime() + DAY * days;
  }

  /** 0 on the first day. */
  getServerOpenDays(): number {
    return Math.floor((this.getServerTime() - this.getOpenServerTime()) / DAY);
  }

  /** Returns the number of midnights between two times, in the device's zone. One exactly at `b` doesn't count. */
  getHowManyDayAtoB(a: number, b: number): number {
    const midnight = new Date(a * 1000).setHours(24, 0, 0, 0) / 1000;
    return Math.max(Math.ceil((b - midnight) / DAY), 0);
  }

  /** Returns the seconds until that time of day comes next: a whole day if it is that time now. */
  getLeftTime(time: TimeOfDay): number {
    return this.getLeftTime2(this.getServerTime(), time);
  }

  getLeftTime2(from: number, time: TimeOfDay): number {
    const seconds = (startOfServerDay(from) + secondsOfDay(time) - from) % DAY;
    return seconds > 0 ? seconds : seconds + DAY;
  }

  // Features that open at certain hours

  /** Sends an event if time windows of features have opened or closed since the last check. */
  checkEntranceTime(): void {
    const openEntrances = this.readEntrances();
    // The first check has nothing to compare with.
    const openBefore = this.openEntrances ?? openEntrances;
    this.openEntrances = openEntrances;
    const changedIds = [...openEntrances.keys()].filter((id) => openBefore.get(id) !== openEntrances.get(id));
    if (changedIds.length) this.dispatchEvent(TimerManagerEventType.EntranceTimeUpdate, changedIds);
  }

  createWeeklySchedule(): WeeklySchedule {
    return new WeeklySchedule();
  }

  /** Tells of each feature with a time window whether that is open. */
  private readEntrances(): Map<number, boolean> {
    const schedule = this.createWeeklySchedule();
    const openEntrances = new Map<number, boolean>();
    EntranceTimeLO.store.foreach((id, row) => {
      schedule.resetSchedule();
      schedule.windows.addRange(List.of(periodsIn(row)));
      openEntrances.set(id, schedule.isOpen(this.getServerTime()));
    });
    return openEntrances;
  }

  // Texts

  /** Formats a time in the server's zone. Single letters have no leading zeros: "h:mm" is 6:05. */
  format(time: number, pattern: string): string {
    return DateUtils.formatTime(toDeviceCalendar(time) * 1000, pattern);
  }

  /** 01:02:05 */
  getFormatBySecond1(duration = 0, separator = ":"): string {
    const { days, hours, minutes, seconds } = splitDuration(duration);
    return [days * 24 + hours, minutes, seconds].map(twoDigits).join(separator);
  }

  /** A longer duration, by its two largest units: 3天5小时. */
  getFormatBySecond2(duration: number): string {
    const { days, hours, minutes, seconds } = splitDuration(duration);
    if (days) return hours ? i18n`${days}天${hours}小时` : i18n`${days}天`;
    if (hours) return minutes ? i18n`${hours}小时${minutes}分` : i18n`${hours}小时`;
    if (minutes) return seconds ? i18n`${minutes}分${seconds}秒` : i18n`${minutes}分钟`;
    return i18n`${seconds}秒`;
  }

  /** A short countdown, running by the second: 05:30, 03:05:30, 2天03:05:30. */
  getFormatBySecond3(duration: number): string {
    const { days, hours, minutes, seconds } = splitDuration(duration);
    if (days) return i18n`${days}天${this.getFormatBySecond1(duration % DAY)}`;
    return hours ? this.getFormatBySecond1(duration) : `${twoDigits(minutes)}:${twoDigits(seconds)}`;
  }

  /** The date of a moment. */
  getFormatBySecond4(time: number): string {
    return this.format(time, "yyyy-MM-dd");
  }

  /** The date and time of a moment. */
  getFormatBySecond5(time: number): string {
    return this.format(time, "yyyy-MM-dd hh:mm");
  }

  /** Returns how long ago a player was online. 0 means that he's online now. */
  getTimeLeftDescBySecond(seconds: number): string {
    const { days, hours, minutes } = splitDuration(seconds);
    if (days >= 30) return i18n`${Math.floor(days / 30)}个月前`;
    if (days) return i18n`${days}天前`;
    if (hours) return i18n`${hours}小时前`;
    if (minutes) return i18n`${minutes}分钟前`;
    return seconds > 0 ? i18n("刚刚") : i18n("在线");
  }
}

/** Longest delay of a device timer, about 24 days. */
const MAX_DELAY_MILLISECONDS = 2 ** 31 - 1;

/** Calls back at a time of the server's clock, also while the page is hidden. */
export class Alarm {
  private time = 0;
  private act = (): void => {};
  private timer?: ReturnType<typeof setTimeout>;

  /** Calls `act` at a time, or at once if that is past. Replaces the time set before. Infinity only clears it. */
  set(time: number, act: () => void): void {
    this.stop();
    if (time === Infinity) return;
    this.time = time;
    this.act = act;
    TimerManager.Ins.alarms.add(this);
    this.restartTimer();
  }

  stop(): void {
    clearTimeout(this.timer);
    TimerManager.Ins.alarms.delete(this);
  }

  /** Starts the timer. Also called when the clock was changed. */
  restartTimer(): void {
    clearTimeout(this.timer);
    const milliseconds = Math.ceil((this.time - TimerManager.Ins.now) * 1000);
    this.timer = setTimeout(() => this.ring(), Math.min(Math.max(milliseconds, 0), MAX_DELAY_MILLISECONDS));
  }

  private ring(): void {
    if (TimerManager.Ins.now < this.time) return this.restartTimer();
    this.stop();
    Stage.Ins.guard(this.act);
  }
}

const twoDigits = (value: number): string => String(value).padStart(2, "0");

function splitDuration(duration: number): { days: number; hours: number; minutes: number; seconds: number } {
  const total = Math.max(Math.floor(duration), 0);
  return {
    days: Math.floor(total / DAY),
    hours: Math.floor(total / HOUR) % 24,
    minutes: Math.floor(total / 60) % 60,
    seconds: total % 60,
  };
}
