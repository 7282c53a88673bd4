import { expect, test, vi } from "vitest";
import { ItemSelecter } from "@/component/ui/item/ItemSelecter";
import { MultOptGroup, MultOptGroupTypes } from "@/component/ui/MultOptGroup";
import { ListEvent } from "@/component/ui/list/ListEvent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import type { Node } from "@/engine/Node";
import { until } from "../support/client";
import { at, finger, step, tap } from "../support/scene";
import { startViews } from "../support/views";

/** Puts a shared prefab on the canvas. */
async function place(name: string): Promise<Node> {
  startViews();
  let node: Node | undefined;
  ResourceManager.sInstance.load(`resources/prefabs/common/${name}`, Prefab, (_, prefab) => (node = prefab!.instantiate()));
  await until(() => node);
  Stage.Ins.scene!.addChild(node!);
  step();
  return node!;
}

test("a picked number is whole and within its bounds, however it was chosen", async () => {
  const picker = (await place("mult_opt_group")).getComponent(MultOptGroup)!;
  const told: unknown[] = [];
  vi.spyOn(PopMgr.Ins, "show").mockImplementation((text) => void told.push(text));
  picker.addListener(MultOptGroupTypes.NumberChanged, (_, [num]) => told.push(num));
  Object.assign(picker, { min: 1, max: 25, num: 99, maxTips: "no more" });
  expect([picker.num, picker.eidtBox!.string]).toEqual([25, "25"]);
  picker.decorateTipsFunc = (num) => `costs ${num * 5}`;
  for (const button of ["minBtn", "a10Btn", "a10Btn", "a1Btn", "a10Btn", "maxBtn", "m1Btn", "m10Btn", "minBtn", "m1Btn"] as const) {
    tap(picker[button]!.node);
    told.push("/");
  }
  expect(told.splice(0).join(" ")).toBe("1 / 11 / 21 / 22 / no more 25 / / 24 / 14 / 1 / /");
  const typed = ["7", "", "abc", "2.5", "-3", "1000"].map((text) => {
    picker.eidtBox!.focus();
    picker.max = 25;
    picker.eidtBox!.enter(text);
    told.push("/");
    picker.eidtBox!.blur();
    return Number(picker.eidtBox!.string);
  });
  expect(typed).toEqual([7, 1, 1, 2, 1, 25]);
  // The price follows at once.
  expect(told.join(" ")).toBe("7 / 1 / / 2 / 1 / 25 / no more");
  expect(picker.tips!.string).toBe("costs 125");
});

test("a held button steps on to the end, and tells so once", async () => {
  const picker = (await place("mult_opt_group")).getComponent(MultOptGroup)!;
  const tips = vi.spyOn(PopMgr.Ins, "show");
  picker.max = 5;
  const one = finger();
  one.down(at(picker.a1Btn!.node));
  step(0.65);
  expect(picker.num).toBe(4);
  step(1);
  one.up(at(picker.a1Btn!.node));
  expect([picker.num, tips.mock.calls.length]).toEqual([5, 1]);
  one.down(at(picker.a1Btn!.node));
  step(2);
  one.up(at(picker.a1Btn!.node));
  expect([picker.num, tips.mock.calls.length]).toEqual([5, 2]);
});

test("an item to choose tells its list, and one that only shows has no toggle", async () => {
  const cell = (await place("item_selecter")).getComponent(ItemSelecter)!;
  const told: unknown[] = [];
  cell.node.on(ListEvent.ListItemTouched as string, (index: number, select: boolean) => told.push(index, select));
  cell.index = 3;
  cell.data = { type: 3, code: 30000001, num: 2, selectEnable: true, isSelect: false };
  tap(cell.ui.toggle.node);
  expect(told).toEqual([3, true]);
  cell.data = { ...cell.data, selectEnable: false };
  expect(cell.ui.toggle.node.active).toBe(false);
});
