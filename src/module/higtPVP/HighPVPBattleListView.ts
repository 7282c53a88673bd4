import { TimerManager } from "@/core/manager/TimerManager";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import type { GetRanksR_EliminationArena_S2C as Ranks } from "@/proxy/proto/EliminationArenaProto";
import { FINAL_END, KNOCKOUT_DAY } from "@/rules/eliminationArena";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { PlayerModule } from "../player/PlayerModule";
import { EliminationArenaEventType as Event } from "./comp/EliminationArenaEventType";
import { type BattleRow, PLAYED_AFTER_SECONDS } from "./battleRows";
import { eliminationText, progressText, startTimeText } from "./progressTexts";
import { HighPVPBattleListItemComp } from "./comp/HighPVPBattleListItemComp";
import { type Battles, EliminationArenaModule, KNOCKOUT_GROUP } from "./EliminationArenaModule";

/** The player's latest match; in the group stage also the one before. */
@RefClass
export class HighPVPBattleListView extends bind(BaseView, {
  emptyNode: Node, lb_none: GameLabel, lb_out: Node, lb_way: GameLabel, battleNode: Node, emptyNode2: Node,
  battleDetailItem1: HighPVPBattleListItemComp, battleDetailItem2: HighPVPBattleListItemComp,
  progress: Node, curPassLb: GameLabel, remainLb: GameLabel, roundTime1: GameLabel, roundTime2: GameLabel, rankAndScoreLb: GameLabel,
}) {
  override skinName = "highPVP/prefab/highPVPBattleListView";
  /** Number of matches already played. */
  private _passNum = 0;
  private battles: Battles | undefined;
  private rowCount = 0;
  /** Group whose ranking was requested. */
  private group: number | undefined;
  /** Server time of the next lock of the teams; 0 without a countdown. */
  private lockDt = 0;
  private latestMatch: BattleRow | undefined;

  private get arena(): EliminationArenaModule {
    return EliminationArenaModule.Ins;
  }

  override addEvents(): void {
    this.listen(this.arena, Event.GetBattleList, (_event, [battles, { playerId, stage }]) => {
      if (playerId === PlayerModule.Ins.playerId && stage === this.arena.getPVPCurStage()) this.show(battles);
    });
    this.listen(this.arena, Event.getRankInfo, (_event, [ranks, groupId]) => {
      if (groupId === this.group) this.showRank(ranks);
    });
    this.listen(this.arena, [Event.hideTeam, Event.DataUpdate], () => this.updateView());
    this.every(1, () => {
      this.countDown();
      this.showProgress();
      // A new round is listed some minutes before its start. After sleep there may be several.
      if (this.rowsOf(this.battles).length <= this.rowCount) return;
      this.show(this.battles);
      this.reloadBattles();
    });
  }

  override updateView(): void {
    const { emptyNode, lb_none, lb_out, battleNode } = this.ui;
    const stage = this.arena.getPVPCurStage();
    this.lockDt = 0;
    emptyNode.active = !this.arena.isStillIn;
    battleNode.active = this.arena.isStillIn;
    lb_none.string = eliminationText(this.arena.getSelfStage() ?? 0);
    lb_out.active = (stage ?? 0) > Stage.GroupStage;
    if (!this.arena.isStillIn) return;
    const battles = this.arena.getPlayerBattleList(PlayerModule.Ins.playerId, stage!);
    if (battles) this.show(battles);
  }

  private get isGroupStage(): boolean {
    return this.arena.getPVPCurStage() === Stage.GroupStage;
  }

  private rowsOf(battles: Battles | undefined): BattleRow[] {
    return battles ? this.arena.dealBattleInfo(battles.battleInfo, PlayerModule.Ins.playerId) : [];
  }

  private show(battles: Battles | undefined): void {
    const { ui, isGroupStage } = this;
    const rows = this.rowsOf(battles);
    this.battles = battles;
    this.rowCount = rows.length;
    rows.sort((a, b) => a.battleDt - b.battleDt);
    const latest = rows.at(-1);
    const previous = isGroupStage ? rows.at(-2) : undefined;
    this.latestMatch = latest;
    this.showProgress();
    for (const label of [ui.curPassLb, ui.remainLb, ui.rankAndScoreLb]) label.string = "";
    ui.progress.opacity = 0;
    const now = TimerManager.Ins.getServerTime();
    this._passNum = rows.filter(({ battleDt }) => now - battleDt >= PLAYED_AFTER_SECONDS).length;
    this.group = isGroupStage ? this.arena.getSelfGroup() : KNOCKOUT_GROUP;
    if (this.group) this.arena.getPVPRankInfo(this.group);
    if (latest) {
      ui.battleDetailItem1.node.active = true;
      ui.battleDetailItem1.data = { ...latest, isNeedShowRank: true };
      ui.roundTime1.string = startTimeText(latest.battleDt);
    }
    ui.emptyNode2.active = !previous;
    ui.battleDetailItem2.node.active = !!previous;
    if (previous) ui.battleDetailItem2.data = { ...previous, isNeedShowRank: true };
    ui.roundTime2.string = previous ? i18n`上一轮次:${startTimeText(previous.battleDt)}开始` : i18n("暂无对阵");
  }

  /** Progress, and the time of the next match. */
  private showProgress(): void {
    const { lb_way } = this.ui;
    let text = "";
    if (this.isGroupStage) {
      const { nextRound } = this;
      if (nextRound) text = i18n`下一场：${startTimeText(nextRound)}`;
    } else if (this.latestMatch) text = progressText(this.latestMatch, TimerManager.Ins.getServerTime());
    lb_way.string = text;
    lb_way.node.active = !!text;
  }

  /** Start time of the group's next round; rounds are listed only shortly before. */
  private get nextRound(): number | undefined {
    const now = TimerManager.Ins.getServerTime();
    const matches = [...(this.battles?.battleInfo.roundBattleInfos ?? [])].flatMap(({ records }) => [...(records ?? [])]);
    const startTimes = matches.map(({ battleDt = 0 }) => battleDt).sort((a, b) => a - b);
    return startTimes.find((time) => time > now);
  }

  private showRank({ selfRank, ranks }: Ranks): void {
    const { progress, curPassLb, remainLb, rankAndScoreLb } = this.ui;
    if (!this.isGroupStage) this.showLock();
    else if (ranks) {
      curPassLb.string = i18n`小组赛已进行${this._passNum}场`;
      // Each player of the group meets all others once.
      remainLb.string = i18n`剩余(${ranks.length - 1 - this._passNum}场)`;
    }
    // Hides the plate while it has no text.
    progress.opacity = curPassLb.string ? 255 : 0;
    if (selfRank) rankAndScoreLb.string = i18n`我的积分：${selfRank.key ?? 0} 我的排名：${selfRank.rank ?? 0}`;
  }

  /** Teams are locked from 18:00 until the day's matches end. Shows that, or a countdown to the next lock. */
  private showLock(): void {
    const now = TimerManager.Ins.getServerTime();
    const todaysLock = startOfServerDay(now) + KNOCKOUT_DAY.lock;
    const nextLock = now <= todaysLock ? todaysLock : todaysLock + DAY;
    const { isLocked } = this.arena;
    const isOver = now - (this.arena.getPVPOpenTime() ?? now) >= FINAL_END;
    this.lockDt = isLocked || isOver ? 0 : nextLock;
    this.ui.curPassLb.string = isLocked ? i18n("已锁阵") : "";
    this.countDown();
  }

  private countDown(): void {
    if (!this.lockDt) return;
    const { curPassLb } = this.ui;
    const remainingSeconds = this.lockDt - TimerManager.Ins.getServerTime();
    if (remainingSeconds >= 0) {
      curPassLb.string = i18n`锁阵倒计时：${TimerManager.Ins.getFormatBySecond1(remainingSeconds)}`;
      return;
    }
    curPassLb.string = i18n("已锁阵");
    this.lockDt = 0;
    this.reloadBattles();
  }

  /** Requests the player's matches, even if they are cached. */
  private reloadBattles(): void {
    this.arena.getPlayerBattleList(PlayerModule.Ins.playerId, this.arena.getPVPCurStage()!, true);
  }
}
