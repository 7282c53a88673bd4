import { expect, test, vi } from "vitest";
import type { Triple } from "@/config/table";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { FriendPetMailType_Friend_Enum as Letter } from "@/proxy/proto/FriendProto";
import { EMailStatus_Mail_Enum as Status, EMailType_Mail_Enum as Kind } from "@/proxy/proto/MailProto";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { ErrorCode, Refusal } from "../../server/errors";
import { sendPetMail } from "../../server/home/petMails";
import { addMail, mailbox } from "../../server/mails";
import type { Player } from "../../server/Player";
import { settle } from "../../server/settle";
import type { World } from "../../server/World";
import {
  type Amounts, ask, DEMO, DIAMOND, FRIEND, GOLD, having, type Message, openWorld, questions, rival, setRecord,
} from "../support/asking";

const { EEntityTypeMoney: Money } = Entity;
const SOUL = 12;

/** Like `ask`; nothing changes if the request is refused. */
function tryAsk(world: World, request: string, message?: Message): Amounts {
  try {
    return ask(world, request, message);
  } catch (error) {
    expect(error).toBeInstanceOf(Refusal);
    return {};
  }
}

test.each<[request: string, message: object, records: Record<string, object>]>([
  ["fishing.Fishing", {}, { Fishing: { power: 0 } }],
  ["fishing.BuyPower", { num: 1 }, { Fishing: { bought: 10 } }],
  ["friend.BuyPower", { num: 1 }, { Friend: { bought: 5 } }],
  ["friend.OperateFriendGoods", {}, { Friend: { given: [102, 103, 108, 115, 121, 126], hearts: [] } }],
  ["friend.ClearHome", { playerId: DEMO }, { Friend: { power: 1 } }],
  ["friend.Disturb", { playerId: FRIEND }, { Friend: { power: 2 } }],
  ["friend.Disturb", { playerId: FRIEND }, { FriendHome: { disturbed: 10 } }],
  ["friendPet.CatchPet", { playerId: FRIEND }, { Friend: { power: 4 } }],
])("what is used up today is there again tomorrow: %s %j %j", (request, message, records) => {
  const world = openWorld();
  const today = { day: startOfServerDay(world.now), recoverDt: world.now };
  for (const [family, record] of Object.entries(records)) setRecord(world.demo, family, { ...today, ...record });
  expect(() => ask(world, request, message)).toThrow(Refusal);
  world.skipTime(DAY);
  ask(world, request, message);
});

test("each day's work of a pet is paid once", () => {
  const world = openWorld();
  for (const _day of [1, 2, 3]) world.skipTime();
  const paid = mailbox(world.demo).mails.filter(({ key }) => key === Number(Kind.EMailTypeFriendPet)).map(({ attachs }) => attachs);
  expect([paid.length, new Set(paid).size]).toEqual([3 * 2, 1]);
});

test.each<[request: string, message?: object, records?: Record<string, object>]>([
  ["hangUpSystem.GetHangUpRewards"],
  ["hangUpSystem.GetADHangUpRewards"],
  ["hangUpSystem.GetAchievementRewards", { sectionId: 10 }, { HangUpSystem: { targeted: [] } }],
  ["task.GetSecondAchievementLevelReward", { level: 2 }, { Task: { 3: { since: 0, counts: {}, taken: [], points: 20, boxes: [] } } }],
  ["touchGoldHand.TouchGold", { watchAd: true }],
  ["friend.OpenCan", { level: 1, watchAd: true }, { FriendHome: { bonus: [[1, GOLD, 5]] } }],
  ["seasonArena.GetSeasonArenaInfo"],
  ["hero.GetHeroStarHandBookReward", { id: 9 }],
  ["nihility.Getpassreward", { id: 1 }],
])("what pays once pays nothing when it's asked for again: %s", (request, message, records = {}) => {
  const world = openWorld();
  world.skipTime(3600);
  // The next second earns again.
  vi.spyOn(Date, "now").mockReturnValue(Date.now());
  for (const [family, record] of Object.entries(records)) setRecord(world.demo, family, record);
  expect(ask(world, request, message)).not.toEqual({});
  expect(tryAsk(world, request, message)).toEqual({});
});

test("a question pays nothing, and marks nothing as seen", () => {
  const world = openWorld();
  const { demo } = world;
  // The race has gone on without the player.
  world.skipToWeekday(7);
  expect(questions.filter((request) => Object.keys(tryAsk(world, request)).length)).toEqual([]);
  // Now that all is up to date, only news could change.
  addMail(world, demo, { key: Kind.EMailTypeSystem });
  sendPetMail(world, demo, { type: Letter.Release, pet: demo, master: demo });
  const stored = (): string => JSON.stringify([world.accounts, world.shared]);
  const changesAny = (request: string): boolean => {
    const before = stored();
    tryAsk(world, request);
    return stored() !== before;
  };
  expect(questions.filter(changesAny)).toEqual([]);
});

test("what a shop has sold out is there again on the next day, or in the next week", () => {
  const world = openWorld();
  const buy = (id: number) => (): Amounts => ask(world, "shop.BuyGoods", { id, num: 1 });
  const [daily, weekly] = [buy(2006), buy(3004)];
  settle(world.demo, [], [[Money, SOUL, 10_000]]);
  world.skipToWeekday(1);
  for (const one of [daily, weekly]) one();
  expect(daily).toThrow(new Refusal(ErrorCode.Limit));
  world.skipTime();
  daily();
  expect(weekly).toThrow(new Refusal(ErrorCode.Limit));
  world.skipToWeekday(1);
  weekly();
});

/** How often the demo account has what it asks for. */
function timesOf(world: World, request: string, message?: Message): number {
  let times = 0;
  try {
    for (; times < 50; times++) ask(world, request, message);
  } catch (error) {
    expect(error).toBeInstanceOf(Refusal);
  }
  return times;
}

test("what a day allows has its limit, and is there again on another", () => {
  const world = openWorld();
  const line = ({ holdings }: Player) => ({ formation: [[1, holdings.heroes[0]!.uuid]] });
  for (const day of [0, 7]) {
    world.skipTime(day * DAY);
    world.skipToWeekday(3);
    ask(world, "serverArena.Refresh");
    ask(world, "trialBoss.Challenge", { code: 3 });
    const times = {
      attempts: timesOf(world, "dailyFortress.Sweep", having("DailyFortress", { passed: [301] }, { code: 301 })),
      bought: timesOf(world, "champion.BuyChallengeCount", { num: 1 }),
      challenges: timesOf(world, "serverArena.Challenge", rival),
      entries: timesOf(world, "canyon.EnterInto", having("Canyon", { run: undefined }, line)),
      rewards: timesOf(world, "endlessTower.EndlessTowerDailyReward"),
      targets: timesOf(world, "trialBoss.ReceiveMaxHurtReward"),
    };
    expect(times).toEqual({ attempts: 3, bought: 5, challenges: 5, entries: 1, rewards: 1, targets: 1 });
  }
});

test("a full mailbox forgets what brings nothing, and no gift", () => {
  const world = openWorld();
  const gift = [[Money, DIAMOND, 1]] satisfies Triple[];
  for (const attachs of [...Array<Triple[]>(100).fill(gift), [], []]) addMail(world, world.demo, { key: Kind.EMailTypeSystem, attachs });
  expect(mailbox(world.demo).mails.map(({ attachs }) => attachs)).toEqual(Array(100).fill(JSON.stringify(gift)));
  // Friends have been told that it was sent.
  const written = Array.from({ length: 101 }, () => addMail(world, world.demo, { key: Kind.EMailTypePersonalMessage }).uuid);
  expect(mailbox(world.demo).mails.slice(100).map(({ uuid }) => uuid)).toEqual(written.slice(1));
  // What has been read makes room for all.
  mailbox(world.demo).mails[0]!.status = Status.EMailStatusRead;
  addMail(world, world.demo, { key: Kind.EMailTypePersonalMessage });
  expect(mailbox(world.demo).mails.filter(({ attachs }) => attachs === JSON.stringify(gift))).toHaveLength(99);
});
