import { UIMgr } from "@/core/manager/UIMgr";
import { ins } from "@/extension/basecore/state";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";

/** Milliseconds until the next one may disturb. */
const PAUSE = 5 * 60_000;

/** Another screen has taken the place of the main one, or something lies over it. */
function isAway(): boolean {
  const screen = UIMgr.Ins.getTopView(UILayerType.FullScreen);
  return (!!screen && screen.name !== "HangUpView") || !!UIMgr.Ins.getTopView(UILayerType.View);
}

class Homecoming {
  readonly waiting: (() => void)[] = [];
  calmUntil = 0;

  constructor() {
    // What the player has missed on the main screen comes first: it opens as he arrives.
    const later = (): void => void TimeMgr.Ins.callFew(() => this.look());
    for (const event of [UIEventType.TweenPlayDone, UIEventType.Close] as const) UIMgr.Ins.addListener(event, later);
  }

  look(): void {
    if (!this.waiting.length || isAway() || isDisturbed()) return;
    disturbed();
    this.waiting.shift()!();
  }
}

/** Something has come by itself a short while ago. */
export const isDisturbed = (): boolean => Date.now() < ins(Homecoming).calmUntil;

/** Something has come by itself. */
export function disturbed(): void {
  ins(Homecoming).calmUntil = Date.now() + PAUSE;
}

/**
 * For what comes by itself and would disturb: at once, or when the player comes back to the main screen, and a while after the
 * one before.
 */
export function whenHome(act: () => void, isUrgent = false): void {
  if (isUrgent) ins(Homecoming).waiting.unshift(act);
  else ins(Homecoming).waiting.push(act);
  ins(Homecoming).look();
}
