import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { HeroLO } from "@/config/hero";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { ClassUtils, RefClass } from "@/extension/basecore/ClassUtils";
import { ranked } from "@/extension/basecore/ranked";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { UIEventType } from "@/extension/view/ViewEnums";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import type { ItemDataLoader } from "../bag/ItemEntity";
import { openScreen } from "../common/openScreen";
import { EHeroEventType } from "./EHeroEventType";
import { HeroModule } from "./HeroModule";
import { HeroUtils } from "./HeroUtils";
import type { HeroCell } from "./items/HeroBagViewItem";
import { showProfessionTabs } from "./professionTabs";
import { HeroGetView, introduce } from "./views/HeroGetView";

/** Seconds until a chip can be tapped again, if the hero doesn't arrive. */
const BLOCK_SECONDS = 3;

const isReady = ({ itemDataLoader: chip }: HeroCell): boolean => !!chip && chip.hasNum >= chip.compoundNum;

/** Sort order: heroes that can be called, then owned heroes, then missing ones. */
function rank(cell: HeroCell): number {
  if (cell.heroInfo) return 1;
  return isReady(cell) ? 0 : 2;
}

/** All owned heroes, and the chips of missing ones. */
@RefClass
export class HeroBagView extends bind(BaseView, { tabBar: TabBarComponent, list: ScrollerListComponent }) {
  override skinName = "hero/prefabs/heroBagView";
  override isOpaque = true;
  private heroes: Hero[] = [];
  private profession = TabBarComponent.NONE;
  private _callCompound = false;
  private timer = 0;

  override addEvents(): void {
    this.listen(HeroModule.Ins, EHeroEventType.HeroListUpdate, this._onHeroListUpdate);
    this.listen(BagModule.Ins, BagModuleEventType.CompoundBagItem, this._bagItemUseCallBack);
    this.listen(UIMgr.Ins, UIEventType.OpenAnimationDone, this._onViewOpen);
    this.undo(() => this.unblock());
  }

  override updateView(): void {
    this.profession = TabBarComponent.NONE;
    showProfessionTabs(this.ui.tabBar, (profession) => this._updateTab(profession));
    this._onHeroListUpdate();
  }

  _updateTab(profession: number): void {
    this.profession = profession;
    this._updateHeroList();
  }

  /** Sorts the main team's heroes first, then the strongest. */
  _onHeroListUpdate(): void {
    this.heroes = ranked(HeroModule.Ins.heroList, ({ pos, fightCap = 0 }) => [pos || Infinity, -fightCap]);
    this._updateHeroList();
  }

  private _updateHeroList(): void {
    const { heroes } = this;
    const isInTab = (profession: number | undefined): boolean => this.profession === TabBarComponent.NONE || profession === this.profession;
    const shownHeroes = heroes.filter((hero) => {
      const profession = HeroUtils.getProfession(hero);
      return profession && isInTab(profession);
    });
    const shownChips = HeroModule.Ins.missingHeroes
      .filter(({ heroCode }) => isInTab(HeroLO.get(heroCode ?? 0)?.profession))
      .sort((a, b) => b.color - a.color || a.code - b.code);
    const train = ({ heroInfo: hero }: HeroCell): void => openScreen("HeroQuickTrainView", { hero, heroList: heroes });
    const cells: HeroCell[] = [
      ...shownHeroes.map((heroInfo) => ({ heroInfo, heroList: [...heroes], showRed: true, onClick: train })),
      ...shownChips.map((itemDataLoader) => ({ itemDataLoader, onClick: () => this.compound(itemDataLoader) })),
    ];
    this.ui.list.replaceAll(cells.sort((a, b) => rank(a) - rank(b)));
  }

  private compound({ code, hasNum, compoundNum }: ItemDataLoader): void {
    if (this._callCompound) return;
    if (hasNum < compoundNum) return PopMgr.Ins.show(i18n("碎片不足，可进行招募或者参加活动获取相关碎片"));
    this._callCompound = true;
    this.timer = TimeMgr.Ins.callLater(BLOCK_SECONDS, () => this.unblock());
    BagProxy.Ins.CompoundRequest({ code, num: 1 }, [{ blockShowReward: true }]);
  }

  _bagItemUseCallBack(_event: number, [reply]: EventArgs): void {
    this._updateHeroList();
    const hero = reply?.clientReward?.heros?.get(0);
    if (hero) introduce(hero.code);
  }

  _onViewOpen(_event: number, [name]: [string]): void {
    if (name === ClassUtils.getClassName(HeroGetView)) this.unblock();
  }

  private unblock(): void {
    this._callCompound = false;
    TimeMgr.Ins.remove(this.timer);
  }
}
