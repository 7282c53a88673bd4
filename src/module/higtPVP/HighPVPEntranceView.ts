import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { ShopType_Shop_Enum as ShopType } from "@/proxy/proto/ShopProto";
import { DRAW_END, HighPVPTimeFlow as Phase } from "@/rules/eliminationArena";
import { DAY, HOUR } from "@/rules/serverZone";
import { openScreen } from "../common/openScreen";
import { openMode } from "../entrance/PveEntranceConfig";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { SeasonArenaMainView, SeasonArenaSubViewType } from "../season_arena/SeasonArenaMainView";
import { ShopMgr } from "../shop/ShopMgr";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { EliminationArenaEventType as Event } from "./comp/EliminationArenaEventType";
import { scoreRow } from "./comp/HighPVPTeamScoreRankItemComp";
import { EliminationArenaModule } from "./EliminationArenaModule";
import { HighPVPFormationView } from "./HighPVPFormationView";
import { HighPVPMainView } from "./HighPVPMainView";

const STAGE_DESCRIPTIONS = [
  "",
  "跨服小组赛内多名玩家进行1v1多轮次战斗,根据胜场获得积分进行排名晋级淘汰赛",
  "世界64名玩家进行单败淘汰赛,一轮战斗选出32强",
  "世界32名玩家进行单败淘汰赛,一轮战斗选出16强",
  "世界16名玩家进行单败淘汰赛,1V1队伍战斗决出8强",
  "世界8名玩家进行单败淘汰赛,1V1队伍战斗决出4强",
  "世界4名玩家进行单败淘汰赛,1V1队伍战斗决出2强",
  "世界2名玩家进行单败对决,1V1队伍战斗决出最终巅峰武神",
];
const SELECTION_DESCRIPTION = "跨服群雄竞争，根据前四周跨服竞技场巅峰赛区结算积分相加后的总积分排行划分晋级小组赛名单";
const DOT = { x: 34, y: 32 };

/** Entrance to the season; between seasons, the selection's ranking. */
@RefClass
export class HighPVPEntranceView extends bind(BaseView, {
  histotyBtn: GameButton, shopBtn: GameButton, formationBtn: GameButton, enterBtn: CommonButtonComponent,
  stageDescLb: GameLabel, stageLb: GameLabel, timePreLb: GameLabel, timeLbuse: GameLabel, timeNode: Node, midLb2: GameLabel,
  trainer: RoleSpine, areaTxt: GameLabel, gameNode: Node, CollectNode: Node, SeasonTextRank: GameRichText, tittle2: GameRichText,
  content: ScrollerListComponent, resultNode: Node, championLb: GameLabel, nextLb: GameLabel,
}) {
  override skinName = "highPVP/prefab/highPVPEntranceView";
  override isOpaque = true;
  private dots = 0;

  private get arena(): EliminationArenaModule {
    return EliminationArenaModule.Ins;
  }

  private get isSeasonOpen(): boolean {
    return this.arena.checkPVPIsOpen() && this.arena.getFirstpvpTime();
  }

  override addEvents(): void {
    const { histotyBtn, shopBtn, formationBtn, enterBtn } = this.ui;
    this.onPress(histotyBtn, () => openMode("HighPVPHistoryRankView"));
    this.onPress(shopBtn, () => ShopMgr.Ins.openByType({ shopType: ShopType.ShopTypeHonour }));
    this.onPress(formationBtn, () => openScreen(HighPVPFormationView));
    this.onPress(enterBtn, this._enterFun);
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.PVPHisAddRed, histotyBtn.node, DOT));
    this.listen(this.arena, Event.DataUpdate, () => this.updateView());
    this.listen(this.arena, Event.getSeaverRankInfo, this._updateRankList);
    this.listen(this.arena, Event.getTop3Info, this._decorateTimer);
    this.every(0.8, () => this._updateMidLb2());
    this.every(1, () => this._decorateTimer());
    this.every(HOUR, () => {
      if (!this.isSeasonOpen) this.arena.requestServerArenaHistoryRank();
    });
  }

  override updateView(): void {
    const { ui, arena, isSeasonOpen } = this;
    const season = arena.getPVPSeasonNum();
    ui.gameNode.active = !!season && isSeasonOpen;
    ui.CollectNode.active = !!season && !isSeasonOpen;
    if (!season) return;
    ui.stageDescLb.string = i18n(isSeasonOpen ? (STAGE_DESCRIPTIONS[arena.getPVPCurStage() ?? 0] ?? "") : SELECTION_DESCRIPTION);
    ui.stageLb.string = isSeasonOpen ? (arena.getPVPStageNameByConst() ?? "") : i18n("跨服选拔赛");
    ui.enterBtn.string = isSeasonOpen ? i18n("进入大会") : i18n("跨服竞技场");
    ui.trainer.source = SummonerUtils.getSummonerSkinPath();
    ui.trainer.playAction(ROLE_ACTION.DJ);
    ui.areaTxt.string = i18n`S${season}赛季`;
    const open = arena.getPVPOpenTime();
    const opensSoon = open !== undefined && open - TimerManager.Ins.getServerTime() <= 2 * DAY && arena.getFirstpvpTime();
    ui.formationBtn.node.active = !isSeasonOpen && opensSoon;
    this._updateMidLb2();
    this._decorateTimer();
    if (isSeasonOpen) return;
    const week = arena.getPVPCollectWeek();
    ui.SeasonTextRank.string = i18n`<outline color=#000000 width=3><color=#ffe27a>S${season}</color>武神大会</outline>`;
    ui.tittle2.string = i18n`<outline color=#000000 width=3>选拔赛总积分榜<color=#ffe27a>第${week}周</color></outline>`;
    ui.tittle2.node.active = week > 0;
    this._updateRankList();
    arena.requestServerArenaHistoryRank();
  }

  private get isDrawingGroups(): boolean {
    return this.arena.getPVPPrecisionStageEnum() === Phase.GroupStageGrouping;
  }

  /** The countdown runs until the groups are drawn. */
  private _decorateTimer(): void {
    const { timeNode, timePreLb, timeLbuse, resultNode, championLb, nextLb } = this.ui;
    const { champion, nextOpening } = this.arena;
    resultNode.active = !!champion;
    championLb.string = i18n`冠军：${champion?.name ?? ""}`;
    nextLb.string = i18n`下个赛季：${TimerManager.Ins.getFormatBySecond2(nextOpening - TimerManager.Ins.getServerTime())}`;
    timeNode.active = this.isSeasonOpen && this.isDrawingGroups;
    timePreLb.string = i18n("分组倒计时：");
    const remainingSeconds = (this.arena.getPVPOpenTime() ?? 0) + DRAW_END - TimerManager.Ins.getServerTime();
    timeLbuse.string = TimerManager.Ins.getFormatBySecond1(Math.max(remainingSeconds, 0));
  }

  /** Shows whether the season is under way, with running dots. */
  private _updateMidLb2(): void {
    this.dots = (this.dots % 3) + 1;
    const state = this.arena.isWinnerKnown() ? i18n("已结束") : i18n("进行中") + ".".repeat(this.dots);
    this.ui.midLb2.string = this.isDrawingGroups ? i18n("小组赛分组中") : state;
  }

  /** While a new ranking is on its way, the last one stays. */
  private _updateRankList(): void {
    const info = this.arena.serverRankInfo();
    if (info) this.ui.content.replaceAll([...(info.ranks ?? [])].map(scoreRow));
  }

  private _enterFun(): void {
    if (this.isDrawingGroups) return PopMgr.Ins.show(i18n("分组中"));
    if (this.arena.getPVPCurStage() && this.arena.getFirstpvpTime()) return openMode(HighPVPMainView);
    openMode(SeasonArenaMainView, { type: SeasonArenaSubViewType.ServerArena });
    this.close();
  }
}
