import {
  MagicalArtifactUpgradeLO, MagicalLO, MagicalPositionAttrLO, MagicalReformStarLO, MagicalSectionLO, MagicalSkillMapLO, MagicalUpgradeLO,
  MagicalUpstarLO, type MaterialCost,
} from "@/config/equip";
import type { Attribute } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import type { entryInfo_GameDef_S2C, Magical_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { MagicalType_Magical_Enum as Kind } from "@/proxy/proto/MagicalProto";
import { sumAttributes } from "./attributes";
import { ReformStep } from "./reform";
import type { Rows } from "./rows";

// Attributes, next steps and costs of treasures, shared by screens and server.

export type Treasure = Fill<Magical_GameDef_S2C>;
type Entry = Fill<entryInfo_GameDef_S2C>;

export const MAX_STAR = 5;
/** Lowest quality with stars, and lowest quality that can be engraved. */
export const STAR_QUALITY = 6;
export const ENGRAVE_QUALITY = 5;

// Rows

export const levelRow = (code: number, level: number, rows: Rows): MagicalUpgradeLO | undefined =>
  rows(MagicalUpgradeLO).all.find((row) => row.code === code && row.level === (level || 1));

export const entryRow = (id: number, level: number, rows: Rows): MagicalUpstarLO | undefined =>
  rows(MagicalUpstarLO).all.find((row) => row.code === id && row.level === level);

export const positionRow = (position: number, level: number, rows: Rows): MagicalPositionAttrLO | undefined =>
  rows(MagicalPositionAttrLO).all.find((row) => row.position === position && row.level === level);

export const reformLevelRow = (code: number, level: number, rows: Rows): MagicalArtifactUpgradeLO | undefined =>
  rows(MagicalArtifactUpgradeLO).all.findLast((row) => row.code === code && row.level === level);

export const reformSectionRow = (code: number, section: number, rows: Rows): MagicalSectionLO | undefined =>
  rows(MagicalSectionLO).all.findLast((row) => row.code === code && row.id === section);

/** Reform stars are the same for all treasures. */
export const reformStarRow = (star: number, rows: Rows): MagicalReformStarLO | undefined =>
  rows(MagicalReformStarLO).get(star) ?? undefined;

/** Returns the skill that replaces an entry's at a reform star. */
export const reformSkill = (entry: number, star: number, rows: Rows): number | undefined =>
  rows(MagicalSkillMapLO).all.findLast((row) => row.code === entry && row.id === star)?.skill;

// What they give

export interface TreasureBonuses {
  base: readonly Attribute[];
  entries: Attribute[];
  skills: number[];
  star: Attribute[];
  reform: Attribute[];
  /** Percentage added to every attribute. */
  bonus: number;
}

/** A treasure's entries, sorted by position: not every server keeps the order of a map. */
export const entriesOf = ({ entry }: Pick<Magical_GameDef_S2C, "entry">) => Array.from(entry ?? []).sort(([a], [b]) => a - b);

export const starAttrs = (treasure: Treasure, rows: Rows): Attribute[] =>
  sumAttributes(entriesOf(treasure).flatMap(([position, { level = 0 }]) => positionRow(position, level, rows)?.attr ?? []));

/** Returns the attributes of all positions at full stars. */
export const maxStarAttrs = (rows: Rows): Attribute[] =>
  sumAttributes(rows(MagicalPositionAttrLO).all.flatMap(({ level, attr }) => (level === MAX_STAR ? attr : [])));

export function treasureBonuses(treasure: Treasure, rows: Rows): TreasureBonuses {
  const { code = 0, level = 0, reformLevel = 0, reformSection = 0, reformStar = 0 } = treasure;
  const shownEntries = entriesOf(treasure).flatMap(([_position, { id = 0, level: star = 0, isShow }]) => {
    const row = isShow ? entryRow(id, star, rows) : undefined;
    return row ? [row] : [];
  });
  return {
    base: levelRow(code, level, rows)?.attr ?? [],
    entries: shownEntries.flatMap(({ skill, attr }) => (skill ? [] : attr.slice(0, 1))),
    skills: shownEntries.flatMap((row) => (row.skill ? [reformSkill(row.code, reformStar, rows) ?? row.skill] : [])),
    star: starAttrs(treasure, rows),
    reform: sumAttributes([
      ...((reformLevel && reformLevelRow(code, reformLevel, rows)?.attr) || []),
      ...((reformSection && reformSectionRow(code, reformSection, rows)?.attr) || []),
    ]).sort(([a], [b]) => a - b),
    bonus: reformStarRow(reformStar, rows)?.attr ?? 0,
  };
}

// What they may do next

/** Returns a treasure's level after gaining experience. What exceeds the last level is lost. */
export function addExp(treasure: Treasure, gained: number, rows: Rows): { level: number; exp: number; lost: number } {
  const { code = 0 } = treasure;
  let level = treasure.level || 1;
  let exp = (treasure.exp ?? 0) + gained;
  for (;;) {
    const needed = levelRow(code, level, rows)?.exp ?? 0;
    const isLastLevel = !levelRow(code, level + 1, rows);
    if (isLastLevel) return { level, exp: Math.min(exp, needed), lost: Math.max(0, exp - needed) };
    if (exp < needed) return { level, exp, lost: 0 };
    exp -= needed;
    level++;
  }
}

/** Whether an entry can gain a star. It can be one star ahead of the treasure. */
export const canEntryRise = ({ starLevel = 0 }: Treasure, { level = 0 }: Entry): boolean => level < starLevel + 1;

export const isWearable = ({ code = 0 }: Treasure, rows: Rows): boolean => (rows(MagicalLO).get(code)?.type as Kind) === Kind.Normal;

/** Whether nothing has been invested in the treasure. */
export const isUntrained = ({ level = 0, exp, starLevel, entry, reformLevel }: Treasure): boolean =>
  level <= 1 && !exp && !starLevel && !reformLevel && !Array.from(entry ?? []).some(([_position, { level: star }]) => star);

/** Whether the treasure can be used as material: neither worn nor trained. */
export const isMaterial = (treasure: Treasure): boolean => !treasure.heroUuid && isUntrained(treasure);

/** Whether a star accepts a treasure as material: it has to be wearable, and of the same quality. */
export const fitsStar = (treasure: Treasure, material: Treasure, rows: Rows): boolean =>
  isWearable(material, rows) && rows(MagicalLO).get(material.code ?? 0)?.color === rows(MagicalLO).get(treasure.code ?? 0)?.color;

/** Whether a section accepts a treasure as material. All its entries must have `star` stars. */
export function fitsSection(
  costs: Iterable<MaterialCost>, code: number, star: number, entry: Iterable<readonly [number, Entry]> | undefined, rows: Rows,
): boolean {
  const row = rows(MagicalLO).get(code);
  if (!row || !Array.from(entry ?? []).every(([_position, { level = 0 }]) => level === star)) return false;
  return [...costs].some(([quality, stars]) => quality === row.color && stars === star);
}

/** Returns the next step of reforming a treasure. */
export function reformStep({ code = 0, reformLevel = 0, reformSection = 0, reformStar = 0 }: Treasure, rows: Rows): ReformStep {
  const star = reformStarRow(reformStar + 1, rows);
  if (!star) return ReformStep.Done;
  const isSectionDone = reformSectionRow(code, reformSection, rows)?.level === reformLevel;
  if (reformLevel > 0 && star.section === reformSection && isSectionDone) return ReformStep.Star;
  const section = reformSectionRow(code, reformSection + 1, rows);
  if (!section) return ReformStep.Done;
  return section.level === reformLevel ? ReformStep.Section : ReformStep.Level;
}
