import { GameMgr } from "@/core/manager/GameMgr";
import { BasePanel } from "@/core/view/BasePanel";
import type { SkeletonEvent } from "@/engine/skeleton/Rig";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { DateUtils } from "@/extension/utils/DateUtils";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";
import { EliminationArenaModule } from "./EliminationArenaModule";

/** Parts of the podium, from the first place to the third. */
const SIDES = ["middle", "left", "right"] as const;
const MODEL = "highPVP/new_ui/spine/ui_wsdh_pmjs";

/** The first three of the season. */
@RefClass
export class highPVPEndRankView extends bind(BasePanel, {
  spine: GameSpine, matchTime: GameLabel, lb_season: GameLabel,
  middleHead: PlayerHeadDataComponent, leftHead: PlayerHeadDataComponent, rightHead: PlayerHeadDataComponent,
  middlePlayerName: GameLabel, leftPlayerName: GameLabel, rightPlayerName: GameLabel,
}) {
  override skinName = "highPVP/prefab/highPVPEndRankView";
  override isBlockInputEvents = false;
  /** Moment of the animation from which it repeats; 0 until the podium has risen. */
  private _roolTime = 0;

  override removeEvents(): void {
    const { spine } = this.ui;
    spine.removeLoadCompletedHandle();
    spine.setEventListener(null);
    spine.source = "";
    this._roolTime = 0;
  }

  override updateView(): void {
    if (this._roolTime > 0) return;
    const { ui } = this;
    const arena = EliminationArenaModule.Ins;
    const season = arena.getPVPSeasonNum();
    const players = [...(arena.top3Info?.baseInfos ?? [])];
    const winners = arena.winnersOf(season) ?? [];
    SIDES.forEach((side, i) => {
      const winner = winners.find(({ rank }) => rank === i + 1);
      const baseInfo = players.find(({ playerId }) => playerId === winner?.playerId);
      const head = ui[`${side}Head`];
      head.blockArrest = true;
      head.node.active = false;
      if (baseInfo) head.data = { baseInfo };
      ui[`${side}PlayerName`].string = baseInfo?.name ?? "";
      ui[`${side}PlayerName`].node.active = false;
    });
    ui.lb_season.string = i18n`${arena.getPVPSeason()}武神大会`;
    const end = GameMgr.Ins.changeLocalTime(arena.finalEndTimeOf(season)) * 1000;
    const date = new Date(end);
    const day = i18n`${date.getFullYear()}年${date.getMonth() + 1}月${date.getDate()}日`;
    ui.matchTime.string = `${day} ${DateUtils.formatTime(end, "hh:mm:ss")}`;
    ui.spine.setLoadCompletedHandle(() => this.showWinners(winners.length));
    ui.spine.source = MODEL;
  }

  /** Shows the winners once the podium has risen. */
  private showWinners(count: number): void {
    const { ui } = this;
    ui.spine.removeLoadCompletedHandle();
    ui.spine.setEventListener((entry, { data }: SkeletonEvent) => {
      if (this._roolTime || !data.name) return;
      this._roolTime = entry.trackTime;
      Object.assign(entry, { animationStart: entry.trackTime, loop: true });
      for (const side of SIDES.slice(0, count)) {
        ui[`${side}Head`].node.active = true;
        ui[`${side}PlayerName`].node.active = true;
      }
    });
    ui.spine.restartLoop("ui_wsdh_pmjs");
  }
}
