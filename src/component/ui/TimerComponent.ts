import { DAY } from "@/rules/serverZone";
import { TimerManager } from "@/core/manager/TimerManager";
import { Component } from "@/engine/Component";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { retryPause } from "@/extension/basecore/retryPause";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";

/** Formats of a countdown. */
export enum Countdown {
  /** 27:05:30 */
  Hours,
  /** 1天; less than a day as hours. */
  Days,
  /** 1天03:05:30 */
  DaysAndHours,
  /** 1天3小时 */
  TwoUnits,
}

const FORMATS: Readonly<Record<Countdown, (seconds: number) => string>> = {
  [Countdown.Hours]: (seconds) => TimerManager.Ins.getFormatBySecond1(seconds),
  [Countdown.Days]: (seconds) => (seconds < DAY ? TimerManager.Ins.getFormatBySecond1(seconds) : i18n`${Math.floor(seconds / DAY)}天`),
  [Countdown.DaysAndHours]: (seconds) => TimerManager.Ins.getFormatBySecond3(seconds),
  [Countdown.TwoUnits]: (seconds) => TimerManager.Ins.getFormatBySecond2(seconds),
};

/** A countdown by the server's clock. */
@RefClass
export class TimerComponent extends Component {
  /** Label that shows the time. By default the one on the same node. */
  label: GameLabel | null = null;
  /** Adds text to the time. */
  decorate = (time: string): string => time;
  private end = 0;
  private style = Countdown.Hours;
  private onEnd: (() => void) | undefined;
  /** How often it has ended since there was time left. */
  private ends = 0;
  /** Seconds until it may end again. */
  private pause = 0;

  /**
   * Restarts the countdown. Calls `onEnd` once when the time is up. That may find no time left again, as in the last second of most
   * periods, or while the server is late. Then it's called a second later, and after that less and less often.
   */
  setLeftTime(seconds: number, onEnd?: () => void, owner?: object, style = Countdown.Hours): void {
    this.end = TimerManager.Ins.getServerTime() + seconds;
    this.onEnd = onEnd?.bind(owner);
    this.style = style;
    if (seconds > 0) this.ends = this.pause = 0;
    this.endIfDue();
  }

  showNode(): void {
    this.node.active = true;
  }

  hideNode(): void {
    this.node.active = false;
    this.onEnd = undefined;
  }

  override onEnable(): void {
    // The text may be out of date.
    if (this.end) this.updateText();
    this.schedule(this.tick, 1);
  }

  /** Updates the text. Returns the remaining seconds. */
  private updateText(): number {
    const remainingSeconds = Math.max(Math.ceil(this.end - TimerManager.Ins.getServerTime()), 0);
    this.label ??= this.getComponent(GameLabel);
    if (this.label) this.label.string = this.decorate(FORMATS[this.style](remainingSeconds));
    return remainingSeconds;
  }

  private readonly tick = (): void => {
    this.pause--;
    this.endIfDue();
  };

  private endIfDue(): void {
    if (this.updateText() || this.pause > 0 || !this.onEnd) return;
    const { onEnd } = this;
    this.onEnd = undefined;
    this.ends++;
    this.pause = Math.round(retryPause(this.ends));
    onEnd();
  }
}
