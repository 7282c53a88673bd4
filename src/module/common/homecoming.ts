import { UIMgr, type ViewRef } from "@/core/manager/UIMgr";
import { isRunning } from "@/core/view/running";
import { CALM, TouchDispatcher } from "@/engine/Touch";
import { port } from "@/extension/basecore/port";
import { ins } from "@/extension/basecore/state";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";

/** What comes by itself on the main screen; the first kinds come first. */
export enum Comes {
  /** The idle fights have brought a reward: it waits only for other screens and windows. */
  Reward,
  /** A boss has fallen. */
  Victory,
  /** It goes on with that, and at once. */
  Sequel,
  /** What else the player has achieved. */
  Deed,
  /** What an absence has brought. It comes as the player comes home, and so does all that follows here: one at a time. */
  Report,
  /** It keeps a distance from the one before, and makes way for a boss and the tutorial. So do offers. */
  News,
  /** It waits until the player has done something. */
  Offer,
}

/** Milliseconds until the next one may disturb. */
const PAUSE = 5 * 60_000;
/** Whoever comes home mostly goes on to the next thing within this time. */
const STAY = 2500;
/** Milliseconds that deeds wait for a finger that never rests, all that come together once. */
const PATIENCE = 2000;
/** Seconds between two looks whether all answers have come. */
const ANSWERS = 0.3;

/**
 * For all that comes by itself: has `open` open a view on the main screen as soon as nothing holds back its kind. It gives false if
 * that's no longer due: the next one needn't keep a distance then.
 */
export function whenHome(of: ViewRef, open: () => unknown, kind = Comes.Offer): void {
  if (kind < Comes.Report) openAtHome(of, open, kind);
  else ins(Homecoming).add(of, open, kind);
}

/** The same for what has had its turn, such as the next one of a series. */
export function openAtHome(of: ViewRef, open: () => void, kind = Comes.News, isOvertaken = (): boolean => false): void {
  const mayOpen = (): boolean => (kind === Comes.Reward ? !isElsewhere() : !isAway(kind) && !isHeld(kind) && !isOvertaken());
  UIMgr.Ins.openUnasked(of, open, mayOpen, kind);
}

// What holds them back

/** A list of the main screen is unfolded, and lies over it. */
export const isUnfolded = (list: string): boolean => !!UIMgr.Ins.getView("HangUpView")?.getElm(list)?.activeInHierarchy;
/** Its offers or its menu. */
export const isListOut = (): boolean => ["more_list", "LEFT"].some(isUnfolded);

/** Another screen is about to take the place of the main one. */
export const isLeaving = port(() => false);
/** The tutorial hints at something, and forces nobody. */
export const isHinted = port(() => false);
/** It has the player tap somewhere, though its finger may be away for a moment. */
export const isForced = port(() => false);
/** The player sees how the team fights a boss. */
export const isBossFought = port(() => false);
/** They announce one, and go by themselves: that brings nobody home. */
const HERALDS: readonly string[] = ["BattleBossDescView", "BattleBossTipView"];
/** They fly over the main screen. */
const BANNERS = ["CommonEffectView", "HangupSectionPassEffect"] as const;

/**
 * Another screen takes the place of the main one, or a window, the party or the wait for a lost link lies over it; the tutorial's
 * finger doesn't count.
 */
export function isElsewhere(but: readonly string[] = []): boolean {
  const { Ins } = UIMgr;
  const screen = Ins.getTopView(UILayerType.FullScreen);
  const hasLeft = !!screen && (screen.name !== "HangUpView" || isLeaving());
  const over = [UILayerType.View, UILayerType.ExtGame].flatMap((layer) => Ins.viewsOn(layer));
  return hasLeft || !!Ins.coverPanel || over.some(({ name }) => name !== "GuideView" && !but.includes(name));
}

/** The same, or one of its own lists, a fight, the tutorial or a story lie over it. A hint makes way for what the player has done. */
export function isAway(kind = Comes.Offer, but?: readonly string[]): boolean {
  const isGuided = UIMgr.Ins.isOpen("GuideView") && !(kind <= Comes.Report && isHinted());
  return isElsewhere(but) || isRunning() || isListOut() || isGuided || UIMgr.Ins.viewsOn(UILayerType.Tooltip).length > 0;
}

/** What else holds back a kind, though the player is there. */
function isHeld(kind: Comes): boolean {
  if (BANNERS.some((name) => UIMgr.Ins.isOpen(name))) return true;
  const isTapped = !isCalm(kind === Comes.Sequel ? 0 : CALM) && !(kind <= Comes.Deed && ins(Homecoming).hasWaited());
  return isTapped || (kind >= Comes.News && (isBossFought() || isForced()));
}

/** Seconds until nothing that opens takes a tap meant for what lies beneath; 0 if it may open now. */
export const untilCalm = (rest = CALM): number => Math.max(0, TouchDispatcher.Ins.touchedAt + rest - Date.now()) / 1000;

/** Whether no tap is cut off by what opens now. Who has just left something mostly goes on to the next thing. */
export function isCalm(rest = CALM): boolean {
  const { touchedAt } = TouchDispatcher.Ins;
  return !untilCalm(UIMgr.Ins.leftAt >= touchedAt ? STAY : rest);
}

/** The finger taps on and on: what waits for it to rest has waited long enough. */
export const isRestless = (): boolean => !isCalm() && ins(Homecoming).hasWaited();

/** Reports, news and offers, until they open. */
class Homecoming {
  /** By what was asked: once is enough. */
  private readonly waiting = new Map<() => unknown, { of: ViewRef; open: () => void; kind: Comes }>();
  calmUntil = 0;
  /** When the player came into the game. */
  beganAt = 0;
  /** Since when something waits for the finger. */
  private awaitedFrom = 0;
  private timer = 0;

  constructor() {
    // What the player has missed on the main screen comes first: it opens as he arrives.
    const later = (_event: number, [name]: [string, boolean?]): void => {
      if (!HERALDS.includes(name)) TimeMgr.Ins.callFew(() => this.look());
    };
    for (const event of [UIEventType.TweenPlayDone, UIEventType.Close] as const) UIMgr.Ins.addListener(event, later);
  }

  /** What waits for a finger that taps on and on has waited long enough. */
  hasWaited(): boolean {
    const { tappedFrom } = TouchDispatcher.Ins;
    if (this.awaitedFrom < tappedFrom) this.awaitedFrom = Date.now();
    return Date.now() - this.awaitedFrom > PATIENCE;
  }

  add(of: ViewRef, asked: () => unknown, kind: Comes): void {
    const open = (): void => {
      this.waiting.delete(asked);
      if (asked() === false) TimeMgr.Ins.callFew(() => this.look());
      else disturbed();
    };
    if (!this.waiting.has(asked)) this.waiting.set(asked, { of, open, kind });
    this.look();
  }

  look(): void {
    const hasActed = TouchDispatcher.Ins.touchedAt >= this.beganAt;
    const [next] = [...this.waiting.values()].filter(({ kind }) => hasActed || kind !== Comes.Offer).sort((a, b) => a.kind - b.kind);
    // It may be on its way, or another one in the same view.
    if (!next || UIMgr.Ins.isDue(next.of) || isAway(next.kind, HERALDS)) return;
    const isEarly = (): boolean => next.kind >= Comes.News && isDisturbed();
    if (isEarly()) return;
    const isAnnounced = HERALDS.some((name) => UIMgr.Ins.isOpen(name));
    const rest = untilCalm(STAY) || ((isAnnounced || SocketMgr.Ins.underWay.length) && ANSWERS);
    // On its way another one may come before it.
    const isOvertaken = (): boolean => isEarly() && [...this.waiting.values()].includes(next);
    if (!rest) return openAtHome(next.of, next.open, next.kind, isOvertaken);
    this.timer ||= TimeMgr.Ins.callLater(rest, () => {
      this.timer = 0;
      this.look();
    });
  }
}

/** The main screen is free again. */
export const comeHome = (): void => ins(Homecoming).look();

/** The game begins: offers wait for the first tap. */
export const beginHome = (): void => void (ins(Homecoming).beganAt = Date.now());

/** Something has come by itself a short while ago. */
export const isDisturbed = (): boolean => Date.now() < ins(Homecoming).calmUntil;

/** Something has come by itself. */
export function disturbed(): void {
  ins(Homecoming).calmUntil = Date.now() + PAUSE;
}
