import { expect, test } from "vitest";
import type { Point } from "@/engine/geometry";
import { Outcome, Piece, piecesOf } from "@/rules/saveGoat/board";
import { type GoatLevel, GoatWorld } from "@/rules/saveGoat/GoatWorld";
import { INK_DROP, inkFor, lengthOf, LineLogic } from "@/rules/saveGoat/LineLogic";
import levels from "../../data/minigame/MiniGameSaveGoatMapLO";

const strokeOf = (numbers: readonly number[]): Point[] => numbers.flatMap((x, i) => (i % 2 ? [] : [{ x, y: numbers[i + 1]! }]));
/** Lets a level run to its end. */
function play(world: GoatWorld, line: readonly Point[]): Outcome {
  world.releaseLine(line);
  for (let left = 120 * 30; left && world.outcome === Outcome.Open; left--) world.step(1 / 120);
  return world.outcome;
}
const nowhere = [{ x: 0, y: 900 }, { x: 60, y: 900 }];

test.each(levels)("level $id is lost without a line, and saved by the stroke that it knows, with the ink that it gives", (level) => {
  expect([Outcome.Stung, Outcome.Drowned]).toContain(play(new GoatWorld(level), nowhere));
  const [world, stroke] = [new GoatWorld(level), strokeOf(level.points)];
  const drops = piecesOf(level.mapData).filter(({ piece }) => piece === Piece.Ink);
  const line = new LineLogic(inkFor(stroke, drops), drops, (at) => world.isBlocked(at));
  expect(stroke.every((point) => line.follow(point))).toBe(true);
  expect(play(world, line.points)).toBe(Outcome.Saved);
});

const air = "..............";
const hollow: GoatLevel = {
  time: 6, beeCount: 3, stoneCrackPercent: 0,
  mapData: [air, ".H............", air, air, air, air, air, "####RR..RR####", "####......####", "####..G...####", "##############"],
};
const lid = [{ x: -120, y: 58 }, { x: 120, y: 58 }];

test.each([["bear a line", 0, Outcome.Saved], ["break under it", 50, Outcome.Stung]])("rocks %s", (_name, stoneCrackPercent, outcome) => {
  expect(play(new GoatWorld({ ...hollow, stoneCrackPercent }), lid)).toBe(outcome);
});

test("a goat hangs on its balloon until bees burst that", () => {
  const shaft = Array<string>(12).fill("....#...#.....").with(1, "....#.G.#.....");
  const level = { ...hollow, time: 25, mapData: [air, ".H....B.......", air, "....#####.....", ...shaft] };
  const quiet = new GoatWorld({ ...level, beeCount: 0 });
  expect(play(quiet, nowhere)).toBe(Outcome.Saved);
  expect(play(new GoatWorld(level), nowhere)).toBe(Outcome.Drowned);
});

test("a line goes through nothing solid, ends with its ink, and gets more from a drop", () => {
  const drop = { x: 0, y: 100 };
  const line = new LineLogic(260, [drop], ({ x }) => x > 150);
  const walk = (...to: [number, number][]): boolean[] => to.map(([x, y]) => line.follow({ x, y }));
  expect(walk([0, 0], [100, 0], [200, 0])).toEqual([true, true, false]);
  expect(line.maxLength).toBe(260);
  expect(walk([0, 0], [0, 100])).toEqual([true, true]);
  expect(line.maxLength).toBe(260 + INK_DROP.gain);
  expect(walk([0, 900], [0, 1000])).toEqual([true, false]);
  expect(line.inkLeft).toBeCloseTo(0);
  expect(lengthOf(line.points)).toBeCloseTo(line.maxLength, 0);
});
