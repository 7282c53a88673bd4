import { GameButton } from "@/extension/game/GameButton";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { tabPages } from "@/component/ui/tabPages";
import { TimerManager } from "@/core/manager/TimerManager";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BaseView } from "@/core/view/BaseView";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { Widget } from "@/engine/components/Widget";
import { Node } from "@/engine/Node";
import { followSeason } from "@/component/ui/followSeason";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { pass } from "@/rules/activity/pass";
import { arenaSeason } from "@/rules/arena";
import { ActivityModule, ActivityModuleEventType } from "../activity/ActivityModule";
import { periodsOf } from "../entrance/PveEntranceConfig";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { ServerArenaSubView } from "../serverArena/ServerArenaSubView";
import { LocalSeasonArenaSubView } from "./LocalSeasonArenaSubView";

export enum SeasonArenaSubViewType {
  LocalArena,
  ServerArena,
}

const PAGES = [
  {
    text: "竞技场", fontFixedColor: "#ffffff", background: "season_arena/new_ui/ui/jjc_btn_jingji1", bg: "jjc_img_di2",
    notice: NoticeType.seasonArena, view: LocalSeasonArenaSubView,
  },
  {
    text: "跨服竞技场", fontFixedColor: "#ffb1df", background: "season_arena/new_ui/ui/jjc_btn_jingji2", bg: "jjc_img_di3",
    notice: NoticeType.ServerArena, view: ServerArenaSubView, feature: Feature.ServerArena,
  },
];
/** Pixels by which the tabs make room for the pass. */
const BESIDE_PASS = 58;
/** Colours of the tab that is shown and of the other one. */
const TAB_COLORS = { shown: 0xffffff, hidden: 0x999999 };

/** A tab for each arena. */
@RefClass
export class SeasonArenaMainView extends bind(BaseView, {
  bgImg_machine: GameSprite,
  tab_bar: TabBarComponent,
  subViewContent: ViewStackComponent,
  time: Node,
  countDown: TimerComponent,
  order_btn: GameButton,
  order_level: GameLabel,
}) {
  override skinName = "season_arena/prefabs/seasonArenaMainView";
  override isOpaque = true;

  override addEvents(): void {
    const { order_btn } = this.ui;
    this.onPress(order_btn, () => ActivityModule.Ins.openViewByCode(Act.ModuleWarOrder));
    this.listen(ActivityModule.Ins, ActivityModuleEventType.DATA_UPDATE, this._updateOrderBtnVisible);
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.makeActivityType(Act.ModuleWarOrder), order_btn.node));
  }

  override updateView({ type = SeasonArenaSubViewType.LocalArena }: { type?: SeasonArenaSubViewType } = {}): void {
    const { tab_bar, time, countDown, subViewContent, bgImg_machine } = this.ui;
    const getSeason = () => arenaSeason(TimerManager.Ins.getServerTime(), periodsOf(Feature.SeasonArena));
    tab_bar.node.active = !SDKMgr.Ins.isInReview;
    time.active = tab_bar.node.active && !!getSeason();
    tabPages(tab_bar, subViewContent, PAGES, type, ({ bg }) => {
      bgImg_machine.source = `season_arena/new_ui/${bg}`;
      // Their red dots stay bright.
      for (const [i, tab] of tab_bar.node.children.entries()) {
        tab.color = TAB_COLORS[PAGES[i]!.bg === bg ? "shown" : "hidden"];
      }
    });
    if (getSeason()) followSeason(countDown, () => getSeason()!);
    this._updateOrderBtnVisible();
  }

  _updateOrderBtnVisible(): void {
    const { order_btn, order_level, tab_bar, time } = this.ui;
    const hasPass = ActivityModule.Ins.isOpen(Act.ModuleWarOrder);
    order_btn.node.active = hasPass;
    for (const node of [tab_bar.node, time]) node.getComponent(Widget)!.horizontalCenter = hasPass ? BESIDE_PASS : 0;
    order_level.string = String(ActivityModule.Ins.dataOf(Act.ModuleWarOrder, pass).level);
  }
}
