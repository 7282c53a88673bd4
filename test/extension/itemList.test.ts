import { expect, test } from "vitest";
import { ScrollView } from "@/engine/components/ScrollView";
import { Node } from "@/engine/Node";
import { BaseItemRender } from "@/extension/list/BaseItemRender";
import { ItemList, ItemListEvent } from "@/extension/list/ItemList";
import { ItemListStore } from "@/extension/list/ItemListStore";
import { show, step } from "../support/scene";

class LetterRender extends BaseItemRender<string> {
  override onDataChanged(): void {
    this.root!.name = this.data;
  }
}

test("renderers that a pass doesn't ask for are parked and serve again", () => {
  const store = new ItemListStore(LetterRender);
  const pass = (...indices: number[]): LetterRender[] => {
    store.markAllUnuse();
    const renderers = indices.map((index) => Object.assign(store.getFromPool(index), { index }));
    store.recycleUnuse();
    return renderers;
  };
  const [first, second] = pass(0, 1);
  expect(pass(1, 0)).toEqual([second, first]);
  expect(pass(1)).toEqual([second]);
  expect([first!.index, first!.x, store.getById(0)]).toEqual([-1, Number.MAX_VALUE, undefined]);
  expect(pass(1, 7)[1]).toBe(first);
});

test("a renderer has the place and parent that it was given before its root came", () => {
  const render = new LetterRender();
  const [parent, root] = [new Node("parent"), new Node("root")];
  Object.assign(render, { x: 5, y: 7, parent });
  render.init(root);
  expect([root.x, root.y, root.parent, render.ResBase!.Root]).toEqual([5, 7, parent, root]);
  render.parent = null;
  expect(root.parent).toBeNull();
});

test("a list of renderers shows what is in view and never takes a root off the content", () => {
  const scene = show({
    children: {
      list: {
        size: [100, 200],
        ScrollView: {},
        children: { content: { anchor: [0.5, 1], col: 0 }, letter: { size: [100, 50], active: false } },
      },
    },
  });
  const view = scene.find("list")!.getComponent(ScrollView)!;
  const list = new ItemList(LetterRender, scene.find("letter")!, view);
  let ends = 0;
  list.addListener(ItemListEvent.ScrollEnd, () => ends++);
  const { children } = view.content!;
  const seen = (): string => (step(), children.filter(({ x }) => x === 0).sort((a, b) => b.y - a.y).map(({ name }) => name).join(""));
  list.oneFrameCreatedCount = 3;
  list.dataProvider = [..."abcdefghijklmnopqrstuvwxyz"];
  expect([seen(), seen()]).toEqual(["abc", "abcd"]);
  view.scrollToBottom(0.1);
  step(0.2);
  expect([seen(), ends]).toEqual(["wxyz", 1]);
  view.scrollToOffset({ y: 125 });
  expect([seen(), seen()]).toEqual(["cdefg", "cdefg"]);
  list.dataProvider = [..."xyz"];
  expect([seen(), view.offsetY]).toEqual(["xyz", 0]);
  expect(children.length).toBeLessThan(11);
});
