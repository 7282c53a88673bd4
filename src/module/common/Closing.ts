import { UIMgr } from "@/core/manager/UIMgr";
import type { BaseView } from "@/core/view/BaseView";
import type { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";

/** Closes a screen after a countdown, which a label shows. */
export class Closing {
  private timer = 0;

  constructor(
    private readonly view: BaseView,
    private readonly label: () => GameLabel,
    /** Whether the countdown pauses. */
    private readonly isPaused = (): boolean => false,
  ) {}

  /** With `showsZero`, 0 also shows for a second. */
  start(seconds: number, { showsZero = false } = {}): void {
    this.stop();
    let remainingSeconds = seconds;
    const show = (): void => {
      this.label().string = i18n`${remainingSeconds}秒后自动关闭`;
    };
    show();
    this.timer = TimeMgr.Ins.callInterval(1, () => {
      if (!UIMgr.Ins.isOpenAndShowed(this.view.name) || this.isPaused()) return;
      remainingSeconds--;
      const isOver = showsZero ? remainingSeconds < 0 : remainingSeconds <= 0;
      if (isOver) this.view.close();
      else show();
    });
  }

  stop(): void {
    TimeMgr.Ins.remove(this.timer);
  }
}
