import { expect, test } from "vitest";
import { ListEvent } from "@/component/ui/list/ListEvent";
import "@/component/ui/list/ListSelectComponent";
import { SLCHelperAdjustPos } from "@/component/ui/list/SLCHelperAdjustPos";
import { SLCHelperButton } from "@/component/ui/list/SLCHelperButton";
import "@/component/ui/list/SLCHelperScale";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import "@/component/ui/list/ScrollerViewHelperRender";
import { Component } from "@/engine/Component";
import { Label } from "@/engine/components/Label";
import { ScrollView } from "@/engine/components/ScrollView";
import type { NodeData } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { at, drag, finger, show, step, tap, tapAtTime } from "../support/scene";

/** Shows its entry as the name of its node. */
@RefClass
class NameCell extends Component {
  set data(entry: string) {
    this.node.name = entry;
  }
}

const names = (count: number, mark = "row"): string[] => Array.from({ length: count }, (_, i) => `${mark}${i}`);

/** A view of 300 by 400 over rows of 100. */
function open(list: NodeData = {}, row: NodeData = {}, content: NodeData = { anchor: [0.5, 1], col: 0 }): ScrollerListComponent {
  const { ScrollerListComponent: settings, ...extra } = list;
  const scene = show({
    templates: { row: { size: [300, 100], ...row } },
    children: {
      list: {
        size: [300, 400],
        ScrollView: {},
        ScrollerListComponent: { itemPrefab: { $prefab: "row" }, ...(settings as object) },
        ...extra,
        children: { content },
      },
    },
  });
  const found = scene.find("list")!.getComponent(ScrollerListComponent)!;
  found.setItemComponent(NameCell);
  return found;
}

/** What the player sees, from the top down. */
const seen = (list: ScrollerListComponent): string[] =>
  [...list.content.children]
    .sort((a, b) => b.y - a.y || a.x - b.x)
    .filter(({ worldRect: r }) => r.y < 200 && r.y + r.height > -200)
    .map(({ name }) => name);

test("of 1,000 entries those in view have items, a few made a frame, which serve again as the list scrolls", () => {
  const list = open({ ScrollerListComponent: { onceCreateCount: 3 } });
  list.dataProvider = names(1000);
  const counts = [1, 2, 3].map(() => (step(), list.content.children.length));
  expect(counts).toEqual([3, 4, 4]);
  expect(seen(list)).toEqual(["row0", "row1", "row2", "row3"]);
  const items = new Set(list.content.children);

  drag({ x: 0, y: 0 }, 0, 150);
  step(3);
  list.scrollToIndex(500, 0.2);
  step(1);
  expect(seen(list)).toEqual(["row500", "row501", "row502", "row503"]);
  list.scrollerView.scrollToBottom();
  step();
  expect([list.beginShowIndex, list.endShowIndex, seen(list)[3]]).toEqual([996, 1000, "row999"]);
  for (const item of list.content.children) items.add(item);
  // While a row leaves at the top, the next one comes in below.
  expect(items.size).toBe(5);
});

test("a refresh reaches the existing items, even while others before them are still missing", () => {
  const list = open({ ScrollerListComponent: { onceCreateCount: 1 } });
  list.dataProvider = names(20);
  list.scrollToIndex(5);
  step();
  list.scrollToIndex(3);
  list.replaceAll(names(20, "new"));
  for (let i = 0; i < 4; i++) step();
  expect(seen(list)).toEqual(["new3", "new4", "new5", "new6"]);
});

test("once an entry is gone, no tap that was meant for another one hits what has moved there", () => {
  const list = open({}, { GameButton: {} });
  list.dataProvider = ["a", "b", "c", "d"];
  step();
  const tapped: string[] = [];
  for (const item of list.content.children) {
    item.getComponent(GameButton)!.addListener(BtnEventType.OnTouchTap, () => tapped.push(item.name));
  }
  const [first, second, third] = [0, 1, 2].map((index) => at(list.getItemByIndex(index)!));
  const now = performance.now();
  tapAtTime(first!, now);
  list.replaceAll(["b", "c", "d"]);
  for (const later of [100, 400]) tapAtTime(third!, now + later);
  expect(tapped).toEqual(["a", "d"]);
  const one = finger();
  one.down(second!);
  list.replaceAll(["c", "d"]);
  one.up(second!);
  expect(tapped).toEqual(["a", "d"]);
});

test("a finger on a row without a button doesn't pick the entry that has moved there", () => {
  const list = open();
  list.dataProvider = ["a", "b", "c"];
  const picked: string[] = [];
  list.addPickListener((entry: string) => picked.push(entry));
  const first = at(list.getItemByIndex(0)!);
  const one = finger();
  one.down(first);
  list.replaceAll(["b", "c"]);
  one.up(first);
  tap(first);
  expect(picked).toEqual(["b"]);
});

test.each<NodeData>([{ col: 0 }, { grid: 0, width: 300 }])("an empty list can be scrolled to its start: %j", (layout) => {
  const list = open({}, {}, { anchor: [0.5, 1], ...layout });
  list.replaceAll([]);
  list.scrollToIndex(0);
  list.replaceAll(names(2));
  step();
  expect(seen(list)).toEqual(["row0", "row1"]);
});

test("a listener to the items' update can scroll or refresh the list at once", () => {
  const list = open();
  list.dataProvider = names(100);
  step();
  const steps = [() => list.scrollToIndex(50), () => list.replaceAll(names(100, "new"))];
  list.addListener(ListEvent.ShowNodeUpdateFinish as number, () => steps.shift()?.());
  list.replaceAll(names(100, "old"));
  step();
  step();
  expect(seen(list)).toEqual(["new50", "new51", "new52", "new53"]);
});

test("a list that grows short while it scrolls on its own stays in view", () => {
  const list = open();
  list.dataProvider = names(100);
  list.scrollToIndex(50, 0.5);
  step(0.2);
  list.replaceAll(names(3));
  step();
  expect([seen(list), list.scrollerView.offsetY]).toEqual([["row0", "row1", "row2"], 0]);
  step(1);
  expect(list.scrollerView.offsetY).toBe(0);
});

test("a refresh stays where the list is, a new fill begins at its start, and what is out of view is shown when it comes", () => {
  const empty = { active: true };
  const list = open();
  list.emptyTip = empty as never;
  const shows = (): [string[], boolean] => (step(), [seen(list), empty.active]);
  list.dataProvider = names(50);
  list.scrollToIndex(20);
  list.updateItem(21, "changed");
  list.updateItem(40, "unseen");
  expect(shows()).toEqual([["row20", "changed", "row22", "row23"], false]);
  expect([list.getItemByIndex(21)?.name, list.getItemByIndex(40)]).toEqual(["changed", null]);
  list.scrollToIndex(39);
  expect(shows()[0]).toEqual(["row39", "unseen", "row41", "row42"]);
  list.replaceAll(names(60, "new"));
  expect(shows()[0]).toEqual(["new39", "new40", "new41", "new42"]);
  list.replaceAll(names(10, "few"));
  expect(shows()[0]).toEqual(["few6", "few7", "few8", "few9"]);
  list.dataProvider = names(10);
  expect(shows()[0][0]).toBe("row0");
  list.replaceAll([]);
  expect(shows()).toEqual([[], true]);
  list.dataProvider = names(10);
  list.onClose();
  expect([...shows(), list.dataProvider, list.beginShowIndex, list.endShowIndex]).toEqual([[], false, [], -1, -1]);
  list.dataProvider = names(2);
  expect(shows()[0]).toEqual(["row0", "row1"]);
});

const across: NodeData = { ScrollView: { horizontal: true, vertical: false } };
test.each<[string, NodeData, NodeData, number, { seen: string[]; first: [number, number]; content: [number, number] }]>([
  [
    "rows with insets",
    {},
    { anchor: [0.5, 1], col: { gap: 20, pad: [0, 20] } },
    10,
    { seen: ["row4", "row5", "row6", "row7"], first: [0, -70], content: [300, 1220] },
  ],
  ["a row of cards", across, { anchor: [0, 0.5], row: 10 }, 10, { seen: ["row4"], first: [150, 0], content: [3090, 100] }],
  [
    "a grid",
    {},
    { anchor: [0.5, 1], width: 600, grid: [0, 10] },
    20,
    { seen: ["row8", "row9", "row10", "row11", "row12", "row13", "row14", "row15"], first: [-150, -50], content: [600, 1090] },
  ],
  [
    "from the bottom up",
    {},
    { anchor: [0.5, 0], col: { gap: 0, fromBottom: true } },
    10,
    { seen: ["row4", "row3", "row2", "row1"], first: [0, 50], content: [300, 1000] },
  ],
])("%s", (_, view, content, count, expected) => {
  const list = open(view, {}, content);
  list.dataProvider = names(count);
  const { x, y } = list.getItemPosition(0);
  list.scrollToIndex(expected.seen[0] === "row8" ? 8 : 4);
  step();
  expect({ seen: seen(list), first: [x, y], content: [list.contentWidth, list.contentHeight] }).toEqual(expected);
});

test("items that don't fill the view stand in its middle", () => {
  const list = open({ ScrollerListComponent: { autoFitCenter: true } });
  const middle = (count: number): number => {
    list.dataProvider = names(count);
    return list.getItemByIndex(0)!.worldRect.y;
  };
  expect([middle(1), middle(2), middle(5)]).toEqual([-50, 0, 100]);
});

test("the first items appear one group after another, and at once if the list scrolls on", () => {
  const told: string[] = [];
  const list = open(
    { ScrollerListComponent: { needPlayAnimation: true, animationInterval: 0.2, oncePlayCount: 2 } },
    { UIAnimationMove: { effectByView: false, openDuration: 0.1 } },
  );
  list.setItemOpenAniStartCallback(({ name }) => told.push(`${name} starts`));
  list.setItemOpenAniCompleteCallback(({ name }) => told.push(`${name} stands`));
  list.setitemOpenAniDoneImmediatelyCallback(({ name }) => told.push(`${name} at once`));
  const run = (seconds: number): string[] => (step(seconds), told.splice(0));
  list.dataProvider = [];
  expect([run(1), list.hasPlayAnimation]).toEqual([[], false]);
  list.dataProvider = names(20);
  expect(run(0.05)).toEqual(["row0 starts", "row1 starts"]);
  expect(list.content.children.map(({ opacity }) => opacity)).toEqual([255, 255, 0, 0]);
  expect(run(0.1)).toEqual(["row0 stands", "row1 stands"]);
  list.scrollToIndex(10);
  expect(run(0.5)).toEqual(["row2 at once", "row3 at once"]);
  expect(seen(list)).toEqual(["row10", "row11", "row12", "row13"]);
  list.dataProvider = names(20);
  expect(run(1)).toEqual([]);
  list.hasPlayAnimation = false;
  list.dataProvider = names(3);
  expect(run(1)).toHaveLength(6);
  expect(list.content.children.map(({ y }) => y)).toEqual([-50, -150, -250]);
});

test("taps tell the entry, except on a button inside an item or one that is switched off", () => {
  const list = open({}, { children: { claim: { at: [100, 0], size: [80, 80], GameButton: {} } } });
  const heard: unknown[] = [];
  const end = list.addItemTouchEvent((_, index, entry) => heard.push([index, entry]));
  list.dataProvider = names(20);
  list.scrollToIndex(5);
  step();
  const item = list.getItemByIndex(6)!;
  tap(at(item, -100));
  tap(at(item, 100));
  drag(at(item), 0, 90);
  step(3);
  expect(heard.splice(0)).toEqual([[6, "row6"]]);
  const button = item.addComponent(GameButton);
  list.scrollToIndex(6);
  step();
  const taps = (): number => (tap(at(list.getItemByIndex(6)!, -100)), heard.splice(0).length);
  const on = taps();
  button.enabled = false;
  const off = taps();
  button.enabled = true;
  end();
  expect([on, off, taps()]).toEqual([1, 0, 0]);
});

test("what is set on the template holds for all items, which start without its past", () => {
  const list = open({}, { size: [300, 50], children: { text: { Label: { string: "one" } } } });
  list.item!.find("text")!.getComponent(Label)!.string = "three";
  list.itemPrefabScale = 2;
  list.dataProvider = names(3);
  step();
  const labels = list.content.children.map((item) => item.find("text")!.getComponent(Label)!);
  expect(labels.map(({ string, node }) => [string, node.parent!.scale, node.width > 0])).toEqual(Array(3).fill(["three", 2, true]));
  expect(new Set([...labels, list.item]).size).toBe(4);
  expect([list.itemHeight, list.contentHeight]).toEqual([100, 300]);
});

test("scrolls are told as they begin and end", () => {
  const list = open();
  const told: number[] = [];
  for (const event of [ListEvent.ScrollBegin, ListEvent.ScrollEnd]) list.addListener(event as number, (type) => told.push(type));
  list.dataProvider = names(20);
  list.scrollToIndex(3, 0.2);
  step(0.1);
  expect(told).toEqual([ListEvent.ScrollBegin]);
  step(0.2);
  expect(told).toEqual([ListEvent.ScrollBegin, ListEvent.ScrollEnd]);
});

test("a list can rest only at its entries, keep a chosen one in view, and draw the middle larger", () => {
  const list = open({
    SLCHelperAdjustPos: { threshold: 20 },
    SLCHelperScale: { threshold: 200, minScale: 0.5 },
    SLCHelperButton: {},
    ListSelectComponent: { selectType: 1 },
  });
  const [snap, button] = [list.getComponent(SLCHelperAdjustPos)!, list.getComponent(SLCHelperButton)!];
  list.dataProvider = names(20);
  step();
  const rest = (): unknown[] => (step(3), [list.scrollerView.offsetY, snap.getIndex()]);
  list.scrollerView.scrollToOffset({ y: 330 }, 0.1);
  expect(rest()).toEqual([300, 3]);
  list.scrollerView.scrollToOffset({ y: 330 }, 0.1);
  expect(rest()).toEqual([400, 4]);
  // Within a frame, past rows that were never drawn.
  list.scrollerView.scrollToOffset({ y: 1200 }, 0.001);
  expect(rest()).toEqual([1200, 12]);
  list.scrollerView.scrollToBottom(0.1);
  expect(rest()[0]).toBe(1600);
  // The middle of the view lies between two rows.
  expect(list.content.children.map(({ scale }) => scale).sort()).toEqual([0.625, 0.625, 0.875, 0.875]);
  tap(list.getItemByIndex(17)!);
  expect([rest()[0], button.index, [...list.selected]]).toEqual([1600, 17, [17]]);
  button.setIndex(2);
  expect([rest()[0], list.selected.has(2)]).toEqual([200, true]);
  list.scrollerView.scrollToTop();
  tap(list.getItemByIndex(2)!);
  expect(rest()[0]).toBe(200);
  list.getItemByIndex(4)!.emit(ListEvent.ListItemTouched, 4, true);
  expect(list.selected.has(4)).toBe(true);
});

test("what a plain scroll view holds out of its area isn't drawn", () => {
  const rows = Object.fromEntries(Array.from({ length: 10 }, (_, i) => [`r${i}`, { size: [100, 100] }]));
  const scene = show({
    children: {
      view: {
        size: [100, 150],
        ScrollView: {},
        ScrollerViewHelperRender: {},
        children: { content: { anchor: [0.5, 1], col: 0, children: rows } },
      },
    },
  });
  const drawn = (): string => (
    step(),
    step(),
    scene
      .find("content")!
      .children.filter(({ culled }) => !culled)
      .map(({ name }) => name)
      .join(" ")
  );
  expect(drawn()).toBe("r0 r1");
  scene.find("view")!.getComponent(ScrollView)!.scrollToOffset({ y: 430 });
  expect(drawn()).toBe("r4 r5");
});
