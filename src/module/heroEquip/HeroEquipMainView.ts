import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { EquipLO } from "@/config/equip";
import { BTN_COLOR, COLOR_2_FONT_COLOR } from "@/core/constant/ClientEnum";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BaseView } from "@/core/view/BaseView";
import { parseColor } from "@/engine/color";
import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Equip_GameDef_S2C as Equip, Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { plainAttrRows } from "../common/attributes";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { FishTankEventType, FishTankModule } from "../fish_tank/FishTankModule";
import { TankSlot } from "../fish_tank/TankSlot";
import { EHeroEventType } from "../hero/EHeroEventType";
import { HeroDataLoader } from "../hero/HeroEntity";
import { HeroModule } from "../hero/HeroModule";
import { HeroArtifactEventType as ToyEvent, HeroArtifactModule } from "../heroArtifact/HeroArtifactModule";
import { ToySlot } from "../heroArtifact/ToySlot";
import { HorseEventType, HorseModule } from "../horse/HorseModule";
import { HorseSlot } from "../horse/HorseSlot";
import { MagicalModule, MagicalModuleEventType } from "../magical/MagicalModule";
import { MagicalSlot } from "../magical/MagicalSlot";
import { WalletModule } from "../wallet/WalletModule";
import { HeroEquipDataLoader } from "./EquipEntity";
import { showEquipUpgrade, showUpgradeAll, upgradeAllEquips, upgradeEquip } from "./equipStep";
import { EHeroEquipEventType, HeroEquipModule } from "./HeroEquipModule";
import { HeroEquipMainViewWornItem, wornFishTank, wornToy, wornTreasure, wornVehicle } from "./HeroEquipMainViewWornItem";
import { HeroEquipUtils } from "./HeroEquipUtils";

/** Scale of the heroes that aren't selected. */
const SMALL_SCALE = 0.87;
const GROWTH_SECONDS = 0.3;

interface HeroCell {
  hero: Hero;
  selected: boolean;
  choose(): void;
}

@RefClass
export class HeroEquipMainViewHeroItem extends bind(BaseComponent<HeroCell>, {
  item: BaseItem,
  hero_name: GameLabel,
  selectImg: Node,
  redNode: Node,
}) {
  override onEnable(): void {
    this.onPress(this, () => this.data.choose());
  }

  override setData(cell: HeroCell): void {
    super.setData(cell);
    const { item, hero_name, selectImg, redNode } = this.ui;
    Object.assign(item, { isShowNumLabel: false, starPrefab: null });
    const loader = HeroDataLoader.of(cell.hero);
    item.loader = loader;
    hero_name.string = loader.name;
    selectImg.active = cell.selected;
    redNode.active = HeroEquipModule.Ins.isHeroHaveEquipRed(cell.hero.uuid ?? "");
    const scale = cell.selected ? 1 : SMALL_SCALE;
    if (item.node.scaleX === scale) return;
    stopTweens(item.node);
    tween(item.node).to(GROWTH_SECONDS, { scaleX: scale, scaleY: scale }, { ease: ease.outBack }).start();
  }
}

/** A piece, its attributes and its upgrade button. */
@RefClass
export class HeroEquipMainViewEquipItem extends bind(BaseComponent<Equip>, {
  item: BaseItem,
  equipName: GameLabel,
  itemLevel: GameLabel,
  attrList: ListView,
  operateBtn: ColorCostBtnComponent,
}) {
  override onEnable(): void {
    this.onPress(this.ui.operateBtn, () => upgradeEquip(() => this.data, this.ui.attrList.node));
  }

  override setData(piece: Equip): void {
    super.setData(piece);
    const { item, equipName, itemLevel, attrList, operateBtn } = this.ui;
    const { code, level, heroUuid = "", sectionLevel } = piece;
    const loader = HeroEquipDataLoader.of(piece);
    const suit = HeroEquipUtils.getHeroSuitNum(heroUuid, sectionLevel);
    item.isShowLevelLabel = false;
    item.data = loader;
    equipName.string = suit ? i18n`${loader.name}(${suit}/4)` : loader.name;
    equipName.node.color = parseColor(COLOR_2_FONT_COLOR[loader.color] ?? "#ffffff");
    itemLevel.string = level ? i18n`Lv.${level}` : "";
    const attr = HeroEquipUtils.getEquipLevelCostCfg(code, level || 1)?.attr ?? [];
    attrList.dataProvider = plainAttrRows(attr);
    if (!showEquipUpgrade(operateBtn, piece)) Object.assign(operateBtn, { string: i18n("已满级"), color: BTN_COLOR.YELLOW });
  }
}

/** Equipment of the team's heroes, one hero at a time. */
@RefClass
export class HeroEquipMainView extends bind(BaseView, {
  resourceBar: ResourceBarComponent,
  heroes: ListView,
  list: ListView,
  btn_all: ColorCostBtnComponent,
  toy: HeroEquipMainViewWornItem,
  toySlot: ToySlot,
  magical: HeroEquipMainViewWornItem,
  magicalSlot: MagicalSlot,
  horse: HeroEquipMainViewWornItem,
  horseSlot: HorseSlot,
  fishTank: HeroEquipMainViewWornItem,
  tankSlot: TankSlot,
}) {
  override skinName = "hero/prefabs/heroEquipMainView";
  override isOpaque = true;
  private heroUuid = "";

  override init(): void {
    // All pieces take the same materials.
    const [piece = 0] = EquipLO.store.getKeys().getArray();
    const costs = [...HeroEquipUtils.getEquipLevelCfgCost(piece, 2), ...HeroEquipUtils.getUpSectionCost(piece)];
    const typeByCode = new Map(costs.map(([type, code]) => [code, type]));
    const data = [...typeByCode].sort(([a], [b]) => a - b).map(([code, type]) => [type, code, true] as const);
    this.ui.resourceBar.setData({ data });
  }

  override addEvents(): void {
    this.listen(HeroEquipModule.Ins, EHeroEquipEventType.EquipListUpdate, this.draw);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.draw);
    this.listen(WalletModule.Ins, Currency.EPropertyTypeGold, this.draw);
    this.listen(HeroArtifactModule.Ins, [ToyEvent.ArtifactListUpdate, ToyEvent.ShowToyBaptizeUnlockRedUpdate], this.draw);
    this.listen(MagicalModule.Ins, MagicalModuleEventType.MagicalListUpdate, this.draw);
    this.listen(HorseModule.Ins, HorseEventType.horseUpdate, this.draw);
    this.listen(FishTankModule.Ins, FishTankEventType.FishTankClientInfoUpdate, this.draw);
    this.listen(HeroModule.Ins, EHeroEventType.OnFormationHeroInfoUpdate, this.draw);
    this.listen(CommonModule.Ins, CommonModuleEventType.UnlockTypeUpdate, this.draw);
    this.onPress(this.ui.btn_all, () => upgradeAllEquips(this.pieces));
  }

  override updateView(): void {
    this.draw();
  }

  private get pieces(): Equip[] {
    return HeroEquipModule.Ins.getHeroEquips(this.heroUuid) ?? [];
  }

  private draw(): void {
    const team = HeroModule.Ins.getOnPosHerosInfo();
    const shownHero = team.find(({ uuid }) => uuid === this.heroUuid) ?? team[0];
    const { uuid: heroUuid = "" } = shownHero ?? {};
    this.heroUuid = heroUuid;
    const { heroes, list, btn_all, toy, toySlot, magical, magicalSlot, horse, horseSlot, fishTank, tankSlot } = this.ui;
    heroes.dataProvider = team.map((hero): HeroCell => ({ hero, selected: hero === shownHero, choose: () => this.choose(hero) }));
    list.dataProvider = this.pieces;
    showUpgradeAll(btn_all, this.pieces);
    for (const slot of [toySlot, magicalSlot, horseSlot, tankSlot]) slot.data = { heroUuid };
    toy.data = wornToy(heroUuid);
    magical.data = wornTreasure(heroUuid);
    horse.data = wornVehicle(heroUuid);
    fishTank.data = wornFishTank(heroUuid);
    fishTank.node.active = !SDKMgr.Ins.isModuleBlock(Feature.FishTank);
    const isBlocked = [Feature.Horse, Feature.Vehicle].some((feature) => SDKMgr.Ins.isModuleBlock(feature));
    horse.node.active = !isBlocked && UnlockMgr.Ins.checkPass(Feature.Vehicle).allow;
  }

  private choose({ uuid = "" }: Hero): void {
    this.heroUuid = uuid;
    this.draw();
  }
}
