import { HeroTransformLO } from "@/config/hero";
import type { Rows } from "./rows";

/** Steps of a section: five parts of the body, and the break into the next one. */
export const SECTION = 6;

export const transformRow = (code: number, level: number, rows: Rows): HeroTransformLO | undefined =>
  rows(HeroTransformLO).all.find((row) => row.code === code && row.transformLevel === level);

/** The talents of each section: one of two can be had. */
export const talentsOf = (code: number, rows: Rows): [left: number, right: number][] =>
  rows(HeroTransformLO).all
    .filter((row) => row.code === code)
    .sort((a, b) => a.transformLevel - b.transformLevel)
    .flatMap(({ talent }) => (talent?.length ? [talent] : []));

/** A section's talent can be chosen once its break has been made. */
export const isTalentOpen = (section: number, transformLevel = 0): boolean => transformLevel >= (section + 1) * SECTION;
