import { expect, test } from "vitest";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { tankAttrs, tankBonus } from "@/rules/fishTank";
import { calFishingWaitTime, FisherAttr, fisherAttrs, raiseLevel } from "@/rules/fishing";
import { rows } from "../../server/tables";

const LAST = 20;

test.each([
  ["as far as the experience goes", 1, 500, [], 4],
  ["no further than a breakthrough", 1, 1e6, [], 5],
  ["past one that is done", 5, 1e6, [5], 10],
  ["to the last one", 10, 1e6, [5, 10, 15], LAST],
])("a fisher rises %s", (_, level, exp, passed, then) => {
  const now = raiseLevel(level, exp, passed, rows);
  expect(now.level).toBe(then);
  expect(now.exp).toBeLessThan(exp);
});

test("what fish give grows with their tank, and with the first piece of gear that breeds", () => {
  const fish = [{ attr: Dictionary.of([[1, 1000]]) }, { attr: Dictionary.of([[2, 10], [1, 1000]]) }];
  const roll = (type: number, value: number) => ({ currentAttr: List.of([{ type, value }]) });
  const breeder = tankBonus([roll(501, 300), roll(FisherAttr.Breeder, 1000), roll(FisherAttr.Breeder, 5000)]);
  expect(breeder).toBe(1000);
  expect(tankAttrs(fish, 1, 0, rows)).toEqual([[1, 2000], [2, 10]]);
  const [[, attack = 0] = []] = tankAttrs(fish, 10, breeder, rows);
  expect(attack).toBeCloseTo(2000 * 1.36 * 1.1);
});

test("a cast lasts from five to ten seconds, the longer the rarer its fish", () => {
  const seconds = (code: number, size: number) => {
    const { waitTime, pullTime } = calFishingWaitTime({ fishingInfo: { fish: { code, size } } }, rows);
    return [waitTime + pullTime, pullTime];
  };
  expect([seconds(101, 9), seconds(405, 9), seconds(106, 11)]).toEqual([[5, 2], [8, 5], [10, 5]]);
});

test("level, gear and handbook add up to what a fisher is worth", () => {
  const equips = [{ code: 1, level: 2, currentAttr: [{ type: FisherAttr.Size, value: 5 }] }];
  const at = (fisher: Parameters<typeof fisherAttrs>[0]) => fisherAttrs(fisher, rows);
  const gain = at({ fishingLevel: 3, equips, handBooks: [11] });
  const plain = at({ fishingLevel: 3 });
  expect([gain, plain].map((attrs) => attrs.get(FisherAttr.Size))).toEqual([485, 80]);
  expect(gain.get(FisherAttr.Experience)! - plain.get(FisherAttr.Experience)!).toBe(300);
});
