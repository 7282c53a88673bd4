import { HeroStage } from "@/component/ui/HeroStage";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { HeroStarComponent } from "@/component/ui/item/HeroStarComponent";
import { ListView } from "@/component/ui/list/ListView";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { VehiclesLO, VehiclesRefineLO } from "@/config/summoner";
import type { Triple } from "@/config/table";
import type { BaseItemType } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import type { BaseView } from "@/core/view/BaseView";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Compound_Bag_C2S } from "@/proxy/proto/BagProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { isReplyAbout } from "@/proxy/proxy";
import { VehicleProxy } from "@/proxy/proxy/VehicleProxy";
import { ownRows } from "@/rules/rows";
import { vehicleStar, vehicleStep } from "@/rules/vehicles";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { type CollectionCell, CollectionPanel } from "../common/CollectionPanel";
import type { BaseItemRenderData } from "../common/entites/BaseItemRenderData";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { SummonerSkinState as Status } from "../common/SummonerSkinState";
import { HeroDataLoader } from "../hero/HeroEntity";
import { HeroModule } from "../hero/HeroModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { HorseDataLoader } from "./HorseEntity";
import { HorseEventType, HorseModule } from "./HorseModule";
import { HorseRefineSubView, HorseUpLevelSubView, HorseUpStarSubView } from "./HorsePages";
import { horseSkills } from "./horseSkills";
import { HorseSummonerItemComp } from "./HorseSummonerItemComp";

export enum HorseSubViewType {
  upLevel = 0,
  refine = 1,
  upStar = 2,
}

export interface HorseViewData {
  /** Lets the trainer get on. */
  isSummoner?: boolean;
  horseCode?: number;
  /** The page to begin with. */
  subViewType?: HorseSubViewType;
}

/** A vehicle with the icon used in the list, and without stars. */
class ListedHorse extends HorseDataLoader {
  override get icon(): string {
    return ResPathUtils.getShuzhiPath(this.config!.icon2);
  }

  override getItemRenderData(itemType: BaseItemType): BaseItemRenderData {
    return Object.assign(super.getItemRenderData(itemType), { starInfo: undefined });
  }
}

@RefClass
export class HorseItemComp extends bind(BaseComponent<CollectionCell<VehiclesLO>>, {
  item: BaseItem,
  chooseNode: Node,
  redNode: Node,
  sumonerWear: Node,
  backMack: Node,
}) {
  override onEnable(): void {
    this.onPress(this, () => this.data.click());
  }

  override setData(cell: CollectionCell<VehiclesLO>): void {
    super.setData(cell);
    const { entry, state, isChoose, isMarked } = cell;
    const { item, chooseNode, redNode, sumonerWear, backMack } = this.ui;
    const horse = HorseModule.Ins.getHorseByCode(entry.code);
    item.isShowLevelLabel = false;
    item.data = new ListedHorse({ type: Entity.EEntityTypeVehicle, code: entry.code });
    UIUtils.setGrey(item.node, state === Status.unActive);
    backMack.active = state === Status.canActive;
    chooseNode.active = isChoose;
    redNode.active = !!horse && HorseModule.Ins.isHorseCanUpLvAndStar(horse);
    sumonerWear.active = isMarked;
  }
}

interface Page {
  index: HorseSubViewType;
  text: string;
  view: new () => BaseView;
  /** Costs for the resource bar. */
  costs(code: number): readonly Triple[];
  /** Whether the page can upgrade the vehicle now, or assemble it. */
  canUpgrade(code: number): boolean;
}

const partsToMake = (code: number): readonly Triple[] => VehiclesLO.get(code)?.reward ?? [];

const PAGES: Page[] = [
  {
    index: HorseSubViewType.upLevel, text: "升级", view: HorseUpLevelSubView,
    costs: (code) => [...(vehicleStep(1, ownRows)?.costs ?? []), ...partsToMake(code)],
    canUpgrade(code) {
      const isOwned = !!HorseModule.Ins.getHorseByCode(code);
      return isOwned ? HorseModule.Ins.checkHorseCanUpLevel(code) : HorseModule.Ins.checkHorseCanAct(code);
    },
  },
  {
    index: HorseSubViewType.refine, text: "精炼", view: HorseRefineSubView,
    costs: () => VehiclesRefineLO.get(1)?.costs ?? [],
    canUpgrade: (code) => HorseModule.Ins.chechHorseCanRefine(code),
  },
  {
    index: HorseSubViewType.upStar, text: "升星", view: HorseUpStarSubView,
    costs: (code) => vehicleStar(code, 1, ownRows)?.costs ?? [],
    canUpgrade: (code) => HorseModule.Ins.checkHorseCanUpStar(code) || HorseModule.Ins.hasUniversalHorseChip(code),
  },
];

/** Looks of the button by which the trainer gets on a vehicle, or off it. */
const WEAR_BUTTON = {
  getOn: { text: "展示外观", icon: "common_icon_zswg", background: "bag/new_ui/common_icon_rukou" },
  getOff: { text: "卸下外观", icon: "common_btn_xxwg", background: "resources/new_ui/common/entry_icon/common_icon_rukou3" },
};

/** Returns vehicles that are owned or available, best first, then the others, easiest first. */
function sortedVehicles(): VehiclesLO[] {
  const isUnavailable = (row: VehiclesLO): boolean => HorseModule.Ins.statusOf(row) === Status.unActive;
  const available = VehiclesLO.rows.filter((row) => !isUnavailable(row)).sort((a, b) => b.color - a.color);
  const unavailable = VehiclesLO.rows.filter(isUnavailable).sort((a, b) => a.color - b.color);
  return [...available, ...unavailable];
}

/** All vehicles and their upgrades. */
@RefClass
export class HorseView extends bind(CollectionPanel<VehiclesLO>, {
  resourceBar: ResourceBarComponent,
  stage: HeroStage,
  horseSummonerItem: HorseSummonerItemComp,
  horseName: GameLabel,
  /** The hero who rides it. */
  heroIcon: BaseItem,
  stars: HeroStarComponent,
  skills: ListView,
  lastOneBtn: GameButton,
  nextOneBtn: GameButton,
  horse_Activate: Node,
  act_spine: GameSpine,
  act_Suc_Label: GameLabel,
  tabbar: TabBarComponent,
  subViewContent: ViewStackComponent,
}) {
  static override readonly demo: HorseViewData = { isSummoner: true };
  override skinName = "horse/prefabs/horseView";
  override isOpaque = true;
  private isSummoner = false;
  private shownCode = 0;

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.lastOneBtn, () => this.chooseNeighbour(-1));
    this.onPress(this.ui.nextOneBtn, () => this.chooseNeighbour(1));
    this.listen(HorseModule.Ins, [HorseEventType.horseUpdate, HorseEventType.summonerWear], this.draw);
    this.listen(HorseModule.Ins, HorseEventType.horseActivate, () => {
      // The request to assemble a vehicle names its part.
      const [, partCode] = partsToMake(this.shownCode)[0] ?? [];
      if (isReplyAbout<Compound_Bag_C2S>({ code: partCode })) this.celebrate();
    });
    this.listen(HorseModule.Ins, HorseEventType.horseUpList, () => {
      this.showEntries(sortedVehicles(), this.chosen && [this.chosen]);
    });
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.draw);
    this.undo(() => stopTweens(this.ui.act_Suc_Label.node));
  }

  override updateView({ isSummoner = false, horseCode, subViewType = HorseSubViewType.upLevel }: HorseViewData = {}): void {
    this.isSummoner = isSummoner;
    this.shownCode = 0;
    const { tabbar, horse_Activate } = this.ui;
    horse_Activate.active = false;
    tabbar.onItemSelectCallback = () => this.showPage();
    tabbar.data = PAGES;
    tabbar.setIndex(subViewType, false);
    const vehicles = sortedVehicles();
    this.showEntries(vehicles, horseCode ? vehicles.filter(({ code }) => code === horseCode) : undefined);
  }

  private showPage(): void {
    const { resourceBar, tabbar, subViewContent, skills } = this.ui;
    const { index, view, costs } = PAGES[tabbar.currentIndex]!;
    // Each unlocks at a level.
    skills.node.active = index === HorseSubViewType.upLevel;
    resourceBar.setData({ data: costs(this.shownCode).map(([type, code]) => [type, code]) });
    subViewContent.open(view, this.shownCode);
  }

  protected stateOf(row: VehiclesLO): Status {
    return HorseModule.Ins.statusOf(row);
  }

  /** Marks the trainer's vehicle on the trainer's screen. */
  protected override isMarked({ code }: VehiclesLO): boolean {
    return this.isSummoner && HorseModule.Ins.getSummonerHorseCode() === code;
  }

  protected showChosen(row: VehiclesLO): void {
    const { stage, horseSummonerItem, horseName, heroIcon, stars, skills, tabbar, operateBtn, lastOneBtn, nextOneBtn } = this.ui;
    const { code, name, color } = row;
    const horse = HorseModule.Ins.getHorseByCode(code);
    const hero = this.isSummoner ? undefined : HeroModule.Ins.getHero(horse?.heroUuid ?? "");
    horseName.string = name;
    heroIcon.node.active = !!hero;
    heroIcon.data = hero ? HeroDataLoader.of(hero) : null;
    stars.data = { starLevel: horse?.starLv ?? 0, isBig: true };
    skills.dataProvider = horseSkills(code, horse?.starLv ?? 0, HorseModule.Ins.getReallyLevel, !!horse);
    PAGES.forEach(({ canUpgrade }, i) => NoticeMgr.Ins.setNoticeImg(tabbar.node.children[i]!, canUpgrade(code), { x: 62, y: 22 }));
    operateBtn.node.active = this.isSummoner && !!horse;
    const { text, icon, background } = this.isMarked(row) ? WEAR_BUTTON.getOff : WEAR_BUTTON.getOn;
    operateBtn.string = i18n(text);
    operateBtn.setIcon(ResPathUtils.getCommonTexturePath(`btn/${icon}`));
    operateBtn.spriteBg!.source = background;
    lastOneBtn.node.active = !!this.neighbour(-1);
    nextOneBtn.node.active = !!this.neighbour(1);
    if (code === this.shownCode) return;
    this.shownCode = code;
    stage.color = color;
    horseSummonerItem.data = code;
    this.scrollToChosen(1);
    this.showPage();
  }

  private celebrate(): void {
    const { horse_Activate, act_spine, act_Suc_Label: { node: label } } = this.ui;
    horse_Activate.active = true;
    act_spine.restart("ui_zaiju_jhcg");
    stopTweens(label);
    label.opacity = 0;
    const hide = (): void => {
      horse_Activate.active = false;
    };
    tween(label).delay(0.5).to(0.5, { opacity: 255 }).to(1.5, { opacity: 0 }).call(hide).start();
  }

  protected operate(row: VehiclesLO): void {
    VehicleProxy.Ins.vehiclePutOnSummonerRequest({ code: this.isMarked(row) ? 0 : row.code });
  }
}
