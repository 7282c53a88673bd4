import { i18n } from "@/extension/language/i18n";
import { Countdown, type TimerComponent } from "./TimerComponent";

export const seasonCaption = (isOpen: boolean): string => i18n(isOpen ? "赛季结束：" : "赛季开始：");

/** Counts down to the end of a season, then to the beginning of the next one, and so on. */
export function followSeason(timer: TimerComponent, season: () => { isOpen: boolean; remainingSeconds: number }): void {
  const { isOpen, remainingSeconds } = season();
  timer.decorate = (time) => seasonCaption(isOpen) + time;
  timer.setLeftTime(remainingSeconds, () => followSeason(timer, season), undefined, Countdown.TwoUnits);
}
