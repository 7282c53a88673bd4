import { expect, test, vi } from "vitest";
import { BtnFuncCompoment, BtnFuncType, BtnQuickSet } from "@/component/ui/BtnFuncCompoment";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ins } from "@/extension/basecore/state";
import { show, tap } from "../support/scene";

let told: unknown[];

class BarkCounter {
  static get Ins(): BarkCounter {
    return ins(BarkCounter);
  }

  static bark = (...args: unknown[]): void => void told.push("class", ...args);
  bark = (...args: unknown[]): void => void told.push("instance", ...args);
  nameOf = (node: Node): string => node.name;
}
RefClass(BarkCounter);

test.each<[set: Partial<BtnFuncCompoment>, told: unknown[]]>([
  [{ _quickSet: BtnQuickSet.Open, _paramsList: ['{"a":1}'] }, ["jump", "BarkCounter", { a: 1 }]],
  [{ _quickSet: BtnQuickSet.Close }, ["close", "BarkCounter"]],
  [{ _type: BtnFuncType.Instance, _funcName: "bark", _paramsList: ["2", "['b']"], _parseParams: true }, ["instance", 2, ["b"]]],
  [{ _type: BtnFuncType.Func, _funcName: "bark" }, ["class"]],
  [{ _type: BtnFuncType.View, _funcName: "bark" }, ["view"]],
  [{ _type: BtnFuncType.Instance, _funcName: "bark", _paramFunc: "nameOf" }, ["instance", "btn"]],
])("a tap does what the prefab says: %j", (set, expected) => {
  told = [];
  vi.spyOn(JumpMgr.Ins, "jumpTo").mockImplementation((...args) => !!told.push("jump", ...args));
  vi.spyOn(UIMgr.Ins, "close").mockImplementation((...args) => void told.push("close", ...args));
  vi.spyOn(UIMgr.Ins, "getView").mockReturnValue({ bark: () => told.push("view") } as never);
  const node = show({ children: { btn: { size: [50, 50], GameButton: {}, BtnFuncCompoment: { _viewName: "BarkCounter" } } } }).find("btn")!;
  Object.assign(node.getComponent(BtnFuncCompoment)!, { _customEventNode: node, ...set });
  tap(node);
  expect(told).toEqual(expected);
});
