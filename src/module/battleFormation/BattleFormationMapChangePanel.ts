import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { HeroLO } from "@/config/hero";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroDataLoader } from "../hero/HeroEntity";
import { HeroModule } from "../hero/HeroModule";
import { filterByProfession, showProfessionTabs } from "../hero/professionTabs";
import { BattleFormationModule } from "./BattleFormationModule";
import { lenders } from "./lenders";

interface LevelSharingData {
  teamId: number;
  /** A hero who lends its level. The player chooses who uses it. */
  leftUuid?: string;
  /** A hero on the team. The player chooses whose level it gets. */
  rightUuid?: string;
  choose(uuid: string): void;
  /** Called if the hero shall keep its own level. */
  chooseNobody?(): void;
}

interface HeroCell {
  heroInfo: Hero;
  showOnPosImg: boolean;
  onClick(uuid: string): void;
}

/** Links a hero on a numbered team with the hero whose level it uses. The player chooses one of the two. */
@RefClass
export class BattleFormationMapChangePanel extends bind(BasePanel, {
  lb_tips: GameLabel,
  tabBar: TabBarComponent,
  list: ScrollerListComponent,
  btn_nobody: CommonButtonComponent,
}) {
  static override demo(): LevelSharingData {
    return { teamId: 1, rightUuid: HeroModule.Ins.getHeroBySubType(1005)?.uuid, choose() {}, chooseNobody() {} };
  }

  override skinName = "hero/prefabs/battleFormationMapChangePanel";
  private data!: LevelSharingData;
  private _curFilter = TabBarComponent.NONE;

  override addEvents(): void {
    this.onPress(this.ui.btn_nobody, () => {
      this.data.chooseNobody?.();
      this.close();
    });
  }

  override updateView(data: LevelSharingData): void {
    this.data = data;
    const { tabBar, btn_nobody, lb_tips } = this.ui;
    lb_tips.string = data.rightUuid ? i18n("选择一名狗将，上阵后共享其等级") : i18n("选择一名狗将替换上阵，并共享等级");
    btn_nobody.node.active = !!data.chooseNobody;
    showProfessionTabs(tabBar, (filter) => this._updateFilterTab(filter));
    this._updateFilterTab(TabBarComponent.NONE);
  }

  _updateFilterTab(filter: number): void {
    this._curFilter = filter;
    this._updateHeroList();
  }

  private get _allHero(): Hero[] {
    const { teamId, rightUuid } = this.data;
    return rightUuid ? lenders(teamId, rightUuid) : [...HeroModule.Ins.heroList];
  }

  /** Excludes lenders who borrow a level themselves, and the hero who uses the lender's level already. */
  _updateHeroList(): void {
    const { teamId, leftUuid, rightUuid, choose } = this.data;
    const teams = BattleFormationModule.Ins;
    const offeredHeroes = this._allHero.filter(({ uuid, code }) => {
      if (rightUuid) return !teams.getMainHeroBySubType(teamId, HeroLO.get(code ?? 0)?.subType ?? 0);
      return !leftUuid || teams.getTeamHero(teamId, uuid)?.originalUuid !== leftUuid;
    });
    const onClick = (uuid: string): void => {
      choose(uuid);
      this.close();
    };
    const heroes = filterByProfession(offeredHeroes, this._curFilter, (uuid) => HeroModule.Ins.getHero(uuid));
    const cells = heroes.map((hero): HeroCell => {
      const heroInfo = (leftUuid && teams.getTrueTeamHeroInfo(teamId, hero.uuid ?? "")) || hero;
      return { heroInfo, showOnPosImg: !!heroInfo.originalUuid && !!heroInfo.pos, onClick };
    });
    this.ui.list.replaceAll(cells);
  }
}

@RefClass
export class BattleFormationMapChangePanelHeroItem extends bind(BaseComponent<HeroCell>, {
  baseItemNode: BaseItem,
  heroName: GameLabel,
  onPosImg: Node,
}) {
  override onEnable(): void {
    this.onPress(this, () => this.data.onClick(this.data.heroInfo.uuid ?? ""));
  }

  override setData(cell: HeroCell): void {
    super.setData(cell);
    const { baseItemNode, heroName, onPosImg } = this.ui;
    const loader = HeroDataLoader.of(cell.heroInfo);
    baseItemNode.isShowNumLabel = false;
    baseItemNode.loader = loader;
    heroName.string = loader.name;
    onPosImg.active = cell.showOnPosImg;
  }
}
