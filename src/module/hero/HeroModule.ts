import { HeroLO } from "@/config/hero";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { recordPorts } from "@/core/nodeRecord/recordEvents";
import { ins } from "@/extension/basecore/state";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { milestonesOf } from "@/rules/handbook";
import { hasPotential, openAwakening, potentialOf } from "@/rules/heroGrowth";
import { SECTION_STEPS } from "@/rules/heroTransform";
import { ownRows } from "@/rules/rows";
import { BagModule } from "../bag/BagModule";
import type { ItemDataLoader } from "../bag/ItemEntity";
import { CommonModule } from "../common/CommonModule";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { NoticeMgr, NoticeOrder } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { HeroRoster } from "./HeroRoster";
import { HeroUtils } from "./HeroUtils";

/** Colour of heroes with potential: red. */
const POTENTIAL_COLOR = 6;

const isOpen = (feature: Feature): boolean => UnlockMgr.Ins.checkPass(feature).allow;
const canPay = (costs: readonly Triple[]): boolean => EntityDataLoader.Ins.checkEnough(costs);
/** Awakening and potential only charge the first of their costs. */
export const chargedCost = (costs: readonly Triple[]): Triple[] => costs.slice(0, 1);

/** The player's heroes, and their possible upgrades. */
@MVCRegister
export class HeroModule extends HeroRoster {
  static get Ins(): HeroModule {
    return ins(HeroModule);
  }

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Feature.Hero, () => CommonModule.Ins.jumpToMenu(Feature.Hero));
    NoticeMgr.Ins.registerCB(NoticeType.handBookHero, this.handBookItemRedpoint, this);
    NoticeMgr.Ins.registerCB(NoticeType.HeroMenu, () => this.getOnPosHerosInfo().some((hero) => this.canUpgrade(hero)));
    NoticeMgr.Ins.setChildType(NoticeType.HeroMenu, NoticeType.Hero_Chip_Compound);
    const canCall = (): boolean => this.missingHeroes.some(({ hasNum, compoundNum }) => hasNum >= compoundNum);
    NoticeMgr.Ins.registerCB(NoticeType.Hero_Chip_Compound, canCall);
  }

  override askData(): void {
    HeroProxy.Ins.GetHeroInfoRequest();
    HeroProxy.Ins.GetHeroCommonInfoRequest();
  }

  getLastestHeroInfo(uuids: readonly string[]): void {
    HeroProxy.Ins.GetHeroLastestInfoRequest({ uuids });
  }

  protected override onHeroListUpdate(): void {
    super.onHeroListUpdate();
    NoticeMgr.Ins.updateNotice([NoticeType.handBookHero, NoticeType.HeroMenu, NoticeType.Hero_Chip_Compound]);
  }

  protected override onHistoryUpdate(): void {
    NoticeMgr.Ins.orderDone(NoticeOrder.HeroHistoryData);
    NoticeMgr.Ins.updateNotice([NoticeType.handBookHero, NoticeType.handBookRewardRedpoint, NoticeType.PLAYER_AVATAR_HERO]);
  }

  // Growth

  canUpgrade(hero: Hero): boolean {
    return this.isHeroCanUpLevelOrUpSection(hero) || this.isHeroCanUpStar(hero);
  }

  /** Whether the next level or section is available, and the player can pay for it. */
  isHeroCanUpLevelOrUpSection(hero: Hero): boolean {
    if (HeroUtils.isUpSectionLevel(hero)) return isOpen(Feature.HeroUpSection) && canPay(HeroUtils.getHeroUpSectionCost(hero.sectionLevel));
    const { upLevel, cost } = HeroUtils.getCanUpLevelAndCostInfo(hero.level, HeroUtils.getHeroMaxLevelWithMaster(hero));
    return upLevel > 0 && canPay(cost);
  }

  /** The same for the next star, or for the awakening that comes before it. */
  isHeroCanUpStar(hero: Hero | undefined): boolean {
    if (!hero || this.isVoidHero(hero)) return false;
    if (openAwakening(hero, ownRows)) return this.isHeroCanAwake(hero);
    const { code } = hero;
    const hasPlayerLevel = (PlayerModule.Ins.playerInfo?.level ?? 0) >= HeroUtils.getHeroUpStarNeedPlayerLevel(code);
    return isOpen(Feature.HeroUpStar) && !HeroUtils.isHeroMaxStar(code) && hasPlayerLevel && canPay(HeroUtils.getHeroUpStarCost(code));
  }

  isHeroCanAwake(hero: Hero): boolean {
    const next = openAwakening(hero, ownRows);
    return !!next && isOpen(Feature.HeroAwaken) && canPay(chargedCost(next.cost));
  }

  // Potential

  /** Whether the hero grows by potential instead of stars. */
  isPotentialityOpen(hero: Hero): boolean {
    return hasPotential(hero, ownRows) && HeroLO.get(hero.code ?? 0)?.color === POTENTIAL_COLOR;
  }

  /** Returns the hero whose potential is shown on a hero's page. For a void hero that's its partner. */
  getPotentialHero(hero: Hero): Hero | undefined {
    const subject = this.isVoidHero(hero) ? this.getHero(hero.boundHeroUuid) : hero;
    return subject && this.isPotentialityOpen(subject) ? subject : undefined;
  }

  getPotentialityRed(hero: Hero): boolean {
    const potential = potentialOf(hero, ownRows);
    if (!potential || !hasPotential(hero, ownRows) || (potential.isFull && potential.isLast)) return false;
    const cost = chargedCost(potential.isFull ? potential.row.upgradeCosts : potential.row.fosterCosts);
    return cost.length > 0 && canPay(cost);
  }

  /** Whether ten cultivations would exceed what is missing. */
  getIsNotDo(hero: Hero | undefined): boolean {
    if (!hero?.fosterAttr?.length) return false;
    const missing = potentialOf(hero, ownRows)?.values.slice(0, hero.fosterAttr.length).map(({ value, cap }) => cap - value) ?? [];
    const totalMissing = missing.reduce((sum, amount) => sum + amount, 0);
    const growingAttrs = missing.filter((amount) => amount > 0).length;
    return totalMissing <= 10 * ConfigMgr.getConstValue("HeroFosterAttrAddMax") * growingAttrs;
  }

  // The handbook

  /** Whether a hero's handbook reward can be claimed. Species that were lost in a conversion don't count. */
  handBookItemRedpoint(): boolean {
    if (!this.getCommonInfo()) return false;
    const isHeld = (subType = 0): boolean => this.hasHeroBySubType(subType);
    const codes = this.historyHeroInfo.getKeys().getArray();
    if (codes.some((code) => isHeld(HeroLO.get(code)?.subType) && this.isClaimable(code))) return true;
    return [...this.transformHistory].some(([subType, level]) => {
      const isVoid = HeroLO.get(HeroUtils.getHeroCodeByStar(subType, 0) ?? 0)?.isVoidHero;
      return isHeld(subType) && !isVoid && this.receivedTransforms(subType).length < Math.floor(level / SECTION_STEPS);
    });
  }

  /** Returns the code with the lowest star that can be claimed, for the species of `code`. */
  checkOneHeroCanReceivePointCode(code: number): number | null {
    const claimableCodes = this.historyOf(HeroLO.get(code)?.subType ?? 0).filter((ownedCode) => this.isClaimable(ownedCode));
    const starOf = (heroCode: number): number => HeroLO.get(heroCode)!.initStar;
    return claimableCodes.sort((a, b) => starOf(a) - starOf(b))[0] ?? null;
  }

  checkHeroHasPoint(code: number): boolean {
    return this.containsHeroInHistroy(code) && !this.hasReceived(code);
  }

  /** Whether nothing of the species has been claimed yet. */
  checkOneHeroIsFirstGetPoint(code: number): boolean {
    const speciesOf = (heroCode: number): number | undefined => HeroLO.get(heroCode)?.subType;
    const claimedCodes = [...(this.getCommonInfo()?.starReceivedList ?? [])];
    return !claimedCodes.some((claimedCode) => speciesOf(claimedCode) === speciesOf(code));
  }

  /** Returns the lowest milestone of a species whose reward can be claimed, or 0. */
  checkHandBookTransformReward(subType: number): number {
    const reached = this.getHeroMaxTransformLevelBySubtype(subType);
    if (!reached || !this.hasReceived(HeroUtils.getHeroCodeByStar(subType, HeroUtils.heroMaxStar) ?? 0)) return 0;
    const received = this.receivedTransforms(subType);
    const milestones = milestonesOf(subType, ownRows).map(({ transformLevel }) => transformLevel);
    return milestones.find((level) => level <= reached && !received.includes(level)) ?? 0;
  }

  /** Void heroes get their stars from their partners, so only their first form counts. */
  private isClaimable(code: number): boolean {
    const row = HeroLO.get(code);
    return !!row && !(row.isVoidHero && row.initStar) && !this.hasReceived(code);
  }

  // Avatars

  /** The hero of each species that unlocks an avatar. More stars count as well, as the player may never have had it with fewer. */
  get avatars(): { hero: HeroLO; isGet: boolean }[] {
    const neededStars = new Map(ConfigMgr.getConstJson<[color: number, star: number][]>("HeroAvatarUnlock"));
    const { rows } = HeroLO;
    return this.getHandBookAllConfig().flatMap(({ subType, isVoidHero }) => {
      const hasNeededStars = ({ initStar, color }: HeroLO): boolean => {
        // Void heroes unlock theirs in their first form.
        if (isVoidHero) return !initStar;
        return initStar > 0 && initStar === neededStars.get(color);
      };
      // A species may change its colour as its stars rise: the first row that fits counts.
      const hero = rows.find((row) => row.subType === subType && hasNeededStars(row));
      return hero ? [{ hero, isGet: this.historyOf(subType).some((code) => HeroLO.get(code)!.initStar >= hero.initStar) }] : [];
    });
  }

  /** Identifies the avatars that the player can use. */
  get curAvatarHash(): string {
    return this.avatars.flatMap(({ hero, isGet }) => (isGet ? hero.subType : [])).join();
  }

  // Chips

  /** Species by the item id of their chips. */
  get heroChip2subTypeMap(): Record<number, number> {
    const speciesByChip: Record<number, number> = {};
    for (const { chipRewards, subType } of this.getHandBookAllConfig()) {
      const [, chip = 0] = chipRewards[0] ?? [];
      speciesByChip[chip] = subType;
    }
    return speciesByChip;
  }

  /** Chips in the bag whose heroes the player doesn't have. */
  get missingHeroes(): ItemDataLoader[] {
    const { heroChip2subTypeMap: species } = this;
    return [...BagModule.Ins.allItems].filter(({ code }) => species[code] && !this.hasHeroBySubType(species[code]));
  }

  /** Item ids of the universal chips by colour. */
  get heroColor2UpStarItemCodeMap(): Record<number, number> {
    return Object.fromEntries(ConfigMgr.getConstJson<[color: number, item: number][]>("HeroUniversalChips") ?? []);
  }
}

recordPorts.heroes.fill(() => HeroModule.Ins.heroList);
