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
