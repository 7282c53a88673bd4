import { BaseItem } from "@/component/ui/item/BaseItem";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { NihilityLO } from "@/config/activity";
import { ShopWorkLO } from "@/config/shop";
import { UIMgr } from "@/core/manager/UIMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { BaseView } from "@/core/view/BaseView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { Node } from "@/engine/Node";
import { Phase, Stage } from "@/engine/Stage";
import { type AnyClass, RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { ShopType_Shop_Enum as Type } from "@/proxy/proto/ShopProto";
import { openScreen, stillHere } from "../common/openScreen";
import { ShopModule } from "../shop/ShopModule";
import { ShopView38 } from "../shop/ShopView38";
import { MinGameFlyMoonView } from "./MinGameFlyMoonView";
import { MinGameModule, MinGameModuleEventType } from "./MinGameModule";

export enum MinGameStatusType {
  Locked,
  Open,
  Passed,
}

interface PartyLevel {
  row: NihilityLO;
  status: MinGameStatusType;
}

/** A level of the party. */
@RefClass
export class MinGameItem extends bind(ListItemRenderComponent<PartyLevel>, {
  icon: GameSprite, lb_name: GameLabel, lb_place: GameLabel, rewards: ListView, btn_go: CommonButtonComponent, lock: Node, done: Node,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.btn_go, this.dance);
  }

  override setData(level: PartyLevel): void {
    super.setData(level);
    this.dataChanged();
  }

  private dataChanged(): void {
    const { row, status } = this.data;
    const { icon, lb_name, lb_place, rewards, btn_go, lock, done } = this.ui;
    icon.source = `min_game/ui/glow_${1 + (row.id % 2)}`;
    lb_name.string = row.name;
    lb_place.string = i18n`第${row.id}场`;
    rewards.dataProvider = GeneralConfig.convertRewardList(row.passReward.triples);
    btn_go.node.active = status === MinGameStatusType.Open;
    lock.active = status === MinGameStatusType.Locked;
    done.active = status === MinGameStatusType.Passed;
  }

  private dance(): void {
    const { id } = this.data.row;
    if (!MinGameModule.Ins.resendIfWaiting(id)) openScreen(MinGameFlyMoonView, id);
  }
}

const SCROLL_SECONDS = 0.3;

function statusOf(levelId: number): MinGameStatusType {
  const nextLevelId = MinGameModule.Ins.level;
  if (levelId < nextLevelId) return MinGameStatusType.Passed;
  return levelId === nextLevelId ? MinGameStatusType.Open : MinGameStatusType.Locked;
}

/** The party's hub, as a full screen or a panel. */
function partyHub(Base: AnyClass<BaseView>) {
  abstract class Hub extends bind(Base, {
    tabBar: TabBarComponent, list: ScrollerListComponent, btn_store: CommonButtonComponent, prize: BaseItem,
  }) {
    override addEvents(): void {
      super.addEvents();
      this.onPress(this.ui.btn_store, this._openStore);
      this.ui.tabBar.onItemSelectCallback = () => this.draw();
      this.listen(MinGameModule.Ins, MinGameModuleEventType.DataUpdate, () => {
        this.selectNextLevel();
        this.ui.list.scrollToIndex(this.lastPassedIndex, SCROLL_SECONDS);
      });
    }

    override updateView(): void {
      this.selectNextLevel();
    }

    /** Selects the tab with the next level. */
    private selectNextLevel(): void {
      const { tabBar } = this.ui;
      const { rows } = NihilityLO;
      const next = NihilityLO.get(MinGameModule.Ins.level) ?? rows.at(MinGameModule.Ins.isOver ? -1 : 0);
      tabBar.currentIndex = next?.chapterID ?? TabBarComponent.NONE;
      const chapterNames = new Map(rows.map(({ chapterID, towerName }) => [chapterID, towerName]));
      tabBar.data = [...chapterNames].map(([index, text]) => ({ index, text }));
      this.draw();
    }

    private get shownRows(): NihilityLO[] {
      return NihilityLO.rows.filter(({ chapterID }) => chapterID === this.ui.tabBar.currentIndex);
    }

    /** Index of the last passed level, which is shown above the next one. */
    private get lastPassedIndex(): number {
      return Math.max(0, this.shownRows.filter(({ id }) => id < MinGameModule.Ins.level).length - 1);
    }

    draw(): void {
      const levels = this.shownRows.map((row): PartyLevel => ({ row, status: statusOf(row.id) }));
      this.ui.list.replaceAll(levels, this.lastPassedIndex);
      this.ui.prize.loader = NihilityLO.rows.at(-1)?.passReward.entites.get(0) ?? null;
    }

    _openStore(): void {
      const shopType = Type.ShopTypeNihility;
      const isHere = stillHere();
      ShopModule.Ins.getShopInfo(shopType, () => {
        const work = ShopWorkLO.get(shopType);
        if (work && isHere()) openScreen(MidAutumnStoreView, { shopType });
      });
    }
  }
  return Hub;
}

@RefClass
export class MinGameFull extends partyHub(BaseView) {
  override skinName = "min_game/prefabs/minGameFull";
  override isOpaque = true;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;

  /** Ordinary screens lie below this one, so it hides while one that was opened from here is visible. */
  override addEvents(): void {
    super.addEvents();
    const isOtherVisibleView = (view: BaseView): boolean => view !== this && view.isInit && !view.root.culled;
    this.undo(Stage.Ins.on(Phase.LateUpdate, () => {
      this.root.active = !UIMgr.Ins.viewsOn(UILayerType.View).some(isOtherVisibleView);
    }));
  }
}

@RefClass
export class MinGameView extends partyHub(BasePanel) {
  override skinName = "min_game/prefabs/minGameView";

  override initRunData(data?: unknown): void {
    super.initRunData(data);
    MinGameModule.Ins.askData();
  }
}

/** Shop for the party's currency. */
@RefClass
export class MidAutumnStoreView extends ShopView38 {
  static override readonly demo = { shopType: Type.ShopTypeNihility };
}
