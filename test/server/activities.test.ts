import { expect, test } from "vitest";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { configOf, type Row } from "@/rules/activity";
import { pass } from "@/rules/activity/pass";
import { fruits } from "@/rules/activity/skillGames";
import { weekCard } from "@/rules/activity/weekCard";
import { parseTriples } from "@/rules/costs";
import { DAY } from "@/rules/serverZone";
import { goodsOf } from "../../data/activity/running";
import { FERTILIZER } from "../../data/activity/running/growth";
import { runs } from "../../data/activity/runs";
import "../../server";
import { activityDataAt, activityOf, visit } from "../../server/activity/activities";
import { operate } from "../../server/activity/claims";
import { periodAt, periodOf, runOf, runsFor } from "../../server/activity/playerRuns";
import { requestedTries } from "../../server/activity/tries";
import { ErrorCode, Refusal } from "../../server/errors";
import { mailbox } from "../../server/mails";
import { hangUp } from "../../server/modes/hangUp";
import { createOrder, deliver } from "../../server/payment/orders";
import { payments } from "../../server/payment/payments";
import type { Player } from "../../server/Player";
import type { Session } from "../../server/Session";
import { settle } from "../../server/settle";
import { World } from "../../server/World";
import { openWorld } from "../support/asking";
import { skipDaysUntil } from "../support/skipDays";

/** A game as it was saved: somebody has come far, and left an activity in the middle of a run. */
function begin(code: number, data: object): { world: World; player: Player; session: Session } {
  const world = new World();
  const player = world.createPlayer(1);
  world.accounts.someone = { password: "", players: { 1: player }, recent: [1] };
  hangUp(player).sectionId = 60;
  const { startDt } = periodAt(world.now, runs.find((run) => run.code === code)!, world);
  player.records.Activity = { [code]: { startDt, day: startDt, data } };
  return { world, player, session: { player, world } as Session };
}

test.each([
  [Act.DailySignIn, 1, { days: 2, taken: [1] }, 2],
  [Act.HonorOrderTask, 100, { tasks: [{ code: 100, key: 100, targeted: true }, { code: 200, key: 20, targeted: false }] }, 200],
])("what an older game has taken from activity %i can't be taken again, and what is due can", (code, taken, data, due) => {
  const { session } = begin(code, data);
  const take = (id: number): unknown => operate(session, code, JSON.stringify({ code: id }));
  expect(() => take(taken)).toThrow(new Refusal(ErrorCode.Claimed));
  take(due);
  expect(() => take(due)).toThrow(new Refusal(ErrorCode.Claimed));
});

test("an activity keeps a field of its own that has an older field's name", () => {
  const { world, player } = begin(Act.DailySignIn, {});
  const run = runs.find(({ code }) => code === Act.MonthGift)!;
  Object.assign(activityOf(run, player, world).data, { taken: [1] });
  expect(activityOf(run, player, world).data).toMatchObject({ taken: [1] });
});

test("an activity that a player hasn't unlocked gives them nothing", () => {
  const { player, session } = begin(Act.DailySignIn, { days: 2, taken: [1] });
  const take = (): unknown => operate(session, Act.DailySignIn, JSON.stringify({ code: 2 }));
  hangUp(player).sectionId = 1;
  expect(take).toThrow(new Refusal(ErrorCode.Locked));
  hangUp(player).sectionId = 60;
  take();
});

test.each([
  [17, { isPlaying: true }], [71, {}], [354, {}], [1071, {}], [2017, { isPlaying: true }], [3017, { isPlaying: true }],
])("the result of a run of game %i that a lost link has kept beyond the event's end pays once", (code, data) => {
  const { world, player, session } = begin(code, { hGrade: 0, ...data });
  const report = (): unknown => operate(session, code, JSON.stringify({ grade: 900 }));
  world.skipTime(8 * DAY);
  const before = JSON.stringify(player.holdings);
  report();
  const after = JSON.stringify(player.holdings);
  report();
  expect([after === before, JSON.stringify(player.holdings)]).toEqual([false, after]);
  // Nothing else is left of it.
  expect(() => operate(session, code, "{}")).toThrow(Refusal);
});

test("a counted run that is on as the next event begins counts there", () => {
  const { world, player, session } = begin(2017, { hGrade: 300, isPlaying: true });
  // Developers have all events at all times, so the next one follows at once.
  world.accounts.someone!.isDeveloper = true;
  world.skipTime(8 * DAY);
  const report = (grade: number): unknown => operate(session, 2017, JSON.stringify({ grade }));
  report(900);
  report(2000);
  expect(activityDataAt(fruits, 2017, player, world.now)).toMatchObject({ hGrade: 900, isPlaying: false });
});

test("what was begun goes on until its run ends, also when the calendar has changed; an open order brings its own pack even later", () => {
  // Older games don't have all that this one notes.
  const { world, player } = begin(Act.MonthGift, {});
  const isListed = (): boolean => runsFor(player, world).some(({ code }) => code === Act.MonthGift);
  expect(isListed()).toBe(true);
  world.skipTime(7 * DAY);
  payments(player, world.now).orders.push({ id: "left", goodsId: goodsOf(Act.MonthGift, 5), ext: '{"code":5}' });
  expect([deliver(world, "left"), payments(player, world.now).total, isListed()]).toEqual([true, 128, false]);
});

test.each([123, 125, 50125, 51125, 54125, 303, 33, 1033, 2033, 386, 1386, 31, 7087, 5])(
  "what is ordered in the last seconds of %i and paid after its end brings as much as if paid in time", (code) => {
    const run = runs.find((one) => one.code === code)!;
    const broughtBy = (seconds: number): number => {
      const { world, player, session } = begin(Act.DailySignIn, { days: 1, taken: [] });
      hangUp(player).record = 60;
      skipDaysUntil(world, () => runsFor(player, world).includes(run));
      activityOf(run, player, world);
      const exp = run.rule === weekCard ? 0 : configOf(pass, run).orders[0]!.exp;
      if (exp) settle(player, [], [[Entity.EEntityTypeExp, exp, 900]]);
      const takeAll = (): unknown => operate(session, code, '{"code":0}');
      if (run.rule !== weekCard) takeAll();
      world.skipTime(periodOf(run, player, world).endDt - world.now - 5);
      const before = player.holdings.money[1] ?? 0;
      const id = createOrder(world, player, Number(Object.keys(run.goods)[0]));
      world.skipTime(seconds);
      expect(deliver(world, id)).toBe(true);
      if (runsFor(player, world).includes(run)) takeAll();
      return (player.holdings.money[1] ?? 0) - before;
    };
    const inTime = broughtBy(0);
    expect(inTime).toBeGreaterThan(0);
    expect(broughtBy(DAY)).toBe(inTime);
  },
);

test.each([[true, 28], [false, 14]])("a pass of an older game that is bought (%s) goes on for %i days", (isPurchase, days) => {
  const { world, player } = begin(123, { isPurchase, targeted: [] });
  const isListed = (): boolean => runsFor(player, world).some(({ code }) => code === 123);
  world.skipTime((days - 1) * DAY);
  expect(isListed()).toBe(true);
  world.skipTime();
  expect(isListed()).toBe(false);
});

test.each<[code: number, data: object]>([
  [123, { isPurchase: true, level: 1, targeted: [] }],
  [386, { isPurchase: true, level: 1, targeted: [] }],
  [31, { isBuy: true, targeted: [1] }],
  [417, { total: 30 }],
  [7, { day: 1 }],
])("what was paid for in %i waits in a letter for who comes back months after its end", (code, data) => {
  const { world, player } = begin(code, data);
  world.checkTime();
  for (const days of [30, 90]) world.skipTime(days * DAY);
  const letters = mailbox(player).mails.filter(({ theme }) => theme === runs.find((run) => run.code === code)!.title);
  expect(letters.map(({ attachs, expireTime }) => [parseTriples(attachs).length > 0, expireTime])).toEqual([[true, 0]]);
});

test("what is only for a player's first days stays with who has paid for something there", () => {
  const world = new World();
  const [one, other] = [1, 2].map((id) => {
    const player = world.createPlayer(1);
    world.accounts[id] = { password: "", players: { 1: player }, recent: [1] };
    return player;
  }) as [Player, Player];
  payments(one, world.now).bought[goodsOf(Act.Newfirstrecharge)] = 1;
  const listed = (player: Player): boolean => runsFor(player, world).some(({ code }) => code === Number(Act.Newfirstrecharge));
  world.skipTime(13 * DAY);
  expect([one, other].map(listed)).toEqual([true, true]);
  world.skipTime();
  expect([one, other].map(listed)).toEqual([true, false]);
});

test.each([
  [{ times: 10 }, 10], [{ id: 1, times: 10 }, 10], [{ num: 7 }, 7], [{ id: 1 }, 1], [{ id: 2 }, 10],
  [{}, 0], [{ id: 3 }, 0], [{ num: 0 }, 0], [{ num: 11 }, 0], [{ num: 1.5 }, 0], [{ times: "1" }, 0],
])("a request with %o tries %i times; none is refused", (args, times) => {
  if (times) expect(requestedTries(args)).toBe(times);
  else expect(() => requestedTries(args)).toThrow(new Refusal(ErrorCode.BadRequest));
});

test("the price of a try can't be had as if it were a reward", () => {
  const { session } = begin(Act.Monopoly, { id: 0, steps: [], walked: 0, paid: 0 });
  expect(() => operate(session, Act.Monopoly, '{"code":10001}')).toThrow(new Refusal(ErrorCode.BadRequest));
});

/** The demo account as it comes to an activity, of which something is noted already. */
function meet(code: number, noted: object = {}): Session {
  const world = openWorld();
  const session = { player: world.demo, world } as Session;
  delete world.demo.records.Activity;
  Object.assign(visit(runOf(code, session), session).data as object, noted);
  return session;
}

/** How often a request brings something, up to three times, before it's refused or changes nothing. */
function timesOf(session: Session, code: number, args: object): number {
  visit(runOf(code, session), session);
  for (let times = 0; times < 3; times++) {
    const before = JSON.stringify(session.player);
    try {
      operate(session, code, JSON.stringify(args));
    } catch (error) {
      expect(error).toBeInstanceOf(Refusal);
      return times;
    }
    if (JSON.stringify(session.player) === before) return times;
  }
  return 3;
}

test.each<[what: string, days: number, code: number, args: object, noted?: object]>([
  ["a packet of the guild", 1, Act.RedWrap, {}],
  ["the care for the guild's tree", 1, Act.GuildCultivate, { type: 1 }],
  ["the gift of a card for good", 1, Act.WholeLifeCard, { code: 1 }, { isBuy: true }],
  ["a letter with vouchers", 7, Act.Vouchers2, {}],
])("%s is there once, and again after %i days", (_what, days, code, args, noted) => {
  const session = meet(code, noted);
  expect(timesOf(session, code, args)).toBe(1);
  session.world.skipTime(days * DAY);
  expect(timesOf(session, code, args)).toBe(1);
});

test.each<[code: number, figure: string, mark: number, args: object]>([
  [Act.DailyRecharge, "total", 6, { id: 1 }],
  [Act.OpenServerRecharge, "amount", 6, { id: 2 }],
  [Act.FirstRecharge, "amount", 6, { code: 1 }],
  [Act.HeroLuckyTurntable, "accumulatecnt", 5, { id: 3, cnt: 5 }],
])("who has just reached a mark of activity %i has its reward, once", (code, figure, mark, args) => {
  expect([mark - 1, mark].map((num) => timesOf(meet(code, { [figure]: num }), code, args))).toEqual([0, 1]);
});

test.each<[what: string, code: number, noted: object, args: object]>([
  ["what an advertisement pays for comes with all that is free", 6, { giftL: [{ code: 1, times: 1 }] }, { code: 0 }],
  ["more is exchanged than is left", 38, { targeted: [{ code: 12, times: 4 }] }, { code: 12, num: 2 }],
  ["one of several packs opens what they open together", Act.SevenDayPrivileges, { giftMap: [{ id: 1, num: 1 }] }, { type: 2, id: 1 }],
  ["a pumpkin pays before its tasks are done", Act.HalloweenSignIn, {}, { code: 1 }],
  ["one of several boxes opens the prize", Act.SdBlessing, { gRewards: [true] }, { code: 200000 }],
  ["a match pays who hasn't voted", Act.FootballQuiz, {}, { code: 7 }],
  ["an antique is bid for after the last bid", Act.FantasticAppreciate, { curRound: 2, isFinish: true }, { type: 2 }],
  ["a prize that is gone is wished for", Act.QiquBlindBox, { wishItemCnt: [{ wishcnt: 0 }, { wishcnt: 1 }] }, { id: 3, index: 1 }],
  ["cards are dealt anew before the best one is found", Act.FlopGame, { recordList: [[1, 1]] }, { actionType: 1, id: 1 }],
  ["a card is turned that isn't on the board", Act.FlopGame, {}, { actionType: 3, id: 2, num: 201 }],
  ["the way up is open before the chosen prize is found", Act.NanGuaDeng, {}, { id: 3 }],
  ["a present is lost on a full heart", Act.HeroEncounter, { heroMap: [{ h_id: 1, intimacy: 400 }] }, { key: 1, hid: 1, code: 30000201 }],
])("never: %s", (_what, code, noted, args) => {
  expect(timesOf(meet(code, noted), code, args)).toBe(0);
});

test("what a guild has grown in one run opens nothing in the next", () => {
  const session = meet(Act.GuildCultivate);
  settle(session.player, [], [[Entity.EEntityTypeItem, FERTILIZER, 900]]);
  operate(session, Act.GuildCultivate, '{"type":0,"muck":900}');
  session.world.skipTime(7 * DAY);
  expect(timesOf(session, Act.GuildCultivate, { progress: 6 })).toBe(0);
});

const LATER = 4e9;
test.each<[code: number, id: number, noted: object]>([
  // The one before it, which has the same goods, has been bought.
  [Act.PassGift, 20020, { targeted: [20010], timeLimit: { 20010: { giftType: 2, endDt: LATER }, 20020: { giftType: 2, endDt: LATER } } }],
  [Act.CommonTaskGift, 1, { giftL: [{ code: 1, st: LATER, dua: 0 }] }],
  [Act.TriggerGifts, 101, { gifts: JSON.stringify([{ code: 101, triggerDt: LATER }]) }],
  [Act.NoRechargeGift, 1, { giftL: [{ code: 1, dt: LATER }] }],
])("a gift that activity %i offers is sold, once", (code, id, noted) => {
  const session = meet(code, noted);
  const { player, world } = session;
  const { goods } = (visit(runOf(code, session), session).rows as Row[]).find((row) => row.id === id)!;
  const buy = (): boolean => deliver(world, createOrder(world, player, goods!, JSON.stringify({ code: id })));
  expect(buy()).toBe(true);
  expect(buy).toThrow(Refusal);
});
