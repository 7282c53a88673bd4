import { TimerManager } from "@/core/manager/TimerManager";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";

/** A countdown by the server's clock, with callbacks for every second and for the end. */
@RefClass
export class GuildFortressCountDownComp extends BaseComponent {
  private end = 0;
  private isRunning = false;
  private onEnd: (() => void) | undefined;
  private onProgress: ((remainingSeconds: number) => void) | undefined;

  setEndCb(onEnd?: () => void): void {
    this.onEnd = onEnd;
  }

  /** The callback runs after the label was set, so that it can replace the text. */
  setProgressCb(onProgress?: (remainingSeconds: number) => void): void {
    this.onProgress = onProgress;
  }

  startCountDown(seconds: number): void {
    this.end = TimerManager.Ins.getServerTime() + seconds;
    this.isRunning = true;
    this.tick();
  }

  /** Shows a text instead of the time. */
  setTxt(text: string): void {
    this.clearCountDown();
    this.show(i18n(text));
  }

  clearCountDown(): void {
    this.isRunning = false;
  }

  override onEnable(): void {
    this.schedule(this.tick, 1);
  }

  override onDisable(): void {
    this.clearCountDown();
    this.onEnd = this.onProgress = undefined;
  }

  private show(text: string): void {
    const label = this.getComponent(GameLabel);
    if (label) label.string = text;
  }

  private readonly tick = (): void => {
    if (!this.isRunning) return;
    const remainingSeconds = this.end - TimerManager.Ins.getServerTime();
    this.show(TimerManager.Ins.getFormatBySecond1(Math.max(remainingSeconds, 0)));
    this.onProgress?.(remainingSeconds);
    if (remainingSeconds > 0) return;
    this.isRunning = false;
    this.onEnd?.();
  };
}
