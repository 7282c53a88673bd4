import { expect, test } from "vitest";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { type TabData, TabBarItemComponent } from "@/component/ui/TabBarItemComponent";
import type { NodeData } from "@/engine/Prefab";
import { Phase, Stage } from "@/engine/Stage";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { NoticeImg } from "@/module/notice/NoticeImg";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { show, step, tap } from "../support/scene";

const tab: NodeData = {
  size: [100, 50],
  GameButton: { ClickSound: "" },
  TabBarItemComponent: {
    textLabel: { $: "caption.GameLabel" },
    iconSprite: { $: "icon.GameSprite" },
    backgroundSprite: { $: ".GameSprite" },
    textColorSelected: "0xff0000",
    textColorNormal: "",
  },
  GameSprite: { fit: true, source: "prefab's" },
  children: { icon: { GameSprite: {} }, caption: { color: "#00ff00", GameLabel: {} }, noticeParent: {} },
};

/** Two bars of tabs with the same red dots. */
function bars(tabs: TabData[], more: object = {}): TabBarComponent[] {
  Stage.Ins.on(Phase.Update, (dt) => UpdateMgr.Ins.onUpdate(dt));
  const bar = (y: number): NodeData => ({ at: [0, y], row: 0, TabBarComponent: { tabItemPrefab: { $prefab: "tab" }, ...more } });
  const scene = show({ templates: { tab }, children: { marker: { size: [10, 10] }, one: bar(0), two: bar(200) } });
  return ["one", "two"].map((name) => {
    const found = scene.find(name)!.getComponent(TabBarComponent)!;
    found.data = tabs.map((one) => ({ ...one }));
    return found;
  });
}

const item = (bar: TabBarComponent, index: number): TabBarItemComponent => bar.node.children[index]!.getComponent(TabBarItemComponent)!;

test("a tap selects a tab, tells the owner and then the first record that wants to hear; a second tap may deselect", () => {
  const told: unknown[] = [];
  const onClick = (name: string) => (index: number) => told.push(name, index);
  const [bar] = bars([{ index: 5 }, { index: 7 }, { index: 7, onClick: onClick("b") }, { index: 7, onClick: onClick("c") }], {
    canDisselect: true,
  });
  bar!.onItemSelectCallback = (index, record) => told.push("owner", index, record === bar!.data[1]);
  const nodes = [...bar!.node.children];
  step();
  tap(nodes[2]!);
  tap(nodes[1]!);
  bar!.setIndex(7, false);
  expect(told).toEqual(["owner", 7, true, "b", 7, "owner", TabBarComponent.NONE, false, "b", 7]);
  expect([bar!.node.children, bar!.data.map((one) => one.isSelected)]).toEqual([nodes, [false, true, true, true]]);
});

test("a tab draws its record in the look of its state, and leaves the prefab's where the record says nothing", () => {
  const [bar] = bars([
    { index: 0, text: "a", icon: "i", iconSelect: "s", backgroundSelected: "", background: "b" },
    { index: 1, text: "b", icon: "i", fontFixedColor: "#0000ff" },
  ]);
  const look = (index: number): unknown[] => {
    const { iconSprite, backgroundSprite, textLabel } = item(bar!, index);
    return [iconSprite!.source, backgroundSprite!.source, textLabel!.node.color];
  };
  expect([look(0), look(1)]).toEqual([["i", "b", 0x00ff00], ["i", "prefab's", 0x0000ff]]);
  bar!.setIndex(0);
  expect(look(0)).toEqual(["s", "", 0xff0000]);
});

test("a bar takes its tabs before it shows, and its template is none of them", () => {
  const bar: NodeData = { TabBarComponent: { tabItemNode: { $: "template" } }, children: { template: { TabBarItemComponent: {} } } };
  const scene = show({ children: { page: { active: false, children: { bar } } } });
  const { node, tabItemNode } = Object.assign(scene.find("bar")!.getComponent(TabBarComponent)!, { data: [{ index: 0 }] });
  scene.find("page")!.active = true;
  expect([node.children.length, node.children.includes(tabItemNode!)]).toEqual([1, false]);
});

test("the red dot follows the newest record, and a hidden tab takes no other one's along", () => {
  const [one, two] = bars([{ index: 0, notice: 11 }]);
  const dots = (): boolean[] => [one, two].map((bar) => !!bar!.node.find(NoticeImg.NodeName));
  for (const key of [11, 12, 13]) NoticeMgr.Ins.registerCB(key, () => true);
  NoticeMgr.Ins.updateNotice([11, 12, 13]);
  one!.setData([{ index: 0, notice: 12 }]);
  step(0.2);
  expect(dots()).toEqual([false, false]);
  step(0.2);
  expect(dots()).toEqual([true, true]);
  // A key lights one dot only: the other bar takes it from the first.
  two!.setData([{ index: 0, notice: 12 }]);
  step(0.4);
  expect(dots()).toEqual([false, true]);
  one!.node.active = false;
  expect(dots()).toEqual([false, true]);
  two!.setData([{ index: 0, notice: 13 }]);
  two!.node.active = false;
  step(0.4);
  expect(dots()).toEqual([false, false]);
  two!.node.active = true;
  step(0.4);
  expect(dots()).toEqual([false, true]);
});

test("the marker slides to the selected tab, and the selected icon bobs until another is chosen", () => {
  const [bar] = bars([{ index: 0, icon: "a", needFlowEffect: true }, { index: 1 }]);
  bar!.selectNode = Stage.Ins.scene!.find("marker");
  bar!.setIndex(0);
  step(0.5);
  expect([bar!.selectNode!.x, item(bar!, 0).iconSprite!.node.y]).toEqual([-50, expect.closeTo(15, 0)]);
  bar!.setIndex(1);
  step(0.5);
  expect([bar!.selectNode!.x, item(bar!, 0).iconSprite!.node.y]).toEqual([50, 0]);
});
