import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { BasePanel } from "@/core/view/BasePanel";
import type { BaseView } from "@/core/view/BaseView";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { Node } from "@/engine/Node";
import { ClassUtils, RefClass } from "@/extension/basecore/ClassUtils";
import { List } from "@/extension/basecore/List";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type {
  Equip_GameDef_S2C, Fish_GameDef_S2C, Hero_GameDef_S2C as Hero, HeroArtifact_GameDef_S2C, Magical_GameDef_S2C, Rune_GameDef_S2C,
  Vehicle_GameDef_S2C,
} from "@/proxy/proto/GameDefProto";
import type { PublicPlayerDetailInfo_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { SECTION_STEPS } from "@/rules/heroTransform";
import { openScreen } from "../common/openScreen";
import { HeroArtifactModule } from "../heroArtifact/HeroArtifactModule";
import { HeroEquipModule } from "../heroEquip/HeroEquipModule";
import { HorseModule } from "../horse/HorseModule";
import { MagicalModule } from "../magical/MagicalModule";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { RuneModule } from "../rune/RuneModule";
import { EHeroEventType } from "./EHeroEventType";
import { HERO_HEAD, showHeroHead } from "./heroHead";
import { HeroModule } from "./HeroModule";
import { FishTankModule } from "../fish_tank/FishTankModule";
import { HeroPages } from "./HeroPages";
import { HeroQuickTrainSubViewType, titleOf } from "./HeroQuickTrainView";
import { HeroUtils } from "./HeroUtils";

interface HeroDetailData {
  hero?: Hero;
  equipList?: Iterable<Equip_GameDef_S2C>;
  runeList?: Iterable<Rune_GameDef_S2C>;
  heroArtifactList?: Iterable<HeroArtifact_GameDef_S2C>;
  magicalList?: Iterable<Magical_GameDef_S2C>;
  fishList?: Iterable<Fish_GameDef_S2C>;
  fishTankLevel?: number;
  horseInfo?: { vehicleList?: Iterable<Vehicle_GameDef_S2C>; level?: number };
  /** Hides the treasures where they don't count. */
  forceHideMagicBtn?: boolean;
  /** Id of the owner, if it's another player. The hero's gear is then requested, for the feature `moduleId`. */
  playerId?: number;
  moduleId?: number;
}

const { UpLevel, Equip, UpStar, Rune } = HeroQuickTrainSubViewType;

/** Returns the gear of one of the player's own heroes. */
export const gearOf = ({ uuid = "", fishTankLevel = 1 }: Hero): HeroDetailData => ({
  equipList: HeroEquipModule.Ins.getHeroEquipList(uuid),
  runeList: RuneModule.Ins.getHeroRuneList(uuid),
  heroArtifactList: List.of(HeroArtifactModule.Ins.getHeroArtifactList(uuid)),
  magicalList: MagicalModule.Ins.getHeroMagicalList(uuid),
  fishList: List.of(FishTankModule.Ins.getFishByHeroUuid(uuid)),
  fishTankLevel,
  horseInfo: { vehicleList: HorseModule.Ins.getHorseList, level: HorseModule.Ins.horseMainLevel },
});

/** Returns the gear of another player's hero. */
function wornBy({ uuid, fishTankLevel }: Hero, details: PublicPlayerDetailInfo_PlayerInfo_S2C): HeroDetailData {
  const { equipList, runeList, heroArtifactList, magicalList, fishTanks, vehicleInfo } = details;
  const ofHero = <T extends { heroUuid?: string }>(items: Iterable<T> = []): List<T> =>
    List.of([...items].filter((item) => item.heroUuid === uuid));
  return {
    equipList: ofHero(equipList),
    runeList: ofHero(runeList),
    heroArtifactList: ofHero(heroArtifactList),
    magicalList: ofHero(magicalList),
    fishTankLevel: ofHero(fishTanks).get(0)?.level ?? fishTankLevel,
    horseInfo: vehicleInfo,
  };
}

/** Details of a hero, the player's own or another's (read-only). */
@RefClass
export class CommonHeroInfoDetailView extends bind(BasePanel, {
  lb_title: GameLabel,
  ...HERO_HEAD,
  onPosImg: Node,
  btn_talent: GameButton,
  pages: HeroPages,
  tabBar: TabBarComponent,
  stack: ViewStackComponent,
}) {
  static override demo(): HeroDetailData {
    return { hero: HeroModule.Ins.getOnPosHerosInfo()[1] };
  }

  override skinName = "hero/prefabs/commonHeroInfoDetailView";
  override isOpaque = true;
  private data: HeroDetailData = {};

  private get hero(): Hero {
    return this.data.hero ?? {};
  }

  override addEvents(): void {
    this.listen(HeroModule.Ins, [EHeroEventType.BindVoidHeroRResponse, EHeroEventType.UnbindVoidHeroRResponse], this.initTabs);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.onGetPublicPlayerDetailInfoR, (_event, [reply, asker]) => {
      if (asker !== this || !reply.detailInfo) return;
      Object.assign(this.data, wornBy(this.hero, reply.detailInfo));
      this.openPage(this.ui.tabBar.currentIndex);
    });
    this.onPress(this.ui.btn_talent, () => openScreen("HeroTransformSkillPanel", { hero: this.hero }));
  }

  override updateView(data: HeroDetailData = {}): void {
    const { hero, playerId, moduleId } = data;
    const isMine = !!HeroModule.Ins.getHero(hero?.uuid);
    this.data = { fishTankLevel: hero?.fishTankLevel, ...(isMine && gearOf(hero!)), ...data };
    HeroUtils.playHeroVoice(showHeroHead(this.ui, this.hero).code);
    this.initTabs();
    this.ui.tabBar.setIndex(UpLevel);
    if (playerId) PlayerModule.Ins.getPublicPlayerDetailData(playerId, moduleId, undefined, this);
  }

  private initTabs(): void {
    const { tabBar } = this.ui;
    tabBar.onItemSelectCallback = (type) => this.openPage(type);
    tabBar.data = [
      { index: UpLevel, text: "培养" },
      { index: Equip, text: "装备" },
      ...(HeroModule.Ins.getPotentialHero(this.hero) ? [{ index: UpStar, text: "潜能" }] : []),
      { index: Rune, text: "符文" },
    ];
  }

  private openPage(type: HeroQuickTrainSubViewType): void {
    const { hero, data, ui: { lb_title, onPosImg, btn_talent, pages, stack } } = this;
    const { equipList, runeList, heroArtifactList, magicalList, fishList, fishTankLevel, horseInfo, forceHideMagicBtn } = data;
    const hasTalents = (hero.transformLevel ?? 0) >= SECTION_STEPS;
    lb_title.string = titleOf(type, { hasPotential: true });
    pages.hidesHero = type === Rune;
    onPosImg.active = !!hero.pos;
    btn_talent.node.active = hasTalents && type === UpLevel;
    const open = (name: string, pageData: object): void => {
      stack.open(ClassUtils.getClass(name) as new () => BaseView, { hero, ...pageData });
    };
    if (type === UpLevel) {
      open("HeroUpLevelSubView", {});
    } else if (type === UpStar) {
      open("HeroUpPotentialitySubView", { hero: HeroModule.Ins.getPotentialHero(hero), noSelf: true });
    } else if (type === Rune) {
      open("HeroRuneSubView", { runeList });
    } else {
      const { vehicleList: horseList = [], level: horseLevel } = horseInfo ?? {};
      const worn = { equipList, heroArtifact: heroArtifactList, heroMagical: magicalList, fishList, forceHideMagicBtn };
      open("HeroEquipSubView", { ...worn, fishTankLevel: fishTankLevel || 1, horseList, horseLevel });
    }
  }
}
