import { expect, test } from "vitest";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { ErrorCode, Refusal } from "../../server/errors";
import { areFriends, friendship } from "../../server/friend/friends";
import { holderOf } from "../../server/home/homes";
import { masterOf, petsOf } from "../../server/home/pets";
import { changeHoldings, type Player } from "../../server/Player";
import { settle } from "../../server/settle";
import {
  ask, asMaterial, BALL, BONE, CHOICE, combine, DEMO, DIAMOND, DOBERMAN, FANG, FINE_FANG, FRIEND, GENERAL, having, HOURGLASS, HUSKY, JACK,
  LAMP, type Message, openWorld, SCROLL, setRecord, SHIBA, takeApart, uuidOf, withBoundVoidHero, withHero, withUuid,
} from "../support/asking";

const { EEntityTypeHeroArtifact: Toy, EEntityTypeMagical: Treasure } = Entity;
const [DUCK, CLOVER, FINE_CLOVER, SHIELD, CHARM] = [60000301, 70000301, 70000303, 70000403, 80000003];
const [CLOUD, CLOUD_PARTS, TREASURE_BOX] = [190020001, 35000102, 34100031];

test.each<[request: string, message: Message]>([
  ["hangUpSystem.GetAchievementRewards", { sectionId: 50 }],
  ["hangUpSystem.ActivateEmoji", { emoji: 12 }],
  ["task.GetTaskReward", { type: 2, code: 2001 }],
  ["task.ReceieveWeekTaskBoxReward", { id: 1 }],
  ["task.GetSecondAchievementLevelReward", { level: 2 }],
  ["shop.BuyGoods", (demo: Player) => (changeHoldings(demo, { level: 29, money: { [DIAMOND]: 1000 } }), { id: 2014, num: 1 })],
  ["friend.OpenCan", having("FriendHome", { damage: [] }, (demo) => (changeHoldings(demo, { money: {} }), { level: 4 }))],
  ["friendPet.CatchPet", having("HangUpSystem", { sectionId: 35 }, { playerId: FRIEND })],
])("nothing is paid before it has been reached: %s", (request, message) => {
  expect(() => ask(openWorld(), request, message)).toThrow(Refusal);
});

const { BadRequest, LackItem, Limit, LowLevel, Missing, NameTaken, NoRight, NotReached } = ErrorCode;

test.each<[what: string, request: string, reason: number, message: Message]>([
  ["a hero's next section before its level", "hero.HeroUpSection", NotReached, withHero(SHIBA)],
  [
    "a star that asks for a higher level of the player", "hero.HeroUpStar", LowLevel,
    (demo) => (changeHoldings(demo, { level: 38 }), withHero(DOBERMAN)(demo)),
  ],
  ["the next potential before this one is full", "hero.HeroFosterUpGrade", NotReached, withHero(GENERAL)],
  [
    "a second bond before the first one's end", "hero.BindVoidHero", BadRequest,
    (demo) => ({ ...withBoundVoidHero(demo), boundHeroUuid: demo.holdings.heroes[1]!.uuid }),
  ],
  ["a developer's letter with goods that nobody could take", "test.SendSystemMail", BadRequest, { rewards: "[1,1,5]" }],
  [
    "one hero on two positions", "hero.HeroChangeFormation", BadRequest,
    ({ holdings: { heroes: [one] } }) => ({ formation: [1, 2].map((pos) => [pos, one!.uuid]) }),
  ],
  ["a handbook's point for a hero who was never there", "hero.GetHeroStarHandBookPoint", BadRequest, { code: 41000401 }],
  [
    "a milestone of a transformation that isn't reached", "hero.GetHeroStarHandBookPoint", BadRequest,
    { code: GENERAL, transformLevel: 18 },
  ],
  [
    "a milestone's second point", "hero.GetHeroStarHandBookPoint", BadRequest,
    having("Hero", { transforms: { 1009: 30 } }, { code: GENERAL, transformLevel: 6 }),
  ],
  [
    "a piece's next section before its level", "equip.EquipUpSection", NotReached,
    ({ holdings }) => ({ uuid: `${holdings.heroes[0]!.uuid}:1002` }),
  ],
  [
    "a rune that another hero wears", "rune.PutOnRune", BadRequest,
    (demo) => ({ ...withHero(HUSKY, { pos: 10 })(demo), uuid: uuidOf(demo, FINE_FANG, true) }),
  ],
  [
    "a position that isn't open yet", "rune.PutOnRune", NotReached,
    (demo) => ({ ...withHero(HUSKY, { pos: 27 })(demo), uuid: uuidOf(demo, CLOVER) }),
  ],
  ["a worn rune as material", "rune.CombineRune", BadRequest, combine([FINE_FANG, true], [FINE_FANG], [FINE_FANG])],
  ["one rune for two places of a recipe", "rune.CombineRune", LackItem, combine([FINE_CLOVER], [SHIELD], [SHIELD])],
  ["to take a worn rune apart", "decompose.Decompose", BadRequest, takeApart(1, FINE_FANG, true)],
  ["to take more runes apart than there are", "decompose.Decompose", LackItem, takeApart(99, FANG)],
  ["to reset a toy that was never transformed", "heroArtifact.HeroArtifactRollback", BadRequest, withUuid(DUCK)],
  [
    "a worn toy as a star's price", "heroArtifact.HeroArtifactNewUpStar", LackItem,
    (demo) => (settle(demo, [[Toy, DUCK, 3]]), withUuid(DUCK, true)(demo)),
  ],
  ["a worn treasure as material", "magical.UpStarMagical", BadRequest, withUuid(BALL, false, asMaterial(HOURGLASS, true))],
  ["a treasure of lower quality as material", "magical.UpStarMagical", BadRequest, withUuid(BALL, false, asMaterial(CHARM))],
  ["a treasure's star for nothing", "magical.UpStarMagical", BadRequest, withUuid(BALL, false, () => ({ pos: 1 }))],
  ["an entry two stars ahead of its treasure", "magical.UpStarMagical", Limit, withUuid(HOURGLASS, true, asMaterial(BALL))],
  ["to feed a treasure that is full", "magical.UpGradeMagical", Limit, withUuid(LAMP, true, asMaterial(SCROLL))],
  ["to reform a treasure without all its stars", "magical.UpGradeReformMagical", BadRequest, withUuid(HOURGLASS, true)],
  ["a handbook's point for a star that a treasure never had", "magical.ActivateMagicalHandbook", BadRequest, { code: LAMP, starLevel: 1 }],
  [
    "a star's second point", "magical.ActivateMagicalHandbook", BadRequest,
    having("Handbook", { treasuresOwned: { [BALL]: 0 } }, { code: BALL, starLevel: 0 }),
  ],
  ["a vehicle that the player doesn't own", "vehicle.vehiclePutOnSummoner", Missing, { code: CLOUD }],
  ["the trainer's next section before his level", "summoner.UpSectionSummoner", NotReached, {}],
  [
    "a trainer's level beyond his section", "summoner.UpGradeSummoner", Limit,
    having("Summoner", { level: 30, sectionLevel: 2 }, { num: 1 }),
  ],
  [
    "a trainer's level beyond his heroes", "summoner.UpGradeSummoner", Limit,
    having("Summoner", { level: 40, sectionLevel: 4 }, { num: 1 }),
  ],
  ["to buy a skin twice", "heroDerma.HeroDermaActivate", BadRequest, { code: 1102 }],
  ["a skin that the player doesn't own", "heroDerma.HeroDermaPutOn", BadRequest, withHero(DOBERMAN, { code: 1105 })],
  ["a skin of another species", "heroDerma.HeroDermaPutOn", BadRequest, withHero(DOBERMAN, { code: 1102 })],
  ["to buy a frame twice", "frame.ActivateFrame", BadRequest, { frameId: 1 }],
  ["a frame that the player doesn't own", "playerInfo.ChangeFrame", Missing, { code: 7 }],
  ["a name that is taken", "playerInfo.ChangeName", NameTaken, ({ name }) => ({ name })],
  ["to exchange chips that their hero still needs", "replacement.HeroRecycle", NotReached, { code: 31001001, num: 5 }],
  ["a choice that isn't in the box", "bag.UseProp", BadRequest, { code: CHOICE, num: 1, id: BONE }],
  [
    "a box of treasures without room for them", "bag.UseProp", Limit,
    (demo) => (settle(demo, [], [[Treasure, BALL, 200]]), { code: TREASURE_BOX, num: 1 }),
  ],
  [
    "to build a vehicle twice", "bag.Compound", Limit,
    (demo) => (changeHoldings(demo, { vehicles: [{ code: CLOUD, starLv: 0 }] }), { code: CLOUD_PARTS, num: 1 }),
  ],
  ["more gold than the day allows", "touchGoldHand.TouchGold", Limit, { times: 99 }],
  ["goods that ask for a higher level", "shop.BuyGoods", BadRequest, { id: 2026, num: 1 }],
  ["goods named twice beyond their limit", "shop.BuyGoodsBatch", Limit, { type: 2, infos: [{ id: 2006, num: 1 }, { id: 2006, num: 1 }] }],
  [
    "new goods for an ad right after another one", "shop.RefreshGoodsByAD", BadRequest,
    having("Shop", { 1: { goods: [], adDt: 1e10 } }, { type: 1 }),
  ],
  ["a transformation's next step before its time", "transformHero.TransformHero", NotReached, withHero(JACK)],
  ["a talent before its section's break", "transformHero.ChooseTransformBuff", BadRequest, withHero(JACK, { code: 13020100 })],
  ["both talents of a section", "transformHero.ChooseTransformBuff", BadRequest, withHero(JACK, { code: 13020020 })],
  [
    "a shorter step for an ad right after another one", "transformHero.ReduceTransformingTimeByAD", BadRequest,
    having("TransformHero", { adDt: 1e10 }),
  ],
  [
    "a letter to who has blocked the writer", "mail.AddPersonalMail", NoRight,
    having("Mail", { blackList: [DEMO] }, { playerId: DEMO, content: '["Woof"]' }),
  ],
])("the server refuses %s", (_, request, reason, message) => {
  expect(() => ask(openWorld(), request, message)).toThrow(new Refusal(reason));
});

test("who loses a fight wins no dish, no pet and no freedom", () => {
  const world = openWorld();
  const { demo } = world;
  changeHoldings(demo, { heroes: [{ ...demo.holdings.heroes[0]!, level: 1 }] });
  setRecord(demo, "FriendHome", { held: [] });
  const home = world.players.find((one) => one !== demo && holderOf(one, world))!;
  const owned = (): unknown[] => [holderOf(home, world), masterOf(demo, world), petsOf(demo, world)];
  const before = owned();
  ask(world, "friend.CaptureCan", { playerId: home.playerId });
  ask(world, "friendPet.Rebel");
  ask(world, "friendPet.CatchPet", { playerId: FRIEND });
  expect(owned()).toEqual(before);
});

test("all who ask become friends, except for those whose lists are full: if only they are left, the player is told", () => {
  const world = openWorld();
  const { demo, players } = world;
  const strangers = players.filter((player) => player !== demo && !areFriends(demo, player));
  const [popular, lonely] = strangers as [Player, Player];
  friendship(popular, world).friends = players.map(({ playerId }) => playerId).filter((id) => ![DEMO, popular.playerId].includes(id));
  friendship(demo, world).requests = { [popular.playerId]: 1, [lonely.playerId]: 2 };
  const acceptAll = (): unknown => ask(world, "friend.AgreeRequest", {});
  acceptAll();
  expect([popular, lonely].map((asker) => areFriends(demo, asker))).toEqual([false, true]);
  expect(acceptAll).toThrow(new Refusal(80102));
});
