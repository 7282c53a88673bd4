import { expect, test } from "vitest";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Component } from "@/engine/Component";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { show, step } from "../support/scene";

let steps: string[] = [];
let react: Record<string, (one: Component) => void> = {};

/** Notes its steps and does in them what the test asks for. */
@RefClass
class Probe extends Component {
  private note(name: string): void {
    const key = `${this.node.name} ${name}`;
    steps.push(key);
    react[key]?.(this);
  }

  override onLoad = (): void => this.note("load");
  override onEnable = (): void => this.note("enable");
  override start = (): void => this.note("start");
  override update = (): void => this.note("update");
  override lateUpdate = (): void => this.note("late");
  override onDisable = (): void => this.note("disable");
  override onDestroy = (): void => this.note("destroy");
}

const tree = { children: { a: { Probe: {}, children: { b: { Probe: {} } } }, c: { Probe: {} } } };
const heard = (): string[] => steps.splice(0);

function begin(reactions: typeof react = {}): Node {
  steps = [];
  react = reactions;
  return show(tree);
}

test("an instance loads whole, then enables, starts before its first update, and is disabled whole before it ends", () => {
  const scene = begin();
  expect(heard()).toEqual(
    ["load", "enable", "start", "update", "late"].flatMap((name) => ["a", "b", "c"].map((node) => `${node} ${name}`)),
  );
  scene.find("a")!.active = false;
  scene.find("a")!.active = true;
  expect(heard()).toEqual(["a disable", "b disable", "a enable", "b enable"]);
  scene.find("a")!.destroy();
  expect(heard()).toEqual(["a disable", "b disable", "b destroy", "a destroy"]);
});

test.each<[string, typeof react, string[]]>([
  [
    "hidden while loading",
    { "a load": (one) => (one.node.children[0]!.active = false) },
    ["a load", "c load", "a enable", "c enable", "a start", "c start", "a update", "c update", "a late", "c late"],
  ],
  [
    "switched off while enabling",
    { "a enable": (one) => (one.enabled = false) },
    [
      "a load", "b load", "c load", "a enable", "a disable", "b enable", "c enable", "b start", "c start", "b update", "c update",
      "b late", "c late",
    ],
  ],
  [
    "destroyed by the update before",
    { "a update": (one) => one.node.children[0]!.destroy() },
    [
      "a load", "b load", "c load", "a enable", "b enable", "c enable", "a start", "b start", "c start", "a update", "b disable",
      "b destroy", "c update", "a late", "c late",
    ],
  ],
  [
    "removed by itself",
    { "b start": (one) => one.destroy() },
    [
      "a load", "b load", "c load", "a enable", "b enable", "c enable", "a start", "b start", "b disable", "b destroy", "c start",
      "a update", "c update", "a late", "c late",
    ],
  ],
])("%s", (_, reactions, expected) => {
  begin(reactions);
  expect(heard()).toEqual(expected);
});

test("what is added on the way starts before it is updated", () => {
  const scene = begin({
    "a update": (one) => {
      react = {};
      const node = new Node("new");
      one.node.addChild(node);
      node.addComponent(Probe);
    },
  });
  expect(heard().filter((key) => key.startsWith("new"))).toEqual(["new load", "new enable"]);
  step();
  expect(heard().filter((key) => key.startsWith("new"))).toEqual(["new start", "new update", "new late"]);
  expect(scene.find("new")!.isValid).toBe(true);
});

test("an error in one component's step is reported and spares the others", () => {
  const errors: unknown[] = [];
  Stage.Ins.report = (error) => errors.push((error as Error).message);
  const fail = (): void => {
    throw new Error("broken");
  };
  begin({ "a load": fail, "a start": fail, "a update": fail, "a destroy": fail });
  expect(heard().filter((key) => key.startsWith("c"))).toEqual(["c load", "c enable", "c start", "c update", "c late"]);
  Stage.Ins.scene!.destroy();
  expect(heard()).toContain("c destroy");
  expect(errors).toEqual(Array(4).fill("broken"));
});

test("schedules pause with their component, count their calls and end with it", () => {
  const scene = begin();
  const one = scene.find("c")!.getComponent(Probe)!;
  const calls: string[] = [];
  one.schedule(() => calls.push("every"), 1, 3);
  one.scheduleOnce(() => calls.push("once"), 0.5);
  step(1);
  expect(calls.splice(0)).toEqual(["once", "every"]);
  one.enabled = false;
  step(2);
  expect(calls).toEqual([]);
  one.enabled = true;
  step(5);
  expect(calls.splice(0)).toEqual(["every", "every"]);
  one.schedule(() => calls.push("gone"));
  one.destroy();
  step();
  expect(calls).toEqual([]);
});

test("what is scheduled or shown again on the way has its turn in the next frame", () => {
  const hideAndShow = (one: Component): void => {
    if (steps.length > 99) throw new Error("goes round and round");
    one.node.active = false;
    one.node.active = true;
  };
  const scene = begin({ "c update": hideAndShow });
  expect(heard().filter((key) => key === "c update")).toHaveLength(1);

  react = {};
  const one = scene.find("c")!.getComponent(Probe)!;
  let calls = 0;
  const again = (): void => void (++calls < 99 && one.scheduleOnce(again));
  one.scheduleOnce(again);
  // In the second frame the component ends, and with it the calls that are still to come.
  one.schedule(() => one.destroy(), 0, 1, 0.02);
  one.schedule(() => (calls = -1), 0, 1, 0.02);
  step();
  step();
  expect(calls).toBe(1);
});
