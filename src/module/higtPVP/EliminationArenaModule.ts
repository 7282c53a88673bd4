import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { DAY, WEEK } from "@/rules/serverZone";
import { TimerManager } from "@/core/manager/TimerManager";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";

const HOUR = 3600;
/** The stages of a season's week: one a day, each until nine in the evening. */
const STAGES = ["小组赛", "三十二强淘汰赛", "十六强淘汰赛", "八强淘汰赛", "四强淘汰赛", "淘汰赛半决赛", "淘汰赛总决赛"];

/** The tournament across servers: a season's week, then some weeks of selection. */
@MVCRegister
export class EliminationArenaModule extends BaseModule {
  static get Ins(): EliminationArenaModule {
    return ins(EliminationArenaModule);
  }

  /** When the calendar begins; 0 without one. */
  getBeginTimeData(): number {
    return this.calendar?.[0] ?? 0;
  }

  /** The weeks of a cycle. */
  getWeekdata(): number {
    return this.calendar?.[1] ?? 0;
  }

  getFirstpvpTime(): boolean {
    return !!this.calendar && this.now >= this.calendar[0];
  }

  /** The beginning of the season under way, or else of the next one. */
  getPVPOpenTime(): number | undefined {
    if (!this.calendar) return undefined;
    const [first, weeks] = this.calendar;
    const cycle = weeks * WEEK;
    const start = first - WEEK + Math.floor((this.now - first + WEEK) / cycle) * cycle;
    const gone = this.now - start;
    return gone > 0 && gone < WEEK ? start : start + cycle;
  }

  getPVPStageNameByConst(): string | undefined {
    const gone = this.now - (this.getPVPOpenTime() ?? Infinity);
    return gone < 0 ? undefined : i18n(STAGES[Math.floor((gone + 3 * HOUR) / DAY)] ?? "");
  }

  private get calendar(): [first: number, weeks: number] | null {
    return ConfigMgr.getConstJson("EliminationArenaEntranceTime");
  }

  private get now(): number {
    return TimerManager.Ins.getServerTime();
  }
}
