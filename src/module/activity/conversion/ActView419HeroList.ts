import { BaseItem } from "@/component/ui/item/BaseItem";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { HeroLO } from "@/config/hero";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { CONVERTED_COLOR } from "@/rules/activity/conversion";
import { HeroDataLoader } from "../../hero/HeroEntity";
import { HeroModule } from "../../hero/HeroModule";
import { HeroUtils } from "../../hero/HeroUtils";
import { filterByProfession, showProfessionTabs } from "../../hero/professionTabs";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";

/** The player's heroes who can be converted, whatever their profession. */
export const convertible = (): Hero[] =>
  [...HeroModule.Ins.heroList].filter(({ code }) => {
    const { color = 0, isVoidHero } = HeroLO.get(code ?? 0) ?? {};
    return color >= CONVERTED_COLOR && !isVoidHero;
  });

export interface Choice {
  hero: Hero;
  isChosen?: boolean;
  choose(): void;
}

/** A hero to choose. */
@RefClass
export class ActView419HeroListItem extends bind(BaseComponent<Choice>, {
  selectImg: Node, baseItemNode: BaseItem, heroName: GameLabel, onPosImg: Node,
}) {
  override onEnable(): void {
    this.onPress(this, () => this.data.choose());
  }

  override setData(choice: Choice): void {
    super.setData(choice);
    const { hero, isChosen = false } = choice;
    const { selectImg, baseItemNode, heroName, onPosImg } = this.ui;
    onPosImg.active = false;
    selectImg.active = isChosen;
    baseItemNode.loader = HeroDataLoader.of(hero);
    UIUtils.setBlack(baseItemNode.node, isChosen, 0.6);
    heroName.string = HeroModule.Ins.getAvatorFromCode(hero.code)?.name ?? "";
    heroName.node.color = parseColor(HeroUtils.getHeroNameColor(hero));
  }
}

interface HeroListData {
  /** 1 for the left side, 2 for the right one. */
  index: number;
  /** Uuids of heroes already chosen. */
  uuidList: readonly string[];
}

/** Lets the player choose a hero for one side of the conversion. */
@RefClass
export class ActView419HeroList extends bind(BasePanel, { tabBar: TabBarComponent, list: ScrollerListComponent }) {
  static override readonly demo: HeroListData = { index: 1, uuidList: [] };

  override skinName = "activity/prefabs/views/ActView419HeroList";

  override updateView({ index, uuidList }: HeroListData): void {
    const heroes = convertible().filter(({ uuid = "" }) => !uuidList.includes(uuid));
    const show = (profession: number): void => {
      this.ui.list.replaceAll(filterByProfession(heroes, profession).map((hero): Choice => ({
        hero,
        choose: () => {
          ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.UPDATA_ACT419_CONFIRM_HERO, { index, hero });
          this.close();
        },
      })));
    };
    showProfessionTabs(this.ui.tabBar, show);
    show(TabBarComponent.NONE);
  }
}
