import { JumpMgr } from "@/core/manager/JumpMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Node } from "@/engine/Node";
import { ClassUtils, RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";

/** What `_viewName` refers to. */
export enum BtnFuncType {
  None = 0,
  /** The open screen. */
  View = 1,
  /** The class's singleton. */
  Instance = 2,
  /** The class itself, for its static functions. */
  Func = 3,
}

export enum BtnQuickSet {
  None = 0,
  Open = 1,
  Close = 2,
}

type Target = Record<string, (...args: unknown[]) => unknown>;

/** Lets a prefab define what a tap on its button does, without code. */
@RefClass
export class BtnFuncCompoment extends BaseComponent {
  _viewName = "";
  _funcName = "";
  _type = BtnFuncType.None;
  /** Opens or closes the screen instead of calling a function. */
  _quickSet = BtnQuickSet.None;
  /** Arguments as JSON. */
  _paramsList: readonly string[] = [];
  /** Whether these texts may use single quotes. */
  _parseParams = false;
  /** Function of the same target that returns the arguments instead. It receives `_customEventNode`. */
  _paramFunc = "";
  _customEventNode: Node | null = null;

  override onEnable(): void {
    this.onPress(this, this.run);
  }

  private run(): void {
    const { _viewName, _funcName, _quickSet } = this;
    if (_quickSet === BtnQuickSet.Close) return UIMgr.Ins.close(_viewName);
    const target = this.findTarget();
    const args = this.readArguments(target);
    if (_quickSet === BtnQuickSet.Open) JumpMgr.Ins.jumpTo(_viewName, args[0]);
    else if (target?.[_funcName]) target[_funcName](...args);
    else this.logWarning(`${this.node.name}: ${_viewName} has no ${_funcName} now`);
  }

  private findTarget(): Target | undefined {
    if (this._type === BtnFuncType.View) return UIMgr.Ins.getView(this._viewName) as unknown as Target | undefined;
    const cls = ClassUtils.getClass(this._viewName) as unknown as (Target & { Ins?: Target }) | undefined;
    return this._type === BtnFuncType.Instance ? cls?.Ins : cls;
  }

  private readArguments(target: Target | undefined): unknown[] {
    if (!this._paramFunc) return this._paramsList.map((text) => JSON.parse(this._parseParams ? text.replaceAll("'", '"') : text));
    // The function returns one argument or a list of them.
    return [target?.[this._paramFunc]?.(this._customEventNode)].flat();
  }
}
