import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { BasePanel } from "@/core/view/BasePanel";
import type { BaseView } from "@/core/view/BaseView";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { ClassUtils, RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { openScreen } from "../common/openScreen";
import { HeroDataLoader } from "../hero/HeroEntity";
import { HERO_HEAD, showHeroHead } from "../hero/heroHead";
import { HeroModule } from "../hero/HeroModule";
import { HeroPages } from "../hero/HeroPages";
import { HeroQuickTrainView } from "../hero/HeroQuickTrainView";
import { BattleFormationMapChangePanel } from "./BattleFormationMapChangePanel";
import { BattleFormationModule } from "./BattleFormationModule";
import { BattleFormationModuleEventType } from "./BattleFormationTypes";
import { changeTeamHero, replaceTeamHero, type TeamHero } from "./teamGear";

const PAGES = [
  { name: "HeroUpLevelSubView", text: "培养" },
  { name: "HeroEquipSubView", text: "装备" },
  { name: "HeroRuneSubView", text: "符文" },
];

/** A hero on a numbered team: its equipment there, and the hero whose level it has. */
@RefClass
export class BattleFormationTeamHeroTrainView extends bind(BasePanel, {
  ...HERO_HEAD,
  lender: GameButton,
  lenderItem: BaseItem,
  btn_change: CommonButtonComponent,
  btn_train: CommonButtonComponent,
  pages: HeroPages,
  tabBar: TabBarComponent,
  stack: ViewStackComponent,
}) {
  static override demo(): TeamHero {
    return { teamId: 1, heroUuid: Object.keys(BattleFormationModule.Ins.getUuid2BattlePosMap(1))[0]! };
  }

  override skinName = "hero/prefabs/battleFormationTeamHeroTrainView";
  private data!: TeamHero;
  private shownHero: Hero | undefined;

  override addEvents(): void {
    const { lender, btn_change, btn_train } = this.ui;
    this.listen(BattleFormationModule.Ins, BattleFormationModuleEventType.BattleFormationInfoUpdate, this.draw);
    this.onPress(lender, this.chooseLender);
    this.onPress(btn_change, this.chooseReplacement);
    this.onPress(btn_train, () => openScreen(HeroQuickTrainView, { hero: HeroModule.Ins.getHero(this.lenderUuid) }));
  }

  override updateView(data: TeamHero): void {
    this.data = data;
    const { tabBar } = this.ui;
    tabBar.onItemSelectCallback = () => this.openPage();
    tabBar.data = PAGES.map(({ text }, index) => ({ index, text }));
    tabBar.setIndex(0, false);
    this.draw();
  }

  private get hero(): Hero | undefined {
    return BattleFormationModule.Ins.getTeamHero(this.data.teamId, this.data.heroUuid);
  }

  /** Whose level the hero has. That may be its own. */
  private get lenderUuid(): string | undefined {
    return BattleFormationModule.Ins.entryOf(this.data.teamId, this.data.heroUuid)?.originalHeroUuid;
  }

  private draw(): void {
    const { hero, data: { teamId, heroUuid } } = this;
    if (!BattleFormationModule.Ins.entryOf(teamId, heroUuid)) return this.close();
    // The record of a newly chosen hero comes with the reply.
    if (!hero) return;
    showHeroHead(this.ui, hero, this.shownHero);
    this.shownHero = hero;
    this.ui.lenderItem.loader = HeroDataLoader.of(HeroModule.Ins.getHero(hero.originalUuid) ?? hero);
    this.openPage();
  }

  private openPage(): void {
    const { tabBar, pages, stack } = this.ui;
    const { teamId, heroUuid: myHeroUuid } = this.data;
    const { name } = PAGES[tabBar.currentIndex]!;
    pages.hidesHero = name === "HeroRuneSubView";
    stack.open(ClassUtils.getClass(name) as new () => BaseView, { teamId, myHeroUuid });
  }

  private chooseLender(): void {
    const { teamId, heroUuid } = this.data;
    const choose = (originalHeroUuid: string): void => changeTeamHero(this.data, { originalHeroUuid });
    const borrowsLevel = this.lenderUuid !== heroUuid;
    const chooseNobody = borrowsLevel ? () => choose(heroUuid) : undefined;
    openScreen(BattleFormationMapChangePanel, { teamId, rightUuid: heroUuid, choose, chooseNobody });
  }

  private chooseReplacement(): void {
    const { data, data: { teamId } } = this;
    const choose = (heroUuid: string): void => {
      this.data = { teamId, heroUuid };
      replaceTeamHero(data, heroUuid);
    };
    openScreen(BattleFormationMapChangePanel, { teamId, leftUuid: this.lenderUuid, choose });
  }
}
