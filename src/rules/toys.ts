import type { MaterialCost } from "@/config/equip";
import { HeroArtifactLO, HeroArtifactSectionLO, HeroArtifactUpgradeLO } from "@/config/heroArtifact";
import type { Attribute } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import type { HeroArtifact_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { sumAttributes } from "./attributes";
import { ReformStep } from "./reform";
import { constant, type Rows } from "./rows";

type Toy = Fill<HeroArtifact_GameDef_S2C>;

/** A toy's slots for entries. */
export const SLOTS = [1, 2, 3, 4, 5];

/** Whether a toy's entries can be rerolled, which takes a minimum colour and star. */
export function canBaptize(code: number, rows: Rows): boolean {
  const [minColor, minStar] = constant<number[]>("HeroArtifactBaptizeLimit", rows) ?? [];
  const toy = rows(HeroArtifactLO).get(code);
  return !!toy && toy.color >= minColor! && toy.sectionLevel >= minStar!;
}

/** Returns the star that unlocks a slot. */
export const starOfSlot = (slot: number, rows: Rows): number =>
  new Map(constant<[slot: number, star: number][]>("HeroArtifactBaptizeUnlockCount", rows)).get(slot) ?? Infinity;

/** Returns the number of unlocked slots. They unlock in order. */
export function openSlots(code: number, rows: Rows): number {
  const star = rows(HeroArtifactLO).get(code)?.sectionLevel ?? 0;
  const firstLocked = SLOTS.findIndex((slot) => star < starOfSlot(slot, rows));
  return firstLocked < 0 ? SLOTS.length : firstLocked;
}

// Transforming

export const toyLevelRow = (code: number, level: number, rows: Rows): HeroArtifactUpgradeLO | undefined =>
  rows(HeroArtifactUpgradeLO).all.find((row) => row.code === code && row.level === level);

export const toyStageRow = (code: number, stage: number, rows: Rows): HeroArtifactSectionLO | undefined =>
  rows(HeroArtifactSectionLO).all.find((row) => row.code === code && row.id === stage);

export function toyStep({ code = 0, level = 0, sectionLevel = 0 }: Toy, rows: Rows): ReformStep {
  const next = toyStageRow(code, sectionLevel, rows) && toyStageRow(code, sectionLevel + 1, rows);
  if (!next) return ReformStep.Done;
  return next.level === level ? ReformStep.Section : ReformStep.Level;
}

/** Returns the attributes that transforming has added to a toy. */
export function transformAttrs({ code = 0, level = 0, sectionLevel = 0 }: Toy, rows: Rows): Attribute[] {
  if (!level) return [];
  return sumAttributes([
    ...(toyLevelRow(code, level, rows)?.attr ?? []),
    ...((sectionLevel && toyStageRow(code, sectionLevel, rows)?.attr) || []),
  ]);
}

/** Returns the skills that a toy gives to its species. Some stages improve the last one. */
export function toySkills({ code = 0, sectionLevel = 0 }: Toy, rows: Rows): readonly number[] {
  const skills = rows(HeroArtifactLO).get(code)?.exSkill ?? [];
  const reachedStages = rows(HeroArtifactSectionLO).all.filter((row) => row.code === code && row.id <= sectionLevel);
  const improvedSkill = reachedStages.map(({ exSkill }) => exSkill?.[0]).findLast(Boolean);
  return skills.length && improvedSkill ? [...skills.slice(0, -1), improvedSkill] : skills;
}

/** Whether a stage accepts a toy as material. */
export function fitsStage(costs: Iterable<MaterialCost>, code: number, rows: Rows): boolean {
  const row = rows(HeroArtifactLO).get(code);
  return !!row && [...costs].some(([grade, star]) => grade === row.step && star === row.sectionLevel);
}
