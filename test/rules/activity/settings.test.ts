import { expect, test } from "vitest";
import { configOf } from "@/rules/activity";
import { firstRecharge } from "@/rules/activity/firstRecharge";
import { puzzle } from "@/rules/activity/puzzle";
import { replacement } from "@/rules/activity/replacement";
import { chess, jumps } from "@/rules/activity/skillGames";
import { snowman } from "@/rules/activity/snowman";

test.each([
  ["a puzzle without pictures", puzzle, [[], [], [], null], { pictures: { locked: undefined, unlocked: undefined } }],
  ["a replacement without a kind", replacement, [null, [[1, 2, 3]]], { type: undefined, cost: [[1, 2, 3]] }],
  ["a purchase with a day without rewards", firstRecharge, [7, [[1]]], { days: [{ day: 1, rewards: [] }] }],
  ["a game without settings for its field", jumps, [[[1, 10, []]], [], [""]], { steps: [{ id: 1, max: 10, rewards: [] }] }],
  ["a board without settings", chess, [[[1, 10, []]]], { steps: [{ id: 1, max: 10, rewards: [] }] }],
  ["a snow field without levels", snowman, [[[3, 7, 1]], ...Array<null>(9).fill(null), []], { levels: [] }],
])("servers may send %s", (_name, rule, config, expected) => {
  expect(configOf<typeof rule>(rule, { code: 1, config })).toMatchObject(expected);
});
