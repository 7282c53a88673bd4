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

/** Returns a function that looks up each row only once. */
function cached<R>(name: string, findRow: (key: number, level: number, rows: Rows) => R): (key?: number, level?: number) => R {
  return (key = 0, level = 0) => {
    const cacheKey = `${name} ${key} ${level}`;
    if (!cache.value.has(cacheKey)) cache.value.set(cacheKey, findRow(key, level, ownRows));
    return cache.value.get(cacheKey) as R;
  };
}

const getMagicalUpStarPosCfg = cached("position", positionRow);
const getMagicalTransformLevelCfg = cached("level", reformLevelRow);
const getMagicalTransformSectionCfg = cached("section", reformSectionRow);
const getMagicalTransformStarCfg = (_code: number | undefined, star: number) => reformStarRow(star, ownRows);

/** The first price. Further ones take more of the same items. */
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
    const next = getMagicalUpStarPosCfg(position, level + 1);
    if (!next) return false;
    const materials = MagicalModule.Ins.treasures.filter(
      (material) => material.uuid !== treasure.uuid && isMaterial(material) && fitsStar(treasure, material, ownRows),
    );
    return countOf(materials) >= next.entityCost;
  },

  // Reforming

  getMagicalTransformLevelCfg,
  getMagicalTransformSectionCfg,
  /** Same rows for all treasures. */
  getMagicalTransformStarCfg,
  getMagicalTransformSkillCfg: cached("skill", reformSkill),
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
    const materials = MagicalModule.Ins.treasures.filter((material) => {
      if (material.uuid === uuid || material.reformLevel) return false;
      return fitsSection(costs, material.code ?? 0, material.starLevel ?? 0, material.entry, ownRows);
    });
    const neededCount = costs.reduce((sum, [_quality, _star, count]) => sum + count, 0);
    return countOf(materials) >= neededCount;
  },

  clearCache: (): void => cache.value.clear(),
};
