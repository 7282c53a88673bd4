import { expect, test } from "vitest";
import { FishEquipLO, FishLO } from "@/config/fishing";
import { MagicalLO, RuneLO } from "@/config/equip";
import { HeroLO } from "@/config/hero";
import { VehiclesLO } from "@/config/summoner";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { EAttrType_Battle_Enum as Attr } from "@/proxy/proto/BattleProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { heroEntity } from "@/rules/battle/entities";
import { strength } from "@/rules/strength";
import { guildSkillCode } from "@/rules/guild";
import { FisherAttr } from "@/rules/fishing";
import { attempt } from "../../server/attempt";
import { fishingRecord } from "../../server/fishing/fisher";
import { tankLevels } from "../../server/fishing/tanks";
import { guildSkills } from "../../server/guild/guildSkills";
import { growEquip, NEW } from "../../server/hero/equips";
import { changeHero, heroRecords, powerOf } from "../../server/hero/heroes";
import { summoner } from "../../server/hero/summoner";
import { vehicleLevels } from "../../server/hero/vehicles";
import { newFish } from "../../server/holdings/fish";
import { hangUp } from "../../server/modes/hangUp";
import { changeHoldings, newPlayer, type Player } from "../../server/Player";
import { settle } from "../../server/settle";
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

const { EEntityTypeDerma, EEntityTypeHero, EEntityTypeSummonerDerma, EEntityTypeSummonerTitle, EEntityTypeVehicle } = Entity;
const win = (type: Entity, code: number) => (player: Player): unknown => settle(player, [], [[type, code, 1]]);
const wear = (kind: "toys" | "runes" | "magicals", code: number) => (player: Player, heroUuid: string): void =>
  changeHoldings(player, { [kind]: [{ uuid: "worn", code, num: 1, heroUuid }] });
const caught = (heroUuid: string) => ({ ...newFish(rows(FishLO).all.find(({ attrRage }) => attrRage?.length)!), heroUuid, pos: 1 });
const putIn = (player: Player, heroUuid: string): void => changeHoldings(player, { fish: [caught(heroUuid)] });

/** What makes heroes stronger, with what has to be there before. */
const sources: [name: string, act: (player: Player, uuid: string) => unknown, before?: (player: Player, uuid: string) => unknown][] = [
  ["a level", (player, uuid) => changeHero(player, uuid, { level: 2 })],
  ["a skin", win(EEntityTypeDerma, 1101)],
  ["the trainer's skin", win(EEntityTypeSummonerDerma, 100002)],
  ["a title", win(EEntityTypeSummonerTitle, 8)],
  ["equipment", (player, heroUuid) => growEquip(player, { uuid: "", code: 1001, heroUuid, ...NEW }, { level: 9, sectionLevel: 0 })],
  ["a toy", wear("toys", 60000101)],
  ["a rune", wear("runes", rows(RuneLO).all[0]!.code)],
  ["a treasure", wear("magicals", rows(MagicalLO).all[0]!.code)],
  ["the trainer's level", (player) => (summoner(player).level += 9)],
  ["a vehicle", win(EEntityTypeVehicle, rows(VehiclesLO).all[0]!.code)],
  ["the vehicles' level", (player) => (vehicleLevels(player).level += 9), win(EEntityTypeVehicle, rows(VehiclesLO).all[0]!.code)],
  ["a face of the torch", (player) => hangUp(player).activatedEmoji.push(2)],
  ["a guild skill", (player) => (guildSkills(player).levels[guildSkillCode(rows(HeroLO).get(SHIBA)!.profession, 1)] = 1)],
  ["a fish", putIn],
  ["the tank's level", (player, uuid) => (tankLevels(player).levels[uuid] = 9), putIn],
  ["fishing gear", (player) => {
    const currentAttr = [{ type: FisherAttr.Breeder, value: 9000 }];
    fishingRecord(player).gear[rows(FishEquipLO).all[0]!.code] = { level: 1, current: currentAttr, fresh: [] };
  }, putIn],
];

test.each(sources)("%s makes heroes stronger at once, and not if the request fails", (_name, act, before) => {
  const player = newPlayer(1, 1, 0);
  win(EEntityTypeHero, SHIBA)(player);
  const { uuid } = player.holdings.heroes[0]!;
  before?.(player, uuid);
  const state = () => structuredClone([[...heroRecords(player)[0]!.attr!], powerOf(player)]);
  const weak = state();
  const failed = (): void => {
    act(player, uuid);
    // What is computed meanwhile mustn't be remembered.
    state();
    throw new Error("refused");
  };
  expect(() => attempt(failed)).toThrow("refused");
  expect(state()).toEqual(weak);
  act(player, uuid);
  expect(state()).not.toEqual(weak);
  // For a copy nothing is remembered.
  expect(heroRecords(player)).toEqual(heroRecords(structuredClone(player)));
});
