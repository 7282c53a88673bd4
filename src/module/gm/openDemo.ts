import { UIMgr } from "@/core/manager/UIMgr";
import type { BaseView } from "@/core/view/BaseView";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { UILayerType } from "@/extension/view/ViewEnums";
import { menuStates } from "../common/states/menuStates";

/** Opens a screen with its demo data. Throws if the player has nothing to show there. */
export function openDemo(name: string): void {
  const { demo } = ClassUtils.getClass(name) as unknown as typeof BaseView;
  const data: unknown = typeof demo === "function" ? demo() : demo;
  const isIncomplete = data?.constructor === Object && Object.values(data).some((value) => value == null);
  if (isIncomplete) throw new Error(`nothing to show in ${name}`);
  const isOfMenu = Object.values(menuStates).some(({ viewName }) => viewName === name);
  UIMgr.Ins.open(name, isOfMenu ? UILayerType.FullScreen : UILayerType.View, data);
}
