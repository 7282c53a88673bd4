import { areScreensComing } from "@/core/agent/gameCode";
import { UIMgr, type ViewRef } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { UILayerType } from "@/extension/view/ViewEnums";

/** Opens a screen: another feature's by name. One that is still to come says so. */
export function openScreen(screen: ViewRef, data?: unknown, layer = UILayerType.View): void {
  if (typeof screen !== "string" || ClassUtils.getClass(screen) || areScreensComing()) UIMgr.Ins.open(screen, layer, data);
  else PopMgr.Ins.show(i18n("敬请期待"));
}

/**
 * Tells later whether the player is still where he is now, and not on his way to another screen either: what he has asked the
 * server for here opens nothing elsewhere.
 */
export function stillHere(): () => boolean {
  // He can't be where taps go through.
  const here = UIMgr.Ins.trail.findLast(({ isBlockInputEvents }) => isBlockInputEvents);
  return () => {
    const { trail } = UIMgr.Ins;
    const [now, ...next] = trail.slice(trail.indexOf(here!));
    return !here || (now === here && !next.some(({ isOpaque }) => isOpaque));
  };
}
