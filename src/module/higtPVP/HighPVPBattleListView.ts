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
import { eliminationText, progressText, startTimeText } from "./ownWay";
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
  private _passNum = 0;
  private battles: Battles | undefined;
  private rowCount = 0;
  /** Group whose ranking was requested. */
  private group: number | undefined;
  private lockDt = 0;
  private latestMatch: BattleRow | undefined;

  private get arena(): EliminationArenaModule {
    return EliminationArenaModule.Ins;
  }

  override addEvents(): void {
    const own = PlayerModule.Ins.playerId;
    this.listen(this.arena, Event.GetBattleList, (_event, [battles, { playerId, stage }]) => {
      if (playerId === own && stage === this.arena.getPVPCurStage()) this.show(battles);
    });
    this.listen(this.arena, Event.getRankInfo, (_event, [ranks, groupId]) => void (groupId === this.group && this.showRank(ranks)));
    this.listen(this.arena, [Event.hideTeam, Event.DataUpdate], () => this.updateView());
    this.every(1, () => {
      this.countDown();
      this.showProgress();
      // A new round is listed some minutes before its start. After sleep there may be several.
      if (this.rowsOf(this.battles).length <= this.rowCount) return;
      this.show(this.battles);
      this.arena.getPlayerBattleList(PlayerModule.Ins.playerId, this.arena.getPVPCurStage()!, true);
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
    const known = this.arena.isStillIn && this.arena.getPlayerBattleList(PlayerModule.Ins.playerId, stage!);
    if (known) this.show(known);
  }

  private get isGroup(): boolean {
    return this.arena.getPVPCurStage() === Stage.GroupStage;
  }

  private rowsOf(battles: Battles | undefined): BattleRow[] {
    return battles ? this.arena.dealBattleInfo(battles.battleInfo, PlayerModule.Ins.playerId) : [];
  }

  private show(battles: Battles | undefined): void {
    const { ui, isGroup } = this;
    const rows = this.rowsOf(battles);
    this.battles = battles;
    this.rowCount = rows.length;
    rows.sort((a, b) => a.battleDt - b.battleDt);
    const [last, before] = [rows.at(-1), isGroup ? rows.at(-2) : undefined];
    this.latestMatch = last;
    this.showProgress();
    for (const label of [ui.curPassLb, ui.remainLb, ui.rankAndScoreLb]) label.string = "";
    ui.progress.opacity = 0;
    const now = TimerManager.Ins.getServerTime();
    this._passNum = rows.filter(({ battleDt }) => now - battleDt >= PLAYED_AFTER_SECONDS).length;
    this.group = isGroup ? this.arena.getSelfGroup() : KNOCKOUT_GROUP;
    if (this.group) this.arena.getPVPRankInfo(this.group);
    if (last) {
      ui.battleDetailItem1.node.active = true;
      ui.battleDetailItem1.data = { ...last, isNeedShowRank: true };
      ui.roundTime1.string = startTimeText(last.battleDt);
    }
    ui.emptyNode2.active = !before;
    ui.battleDetailItem2.node.active = !!before;
    if (before) ui.battleDetailItem2.data = { ...before, isNeedShowRank: true };
    ui.roundTime2.string = before ? i18n`上一轮次:${startTimeText(before.battleDt)}开始` : i18n("暂无对阵");
  }

  /** Progress, and the time of the next match. */
  private showProgress(): void {
    const { lb_way } = this.ui;
    const now = TimerManager.Ins.getServerTime();
    const next = this.isGroup ? this.nextRound : undefined;
    lb_way.string = next ? i18n`下一场：${startTimeText(next)}` : this.latestMatch && !this.isGroup ? progressText(this.latestMatch, now) : "";
    lb_way.node.active = !!lb_way.string;
  }

  /** Start time of the group's next round; rounds are listed only shortly before. */
  private get nextRound(): number | undefined {
    const now = TimerManager.Ins.getServerTime();
    const all = [...(this.battles?.battleInfo.roundBattleInfos ?? [])].flatMap(({ records }) => [...(records ?? [])]);
    return all.map(({ battleDt = 0 }) => battleDt).filter((time) => time > now).sort((a, b) => a - b)[0];
  }

  private showRank({ selfRank, ranks }: Ranks): void {
    const { progress, curPassLb, remainLb, rankAndScoreLb } = this.ui;
    if (this.isGroup) {
      if (ranks) curPassLb.string = i18n`小组赛已进行${this._passNum}场`;
      if (ranks) remainLb.string = i18n`剩余(${ranks.length - 1 - this._passNum}场)`;
    } else this.showLock();
    // Hides the plate while it has no text.
    progress.opacity = curPassLb.string ? 255 : 0;
    if (selfRank) rankAndScoreLb.string = i18n`我的积分：${selfRank.key ?? 0} 我的排名：${selfRank.rank ?? 0}`;
  }

  /** Teams are locked from 18:00 until the day's matches end. Shows that, or a countdown to the next lock. */
  private showLock(): void {
    const now = TimerManager.Ins.getServerTime();
    const lock = startOfServerDay(now) + KNOCKOUT_DAY.lock;
    const { isLocked } = this.arena;
    const isOver = now - (this.arena.getPVPOpenTime() ?? now) >= FINAL_END;
    this.lockDt = isLocked || isOver ? 0 : now <= lock ? lock : lock + DAY;
    this.ui.curPassLb.string = isLocked ? i18n("已锁阵") : "";
    this.countDown();
  }

  private countDown(): void {
    if (!this.lockDt) return;
    const left = this.lockDt - TimerManager.Ins.getServerTime();
    this.ui.curPassLb.string = left < 0 ? i18n("已锁阵") : i18n`锁阵倒计时：${TimerManager.Ins.getFormatBySecond1(left)}`;
    if (left >= 0) return;
    this.lockDt = 0;
    this.arena.getPlayerBattleList(PlayerModule.Ins.playerId, this.arena.getPVPCurStage()!, true);
  }
}
