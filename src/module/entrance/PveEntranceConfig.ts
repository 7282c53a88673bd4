import { EntranceTimeLO } from "@/config/system";
import { isWithinHours, periodsIn } from "@/rules/periods";
import { serverWeekday } from "@/rules/serverZone";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import type { TimeWindow } from "@/core/manager/WeeklySchedule";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { lasting } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { UILayerType } from "@/extension/view/ViewEnums";
import type { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { requestOnce } from "../common/once";
import type { ScreenData, ScreenRef } from "../common/openScreen";
import { RankModule } from "../rank/RankModule";
import { type EntranceConfig, type EntranceOpenInfo, EntranceTipColor } from "./EntranceConfigInterface";

const modes = lasting(new Map<number, EntranceConfig>());

/** Registers a game mode's card for the entrance screen. */
export function addPveEntrance(mode: Omit<EntranceConfig, "unlockTip" | "isBlock"> & Partial<EntranceConfig>): void {
  modes.set(mode.moduleId, { unlockTip: "", isBlock: () => SDKMgr.Ins.isModuleBlock(mode.moduleId), ...mode });
}

export const PveEntranceConfig = {
  /** By feature id. */
  get ENTRANCE_CONFIG(): Record<number, EntranceConfig> {
    return Object.fromEntries(modes);
  },
};

/** Opens a mode's own screen; the entrance screen closes once that one has slid over it. */
export function openMode<S extends ScreenRef>(view: S, data?: ScreenData<S>): void {
  UIMgr.Ins.open(view, UILayerType.FullScreen, data);
}

/** Returns whether a mode is unlocked, with a text on what unlocks it. */
export function lockInfo(
  moduleId: number,
  { lockedColor = EntranceTipColor.White, defaultTip }: { lockedColor?: number; defaultTip?: string } = {},
): EntranceOpenInfo {
  const { allow, ext } = UnlockMgr.Ins.checkPass(moduleId);
  return { isOpen: allow, tip1: ext.tips ?? defaultTip, tip1Color: allow ? EntranceTipColor.YellowTip1 : lockedColor };
}

/** Seconds for which a fetched ranking counts as current. */
const RANK_CACHE_SECONDS = 5;

/** Returns a card's second line with the player's rank on a leaderboard. */
export function rankLine(
  type: RankType,
  { rankedColor = EntranceTipColor.Green, unrankedColor = EntranceTipColor.White }: { rankedColor?: number; unrankedColor?: number } = {},
): Partial<EntranceOpenInfo> {
  const rank = RankModule.Ins.getLocalRankList(type)?.selfRank?.rank;
  // Each answer redraws all cards, which calls this function again.
  requestOnce(`place ${type}`, () => RankModule.Ins.getRankList(type, undefined, RANK_CACHE_SECONDS));
  return rank ? { tip2: i18n`排名：${rank}`, tip2Color: rankedColor } : { tip2: i18n("未上榜"), tip2Color: unrankedColor };
}

export const secondsToMidnight = (): number => TimerManager.Ins.getLeftTime([24, 0, 0]);
/** Monday 1 to Sunday 7. */
export const weekday = (): number => serverWeekday(TimerManager.Ins.getServerTime());

const DAY_NAMES = ["周一", "周二", "周三", "周四", "周五", "周六", "周日"];
export const weekdayName = (day = 0): string => i18n(DAY_NAMES[day - 1] ?? "");

/** Text with the current stage, which is 1 until the server has answered. */
export const stageText = (stage = 1, stages = 0): string => i18n`当前第${Math.min(stage, Math.max(stages, 1))}关`;

/** Returns a mode's opening hours in the week; none if its table row is missing or invalid. */
export function periodsOf(moduleId: number): readonly TimeWindow[] {
  try {
    const row = EntranceTimeLO.get(moduleId);
    return row ? periodsIn(row) : [];
  } catch {
    return [];
  }
}

/** Returns a mode's opening hours today. */
export const periodToday = (moduleId: number): TimeWindow | undefined =>
  periodsOf(moduleId).find(([_from, _to, weekdays]) => weekdays.includes(weekday()));
export const isOpenToday = (moduleId: number): boolean => !!periodToday(moduleId);
/** Whether a mode is open at this time of the day. */
export function isOpenNow(moduleId: number): boolean {
  const period = periodToday(moduleId);
  return !!period && isWithinHours(TimerManager.Ins.getServerTime(), period);
}
