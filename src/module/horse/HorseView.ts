import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { HeroStarComponent } from "@/component/ui/item/HeroStarComponent";
import { ListView } from "@/component/ui/list/ListView";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { VehiclesLO, VehiclesRefineLO } from "@/config/summoner";
import { BasePanel } from "@/core/view/BasePanel";
import type { BaseView } from "@/core/view/BaseView";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { VehicleProxy } from "@/proxy/proxy/VehicleProxy";
import { ownRows } from "@/rules/rows";
import { vehicleStep } from "@/rules/vehicles";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { HeroDataLoader } from "../hero/HeroEntity";
import { HeroModule } from "../hero/HeroModule";
import { HorseEventType, HorseModule } from "./HorseModule";
import { HorseRefineSubView, HorseUpLevelSubView, HorseUpStarSubView } from "./horsePages";
import { HorseSummonerItemComp } from "./HorseSummonerItemComp";

export interface HorseViewData {
  /** Lets the trainer get on. */
  isSummoner?: boolean;
  horseCode?: number;
}

interface HorseCell {
  code: number;
  selected: boolean;
  choose(): void;
}

@RefClass
export class HorseItemComp extends bind(BaseComponent<HorseCell>, { item: BaseItem, chooseNode: Node, redNode: Node, sumonerWear: Node }) {
  override onEnable(): void {
    this.listen(this.getComponent(GameButton)!, BtnEventType.OnTouchTap, () => this.data.choose());
  }

  override setData(cell: HorseCell): void {
    super.setData(cell);
    const { code, selected } = cell;
    const { item, chooseNode, redNode, sumonerWear } = this.ui;
    item.data = { type: Entity.EEntityTypeVehicle, code };
    item.node.opacity = HorseModule.Ins.getHorseByCode(code) ? 255 : 130;
    chooseNode.active = selected;
    redNode.active = HorseModule.Ins.isHorseHaveRed(code);
    sumonerWear.active = HorseModule.Ins.getSummonerHorseCode() === code;
  }
}

const PAGES: { index: number; text: string; view: new () => BaseView }[] = [
  { index: 0, text: "升级", view: HorseUpLevelSubView },
  { index: 1, text: "精炼", view: HorseRefineSubView },
  { index: 2, text: "升星", view: HorseUpStarSubView },
];

/** All vehicles, and what makes them better. */
@RefClass
export class HorseView extends bind(BasePanel, {
  resourceBar: ResourceBarComponent,
  horseSummonerItem: HorseSummonerItemComp,
  horseName: GameLabel,
  heroName: GameLabel,
  stars: HeroStarComponent,
  list: ListView,
  wearBtn: CommonButtonComponent,
  tabbar: TabBarComponent,
  subViewContent: ViewStackComponent,
}) {
  static override readonly demo: HorseViewData = { isSummoner: true };
  override skinName = "horse/prefabs/horseView";
  override isOpaque = true;
  private code = 0;
  private isSummoner = false;

  override addEvents(): void {
    this.listen(HorseModule.Ins, HorseEventType.horseUpdate, this.draw);
    this.listen(HorseModule.Ins, HorseEventType.summonerWear, this.draw);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.draw);
    this.listen(this.ui.wearBtn, BtnEventType.OnTouchTap, this.wear);
  }

  override updateView({ isSummoner = false, horseCode }: HorseViewData = {}): void {
    this.isSummoner = isSummoner;
    this.code = horseCode || HorseModule.Ins.horseList[0]?.code || this.codes[0]!;
    const { resourceBar, tabbar } = this.ui;
    const materials = [...(vehicleStep(1, ownRows)?.costs ?? []), ...(VehiclesRefineLO.get(0)?.costs ?? [])];
    resourceBar.setData({ data: materials.map(([type, code]) => [type, code, true]) });
    tabbar.onItemSelectCallback = () => this.showPage();
    tabbar.data = PAGES;
    tabbar.setIndex(0);
    this.showHorse();
  }

  private get codes(): number[] {
    return [...VehiclesLO.store.getValues(false)].map(({ code }) => code);
  }

  private choose(code: number): void {
    if (code === this.code) return;
    this.code = code;
    this.showHorse();
    this.showPage();
  }

  private showPage(): void {
    const { tabbar, subViewContent } = this.ui;
    subViewContent.open(PAGES[tabbar.currentIndex]!.view, this.code);
  }

  private showHorse(): void {
    this.ui.horseSummonerItem.data = this.code;
    this.draw();
  }

  private draw(): void {
    const { code, isSummoner } = this;
    const { horseName, heroName, stars, list, wearBtn } = this.ui;
    const horse = HorseModule.Ins.getHorseByCode(code);
    const rider = HeroModule.Ins.getHero(horse?.heroUuid ?? "");
    horseName.string = VehiclesLO.get(code)?.name ?? "";
    heroName.string = rider ? i18n`${HeroDataLoader.of(rider).name}同步中` : "";
    stars.data = { starLevel: horse?.starLv ?? 0 };
    list.reSetDataProvider = this.codes.map((one): HorseCell => ({ code: one, selected: one === code, choose: () => this.choose(one) }));
    wearBtn.node.active = isSummoner && !!horse;
    wearBtn.string = HorseModule.Ins.getSummonerHorseCode() === code ? i18n("卸下外观") : i18n("展示外观");
  }

  private wear(): void {
    const { code } = this;
    VehicleProxy.Ins.vehiclePutOnSummonerRequest({ code: HorseModule.Ins.getSummonerHorseCode() === code ? 0 : code });
  }
}
