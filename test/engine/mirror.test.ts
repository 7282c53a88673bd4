import type { Container } from "pixi.js";
import { beforeEach, expect, test, vi } from "vitest";
import { SpriteFrame, Texture } from "@/engine/assets";
import { capture } from "@/engine/capture";
import { Label } from "@/engine/components/Label";
import { ScrollView } from "@/engine/components/ScrollView";
import { Skeleton } from "@/engine/components/Skeleton";
import { Sprite } from "@/engine/components/Sprite";
import { Font } from "@/engine/Font";
import { Node } from "@/engine/Node";
import { SkeletonData } from "@/engine/skeleton/SkeletonData";
import { Stage } from "@/engine/Stage";
import { show, step } from "../support/scene";

// PixiJS asks for the browser while it loads.
if (!globalThis.navigator) vi.stubGlobal("navigator", { userAgent: "" });
const { Mesh, TextureSource } = await import("pixi.js");
const { Mirror } = await import("@/engine/render/Mirror");
const { pictures } = await import("@/engine/render/pictures");
vi.unstubAllGlobals();

const render = vi.fn((drawn: Container | { container: Container }) => ("container" in drawn ? drawn.container : drawn).enableRenderGroup());
beforeEach(() => {
  render.mockClear();
  new Mirror({ resolution: 1, render } as never);
});

/** What the canvas has below a node. */
const drawn = (node: Node): string[] => (node.view as Container).children.map(({ label }) => label);

test("a window that ends while it is hidden takes changes until it shows again", () => {
  const scene = show({ children: { panel: { children: { list: { isRenderGroup: true, children: { row: {} } } } } } });
  const [panel, list, row] = ["panel", "list", "row"].map((name) => scene.find(name)!);
  panel!.active = false;
  list!.isRenderGroup = false;
  step();

  const other = new Node("other");
  other.isRenderGroup = true;
  scene.addChild(other);
  step();
  other.destroy();
  step();

  row!.addChild(new Node("new"));
  step();
  expect(drawn(row!)).toEqual(["new"]);
});

test("two nodes can change places, one under the other", () => {
  const scene = show({ children: { outer: { children: { inner: {} } } } });
  const [outer, inner] = [scene.find("outer")!, scene.find("inner")!];
  inner.x = 1;
  inner.parent = scene;
  outer.parent = inner;
  step();
  expect([scene, inner, outer].map(drawn)).toEqual([["inner"], ["outer"], []]);
});

/** An icon with a picture somewhere in the scene. */
function showIcon(scene: Node): Node {
  const texture = new Texture("", 10, 10);
  pictures.put(texture, () => new TextureSource({ width: 10, height: 10 }));
  const icon = scene.find("icon")!;
  icon.getComponent(Sprite)!.frame = new SpriteFrame(texture);
  step();
  return icon;
}

test("a picture that outlives a list drawn in parts is drawn where it stands next", () => {
  const scene = show({ children: { list: { children: { row: { children: { icon: { Sprite: {} } } } } }, home: {} } });
  const list = scene.find("list")!;
  list.partOrder = ["icon"];
  const icon = showIcon(scene);
  const [picture] = (icon.view as Container).children;
  expect(picture!.parentRenderLayer).not.toBeNull();
  icon.parent = scene.find("home");
  list.destroy();
  step();
  expect(picture!.parentRenderLayer).toBeNull();
});

test("a text that comes near while its list is closed is drawn in front of its row's frame", () => {
  const row = { at: [0, -1000], children: { icon: { Sprite: {} }, text: { Label: {} } } };
  const scene = show({ children: { view: { size: [100, 300], Mask: {}, children: { list: { children: { row } } } } } });
  const [view, list, text] = ["view", "list", "text"].map((name) => scene.find(name)!) as [Node, Node, Node];
  list.partOrder = ["icon", "text"];
  const layerOf = (node: Node) => (node.view as Container).children[0]?.parentRenderLayer;
  const frame = showIcon(scene);
  expect([!!layerOf(frame), drawn(text)]).toEqual([true, []]);
  view.active = false;
  step();
  list.y = 1000;
  step();
  view.active = true;
  step();
  expect(list.view).toHaveProperty("parts.layers", [layerOf(frame), layerOf(text)]);
});

test("a picture that is cut from its atlas again finds its old texture", () => {
  const atlas = new Texture("", 10, 10);
  pictures.put(atlas, () => new TextureSource({ width: 10, height: 10 }));
  const cut = (x: number) => pictures.texture(new SpriteFrame(atlas, x, 2, 3, 4), () => {});
  expect(cut(1)).toBe(cut(1));
  expect(cut(1)).not.toBe(cut(2));
});

test("a picture switched off while its screen is hidden doesn't come back with it", () => {
  const scene = show({ children: { panel: { children: { icon: { Sprite: {} } } } } });
  const panel = scene.find("panel")!;
  const icon = showIcon(scene);
  expect(drawn(icon)).toHaveLength(1);
  panel.active = false;
  step();
  icon.getComponent(Sprite)!.enabled = false;
  panel.active = true;
  step();
  expect(drawn(icon)).toEqual([]);
});

test("a model's parts keep their order while one turns from a picture into a mesh, and into one with other triangles", () => {
  const skeleton = show({ children: { dog: { Skeleton: {} } } }).find("dog")!.getComponent(Skeleton)!;
  const page = new Texture("", 10, 10);
  pictures.put(page, () => new TextureSource({ width: 10, height: 10 }));
  const corners = { type: "mesh", path: "body", uvs: [0, 0, 1, 0, 1, 1, 0, 1], vertices: [0, 0, 9, 0, 9, 9, 0, 9] };
  const shows = { body: {}, mesh: { ...corners, triangles: [0, 1, 2, 0, 2, 3] }, other: { ...corners, triangles: [0, 1, 3, 1, 2, 3] } };
  const attachment = [{ time: 1, name: "mesh" }, { time: 2, name: "other" }, { time: 3, name: "body" }];
  const json = {
    bones: [{ name: "root" }],
    slots: [..."abc"].map((name) => ({ name, bone: "root", attachment: "body" })),
    skins: [{ name: "default", attachments: { a: shows, b: shows, c: shows } }],
    animations: { change: { slots: { b: { attachment } } } },
  };
  const atlasText = "\npage.png\nbody\nxy: 0, 0\nsize: 10, 10\n";
  const files = { text: JSON.stringify(json), atlasText, textureNames: ["page.png"], textures: [page] };
  skeleton.skeletonData = Object.assign(new SkeletonData(), files);
  skeleton.setAnimation(0, "change");
  const states = Array.from({ length: 4 }, () => {
    step(0.5);
    const parts = [...(skeleton.node.view as Container).children[0]!.children];
    step(0.5);
    return parts;
  });
  const areMeshes = states.map((parts) => parts.map((part) => part instanceof Mesh));
  expect(areMeshes).toEqual([false, true, true, false].map((isMesh) => [false, isMesh, false]));
  // PixiJS would go on with the triangles that a mesh had before.
  expect(states[2]![1]).not.toBe(states[1]![1]);
});

test.each<[string, (panel: Node, isShown: boolean) => void]>([
  ["covered", (panel, isShown) => void (panel.culled = !isShown)],
  ["transparent", (panel, isShown) => void (panel.opacity = isShown ? 255 : 0)],
  ["closed", (panel, isShown) => void (panel.active = isShown)],
  ["removed", (panel, isShown) => (isShown ? Stage.Ins.scene!.addChild(panel) : panel.removeFromParent())],
])("a %s screen isn't drawn for its changes, and comes back with all of them", (_name, showPanel) => {
  const scene = show({ children: { panel: { children: { row: { children: { icon: {} } } } } } });
  const [panel, row, icon] = ["panel", "row", "icon"].map((name) => scene.find(name)!) as [Node, Node, Node];
  showPanel(panel, false);
  row.opacity = 0;
  step();
  render.mockClear();
  icon.x = 5;
  step();
  panel.scale = 2;
  row.opacity = 51;
  step();
  expect(render).not.toHaveBeenCalled();

  showPanel(panel, true);
  step();
  expect(render).toHaveBeenCalledOnce();
  const [panelBox, rowBox, iconBox] = [panel, row, icon].map(({ view }) => view as Container) as [Container, Container, Container];
  expect([panelBox.visible, panelBox.scale.x, rowBox.visible, rowBox.alpha, iconBox.x]).toEqual([true, 2, true, 0.2, 5]);
});

test("a part that closes as its window grows stands at its new place when it opens again", () => {
  const scene = show({ children: { window: { size: [100, 100], children: { part: { size: [10, 10], pin: { top: 0 }, Sprite: {} } } } } });
  const [window, part] = ["window", "part"].map((name) => scene.find(name)!) as [Node, Node];
  part.active = false;
  window.height = 200;
  step();
  part.active = true;
  step();
  expect([part.y, (part.view as Container).y]).toEqual([95, -95]);
});

test("a node that changes in a screen that has never been open shows that as it opens", () => {
  const scene = show({ children: { panel: { active: false }, row: { children: { icon: {} } } } });
  const [panel, row, icon] = ["panel", "row", "icon"].map((name) => scene.find(name)!) as [Node, Node, Node];
  row.parent = panel;
  step();
  icon.x = 5;
  step();
  panel.active = true;
  step();
  expect((icon.view as Container).x).toBe(5);
});

test.each([false, true])("each capture shows the changes before it, and the next frame is drawn (covered: %s)", (culled) => {
  const scene = show({ children: { screen: { children: { page: { children: { icon: {} } } } } } });
  const [screen, page, icon] = ["screen", "page", "icon"].map((name) => scene.find(name)!) as [Node, Node, Node];
  screen.culled = culled;
  step();
  for (const x of [5, 6]) {
    icon.x = x;
    capture(page, { x: 0, y: 0, width: 1, height: 1 });
    expect((icon.view as Container).x).toBe(x);
  }
  render.mockClear();
  step();
  expect(render).toHaveBeenCalledOnce();
});

test("texts beyond what a scroll view shows are painted in the frame in which they come into sight, or are captured", () => {
  const scene = show({ children: { list: { size: [100, 300], children: { page: { size: [100, 3000] } } } } });
  const [list, page] = [scene.find("list")!, scene.find("page")!];
  const texts = [1400, 1000, 0, -1400].map((y) => {
    const node = new Node();
    node.y = y;
    node.addComponent(Label);
    page.addChild(node);
    return node;
  });
  const arePainted = (): boolean[] => texts.map((node) => drawn(node).length > 0);
  const view = list.addComponent(ScrollView);
  step();
  expect(arePainted()).toEqual([true, false, false, false]);
  view.offsetY = 1400;
  step();
  expect(arePainted()).toEqual([true, false, true, false]);
  capture(page);
  expect(arePainted()).toEqual([true, true, true, true]);
});

test("a text that shrinks to where a scroll view doesn't show it leaves nothing behind in sight", () => {
  const scene = show({ children: { list: { size: [100, 300], children: { text: { x: -250 } } } } });
  const [list, node] = [scene.find("list")!, scene.find("text")!];
  list.clips = true;
  const texture = new Texture("", 10, 10);
  pictures.put(texture, () => new TextureSource({ width: 10, height: 10 }));
  const glyph = { frame: new SpriteFrame(texture), x: 0, y: 0, advance: 10 };
  const text = Object.assign(node.addComponent(Label), { font: new Font("", new Map([["1", glyph]]), 24), string: "1".repeat(60) });
  const countLetters = (): number => (node.view as Container).children[0]!.children.length;
  step();
  expect(countLetters()).toBe(60);
  text.string = "1";
  step();
  expect(countLetters()).toBe(1);
});

test("a text that can't be painted leaves everything else as it should be", () => {
  const scene = show({ children: { text: { Label: {} }, other: {} } });
  const [text, other] = ["text", "other"].map((name) => scene.find(name)!) as [Node, Node];
  const report = vi.spyOn(Stage.Ins, "report").mockImplementation(() => {});
  // There is no canvas here.
  text.getComponent(Label)!.string = "text";
  other.x = 7;
  step();
  expect(report).toHaveBeenCalledOnce();
  expect((other.view as Container).x).toBe(7);
});
