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
  /** Ads left today, of `most`. */
  left: number;
  most: number;
  /** Server time in seconds from which the next ad can be watched. */
  from: number;
  /** Says what an ad gives. */
  tip: string;
  /** When both apply, the player is told of the pause, not of the limit. */
  pauseFirst?: boolean;
}

type AdvButtonData = Pick<Advertisement, "from" | "tip"> & Partial<Advertisement> & {
  /** Text on the button, in place of the number left. */
  label?: string;
  /** Returns the text for the time until the next ad. */
  waiting?(time: string): string;
  /** Text for when none is left. */
  spent?: string;
};

export const adCountText = ({ left = 0, most = 0 }: Partial<Advertisement>): string => `(${Math.max(left, 0)}/${most})`;

const isPaused = (from: number): boolean => from > TimerManager.Ins.getServerTime();

/** Plays an ad, or tells the player why it can't. */
export function watchAd({ place, left, from, pauseFirst }: Advertisement): void {
  if (left <= 0 && !(pauseFirst && isPaused(from))) PopMgr.Ins.addMidMsg(i18n("今日次数已用完"));
  else if (isPaused(from)) PopMgr.Ins.addMidMsg(i18n("正在冷却中，请稍后"));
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
    this.onPress(this.ui.btn_ad, () => this.data.place && watchAd(this.data as Advertisement));
  }

  override setData(data: AdvButtonData): void {
    super.setData(data);
    const { btn_ad, texts, lb_ad1, lb_cd, lb_card } = this.ui;
    const { place, left = 1, from, tip, label = adCountText(data), waiting, spent = i18n("今日次数已用完") } = data;
    const waits = left > 0 && isPaused(from);
    btn_ad.string = label;
    UIUtils.showText(lb_ad1, left > 0 ? tip : spent);
    UIUtils.setGrey(btn_ad.node, left <= 0 || waits);
    lb_cd.node.active = waits;
    lb_cd.decorate = waiting ?? ((time) => i18n`${time}后可继续观看`);
    if (waits) lb_cd.setLeftTime(from - TimerManager.Ins.getServerTime(), () => this.setData(this.data), this, Countdown.DaysAndHours);
    UIUtils.showText(lb_card, place ? SDKMgr.Ins.adCardTip : "");
    texts.active = texts.children.some(({ active }) => active);
  }
}
