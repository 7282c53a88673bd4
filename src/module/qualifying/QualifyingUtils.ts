import { QualifyingLevelLO } from "@/config/arena";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { TimerManager } from "@/core/manager/TimerManager";
import { idleTime, type QualifyingOpenInfo, seasonAt } from "@/rules/qualifying";
import { ownRows } from "@/rules/rows";
import { HOUR } from "@/rules/serverZone";

export const QualifyingUtils = {
  /** Current state of the ranked season. */
  getQualifyingOpenInfo: (): QualifyingOpenInfo => seasonAt(TimerManager.Ins.getServerTime(), ownRows),

  getLevelCfg: (level: number): QualifyingLevelLO | undefined => QualifyingLevelLO.get(level) ?? undefined,
  getLevelName: (level: number): string => QualifyingLevelLO.get(level)?.strName ?? "",

  /** Number of stars in the level's stage. */
  getMaxStarByLevel(level: number): number {
    const stage = QualifyingLevelLO.get(level)?.stage;
    return Math.max(0, ...QualifyingLevelLO.rows.filter((row) => row.stage === stage).map(({ stars }) => stars));
  },

  /** Returns the icon of a level's idle income. */
  idleIcon(level: number): string {
    const { type = 0, code = 0 } = QualifyingLevelLO.get(level)?.hangUpRewards.entites.get(0) ?? {};
    return GeneralConfig.getEntityConfigByCode(type, code)?.icon ?? "";
  },

  /** Returns a level's income per hour, and the seconds for which it has accrued since a given time. */
  idleIncome(level: number, since?: number): { time: number; maxTime: number; perHour: number; isFull: boolean } {
    const row = QualifyingLevelLO.get(level);
    if (!row || row.hangUpMaxDuration <= 0) return { time: 0, maxTime: 0, perHour: 0, isFull: false };
    const time = idleTime(row, since, TimerManager.Ins.getServerTime());
    const maxTime = row.hangUpMaxDuration;
    const perHour = ((row.hangUpRewards.entites.get(0)?.num ?? 0) * HOUR) / row.hangUpCd;
    return { time, maxTime, perHour, isFull: time >= maxTime };
  },
};
