import { expect, test } from "vitest";
import { EarlyTaps } from "@/engine/EarlyTaps";
import { type Node, NodeEvent } from "@/engine/Node";
import { at, finger, letThrough, show, tap } from "../support/scene";

const box = { size: [100, 100] };

function hear(heard: string[], ...nodes: Node[]): void {
  for (const node of nodes) {
    for (const type of Object.values(NodeEvent).filter((name) => name.startsWith("touch")))
      node.on(type, () => heard.push(`${node.name} ${type}`));
  }
}

test("the topmost node takes a touch and its ancestors hear of it; it can let it through", () => {
  const scene = show({ children: { under: { ...box, children: { child: box } }, over: { ...box, zIndex: 1 }, last: { ...box, x: 200 } } });
  const [under, child, over] = ["under", "child", "over"].map((name) => scene.find(name)!);
  const heard: string[] = [];
  hear(heard, under!, child!, over!);
  tap(over!);
  expect(heard.splice(0)).toEqual(["over touch-start", "over touch-end"]);

  letThrough(over!);
  tap(over!);
  expect(heard.splice(0)).toEqual(
    ["start", "end"].flatMap((type) => ["over", "child", "under"].map((name) => `${name} touch-${type}`)),
  );
});

test("a node scaled to nothing, or cut off by one around it, is not touched", () => {
  const scene = show({
    children: {
      under: box,
      none: { ...box, scale: 0 },
      folded: { angle: 5, scaleX: 0, children: { turned: { ...box, angle: 20 } } },
      tiny: { size: [1e9, 1e9], scale: 1e-7, at: [200, 0] },
      window: { size: [50, 50], at: [-200, 0], clips: true, children: { cut: { size: [600, 50] } } },
    },
  });
  const heard: string[] = [];
  hear(heard, ...["under", "none", "turned", "tiny", "cut"].map((name) => scene.find(name)!));
  tap({ x: 5, y: 5 });
  tap({ x: -200, y: 0 });
  tap({ x: 200, y: 0 });
  expect(heard).toEqual(["under", "cut", "tiny"].flatMap((name) => [`${name} touch-start`, `${name} touch-end`]));
});

test("a node around two nodes that a touch goes through hears of it once", () => {
  const scene = show({ children: { around: { ...box, children: { under: box, over: box } } } });
  const [around, under, over] = ["around", "under", "over"].map((name) => scene.find(name)!);
  const heard: string[] = [];
  hear(heard, around!, under!, over!);
  letThrough(over!);
  const one = finger();
  one.down(at(over!));
  one.move(at(over!, 5));
  expect(heard).toEqual(["start", "move"].flatMap((type) => ["over", "around", "under"].map((name) => `${name} touch-${type}`)));
});

test("where one finger counts, others press nothing until it lifts", () => {
  const places = { a: { ...box, x: -200 }, b: { ...box, x: 200 } };
  const scene = show({ children: { board: { size: [500, 100], oneFinger: true, children: places } } });
  const [a, b] = [scene.find("a")!, scene.find("b")!];
  const heard: string[] = [];
  hear(heard, a, b);
  const [one, two] = [finger(1), finger(2)];
  one.down(at(a));
  for (const node of [a, b]) {
    two.down(at(node));
    two.up(at(node));
  }
  one.up(at(a));
  two.down(at(b));
  expect(heard).toEqual(["a touch-start", "a touch-end", "b touch-start"]);
});

test("several fingers press their own nodes; one lifted elsewhere or over a hidden node cancels", () => {
  const scene = show({ children: { a: { ...box, x: -200 }, b: { ...box, x: 200 } } });
  const [a, b] = [scene.find("a")!, scene.find("b")!];
  const heard: string[] = [];
  hear(heard, a, b);
  const [one, two] = [finger(1), finger(2)];
  one.down(at(a));
  two.down(at(b));
  one.up(at(b));
  two.up(at(b));
  expect(heard.splice(0)).toEqual(["a touch-start", "b touch-start", "a touch-cancel", "b touch-end"]);

  a.on(NodeEvent.TouchStart, () => (a.scale = 0.5));
  one.down(at(a, 45));
  one.up(at(a, 45));
  expect(heard.splice(0)).toEqual(["a touch-start", "a touch-end"]);

  one.down(at(a));
  a.active = false;
  one.move(at(a));
  a.active = true;
  one.up(at(a));
  expect(heard).toEqual(["a touch-start", "a touch-cancel"]);
});

/** Shows a button that waits for an answer once it's tapped, one that opens a page over both, and that page. */
function showWaitingButton(opensAt: string) {
  const scene = show({ children: { button: { ...box, x: -200 }, opener: { ...box, x: 200 }, page: { size: [600, 100], active: false } } });
  const [button, opener, page] = ["button", "opener", "page"].map((name) => scene.find(name)!) as [Node, Node, Node];
  const open = (): void => {
    page.active = true;
    EarlyTaps.Ins.onScreenAppeared(page);
  };
  const wait = (): void => {
    EarlyTaps.Ins.blockArea(button, button.worldRect);
    button.off(NodeEvent.TouchEnd, wait);
  };
  button.on(NodeEvent.TouchEnd, wait);
  opener.on(opensAt, open);
  const heard: string[] = [];
  hear(heard, page);
  return { button, opener, open, heard };
}

test.each([
  ["a second finger", NodeEvent.TouchEnd, true],
  ["a long press", NodeEvent.TouchStart, false],
])("a page that %s opens hears taps where a button still waits", (_, opensAt, isDownBefore) => {
  const { button, opener, heard } = showWaitingButton(opensAt);
  const [one, two] = [finger(1), finger(2)];
  one.down(at(button));
  if (isDownBefore) two.down(at(opener));
  one.up(at(button));
  if (!isDownBefore) two.down(at(opener));
  two.up(at(opener));
  heard.length = 0;
  tap(button);
  expect(heard).toEqual(["page touch-start", "page touch-end"]);
});

test("two fingers that drum on a button don't hit the page that its answer opens", () => {
  const { button, open, heard } = showWaitingButton(NodeEvent.TouchEnd);
  const [one, two] = [finger(1), finger(2)];
  for (const { down } of [one, two]) down(at(button));
  for (const { up } of [one, two]) up(at(button));
  open();
  tap(button);
  expect(heard).toEqual([]);
});
