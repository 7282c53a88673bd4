import { expect, test } from "vitest";
import { flow, type Pipe, PipeType as Type } from "@/rules/pipes";
import rows from "../../data/minigame/MiniGamePipeLevelLO";

interface Row {
  id: number;
  type: Type;
  angle: number;
  posion: number;
  islock: number;
  correctPos: number;
}

test("every water level can be solved, and isn't from the start; each place of the solution is named once", () => {
  for (let id = 1; id <= 10; id++) {
    const pieces = (rows as Row[]).filter((row) => row.id === id);
    const at = (place: (row: Row) => number): Pipe[] => pieces.map((row) => ({ type: row.type, angle: row.angle, index: place(row) }));
    const aims = pieces.flatMap(({ correctPos }) => correctPos || []);
    const free = pieces.filter(({ islock }) => !islock).map(({ posion }) => posion);
    expect([new Set(aims).size, aims.every((place) => free.includes(place))], `level ${id}`).toEqual([aims.length, true]);
    const solution = at(({ correctPos, posion }) => correctPos || posion).filter(({ type }) => type);
    expect([flow(at(({ posion }) => posion), 1).isSolved, flow(solution, 1).isSolved], `level ${id}`).toEqual([false, true]);
  }
});

const pipe = (type: Type, angle: number, index: number): Pipe => ({ type, angle, index });
// In the first column, from the top: places 1, 8, 15, 22. Beside the second one stand 9 on its lower and 2 on its upper right.
test.each<[string, Pipe[], boolean, leaks: number]>([
  ["a straight way fills its end", [pipe(Type.Start, 180, 1), pipe(Type.Vertically, 0, 8), pipe(Type.End, 0, 15)], true, 0],
  ["a way that ends in nothing leaks", [pipe(Type.Start, 180, 1), pipe(Type.Vertically, 0, 8)], false, 1],
  ["a leak decides nothing while other water moves", [
    pipe(Type.Start, 180, 1), pipe(Type.ThreeProngedFork2, 0, 8), pipe(Type.Vertically, 0, 15), pipe(Type.End, 0, 22),
  ], true, 1],
  ["as the last moving water it loses, though every end is full", [
    pipe(Type.Start, 180, 1), pipe(Type.ThreeProngedFork2, 0, 8), pipe(Type.End, 120, 2), pipe(Type.Vertically, 0, 15),
  ], false, 1],
  ["two starts that face each other start one another once",
    [pipe(Type.Start, 180, 1), pipe(Type.Start, 0, 8), pipe(Type.End, 0, 15)], false, 0],
])("%s", (_name, pipes, isSolved, leaks) => {
  const found = flow(pipes, 1);
  expect([found.isSolved, found.leaks.length]).toEqual([isSolved, leaks]);
});
