import { HeroAwakeLO, HeroFosterLO, HeroLO, HeroSectionLO, HeroUpgradeCostsLO, HeroUpstarCostsLO } from "@/config/hero";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import type { Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { constant, type Rows } from "./rows";

// Next steps and costs of heroes, shared by screens and server.

type Hero = Fill<Hero_GameDef_S2C>;
type Levels = Pick<Hero, "level" | "sectionLevel">;

/** Levels by which a hero can exceed the player. */
export const MAX_LEAD = 5;

const lastLevel = (rows: Rows): number => rows(HeroUpgradeCostsLO).all.length;

/** Returns the highest level within a section. */
export const sectionCap = (section: number, rows: Rows): number => rows(HeroSectionLO).get(section)?.level ?? lastLevel(rows);

/** The highest level of a player's hero. */
export const levelCap = ({ sectionLevel = 0 }: Levels, playerLevel: number, rows: Rows): number =>
  Math.min(sectionCap(sectionLevel, rows), playerLevel + MAX_LEAD);

/** Returns the costs of each of `count` levels, from `level` on. */
export const levelCosts = (level: number, count: number, rows: Rows): (readonly Triple[])[] =>
  rows(HeroUpgradeCostsLO).all.filter((row) => row.level >= level && row.level < level + count).map(({ costs }) => costs);

/** Returns the costs of the next section; empty if there is none. */
export const sectionCosts = (section: number, rows: Rows): readonly Triple[] => rows(HeroSectionLO).get(section)?.costs ?? [];

/** Whether the hero has reached its section's cap and there is another section. */
export const isAtSectionEnd = ({ level = 1, sectionLevel = 0 }: Levels, rows: Rows): boolean =>
  level >= sectionCap(sectionLevel, rows) && !!sectionCosts(sectionLevel, rows).length;

/** Returns the awakening that the hero's stars have unlocked. Further stars require it. */
export function openAwakening({ code = 0, starLevel = 0, awakeLevel = 0 }: Hero, rows: Rows): HeroAwakeLO | undefined {
  const stars = constant<number[]>("HeroAwakenStars", rows) ?? [];
  const hero = rows(HeroLO).get(code);
  if (!hero || hero.isVoidHero || starLevel < (stars[awakeLevel] ?? Infinity)) return undefined;
  return rows(HeroAwakeLO).all.find((row) => row.subType === hero.subType && row.awakeLevel === awakeLevel + 1);
}

/** Whether a hero has all stars. Void heroes have no stars of their own and count as complete. */
export const isMaxStar = (code: number, rows: Rows): boolean =>
  !rows(HeroUpstarCostsLO).get(code)?.nextCode || !!rows(HeroLO).get(code)?.isVoidHero;

/** A hero's progress in potential. */
export interface Potential {
  row: HeroFosterLO;
  level: number;
  /** Each attribute's value and cap. */
  values: { type: number; value: number; cap: number }[];
  isFull: boolean;
  isLast: boolean;
}

/** Whether potential is unlocked: it takes all stars and a transformation level. */
export const hasPotential = ({ code = 0, transformLevel = 0 }: Hero, rows: Rows): boolean =>
  isMaxStar(code, rows) && transformLevel >= (constant<number>("HeroFosterTransformLevelLimit", rows) ?? 0);

export function potentialOf({ code, fosterLevel, fosterAttr }: Hero, rows: Rows): Potential | undefined {
  const level = fosterLevel || 1;
  const heroRows = rows(HeroFosterLO).all.filter((heroRow) => heroRow.code === code);
  const row = heroRows.findLast((heroRow) => heroRow.level === level);
  if (!row) return undefined;
  const values = row.fosterAttr.map(([type, cap], i) => ({ type, cap, value: fosterAttr?.getValue(i + 1) ?? 0 }));
  const isFull = values.every(({ value, cap }) => value >= cap);
  return { row, level, values, isFull, isLast: !heroRows.some((heroRow) => heroRow.level === level + 1) };
}
