import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BaseView } from "@/core/view/BaseView";
import { registerGame } from "@/core/view/running";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import type { EMiniGameType_Common_Enum as Game } from "@/proxy/proto/CommonProto";
import { askFirst, leaveGame } from "../../common/CommonTipsDialog";
import { openScreen } from "../../common/openScreen";
import { GameHallModule } from "../GameHallModule";

/** Base class of the games' screens: handles time, result and the question before leaving. */
@RefClass
export abstract class LevelView extends BaseView {
  override isOpaque = true;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;
  protected abstract readonly type: Game;
  levelId = 0;
  private startTime = 0;
  /** The level is solved. */
  protected isOver = false;

  override initRunData(levelId: number): void {
    super.initRunData(levelId);
    this.levelId = levelId;
    this.startTime = TimerManager.Ins.now;
    this.isOver = false;
    UIMgr.Ins.preload("MiniGameResultView");
  }

  override addEvents(): void {
    super.addEvents();
    this.undo(registerGame(() => !this.isOver, () => UIMgr.Ins.isCovered(this.root)));
  }

  /** Whether leaving would lose progress. */
  protected abstract get isUnderWay(): boolean;

  /** Warns that a restart loses the progress, and calls `begin` if the player confirms. Once the level is solved, the result comes. */
  protected askRestart(begin: () => void): void {
    const isDue = (): boolean => !this.isOver;
    if (isDue()) askFirst({ commonTips: i18n("当前正在进行游戏，是否重置并清空游戏进度？"), isDue }, begin);
  }

  protected get hasHints(): boolean {
    return SDKMgr.Ins.hasAds;
  }

  /** Reports the level as solved at once. The result shows when the screen closes, after `celebration` seconds at the latest. */
  protected reportSolved(celebration: number): void {
    if (this.isOver) return;
    this.isOver = true;
    GameHallModule.Ins.passMiniGame(this.type, this.levelId, TimerManager.Ins.now - this.startTime);
    // The player may have started another level by then.
    this.after(celebration, () => {
      if (this.isOver) this.close();
    });
  }

  protected lose(): void {
    openScreen("MiniGameResultView", { level: this.levelId, gameType: this.type, isWin: false });
    this.close();
  }

  override quit(): void {
    this.onClickClose();
  }

  onClickClose(): void {
    leaveGame(() => this.isUnderWay && !this.isOver, () => this.close(), { losesProgress: true });
  }
}
