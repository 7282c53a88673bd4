import { expect, test } from "vitest";
import type { GuildIconLO } from "@/config/guild";
import { flagPieceUntil, meetsSkills, WAR_PRIZE } from "@/rules/guild";

type Skills = [type: number, level: number][] | null;

test.each<[string, all: Skills, one: Skills, isMet: boolean]>([
  ["nothing", null, null, true],
  ["skills of which one is too low", [[1, 3], [2, 2]], null, false],
  ["one of several", null, [[1, 4], [2, 1]], true],
  ["one of none, which can't be", [[1, 3]], [], false],
])("a guild's skill that asks for %s", (_what, condition, condition2, isMet) => {
  const levels: Record<number, number> = { 1: 3, 2: 1 };
  expect(meetsSkills({ condition, condition2 }, (type) => levels[type] ?? 0)).toBe(isMet);
});

test.each([
  ["for ever", 0, 0], ["until then", 11, 11], ["no longer", 10, undefined],
])("a guild has a won piece of its flag %s", (_what, expiredDt, until) => {
  const piece = { id: 1, condition: WAR_PRIZE } as GuildIconLO;
  expect(flagPieceUntil(piece, { won: [{ id: 1, expiredDt }] }, 10)).toBe(until);
});
