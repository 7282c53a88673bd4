import { expect, test } from "vitest";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { EAttrType_Battle_Enum as Attr } from "@/proxy/proto/BattleProto";
import { heroEntity } from "@/rules/battle/entities";
import { strength } from "@/rules/strength";
import { rows } from "../../server/tables";

const SHIBA = 41000001;
const of = (hero: Parameters<typeof strength>[0]) => strength(hero, {}, rows);

test("a hero grows by a fixed share a level, and by stars", () => {
  const first = of({ code: SHIBA, level: 1 });
  expect([...first.attr]).toEqual([[1, 18600], [2, 104400], [3, 5800], [4, 12200]]);
  expect(first.fightCap).toBe(Math.round(186 + 0.21 * 1044 + 0.76 * 58));
  expect(of({ code: SHIBA, level: 11 }).fightCap / first.fightCap).toBeCloseTo(1.6, 2);
  expect(of({ code: SHIBA + 4, level: 1 }).fightCap / first.fightCap).toBeCloseTo(1.13 ** 4, 1);
});

test("sections unlock skills, awakenings replace them one by one", () => {
  const skills = (sectionLevel: number, awakeLevel = 0) =>
    of({ code: SHIBA, level: 1, sectionLevel, awakeLevel }).skillList.map(({ code }) => code % 100);
  expect(skills(0)).toEqual([10, 11]);
  expect(skills(3)).toEqual([10, 11, 12, 13, 14]);
  expect(skills(1, 2)).toEqual([10, 16, 17]);
});

test("potential counts its points and the bonus of its level", () => {
  const hero = { code: 41000440, level: 1 };
  const points = new Dictionary<number, number>();
  points.add(1, 30);
  const cultivated = of({ ...hero, fosterLevel: 2, fosterAttr: points });
  expect(cultivated.attr.getValue(1)! - of(hero).attr.getValue(1)!).toBe(50000 + 3000);
});

test("what raises a hero's crits comes on top of those that all have", () => {
  const { attr, skillList } = of({ code: SHIBA, level: 1 });
  attr.add(Attr.Crit, 200);
  const talent = { code: 13020050, level: 1 };
  const crits = (skills: typeof skillList) => heroEntity({ code: SHIBA, attr, skillList: skills }, 1, rows).attr!.getValue(Attr.Crit);
  expect([crits(skillList), crits([...skillList, talent])]).toEqual([1200, 2000]);
});

test("nobody knows a hero without a row", () => {
  expect(of({ code: 7 })).toMatchObject({ skillList: [], fightCap: 0 });
});
