import { expect, test } from "vitest";
import { ViewAnimation } from "@/extension/view/animation/ViewAnimation";
import { show, step } from "../support/scene";

test.each([
  ["UIAnimationScale", { fromScale: 0.5 }, { scale: 2 }, "scaleX", 0.5, 2],
  ["UIAnimationAlpha", { toAlpha: 200 }, {}, "opacity", 0, 200],
  ["UIAnimationMove", { fromOffset: { x: 30, y: 0 } }, { at: [100, 0] }, "x", 130, 100],
] as const)("%s comes in after its delay, and goes the same way back if it is to", (name, set, node, property, from, to) => {
  const scene = show({ children: { one: { ...node, [name]: { ...set, openDelay: 0.5, openDuration: 0.5, effectByView: false } } } });
  const one = scene.find("one")!;
  const animation = one.getComponent(ViewAnimation)!;
  let done = 0;
  const finish = (): void => void done++;
  animation.playOpen(finish);
  step(0.4);
  expect(one[property]).toBe(from);
  step(0.7);
  expect([one[property], done]).toEqual([to, 1]);
  animation.playClose(finish);
  expect([one[property], done]).toEqual([to, 2]);
  animation.playCloseAnimation = true;
  animation.playClose(finish);
  step(0.1);
  expect(Math.abs(one[property] - from)).toBeLessThan(Math.abs(to - from));
  step(0.2);
  expect([one[property], done]).toEqual([to, 3]);
});

test("a pinned node moves in evenly while its content changes, then stays pinned", () => {
  const move = { openDuration: 1, effectByView: false };
  const scene = show({ children: { one: { pin: "fill", UIAnimationMove: move, children: { content: { size: [10, 10] } } } } });
  const one = scene.find("one")!;
  one.getComponent(ViewAnimation)!.playOpen();
  step(0.2);
  one.find("content")!.width = 20;
  step(0.01);
  expect(one.y).toBeLessThan(-40);
  step(1);
  one.y = 30;
  one.find("content")!.width = 10;
  step(0.1);
  expect(one.y).toBe(0);
});
