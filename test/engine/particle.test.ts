import { expect, it } from "vitest";
import { Particle } from "@/engine/components/Particle";
import { Stage } from "@/engine/Stage";
import { show } from "../support/scene";

it("sends specks for its time, moves them, and tells when the last is gone", () => {
  const settings = { rate: 10, duration: 0.5, life: [1, 0], speed: [100, 0], direction: [90, 0], gravity: [0, -100] };
  const dust = show({ children: { dust: { Particle: settings } } }).find("dust")!.getComponent(Particle)!;
  const { node } = dust;
  let ends = 0;
  node.on(Particle.Ended, () => ends++);
  Stage.Ins.step(0.1);
  expect(dust.specks).toHaveLength(1);
  Stage.Ins.step(0.5);
  expect(dust.specks).toHaveLength(5);
  expect(dust.specks[0]).toMatchObject({ x: expect.closeTo(0), y: 25, age: 0.5 });
  Stage.Ins.step(0.5);
  expect([dust.specks.length, ends]).toEqual([4, 0]);
  Stage.Ins.step(0.5);
  Stage.Ins.step(0.5);
  expect([dust.specks.length, ends]).toEqual([0, 1]);
});
