import { type AvatarLO, HeroLO, HeroUpgradeCostsLO, HeroUpstarCostsLO } from "@/config/hero";
import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { COLOR_2_FONT_COLOR, COLOR_2_NAME_BG, SKILL_CODE } from "@/core/constant/ClientEnum";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { List } from "@/extension/basecore/List";
import { State } from "@/extension/basecore/state";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RandomUtils } from "@/extension/utils/RandomUtils";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { isAtSectionEnd, isMaxStar, levelCap, levelCosts, sectionCap, sectionCosts } from "@/rules/heroGrowth";
import { ownRows } from "@/rules/rows";
import { BagModule } from "../bag/BagModule";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { PlayerModule } from "../player/PlayerModule";
import { HeroModule } from "./HeroModule";

/** Maximum number of levels that a tap buys. */
export const MAX_LEVELS_PER_TAP = 10;

/** Returns the number of steps that the player can pay for (at least 1, if there are any), and their price. */
export function affordable(stepCosts: Iterable<readonly Triple[]>): { upLevel: number; cost: Triple[] } {
  let cost: Triple[] = [];
  let upLevel = 0;
  for (const stepCost of stepCosts) {
    const costWithStep = GeneralConfig.rewardsAdd(cost, stepCost);
    if (upLevel && !EntityDataLoader.Ins.checkEnough(costWithStep)) break;
    cost = costWithStep;
    upLevel++;
  }
  return { upLevel, cost };
}

/** Hero codes by species and star. */
const codes = new State(() => new Map(HeroLO.rows.map((row) => [`${row.subType}_${row.initStar}`, row.code])));

export class HeroUtils {
  static readonly heroMaxStar = 40;

  /** To be called when the tables have changed. */
  static clearCache(): void {
    codes.reset();
  }

  // Stars

  static getHeroCodeByStar(subType: number, star: number): number | undefined {
    return codes.value.get(`${subType}_${star}`);
  }

  static isHeroMaxStar(code = 0): boolean {
    return isMaxStar(code, ownRows);
  }

  /** Returns the form with 15 stars, though heroes can have more. */
  static getMaxStarHeroCfgBySubType(subType: number): HeroLO | undefined {
    return HeroLO.get(this.getHeroCodeByStar(subType, 15) ?? 0) ?? undefined;
  }

  static getHeroUpStarCost(code = 0): readonly Triple[] {
    return HeroUpstarCostsLO.get(code)?.costs ?? [];
  }

  static nextStar(code = 0): number {
    return HeroUpstarCostsLO.get(code)?.nextCode ?? 0;
  }

  /** Returns the universal chip that can replace a hero's own. */
  static getUniversalChip(code = 0): number {
    return HeroModule.Ins.heroColor2UpStarItemCodeMap[HeroLO.get(code)?.color ?? 0] ?? 0;
  }

  /** Whether universal chips can replace those that are missing for the next star. */
  static canCompleteChips(code = 0): boolean {
    const [_type, chip = 0, needed = 0] = this.getHeroUpStarCost(code)[0] ?? [];
    const held = BagModule.Ins.getItemNumByID(chip);
    return held < needed && held + BagModule.Ins.getItemNumByID(this.getUniversalChip(code)) >= needed;
  }

  static getHeroUpStarNeedPlayerLevel(code = 0): number {
    return HeroUpstarCostsLO.get(code)?.playerLevel ?? 0;
  }

  // Levels and sections

  static getHeroLevelUpMaxLevel(): number {
    return HeroUpgradeCostsLO.store.length;
  }

  /** Returns the maximum level of a hero, or in a section. */
  static getHeroMaxLevel(hero: Hero | number | undefined, section = 0): number {
    return sectionCap(typeof hero === "object" ? (hero.sectionLevel ?? 0) : section, ownRows);
  }

  /** Returns the maximum level, which also depends on the player's own level. */
  static getHeroMaxLevelWithMaster(hero: Hero): number {
    return levelCap(hero, PlayerModule.Ins.playerInfo?.level ?? 1, ownRows);
  }

  /** Returns the number of levels that the player can pay for (at least 1, if there are any), and their price. */
  static getCanUpLevelAndCostInfo(level = 1, cap: number): { upLevel: number; cost: Triple[] } {
    return affordable(levelCosts(level, Math.min(cap - level, MAX_LEVELS_PER_TAP), ownRows));
  }

  static isUpSectionLevel(hero: Hero): boolean {
    return isAtSectionEnd(hero, ownRows);
  }

  static getHeroUpSectionCost(section = 0): readonly Triple[] {
    return sectionCosts(section, ownRows);
  }

  /** Returns the skill that a section unlocks. */
  static getHeroActiveSkillBySecLevel(code = 0, section = 0): number | undefined {
    const row = HeroLO.get(code);
    const place = section ? (row?.skillUnlock ?? []).indexOf(section) : -1;
    const column = SKILL_CODE[place] as "actSkill";
    return row?.[column] || undefined;
  }

  // Names and looks

  static getHeroNameSuffix(hero: Hero | number | undefined): string {
    const section = typeof hero === "object" ? hero.sectionLevel : hero;
    return section ? `+${section}` : "";
  }

  static getHeroNameColor(hero: Hero): string {
    return COLOR_2_FONT_COLOR[HeroLO.get(hero.code ?? 0)?.color ?? 0] ?? COLOR_2_FONT_COLOR[0]!;
  }

  static getHeroNameBg(hero: Hero | number | undefined): string {
    const code = typeof hero === "object" ? hero.code : hero;
    return COLOR_2_NAME_BG[HeroLO.get(code ?? 0)?.color ?? 0] ?? "";
  }

  static getHeroMainItemBgByColor(color: number): string {
    return `hero/new_ui/common_img_jskuang0${color >= 5 && color <= 7 ? color - 1 : 3}.png`;
  }

  static getHeroAvatar(code = 0): AvatarLO | undefined {
    return HeroModule.Ins.getAvatorFromCode(code);
  }

  /** Returns a hero's profession. A bound void hero has that of its partner. */
  static getProfession(hero: Hero | undefined, find = (uuid?: string) => HeroModule.Ins.getHero(uuid)): number {
    const partner = HeroModule.Ins.isVoidHero(hero) && hero?.boundHeroUuid ? find(hero.boundHeroUuid) : undefined;
    return HeroLO.get((partner ?? hero)?.code ?? 0)?.profession ?? 0;
  }

  /** Plays one of the hero's voice lines. Returns false if there is none. */
  static playHeroVoice(code: number): boolean {
    return this.playVoiceOf(this.getHeroAvatar(code));
  }

  static playVoiceOf(avatar: AvatarLO | null | undefined): boolean {
    const talks = avatar?.talks;
    if (!talks?.length) return false;
    const line = RandomUtils.getRandomListElm(List.of(talks));
    if (line) AudioMgr.Ins.playVoice(line, true);
    return true;
  }

  /** Returns the voice actor's name, which is only shown in Japan. */
  static voiceActorOf(avatar: AvatarLO | null | undefined): string {
    return avatar?.voice && ZoneUtils.Ins.area === ZoneType.JA ? `CV:${avatar.voice}` : "";
  }

  // Leaving a team

  /** Whether a successor can inherit a hero's level: always. */
  static isCanLosslessPutDownHero(): boolean {
    return true;
  }

  /** Whether resetting the hero would give anything back. */
  static isCanRebornPutDownHero(uuid: string): boolean {
    const { level = 1, sectionLevel = 0 } = HeroModule.Ins.getHero(uuid) ?? {};
    return level > 1 || sectionLevel > 0;
  }
}
