import type { DailyFortressChapterLO } from "@/config/pve";

/** Challenges of a day, and how many more can be bought. */
export const FORTRESS = { free: 3, toBuy: 3 };

export const isOpenOn = (weekday: number, { weekNumL }: DailyFortressChapterLO): boolean => !!weekNumL?.contains(weekday);

/** By code, in their order. Each opens once those before it are cleared. */
export const stagesOf = ({ stageL }: DailyFortressChapterLO): number[] => [...(stageL ?? [])];
