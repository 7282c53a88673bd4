import { expect, test } from "vitest";
import { ListEvent } from "@/component/ui/list/ListEvent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListSelectType, ListView } from "@/component/ui/list/ListView";
import { Node } from "@/engine/Node";
import type { NodeData } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { show, step, tap } from "../support/scene";

interface Pup {
  name: string;
  isOld?: boolean;
}

@RefClass
class PupItem extends bind(ListItemRenderComponent<Pup>, { lb_name: GameLabel, lb_place: GameLabel, old: Node }) {
  override setData(pup: Pup): void {
    super.setData(pup);
    const { lb_name, lb_place, old } = this.ui;
    lb_name.string = pup.name;
    lb_place.string = `${this.index}`;
    old.active = !!pup.isOld;
  }
}

const pups = (names: string): Pup[] => [...names].map((name) => ({ name }));

function open(settings: NodeData = {}, item: NodeData = { PupItem: { touchEnable: true } }): ListView {
  const scene = show({
    templates: {
      pup: {
        size: [50, 50],
        ...item,
        children: { lb_name: { GameLabel: {} }, lb_place: { GameLabel: {} }, old: {} },
      },
    },
    children: { list: { row: 10, ListView: { itemPrefab: { $prefab: "pup" }, ...settings } } },
  });
  return scene.find("list")!.getComponent(ListView)!;
}

const texts = (list: ListView): string =>
  list.content.node.children
    .map((item) => item.getComponent(PupItem)!)
    .map(({ ui }) => ui.lb_name.string + ui.lb_place.string)
    .join(" ");

test("a row that is too wide for its place is drawn smaller", () => {
  const list = open({ maxWidth: 110 });
  list.dataProvider = pups("abcd");
  expect(list.node.scaleX).toBeCloseTo(110 / 230);
  list.dataProvider = pups("ab");
  expect(list.node.scaleX).toBe(1);
});

test("every entry has its item at once, and a refresh keeps those it can", () => {
  const list = open({ itemPrefabScale: 0.5 });
  list.dataProvider = pups("abc");
  expect([texts(list), list.content.node.width]).toEqual(["a0 b1 c2", 95]);
  const items = [...list.content.node.children];
  list.reSetDataProvider = pups("xy");
  expect(texts(list)).toBe("x0 y1");
  list.updateOneItem(1, { name: "", isOld: true });
  expect(texts(list)).toBe("x0 1");
  expect(list.getItemCompByIndex<PupItem>(1)!.ui.old.active).toBe(true);
  expect([list.getItemCompByIndex(2), list.getItemNodeByIndex(2)]).toEqual([null, null]);
  list.updateOneItem(1, { name: "y" });
  list.dataProvider[0]!.name = "z";
  list.updateRender();
  step();
  expect(texts(list)).toBe("z0 y1");
  list.dataProvider = pups("abc");
  expect(list.content.node.children).toEqual(items);
  list.onClose();
  expect(list.content.node.children).toEqual([]);
});

test("an item that brings the list other entries as it draws leaves none of the old ones", () => {
  const list = open();
  const entries = pups("abcd");
  Object.defineProperty(entries[1], "isOld", { get: () => void (list.dataProvider === entries && (list.dataProvider = pups("xy"))) });
  list.dataProvider = entries;
  expect(texts(list)).toBe("x0 y1");
});

test("a long list can be made in steps, some frames apart", () => {
  const list = open({ maxCountPerProcess: 2, framePreProcess: 3 });
  list.dataProvider = pups("abcde");
  const counts = Array.from({ length: 8 }, () => (step(), list.content.node.children.length));
  expect(counts).toEqual([2, 2, 4, 4, 4, 5, 5, 5]);
  list.maxCountPerProcess = 0;
  list.dataProvider = pups("abcdefg");
  expect(texts(list)).toBe("a0 b1 c2 d3 e4 f5 g6");
});

test("items that are buttons report their taps by themselves", () => {
  const list = open({}, { GameButton: {}, PupItem: {} });
  const heard: unknown[] = [];
  const end = list.addPickListener((pup: Pup, index) => heard.push(pup.name, index));
  list.dataProvider = pups("abc");
  step();
  tap(list.getItemNodeByIndex(1)!);
  end();
  tap(list.getItemNodeByIndex(2)!);
  expect(heard).toEqual(["b", 1]);
});

test.each([
  [ListSelectType.Single, [[0, true], [2, true], [2, false], [1, true]], [1]],
  [ListSelectType.Multi, [[0, true], [2, true], [2, false], [1, true]], [0, 1]],
])("touches tell the list what is to be selected", (selectType, expected, selected) => {
  const list = open({ selectType });
  const heard: unknown[] = [];
  list.node.on(ListEvent.ListItemTouched, (index: number, select: boolean) => heard.push([index, select]));
  list.dataProvider = pups("abc");
  step();
  for (const index of [0, 2, 2]) tap(list.getItemNodeByIndex(index)!);
  list.setSelect(1, true);
  expect([heard, [...list.selected]]).toEqual([expected, selected]);
  list.getItemCompByIndex<PupItem>(0)!.touchEnable = false;
  tap(list.getItemNodeByIndex(0)!);
  expect(heard).toHaveLength(4);
});
