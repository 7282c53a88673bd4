import { type AnyClass, ClassUtils } from "@/extension/basecore/ClassUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { port } from "@/extension/basecore/port";
import { ins } from "@/extension/basecore/state";
import { BaseLog } from "@/extension/log/BaseLog";
import { UILayerType } from "@/extension/view/ViewEnums";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { areScreensComing } from "../agent/gameCode";
import { BaseView } from "../view/BaseView";
import { UIMgr, type ViewClass, type ViewRef } from "./UIMgr";

export const jumpPorts = {
  /** Opens the page of an activity. */
  openActivity: port((_code: number): void => {}),
};

/** Where a feature id leads: a view class, its registered name, or a function. */
export type JumpTarget = ViewClass | string | (() => void);

/** Views of the developer console. A jump can't open them by name. */
const CONSOLE = /^(GM|Profiler)/;

/** Whether a class is the base class or derives from it, by registered names; a plain function never is. */
export function jsInstanceof(cls: unknown, base: AnyClass): boolean {
  const name = ClassUtils.getClassName(base);
  for (let ancestor = cls; typeof ancestor === "function" && ancestor.prototype; ancestor = Object.getPrototypeOf(ancestor)) {
    if (ClassUtils.getClassName(ancestor as AnyClass) === name) return true;
  }
  return false;
}

/** Opens the screens of features. */
export class JumpMgr extends BaseLog {
  static get Ins(): JumpMgr {
    return ins(JumpMgr);
  }

  /** Feature ids above it are activity codes. */
  readonly _activityCode = 100000;
  /** Features that close all open screens first. */
  readonly needToCloseOthers: readonly number[] = [Feature.CityMain, Feature.Hero, Feature.Risk, Feature.Bag, Feature.Guild];
  private readonly targets = new Dictionary<number, JumpTarget>();

  /** Returns true if a view was opened or a jump function was run, but false for activities, which may be closed. */
  jumpTo(target: number | string | ViewClass | null | undefined, data?: unknown): boolean {
    if (!target) return false;
    if (typeof target !== "number") return this.open(target, data);

    if (this.needToCloseOthers.includes(target)) UIMgr.Ins.closeAllViewAndPanel();
    if (target > this._activityCode) {
      jumpPorts.openActivity(target % this._activityCode);
      return false;
    }
    const destination = this.getModuleJumpConfig(target);
    if (!destination) {
      this.log(`模块${target}跳转配置不存在`);
      return false;
    }
    if (typeof destination === "string" || jsInstanceof(destination, BaseView)) return this.open(destination as ViewRef, data);
    (destination as () => void)();
    return true;
  }

  addModuleJumpConfig(id: number, target: JumpTarget): void {
    if (this.targets.contains(id)) this.log(`模块${id}跳转配置已存在`);
    else this.targets.add(id, target);
  }

  remoModuleJumpConfig(id: number, target: JumpTarget): void {
    if (this.getModuleJumpConfig(id) === target) this.targets.remove(id);
  }

  getModuleJumpConfig(id: number): JumpTarget | undefined {
    return this.targets.getValue(id);
  }

  /** The second argument has no effect. */
  close(view: ViewRef, _unused = true, skipAnimation = false): void {
    UIMgr.Ins.close(view, skipAnimation);
  }

  private open(view: ViewRef, data: unknown): boolean {
    const cls = typeof view === "string" ? ClassUtils.getClass(view) : view;
    if (typeof view === "string") {
      const isView = cls ? jsInstanceof(cls, BaseView) : areScreensComing();
      if (!isView || CONSOLE.test(view)) {
        this.logWarning("no view to jump to", view);
        return false;
      }
    }
    UIMgr.Ins.open((cls ?? view) as ViewRef, UILayerType.View, data);
    return true;
  }
}
