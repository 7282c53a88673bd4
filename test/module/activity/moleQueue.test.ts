import { expect, test } from "vitest";
import { actionsOf, AnimType as Phase, Direction, type HoleAction as Deed, MoleQueue, SPECIAL } from "@/module/activity/moles/MoleQueue";
import { moles, type MolesConfig, type MolesData } from "@/rules/activity/moles";

const t_const: MolesConfig["t_const"] = { cost: [[3, 1, 1]], hit_num_q: 30, hit_num_k: 90, need_num_q: 4, need_num_k: 8 };
const bits = (...holes: number[]): number => holes.reduce((sum, hole) => sum + 2 ** hole, 0);
const play = (before: Partial<MolesData>, now: Partial<MolesData>, struck: number) =>
  actionsOf({ t_const }, { ...moles.initialData, ...before }, { ...moles.initialData, ...now }, struck, [[1, 1, 5]]);

test("a strike shows whom it fells, the lines that fall along, who comes up again, and who rises", () => {
  const drop = [1, 1, 2] as [number, number, number];
  const [alone] = play({}, { map: 0, thisMap: [[36, drop]], addMap: [36] }, 36).actions;
  expect(alone).toMatchObject({ hole: 36, end: Phase.Up, dead: true, rewards: [drop] });
  const row = play({}, { map: bits(31, 33), thisMap: [[32], [31], [33]], addMap: [32, 5] }, 32).actions;
  expect(row.map(({ hole, start }) => [hole, start])).toEqual([[32, Phase.Attact], [5, Phase.Up]]);
  expect(row[0]!.chain).toMatchObject({ direction: Direction.Row, members: [{ hole: 31, dead: true, start: Phase.Hit }, { hole: 33 }] });
  expect(play({}, { thisMap: [[8], [14], [7]] }, 8).actions[0]!.chain!.direction).toBe(Direction.RowAndCol);
  expect(play({}, { thisMap: [[8], [20]] }, 8).actions[0]!.chain!.direction).toBe(Direction.Col);

  const queen = play({ lastQueenNum: 29 }, { lastQueenNum: 30, thisMap: [[1]] }, 1);
  expect([queen.actions.at(-1), queen.extraSeconds]).toEqual([{ hole: SPECIAL, start: Phase.Up, end: Phase.Up, isSpecial: true }, 1]);
  const both = play({ lastQueenNum: 30, lastKingNum: 90, specialNum: 3 }, { lastQueenNum: 0, lastKingNum: 90, thisMap: [] }, 21);
  expect([both.actions[0]!.dead, both.actions[0]!.rewards, both.actions.length, both.extraSeconds]).toEqual([true, [[1, 1, 5]], 2, 2]);
  expect(play({ lastQueenNum: 30 }, { lastQueenNum: 30, specialNum: 1, thisMap: [] }, 15).actions).toHaveLength(1);
});

test("the queue plays each phase once; what a later strike overtakes still counts", () => {
  const seen: string[] = [];
  const queue = new MoleQueue({
    show: (phase, { hole }) => void seen.push(`${Phase[phase]} ${hole}`),
    showChain: (hole) => void seen.push(`chain ${hole}`),
    refresh: ({ hole, isSpecial }) => void seen.push(isSpecial ? "middle" : `draw ${hole}`),
    showLife: () => void seen.push("life"),
  });
  const run = (seconds: number): string[] => {
    for (let i = 0; i < seconds * 60; i++) queue.onUpdate(1 / 60);
    return seen.splice(0);
  };
  const blow = (hole: number, more?: Partial<Deed>): Deed =>
    ({ hole, start: Phase.Attact, end: Phase.Reward, dead: true, rewards: [[1, 1, 1]], ...more });
  const chain = { direction: Direction.Row, members: [{ hole: 9, start: Phase.Hit, end: Phase.Up, dead: true }] };
  queue.add(blow(8, { chain }), 1);
  expect(run(3)).toEqual([
    "Attact 8", "chain 8", "Hit 8", "Hit 9", "Down 8", "Down 9", "Reward 8", "Up 9", "draw 9", "draw 8",
  ]);
  expect(queue.isEmpty).toBe(true);

  queue.add(blow(8), 1);
  run(0.1);
  queue.add(blow(8, { rewards: [] }), 1);
  expect(run(0)).toEqual(["Reward 8"]);
  queue.add({ hole: 8, start: Phase.Up, end: Phase.Up }, 1);
  expect(run(3)).toEqual(["Attact 8", "Hit 8", "Down 8", "Up 8", "draw 8"]);

  queue.add(blow(SPECIAL), 1);
  queue.add(blow(16), 1);
  queue.add({ hole: SPECIAL, start: Phase.Up, end: Phase.Up, isSpecial: true }, 1);
  expect(run(0)).toEqual(["Reward 15", "Down 15", "Reward 16", "Down 16"]);
  queue.add(blow(SPECIAL, { isSpecial: true }), 1);
  queue.add(blow(SPECIAL, { isSpecial: true }), 1);
  expect(run(3)).toEqual(["Reward 15", "life", "Attact 15", "Hit 15", "Down 15", "Reward 15", "middle"]);
});
