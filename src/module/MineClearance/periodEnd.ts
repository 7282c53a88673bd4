import { Countdown, type TimerComponent } from "@/component/ui/TimerComponent";
import type { BaseView } from "@/core/view/BaseView";
import { MineClearanceModule } from "./MineClearanceModule";

/** Counts down to the end of the period, then closes the view. */
export function showPeriodEnd(timer: TimerComponent, view: BaseView): void {
  const remainingSeconds = MineClearanceModule.Ins.getLeftTime();
  const onEnd = remainingSeconds ? () => view.close() : undefined;
  timer.setLeftTime(remainingSeconds, onEnd, undefined, Countdown.DaysAndHours);
}
