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
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import { DAY } from "@/rules/serverZone";
import { openScreen } from "../common/openScreen";
import { openMode } from "../entrance/PveEntranceConfig";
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

const TEXTS: Readonly<Record<Tab, string>> = {
  [Tab.Battles]: "我的对战",
  [Tab.Groups]: "小组积分",
  [Tab.Rewards]: "奖励预览",
  [Tab.Bets]: "竞猜对阵",
  [Tab.Schedule]: "当前赛程",
  [Tab.Bracket]: "赛程总览",
  [Tab.Ranks]: "排行榜单",
};
/** The tabs' pages, except the bracket's: that has two. */
const PAGES = {
  [Tab.Battles]: HighPVPBattleListView,
  [Tab.Groups]: HighPVPTeamScoreRankView,
  [Tab.Rewards]: HighPVPRewardView,
  [Tab.Bets]: HighPVPGuessView,
  [Tab.Schedule]: HighPVPCurBattleScheduleView,
  [Tab.Ranks]: HighPVPTeamScoreRankView,
};

/** Main screen of the season. */
@RefClass
export class HighPVPMainView extends bind(BaseView, {
  btn_close: GameButton, tabbar: TabBarComponent, gp_content: ViewStackComponent, SeasonLb: GameLabel,
  hisGuessBtn: GameButton, hisBattleBtn: GameButton, formationBtn: GameButton, packetBtn: GameButton,
}) {
  override skinName = "highPVP/prefab/highPVPMainView";
  override isOpaque = true;
  private _curIndex = -1;
  /** Stage whose bracket the player has chosen in the schedule, instead of the current one's. */
  private chosenStage: Stage | undefined;

  private get arena(): EliminationArenaModule {
    return EliminationArenaModule.Ins;
  }

  override addEvents(): void {
    const { btn_close, tabbar, hisGuessBtn, hisBattleBtn, formationBtn, packetBtn } = this.ui;
    tabbar.onItemSelectCallback = (index) => this._onTabbarTap(index);
    this.onPress(btn_close, this.leave);
    this.onPress(hisGuessBtn, () => openScreen(HighPVPHisGuessView));
    this.onPress(hisBattleBtn, () => openScreen(HighPVPBattleRecordView, { playerId: PlayerModule.Ins.playerId }));
    this.onPress(formationBtn, () => {
      if (this.arena.isLocked) PopMgr.Ins.show(i18n("已锁阵"));
      else openScreen(HighPVPFormationView);
    });
    this.onPress(packetBtn, () => openScreen(HighPVPRedBagView));
    this.listen(this.arena, Event.jumpToSchduleView, (_event, [stage]) => this._jumpToView(stage));
    this.listen(this.arena, Event.DataUpdate, this._checkPVPIsOpen);
    this.listen(this.arena, Event.redBagInfoUpdate, this.showPackets);
    this.every(1, () => this.showPackets());
  }

  override updateView(): void {
    this.showTabs();
    // A request for the schedule makes the server settle missed matches, which may bring more red packets.
    this.arena.getPVPScheduleInfo();
    this.arena._requestRedBagData();
  }

  /** Keeps the selected tab if it still exists. */
  private showTabs(selectedTab?: Tab, stage?: Stage): void {
    const { arena, ui: { tabbar, SeasonLb } } = this;
    SeasonLb.string = arena.getPVPSeason();
    const hasBets = TimerManager.Ins.getServerTime() - (arena.getPVPOpenTime() ?? Infinity) >= DAY;
    const tabs: Tab[] = [];
    if (arena.getSelfStage()) tabs.push(Tab.Battles);
    if (arena.getPVPCurStage() === Stage.GroupStage) tabs.push(Tab.Groups, Tab.Rewards);
    else {
      if (hasBets) tabs.push(Tab.Bets);
      tabs.push(Tab.Schedule, Tab.Bracket, Tab.Ranks, Tab.Rewards);
    }
    tabbar.data = tabs.map((tab) => {
      const notice = tab === Tab.Bets ? NoticeType.PVPGuessRed : undefined;
      return { index: tab, text: i18n(TEXTS[tab]), notice };
    });
    this._curIndex = -1;
    const tab = selectedTab !== undefined && tabs.includes(selectedTab) ? selectedTab : tabs[0]!;
    tabbar.setIndex(tab, false);
    this._onTabbarTap(tab, stage);
  }

  private _onTabbarTap(index: Tab, stage?: Stage): void {
    if (index === this._curIndex) return;
    this._curIndex = index;
    this.chosenStage = stage;
    const { arena, ui: { gp_content, hisGuessBtn, hisBattleBtn, formationBtn } } = this;
    const current = arena.getPVPCurStage();
    const bracket = (stage ?? current ?? 0) <= Stage.Elimination32 ? HighPVPBattleAllView : HighPVPChampionView;
    gp_content.open<BaseView>(index === Tab.Bracket ? bracket : PAGES[index]);
    const showsMyBattles = index === Tab.Battles && !!arena.getSelfStage() && !!current;
    formationBtn.node.active = showsMyBattles;
    hisBattleBtn.node.active = showsMyBattles;
    hisGuessBtn.node.active = showsMyBattles && current !== Stage.GroupStage;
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
    // Needs the stage, which after the final only the server's record tells.
    this.arena._requestRedBagData();
    this.showTabs(this._curIndex, this.chosenStage);
  }

  /** The packets' button would cover a ranking's points, and the last group's tab. */
  private showPackets(): void {
    const { packetBtn, gp_content } = this.ui;
    const hasRoom = this._curIndex !== Tab.Ranks && !gp_content.isOpen(HighPVPBattleAllView);
    packetBtn.node.active = hasRoom && this.arena.isHavePVPRedBag() !== undefined;
  }

  private leave(): void {
    openMode("HighPVPEntranceView");
    this.close();
  }
}
