import { expect, test } from "vitest";
import { NodeObjectFactory, NodeObjectType } from "@/core/pool/NodeObjectFactory";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { NodePoolForListHelper } from "@/extension/pool/NodePoolForListHelper";

test("a list's nodes come back off the list, are used again and end with it", () => {
  const scene = new Node("scene");
  const list = new Node("list");
  scene.addChild(list);
  Stage.Ins.run(scene);
  const pool = list.addComponent(NodePoolForListHelper);
  let made = 0;
  const take = () => {
    const node = pool.getNode(() => new Node(`item${made++}`));
    list.addChild(node);
    return node;
  };
  const [first, second, third] = [take(), take(), take()];
  third.destroy();
  pool.putNode(first);
  pool.putNode(first);
  expect(take()).toBe(first);
  pool.putAllNode();
  expect([list.children.length, made]).toEqual([0, 3]);
  list.destroy();
  expect([first.isValid, second.isValid]).toEqual([false, false]);
});

test("the node factory gives back only what was put in under a kind and still lives", () => {
  const { Ins } = NodeObjectFactory;
  const [parent, hero, gone] = [new Node("field"), new Node("hero"), new Node("gone")];
  parent.addChild(hero);
  gone.destroy();
  for (const node of [gone, hero, hero]) Ins.put(NodeObjectType.BattleHeroObj, node);
  expect([Ins.get(NodeObjectType.BattleHeroObj), Ins.get(NodeObjectType.BattleHeroObj)]).toEqual([hero, undefined]);
  expect(parent.children).toHaveLength(0);
});
