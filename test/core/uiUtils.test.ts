import { expect, test } from "vitest";
import { UIUtils } from "@/core/utils/UIUtils";
import { Stage } from "@/engine/Stage";
import { AlignDirection, AutoAlignCenter } from "@/extension/components/AutoAlignCenter";
import "@/extension/components/AutoCalculateSizeByChildren";
import { BlackEffect } from "@/extension/components/BlackEffect";
import { GrayEffect } from "@/extension/components/GrayEffect";
import { WidgetFollower } from "@/extension/components/WidgetFollower";
import { FakeFiles } from "../support/FakeFiles";
import { show, step } from "../support/scene";

test("effects are put on when first needed and then only switched", () => {
  new FakeFiles({});
  const node = show({ children: { one: { size: [10, 20] } } }).find("one")!;
  UIUtils.setGrey(node, false);
  UIUtils.setBlack(node, false);
  expect(node.components).toEqual([]);
  UIUtils.setGrey(node, true);
  UIUtils.setGrey(node, false);
  expect(node.getComponent(GrayEffect)!.enabled).toBe(false);
  UIUtils.setBlack(node, true, 0.7);
  UIUtils.setBlack(node, false);
  const black = node.getComponent(BlackEffect)!;
  expect([black.enabled, black.blackFactor, node.components.length]).toEqual([false, 0.4, 2]);
  UIUtils.setUISize(node, 100);
  expect([node.width, node.height]).toEqual([100, 20]);
});

test("a shaken node swings less and less around its place", () => {
  const node = show({ children: { one: { at: [5, 100] } } }).find("one")!;
  const seen: number[] = [];
  UIUtils.shake(node, 1, 10, 1, 2).start();
  // The ends of its moves, which take 0.25, 0.25, 0.5, 0.5 and 0.25 s.
  for (const time of [0.25, 0.25, 0.5, 0.5, 0.25]) {
    Stage.Ins.step(time);
    seen.push(node.y - 100);
  }
  expect([seen, node.x]).toEqual([[10, 10, -10, 5, 0], 5]);
});

test("a node takes the size of its children, and a line of them stands in its middle", () => {
  const three = (hidden = false): object => ({ a: { size: [20, 40] }, b: { size: [30, 10] }, c: { size: [50, 50], active: !hidden } });
  const scene = show({
    children: {
      box: {
        AutoCalculateSizeByChildren: { left: 1, right: 2, top: 3 },
        children: {
          a: { at: [-20, 0], size: [20, 40] },
          b: { at: [30, 30], size: [30, 10] },
          c: { at: [500, 0], size: [9, 9], active: false },
        },
      },
      line: { size: [200, 100], AutoAlignCenter: { space: 10 }, children: three(true) as never },
    },
  });
  const box = scene.find("box")!;
  expect([box.width, box.height]).toEqual([78, 58]);
  box.find("a")!.width = 40;
  step();
  expect(box.width).toBe(88);
  const line = scene.find("line")!;
  expect(line.children.slice(0, 2).map(({ x }) => x)).toEqual([-20, 15]);
  line.getComponent(AutoAlignCenter)!.direction = AlignDirection.Vertical;
  step();
  expect(line.children.slice(0, 2).map(({ y }) => y)).toEqual([10, -25]);
});

test("a follower stays at the edges of a node elsewhere, also when only its offset changes", () => {
  const scene = show({
    children: {
      far: { at: [100, 50], children: { target: { size: [60, 40] } } },
      near: {
        scale: 2,
        children: {
          one: { size: [10, 10], WidgetFollower: { target: { $: "target" }, isAlignTop: true, isAlignLeft: true, isAlignRight: true } },
        },
      },
    },
  });
  const one = scene.find("one")!;
  const area = (): number[] => {
    step();
    const { x, y, width, height } = one.worldRect;
    return [x, y + height, width];
  };
  expect(area()).toEqual([70, 70, 60]);
  one.getComponent(WidgetFollower)!.alignTop = 5;
  expect(area()).toEqual([70, 80, 60]);
  scene.find("far")!.x = 0;
  expect(area()).toEqual([-30, 80, 60]);
});
