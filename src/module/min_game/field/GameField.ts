import { UIMgr } from "@/core/manager/UIMgr";
import { registerGame } from "@/core/view/running";
import { ComponentListener } from "@/extension/eventListener/ComponentListener";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { GameLabel } from "@/extension/game/GameLabel";

const SECONDS_PER_STEP = 1 / 120;
/** After a longer frame the game lags behind, rather than jump. */
const MAX_FRAME_SECONDS = 0.1;

/** The view that shows a game. */
export interface GameHost {
  showScore(score: number): void;
  end(score: number): void;
}

/**
 * Base of the games of skill, independent of view and server: `step` advances the game by a fixed time, `addScore` adds points and
 * `end` ends the run. Tests call `step` themselves.
 */
@RefClass
export abstract class GameField extends ComponentListener {
  host: GameHost | undefined;
  score = 0;
  isPlaying = false;
  /** Time that has passed, but isn't enough for a step yet. */
  private unplayedSeconds = 0;
  private readonly isVisiblyPlaying = (): boolean => this.isPlaying && this.node.activeInHierarchy;
  /** Whether the game is covered, and so paused. */
  protected readonly isCovered = (): boolean => UIMgr.Ins.isCovered(this.node);
  private unregister = (): void => {};

  /** Takes the settings of an activity. */
  prepare(_config: unknown, _code: number): void {}
  /** Restores the state before a run. */
  protected abstract reset(): void;
  abstract step(seconds: number): void;
  protected draw(): void {}

  resetGame(): void {
    this.isPlaying = false;
    this.score = 0;
    this.unplayedSeconds = 0;
    this.reset();
    this.draw();
  }

  startGame(): void {
    this.resetGame();
    this.isPlaying = true;
    this.unregister = registerGame(this.isVisiblyPlaying, this.isCovered);
  }

  pauseGame(): void {
    this.isPlaying = false;
    this.unregister();
  }

  override update(seconds: number): void {
    if (!this.isPlaying || this.isCovered()) return;
    this.unplayedSeconds = Math.min(this.unplayedSeconds + seconds, MAX_FRAME_SECONDS);
    while (this.unplayedSeconds >= SECONDS_PER_STEP && this.isPlaying) {
      this.step(SECONDS_PER_STEP);
      this.unplayedSeconds -= SECONDS_PER_STEP;
    }
    this.draw();
  }

  protected addScore(num = 1): void {
    this.score += num;
    this.host?.showScore(this.score);
  }

  /** Shows a text that pops up and fades; an empty one hides the label. */
  protected pop(label: GameLabel, text = ""): void {
    label.string = text;
    stopTweens(label.node);
    Object.assign(label.node, { opacity: text ? 255 : 0, scale: 0.6 });
    if (text) tween(label.node).to(0.13, { scaleX: 1.1, scaleY: 1.1 }).delay(0.35).to(0.2, { opacity: 0 }).start();
  }

  end(): void {
    if (!this.isPlaying) return;
    this.pauseGame();
    this.host?.end(this.score);
  }
}
