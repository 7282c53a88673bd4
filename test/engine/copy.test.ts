import { expect, test } from "vitest";
import { Component } from "@/engine/Component";
import { Label } from "@/engine/components/Label";
import { ScrollView } from "@/engine/components/ScrollView";
import { copy } from "@/engine/copy";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { show, step } from "../support/scene";

@RefClass
class CopiedLinks extends Component {
  inside: Node | null = null;
  outside: Node | null = null;
  parts: { label: Label }[] = [];
  taps = 0;
  #seen = 0;

  see(): number {
    return ++this.#seen;
  }
}

test("a copy has what was set on the template, points into itself, and goes its own way", () => {
  const scene = show({
    children: {
      card: {
        size: [100, 50], opacity: 90,
        CopiedLinks: { inside: { $: "text" }, outside: { $: "list" }, parts: [{ label: { $: "text.Label" } }] },
        children: { text: { Label: { string: "one" } } },
      },
      list: { size: [100, 100], ScrollView: {}, children: { content: { anchor: [0.5, 1], size: [100, 500] } } },
    },
  });
  const card = scene.find("card")!;
  const links = card.getComponent(CopiedLinks)!;
  links.taps = 3;
  links.see();
  links.parts[0]!.label.string = "longer";
  const twin = copy(card);
  scene.addChild(twin);
  const its = twin.getComponent(CopiedLinks)!;
  const text = twin.find("text")!;
  expect([twin.width, twin.opacity, its.taps, its.see()]).toEqual([100, 90, 3, 1]);
  expect([its.inside, its.outside, its.parts[0]!.label]).toEqual([text, scene.find("list"), text.getComponent(Label)]);
  its.parts[0]!.label.string = "x";
  step();
  expect([links.parts[0]!.label.string, text.width < links.inside!.width]).toEqual(["longer", true]);

  // A view that stands in the scene already has heard of its content; so must the copy.
  const list = copy(scene.find("list")!);
  scene.addChild(list);
  const view = list.getComponent(ScrollView)!;
  view.scrollToBottom();
  view.content!.height = 200;
  step();
  expect(view.offsetY).toBe(100);
});
