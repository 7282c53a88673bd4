import { expect, test } from "vitest";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { stopTweens, type Tween, tween } from "@/engine/Tween";

const point = () => ({ x: 0, y: 0 });
type P = ReturnType<typeof point>;

test.each<[string, (t: Tween<P>) => Tween<P>, number[], number[]]>([
  ["steps share a frame", (t) => t.to(1, { x: 10 }).by(1, { x: 5 }), [0.5, 1, 1], [5, 12.5, 15]],
  ["easing", (t) => t.to(1, { x: 8 }, { ease: (r) => r ** 3 }), [0.5], [1]],
  ["delay, set and call", (t) => t.delay(1).set({ x: 3 }).delay(1).call(() => (t.target.x = 9)), [0.9, 0.2, 0.9], [0, 3, 9]],
  ["rounds", (t) => t.by(1, { x: 1 }).repeat(3).set({ y: 1 }), [1.5, 2], [1.5, 3]],
  ["endless", (t) => t.to(1, { x: 1 }).to(1, { x: 0 }).repeat(), [1000.5], [0.5]],
  [
    "side by side, as long as the longest",
    (t) => t.parallel(tween(t.target).to(1, { y: 1 }), tween(t.target).to(2, { x: 4 })).to(1, { x: 0 }),
    [1, 1.5],
    [2, 2],
  ],
  [
    "quadratic curve",
    (t) =>
      t.bezier(1, [
        { x: 10, y: 0 },
        { x: 10, y: 10 },
      ]),
    [0.5],
    [7.5],
  ],
  ["hook", (t) => t.to(1, { x: 10 }, { progress: (_from, _to, value) => Math.round(value) }), [0.24], [2]],
])("%s", (_, build, steps, xs) => {
  const target = point();
  build(tween(target)).start();
  expect(
    steps.map((dt) => {
      Stage.Ins.step(dt);
      return target.x;
    }),
  ).toEqual(xs);
});

test("stopped from its own callback it goes no further; started anew it begins again", () => {
  const target = point();
  const one = tween(target)
    .call(() => one.stop())
    .set({ x: 1 })
    .start();
  Stage.Ins.step(1);
  Stage.Ins.step(1);
  expect(target.x).toBe(0);

  let rounds = 0;
  const again = tween(target)
    .set({ x: 0 })
    .to(1, { x: 10 })
    .call(() => ++rounds < 2 && again.start())
    .set({ y: 5 })
    .start();
  Stage.Ins.step(1);
  expect([target.x, target.y]).toEqual([10, 0]);
  Stage.Ins.step(0.5);
  expect(target.x).toBe(5);
  Stage.Ins.step(0.5);
  expect([target.x, target.y]).toEqual([10, 5]);
});

test("all on one target stop together, and those of a destroyed node end", () => {
  const node = new Node();
  tween(node).by(1, { x: 1 }).repeat().start();
  tween(node).by(1, { y: 1 }).repeat().start();
  Stage.Ins.step(1);
  stopTweens(node);
  Stage.Ins.step(1);
  expect([node.x, node.y]).toEqual([1, 1]);
  tween(node).by(1, { x: 1 }).repeat().start();
  node.destroy();
  Stage.Ins.step(1);
  expect(node.x).toBe(1);
});

test("a node destroyed by a step hears of no further one in the same frame", () => {
  const node = new Node();
  const late: string[] = [];
  tween(node)
    .call(() => node.destroy())
    .call(() => late.push("next step"))
    .start();
  tween(node)
    .call(() => late.push("other tween"))
    .start();
  Stage.Ins.step(1);
  expect(late).toEqual([]);
});

test("colours change channel by channel", () => {
  const node = new Node();
  node.color = 0xff0000;
  tween(node).to(1, { color: 0x0000ff }).start();
  Stage.Ins.step(0.5);
  expect(node.color.toString(16)).toBe("7f007f");
});
