import { expect, test } from "vitest";
import { Bundle } from "@/engine/Bundle";
import { Component } from "@/engine/Component";
import { ProgressBar } from "@/engine/components/ProgressBar";
import { Widget } from "@/engine/components/Widget";
import type { Node } from "@/engine/Node";
import { type NodeData, Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { FakeFiles } from "../support/FakeFiles";

@RefClass
class Links extends Component {
  node1: Node | null = null;
  bar: ProgressBar | null = null;
  template: Prefab | null = null;
  rows: { node: Node | null; steps: number[] }[] = [];
}

const named = (uuid: string, data: NodeData, parts: Record<string, Prefab> = {}): Prefab =>
  Object.assign(new Prefab(data, new Map(Object.entries(parts))), { _uuid: uuid });

const button = named("common/button", {
  size: [100, 50],
  ProgressBar: {},
  Links: { node1: { $: "label" }, bar: { $: ".ProgressBar" } },
  children: { label: { color: "#ff0000", children: { mark: {} } }, icon: {} },
});

test("references point into their own instance, wherever it stands", () => {
  const screen = named(
    "screen",
    {
      Links: { node1: { $: "label" }, rows: [{ node: { $: "ok" }, steps: [3, 1, 2] }], template: { $prefab: "row" } },
      templates: { row: { children: { cell: { use: "cell" } } }, cell: { width: 7 } },
      children: { ok: { use: "common/button" }, no: { use: "common/button" } },
    },
    { "common/button": button },
  );
  const [one, other] = [screen.instantiate(), screen.instantiate()];
  const links = one.getComponent(Links)!;
  const ok = one.find("ok")!;
  expect(ok.getComponent(Links)!.node1).toBe(ok.find("label"));
  expect(ok.getComponent(Links)!.bar).toBe(ok.getComponent(ProgressBar));
  expect(links.rows[0]!.node).toBe(ok);
  expect(links.template!.instantiate().find("cell")!.width).toBe(7);

  links.rows[0]!.steps.sort();
  expect(other.getComponent(Links)!.rows).toEqual([{ node: other.find("ok"), steps: [3, 1, 2] }]);
});

test("a prefab's own names come before those of nested ones, which can be changed from outside", () => {
  const dialog = named(
    "dialog",
    {
      children: {
        ok: {
          use: "common/button",
          size: [300, 80],
          ProgressBar: { progress: 0.5 },
          pin: "top",
          set: { mark: { x: 9 }, label: { color: "#00ff00", children: { extra: {} } } },
        },
        deep: { children: { label: {} } },
      },
    },
    { "common/button": button },
  );
  const top = named("top", { use: "dialog", set: { ok: { pin: { top: 5 }, set: { icon: { active: false } } } } }, { dialog });
  const node = top.instantiate();
  const ok = node.find("ok")!;
  expect(node.find("label")!.parent!.name).toBe("deep");
  expect([ok.width, ok.getComponents(ProgressBar).map((bar) => bar.progress), ok.getComponent(Widget)!.top]).toEqual([300, [0.5], 5]);
  expect([ok.find("label")!.color, ok.find("label")!.children.map((c) => c.name), ok.find("mark")!.x]).toEqual([
    0x00ff00,
    ["mark", "extra"],
    9,
  ]);
  expect(ok.find("icon")!.active).toBe(false);
  expect(button.instantiate().find("label")!.color).toBe(0xff0000);
});

test.each<[NodeData, string]>([
  [{ widht: 5 }, "has no property widht"],
  [{ width: "5" }, 'has no property width that could be "5"'],
  [{ destroy: 5 }, "has no property destroy"],
  [{ NoSuch: {} }, "has an unknown component NoSuch"],
  [{ Links: { nodeX: 1 } }, "has no property nodeX on its Links"],
  [{ Links: { node1: { $: "gone" } } }, "points at gone, which isn't there"],
  [{ pin: "tpo" }, "has no property tpo on its Widget"],
  [{ set: { gone: {} } }, "has no gone to change"],
  [{ use: "other" }, "needs other, which is neither a template here nor a loaded prefab"],
])("%j fails with the names of prefab and node", (data, message) => {
  expect(() => named("bundle/screen", { children: { box: data } }).instantiate()).toThrow(`bundle/screen: box ${message}`);
});

test("the prefabs that others are made of load with them, once", async () => {
  const files = new FakeFiles({
    "a/index.json": { files: { one: "json", two: "json" }, textures: [], frames: {} },
    "b/index.json": { files: { "ui/button": "json" }, textures: [], frames: {} },
    "a/one.json": { children: { ok: { use: "b/ui/button" } } },
    "a/two.json": { Links: { template: { $prefab: "b/ui/button" } } },
    "b/ui/button.json": { width: 33 },
  });
  const bundle = await Bundle.load("a");
  const [one, two] = await Promise.all(["one", "two"].map((path) => bundle.load(path, Prefab)));
  expect(one!.instantiate().find("ok")!.width).toBe(33);
  expect(two!.instantiate().getComponent(Links)!.template!.instantiate().name).toBe("button");
  expect(files.reads.filter((path) => path === "b/ui/button.json")).toHaveLength(1);
});

test("prefabs that contain each other fail to load, those beside them don't", async () => {
  const prefab = (use: string) => ({ children: { part: { use } } });
  new FakeFiles({
    "dogs/index.json": {
      files: { a: "json", b: "json", own: "json", good: "json", leaf: "json", above: "json" },
      textures: [],
      frames: {},
    },
    "dogs/a.json": prefab("dogs/b"),
    "dogs/b.json": prefab("dogs/a"),
    "dogs/own.json": prefab("dogs/own"),
    "dogs/good.json": prefab("dogs/leaf"),
    "dogs/leaf.json": {},
    "dogs/above.json": prefab("dogs/a"),
  });
  const load = (name: string) => Bundle.asset(`dogs/${name}`, Prefab).then(() => "loaded", (error: Error) => error.message);
  expect(await Promise.all(["a", "own", "good"].map(load))).toEqual([
    "dogs/b contains itself through dogs/a",
    "dogs/own contains itself through dogs/own",
    "loaded",
  ]);
  expect(await load("above")).toMatch("contains itself");
});
