import { DAY, HOUR, serverWeekday, startOfServerDay, WEEK } from "@/rules/serverZone";
import { change } from "./attempt";

/** A clock as it's saved. */
export interface SavedClock {
  /** Seconds that developers have put the clock forward. */
  ahead: number;
  /** The last time without `ahead`, and by how many seconds the system's clock was behind it. */
  clock: { last: number; late: number };
}

export type IsSuitable = (time: number) => boolean;

/** The servers' clock. Developers put it forward, and it never runs backwards. */
export class Clock {
  constructor(private readonly saved: SavedClock) {}

  /** Goes on to the current time, and returns it in seconds. */
  advance(): number {
    const { ahead, clock } = this.saved;
    const systemTime = Math.floor(Date.now() / 1000);
    clock.late = lateness(systemTime, clock);
    clock.last = systemTime + clock.late;
    return clock.last + ahead;
  }

  putForward(seconds: number): void {
    change(this.saved, { ahead: this.saved.ahead + seconds });
  }

  /**
   * Seconds until this weekday (Monday is 1), so many hours after midnight; 0 for today without `hours`. Of the next 52 weeks, the first
   * one counts in which that time is suitable.
   */
  secondsUntil(weekday: number, hours?: number, isSuitable: IsSuitable = () => true): number {
    const now = this.advance();
    const days = (weekday - serverWeekday(now) + 7) % 7;
    const time = days || hours !== undefined ? startOfServerDay(now) + days * DAY + (hours ?? 0) * HOUR : now;
    const first = time < now ? time + WEEK : time;
    const times = Array.from({ length: 52 }, (_, weeks) => first + weeks * WEEK);
    return (times.find((candidate) => isSuitable(candidate)) ?? first) - now;
  }
}

/** By how many seconds the system's clock is behind the servers' one, which goes on if the system's is put back. */
function lateness(systemTime: number, { last, late }: SavedClock["clock"]): number {
  const secondsBehind = last - systemTime;
  if (secondsBehind <= 0) return 0;
  // Since the last time, by the system's clock.
  const secondsPassed = late - secondsBehind;
  const wasPutBack = secondsPassed < 0;
  // It has made up for more of its lateness than is left.
  const wasPutRight = secondsPassed > secondsBehind;
  if (wasPutBack || wasPutRight) return secondsBehind;
  // Whole days of lateness stay. The first pause that is long enough makes up for the rest, so that midnight is right again.
  const partOfDay = late % DAY;
  if (secondsPassed >= partOfDay) return late - partOfDay;
  // A server that never pauses stands still for every fourth second instead.
  return secondsPassed === 1 && systemTime % 4 === 0 ? late - 1 : late;
}
