import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { UILayerType } from "@/extension/view/ViewEnums";

/** Whether the client has a screen of that name. */
export const hasScreen = (name: string): boolean => !!ClassUtils.getClass(name);

/** Opens another feature's screen by name; one that is still to come says so. */
export function openScreen(name: string, data?: unknown, layer = UILayerType.View): void {
  if (hasScreen(name)) UIMgr.Ins.open(name, layer, data);
  else PopMgr.Ins.show(i18n("敬请期待"));
}
