import { BaseItem } from "@/component/ui/item/BaseItem";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { TransformHeroProxy } from "@/proxy/proxy/TransformHeroProxy";
import { HeroDataLoader } from "../hero/HeroEntity";
import { HeroModule } from "../hero/HeroModule";
import { filterByProfession, showProfessionTabs } from "../hero/professionTabs";
import { HeroTransformModule } from "./HeroTransformModule";
import { HeroTransformUtil } from "./HeroTransformUtil";

interface Cell {
  heroInfo: Hero;
  heroList: readonly Hero[];
  onClick(hero: Hero): void;
  isSelect: boolean;
}

/** Chooses the hero to transform, who needs all stars. An unfinished step can go on later. */
@RefClass
export class HeroTransformChoosePanel extends bind(BasePanel, { tabBar: TabBarComponent, list: ScrollerListComponent }) {
  override skinName = "heroTransform/prefabs/heroTransformChoosePanel";

  override updateView(): void {
    showProfessionTabs(this.ui.tabBar, (tab) => this.updateList(tab));
    this.updateList(TabBarComponent.NONE);
  }

  private updateList(tab: number): void {
    const currentUuid = HeroTransformModule.Ins.getTransformInfo()?.heroUuid;
    const heroList = [...HeroModule.Ins.heroList].filter((hero) => {
      return !HeroModule.Ins.isVoidHero(hero) && HeroTransformModule.Ins.checkCanTransform(hero.uuid ?? "");
    });
    const onClick = ({ uuid, code, transformLevel = 0 }: Hero): void => {
      if (!HeroTransformUtil.getHeroTransformNextCfg(code, transformLevel)) return PopMgr.Ins.show(i18n("英雄改造已完成"));
      if (uuid !== currentUuid) TransformHeroProxy.Ins.TransformHeroRequest({ uuid });
      this.close();
    };
    this.ui.list.replaceAll(filterByProfession(heroList, tab).map((heroInfo): Cell => {
      return { heroInfo, heroList, onClick, isSelect: heroInfo.uuid === currentUuid };
    }));
  }
}

@RefClass
export class HeroTransformChoosePanelItem extends bind(BaseComponent<Cell>, {
  baseItemNode: BaseItem,
  heroName: GameLabel,
  onPosImg: Node,
  selectImg: Node,
}) {
  override onEnable(): void {
    this.onPress(this, () => this.data.onClick(this.data.heroInfo));
  }

  override setData(cell: Cell): void {
    super.setData(cell);
    const { baseItemNode, heroName, onPosImg, selectImg } = this.ui;
    baseItemNode.isShowNumLabel = false;
    baseItemNode.loader = HeroDataLoader.of(cell.heroInfo);
    heroName.string = i18n`改造${cell.heroInfo.transformLevel ?? 0}级`;
    onPosImg.active = !!cell.heroInfo.pos;
    selectImg.active = cell.isSelect;
  }
}
