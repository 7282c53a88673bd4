import { beforeEach, expect, test } from "vitest";
import { HeroFosterLO, HeroLO } from "@/config/hero";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { EHeroEventType } from "@/module/hero/EHeroEventType";
import { HeroRoster } from "@/module/hero/HeroRoster";
import { fillTable } from "../support/tables";

const [SHIBA, SHIBA_2, HUSKY] = [1, 2, 11];

let roster: HeroRoster;
let events: string[];
beforeEach(() => {
  fillTable(HeroLO, [{ code: SHIBA, subType: 1 }, { code: SHIBA_2, subType: 1 }, { code: HUSKY, subType: 2 }]);
  roster = new HeroRoster();
  events = [];
  for (const event of [EHeroEventType.HeroListUpdate, EHeroEventType.OnFormationHeroInfoUpdate, EHeroEventType.HeroModuleInfoAllGet]) {
    roster.addListener(event, () => events.push(EHeroEventType[event]));
  }
});

test.each([[["a", "b"]], [["b", "a"]]])("two heroes change places, whoever's record comes first: %s", (order) => {
  roster.addHeroList([{ uuid: "a", code: SHIBA, pos: 1 }, { uuid: "b", code: HUSKY, pos: 2 }]);
  const records = { a: { uuid: "a", code: SHIBA, pos: 2 }, b: { uuid: "b", code: HUSKY, pos: 1 } };
  for (const uuid of order) roster.addHero(records[uuid as "a"]);
  expect([roster.getUuid2BattlePosMap(), roster.uuidListOnPos.slice(0, 2)]).toEqual([{ a: 2, b: 1 }, ["b", "a"]]);
  expect([roster.firstEmptyPos, roster.onPosCount]).toEqual([3, 2]);
});

test("who leaves a place that another has taken leaves it alone", () => {
  roster.addHeroList([{ uuid: "a", code: SHIBA, pos: 1 }, { uuid: "b", code: HUSKY, pos: 1 }, { uuid: "a", code: SHIBA, pos: 0 }]);
  expect([roster.getUuid2BattlePosMap(), roster.uuidListOnPos[0], roster.isHeroOnFormation("a")]).toEqual([{ b: 1 }, "b", false]);
});

test("a star more keeps the species, a conversion moves it, and a hero that is spent leaves nothing behind", () => {
  roster.addHero({ uuid: "a", code: SHIBA, pos: 3, boundHeroUuid: "x" });
  roster.addHero({ uuid: "a", code: SHIBA_2, pos: 3, boundHeroUuid: "y" });
  expect([roster.subtype2UuidMap, roster.voidBindMap]).toEqual([{ 1: "a" }, { a: "y", y: "a" }]);
  roster.addHero({ uuid: "a", code: HUSKY, pos: 3 });
  expect([roster.hasHeroBySubType(1), roster.getHeroBySubType(2)?.code, roster.voidBindMap]).toEqual([false, HUSKY, {}]);
  roster.removeHero("a");
  expect([roster.heroList.length, roster.onPosCount, roster.subtype2UuidMap]).toEqual([0, 0, {}]);
});

test("a list is told once, and the start once both of its halves are there; who is no longer listed is gone", () => {
  roster.onGetHeroCommonInfoR({});
  roster.onGetHeroInfoRequestR({ heroList: undefined });
  expect(events.filter((event) => event === "HeroModuleInfoAllGet")).toHaveLength(1);
  roster.addHeroList([{ uuid: "a", code: SHIBA }, { uuid: "b", code: HUSKY }]);
  expect(events.filter((event) => event === "HeroListUpdate")).toHaveLength(2);
  roster.onGetHeroInfoRequestR({});
  expect(roster.heroList.length).toBe(0);
});

test("a history that replaces another keeps the species ever seen", () => {
  roster.updateHistoryHeroInfo([{ code: SHIBA }], [{ subType: 1, transformLevel: 4 }, { subType: 1, transformLevel: 7 }]);
  expect(roster.getHeroMaxTransformLevelBySubtype(1)).toBe(7);
  roster.isClearHeroHistory = true;
  roster.updateHistoryHeroInfo([{ code: HUSKY }], []);
  expect([roster.containsHeroInHistroy(SHIBA), roster.activeSubType.length]).toEqual([false, 2]);
  expect(roster.getHeroMaxTransformLevelBySubtype(1)).toBe(0);
  expect(roster.isClearHeroHistory).toBe(false);
});

test("cultivation tells what each attribute gained over the record from before", () => {
  fillTable(HeroFosterLO, []);
  const points = (values: Record<number, number>): Dictionary<number, number> => {
    const all = new Dictionary<number, number>();
    for (const [place, value] of Object.entries(values)) all.add(Number(place), value);
    return all;
  };
  roster.addHero({ uuid: "a", code: SHIBA });
  roster.heroFosterData({ uuid: "a", fosterAttr: points({ 1: 5 }) });
  expect(roster.addFosterAttr).toEqual({ 1: 5 });
  roster.addHero({ uuid: "a", code: SHIBA, fosterAttr: points({ 1: 10, 2: 30 }) });
  roster.heroFosterData({ uuid: "a", fosterAttr: points({ 1: 10, 2: 45 }) });
  expect(roster.addFosterAttr).toEqual({ 2: 15 });
});
