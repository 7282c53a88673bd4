import { expect, test } from "vitest";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { HeroPutDownType_Hero_Enum as PutDown, HeroRollbackType_Hero_Enum as Rollback } from "@/proxy/proto/HeroProto";
import { DAY } from "@/rules/serverZone";
import { changeHero } from "../../server/hero/heroes";
import { isOpenSeason } from "../../server/modes/ladder";
import { changeHoldings, type Player } from "../../server/Player";
import { settle } from "../../server/settle";
import {
  type Amounts, ask, asMaterial, BALL, BONE, CHOICE, combine, DIAMOND, DOBERMAN, FANG, FINE_FANG, GENERAL, GOLD, having, HOURGLASS, HUSKY,
  JACK, LAMP, type Message, openWorld, rival, SCROLL, setRecord, SHIBA, takeApart, uuidOf, withBoundVoidHero, withHero, withUuid,
} from "../support/asking";

const { EEntityTypeItem: Item, EEntityTypeHeroArtifact: Toy } = Entity;
const [DEVOTE, SHELL] = [4, 21];
const [FINE_FOOD, NEW_NAME, TICKET, WOOD, PURSE, SURPRISE] = [30000002, 30000110, 30000159, 30000180, 30000301, 30000304];
const [HUSKY_CHIP, GOLD_COIN, DUST, LAMP_TICKET, SAUSAGE] = [31001002, 33000002, 34000001, 34100021, 37000002];
const [YOYO, DOLL, RACER, RACER_PARTS] = [60000412, 60000612, 190010001, 35000101];

const plainFish = ({ holdings }: Player): object => ({ code: 5101, uuid: holdings.fish!.find(({ code }) => code === 101)!.uuid });
/** A fish in the tank of a hero who is gone. */
function ofWhoHasLeft(demo: Player): object {
  changeHoldings(demo, { heroes: [] });
  return { uuid: demo.holdings.fish!.find(({ heroUuid }) => heroUuid)!.uuid };
}

test.each<[request: string, message: Message, change: Amounts]>([
  ["canyon.BuyCount", { num: 1 }, { [DIAMOND]: -40 }],
  ["champion.BuyChallengeCount", { num: 3 }, { [DIAMOND]: -30 - 30 - 50 }],
  ["seasonArena.BuyChallengeCount", { num: 3 }, { [DIAMOND]: -30 - 30 - 50, [TICKET]: 3 }],
  ["task.ReplaceFishTask", having("FishingOrders", { orders: [{ code: 5101 }] }, { code: 5101 }), { [DIAMOND]: -10 }],
  ["guildSkill.ResetGuildSkill", { professionType: 3 }, { [DIAMOND]: -50, [DEVOTE]: 500 }],
  ["guild.ChangeName", { name: "Top Dogs" }, { [DIAMOND]: -200 }],
  ["playerInfo.ChangeName", having("PlayerInfo", { named: true }, { name: "Rex" }), { [NEW_NAME]: -1 }],
  ["hero.HeroUpGrade", withHero(SHIBA, { num: 2 }), { [GOLD]: -89_920, [BONE]: -455 }],
  ["hero.HeroUpSection", withHero(HUSKY), { [FINE_FOOD]: -150 }],
  ["hero.HeroUpStar", withHero(DOBERMAN), { [GOLD]: -7_605_000, 31001005: -390 }],
  ["hero.AwakeHero", withHero(SHIBA), { [FINE_FOOD]: -200 }],
  ["heroDerma.HeroDermaActivate", { code: 1105 }, { [DIAMOND]: -1200 }],
  ["frame.ActivateFrame", (demo) => (changeHoldings(demo, { frames: [] }), { frameId: 2 }), { [WOOD]: -2 }],
  ["vehicle.vehicleRefine", { lv: 1 }, { 35000002: -15 }],
  ["summoner.UpSectionSummoner", having("Summoner", { level: 40 }), { [FINE_FOOD]: -120 }],
  ["replacement.HeroRecycle", { code: 31001009, num: 5 }, { [GOLD]: -5000, 31001009: -5, 31002006: 5 }],
  ["transformHero.TransformHero", having("TransformHero", { since: 1 }, withHero(JACK)), { 31003002: -50 }],
  ["transformHero.ResetTransformHeroBuff", withHero(JACK), { [DIAMOND]: -100 }],
  ["fishing.FishingEquipUpGrade", having("Fishing", { gear: {} }, { code: 2 }), { [SHELL]: -120 }],
  ["fishing.Fishing", having("Fishing", { bait: SAUSAGE }), { [SAUSAGE]: -1 }],
  ["fishing.SellFish", ofWhoHasLeft, { [SHELL]: 4 }],
  ["fishing.FishingDailyTaskCommit", having("FishingOrders", { orders: [{ code: 5101 }] }, plainFish), { [SHELL]: 15, [DIAMOND]: 5 }],
  ["fishTank.FishTankUpGrade", withHero(HUSKY), { [SHELL]: -170 }],
  ["crystalTower.ReceiveTargetReward", { code: 1 }, { 20: -5, 30000102: 1 }],
  ["endlessTower.EndlessTowerBattle", having("EndlessTower", { level: 0 }), { [GOLD]: 67_560, [BONE]: 480, [FINE_FOOD]: 12, 32000001: 50 }],
  ["endlessTower.EndlessTowerDailyReward", {}, { [DIAMOND]: 50, [GOLD]: 215_140 }],
  ["champion.ChampionBattle", having("Champion", { id: 1 }), { [DIAMOND]: 10, [GOLD]: 67_560, [BONE]: 480 }],
  ["bag.UseProp", { code: PURSE, num: 3 }, { [GOLD]: 30_000, [PURSE]: -3 }],
  ["bag.UseProp", { code: CHOICE, num: 2, id: HUSKY_CHIP }, { [CHOICE]: -2, [HUSKY_CHIP]: 20 }],
  // What was bought on another day makes nothing dearer.
  ["touchGoldHand.TouchGold", having("TouchGoldHand", { day: 1, bought: 5 }, { times: 2 }), expect.objectContaining({ [DIAMOND]: -20 })],
  ["shop.RefreshGoods", having("Shop", { 1: { goods: [], free: 0, freeDt: 1, paid: 3 } }, { type: 1 }), {}],
  ["summoner.UpGradeSummoner", { num: 2 }, { [GOLD]: -68_830 }],
  ["equip.EquipUpGrade", ({ holdings }) => ({ uuid: `${holdings.heroes[0]!.uuid}:1002`, num: 2 }), { [GOLD]: -5520 }],
  ["hero.UnbindVoidHero", withBoundVoidHero, { [DIAMOND]: -200 }],
  ["rune.CombineRune", combine([FINE_FANG], [FINE_FANG], [FINE_FANG]), { [DUST]: -50, [FINE_FANG]: -3, [FINE_FANG + 1]: 1 }],
  ["decompose.Decompose", takeApart(2, FANG), { [DUST]: 20, [FANG]: -2 }],
  [
    "heroArtifact.HeroArtifactBaptize",
    (demo) => ({ uuid: uuidOf(demo, DOLL, true), slotLock: [{ lockSlotId: 1 }, { lockSlotId: 2 }] }), { [GOLD]: -10_000, [DIAMOND]: -40 },
  ],
  [
    "bag.UseProp",
    (demo) => ({ code: LAMP_TICKET, num: 1, ext: JSON.stringify([uuidOf(demo, BALL)]) }), { [LAMP_TICKET]: -1, [BALL]: -1, [LAMP]: 1 },
  ],
  // Who is there already comes as the chips that he takes.
  ["bag.Compound", { code: HUSKY_CHIP, num: 2 }, {}],
  ["bag.UseProp", { code: SURPRISE, num: 3 }, expect.objectContaining({ [SURPRISE]: -3 })],
  [
    "vehicle.vehicleUpStarLv", (demo) => (changeHoldings(demo, { vehicles: [{ code: RACER, starLv: 1 }] }), { code: RACER }),
    { [RACER_PARTS]: -15 },
  ],
])("what players ask for is paid, and comes: %s", (request, message, change) => {
  expect(ask(openWorld(), request, message)).toEqual(change);
});

type Asked = readonly [request: string, message: Message];
const rise: Asked = ["hero.HeroUpGrade", withHero(SHIBA, { num: 1 })];
const rollBack: Asked = ["hero.HeroRollback", withHero(SHIBA, { type: Rollback.Level })];

test.each<[thing: string, first: Asked, step: Asked, reset: Asked, price?: Amounts]>([
  ["a hero", rollBack, rise, rollBack],
  ["a hero who has left the team for that", ["hero.HeroPutDown", withHero(SHIBA, { type: PutDown.Reborn })], rise, rollBack],
  [
    "a toy",
    // There is no other one with which it could lie then.
    ["heroArtifact.HeroArtifactRollback", (demo) => (settle(demo, [[Toy, YOYO, 2]]), withUuid(YOYO)(demo))],
    ["heroArtifact.UpGradeHeroArtifact", withUuid(YOYO)], ["heroArtifact.HeroArtifactRollback", withUuid(YOYO)], { [DIAMOND]: -100 },
  ],
  [
    "a treasure",
    ["magical.RollbackMagical", withUuid(HOURGLASS, true)],
    ["magical.UpGradeMagical", withUuid(HOURGLASS, true, asMaterial(SCROLL))],
    ["magical.RollbackMagical", withUuid(HOURGLASS, true)],
  ],
])("a reset gives back what has gone in since the last one: %s", (_, first, step, reset, price = {}) => {
  const world = openWorld();
  expect(ask(world, ...first)).not.toEqual({});
  const spent = Object.entries(ask(world, ...step)).map(([code, num]) => [code, -num] as const);
  expect(ask(world, ...reset)).toEqual({ ...Object.fromEntries(spent), ...price });
});

test("a hero's transformation keeps how far it has come while another one's goes on", () => {
  const world = openWorld();
  setRecord(world.demo, "TransformHero", { since: 1 });
  changeHero(world.demo, world.demo.holdings.heroes.find(({ code }) => code === GENERAL)!.uuid, { transformLevel: 0 });
  for (const one of [GENERAL, JACK]) expect(ask(world, "transformHero.TransformHero", withHero(one))).toEqual({});
  expect(ask(world, "transformHero.TransformHero", withHero(JACK))).toEqual({ 31003002: -50 });
});

test("of ten advanced grabs one holds a toy, however unlucky they are", () => {
  const world = openWorld();
  settle(world.demo, [], [[Item, GOLD_COIN, 300]]);
  const toys = ({ holdings }: Player): number => holdings.toys!.reduce((sum, { num }) => sum + num, 0);
  for (let tens = 0; tens < 30; tens++) {
    const before = toys(world.demo);
    ask(world, "toyMaker.Make", { code: 2, num: 10 });
    expect(toys(world.demo)).toBeGreaterThan(before);
  }
});

test.each<[request: string, first?: string]>([
  ["serverArena.Challenge", "serverArena.Refresh"], ["qualifying.StartMatch"],
])("who wins a duel gets more than who loses it: %s", (request, first) => {
  const [won, lost] = [true, false].map((isWon) => {
    const world = openWorld();
    world.skipToWeekday(3);
    while (!isOpenSeason(world)) world.skipTime(7 * DAY);
    for (const one of isWon ? world.residents : [world.demo]) changeHoldings(one, { heroes: [] });
    if (first) ask(world, first);
    return Object.values(ask(world, request, rival)).reduce((sum, num) => sum + num, 0);
  });
  expect(won).toBeGreaterThan(lost!);
});
