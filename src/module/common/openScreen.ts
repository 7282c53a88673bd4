import type * as Classes from "@/classes";
import { areScreensComing } from "@/core/agent/gameCode";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import type { BaseView } from "@/core/view/BaseView";
import { type AnyClass, ClassUtils } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { UILayerType } from "@/extension/view/ViewEnums";

/**
 * Opens a screen. Those of other features go by name, and so do those that the main screen needn't bring along. If it doesn't exist yet, a
 * message says so.
 */
export function openScreen<S extends ScreenRef>(screen: S, ...[data, layer = UILayerType.View]: Opening<S>): void {
  if (typeof screen !== "string" || ClassUtils.getClass(screen) || areScreensComing()) UIMgr.Ins.open(screen, layer, data);
  else PopMgr.Ins.show(i18n("敬请期待"));
}

/** Opens a screen, and calls back once it has closed, even if the player leaves it while it's still loading. */
export function openThen<S extends ScreenRef>(screen: S, data: ScreenData<S>, done: () => void): void {
  UIMgr.Ins.whenClosed(ClassUtils.getClassName(screen), done);
  UIMgr.Ins.open(screen, UILayerType.View, data);
}

/**
 * Returns a function that tells whether the player is still on the current screen, and not about to leave it. Check it before a reply opens
 * something.
 */
export function stillHere(): () => boolean {
  // Views that let taps through don't count.
  const screen = UIMgr.Ins.openedByPlayer.findLast(({ isBlockInputEvents }) => isBlockInputEvents);
  return () => {
    if (!screen) return true;
    const { openedByPlayer } = UIMgr.Ins;
    const index = openedByPlayer.indexOf(screen);
    return index >= 0 && !openedByPlayer.slice(index + 1).some(({ isOpaque }) => isOpaque);
  };
}

// What the compiler knows of screens

/** The name of a registered class. Packing and lint list new ones. Only screens can be opened. */
export type ScreenName = keyof typeof Classes;
/** A screen's class or name. */
export type ScreenRef = AnyClass<BaseView> | ScreenName;

interface Opened<A, B, C> {
  onOpening(data: A): void;
  initRunData(data: B): void;
  updateView(data: C): void;
}
type DataFor<S> = S extends AnyClass<Opened<infer A, infer B, infer C>> ? (unknown extends A & B & C ? undefined : A & B & C) : never;
/** The data that a screen takes: those of its `updateView`, `initRunData` and `onOpening`. */
export type ScreenData<S extends ScreenRef> = DataFor<S extends ScreenName ? (typeof Classes)[S] : S>;

/** What follows the screen: nothing has to, unless it needs data. */
type Opening<S extends ScreenRef> = undefined extends ScreenData<S>
  ? [data?: ScreenData<S>, layer?: UILayerType]
  : [data: ScreenData<S>, layer?: UILayerType];
