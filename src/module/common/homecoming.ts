import { UIMgr, type ViewRef } from "@/core/manager/UIMgr";
import { isGameRunning } from "@/core/view/running";
import { TAP_SERIES_MILLISECONDS } from "@/engine/EarlyTaps";
import { TouchDispatcher } from "@/engine/Touch";
import { port } from "@/extension/basecore/port";
import { ins } from "@/extension/basecore/state";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";

/** Kinds of pop-ups that open by themselves on the main screen, by priority. */
export enum PopUp {
  /** A reward from idle battles. It only waits for other screens and windows. */
  Reward,
  /** A boss has been defeated. */
  Victory,
  /** Follows a victory, without a pause. */
  Sequel,
  /** Other achievements of the player. They wait for boss fights. */
  Deed,
  /** What an absence has brought. This kind and those below open one at a time, when the player returns to the main screen. */
  Report,
  /** News come minutes after the last pop-up, and wait for boss fights and the tutorial. So do offers. */
  News,
  /** Offers also wait for the player's first tap. */
  Offer,
}

/** Milliseconds between two news or offers. */
const NEWS_PAUSE_MILLISECONDS = 5 * 60_000;
/** Milliseconds after leaving a screen within which players mostly open the next one. */
const REST_AFTER_CLOSING_MILLISECONDS = 2500;
/** Milliseconds that achievements wait for a pause in the player's taps, all together. */
const MAX_WAIT_MILLISECONDS = 2000;
/** Seconds between two checks whether all replies have come. */
const REPLY_CHECK_SECONDS = 0.3;

/**
 * For views that open by themselves: calls `open` on the main screen as soon as nothing holds back its kind. `open` returns false if it
 * shows nothing, as it's no longer due: then the next one may open at once.
 */
export function whenHome(view: ViewRef, open: () => unknown, kind = PopUp.Offer): void {
  if (kind < PopUp.Report) openAtHome(view, open, kind);
  else ins(Homecoming).add(view, open, kind);
}

/** The same without a queue, such as for the next one of a series. */
export function openAtHome(view: ViewRef, open: () => void, kind = PopUp.News, isOvertaken = (): boolean => false): void {
  const mayOpen = (): boolean => {
    if (kind === PopUp.Reward) return !isHomeCovered();
    return !isHomeBusy(kind) && !isHeld(kind) && !isOvertaken();
  };
  UIMgr.Ins.openUnasked(view, open, mayOpen, kind);
}

// What holds pop-ups back

/** Whether a list of the main screen is unfolded and covers it. */
export const isUnfolded = (list: string): boolean => !!UIMgr.Ins.getView("HangUpView")?.getElm(list)?.activeInHierarchy;
/** Whether its offers or its menu are unfolded. */
export const isListUnfolded = (): boolean => ["more_list", "LEFT"].some(isUnfolded);

/** Whether another screen is about to replace the main one. */
export const isLeavingHome = port(() => false);
/** Whether the tutorial shows a hint, which forces no tap. */
export const isGuideHinting = port(() => false);
/** Whether the tutorial forces a tap, even if its finger is hidden for a moment. */
export const isGuideForcing = port(() => false);
/** Whether the player is watching a boss fight. */
export const isBossFought = port(() => false);
/** Views that announce a boss. Closing them isn't a return to the main screen. */
const BOSS_ANNOUNCEMENTS: readonly string[] = ["BattleBossDescView", "BattleBossTipView"];
/** Effects that play over the main screen. */
const BANNERS = ["CommonEffectView", "HangupSectionPassEffect"] as const;

/**
 * Whether another screen replaces the main one, or a window, the party or the reconnecting screen covers it. The tutorial's finger doesn't
 * count.
 */
export function isHomeCovered(except: readonly string[] = []): boolean {
  const screen = UIMgr.Ins.getTopView(UILayerType.FullScreen);
  const hasLeft = !!screen && (screen.name !== "HangUpView" || isLeavingHome());
  const windows = [UILayerType.View, UILayerType.ExtGame].flatMap((layer) => UIMgr.Ins.viewsOn(layer));
  return hasLeft || !!UIMgr.Ins.coverPanel || windows.some(({ name }) => name !== "GuideView" && !except.includes(name));
}

/** The same, or whether a list, a game, a story or the tutorial covers the main screen. Hints only hold back news and offers. */
export function isHomeBusy(kind = PopUp.Offer, except?: readonly string[]): boolean {
  const isGuided = UIMgr.Ins.isOpen("GuideView") && !(kind <= PopUp.Report && isGuideHinting());
  return isHomeCovered(except) || isGameRunning() || isListUnfolded() || isGuided || UIMgr.Ins.viewsOn(UILayerType.Tooltip).length > 0;
}

/** Whether a banner, the player's taps, a boss fight or the tutorial hold back a kind on the main screen. */
function isHeld(kind: PopUp): boolean {
  if (BANNERS.some((name) => UIMgr.Ins.isOpen(name)) || waitsForPause(kind)) return true;
  // It may have given way to a tap.
  if (kind === PopUp.Sequel && UIMgr.Ins.willOpen("HangupBattleResultView")) return true;
  const isNews = kind >= PopUp.News;
  return ((isNews || kind === PopUp.Deed) && isBossFought()) || (isNews && isGuideForcing());
}

/** Whether the player keeps tapping. Achievements only wait for so long. */
function waitsForPause(kind: PopUp): boolean {
  if (isCalm(kind === PopUp.Sequel ? 0 : TAP_SERIES_MILLISECONDS)) return false;
  const isAchievement = kind <= PopUp.Deed;
  return !isAchievement || !ins(Homecoming).hasWaited();
}

/** Returns the seconds until something may open without catching a tap meant for what is beneath; 0 if it may open now. */
export const secondsToCalm = (calmMilliseconds = TAP_SERIES_MILLISECONDS): number =>
  Math.max(0, TouchDispatcher.Ins.touchedAt + calmMilliseconds - Date.now()) / 1000;

/** Whether something may open now without catching a tap. It takes longer after the player has left a screen. */
export function isCalm(calmMilliseconds = TAP_SERIES_MILLISECONDS): boolean {
  const hasLeftScreen = UIMgr.Ins.playerClosedAt >= TouchDispatcher.Ins.touchedAt;
  return !secondsToCalm(hasLeftScreen ? REST_AFTER_CLOSING_MILLISECONDS : calmMilliseconds);
}

/** Whether the player keeps tapping, and what waits for a pause has waited long enough. */
export const isRestless = (): boolean => secondsToCalm() > 0 && ins(Homecoming).hasWaited();

/** Queue of reports, news and offers. */
class Homecoming {
  /** By callback, so that each is queued once. */
  private readonly waiting = new Map<() => unknown, { view: ViewRef; open: () => void; kind: PopUp }>();
  /** Until then, no news or offers open. */
  pausedUntil = 0;
  /** Time at which the game began. */
  beganAt = 0;
  /** Since when something waits for a pause in the taps. */
  private awaitedFrom = 0;
  private timer = 0;

  constructor() {
    // What the main screen opens on arrival comes first, hence the delay.
    const openNextSoon = (_event: number, [name]: [string, boolean?]): void => {
      if (!BOSS_ANNOUNCEMENTS.includes(name)) TimeMgr.Ins.callFew(() => this.openNext());
    };
    for (const event of [UIEventType.TweenPlayDone, UIEventType.Close] as const) UIMgr.Ins.addListener(event, openNextSoon);
  }

  /** Whether it has waited long enough for a pause in the taps. */
  hasWaited(): boolean {
    const { tappedFrom } = TouchDispatcher.Ins;
    if (this.awaitedFrom < tappedFrom) this.awaitedFrom = Date.now();
    return Date.now() - this.awaitedFrom > MAX_WAIT_MILLISECONDS;
  }

  add(view: ViewRef, openView: () => unknown, kind: PopUp): void {
    const open = (): void => {
      this.waiting.delete(openView);
      if (openView() === false) TimeMgr.Ins.callFew(() => this.openNext());
      else notePopUp();
    };
    if (!this.waiting.has(openView)) this.waiting.set(openView, { view, open, kind });
    this.openNext();
  }

  openNext(): void {
    const hasActed = TouchDispatcher.Ins.touchedAt >= this.beganAt;
    const ready = [...this.waiting.values()].filter(({ kind }) => hasActed || kind !== PopUp.Offer);
    const [next] = ready.sort((a, b) => a.kind - b.kind);
    // The view may be opening already, for this one or another.
    if (!next || UIMgr.Ins.willOpen(next.view) || isHomeBusy(next.kind, BOSS_ANNOUNCEMENTS)) return;
    const isEarly = (): boolean => next.kind >= PopUp.News && isPopUpRecent();
    if (isEarly()) return;
    const isBossAnnounced = BOSS_ANNOUNCEMENTS.some((name) => UIMgr.Ins.isOpen(name));
    const mustWait = isBossAnnounced || SocketMgr.Ins.pendingRequests.length > 0;
    const delaySeconds = secondsToCalm(REST_AFTER_CLOSING_MILLISECONDS) || (mustWait ? REPLY_CHECK_SECONDS : 0);
    // While it loads, another one may open first.
    const isOvertaken = (): boolean => isEarly() && [...this.waiting.values()].includes(next);
    if (!delaySeconds) return openAtHome(next.view, next.open, next.kind, isOvertaken);
    this.timer ||= TimeMgr.Ins.callLater(delaySeconds, () => {
      this.timer = 0;
      this.openNext();
    });
  }
}

/** Called when the main screen is free again. */
export const openNextPopUp = (): void => ins(Homecoming).openNext();

/** Called as the game begins. Offers wait for the first tap. */
export function noteGameStart(): void {
  ins(Homecoming).beganAt = Date.now();
}

/** Whether something has opened by itself a short while ago. */
export const isPopUpRecent = (): boolean => Date.now() < ins(Homecoming).pausedUntil;

/** Called when something has opened by itself. */
export function notePopUp(): void {
  ins(Homecoming).pausedUntil = Date.now() + NEWS_PAUSE_MILLISECONDS;
}
