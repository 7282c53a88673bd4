import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import { DAY } from "@/rules/serverZone";
import { openScreen } from "../common/openScreen";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { EliminationArenaEventType as Event } from "./comp/EliminationArenaEventType";
import { EliminationArenaModule } from "./EliminationArenaModule";
import { HighPVPBattleAllView } from "./HighPVPBattleAllView";
import { HighPVPBattleListView } from "./HighPVPBattleListView";
import { HighPVPBattleRecordView } from "./HighPVPBattleRecordView";
import { HighPVPChampionView } from "./HighPVPChampionView";
import { HighPVPCurBattleScheduleView } from "./HighPVPCurBattleScheduleView";
import { HighPVPFormationView } from "./HighPVPFormationView";
import { HighPVPGuessView } from "./HighPVPGuessView";
import { HighPVPHisGuessView } from "./HighPVPHisGuessView";
import { HighPVPRedBagView } from "./HighPVPRedBagView";
import { HighPVPRewardView } from "./HighPVPRewardView";
import { HighPVPTeamScoreRankView } from "./HighPVPTeamScoreRankView";

enum Tab {
  Battles = 0,
  Groups = 1,
  Rewards = 2,
  Bets = 3,
  Schedule = 4,
  Bracket = 5,
  Ranks = 6,
}

const TEXTS = ["我的对战", "小组积分", "奖励预览", "竞猜对阵", "当前赛程", "赛程总览", "排行榜单"];
const PAGES = [HighPVPBattleListView, HighPVPTeamScoreRankView, HighPVPRewardView, HighPVPGuessView, HighPVPCurBattleScheduleView] as const;

/** Main screen of the season. */
@RefClass
export class HighPVPMainView extends bind(BaseView, {
  btn_close: GameButton, tabbar: TabBarComponent, gp_content: ViewStackComponent, SeasonLb: GameLabel,
  hisGuessBtn: GameButton, hisBattleBtn: GameButton, formationBtn: GameButton, packetBtn: GameButton,
}) {
  override skinName = "highPVP/prefab/highPVPMainView";
  override isOpaque = true;
  private _curIndex = -1;

  private get arena(): EliminationArenaModule {
    return EliminationArenaModule.Ins;
  }

  override addEvents(): void {
    const { btn_close, tabbar, hisGuessBtn, hisBattleBtn, formationBtn, packetBtn } = this.ui;
    tabbar.onItemSelectCallback = (index) => this._onTabbarTap(index);
    this.onPress(btn_close, this.leave);
    this.onPress(hisGuessBtn, () => openScreen(HighPVPHisGuessView));
    this.onPress(hisBattleBtn, () => openScreen(HighPVPBattleRecordView, { playerId: PlayerModule.Ins.playerId }));
    this.onPress(formationBtn, () => (this.arena.isLocked ? PopMgr.Ins.show(i18n("已锁阵")) : openScreen(HighPVPFormationView)));
    this.onPress(packetBtn, () => openScreen(HighPVPRedBagView));
    this.listen(this.arena, Event.jumpToSchduleView, (_event, [stage]) => this._jumpToView(stage));
    this.listen(this.arena, Event.DataUpdate, this._checkPVPIsOpen);
    this.listen(this.arena, Event.redBagInfoUpdate, this.showPackets);
    this.every(1, () => this.showPackets());
  }

  override updateView(): void {
    this.showTabs();
    // The login's red packets may be outdated: the schedule settles missed matches first.
    this.arena.getPVPScheduleInfo();
    this.arena._requestRedBagData();
  }

  /** Keeps the selected tab if it still exists. */
  private showTabs(before?: Tab): void {
    const { arena, ui: { tabbar, SeasonLb } } = this;
    SeasonLb.string = arena.getPVPSeason();
    const hasBets = TimerManager.Ins.getServerTime() - (arena.getPVPOpenTime() ?? Infinity) >= DAY;
    const own = arena.getSelfStage() ? [Tab.Battles] : [];
    const isGroup = arena.getPVPCurStage() === Stage.GroupStage;
    const knockout = [...(hasBets ? [Tab.Bets] : []), Tab.Schedule, Tab.Bracket, Tab.Ranks, Tab.Rewards];
    const tabs = [...own, ...(isGroup ? [Tab.Groups, Tab.Rewards] : knockout)];
    const dots: Partial<Record<Tab, number>> = { [Tab.Bets]: NoticeType.PVPGuessRed };
    tabbar.data = tabs.map((index) => ({ index, text: i18n(TEXTS[index]!), notice: dots[index] }));
    this._curIndex = -1;
    tabbar.setIndex(before !== undefined && tabs.includes(before) ? before : tabs[0]!);
  }

  private _onTabbarTap(index: Tab, stage?: Stage): void {
    if (index === this._curIndex) return;
    this._curIndex = index;
    const { arena, ui: { gp_content, hisGuessBtn, hisBattleBtn, formationBtn } } = this;
    const current = arena.getPVPCurStage();
    const bracket = (stage ?? current ?? 0) <= Stage.Elimination32 ? HighPVPBattleAllView : HighPVPChampionView;
    gp_content.open<BaseView>(index === Tab.Bracket ? bracket : index === Tab.Ranks ? HighPVPTeamScoreRankView : PAGES[index]!);
    const isOwn = index === Tab.Battles && !!arena.getSelfStage() && !!current;
    formationBtn.node.active = hisBattleBtn.node.active = isOwn;
    hisGuessBtn.node.active = isOwn && current !== Stage.GroupStage;
    this.showPackets();
  }

  private _jumpToView(stage?: Stage): void {
    this.ui.tabbar.setIndex(Tab.Bracket, false);
    this._onTabbarTap(Tab.Bracket, stage);
  }

  /** A new stage changes the tabs; the season's end closes the screen. */
  private _checkPVPIsOpen(): void {
    if (!this.arena.checkPVPIsOpen()) return this.leave();
    this.arena.showTopTreeView();
    // After the final, only the server's record has a stage.
    this.arena._requestRedBagData();
    this.showTabs(this._curIndex);
  }

  /** The packets would cover a ranking's points, and the last group's tab. */
  private showPackets(): void {
    const { packetBtn, gp_content } = this.ui;
    const hasRoom = this._curIndex !== Tab.Ranks && !gp_content.isOpen(HighPVPBattleAllView);
    packetBtn.node.active = hasRoom && this.arena.isHavePVPRedBag() !== undefined;
  }

  private leave(): void {
    openScreen("HighPVPEntranceView", undefined, UILayerType.FullScreen);
    this.close();
  }
}
