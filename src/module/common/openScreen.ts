import { areScreensComing } from "@/core/agent/gameCode";
import { UIMgr, type ViewRef } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import type { BaseView } from "@/core/view/BaseView";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { UILayerType } from "@/extension/view/ViewEnums";

/** Opens a screen: another feature's by name. One that is still to come says so. */
export function openScreen(screen: ViewRef, data?: unknown, layer = UILayerType.View): void {
  if (typeof screen !== "string" || ClassUtils.getClass(screen) || areScreensComing()) UIMgr.Ins.open(screen, layer, data);
  else PopMgr.Ins.show(i18n("敬请期待"));
}

/** Tells later whether the player is still where he is now: what he has asked the server for here opens nothing elsewhere. */
export function stillHere(): () => boolean {
  const { Ins } = UIMgr;
  const isShown = ({ name }: BaseView): boolean => Ins.isOpenAndShowed(name);
  const here = [UILayerType.FullScreen, UILayerType.View].flatMap((layer) => Ins.viewsOn(layer)).findLast(isShown);
  return () => !here || (isShown(here) && here.root.isInSight);
}
