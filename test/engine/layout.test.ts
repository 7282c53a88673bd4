import { expect, test } from "vitest";
import { Label } from "@/engine/components/Label";
import { Layout } from "@/engine/components/Layout";
import { Widget } from "@/engine/components/Widget";
import { type NodeData, Prefab } from "@/engine/Prefab";
import "@/engine/components/ProgressBar";
import "@/engine/components/ScrollView";
import { Phase, Stage } from "@/engine/Stage";
import { show, step } from "../support/scene";

const box = (width: number, height: number): NodeData => ({ size: [width, height] });
const boxes = (count: number, width: number, height: number) =>
  Object.fromEntries(Array.from({ length: count }, (_, i) => [`b${i}`, box(width, height)]));

test.each<[string, NodeData, { size: [number, number]; at: [number, number][] }]>([
  ["row", { row: 10, children: { a: box(20, 10), b: box(40, 30) } }, { size: [70, 30], at: [[-25, 0], [15, 0]] }],
  [
    "column",
    { col: { gap: 10, align: "start" }, children: { a: box(20, 10), b: box(40, 30) } },
    { size: [40, 50], at: [[-10, 20], [0, -10]] },
  ],
  [
    "hidden and transparent",
    { row: 0, children: { a: { ...box(10, 10), active: false }, b: { ...box(10, 10), opacity: 0 }, c: box(10, 10) } },
    { size: [20, 10], at: [[0, 0], [-5, 0], [5, 0]] },
  ],
  [
    "row of its own size",
    { row: { gap: 0, justify: "end", align: "none" }, size: [100, 50], children: { a: { ...box(10, 10), y: 7 } } },
    { size: [100, 50], at: [[45, 7]] },
  ],
  ["padding", { anchor: [0, 1], col: { pad: [5, 8] }, children: { a: box(10, 10) } }, { size: [20, 26], at: [[10, -13]] }],
  ["grid by width", { grid: [10, 4], width: 50, children: boxes(3, 20, 10) }, { size: [50, 24], at: [[-15, 7], [15, 7], [-15, -7]] }],
  ["grid by rows", { grid: { rows: 2 }, children: boxes(3, 20, 10) }, { size: [40, 20], at: [[-10, 5], [-10, -5], [10, 5]] }],
  [
    "from the far corner",
    { grid: { columns: 2, fromRight: true, fromBottom: true }, children: boxes(3, 20, 10) },
    { size: [40, 20], at: [[10, -5], [-10, -5], [10, 5]] },
  ],
])("%s", (_, list, { size, at }) => {
  const node = show({ children: { list } }).find("list")!;
  expect([node.width, node.height]).toEqual(size);
  expect(node.children.map((c) => [c.x, c.y])).toEqual(at);
});

test.each<NodeData>([
  { row: 5 },
  { row: { gap: 5, justify: "center", align: "end", fromRight: true }, size: [400, 90] },
  { col: { gap: 5, pad: [3, 4] } },
  { col: { gap: 5, align: "start", justify: "end", fromBottom: true }, size: [90, 400] },
  { grid: [5, 6], width: 120 },
  { grid: { gap: 5, rows: 3 } },
])("%j places cells of a list as it places children", (data) => {
  const node = show({ children: { list: { ...data, children: boxes(7, 20, 30) } } }).find("list")!;
  const cells = node.getComponent(Layout)!.cells(7, { width: 20, height: 30 });
  expect(node.children.map((_, i) => cells.at(i))).toEqual(node.children.map((c) => ({ x: c.x - 10, y: c.y - 15 })));
  if (!data.size) expect(cells.size).toMatchObject(data.width ? { height: node.height } : { width: node.width, height: node.height });
});

test("a layout follows changes by the next frame, at once on demand, and not while switched off", () => {
  const scene = show({ children: { list: { row: 0, children: { a: box(10, 10), b: box(10, 10) } } } });
  const [a, b] = [scene.find("a")!, scene.find("b")!];
  const layout = scene.find("list")!.getComponent(Layout)!;
  const change = (width: number, follow: () => void): number => {
    a.width = width;
    follow();
    return b.x;
  };
  const frame = (): void => Stage.Ins.step(0);
  expect([change(20, () => {}), change(20, frame), change(30, () => layout.updateLayout())]).toEqual([5, 10, 15]);
  layout.enabled = false;
  expect(change(40, frame)).toBe(15);
  layout.enabled = true;
  frame();
  expect(b.x).toBe(20);
});

test("a size is right whenever it is read, on the scene or not", () => {
  const data: NodeData = { row: 10, children: { text: { Label: { string: "你好", fontSize: 20 } }, mark: box(10, 10) } };
  const row = new Prefab(data).instantiate();
  const label = row.find("text")!.getComponent(Label)!;
  expect(row.width).toBe(60);
  Stage.Ins.run(row);
  for (const [string, width] of [["你", 40], ["你好吗", 80]] as const) {
    label.string = string;
    expect(row.width).toBe(width);
    expect(label.node.width).toBe(width - 20);
  }
});

test("a frame grows with the list in it, until the list scrolls", () => {
  const list = { FitHeight: { max: 100 }, ScrollView: {}, children: { content: { col: 0 } } };
  const frame = new Prefab({ col: { pad: [0, 10] }, children: { list } }).instantiate();
  Stage.Ins.run(frame);
  const heights = [30, 30, 30, 30].map((height) => {
    frame.find("content")!.addChild(new Prefab(box(50, height)).instantiate());
    return frame.height;
  });
  expect(heights).toEqual([50, 80, 110, 120]);
});

test("a dialog is as high as its list asks for, within its own height, and doesn't shrink while it's open", () => {
  const list = { pin: { top: 50, bottom: 50 }, width: 100, ScrollView: {}, children: { content: { col: 0, children: boxes(1, 50, 300) } } };
  const paper = { pin: "fill", children: { list } };
  const dialog = show({ children: { dialog: { size: [200, 900], FitLists: {}, children: { paper } } } }).find("dialog")!;
  const content = dialog.find("content")!;
  const heights = [300, 900, 0].map((height) => {
    if (height) content.addChild(new Prefab(box(50, height)).instantiate());
    else content.destroyAllChildren();
    step();
    return dialog.height;
  });
  expect(heights).toEqual([700, 900, 900]);
  dialog.active = false;
  dialog.active = true;
  expect(dialog.height).toBe(300);
});

test("a scene at rest changes no node", () => {
  show({
    children: {
      list: {
        size: [100, 100],
        ScrollView: {},
        children: {
          content: {
            col: 5,
            pin: "left right",
            children: { line: { row: 0, children: boxes(2, 10, 80) }, bar: { ...box(50, 60), ProgressBar: {}, children: { fill: {} } } },
          },
        },
      },
    },
  });
  let changed = 0;
  Stage.Ins.on(Phase.Render, () => (changed += Stage.Ins.dirty.length));
  Stage.Ins.step(1);
  expect(changed).toBe(0);
});

test("pinned nodes follow the canvas, the device's insets and live offsets", () => {
  const scene = show({
    children: {
      root: {
        pin: "safe",
        children: {
          // The root keeps clear of the inset for both.
          corner: { ...box(100, 50), pin: { top: 20, right: 10, safeTop: true }, children: { art: { ...box(200, 200), pin: "fit" } } },
          bar: { size: [1, 30], pin: "left right bottom" },
        },
      },
      middle: { ...box(10, 10), pin: "center" },
    },
  });
  Stage.Ins.resize(800, 1600, 60, 40);
  Stage.Ins.step(0);
  const [root, corner, bar] = ["root", "corner", "bar"].map((name) => scene.find(name)!);
  expect(root!.worldRect).toEqual({ x: -400, y: -760, width: 800, height: 1500 });
  expect(corner!.worldRect).toEqual({ x: 290, y: 670, width: 100, height: 50 });
  expect(bar!.worldRect).toEqual({ x: -400, y: -760, width: 800, height: 30 });
  expect(corner!.find("art")!.worldRect).toEqual({ x: 315, y: 670, width: 50, height: 50 });
  corner!.getComponent(Widget)!.top = 0;
  Stage.Ins.step(0);
  expect(corner!.worldRect.y).toBe(690);
});
