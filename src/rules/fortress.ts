import type { DailyFortressChapterLO } from "@/config/pve";

/** Free challenges a day, and further ones that can be bought. */
export const FORTRESS = { free: 3, toBuy: 3 };

export const isOpenOn = (weekday: number, { weekNumL }: DailyFortressChapterLO): boolean => !!weekNumL?.contains(weekday);

/** Returns a chapter's stage codes in order. Each stage opens once those before it are cleared. */
export const stagesOf = ({ stageL }: DailyFortressChapterLO): number[] => [...(stageL ?? [])];
