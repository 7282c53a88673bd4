import { expect, test } from "vitest";
import { ScrollEvent, ScrollView } from "@/engine/components/ScrollView";
import { EarlyTaps } from "@/engine/EarlyTaps";
import { type Node, NodeEvent } from "@/engine/Node";
import type { NodeData } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { TouchDispatcher, type TouchEvent } from "@/engine/Touch";
import { at, drag, finger, letThrough, show, step, tap } from "../support/scene";

const rows = (count: number, row: NodeData): Record<string, NodeData> =>
  Object.fromEntries(Array.from({ length: count }, (_, i) => [`row${i}`, row]));

const list = (extra: NodeData = {}): NodeData => ({
  size: [300, 400],
  ScrollView: {},
  children: { content: { anchor: [0.5, 0.5], col: 0, children: rows(20, { size: [300, 100], ...extra }) } },
});

/** Presses, taps and cancels on a node. */
function record(node: Node): string[] {
  const heard: string[] = [];
  node.on(NodeEvent.TouchStart, () => heard.push("start"));
  node.on(NodeEvent.TouchEnd, () => heard.push("tap"));
  node.on(NodeEvent.TouchCancel, (event: TouchEvent) => heard.push(event.simulated ? "taken" : "outside"));
  return heard;
}

test("a touch on a button inside a list taps it, a drag that starts on it scrolls", () => {
  const scene = show({ children: { list: list({ children: { text: { size: [200, 50] } } }) } });
  const view = scene.find("list")!.getComponent(ScrollView)!;
  const events: string[] = [];
  for (const name of Object.values(ScrollEvent)) view.node.on(name, () => events.at(-1) !== name && events.push(name));
  const button = scene.find("row1")!;
  const heard = record(button);

  tap(button);
  expect(heard.splice(0)).toEqual(["start", "tap"]);
  expect(events).toEqual([]);

  drag(at(button), 0, 100);
  expect(heard.splice(0)).toEqual(["start", "taken"]);
  expect(view.offsetY).toBeGreaterThan(90);
  const left = view.offsetY;
  step(0.1);
  expect(view.offsetY).toBeGreaterThan(left);

  // A finger on the moving list stops it and taps nothing.
  const moving = scene.find("row3")!;
  const other = record(moving);
  // A text on it that lets touches through doesn't let this one through.
  letThrough(moving.children[0]!);
  tap(moving);
  expect(other).toEqual(["start", "taken"]);
  const stopped = view.offsetY;
  step(1);
  expect(view.offsetY).toBe(stopped);
  expect(events).toEqual(["scroll-began", "scrolling", "scroll-ended"]);
});

test("a finger is never quite still, a list that creeps is as good as still, and a blocked area can be dragged", () => {
  const scene = show({ children: { list: list() } });
  const view = scene.find("list")!.getComponent(ScrollView)!;
  const [button, next] = [scene.find("row1")!, scene.find("row4")!];
  const [heard, other] = [record(button), record(next)];
  const one = finger();
  one.down(at(button));
  one.move(at(button, 7, 12));
  one.up(at(button, 7, 12));
  expect([heard.splice(0), view.offsetY]).toEqual([["start", "tap"], 0]);

  const blockedArea = EarlyTaps.Ins.blockArea(button, button.worldRect);
  tap(button);
  expect(heard).toEqual([]);
  drag(at(button), 0, 100);
  EarlyTaps.Ins.unblockArea(blockedArea);
  expect([heard, view.offsetY > 60]).toEqual([[], true]);
  step(1.3);
  expect(view.isScrolling()).toBe(true);
  tap(next);
  expect([other, view.isScrolling()]).toEqual([["start", "tap"], false]);
});

test("a broken button doesn't keep its list from scrolling", () => {
  const scene = show({ children: { list: list() } });
  const button = scene.find("row1")!;
  const errors: unknown[] = [];
  Stage.Ins.report = (error) => errors.push(error);
  button.on(NodeEvent.TouchEnd, () => {
    throw new Error("broken");
  });
  tap(button);
  expect(errors).toHaveLength(1);
  const other = finger(2);
  other.down(at(button));
  other.move(at(button, 0, 100));
  expect(scene.find("list")!.getComponent(ScrollView)!.offsetY).toBeGreaterThan(90);
});

test.each<[string, (row: Node) => void]>([
  ["destroyed", (row) => row.destroy()],
  ["taken elsewhere", (row) => (row.parent = Stage.Ins.scene)],
])("a list whose row is %s under the finger follows the next one", (_, change) => {
  const scene = show({ children: { list: list() } });
  const row = scene.find("row1")!;
  record(row);
  const [one, two] = [finger(1), finger(2)];
  one.down(at(row));
  change(row);
  one.up({ x: 0, y: 0 });
  two.down({ x: 0, y: 0 });
  two.move({ x: 0, y: 100 });
  expect(scene.find("list")!.getComponent(ScrollView)!.offsetY).toBeGreaterThan(90);
});

test("the content can be pulled beyond its start and springs back", () => {
  const scene = show({ children: { list: list() } });
  const view = scene.find("list")!.getComponent(ScrollView)!;
  const one = finger();
  one.down({ x: 0, y: 0 });
  one.move({ x: 0, y: -50 });
  one.move({ x: 0, y: -100 });
  expect(view.offsetY).toBeLessThan(-30);
  expect(view.offsetY).toBeGreaterThan(-100);
  one.up({ x: 0, y: -100 });
  step(1.5);
  expect(view.offsetY).toBe(0);
  expect(view.isScrolling()).toBe(false);
});

test("timed scrolls end at the offset, which stays when the content grows and is kept within it when it shrinks", () => {
  const scene = show({ children: { list: list() } });
  const view = scene.find("list")!.getComponent(ScrollView)!;
  const content = view.content!;
  view.scrollToBottom(0.5);
  step(0.25);
  expect(view.offsetY).toBeGreaterThan(800);
  expect(view.offsetY).toBeLessThan(1600);
  step(0.3);
  expect(view.offsetY).toBe(1600);
  expect(scene.find("row19")!.worldRect.y).toBe(-200);

  scene.find("row19")!.height = 300;
  step();
  expect(view.offsetY).toBe(1600);
  expect(view.getMaxScrollOffset().y).toBe(1800);
  for (const row of content.children.slice(5)) row.active = false;
  step();
  expect(view.offsetY).toBe(100);

  view.scrollToTop(0.5);
  view.scrollToBottom(0.5);
  content.children[4]!.active = false;
  step(0.6);
  expect(view.offsetY).toBe(0);
});

test("a list that glides doesn't jump when an item changes its size", () => {
  const children = { items: { row: 0, children: rows(9, { size: [100, 100] }) } };
  const scene = show({ children: { list: { size: [300, 100], ScrollView: { horizontal: true, vertical: false }, children } } });
  const view = scene.find("list")!.getComponent(ScrollView)!;
  drag({ x: 0, y: 0 }, -100, 0);
  const { offsetX } = view;
  scene.find("row8")!.width = 500;
  step();
  expect([view.offsetX > offsetX, view.offsetX < offsetX + 50]).toEqual([true, true]);
});

test("a list that grows while it's hidden, or as it's filled, begins with its first row", () => {
  const scene = show({ children: { list: list() } });
  const node = scene.find("list")!;
  const view = node.getComponent(ScrollView)!;
  step();
  node.active = false;
  node.height = 500;
  node.active = true;
  step();
  expect(view.offsetY).toBe(0);
  // At once with a row.
  scene.find("row0")!.height = 120;
  node.height = 600;
  step();
  expect(view.offsetY).toBe(0);
});

test("the offset is right at once when the view gets wider and its rows hold more", () => {
  const content = { pin: "left right", grid: 0, children: rows(60, { size: [100, 100] }) };
  const shelves = { pin: "fill", ScrollView: {}, children: { content } };
  const scene = show({ children: { box: { size: [300, 300], children: { list: shelves } } } });
  const view = scene.find("list")!.getComponent(ScrollView)!;
  view.scrollToOffset({ y: 100 });
  scene.find("box")!.width = 600;
  expect(view.getScrollOffset()).toEqual({ x: 0, y: 100 });
});

test("of nested scroll views each follows drags in its own direction", () => {
  const shelf: NodeData = {
    size: [300, 100],
    ScrollView: { horizontal: true, vertical: false },
    children: { items: { row: 0, children: rows(10, { size: [100, 100] }) } },
  };
  const scene = show({
    children: {
      list: { size: [300, 200], ScrollView: {}, children: { content: { col: 0, children: { shelf, short: { size: [300, 300] } } } } },
    },
  });
  const [outer, inner] = [scene, scene.find("shelf")!].map((node) => node.getComponentInChildren(ScrollView)!);
  const item = scene.find("row1")!;
  const heard = record(item);
  drag(at(item), -60, 20);
  step(2);
  expect([inner!.offsetX > 50, outer!.offsetY]).toEqual([true, 0]);
  const { offsetX } = inner!;
  drag(at(scene.find("shelf")!), 20, 60);
  step(2);
  expect([inner!.offsetX, outer!.offsetY > 50]).toEqual([offsetX, true]);
  expect(heard).toEqual(["start", "taken"]);
});

test("the wheel moves the innermost list that can go on, also across; the mouse shows what can be tapped", () => {
  const tags = { row: 0, children: rows(5, { size: [100, 100] }) };
  const across = { ScrollView: { horizontal: true, vertical: false }, children: { tags } };
  const content = { col: 0, children: { front: { size: [300, 100], ...across }, rest: { size: [300, 900] } } };
  const scene = show({ children: { list: { size: [300, 400], ScrollView: {}, children: { content } } } });
  const [outer, inner] = ["list", "front"].map((name) => scene.find(name)!.getComponent(ScrollView)!) as [ScrollView, ScrollView];
  const turn = (y: number): number[] => {
    TouchDispatcher.Ins.wheel(at(inner.node), { x: 0, y });
    return [inner.offsetX, outer.offsetY];
  };
  expect([turn(150), turn(150), turn(30), turn(-500)]).toEqual([[150, 0], [200, 0], [200, 30], [0, 30]]);
  const button = scene.find("rest")!;
  button.on(NodeEvent.TouchEnd, () => {});
  button.cursor = "pointer";
  expect([TouchDispatcher.Ins.cursor({ x: 0, y: -100 }), TouchDispatcher.Ins.cursor({ x: -350, y: 0 })]).toEqual(["pointer", ""]);
});
