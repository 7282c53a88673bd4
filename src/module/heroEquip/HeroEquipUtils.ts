import type { EquipUpgradeCostsLO, EquipUpsectionCostsLO } from "@/config/equip";
import type { Triple } from "@/config/table";
import type { Equip_GameDef_S2C as Equip } from "@/proxy/proto/GameDefProto";
import { isAtSectionEnd, lastLevel, levelCap, levelRow, sectionEnd, sectionRow } from "@/rules/equipGrowth";
import { ownRows } from "@/rules/rows";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { HeroModule } from "../hero/HeroModule";
import { affordable, MAX_LEVELS_PER_TAP } from "../hero/HeroUtils";
import { HeroEquipModule } from "./HeroEquipModule";

export enum EquipStep {
  Section,
  Level,
  /** The hero's level is too low. */
  Wait,
  Full,
}

/** Limits and next steps of equipment. */
export class HeroEquipUtils {
  static get maxLevel(): number {
    return lastLevel(ownRows);
  }

  /** 0 in the last section. */
  static getSectionMaxLevel(code = 0, section = 0): number {
    return sectionEnd(code, section, ownRows);
  }

  static getMaxLevel(code = 0, section = 0): number {
    return this.getSectionMaxLevel(code, section) || this.maxLevel;
  }

  /** The level that a piece can reach now. It can't exceed its hero's. */
  static getMaxLevelWithMaster(piece: Equip): number {
    return levelCap(piece, HeroModule.Ins.getHero(piece.heroUuid)?.level ?? 0, ownRows);
  }

  static isUpSectionLevel(piece: Equip): boolean {
    return isAtSectionEnd(piece, ownRows);
  }

  /** The row of a level. A new piece has the attributes of level 1. */
  static getEquipLevelCostCfg(code = 0, level = 1): EquipUpgradeCostsLO | undefined {
    return levelRow(code, level || 1, ownRows);
  }

  static getEquipLevelCfgCost(code = 0, level = 1): readonly Triple[] {
    return levelRow(code, level, ownRows)?.costs ?? [];
  }

  static getEquipSectionCostCfg(code = 0, section = 0): EquipUpsectionCostsLO | undefined {
    return sectionRow(code, section, ownRows);
  }

  static getUpSectionCost(code = 0, section = 0): readonly Triple[] {
    return sectionRow(code, section + 1, ownRows)?.costs ?? [];
  }

  static getCanUpLevelAndCostInfo(code = 0, level = 0, cap: number): { upLevel: number; cost: Triple[] } {
    const count = Math.max(0, Math.min(cap - level, MAX_LEVELS_PER_TAP));
    return affordable(Array.from({ length: count }, (_, i) => this.getEquipLevelCfgCost(code, level + i + 1)));
  }

  /** Number of a hero's pieces that have reached a section. Section 0 has no suit. */
  static getHeroSuitNum(heroUuid: string, section = 0): number {
    if (!section) return 0;
    const pieces = HeroEquipModule.Ins.getHeroEquips(heroUuid) ?? [];
    return pieces.filter(({ sectionLevel = 0 }) => sectionLevel >= section).length;
  }

  /** Whether the next step can be paid. */
  static canUpgrade(piece: Equip): boolean {
    const { cost } = this.nextStep(piece);
    return cost.length > 0 && EntityDataLoader.Ins.checkEnough(cost);
  }

  static nextStep(piece: Equip): { step: EquipStep; upLevel: number; cost: readonly Triple[] } {
    const { code, level = 0, sectionLevel } = piece;
    if (this.isUpSectionLevel(piece)) return { step: EquipStep.Section, upLevel: 0, cost: this.getUpSectionCost(code, sectionLevel) };
    if (level >= this.getMaxLevel(code, sectionLevel)) return { step: EquipStep.Full, upLevel: 0, cost: [] };
    const { upLevel, cost } = this.getCanUpLevelAndCostInfo(code, level, this.getMaxLevelWithMaster(piece));
    return { step: upLevel ? EquipStep.Level : EquipStep.Wait, upLevel, cost };
  }
}
