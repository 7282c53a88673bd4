import { areScreensComing } from "@/core/agent/gameCode";
import { UIMgr, type ViewRef } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { UILayerType } from "@/extension/view/ViewEnums";

/**
 * Opens a screen. Those of other features go by name, and so do those that the main screen needn't bring along. If it doesn't exist yet, a
 * message says so.
 */
export function openScreen(screen: ViewRef, data?: unknown, layer = UILayerType.View): void {
  if (typeof screen !== "string" || ClassUtils.getClass(screen) || areScreensComing()) UIMgr.Ins.open(screen, layer, data);
  else PopMgr.Ins.show(i18n("敬请期待"));
}

/** Opens a screen, and calls back once it has closed, even if the player leaves it while it's still loading. */
export function openThen(screen: ViewRef, data: unknown, done: () => void): void {
  UIMgr.Ins.whenClosed(ClassUtils.getClassName(screen), done);
  openScreen(screen, data);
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
