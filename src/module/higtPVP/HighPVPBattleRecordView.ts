import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import { PlayerModule } from "../player/PlayerModule";
import { PLAYED_AFTER_SECONDS } from "./battleRows";
import { EliminationArenaEventType as Event } from "./comp/EliminationArenaEventType";
import { type Battles, EliminationArenaModule } from "./EliminationArenaModule";

/** Any knockout stage brings the matches of all of them. */
const TABS = [{ text: "小组赛", stage: Stage.GroupStage }, { text: "淘汰赛", stage: Stage.Elimination32 }] as const;

/** The matches that a player has fought, the latest first. */
@RefClass
export class HighPVPBattleRecordView extends bind(BasePanel, { tabbar: TabBarComponent, list: ScrollerListComponent }) {
  static override readonly demo = (): object => ({ playerId: PlayerModule.Ins.playerId });
  override skinName = "highPVP/prefab/highPVPBattleRecordView";
  private playerId = 0;
  /** Index of the open tab; -1 for none. */
  private currentTab = -1;

  override addEvents(): void {
    this.ui.tabbar.onItemSelectCallback = (index) => this.selectStage(index);
    this.listen(EliminationArenaModule.Ins, Event.GetBattleList, (_event, [battles, { playerId, stage }]) => {
      if (playerId === this.playerId && stage === TABS[this.currentTab]?.stage) this.show(battles);
    });
  }

  override updateView(player?: { playerId: number }): void {
    if (!player) return;
    this.playerId = player.playerId;
    this.currentTab = -1;
    this.ui.tabbar.data = TABS.map(({ text }, index) => ({ index, text: i18n(text) }));
    this.ui.tabbar.setIndex(0);
  }

  private selectStage(index: number): void {
    if (index === this.currentTab) return;
    this.currentTab = index;
    this.ui.list.scrollerView.scrollToTop();
    this.show(EliminationArenaModule.Ins.getPlayerBattleList(this.playerId, TABS[index]!.stage));
  }

  private show(battles: Battles | undefined): void {
    const now = TimerManager.Ins.getServerTime();
    const rows = battles ? EliminationArenaModule.Ins.dealBattleInfo(battles.battleInfo, this.playerId) : [];
    const playedRows = rows.filter(({ battleDt }) => battleDt + PLAYED_AFTER_SECONDS < now);
    this.ui.list.replaceAll(playedRows.sort((a, b) => b.battleDt - a.battleDt));
  }
}
