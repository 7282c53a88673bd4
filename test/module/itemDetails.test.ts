import { beforeEach, expect, test, vi } from "vitest";
import { HeroLO } from "@/config/hero";
import { ItemLO } from "@/config/item";
import { UIMgr } from "@/core/manager/UIMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EntityActionType } from "@/module/common/entites/EntityActionType";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import "@/module/bag/ItemEntity";
import { BagModule } from "@/module/bag/BagModule";
import "@/module/common/itemDetails";
import { ItemDetailView } from "@/module/common/ItemDetailView";
import { ItemSimpleDetailView } from "@/module/common/ItemSimpleDetailView";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { onScreen } from "../support/client";
import { tap } from "../support/scene";
import { fillTable } from "../support/tables";
import { startViews } from "../support/views";

const [PLAIN, CHOICE, FRAGMENT, GIFT, SOLD] = [1, 2, 3, 4, 5];
const loader = (code: number) => EntityDataLoader.Ins.getDataLoaderByTypeCode(3, code)!;

beforeEach(() => {
  startViews();
  const heroes = [[4, 11, 1], [4, 12, 1]];
  fillTable(ItemLO, [
    { id: PLAIN },
    { id: CHOICE, type: 9, useType: 1, effect: JSON.stringify(heroes) },
    { id: FRAGMENT, type: 51 },
    { id: GIFT, type: 11, useType: 1, effect: "[[1,2,5]]" },
    { id: SOLD, type: 11, useType: 1, goodsId: 7 },
  ]);
  fillTable(HeroLO, [{ code: 11 }, { code: 12, obtainCondition: "[3,99]" }]);
});

test.each([
  [[], PLAIN, ""],
  [[], CHOICE, "_Box"],
  [[], FRAGMENT, "_Synthesis"],
  [[""], PLAIN, "_Again"],
  [[""], CHOICE, "_Box"],
  [["_Box"], PLAIN, "_Box_Two"],
  [["_Box", "_Box_Two"], FRAGMENT, "_Box_Three"],
])("over the bubbles %j item %i opens %s", (open, code, expected) => {
  const nameOf = (view: unknown): string => (view as { name: string }).name;
  vi.spyOn(UIMgr.Ins, "isOpen").mockImplementation((view) => open.some((one) => nameOf(view) === `ItemSimpleDetailView${one}`));
  const opened = vi.spyOn(UIMgr.Ins, "open").mockReturnValue(undefined as never);
  loader(code).showDetails(EntityActionType.Detial);
  loader(code).showDetails();
  expect(opened.mock.calls.map(([view]) => nameOf(view))).toEqual([`ItemSimpleDetailView${expected}`, "ItemDetailView"]);
});

test("a choice box shows what can be had by now", async () => {
  const view = UIMgr.Ins.open(ItemSimpleDetailView, UILayerType.View, { data: loader(CHOICE) });
  await onScreen(ItemSimpleDetailView);
  expect(view.ui.gp_reward.dataProvider.map(({ code }) => code)).toEqual([11]);
  expect([view.ui.gp_reward.node.height, view.ui.gp_reward.content.spacingY]).toEqual([160, 20]);
});

test("the player uses as many of an item as they choose", async () => {
  BagModule.Ins.addItem({ code: GIFT, num: 5 });
  const used = vi.spyOn(BagProxy.Ins, "UsePropRequest").mockReturnValue(undefined as never);
  const view = UIMgr.Ins.open(ItemDetailView, UILayerType.View, { data: loader(GIFT) });
  await onScreen(ItemDetailView);
  tap(view.ui.mult_opt_group.maxBtn!.node);
  tap(view.ui.btn_right.node);
  expect([used.mock.calls, view.ui.btn_left.node.active]).toEqual([[[{ code: GIFT, num: 5 }]], false]);
});

test("who holds none of an item can buy it, but not use it", async () => {
  const view = UIMgr.Ins.open(ItemDetailView, UILayerType.View, { data: loader(SOLD) });
  await onScreen(ItemDetailView);
  const { btn_left, btn_right } = view.ui;
  expect([btn_left.node.active, btn_right.node.active, btn_right.string]).toEqual([false, true, "购 买"]);
});
