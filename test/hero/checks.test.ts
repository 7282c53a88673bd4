import { expect, test, vi } from "vitest";
import { HeroLO } from "@/config/hero";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { List } from "@/extension/basecore/List";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { HeroDataLoader } from "@/module/hero/HeroEntity";
import { HeroModule } from "@/module/hero/HeroModule";
import { HeroUtils } from "@/module/hero/HeroUtils";
import { PlayerModule } from "@/module/player/PlayerModule";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { startGame } from "../support/game";

const SHIBA = 41000000;
const VOID = 41001000;

startGame("demo", () => HeroModule.Ins.getCommonInfo());

test("codes, caps and costs follow the rows", () => {
  expect(HeroUtils.getHeroCodeByStar(1001, 7)).toBe(SHIBA + 7);
  expect([SHIBA + 40, SHIBA + 39, VOID].map((code) => HeroUtils.isHeroMaxStar(code))).toEqual([true, false, true]);
  expect([0, 3, 9].map((section) => HeroUtils.getHeroMaxLevel(SHIBA + 1, section))).toEqual([10, 40, 100]);
  const skills = [0, 1, 3, 4].map((section) => HeroUtils.getHeroActiveSkillBySecLevel(SHIBA + 1, section));
  expect(skills).toEqual([undefined, 12010012, 12010014, undefined]);
  expect([1, 5, 8].map((color) => HeroUtils.getHeroMainItemBgByColor(color).slice(-6, -4))).toEqual(["03", "04", "03"]);
});

test("a hero is called as its avatar is, whatever its own row is called", () => {
  const rowName = vi.spyOn(HeroLO.get(SHIBA + 1)!, "name", "get").mockReturnValue("shiba_0");
  const { name } = HeroDataLoader.of({ code: SHIBA + 1 });
  rowName.mockRestore();
  expect(name).toBe("柴犬忍者");
});

test("the player's own level holds a hero back before its section does", () => {
  const { playerInfo } = PlayerModule.Ins;
  const hero = { code: SHIBA + 1, level: 37, sectionLevel: 3 };
  const { level } = playerInfo!;
  playerInfo!.level = 32;
  const cap = HeroUtils.getHeroMaxLevelWithMaster(hero);
  expect([cap, HeroUtils.getCanUpLevelAndCostInfo(hero.level, cap).upLevel]).toEqual([37, 0]);
  expect(HeroModule.Ins.isHeroCanUpLevelOrUpSection(hero)).toBe(false);
  playerInfo!.level = level;
  expect(HeroUtils.getCanUpLevelAndCostInfo(hero.level, HeroUtils.getHeroMaxLevelWithMaster(hero)).upLevel).toBe(3);
});

test("awakenings wait at their stars, one after another, and never for a void hero", () => {
  const waits = (code: number, starLevel: number, awakeLevel: number) => HeroModule.Ins.isHeroCanAwake({ code, starLevel, awakeLevel });
  expect([[8, 1], [8, 2], [11, 0]].map(([star, awake]) => waits(SHIBA + star!, star!, awake!))).toEqual([true, false, true]);
  expect(waits(VOID, 8, 0)).toBe(false);
});

test("a species whose colour changes with its stars lends its head from the first star that its colour there names", () => {
  const colour = vi.spyOn(HeroLO.get(SHIBA + 5)!, "color", "get").mockReturnValue(6);
  const unlocks = vi.spyOn(ConfigMgr, "getConstJson").mockReturnValue([[6, 5], [5, 3]]);
  const [head] = HeroModule.Ins.avatars;
  for (const spy of [colour, unlocks]) spy.mockRestore();
  expect(head!.hero.code).toBe(SHIBA + 3);
});

test("the handbook waits for what can be claimed: no star that a void hero has from its partner, nothing of who was converted", () => {
  const heroes = HeroModule.Ins;
  heroes.isClearHeroHistory = true;
  const converted = 1013;
  heroes.updateHistoryHeroInfo(
    [SHIBA + 2, SHIBA + 1, VOID + 9, HeroUtils.getHeroCodeByStar(converted, 5)!].map((code) => ({ code })),
    [1001, converted].map((subType) => ({ subType, transformLevel: 13 })),
  );
  const claimed = (codes: number[], milestones: number[] = []): void => {
    const transformReceivedMap = new Dictionary<number, { transformList: List<number> }>();
    transformReceivedMap.add(1001, { transformList: List.of(milestones) });
    heroes.updateCommonInfo({ starReceivedList: List.of(codes), transformReceivedMap });
  };
  claimed([]);
  expect([heroes.checkOneHeroCanReceivePointCode(SHIBA + 5), heroes.checkOneHeroIsFirstGetPoint(SHIBA + 5)]).toEqual([SHIBA + 1, true]);
  claimed([SHIBA + 1, SHIBA + 2], [6]);
  expect([heroes.checkOneHeroCanReceivePointCode(SHIBA), heroes.handBookItemRedpoint()]).toEqual([null, true]);
  claimed([SHIBA + 1, SHIBA + 2], [6, 12]);
  HeroProxy.Ins.HeroCommonInfoPPush!({}, []);
  expect([heroes.handBookItemRedpoint(), heroes.getHeroTransformMaxGotLevel(1001)]).toEqual([false, 12]);
  // A conversion takes codes out of the history, not out of the handbook.
  heroes.isClearHeroHistory = true;
  heroes.updateHistoryHeroInfo([{ code: SHIBA + 3 }]);
  expect(heroes.checkOneHeroIsFirstGetPoint(SHIBA + 3)).toBe(false);
});
