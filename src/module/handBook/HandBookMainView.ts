import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { BaseView } from "@/core/view/BaseView";
import { Widget } from "@/engine/components/Widget";
import { ease } from "@/engine/ease";
import type { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { EHeroEventType } from "../hero/EHeroEventType";
import { HeroModule } from "../hero/HeroModule";
import { offerProfessions } from "../hero/professionTabs";
import { HeroArtifactEventType, HeroArtifactModule } from "../heroArtifact/HeroArtifactModule";
import { HeroDermaModule, HeroDermaModuleEventType } from "../hero_derma/HeroDermaModule";
import { NoticeType } from "../notice/NoticeType";
import { heroEntries, skinEntries, toyEntries } from "./entries";
import type { HandBookCell } from "./HandBookItemComp";
import type { HandBookEntry } from "./HandBookItemState";
import { HandBookUpPartComponent } from "./HandBookUpPartComponent";

export enum HandBook_Type {
  Hero = 0,
  Toy = 1,
  Skin = 2,
}

interface Selector {
  text: string;
  icon: string;
  notice: number;
  entries(profession?: number): HandBookEntry[];
}

const SELECTORS: Readonly<Record<HandBook_Type, Selector>> = {
  [HandBook_Type.Hero]: { text: "宠 物", icon: "tj_icon_chongwu", notice: NoticeType.handBookHero, entries: heroEntries },
  [HandBook_Type.Toy]: { text: "玩 具", icon: "tj_icon_wanju", notice: NoticeType.handBookArtifact, entries: () => toyEntries() },
  [HandBook_Type.Skin]: { text: "皮 肤", icon: "skin", notice: NoticeType.handBookSkin, entries: () => skinEntries() },
};

/** Where the list begins, below the tabs and below the professions. */
const LIST_TOP = { [HandBook_Type.Hero]: 458, [HandBook_Type.Toy]: 376, [HandBook_Type.Skin]: 376 };

/** Everything that can be collected, and what it's worth. */
@RefClass
export class HandBookMainView extends bind(BaseView, {
  upPart: HandBookUpPartComponent,
  tabBar: TabBarComponent,
  filterBar: TabBarComponent,
  list: ScrollerListComponent,
  flyingPoints: GameLabel,
}) {
  override skinName = "handBook/prefabs/handBookMainView";
  override isOpaque = true;
  private type = HandBook_Type.Hero;
  private profession = 0;

  override addEvents(): void {
    this.listen(HeroModule.Ins, EHeroEventType.HeroListUpdate, this.updateCurViewByHandBookType);
    this.listen(HeroModule.Ins, EHeroEventType.UpdateHeroHistory, this.updateCurViewByHandBookType);
    this.listen(HeroModule.Ins, EHeroEventType.HeroStarHandBookPoint, this.updateCurViewByHandBookType);
    this.listen(HeroArtifactModule.Ins, HeroArtifactEventType.ArtifactHistoryListUpdate, this.updateCurViewByHandBookType);
    this.listen(HeroDermaModule.Ins, HeroDermaModuleEventType.DermaInfoUpdate, this.updateCurViewByHandBookType);
  }

  override updateView(): void {
    const { tabBar, filterBar, flyingPoints } = this.ui;
    flyingPoints.node.active = false;
    this.profession = 0;
    offerProfessions(filterBar, (profession) => {
      this.profession = profession === TabBarComponent.NONE ? 0 : profession;
      this.updateCurViewByHandBookType();
    });
    tabBar.onItemSelectCallback = (type) => this.choose(type);
    tabBar.data = Object.entries(SELECTORS).map(([type, { text, icon, notice }]) => ({
      index: Number(type), text, notice, icon: `handBook/new_ui/score/${icon}`,
    }));
    tabBar.setIndex(HandBook_Type.Hero);
  }

  private choose(type: HandBook_Type): void {
    this.type = type;
    const { filterBar, list } = this.ui;
    filterBar.node.active = type === HandBook_Type.Hero;
    list.getComponent(Widget)!.top = LIST_TOP[type];
    this.updateCurViewByHandBookType();
    list.scrollToIndex(0);
  }

  private updateCurViewByHandBookType(): void {
    const entries = SELECTORS[this.type].entries(this.profession);
    const onClaimed = (points: number, from: Node): void => this.fly(points, from);
    this.ui.list.replaceAll(entries.map((entry): HandBookCell => ({ ...entry, onClaimed })));
    this.ui.upPart.draw(entries.filter(({ get }) => get).length, entries.length);
  }

  /** Claimed points drift to the bar that they fill. */
  private fly(points: number, from: Node): void {
    const { flyingPoints, upPart } = this.ui;
    const { node } = flyingPoints;
    if (!points || !node.parent) return;
    flyingPoints.string = `+${points}`;
    stopTweens(node);
    const goal = node.parent.toLocal(upPart.ui.progressComp.node.toWorld());
    Object.assign(node, { active: true, opacity: 255, ...node.parent.toLocal(from.toWorld()) });
    tween(node).to(0.7, goal, { ease: ease.outCubic }).to(0.2, { opacity: 0 }).start();
  }
}
