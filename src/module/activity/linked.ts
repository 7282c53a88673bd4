import { ActivityElementLO } from "@/config/activity";

/** The activity that the tables link to one, such as the market that takes what is won there. */
export const elementOf = (_config: unknown, code: number): number | undefined => Number(ActivityElementLO.get(code)?.element) || undefined;
