import { BaseModule } from "@/core/manager/BaseModule";
import { TimerManager } from "@/core/manager/TimerManager";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import {
  battleTime, type Calendar, calendarOf, FINAL_END, type HighPVPTimeFlow, isLocked, matchLength, openingOf, openTime, phaseAfter,
  stageAfter,
} from "@/rules/eliminationArena";
import { ownRows } from "@/rules/rows";
import { WEEK } from "@/rules/serverZone";

/** Seconds after a scheduled time until the server has done its work. */
export const SERVER_DELAY = 5;

/** When the grand tournament's seasons and stages are. */
export abstract class SeasonCalendar extends BaseModule {
  /** Start time of the calendar, at the end of season 0; 0 without a calendar. */
  getBeginTimeData(): number {
    const [firstEnd] = this.calendar ?? [0];
    return firstEnd;
  }

  /** Number of weeks in a cycle. */
  getWeekdata(): number {
    const [_firstEnd, weeks] = this.calendar ?? [0, 0];
    return weeks;
  }

  /** Whether the calendar has begun. Season 0, before it, isn't shown. */
  getFirstpvpTime(): boolean {
    return !!this.calendar && this.now >= this.getBeginTimeData();
  }

  /** Opening time of the current season, or else of the next one. */
  getPVPOpenTime(): number | undefined {
    return this.calendar ? openTime(this.now, this.calendar) : undefined;
  }

  /** Opening time of the next season. */
  get nextOpening(): number {
    const open = this.getPVPOpenTime() ?? 0;
    return open > this.now ? open : open + this.getWeekdata() * WEEK;
  }

  /** Week of the cycle; 1 is the season itself. */
  getPVPCollectWeek(): number {
    const elapsed = this.secondsSinceOpening(this.now);
    if (!Number.isFinite(elapsed)) return 0;
    const sinceLastOpening = elapsed < 0 ? elapsed + this.getWeekdata() * WEEK : elapsed;
    return Math.floor(sinceLastOpening / WEEK) + 1;
  }

  _getCurStageByTime(time: number): Stage | undefined {
    return stageAfter(this.secondsSinceOpening(time));
  }

  /** Whether the same stage was on at a time as now. */
  protected isOfThisStage(dt: number): boolean {
    return this._getCurStageByTime(dt) === this._getCurStageByTime(this.now);
  }

  getPVPPrecisionStageEnum(): HighPVPTimeFlow | undefined {
    return phaseAfter(this.secondsSinceOpening(this.now));
  }

  get isLocked(): boolean {
    return isLocked(this.secondsSinceOpening(this.now));
  }

  /** Whether the final is over and the server knows the winner. */
  isWinnerKnown(time = this.now): boolean {
    return this.secondsSinceOpening(time) >= battleTime(Stage.FinalStage) + matchLength(Stage.FinalStage) + SERVER_DELAY;
  }

  /** End time of the current or next season's final; 1 without a calendar. */
  getFinalEndTime(): number {
    const open = this.getPVPOpenTime();
    return open === undefined ? 1 : open + FINAL_END;
  }

  /** End time of a season's final. */
  finalEndTimeOf(season: number): number {
    return this.calendar ? openingOf(season, this.calendar) + FINAL_END : 0;
  }

  /** Seconds since the current season opened; negative before the next one. */
  protected secondsSinceOpening(time: number): number {
    return time - (this.getPVPOpenTime() ?? Infinity);
  }

  protected get now(): number {
    return TimerManager.Ins.getServerTime();
  }

  private get calendar(): Calendar | null {
    return calendarOf(ownRows);
  }
}
