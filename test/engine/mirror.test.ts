import { expect, test, vi } from "vitest";
import type { Container } from "pixi.js";
import { Node } from "@/engine/Node";
import { show, step } from "../support/scene";

// PixiJS asks for the browser while it loads.
if (!globalThis.navigator) vi.stubGlobal("navigator", { userAgent: "" });
const { Mirror } = await import("@/engine/render/Mirror");
vi.unstubAllGlobals();

test("a window that ends while it is hidden takes changes until it shows again", () => {
  new Mirror({ resolution: 1, render: (root: Container) => root.enableRenderGroup() } as never);
  const scene = show({ children: { panel: { children: { list: { isWindow: true, children: { row: {} } } } } } });
  const [panel, list, row] = ["panel", "list", "row"].map((name) => scene.find(name)!);
  panel!.active = false;
  list!.isWindow = false;
  step();

  const other = new Node("other");
  other.isWindow = true;
  scene.addChild(other);
  step();
  other.destroy();
  step();

  row!.addChild(new Node("new"));
  step();
  expect((row!.view as Container).children.map(({ label }) => label)).toEqual(["new"]);
});
