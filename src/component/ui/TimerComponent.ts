import { DAY } from "@/rules/serverZone";
import { TimerManager } from "@/core/manager/TimerManager";
import { Component } from "@/engine/Component";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";

/** Texts of a countdown by style: hours and seconds, days alone above one, days before the rest, and the two largest units. */
const FORMATS: readonly ((seconds: number) => string)[] = [
  (seconds) => TimerManager.Ins.getFormatBySecond1(seconds),
  (seconds) => (seconds < DAY ? TimerManager.Ins.getFormatBySecond1(seconds) : i18n`${Math.floor(seconds / DAY)}天`),
  (seconds) => TimerManager.Ins.getFormatBySecond3(seconds),
  (seconds) => TimerManager.Ins.getFormatBySecond2(seconds),
];

/** A countdown by the server's clock. */
@RefClass
export class TimerComponent extends Component {
  /** That of the same node unless another is set. */
  label: GameLabel | null = null;
  /** Puts the time into a text. */
  decorate = (time: string): string => time;
  private end = 0;
  private style = 0;
  private onEnd: (() => void) | undefined;
  private isEnding = false;

  /** Starts anew; calls back once when the time is up. */
  setLeftTime(seconds: number, onEnd?: () => void, owner?: object, style = 0): void {
    this.end = TimerManager.Ins.getServerTime() + seconds;
    this.onEnd = onEnd?.bind(owner);
    this.style = style;
    this.tick();
  }

  showNode(): void {
    this.node.active = true;
  }

  hideNode(): void {
    this.node.active = false;
    this.onEnd = undefined;
  }

  override onEnable(): void {
    // It may have been hidden for long.
    if (this.end) this.write();
    this.schedule(this.tick, 1);
  }

  /** Gives the seconds left. */
  private write(): number {
    const left = Math.max(Math.ceil(this.end - TimerManager.Ins.getServerTime()), 0);
    this.label ??= this.getComponent(GameLabel);
    if (this.label) this.label.string = this.decorate(FORMATS[this.style]!(left));
    return left;
  }

  /** What begins anew as it ends, with nothing left, ends a second later: the last second is still part of most times. */
  private readonly tick = (): void => {
    if (this.write() || this.isEnding) return;
    const { onEnd } = this;
    this.onEnd = undefined;
    this.isEnding = true;
    try {
      onEnd?.();
    } finally {
      this.isEnding = false;
    }
  };
}
