import { expect, test, vi } from "vitest";
import type { IServerData } from "@/core/agent/ServerData";
import { attempt } from "../../server/attempt";
import { Refusal } from "../../server/errors";
import type { Family } from "../../server/Family";
import { hold, type Player } from "../../server/Player";
import type { Session } from "../../server/Session";
import { World } from "../../server/World";

type Amounts = Record<string, number>;
type Message = object | ((demo: Player) => object);

const families = import.meta.glob<Family>("../../server/families/*.ts", { eager: true, import: "default" });
const [DIAMOND, GOLD, SHELL] = [1, 2, 21];
const [BONE, FINE_FOOD, NEW_NAME, TICKET, WOOD, PURSE, CHOICE] = [
  30000001, 30000002, 30000110, 30000159, 30000180, 30000301, 30000303,
];
const [SHIBA, HUSKY, DOBERMAN, JACK] = [41000008, 41000111, 41000439, 41000940];

function open(): World {
  const world = new World();
  world.open([{ s_id: 1 }] as IServerData[]);
  return world;
}

/** Has the demo account ask for something; gives what it has more or less of afterwards. */
function ask(world: World, request: string, message: Message = {}): Amounts {
  const { demo } = world;
  const [family, name] = request.split(".") as [string, string];
  const { handlers } = families[`../../server/families/${family}.ts`]!;
  const held = (): Amounts => ({ ...demo.holdings.money, ...demo.holdings.items });
  const before = held();
  const fields = message instanceof Function ? (message(demo) as object) : message;
  attempt(() => handlers[name]!(fields, { player: demo, world, push() {} } as unknown as Session));
  const changes = Object.entries(held()).map(([code, num]) => [code, num - (before[code] ?? 0)] as const);
  return Object.fromEntries(changes.filter(([, change]) => change));
}

const hero = (wanted: number, more: object = {}) => ({ holdings }: Player): object => {
  const { uuid } = holdings.heroes.find(({ code }) => code === wanted)!;
  return { uuid, heroUuid: uuid, ...more };
};

const note = ({ records }: Player, family: string, record: object): void => void Object.assign((records[family] ??= {}), record);
/** Asks with something noted before. */
const having = (family: string, record: object, message: Message = {}) => (demo: Player): object => {
  note(demo, family, record);
  return message instanceof Function ? (message(demo) as object) : message;
};

test.each<[request: string, message: Message, change: Amounts]>([
  ["canyon.BuyCount", { num: 1 }, { [DIAMOND]: -40 }],
  ["champion.BuyChallengeCount", { num: 3 }, { [DIAMOND]: -30 - 30 - 50 }],
  ["seasonArena.BuyChallengeCount", { num: 3 }, { [DIAMOND]: -30 - 30 - 50, [TICKET]: 3 }],
  ["task.ReplaceFishTask", having("FishingOrders", { orders: [{ code: 5101 }] }, { code: 5101 }), { [DIAMOND]: -10 }],
  ["guild.ChangeName", { name: "Top Dogs" }, { [DIAMOND]: -200 }],
  ["playerInfo.ChangeName", having("PlayerInfo", { named: true }, { name: "Rex" }), { [NEW_NAME]: -1 }],
  ["hero.HeroUpGrade", hero(SHIBA, { num: 2 }), { [GOLD]: -89_920, [BONE]: -455 }],
  ["hero.HeroUpSection", hero(HUSKY), { [FINE_FOOD]: -150 }],
  ["hero.HeroUpStar", hero(DOBERMAN), { [GOLD]: -7_605_000, 31001005: -390 }],
  ["hero.AwakeHero", hero(SHIBA), { [FINE_FOOD]: -200 }],
  ["heroDerma.HeroDermaActivate", { code: 1105 }, { [DIAMOND]: -1200 }],
  ["frame.ActivateFrame", (demo) => (hold(demo, { frames: [] }), { frameId: 2 }), { [WOOD]: -2 }],
  ["vehicle.vehicleRefine", { lv: 1 }, { 35000002: -15 }],
  ["summoner.UpSectionSummoner", having("Summoner", { level: 40 }), { [FINE_FOOD]: -120 }],
  ["replacement.HeroRecycle", { code: 31001009, num: 5 }, { [GOLD]: -5000, 31001009: -5, 31002006: 5 }],
  ["transformHero.TransformHero", having("TransformHero", { since: 1 }, hero(JACK)), { 31003002: -50 }],
  ["transformHero.ResetTransformHeroBuff", hero(JACK), { [DIAMOND]: -100 }],
  ["fishing.FishingEquipUpGrade", having("Fishing", { gear: {} }, { code: 2 }), { [SHELL]: -120 }],
  ["fishTank.FishTankUpGrade", hero(HUSKY), { [SHELL]: -170 }],
  ["crystalTower.ReceiveTargetReward", { code: 1 }, { 20: -5, 30000102: 1 }],
  ["bag.UseProp", { code: PURSE, num: 3 }, { [GOLD]: 30_000, [PURSE]: -3 }],
  ["bag.UseProp", { code: CHOICE, num: 2, id: 31001002 }, { [CHOICE]: -2, 31001002: 20 }],
  ["equip.EquipUpGrade", ({ holdings }) => ({ uuid: `${holdings.heroes[0]!.uuid}:1002`, num: 2 }), { [GOLD]: -5520 }],
])("what players ask for is paid, and comes: %s", (request, message, change) => {
  expect(ask(open(), request, message)).toEqual(change);
});

test.each<[request: string, message?: object, records?: Record<string, object>]>([
  ["hangUpSystem.GetHangUpRewards"],
  ["hangUpSystem.GetADHangUpRewards"],
  ["hangUpSystem.GetAchievementRewards", { sectionId: 10 }, { HangUpSystem: { targeted: [] } }],
  ["task.GetSecondAchievementLevelReward", { level: 2 }, { Task: { 3: { since: 0, counts: {}, taken: [], points: 20, boxes: [] } } }],
  ["touchGoldHand.TouchGold", { watchAd: true }],
  ["friend.OpenCan", { level: 1, watchAd: true }, { FriendHome: { bonus: [[1, GOLD, 5]] } }],
  ["seasonArena.GetSeasonArenaInfo"],
])("what pays once pays nothing when it's asked for again: %s", (request, message, records = {}) => {
  const world = open();
  world.skip(3600);
  // The next second earns again.
  vi.spyOn(Date, "now").mockReturnValue(Date.now());
  for (const [family, record] of Object.entries(records)) note(world.demo, family, record);
  expect(ask(world, request, message)).not.toEqual({});
  let again: Amounts = {};
  try {
    again = ask(world, request, message);
  } catch (error) {
    expect(error).toBeInstanceOf(Refusal);
  }
  expect(again).toEqual({});
});

test.each<[request: string, message: object]>([
  ["hangUpSystem.GetAchievementRewards", { sectionId: 50 }],
  ["task.GetTaskReward", { type: 2, code: 2001 }],
  ["task.ReceieveWeekTaskBoxReward", { id: 1 }],
  ["task.GetSecondAchievementLevelReward", { level: 2 }],
])("nothing is paid before it has been reached: %s", (request, message) => {
  expect(() => ask(open(), request, message)).toThrow(Refusal);
});
