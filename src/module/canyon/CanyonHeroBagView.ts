import { BaseItem } from "@/component/ui/item/BaseItem";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { BaseView } from "@/core/view/BaseView";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { showCopy } from "../hero/formationSelecter/CopiesSelecter";
import { sortHeroes } from "../hero/formationSelecter/IFormationSelecter";
import { HeroDataLoader } from "../hero/HeroEntity";
import { filterByProfession, showProfessionTabs } from "../hero/professionTabs";
import { CanyonEventType, CanyonModule } from "./CanyonModule";
import { demoRun } from "./demoRun";

interface Cell {
  heroInfo: Hero;
  onClick(hero: Hero): void;
}

/** The heroes of the run, as they were when it began. */
@RefClass
export class CanyonHeroBagView extends bind(BaseView, { tabBar: TabBarComponent, list: ScrollerListComponent }) {
  static override readonly demo = demoRun;
  override skinName = "canyon/prefabs/view/canyon_hero_bag_view";
  override isOpaque = true;
  private profession = TabBarComponent.NONE;

  override addEvents(): void {
    this.listen(CanyonModule.Ins, CanyonEventType.HeroListUpdate, this.draw);
  }

  override updateView(): void {
    this.profession = TabBarComponent.NONE;
    showProfessionTabs(this.ui.tabBar, (profession) => {
      this.profession = profession;
      this.draw();
    });
    this.draw();
  }

  private draw(): void {
    const canyon = CanyonModule.Ins;
    const heroes = sortHeroes([...canyon.heroList].flatMap(({ hero }) => hero ?? []), { starFirst: true });
    const onClick = ({ uuid = "" }: Hero): void => showCopy(canyon.getHeroByUuid(uuid) ?? {});
    this.ui.list.replaceAll(filterByProfession(heroes, this.profession).map((heroInfo): Cell => ({ heroInfo, onClick })));
  }
}

@RefClass
export class CanyonHeroBagViewItem extends bind(BaseComponent<Cell>, { baseItemNode: BaseItem, heroName: GameLabel, onPosImg: Node }) {
  override onEnable(): void {
    this.onPress(this, () => this.data.onClick(this.data.heroInfo));
  }

  override setData(cell: Cell): void {
    super.setData(cell);
    const { baseItemNode, heroName, onPosImg } = this.ui;
    const { uuid = "", pos } = cell.heroInfo;
    const loader = HeroDataLoader.of(cell.heroInfo);
    baseItemNode.isShowNumLabel = false;
    baseItemNode.loader = loader;
    heroName.string = loader.name;
    onPosImg.active = !!pos;
    UIUtils.setGrey(this.node, CanyonModule.Ins.hasFallen(uuid));
  }
}
