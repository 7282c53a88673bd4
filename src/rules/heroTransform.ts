import { HeroTransformLO } from "@/config/hero";
import type { Rows } from "./rows";

/** Steps of a section: five parts of the body, then the breakthrough to the next section. */
export const SECTION_STEPS = 6;

export const transformRow = (code: number, level: number, rows: Rows): HeroTransformLO | undefined =>
  rows(HeroTransformLO).all.find((row) => row.code === code && row.transformLevel === level);

/** Returns the two talents of each section, of which the player chooses one. */
export const talentsOf = (code: number, rows: Rows): [left: number, right: number][] =>
  rows(HeroTransformLO).all
    .filter((row) => row.code === code)
    .sort((a, b) => a.transformLevel - b.transformLevel)
    .flatMap(({ talent }) => (talent?.length ? [talent] : []));

/** Whether a section's talent can be chosen, which takes the section's breakthrough. */
export const isTalentOpen = (section: number, transformLevel = 0): boolean => transformLevel >= (section + 1) * SECTION_STEPS;
