import { beforeEach, expect, test, vi } from "vitest";
import "@/screens";
import { UnlockLO } from "@/config/system";
import { ActivityElementLO, NewMagpieEventLO, NewMagpieLayerLO } from "@/config/activity";
import { TimerManager } from "@/core/manager/TimerManager";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { SentRequest } from "@/extension/socket/SentRequest";
import { ActivityConfig } from "@/module/activity/ActivityConfig";
import { ActivityModule, ActivityModuleEventType } from "@/module/activity/ActivityModule";
import { BagModule } from "@/module/bag/BagModule";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { PlayerModule } from "@/module/player/PlayerModule";
import { TeamExpeditionModule } from "@/module/TeamExpeditionModule/TeamExpeditionModule";
import { ENewMagpieEventType_Activity_Enum as Cell } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity, UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { TeamType_TeamExpedition_Enum as Team } from "@/proxy/proto/TeamExpeditionProto";
import { ActivityProxy } from "@/proxy/proxy/ActivityProxy";
import { redWrap } from "@/rules/activity/redWrap";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { hasRedDot } from "../../support/game";
import { fillTable } from "../../support/tables";

const today = startOfServerDay(1_790_000_000);
const now = today + 3600;
const [TICKET, OTHER, SHOP] = [50000001, 50000002, 28];
let held: Record<number, number> = {};

beforeEach(() => {
  held = { [DIAMOND]: PRICE };
  UserCacheMgr.Ins.login(1);
  vi.spyOn(ActivityProxy.Ins, "GetCommonActivityInfoListRequest").mockReturnValue(new SentRequest());
  vi.spyOn(TimerManager.Ins, "getServerTime").mockReturnValue(now);
  vi.spyOn(EntityDataLoader.Ins, "getDataLoaderByTypeCode").mockImplementation((_type, code) => {
    const watchHeldNum = (act: () => void): void => BagModule.Ins.addItemListen(code, act);
    return { heldNum: held[code] ?? 0, watchHeldNum } as never;
  });
  fillTable(ActivityElementLO, [{ id: 377, element: "376" }, { id: 343, element: String(SHOP) }, { id: 249, element: String(SHOP) }]);
  fillTable(NewMagpieEventLO, [1, 8].map((chapterId) => ({ id: chapterId, type: Cell.Chapter, chapterId })));
  fillTable(NewMagpieLayerLO, [1, 2].map((layerId) => ({ id: layerId, chapterId: 8, layerId })));
});

function run(code: number, config: unknown, data: object): void {
  ActivityModule.Ins.updateInfo({ code, config: JSON.stringify(config), startDt: today - DAY, endDt: now + DAY });
  ActivityModule.Ins.setData(code, data);
}

const cost = (num = 5): unknown => [[3, TICKET, num]];
const eggs = { t_const: { cost: cost(), refreshcost: cost() }, t_reward: [1, 2, 3, 4, 5].map((i) => ({ cnt: 10 * i, rewards: [] })) };
const wheel = { t_const: {}, t_jackpot: [], t_reward: [{ cnt: 5, rewards: [] }] };
const map = [0, 0, [[1, 3, cost()], [5, 8, cost(2)]]];
const moles = { t_const: { cost: cost() }, t_gifts: [{ g_id: 1, rewards: [] }] };
const pieces = [[1, 2].map((code) => [code, [3], null, "", []]), [[1, [], [1, 2]]]];
const whole = [{ code: 1, key: 3, gReward: true }, { code: 2, key: 3, gReward: true }];
const game = [[[1, 10, []]], null, null, [10, [60, 10], []]];
const oneTask = [[1, [1], [[1, 1, 1]], 0, ""]];
const packs = {
  t_gift_list: [{ id: 1, product_id: 7 }, { id: 2, costs: [] }],
  t_daily_reward: [1, 2, 3].map(() => ({ rewards: [] })),
};
const packsById = { ...packs, t_gift_list: { 1: packs.t_gift_list[0], 2: packs.t_gift_list[1] } };
const packTwice = { ...packs, t_gift_list: [{ id: 1, product_id: 7, limit: 2 }, { id: 2, costs: [] }] };
const specials = { t_const: { specialIdFree: 2, specialId: [3] }, t_gifts: [{ g_id: 1 }, { g_id: 2, s_id: 7 }, { g_id: 3, s_id: 8 }] };
const bothPacks = [{ id: 1 }, { id: 2 }];
const [DIAMOND, PRICE] = [1, 100];
const pass = [[1, 0, 9 * DAY, 0, [[1, [[1, 1, 1]], [[1, 1, 1]]], [2, [[1, 1, 1]], [[1, 1, 1]]]], [], 0, 0, PRICE, 0, ""]];
const bothTaken = [{ level: 1, isFreeTarget: true, isBuyTarget: true }];

test.each<[name: string, code: number, config: unknown, data: object, tickets: number, isLit: boolean]>([
  ["cards: all of a set's price", 353, [[0, cost()], [0, cost(9)]], {}, 5, true],
  ["cards: less than that", 353, [[0, cost()], [0, cost(9)]], {}, 4, false],
  ["a draw: a single ticket", 367, { t_const: { cost: cost() } }, {}, 1, true],
  ["a draw: none", 368, { t_const: { cost: cost() } }, {}, 0, false],
  ["flowers: a seed", 356, [5, [], [], [], null, null, cost(1)], { strokes: 0, targeted: [] }, 1, true],
  ["boxes: a grand prize is left", 414, { t_const: { cost: cost() }, t_reward: [] }, { wishItemCnt: [{}, { wishcnt: 2 }] }, 5, true],
  ["eggs: a step that waits", 422, eggs, { accCnt: 35, accItemInfo: [1, 2] }, 0, true],
  ["eggs: all taken that are reached", 422, eggs, { accCnt: 35, accItemInfo: [1, 2, 3] }, 0, false],
  ["eggs: past the last step", 422, eggs, { accCnt: 90, accItemInfo: [1, 2, 3, 4, 5] }, 0, false],
  ["a wheel that nothing turns any more: a step that waits", 413, wheel, { accumulatecntinfo: [{ cnt: 5, state: 1 }] }, 0, true],
  ["an auction under way", 424, { t_const: { costs: cost(), rewards: cost() } }, { curRound: 1 }, 0, true],
  ["the auction's shop: sold out, by text", 425, [[1, [], cost(), 2]], { targeted: [{ code: "1", times: 2 }] }, 9, false],
  ["a shop with tabs: the first cost alone tells", 38, [[[[1, [], [[3, TICKET, 5], [3, OTHER, 9]], 1]], "tab"]], { targeted: [] }, 5, true],
  ["daily specials: gifts that another has brought", 366, specials, { giftMap: [1, 2], specialNum: 1 }, 0, false],
  ["daily specials: the chest", 366, specials, { giftMap: [2, 3], specialNum: 1 }, 0, true],
  ["moles: gifts on offer", 362, moles, { giftMap: [[1, now + 99]] }, 0, true],
  ["moles: a gift whose hour is over", 362, moles, { giftMap: [[1, now]] }, 0, false],
  ["moles: one of a hit's two costs", 362, { t_const: { cost: [[3, TICKET, 1], [3, OTHER, 1]] } }, {}, 5, false],
  ["moles: no gifts", 362, { t_const: { cost: cost() } }, { giftMap: {} }, 4, false],
  ["dice, whose item is a text", 343, [0, [[3, String(TICKET), 1]]], {}, 1, true],
  ["a map: a chapter without a price", 348, map, { chapter: 4, layer: 1 }, 9, false],
  ["a map: the price of its chapter", 348, map, { chapter: 8, layer: 1 }, 2, true],
  ["a map: the first of a step's two costs", 348, [0, 0, [[1, 3, [[3, TICKET, 5], [3, OTHER, 1]]]]], {}, 5, true],
  ["a map: its end", 348, map, { chapter: 8, layer: 2 }, 9, false],
  ["a map: a chapter that the tables don't have yet", 348, [0, 0, [[9, 9, cost(1)]]], { chapter: 9, layer: 1 }, 1, true],
  ["a map: a shop on the way", 348, [0, [[1, [], cost(1), 1]], map[2]], { chapter: 8, layer: 1, shop: { 1: 0 } }, 1, false],
  ["a snowman: a reward of its level", 249, { 0: [], 10: [[7, 0, [], 3]] }, { targeted: {}, maxLevel: 3 }, 0, true],
  ["a snowman: taken", 249, { 0: [], 10: [[7, 0, [], 3]] }, { targeted: [7], maxLevel: 3 }, 0, false],
  ["a game: a step to reach", 1017, game, { times: 1 }, 0, true],
  ["a game: no plays left", 1017, game, {}, 0, false],
  ["scores: a step by its bit", 373, [[], [[0, 300, []], [1, 600, []]]], { tasks: {}, score: 500 }, 0, true],
  ["scores: its bit is set", 373, [[], [[0, 300, []], [1, 600, []]]], { tasks: {}, score: 500, scoreRewardFlag: 1 }, 0, false],
  ["goals: none is chosen yet", 352, [[], [[null, null, null, null, 0]], []], {}, 0, true],
  ["goals: one is to be chosen, in settings without looks", 352, [[], null, []], {}, 0, true],
  ["spending: who takes no part", 405, [[], [[null, null, null, null, 0]], []], {}, 0, false],
  ["cakes: one to give", 375, [cost(), []], {}, 5, true],
  ["a puzzle: a box with its pieces", 3346, pieces, { tasks: whole, gRewards: [] }, 0, true],
  ["a puzzle: its pieces by their codes", 3346, pieces, { tasks: { 1: whole[0], 2: whole[1] }, gRewards: [] }, 0, true],
  ["a puzzle: a piece that is noted twice", 3346, pieces, { tasks: [{ code: 1, key: 0 }, ...whole], gRewards: [] }, 0, true],
  ["a puzzle: the prize", 3346, pieces, { tasks: whole, gRewards: [1] }, 0, true],
  ["a puzzle: all taken", 3346, pieces, { tasks: whole, gRewards: [1], bigReward: true }, 0, false],
  ["a puzzle: a piece is missing", 3346, pieces, { tasks: whole.slice(1), gRewards: [] }, 0, false],
  ["a puzzle: the prize, in settings without boxes", 3346, pieces.slice(0, 1), { tasks: whole }, 0, true],
  ["a carnival that isn't opened yet, in settings without packs", 407, { t_task: [] }, {}, 0, true],
  ["privileges: nothing taken, in settings without days", 420, { t_gift_list: packs.t_gift_list }, {}, 0, true],
  ["scores: a task, in settings without steps", 373, [[[1, 1, [3], "", 5]]], { tasks: [{ code: 1, key: 3 }] }, 0, true],
  ["a returning player's day, in settings without a bonus", 429, [1, oneTask], { count: 1, targeted: [] }, 0, true],
  ["tasks without rounds", 24, [null, oneTask], { tasks: [{ code: 1, key: 1 }] }, 0, true],
  ["a week's tasks without a prize: all taken", 40, [1, oneTask], { tasks: [{ code: 1, key: 1, targeted: true }] }, 0, false],
  ["privileges: nothing taken", 420, packs, {}, 0, true],
  ["privileges: the free pack is next", 420, packs, { giftMap: [{ id: 1 }] }, 0, true],
  ["privileges: the paid pack is next", 420, packs, { giftMap: [{ id: 2 }] }, 0, false],
  ["privileges: today's reward", 420, packs, { giftMap: bothPacks, dailyGiftRecords: [1] }, 0, true],
  ["privileges: today's reward, while a pack can be had again", 420, packTwice, { giftMap: bothPacks, dailyGiftRecords: [1] }, 0, true],
  ["privileges: today's reward, in settings with packs by id", 420, packsById, { giftMap: bothPacks, dailyGiftRecords: [1] }, 0, true],
  ["privileges: tomorrow's", 420, packs, { giftMap: bothPacks, dailyGiftRecords: [1, 2] }, 0, false],
  ["chosen packs: a free one", 427, { t_allGift: [{ giftType: 1, code: 0, buyCnt: 1 }] }, { allGift: [{ giftType: 1 }] }, 0, true],
  ["a returning player's packs: with an ad", 432, [[1, 0, [], 1, 0, "", null, 1]], { giftL: [] }, 0, false],
  ["a returning player's packs: a free one", 432, [[1, 0, [], 1]], { giftL: [] }, 0, true],
  ["a month card, as long as one lasts everywhere", 9, [0, 15, [], []], { buyDt: today - 29 * DAY }, 0, true],
  ["a month card: over", 9, [0, 45, [], []], { buyDt: today - 30 * DAY }, 0, false],
  ["a returning player's pass: over", 431, pass, { level: 1, endTime: now }, 0, false],
  ["a returning player's pass: a level", 431, pass, { level: 1, endTime: now + 1 }, 0, true],
  ["a pass: further levels for diamonds", 431, pass, { level: 1, endTime: now + 1, isPurchase: true, targeted: bothTaken }, 0, false],
])("the dot of %s", (_name, code, config, data, tickets, isLit) => {
  held[TICKET] = tickets;
  run(code, config, data);
  expect(hasRedDot(code)).toBe(isLit);
});

test("what a market could sell lights its dot until the page has been seen that day, what is free until it's taken", () => {
  const goods = (cost: number): unknown => [[1, [[1, 1, 1]], [[3, TICKET, cost]], 1, ""]];
  held[TICKET] = 9;
  run(SHOP, goods(5), { targeted: [] });
  const lit = [hasRedDot(SHOP)];
  ActivityModule.Ins.markSeen(SHOP);
  lit.push(hasRedDot(SHOP));
  run(SHOP, goods(0), { targeted: [] });
  expect([...lit, hasRedDot(SHOP)]).toEqual([true, false, true]);
  // In some it's lit for as long as something can be exchanged.
  for (const code of [29, 425]) {
    run(code, goods(5), { targeted: [] });
    ActivityModule.Ins.markSeen(code);
    expect(hasRedDot(code)).toBe(true);
  }
});

test("a locked activity opens for players who have paid there, not for those who own what it sells", () => {
  const [SHOP_OF_HEROES, HERO] = [45006, 41000001];
  fillTable(UnlockLO, [{ id: 100000 + SHOP_OF_HEROES, lockType: UnlockType.Level, condition: "[99]" }]);
  held[HERO] = 1;
  const isOpen = (times: number): boolean => {
    run(SHOP_OF_HEROES, [[1, 7, [[Entity.EEntityTypeHero, HERO, 1]], 1]], { giftL: [{ code: 1, times }] });
    return ActivityModule.Ins.isOpen(SHOP_OF_HEROES);
  };
  expect([0, 1].map(isOpen)).toEqual([false, true]);
});

test("privileges are over once each pack has been had and each day is claimed, though a pack can be had again", () => {
  const isOpen = (...dailyGiftRecords: number[]): boolean => {
    run(420, packTwice, { giftMap: bothPacks, dailyGiftRecords });
    return ActivityConfig.Ins.getConfig(420)!.isOpen!(ActivityModule.Ins.contextOf(420)!);
  };
  expect([isOpen(1, 2), isOpen(1, 2, 3)]).toEqual([true, false]);
});

test("a pass with tasks lights for a paid reward once it is bought, for a task once its round has come", () => {
  PlayerModule.Ins.playerInfo = { createDt: today - DAY } as never;
  const config = [pass, [2, [[101, [1], [], 0, ""], [102, [2], [], 0, ""]]]];
  const data = { triggerDt: today, level: 1, targeted: [{ level: 1, isFreeTarget: true }], tasks: [{ code: 102, key: 2, targeted: true }] };
  run(386, config, data);
  expect(hasRedDot(386)).toBe(false);
  run(386, config, { ...data, isPurchase: true });
  expect(hasRedDot(386)).toBe(true);
  const later = { code: 102, key: 2, targeted: false };
  run(386, config, { ...data, tasks: [later] });
  expect(hasRedDot(386)).toBe(false);
  run(386, config, { ...data, tasks: [{ code: 101, key: 1, targeted: true }, later] });
  expect(hasRedDot(386)).toBe(true);
  run(386, config, { ...data, isPurchase: true, triggerDt: today - 9 * DAY });
  expect([ActivityModule.Ins.isOpen(386), hasRedDot(386)]).toEqual([false, false]);
});

test("the carnival invites once a day, then only for what its days have brought", () => {
  const task = (code: number, days: number): object => ({ code, days, target: "[1]", tabType: 1 });
  const gift = { id: 1, days: 1, limit: 1, product_id: 9, costs: [] };
  const config = { t_task: [task(1, 1), task(2, 3)], t_gift_list: [gift], t_prog_reward: [] };
  const later = { tasks: [{ code: 2, key: 1 }] };
  run(407, config, later);
  expect(hasRedDot(407)).toBe(true);
  UserCacheMgr.Ins.saveTodayData("ShowRedFlag_407", { enterActView: true });
  run(407, config, later);
  expect(hasRedDot(407)).toBe(false);
  run(407, config, { tasks: [{ code: 1, key: 1 }] });
  expect(hasRedDot(407)).toBe(true);
});

test("draws end for a player without a ticket, who may stay after the last one", () => {
  const isOpen = (extractTimes: number, tickets = 0): boolean => {
    held[TICKET] = tickets;
    run(400, { t_const: { max_times: 5, cost: cost() } }, { extractTimes });
    return ActivityModule.Ins.isOpen(400);
  };
  expect([isOpen(3), isOpen(5), isOpen(5, 5)]).toEqual([true, false, true]);
  ActivityModule.Ins.setRuntimeData(400, { isOpted: true });
  expect(isOpen(5)).toBe(true);
});

test("the ranking outside the game is there for those of whom the server has data", () => {
  ActivityModule.Ins.updateInfo({ code: 409, config: "{}", endDt: now });
  const wasOpen = ActivityModule.Ins.isOpen(409);
  ActivityModule.Ins.setData(409, {});
  expect([wasOpen, ActivityModule.Ins.isOpen(409)]).toEqual([false, true]);
});

test("an activity has its dot also where its data come before its settings", () => {
  ActivityModule.Ins.setData(8, { days: 1 });
  ActivityModule.Ins.updateInfo({ code: 8, config: "[[1, 1, 1]]", endDt: now + DAY });
  expect(hasRedDot(8)).toBe(true);
});

test("red envelopes have their data under any code that a server's tables give them", () => {
  ActivityModule.Ins.setData(9999, { redWrapMax: 2 });
  expect(ActivityModule.Ins.dataOf(9999, redWrap)).toEqual({ ...redWrap.initialData, redWrapMax: 2 });
});

test("linked activities light each other's dots", () => {
  ActivityModule.Ins.updateInfo({ code: 377, config: "[[[1, 10, []], [2, 20, []]]]", startDt: today - DAY, endDt: now + DAY });
  run(376, [1, [], null, []], { tasks: [], centerScore: 25, centerRwd: 1 });
  expect(hasRedDot(377)).toBe(true);
  run(376, [1, [], null, []], { tasks: [], centerScore: 25, centerRwd: 3 });
  expect(hasRedDot(377)).toBe(false);

  run(343, [0, cost()], {});
  expect(hasRedDot(343)).toBe(false);
  held[OTHER] = 1;
  run(SHOP, [[1, [], [[3, OTHER, 1]], 1, ""]], { targeted: [] });
  expect(hasRedDot(343)).toBe(true);
});

test("what a team's boss has brought is marked on his page, though a login tells of the team first", () => {
  ActivityConfig.Ins.getConfig(370)!.onEnterGame!();
  TeamExpeditionModule.Ins.onTeamExpeditionInfoPPush({ teamInfo: { teamType: Team.TeamBoss }, sectionId: 1 });
  run(370, [[1, 1, "[]", []]], {});
  expect([hasRedDot(370), NoticeMgr.Ins.isNoticeShow(NoticeType.TeamBossReward)]).toEqual([true, true]);
});

test("passes last to the run's last second, those of a mode from the first day on, the canyon's until all is taken", () => {
  PlayerModule.Ins.playerInfo = { createDt: today } as never;
  const isOpen = (code: number, after: number, data: object): boolean => {
    ActivityModule.Ins.updateInfo({ code, config: JSON.stringify([[1, 0, 9 * DAY, after, ...pass[0]!.slice(4)]]), endDt: now });
    ActivityModule.Ins.setData(code, { triggerDt: today, level: 2, ...data });
    return ActivityModule.Ins.isOpen(code);
  };
  expect([isOpen(125, 0, {}), isOpen(125, 1, {}), isOpen(33, 1, {}), isOpen(5, 60, {})]).toEqual([true, false, true, true]);
  // Of one that has just begun the server may tell zeros alone; who has none has an empty record.
  const isThere = (data: object): boolean => (run(33, pass, data), ActivityModule.Ins.isOpen(33));
  expect([{ isPurchase: false, targeted: {} }, {}].map(isThere)).toEqual([true, false]);
  // One that hasn't begun for the player has no end yet.
  expect([isOpen(125, 0, { triggerDt: 0 }), ActivityModule.Ins.getActivityEndDt(125)]).toEqual([true, 0]);
  // The server says when a returning player's is over.
  run(431, pass, { level: 1, triggerDt: today, endTime: now + 60 });
  expect(ActivityModule.Ins.getActivityEndDt(431)).toBe(now + 60);
  const had = [1, 2].map((level) => ({ level, isFreeTarget: true, isBuyTarget: true }));
  expect(isOpen(426, 0, { isPurchase: true, targeted: had })).toBe(false);
  expect(isOpen(426, 0, { isPurchase: true, targeted: [had[0], { level: 2, isBuyTarget: true }] })).toBe(true);
});

test("a pass's rewards light its dot until the player's order is over, the page stays open for as long as the first one", () => {
  PlayerModule.Ins.playerInfo = { createDt: today } as never;
  const orders = [pass[0], [2, 0, DAY, ...pass[0]!.slice(3)]];
  const isLit = (code: number, triggerDt: number): boolean => {
    run(code, orders, { triggerDt, orderCode: 2, level: 1 });
    return hasRedDot(code);
  };
  for (const code of [125, 33]) {
    expect([isLit(code, now - DAY + 1), isLit(code, now - DAY), ActivityModule.Ins.isOpen(code)]).toEqual([true, false, true]);
  }
  // That of the idle stages lasts as long as the activity.
  HangUpModule.Ins.challengeInfo = { record: 1 } as never;
  expect(isLit(5, 0)).toBe(true);
});

test("a window that draws its icons anew finds their dots up to date", () => {
  const { Ins } = ActivityModule;
  run(367, { t_const: { cost: cost() } }, {});
  const isLit = (): boolean => NoticeMgr.Ins.isNoticeShow(NoticeType.makeActivityType(367));
  const seen = [isLit()];
  Ins.addListener(ActivityModuleEventType.ROWS_UPDATE, () => seen.push(isLit()));
  held[TICKET] = 1;
  Ins.refresh([367]);
  expect(seen).toEqual([false, true]);
});

test("a gift for a task opens as it comes, not at login", () => {
  const open = vi.spyOn(ActivityModule.Ins, "openViewByCode").mockReturnValue();
  vi.spyOn(UIMgr.Ins, "openUnasked").mockImplementation((_of, open) => open());
  const gift = (code: number): object => ({ code, st: now - 60 + code, dua: DAY });
  run(44, [0, 0, 0, 0, 0, [1, 2].map((code) => [code, 7, null, [], ""])], { giftL: [gift(1)] });
  expect(open).not.toHaveBeenCalled();
  // Other data may come before the player is free for it.
  for (let i = 0; i < 2; i++) ActivityModule.Ins.setData(44, { giftL: [gift(1), gift(2)] });
  expect(ActivityConfig.Ins.getConfig(44)!.offer!(ActivityModule.Ins.contextOf(44)!)).toEqual({ once: now - 58 });
  expect(open).toHaveBeenCalledOnce();
});

test("the race's dot follows the bag, without new data", () => {
  run(25, [TICKET], { due: 0 });
  run(23, [], { mileage: 0, targeted: [] });
  const hold = (num: number): boolean => {
    held[TICKET] = num;
    BagModule.Ins["itemListener"].dispatchEvent(TICKET);
    return hasRedDot(23);
  };
  expect([hold(1), hold(0)]).toEqual([true, false]);
});
