import { UIMgr, type ViewRef } from "@/core/manager/UIMgr";
import type { BaseView } from "@/core/view/BaseView";
import { isRunning } from "@/core/view/running";
import { CALM, TouchDispatcher } from "@/engine/Touch";
import { port } from "@/extension/basecore/port";
import { ins } from "@/extension/basecore/state";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";

/** What comes by itself on the main screen; the first kinds come first. */
export enum Comes {
  /** A boss has fallen. */
  Victory,
  /** It goes on with that, and at once. */
  Sequel,
  /** What else the player has achieved. */
  Deed,
  /** What an absence has brought. It comes as the player comes home, and so does all that follows here: one at a time. */
  Report,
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

/** A list of the main screen is unfolded, and lies over it. */
export const isUnfolded = (list: string): boolean => !!UIMgr.Ins.getView("HangUpView")?.getElm(list)?.activeInHierarchy;
/** Its offers or its menu. */
export const isListOut = (): boolean => ["more_list", "LEFT"].some(isUnfolded);

/** Another screen is about to take the place of the main one. */
export const isLeaving = port(() => false);

type Over = BaseView | undefined;

/**
 * Another screen takes the place of the main one, or a window, the party or the wait for a lost link lies over it; the tutorial's
 * finger doesn't count.
 */
export function isElsewhere(...but: Over[]): boolean {
  const { Ins } = UIMgr;
  const screen = Ins.getTopView(UILayerType.FullScreen);
  const over = [UILayerType.View, UILayerType.ExtGame].flatMap((layer) => Ins.viewsOn(layer));
  const hasLeft = !!screen && (screen.name !== "HangUpView" || isLeaving());
  return hasLeft || !!Ins.coverPanel || over.some((view) => !but.includes(view) && view.name !== "GuideView");
}

/** The same, or one of its own lists, a fight, the tutorial or a story lie over it. */
export function isAway(...but: Over[]): boolean {
  const over = [UILayerType.ExtGame, UILayerType.Tooltip].flatMap((layer) => UIMgr.Ins.viewsOn(layer));
  return isElsewhere(...but) || isRunning() || isListOut() || over.some((view) => !but.includes(view));
}

/** The tutorial hints at something, and forces nobody. */
export const isHinted = port(() => false);

/** Whether the player is elsewhere for what comes by itself. A hint makes way for what he has done. */
export function isBusy(kind: Comes, ...but: Over[]): boolean {
  const hint = kind <= Comes.Report && isHinted() ? UIMgr.Ins.getView("GuideView") : undefined;
  return isAway(hint, ...but);
}

/** Seconds until nothing that opens takes a tap meant for what lies beneath; 0 if it may open now. */
export const untilCalm = (rest = CALM): number => Math.max(0, TouchDispatcher.Ins.touchedAt + rest - Date.now()) / 1000;

/** The player sees how the team fights a boss. */
export const isBossFought = port(() => false);
/** They announce one, and go by themselves: that brings nobody home. */
const HERALDS: readonly string[] = ["BattleBossDescView", "BattleBossTipView"];
const herald = (): BaseView | undefined => HERALDS.map((name) => UIMgr.Ins.getView(name)).find(Boolean);

/** Whether no tap is cut off by what opens now. Who has just left something mostly goes on to the next thing. */
export function isCalm(rest = CALM): boolean {
  const { touchedAt } = TouchDispatcher.Ins;
  return !untilCalm(UIMgr.Ins.leftAt >= touchedAt ? STAY : rest);
}

/** The finger taps on and on: what waits for it to rest has waited long enough. */
export const isRestless = (): boolean => !isCalm() && ins(Homecoming).hasWaited();

/** They fly over the main screen. */
const BANNERS = ["CommonEffectView", "HangupSectionPassEffect"] as const;

/** The tutorial has the player tap somewhere, though its finger may be away for a moment. */
export const isForced = port(() => false);

/** Has `open` open a view on the main screen, under no finger that taps nor a banner that flies; news and offers over no boss. */
export function openAtHome(of: ViewRef, open: () => void, kind = Comes.News): void {
  const isNews = kind >= Comes.News;
  const isKept = (): boolean => BANNERS.some((name) => UIMgr.Ins.isOpen(name)) || (isNews && isBossFought());
  // A sequel follows at once.
  const rest = kind === Comes.Sequel ? 0 : CALM;
  const isCut = (): boolean => !isCalm(rest) && !(kind <= Comes.Deed && ins(Homecoming).hasWaited());
  UIMgr.Ins.openUnasked(of, open, () => !isBusy(kind) && !isKept() && !isCut() && !(isNews && isForced()), kind);
}

class Homecoming {
  readonly waiting: { of: ViewRef; open: () => void; kind: Comes }[] = [];
  calmUntil = 0;
  /** When the player came into the game. */
  beganAt = 0;
  /** Since when something waits for the finger. */
  private awaitedFrom = 0;
  /** What was let in last: it may still wait to open. */
  private last: { of: ViewRef; kind: Comes } | undefined;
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

  look(): void {
    const hasActed = TouchDispatcher.Ins.touchedAt >= this.beganAt;
    const next = this.waiting.filter(({ kind }) => hasActed || kind !== Comes.Offer).sort((a, b) => a.kind - b.kind)[0];
    if (!next || isBusy(next.kind, herald()) || (next.kind !== Comes.Report && isDisturbed())) return;
    // What is on its way may come before it.
    const isBehind = !!this.last && this.last.kind <= next.kind && UIMgr.Ins.isDue(this.last.of);
    const rest = untilCalm(STAY) || ((isBehind || herald() || SocketMgr.Ins.underWay.length) && ANSWERS);
    if (rest) {
      this.timer ||= TimeMgr.Ins.callLater(rest, () => {
        this.timer = 0;
        this.look();
      });
      return;
    }
    this.waiting.splice(this.waiting.indexOf(next), 1);
    this.last = next;
    const open = (): void => {
      disturbed();
      next.open();
    };
    openAtHome(next.of, open, next.kind);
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

/**
 * For all that comes by itself and would disturb: as soon as the player is on the main screen with nothing over it and his finger
 * at rest, and a while after the one before.
 */
export function whenHome(of: ViewRef, open: () => void, kind = Comes.Offer): void {
  ins(Homecoming).waiting.push({ of, open, kind });
  ins(Homecoming).look();
}
