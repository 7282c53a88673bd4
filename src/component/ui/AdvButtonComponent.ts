import type { AdPlace } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { CommonButtonComponent } from "./CommonButtonComponent";
import { Countdown, TimerComponent } from "./TimerComponent";

/** Ads that the player can watch for a reward. A controller defines the reward by `SDKMgr.Ins.onAdWatched`. */
export interface Advertisement {
  place: AdPlace;
  /** Ads that can still be watched today. */
  remaining: number;
  /** Ads that can be watched a day. */
  limit: number;
  /** Server time in seconds from which the next ad can be watched. */
  nextDt: number;
  /** Says what an ad gives. */
  tip: string;
  /** When both apply, the player is told of the pause, not of the limit. */
  pauseFirst?: boolean;
}

type AdvButtonData = Pick<Advertisement, "nextDt" | "tip"> & Partial<Advertisement> & {
  /** Text on the button, in place of the number of ads. */
  label?: string;
  /** Returns the text for the time until the next ad. */
  waitingText?(time: string): string;
  /** That text takes the place of the tip. */
  waitsWithoutTip?: boolean;
  /** Text for when no ad remains today. */
  usedUpText?: string;
};

export const adCountText = ({ remaining = 0, limit = 0 }: Partial<Advertisement>): string => `(${Math.max(remaining, 0)}/${limit})`;

const isPaused = (nextDt: number): boolean => nextDt > TimerManager.Ins.getServerTime();

/** Plays an ad, or tells the player why it can't. */
export function watchAd({ place, remaining, nextDt, pauseFirst }: Advertisement): void {
  if (remaining <= 0 && !(pauseFirst && isPaused(nextDt))) PopMgr.Ins.addMidMsg(i18n("今日次数已用完"));
  else if (isPaused(nextDt)) PopMgr.Ins.addMidMsg(i18n("正在冷却中，请稍后"));
  else SDKMgr.Ins.watchAd(place);
}

/**
 * Offers ads, and names the card that makes them unnecessary. While none can be watched it is grey and counts down, but still takes taps.
 * Without a `place`, its owner handles the taps. Show it only with `SDKMgr.Ins.hasAds`, or where the server itself runs an activity for
 * ads.
 */
@RefClass
export class AdvButtonComponent extends bind(BaseComponent<AdvButtonData>, {
  btn_ad: CommonButtonComponent,
  texts: Node,
  lb_ad1: GameLabel,
  lb_cd: TimerComponent,
  lb_card: GameLabel,
}) {
  override onEnable(): void {
    this.onPress(this.ui.btn_ad, () => {
      if (this.data.place) watchAd(this.data as Advertisement);
    });
  }

  override setData(data: AdvButtonData): void {
    super.setData(data);
    const { btn_ad, texts, lb_ad1, lb_cd, lb_card } = this.ui;
    const { place, remaining = 1, nextDt, label = adCountText(data), waitingText, usedUpText = i18n("今日次数已用完") } = data;
    const isWaiting = remaining > 0 && isPaused(nextDt);
    const tip = isWaiting && data.waitsWithoutTip ? "" : data.tip;
    btn_ad.string = label;
    UIUtils.showText(lb_ad1, remaining > 0 ? tip : usedUpText);
    UIUtils.setGrey(btn_ad.node, remaining <= 0 || isWaiting);
    lb_cd.node.active = isWaiting;
    lb_cd.decorate = waitingText ?? ((time) => i18n`${time}后可继续观看`);
    if (isWaiting) {
      lb_cd.setLeftTime(nextDt - TimerManager.Ins.getServerTime(), () => this.setData(this.data), this, Countdown.DaysAndHours);
    }
    UIUtils.showText(lb_card, place ? SDKMgr.Ins.adCardTip : "");
    texts.active = texts.children.some(({ active }) => active);
  }
}
