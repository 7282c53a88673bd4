import { expect, test, vi } from "vitest";
import { PropertyColorLO } from "@/config/item";
import { UIMgr } from "@/core/manager/UIMgr";
import { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import "@/module/common/itemDetails";
import { ResourceBarComponent, ResourseBarItemComponent } from "@/module/common/ResourceBarComponent";
import { RESOURCE_BAR_WAY_CONFIG } from "@/module/common/ResourceBarConfig";
import { WalletModule } from "@/module/wallet/WalletModule";
import { until } from "../support/client";
import { step, tap } from "../support/scene";
import { fillTable } from "../support/tables";
import { startViews } from "../support/views";

test("a resource bar follows what the player holds, and leads to where there is more", async () => {
  startViews();
  fillTable(PropertyColorLO, [{ type: 1, code: 1, icon: "a" }, { type: 1, code: 2, icon: "b", re_code: 7 }]);
  let bar: ResourceBarComponent | undefined;
  ResourceManager.sInstance.load("resources/prefabs/common/resource_bar", Prefab, (_, prefab) => {
    const node = prefab!.instantiate();
    Stage.Ins.scene!.addChild(node);
    bar = node.getComponent(ResourceBarComponent)!;
  });
  await until(() => bar);
  bar!.setData({ data: [[1, 1, true], [1, 2]], costs: [[1, 2, 50]] });
  step();
  const cells = bar!.node.getComponentsInChildren(ResourseBarItemComponent);
  const look = (): unknown[] =>
    cells.map(({ ui, notEnoughColor }) => [ui.labelNum.string, ui.labelNum.node.color === notEnoughColor, ui.buttonAdd.node.active]);
  expect(look()).toEqual([
    ["0", false, true],
    ["0", true, false],
  ]);
  WalletModule.Ins.setCurrency(1, 5);
  WalletModule.Ins.setCurrency(7, 50);
  expect(look()).toEqual([["5", false, true], ["50", false, false]]);
  bar!.node.active = false;
  WalletModule.Ins.setCurrency(1, 6);
  expect(look()[0]).toEqual(["5", false, true]);
  bar!.node.active = true;
  expect(look()[0]).toEqual(["6", false, true]);

  const open = vi.spyOn(UIMgr.Ins, "open").mockImplementation(() => undefined as never);
  tap(cells[0]!.ui.buttonAdd.node);
  RESOURCE_BAR_WAY_CONFIG.value[1]![1]!.isOpen = () => false;
  expect(bar!.getDetialFun(1, 1)).toBeUndefined();
  tap(cells[0]!.ui.buttonAdd.node);
  tap(cells[1]!.node);
  const opened = open.mock.calls.map(([view]) => (typeof view === "string" ? view : (view as { name: string }).name));
  expect(opened).toEqual(["RechargeView", "ItemDetailView", "ItemSimpleDetailView"]);
});
