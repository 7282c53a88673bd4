import { BaseItem } from "@/component/ui/item/BaseItem";
import { HeroStarComponent } from "@/component/ui/item/HeroStarComponent";
import { ListView } from "@/component/ui/list/ListView";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { VehiclesLO, VehiclesRefineLO } from "@/config/summoner";
import type { Triple } from "@/config/table";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import type { BaseView } from "@/core/view/BaseView";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { VehicleProxy } from "@/proxy/proxy/VehicleProxy";
import { ownRows } from "@/rules/rows";
import { vehicleStep } from "@/rules/vehicles";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { type CollectionCell, CollectionPanel } from "../common/CollectionPanel";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { SummonerSkinState as Status } from "../common/SummonerSkinState";
import { HeroDataLoader } from "../hero/HeroEntity";
import { HeroModule } from "../hero/HeroModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { HorseEventType, HorseModule } from "./HorseModule";
import { HorseRefineSubView, HorseUpLevelSubView, HorseUpStarSubView } from "./horsePages";
import { horseSkills } from "./horseSkills";
import { HorseSummonerItemComp } from "./HorseSummonerItemComp";

export interface HorseViewData {
  /** Lets the trainer get on. */
  isSummoner?: boolean;
  horseCode?: number;
}

@RefClass
export class HorseItemComp extends bind(BaseComponent<CollectionCell<VehiclesLO>>, {
  item: BaseItem,
  chooseNode: Node,
  redNode: Node,
  sumonerWear: Node,
}) {
  override onEnable(): void {
    this.listen(this.getComponent(GameButton)!, BtnEventType.OnTouchTap, () => this.data.click());
  }

  override setData(cell: CollectionCell<VehiclesLO>): void {
    super.setData(cell);
    const { entry, state, isChoose } = cell;
    const { code } = entry;
    const { item, chooseNode, redNode, sumonerWear } = this.ui;
    item.data = { type: Entity.EEntityTypeVehicle, code };
    item.node.opacity = state === Status.weared || state === Status.actived ? 255 : 130;
    chooseNode.active = isChoose;
    redNode.active = HorseModule.Ins.isHorseHaveRed(code);
    sumonerWear.active = HorseModule.Ins.getSummonerHorseCode() === code;
  }
}

interface Page {
  index: number;
  text: string;
  view: new () => BaseView;
  /** What it takes from the player. */
  spends(code: number): readonly Triple[];
}

const partsOf = (code: number): readonly Triple[] => VehiclesLO.get(code)?.reward ?? [];

const PAGES: Page[] = [
  { index: 0, text: "升级", view: HorseUpLevelSubView, spends: (code) => [...(vehicleStep(1, ownRows)?.costs ?? []), ...partsOf(code)] },
  { index: 1, text: "精炼", view: HorseRefineSubView, spends: () => VehiclesRefineLO.get(0)?.costs ?? [] },
  { index: 2, text: "升星", view: HorseUpStarSubView, spends: partsOf },
];

/** Those that the player has or can have now, the best first; then the others, from the easiest. */
function vehicles(): VehiclesLO[] {
  const isFar = (row: VehiclesLO): boolean => HorseModule.Ins.statusOf(row) === Status.unActive;
  const [far, near] = [true, false].map((wanted) => [...VehiclesLO.store.getValues(false)].filter((row) => isFar(row) === wanted));
  return [...near!.sort((a, b) => b.color - a.color), ...far!.sort((a, b) => a.color - b.color)];
}

/** All vehicles, and what makes them better. */
@RefClass
export class HorseView extends bind(CollectionPanel<VehiclesLO>, {
  resourceBar: ResourceBarComponent,
  horseSummonerItem: HorseSummonerItemComp,
  horseName: GameLabel,
  heroName: GameLabel,
  stars: HeroStarComponent,
  skills: ListView,
  lastOneBtn: GameButton,
  nextOneBtn: GameButton,
  act_spine: GameSpine,
  tabbar: TabBarComponent,
  subViewContent: ViewStackComponent,
}) {
  static override readonly demo: HorseViewData = { isSummoner: true };
  override skinName = "horse/prefabs/horseView";
  override isOpaque = true;
  private isSummoner = false;
  /** The vehicle that stands there. */
  private shown = 0;

  override addEvents(): void {
    super.addEvents();
    this.listen(this.ui.lastOneBtn, BtnEventType.OnTouchTap, () => this.step(-1));
    this.listen(this.ui.nextOneBtn, BtnEventType.OnTouchTap, () => this.step(1));
    this.listen(HorseModule.Ins, HorseEventType.horseUpdate, this.draw);
    this.listen(HorseModule.Ins, HorseEventType.summonerWear, this.draw);
    this.listen(HorseModule.Ins, HorseEventType.horseActivate, this.celebrate);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.draw);
  }

  override updateView({ isSummoner = false, horseCode }: HorseViewData = {}): void {
    this.isSummoner = isSummoner;
    this.shown = 0;
    const { tabbar } = this.ui;
    tabbar.onItemSelectCallback = () => this.showPage();
    tabbar.data = PAGES;
    tabbar.setIndex(0, false);
    const all = vehicles();
    this.begin(all, all.find(({ code }) => code === horseCode));
  }

  private showPage(): void {
    const { resourceBar, tabbar, subViewContent } = this.ui;
    const { view, spends } = PAGES[tabbar.currentIndex]!;
    resourceBar.setData({ data: spends(this.shown).map(([type, code]) => [type, code]) });
    subViewContent.open(view, this.shown);
  }

  protected stateOf(row: VehiclesLO): Status {
    return HorseModule.Ins.statusOf(row);
  }

  protected showChosen({ code, name }: VehiclesLO): void {
    const { horseSummonerItem, horseName, heroName, stars, skills, tabbar, operateBtn, lastOneBtn, nextOneBtn } = this.ui;
    const horse = HorseModule.Ins.getHorseByCode(code);
    const rider = HeroModule.Ins.getHero(horse?.heroUuid ?? "");
    horseName.string = name;
    heroName.string = rider ? i18n`${HeroDataLoader.of(rider).name}同步中` : "";
    stars.data = { starLevel: horse?.starLv ?? 0 };
    skills.reSetDataProvider = horseSkills(code, horse?.starLv ?? 0, HorseModule.Ins.getReallyLevel, !!horse);
    HorseModule.Ins.horseReds(code).forEach((on, i) => NoticeMgr.Ins.setNoticeImg(tabbar.node.children[i]!, on, { x: 62, y: 22 }));
    operateBtn.node.active = this.isSummoner && !!horse;
    this.offer(HorseModule.Ins.getSummonerHorseCode() === code ? i18n("卸下外观") : i18n("展示外观"), BTN_COLOR.SMALL_BLUE);
    lastOneBtn.node.active = !!this.beside(-1);
    nextOneBtn.node.active = !!this.beside(1);
    if (code === this.shown) return;
    this.shown = code;
    horseSummonerItem.data = code;
    this.showPage();
  }

  private celebrate(): void {
    this.ui.act_spine.play("ui_zaiju_jhcg", false, true);
    PopMgr.Ins.show(i18n("激活成功"));
  }

  protected operate({ code }: VehiclesLO): void {
    VehicleProxy.Ins.vehiclePutOnSummonerRequest({ code: HorseModule.Ins.getSummonerHorseCode() === code ? 0 : code });
  }
}
