import { MagicalLO } from "@/config/equip";
import { HeroLO, HeroTransformLO } from "@/config/hero";
import { HeroArtifactLO } from "@/config/heroArtifact";
import type { Rows } from "./rows";

/** Claimed handbook entries: codes of heroes and toys, milestones by species, and stars by treasure. */
export interface Claims {
  heroes: Iterable<number>;
  milestones: Iterable<readonly [subType: number, levels: readonly number[]]>;
  toys: Iterable<number>;
  treasures: Iterable<readonly [code: number, stars: readonly number[]]>;
}

/** Returns the transformation levels of a species that have a reward, in ascending order. */
export const milestonesOf = (subType: number, rows: Rows): HeroTransformLO[] =>
  rows(HeroTransformLO).all
    .filter((row) => row.type && rows(HeroLO).get(row.code)?.subType === subType)
    .sort((a, b) => a.transformLevel - b.transformLevel);

export function handbookScore({ heroes, milestones, toys, treasures }: Claims, rows: Rows): number {
  const points = [
    ...Array.from(heroes, (code) => rows(HeroLO).get(code)?.starPoint ?? 0),
    ...Array.from(toys, (code) => rows(HeroArtifactLO).get(code)?.starPoint ?? 0),
    ...Array.from(treasures, ([code, stars]) => (rows(MagicalLO).get(code)?.starPoint ?? 0) * stars.length),
    ...Array.from(milestones).flatMap(([subType, levels]) =>
      milestonesOf(subType, rows).map((row) => (levels.includes(row.transformLevel) ? row.starPoint : 0)),
    ),
  ];
  return points.reduce((sum, point) => sum + point, 0);
}
