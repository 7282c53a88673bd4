import { TimerManager } from "@/core/manager/TimerManager";
import { UIUtils } from "@/core/utils/UIUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { CommonButtonComponent } from "./CommonButtonComponent";
import { TimerComponent } from "./TimerComponent";

interface AdvButtonData {
  /** On the button: how many are left. */
  label: string;
  /** What the ad gives. */
  tip: string;
  /** Server seconds from which the next one can be watched. */
  endTime: number;
  /** None is left today. */
  isUsedUp?: boolean;
  /** What is said of the time until then. */
  waiting?(time: string): string;
}

/** Offers a rewarded ad. While the player has to wait for the next one it is grey and counts down, and still takes taps. */
@RefClass
export class AdvButtonComponent extends bind(BaseComponent<AdvButtonData>, {
  btn_ad: CommonButtonComponent,
  lb_ad1: GameLabel,
  lb_cd: TimerComponent,
}) {
  override setData(data: AdvButtonData): void {
    super.setData(data);
    const { btn_ad, lb_ad1, lb_cd } = this.ui;
    const left = data.endTime - TimerManager.Ins.getServerTime();
    btn_ad.string = data.label;
    lb_ad1.string = data.tip;
    UIUtils.setGrey(btn_ad.node, left > 0 || !!data.isUsedUp);
    lb_cd.node.active = left > 0;
    lb_cd.decorate = data.waiting ?? ((time) => i18n`${time}后可继续观看`);
    if (left > 0) lb_cd.setLeftTime(left, () => this.setData(this.data), this, 2);
  }
}
