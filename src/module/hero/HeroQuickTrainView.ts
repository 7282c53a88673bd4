import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { RuneUnlockLO } from "@/config/equip";
import { BasePanel } from "@/core/view/BasePanel";
import type { BaseView } from "@/core/view/BaseView";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { Node, NodeEvent } from "@/engine/Node";
import type { TouchEvent } from "@/engine/Touch";
import { ClassUtils, RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { openScreen } from "../common/openScreen";
import { FishTankEventType, FishTankModule } from "../fish_tank/FishTankModule";
import { HangUpModule } from "../hangup/HangUpModule";
import { HeroArtifactEventType, HeroArtifactModule } from "../heroArtifact/HeroArtifactModule";
import { HeroTransformModule } from "../heroTransform/HeroTransformModule";
import { HeroEquipModule } from "../heroEquip/HeroEquipModule";
import { HeroDermaModule, HeroDermaModuleEventType } from "../hero_derma/HeroDermaModule";
import { HorseEventType, HorseModule } from "../horse/HorseModule";
import { MagicalModule, MagicalModuleEventType } from "../magical/MagicalModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { RuneModule, RuneModuleEventType } from "../rune/RuneModule";
import { WalletModule } from "../wallet/WalletModule";
import { EHeroEventType } from "./EHeroEventType";
import { hasGrown, HERO_HEAD, showHeroHead } from "./heroHead";
import { canGainRunes, hasNewSkin } from "./heroMarks";
import { HeroModule } from "./HeroModule";
import { HeroPages } from "./HeroPages";
import { HeroUtils } from "./HeroUtils";

export enum HeroQuickTrainSubViewType {
  UpLevel = 0,
  Equip = 1,
  UpStar = 2,
  Rune = 3,
}

interface HeroTrainData {
  hero?: Hero;
  /** Heroes to browse through. */
  heroList?: Iterable<Hero>;
  subViewType?: HeroQuickTrainSubViewType;
}

const { UpLevel, Equip, UpStar, Rune } = HeroQuickTrainSubViewType;
const TITLES = { [UpLevel]: "培 养", [Equip]: "装 备", [UpStar]: "升 星", [Rune]: "符 文" };
/** Returns the title of a page. Potential replaces the stars of heroes that have it. */
export const titleOf = (type: HeroQuickTrainSubViewType, { hasPotential }: { hasPotential: boolean }): string =>
  i18n(type === UpStar && hasPotential ? "潜 能" : TITLES[type]);
/** Pixels of a sideways swipe that changes the hero. */
const SWIPE = 80;

/** Trains a hero. The pages belong to other features. */
@RefClass
export class HeroQuickTrainView extends bind(BasePanel, {
  touchChangeNode: Node,
  lb_title: GameLabel,
  ...HERO_HEAD,
  lb_cv: GameLabel,
  onPosImg: Node,
  btn_talent: GameButton,
  btn_last: GameButton,
  btn_next: GameButton,
  pages: HeroPages,
  tabBar: TabBarComponent,
  stack: ViewStackComponent,
}) {
  static override demo(): HeroTrainData {
    const heroList = HeroModule.Ins.getOnPosHerosInfo();
    return { hero: heroList[0], heroList };
  }

  override skinName = "hero/prefabs/heroQuickTrainView";
  override isOpaque = true;
  private _curHero: Hero | undefined;
  private heroes: string[] = [];
  private _curViewType = UpLevel;
  /** Heroes outside the team that were requested since the screen opened, as their records may be old. */
  private readonly requestedHeroes = new Set<string>();

  override addEvents(): void {
    const { btn_last, btn_next, btn_talent, touchChangeNode } = this.ui;
    this.listen(HeroModule.Ins, EHeroEventType.HeroListUpdate, this._onHeroInfoUpdate);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this._updateRed);
    this.listen(WalletModule.Ins, Currency.EPropertyTypeGold, this._updateRed);
    const { RuneListUpdate, RunePutAndDown, RunePutDownEvent, RuneCombineSkipUpdate } = RuneModuleEventType;
    this.listen(RuneModule.Ins, [RuneListUpdate, RunePutAndDown, RunePutDownEvent, RuneCombineSkipUpdate], this._updateRed);
    this.listen(HeroDermaModule.Ins, HeroDermaModuleEventType.DermaInfoUpdate, this._updateRed);
    this.listen(HeroArtifactModule.Ins, HeroArtifactEventType.ArtifactListUpdate, this._updateRed);
    this.listen(MagicalModule.Ins, MagicalModuleEventType.MagicalListUpdate, this._updateRed);
    this.listen(HorseModule.Ins, HorseEventType.horseUpdate, this._updateRed);
    this.listen(FishTankModule.Ins, FishTankEventType.FishTankClientInfoUpdate, this._updateRed);
    this.onPress(btn_last, () => this.showNeighbour(-1));
    this.onPress(btn_next, () => this.showNeighbour(1));
    this.onPress(btn_talent, () => openScreen("HeroTransformSkillPanel", { heroUuid: this._curHero?.uuid }));
    this.listen(touchChangeNode, [NodeEvent.TouchEnd, NodeEvent.TouchCancel], this.onSwipe);
  }

  override updateView({ hero, heroList = [], subViewType }: HeroTrainData = {}): void {
    if (!hero) return this.close();
    this.requestedHeroes.clear();
    this._curHero = HeroModule.Ins.getHero(hero.uuid) ?? hero;
    this.heroes = Array.from(heroList, ({ uuid = "" }) => uuid);
    this._initTabbar();
    this._updateHeroInfo();
    this.choosePage(subViewType ?? (HeroModule.Ins.isHeroCanUpStar(this._curHero) ? UpStar : UpLevel));
  }

  // Pages

  private get hasStars(): boolean {
    return !this.checkHeroVoid() || !!HeroModule.Ins.getPotentialHero(this._curHero!);
  }

  checkHeroVoid(): boolean {
    return HeroModule.Ins.isVoidHero(this._curHero);
  }

  _initTabbar(): void {
    const { tabBar } = this.ui;
    const potential = HeroModule.Ins.getPotentialHero(this._curHero!);
    tabBar.onItemSelectCallback = (type) => this._openSubView(type);
    tabBar.data = [
      { index: UpLevel, text: "培养" },
      { index: Equip, text: "装备" },
      ...(this.hasStars ? [{ index: UpStar, text: potential ? "潜能" : "升星" }] : []),
      ...(isRuneOpen() ? [{ index: Rune, text: "符文" }] : []),
    ];
    this._updateRed();
  }

  /** Selects a page, or the level page if the hero doesn't have it. */
  private choosePage(type: HeroQuickTrainSubViewType): void {
    const { tabBar } = this.ui;
    tabBar.setIndex(tabBar.data.some(({ index }) => index === type) ? type : UpLevel);
  }

  _openSubView(type: HeroQuickTrainSubViewType): void {
    const { stack, lb_title, pages } = this.ui;
    const hero = this._curHero!;
    const potentialHero = HeroModule.Ins.getPotentialHero(hero);
    const { uuid: myHeroUuid } = hero;
    this._curViewType = type;
    pages.hidesHero = type === Rune;
    lb_title.string = titleOf(type, { hasPotential: !!potentialHero });
    this.updateTalentBtn();
    const open = (name: string, data: object): void => {
      stack.open(ClassUtils.getClass(name) as new () => BaseView, data);
    };
    if (type === UpLevel) open("HeroUpLevelSubView", { myHeroUuid });
    else if (type === Equip) open("HeroEquipSubView", { myHeroUuid });
    else if (type === Rune) open("HeroRuneSubView", { myHeroUuid });
    else if (!potentialHero) open("HeroUpStarSubView", { myHeroUuid });
    else open("HeroUpPotentialitySubView", { hero: potentialHero, noSelf: false, isNoHero: this.checkHeroVoid() });
  }

  // The hero

  /** Shows the button for talents, which heroes get with the last star. */
  private updateTalentBtn(): void {
    const { _curHero: hero, _curViewType: type } = this;
    const hasTalents = HeroTransformModule.Ins.checkIsOpenTransform() && HeroTransformModule.Ins.checkCanTransform(hero!.uuid ?? "");
    const hasRoom = type === UpLevel || (type === UpStar && !HeroModule.Ins.getPotentialHero(hero!));
    this.ui.btn_talent.node.active = hasTalents && hasRoom;
  }

  _updateHeroInfo(before?: Hero): void {
    const hero = this._curHero;
    if (!hero) return;
    const { lb_cv, onPosImg } = this.ui;
    const { uuid = "", pos } = hero;
    if (!pos && !this.requestedHeroes.has(uuid)) {
      this.requestedHeroes.add(uuid);
      HeroModule.Ins.getLastestHeroInfo([uuid]);
    }
    const loader = showHeroHead(this.ui, hero, before);
    if (!before || hasGrown(hero, before)) HeroUtils.playHeroVoice(loader.code);
    lb_cv.string = HeroUtils.voiceActorOf(loader.avatarConfig);
    onPosImg.active = !!pos;
    this.updateTalentBtn();
    this._updateArrowBtnState();
    this._updateRed();
  }

  _onHeroInfoUpdate(): void {
    const hero = HeroModule.Ins.getHero(this._curHero?.uuid);
    if (!hero) return;
    const before = this._curHero!;
    this._curHero = hero;
    this._updateHeroInfo(before);
    this._initTabbar();
    const hasNewPage = HeroModule.Ins.isPotentialityOpen(before) !== HeroModule.Ins.isPotentialityOpen(hero);
    if (hasNewPage && this._curViewType === UpStar) this.choosePage(UpStar);
  }

  _updateRed(): void {
    const hero = this._curHero;
    if (!hero) return;
    const module = HeroModule.Ins;
    const hasPotential = module.getPotentialHero(hero) === hero;
    this._updateNodeRed(UpLevel, module.isHeroCanUpLevelOrUpSection(hero) || hasNewSkin(hero));
    this._updateNodeRed(Equip, HeroEquipModule.Ins.isHeroHaveEquipRed(hero.uuid ?? ""));
    this._updateNodeRed(Rune, canGainRunes(hero));
    this._updateNodeRed(UpStar, module.isHeroCanUpStar(hero) || (hasPotential && module.getPotentialityRed(hero)));
  }

  private _updateNodeRed(type: HeroQuickTrainSubViewType, show: boolean): void {
    const { tabBar } = this.ui;
    const tab = tabBar.node.children[tabBar.data.findIndex(({ index }) => index === type)]?.find("noticeParent");
    if (!tab) return;
    NoticeMgr.Ins.setNoticeImg(tab, show);
  }

  // Other heroes

  private neighbour(step: number): string | undefined {
    const place = this.heroes.indexOf(this._curHero?.uuid ?? "");
    return place < 0 ? undefined : this.heroes[place + step];
  }

  private _updateArrowBtnState(): void {
    const { btn_last, btn_next } = this.ui;
    btn_last.node.active = !!this.neighbour(-1);
    btn_next.node.active = !!this.neighbour(1);
  }

  private showNeighbour(step: number): void {
    const hero = HeroModule.Ins.getHero(this.neighbour(step));
    if (!hero) return;
    this._curHero = hero;
    this._initTabbar();
    this._updateHeroInfo();
    this.choosePage(this._curViewType);
  }

  private onSwipe({ x, startX }: TouchEvent): void {
    if (Math.abs(x - startX) > SWIPE) this.showNeighbour(x < startX ? 1 : -1);
  }
}

/** Whether any slot for runes is unlocked. */
const isRuneOpen = (): boolean =>
  RuneUnlockLO.rows.some(({ condition }) => condition < HangUpModule.Ins.sectionId);
