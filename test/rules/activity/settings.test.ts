import { expect, test } from "vitest";
import { configOf } from "@/rules/activity";
import { firstRecharge } from "@/rules/activity/firstRecharge";
import { puzzle } from "@/rules/activity/puzzle";
import { replacement } from "@/rules/activity/replacement";
import { chess, dance, jumps, snake } from "@/rules/activity/skillGames";
import { snowman } from "@/rules/activity/snowman";

test.each([
  ["a puzzle without pictures", puzzle, [[], [], [], null], { pictures: { locked: undefined, unlocked: undefined } }],
  ["a replacement without a kind", replacement, [null, [[1, 2, 3]]], { type: undefined, cost: [[1, 2, 3]] }],
  ["a purchase with a day without rewards", firstRecharge, [7, [[1]]], { days: [{ day: 1, rewards: [] }] }],
  ["blocks without settings", jumps, [[[1, 10, []]], [], [""]], { steps: [{ id: 1, max: 10, rewards: [] }], field: { usualPoints: 1 } }],
  ["blocks with a single setting", jumps, [[], [null, null, 3]], { field: { usualPoints: 3, middlePoints: 2 } }],
  ["a snake without settings", snake, [null, [[10, null, []]]], { steps: [{ id: 1, max: 10, rewards: [] }], field: { speed: 200 } }],
  ["a board without settings", chess, [[[1, 10, []]]], { steps: [{ id: 1, max: 10, rewards: [] }], field: { totalSeconds: 60 } }],
  ["a dance without waves", dance, [[[1, 10, []]], null], { steps: [{ id: 1, max: 10, rewards: [] }], levels: [[4, 4]] }],
  ["a snow field without levels", snowman, [[[3, 7, 1]], ...Array<null>(9).fill(null), []], { levels: [] }],
])("servers may send %s", (_name, rule, config, expected) => {
  expect(configOf<typeof rule>(rule, { code: 1, config })).toMatchObject(expected);
});
