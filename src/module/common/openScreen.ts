import { areScreensComing } from "@/core/agent/gameCode";
import { UIMgr, type ViewRef } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { UILayerType } from "@/extension/view/ViewEnums";

/** Opens a screen; those of other features by name. If it doesn't exist yet, a message says so. */
export function openScreen(screen: ViewRef, data?: unknown, layer = UILayerType.View): void {
  if (typeof screen !== "string" || ClassUtils.getClass(screen) || areScreensComing()) UIMgr.Ins.open(screen, layer, data);
  else PopMgr.Ins.show(i18n("敬请期待"));
}

/**
 * Returns a function that tells whether the player is still on the current screen, and not about to leave it. Check it before a reply opens
 * something.
 */
export function stillHere(): () => boolean {
  // Views that let taps through don't count.
  const here = UIMgr.Ins.openedByPlayer.findLast(({ isBlockInputEvents }) => isBlockInputEvents);
  return () => {
    const { openedByPlayer } = UIMgr.Ins;
    const [now, ...next] = openedByPlayer.slice(openedByPlayer.indexOf(here!));
    return !here || (now === here && !next.some(({ isOpaque }) => isOpaque));
  };
}
