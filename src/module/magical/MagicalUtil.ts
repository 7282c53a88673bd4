import { MagicalArtifactUpgradeLO, MagicalReformStarLO, type MaterialCost } from "@/config/equip";
import type { Attribute, Triple } from "@/config/table";
import { State } from "@/extension/basecore/state";
import type { entryInfo_GameDef_S2C as Entry, Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { ownRows, type Rows } from "@/rules/rows";
import {
  canEntryRise, entryRow, fitsSection, fitsStar, isMaterial, levelRow, MAX_STAR, positionRow, reformLevelRow, reformSectionRow, reformSkill,
  reformStarRow, starAttrs,
} from "@/rules/treasures";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { countOf } from "../common/stacks";
import { MagicalModule } from "./MagicalModule";

const cache = new State(() => new Map<string, unknown>());

/** Caches a row lookup. */
const cached = <R>(name: string, find: (key: number, level: number, rows: Rows) => R) => (key = 0, level = 0): R => {
  const place = `${name} ${key} ${level}`;
  if (!cache.value.has(place)) cache.value.set(place, find(key, level, ownRows));
  return cache.value.get(place) as R;
};

const getMagicalUpStarPosCfg = cached("position", positionRow);
const getMagicalTransformLevelCfg = cached("level", reformLevelRow);
const getMagicalTransformSectionCfg = cached("section", reformSectionRow);
const getMagicalTransformStarCfg = (_code: number | undefined, star: number) => reformStarRow(star, ownRows);

const firstCosts = (rows: Iterable<{ costs: readonly Triple[] }>): readonly Triple[] =>
  [...rows].find(({ costs }) => costs.length)?.costs ?? [];
const canPay = (costs: readonly Triple[] | undefined): boolean => !!costs && EntityDataLoader.Ins.checkEnough(costs);

/** Table lookups for treasures. */
export const MagicalUtil = {
  getMagicalUpLevelCfg: cached("upgrade", levelRow),
  getMagicalAttrUpStarCfg: cached("entry", entryRow),
  getMagicalUpStarPosCfg,
  getMagicalUpStarCostNum: (position: number, level: number): number => getMagicalUpStarPosCfg(position, level)?.entityCost ?? 0,
  getMagicalUpStarAttr: (position: number, level: number): readonly Attribute[] => getMagicalUpStarPosCfg(position, level)?.attr ?? [],
  getMagicalUpStarTotalAttrs: (treasure: Magical): Attribute[] => starAttrs(treasure, ownRows),
  getMagicalMaxStar: (): number => MAX_STAR,
  isMagicalCanUpStar: (treasure: Magical, entry: Entry): boolean => canEntryRise(treasure, entry),

  /** Whether there is enough for the entry's next level. */
  isMagicalEnoughUpStar(treasure: Magical, { level = 0 }: Entry, position: number): boolean {
    const held = MagicalModule.Ins.treasures.filter(
      (one) => one.uuid !== treasure.uuid && isMaterial(one) && fitsStar(treasure, one, ownRows),
    );
    const next = getMagicalUpStarPosCfg(position, level + 1);
    return !!next && countOf(held) >= next.entityCost;
  },

  // Reforming

  getMagicalTransformLevelCfg,
  getMagicalTransformSectionCfg,
  /** Same rows for all treasures. */
  getMagicalTransformStarCfg,
  getMagicalTransformSkillCfg: cached("skill", reformSkill),
  /** Costs of a reform's levels. */
  getTransformCost: (): readonly Triple[] => firstCosts(MagicalArtifactUpgradeLO.store),
  getTransformUpStarCost: (): readonly Triple[] => firstCosts(MagicalReformStarLO.store),

  checkTransformCondition: (costs: Iterable<MaterialCost>, code: number, star: number, entry?: Magical["entry"]): boolean =>
    fitsSection(costs, code, star, entry, ownRows),

  isMagicalCanTransform: ({ code, starLevel = 0, reformStar = 0 }: Magical): boolean =>
    starLevel >= MAX_STAR && !!getMagicalTransformStarCfg(code, reformStar + 1),

  isMagicalCanUpTransformLevel: ({ code, reformLevel = 0 }: Magical): boolean =>
    canPay(getMagicalTransformLevelCfg(code, reformLevel + 1)?.costs),

  isMagicalCanUpTransformStar: ({ code, reformStar = 0 }: Magical): boolean =>
    canPay(getMagicalTransformStarCfg(code, reformStar + 1)?.costs),

  isMagicalCanUpTransformSection({ uuid, code, reformSection = 0 }: Magical): boolean {
    const costs = getMagicalTransformSectionCfg(code, reformSection + 1)?.costs;
    if (!costs) return false;
    const fitting = MagicalModule.Ins.treasures.filter(
      (one) => one.uuid !== uuid && !one.reformLevel && fitsSection(costs, one.code ?? 0, one.starLevel ?? 0, one.entry, ownRows),
    );
    return countOf(fitting) >= costs.reduce((sum, [, , count]) => sum + count, 0);
  },

  clearCache: (): void => cache.value.clear(),
};
