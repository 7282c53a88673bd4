import { expect, test } from "vitest";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { UnequalProgressBar } from "@/component/ui/UnequalProgressBar";
import { GameLabel } from "@/extension/game/GameLabel";
import { show, step } from "../support/scene";

const barOf = (more: object = {}): commonProgressBar =>
  show({
    children: {
      bar: {
        size: [100, 10],
        ProgressBar: {},
        commonProgressBar: { progressLb: { $: "lb.GameLabel" }, ...more },
        children: { fill: {}, lb: { GameLabel: {} } },
      },
    },
  })
    .find("bar")!
    .getComponent(commonProgressBar)!;

test("a bar shows its value as a share, at once or over time, and none of nothing", () => {
  const bar = barOf({ aniDuration: 1 });
  const shown = (): unknown[] => [bar.progress!.progress, bar.progressLb!.getComponent(GameLabel)!.string];
  bar.init(-5, -1);
  expect(shown()).toEqual([0, "0/0"]);
  bar.init(3, 4);
  expect(shown()).toEqual([0.75, "3/4"]);
  bar.maxValue = 10;
  bar.curValue = 12;
  step(0.5);
  expect(bar.progress!.progress).toBeLessThan(1);
  step(0.6);
  expect(shown()).toEqual([1, "12/10"]);
  bar.isOverflow = true;
  bar.percentDecimals = 1;
  bar.init(12, 10);
  expect(shown()).toEqual([1.2, "120.0%"]);
});

test.each<[targets: number[], value: number, rate: number, first?: number]>([
  [[], 5, 0],
  [[10], 5, 0.5],
  [[0], 5, 0],
  [[40, 10, 20], 30, 5 / 6],
  [[10, 20, 40], 10, 1 / 3],
  [[10, 20, 40], 50, 1],
  [[10, 20, 40], -5, 0],
  [[0, 20, 40], 0, 1 / 3],
  [[0, 20, 40], 10, 0.5],
  [[10, 20, 40], 5, 0.05, 0.1],
  [[10, 20, 40], 30, 0.775, 0.1],
])("of the targets %j a value of %d fills %d", (targets, value, rate, first = 0) => {
  const bar = new UnequalProgressBar();
  bar.sections = targets;
  bar.firstSectionRate = first;
  expect(bar.getRate(value)).toBeCloseTo(rate);
});
