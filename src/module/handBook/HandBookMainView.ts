import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { BaseView } from "@/core/view/BaseView";
import { Widget } from "@/engine/components/Widget";
import { ease } from "@/engine/ease";
import type { Point } from "@/engine/geometry";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { HandBookEntry } from "../common/HandBookItemState";
import { EHeroEventType } from "../hero/EHeroEventType";
import { HeroModule } from "../hero/HeroModule";
import { showProfessionTabs } from "../hero/professionTabs";
import { HeroDermaModule, HeroDermaModuleEventType } from "../hero_derma/HeroDermaModule";
import { HeroArtifactEventType, HeroArtifactModule } from "../heroArtifact/HeroArtifactModule";
import { MagicalModule, MagicalModuleEventType } from "../magical/MagicalModule";
import { NoticeType } from "../notice/NoticeType";
import { SummonerModuleEventType as SummonerEvent } from "../summoner/SummonerModule";
import { SummonerSkinModule } from "../summoner/SummonerSkinModule";
import { heroEntries, skinEntries, toyEntries, trainerSkinEntries } from "./entries";
import type { HandBookCell } from "./HandBookItemComp";
import { HandBookUpPartComponent } from "./HandBookUpPartComponent";

export enum HandBook_Type {
  Hero = 0,
  Toy = 1,
  Skin = 2,
  Magic = 3,
}

const FILTER_BARS = ["professions", "wearers"] as const;

interface Selector {
  text: string;
  /** Only shown while selected. */
  icon: string;
  notice: number;
  /** A second row of tabs, if there is one, and the function that fills it. */
  filters?: { bar: (typeof FILTER_BARS)[number]; fill(bar: TabBarComponent, choose: (filter: number) => void): void };
  entries(filter: number): HandBookEntry[];
}

const { EEntityTypeDerma, EEntityTypeSummonerDerma } = Entity;

/** Shows tabs for the skins of heroes and of the trainer. */
function showWearerTabs(bar: TabBarComponent, choose: (type: number) => void): void {
  bar.canDisselect = false;
  bar.onItemSelectCallback = choose;
  const icon = (name: string): string => ResPathUtils.getCommonTexturePath(`tab/common_btn_${name}`);
  bar.data = [
    { index: EEntityTypeDerma, text: i18n("英雄皮肤"), icon: icon("yxpifu"), notice: NoticeType.handBookSkin_Hero },
    { index: EEntityTypeSummonerDerma, text: i18n("主角皮肤"), icon: icon("zjpifu"), notice: NoticeType.handBookSkin_Summoner },
  ];
  bar.setIndex(EEntityTypeDerma);
}

const SELECTORS: Readonly<Record<HandBook_Type, Selector>> = {
  [HandBook_Type.Hero]: {
    text: "宠 物", icon: "tj_icon_chongwu", notice: NoticeType.handBookHero, entries: heroEntries,
    filters: { bar: "professions", fill: showProfessionTabs },
  },
  [HandBook_Type.Toy]: { text: "玩 具", icon: "tj_icon_wanju", notice: NoticeType.handBookArtifact, entries: () => toyEntries() },
  [HandBook_Type.Skin]: {
    text: "皮 肤", icon: "skin", notice: NoticeType.handBookSkin, filters: { bar: "wearers", fill: showWearerTabs },
    entries: (type) => (type === EEntityTypeSummonerDerma ? trainerSkinEntries() : skinEntries()),
  },
  [HandBook_Type.Magic]: {
    text: "神 器", icon: "treasure", notice: NoticeType.handBookMagic, entries: () => MagicalModule.Ins.getMagicHandBookData(),
  },
};

/** A hero or toy has another code with each star. */
const keyOf = ({ type, code, subType }: HandBookEntry): number =>
  type === Entity.EEntityTypeHero || type === Entity.EEntityTypeHeroArtifact ? subType : code;

const LIST_TOP = { belowTabs: 376, belowFilter: 458 };

/** The handbook: everything that can be collected, and its rewards. */
@RefClass
export class HandBookMainView extends bind(BaseView, {
  upPart: HandBookUpPartComponent,
  tabBar: TabBarComponent,
  professions: TabBarComponent,
  wearers: TabBarComponent,
  list: ScrollerListComponent,
  flyingPoints: GameLabel,
}) {
  override skinName = "handBook/prefabs/handBookMainView";
  override isOpaque = true;
  private type = HandBook_Type.Hero;
  private filter = 0;
  /** Positions of the entries on the page. Entries that were claimed stay where they are. */
  private readonly places = new Map<number, number>();

  override addEvents(): void {
    const { HeroListUpdate, UpdateHeroHistory, HeroStarHandBookPoint } = EHeroEventType;
    const { SummonerSkinActive, SkinStarHandBookPoint } = SummonerEvent;
    this.listen(HeroModule.Ins, [HeroListUpdate, UpdateHeroHistory, HeroStarHandBookPoint], this.updateCurViewByHandBookType);
    this.listen(HeroArtifactModule.Ins, HeroArtifactEventType.ArtifactHistoryListUpdate, this.updateCurViewByHandBookType);
    this.listen(MagicalModule.Ins, MagicalModuleEventType.MagicStarHandBookPoint, this.updateCurViewByHandBookType);
    this.listen(HeroDermaModule.Ins, HeroDermaModuleEventType.DermaInfoUpdate, this.updateCurViewByHandBookType);
    this.listen(SummonerSkinModule.Ins, [SummonerSkinActive, SkinStarHandBookPoint], this.updateCurViewByHandBookType);
  }

  override updateView(): void {
    const { tabBar, flyingPoints } = this.ui;
    flyingPoints.node.active = false;
    tabBar.onItemSelectCallback = (type) => this.choose(type);
    tabBar.data = Object.entries(SELECTORS).map(([type, { text, icon, notice }]) => ({
      index: Number(type), text, notice, iconSelect: `handBook/new_ui/score/${icon}`,
    }));
    UIUtils.setGrey(tabBar.node.children[HandBook_Type.Magic]!, !UnlockMgr.Ins.checkPass(Feature.Magical).allow);
    tabBar.setIndex(HandBook_Type.Hero);
  }

  private choose(type: HandBook_Type): void {
    const isOpen = type !== HandBook_Type.Magic || UnlockMgr.Ins.checkPass(Feature.Magical, true).allow;
    if (!isOpen) return this.ui.tabBar.setIndex(this.type, false);
    this.type = type;
    const { ui } = this;
    const { filters } = SELECTORS[type];
    this.filter = 0;
    this.places.clear();
    for (const bar of FILTER_BARS) ui[bar].node.active = bar === filters?.bar;
    filters?.fill(ui[filters.bar], (filter) => {
      this.filter = filter === TabBarComponent.NONE ? 0 : filter;
      this.places.clear();
      this.updateCurViewByHandBookType();
    });
    ui.list.getComponent(Widget)!.top = filters ? LIST_TOP.belowFilter : LIST_TOP.belowTabs;
    this.updateCurViewByHandBookType();
    ui.list.scrollToIndex(0);
  }

  private updateCurViewByHandBookType(): void {
    const { places } = this;
    const placeOf = (entry: HandBookEntry): number => places.get(keyOf(entry)) ?? places.size;
    const entries = [...SELECTORS[this.type].entries(this.filter)].sort((a, b) => placeOf(a) - placeOf(b));
    entries.forEach((entry, i) => places.set(keyOf(entry), i));
    const onClaimed = (points: number, from: Point): void => this.fly(points, from);
    this.ui.list.replaceAll(entries.map((entry): HandBookCell => ({ ...entry, onClaimed })));
    // The total counts the heroes of all professions.
    const countedEntries = this.type === HandBook_Type.Hero ? heroEntries() : entries;
    this.ui.upPart.draw(countedEntries.filter(({ get }) => get).length, countedEntries.length);
  }

  /** Lets claimed points fly to the progress bar. */
  private fly(points: number, from: Point): void {
    const { flyingPoints, upPart } = this.ui;
    const { node } = flyingPoints;
    if (!points || !node.parent) return;
    flyingPoints.string = `+${points}`;
    stopTweens(node);
    const goal = node.parent.toLocal(upPart.ui.progressComp.node.toWorld());
    Object.assign(node, { active: true, opacity: 255, ...node.parent.toLocal(from) });
    tween(node).to(0.7, goal, { ease: ease.outCubic }).to(0.2, { opacity: 0 }).start();
  }
}
