import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { DailyFortressChapterLO, DailyFortressStageLO } from "@/config/pve";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { ShopType_Shop_Enum as Shop } from "@/proxy/proto/ShopProto";
import { pass } from "@/rules/activity/pass";
import { isOpenOn, stagesOf } from "@/rules/fortress";
import { ActivityModule, ActivityModuleEventType } from "../activity/ActivityModule";
import { afterBattle } from "../battle/afterBattle";
import { weekday } from "../entrance/PveEntranceConfig";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { ShopMgr } from "../shop/ShopMgr";
import { DailyFortressEventType as Event, DailyFortressModule } from "./DailyFortressModule";
import type { DailyFortressStageCompVo } from "./DailyFortressStageComp";
import type { DailyFortressTabCompVo } from "./DailyFortressTabComp";

/** Code of the pass that belongs to the ruins. */
const PASS = 2033;

/** The ruins: chapters that are open on certain weekdays, and the stages of the chosen one. */
@RefClass
export class DailyFortressMainView extends bind(BaseView, {
  back_btn: GameButton,
  btn_add: GameButton,
  go_shop_btn: GameButton,
  times_lb: GameLabel,
  tab_list: ScrollerListComponent,
  stage_list: ScrollerListComponent,
  order: Node,
  _btn_order: GameButton,
  _lb_order_level: GameLabel,
}) {
  override skinName = "daily_fortress/prefabs/dailyFortressMainView";
  override isOpaque = true;
  private chapters: DailyFortressChapterLO[] = [];
  private chosenIndex = 0;

  override addEvents(): void {
    const { back_btn, btn_add, go_shop_btn, tab_list, _btn_order } = this.ui;
    this.onPress(back_btn, () => this.close());
    this.onPress(btn_add, () => DailyFortressModule.Ins.openBuyTimeView());
    this.onPress(go_shop_btn, () => ShopMgr.Ins.openByType({ shopType: Shop.ShopTypeRefresh }));
    this.onPress(_btn_order, () => ActivityModule.Ins.openViewByCode(PASS));
    this.onPick(tab_list, (_tab, index) => this.choose(index));
    this.listen(DailyFortressModule.Ins, Event.NewDayInfoUpdate, () => this.initRunData());
    this.listen(DailyFortressModule.Ins, Event.CTimesUpdate, afterBattle(this, this._updateBattleTime));
    this.listen(DailyFortressModule.Ins, Event.StageLUpdate, afterBattle(this, this.drawStages));
    this.listen(ActivityModule.Ins, ActivityModuleEventType.DATA_UPDATE, this.onDataUpdate);
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.makeActivityType(PASS), _btn_order.node));
  }

  override initRunData(): void {
    this.chapters = DailyFortressChapterLO.rows.sort((a, b) => a.id - b.id);
    this.choose(Math.max(this.chapters.findIndex((chapter) => isOpenOn(weekday(), chapter)), 0));
    this._updateBattleTime();
    this.onDataUpdate(0, [PASS]);
  }

  private choose(index: number): void {
    this.chosenIndex = index;
    this.ui.tab_list.replaceAll(this.chapters.map((chapter, i): DailyFortressTabCompVo => ({ chapter, isChosen: i === index })));
    this.drawStages();
    this.ui.stage_list.scrollToIndex(0);
  }

  private drawStages(): void {
    const chapterCfg = this.chapters[this.chosenIndex];
    if (!chapterCfg) return;
    const stages = stagesOf(chapterCfg);
    const hasPassed = (code: number): boolean => DailyFortressModule.Ins.hasPassed(code);
    const nextIndex = stages.findIndex((code) => !hasPassed(code));
    this.ui.stage_list.replaceAll(stages.map((code, index): DailyFortressStageCompVo => ({
      index,
      stageCfg: DailyFortressStageLO.get(code)!,
      chapterCfg,
      isPass: hasPassed(code),
      unlock: nextIndex < 0 || index <= nextIndex,
      recommend: index === nextIndex,
    })));
  }

  private _updateBattleTime(): void {
    this.ui.times_lb.string = i18n`可挑战次数:${DailyFortressModule.Ins.cTimes}`;
  }

  private onDataUpdate(_event: number, [code]: number[]): void {
    if (code !== PASS) return;
    const { order, _lb_order_level } = this.ui;
    order.active = ActivityModule.Ins.isOpen(PASS);
    _lb_order_level.string = String(ActivityModule.Ins.dataOf(PASS, pass).level);
  }
}
