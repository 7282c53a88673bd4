import { QualifyingLevelLO } from "@/config/arena";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { DAY } from "@/rules/serverZone";
import { TimerManager } from "@/core/manager/TimerManager";

export enum QualifyingStage {
  Unopen,
  Open,
  /** The pause between two seasons. */
  Interval,
}

interface QualifyingOpenInfo {
  stage: QualifyingStage;
  /** When the first season begins. */
  initTime?: number;
  leftEndTime?: number;
  leftNextOpenTime?: number;
}

export const QualifyingUtils = {
  /** Where the ranked season stands. */
  getQualifyingOpenInfo(): QualifyingOpenInfo {
    const [first, season, pause] = JSON.parse(ConfigMgr.getConstValue<string>("ServerQualifyingDt")) as [number, number, number];
    const since = TimerManager.Ins.getServerTime() - first;
    if (since < 0) return { stage: QualifyingStage.Unopen, initTime: first };
    const gone = since % ((season + pause) * DAY);
    if (gone < season * DAY) return { stage: QualifyingStage.Open, leftEndTime: season * DAY - gone };
    return { stage: QualifyingStage.Interval, leftNextOpenTime: (season + pause) * DAY - gone };
  },

  getLevelName: (level: number): string => QualifyingLevelLO.get(level)?.strName ?? "",
};
