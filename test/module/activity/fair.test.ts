import { expect, test, vi } from "vitest";
import type { Triple } from "@/config/table";
import { UIMgr } from "@/core/manager/UIMgr";
import { GameLabel } from "@/extension/game/GameLabel";
import { Outcome } from "@/extension/socket/SentRequest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { splitRewards } from "@/module/activity/flowers/ActView356";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { WalletModule } from "@/module/wallet/WalletModule";
import { DoCommonOperationR_Activity_S2C, EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { CommonRewardView } from "@/module/common/CommonRewardView";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { favours, intimacyOf, mostIntimacy } from "@/rules/activity/favours";
import { boardOf, darkCells, flowers, linesOf } from "@/rules/activity/flowers";
import { activityData } from "../../../server/activity/activities";
import { settle } from "../../../server/settle";
import { onScreen, until } from "../../support/client";
import { closeReward, holdAnswers, settled, startGame, waitAndTap } from "../../support/game";
import { tryTap } from "../../support/walk";

const [SEED, BOUQUET, CHOCOLATE, TEDDY, ENERGY] = [50035601, 50035501, 50035502, 50035503, 50002501];
const { IWD_DogSendFlowers: FLOWERS, IWD_IntimacyGift: FAVOURS, ResourceRanking: RACE, NationalExchange: FUEL, FootballQuiz: QUIZ } = Act;
const data = (code: Act) => ActivityModule.Ins.getData(code);
/** Through it run a row, a column and both diagonals. */
const MIDDLE = 24;
const game = startGame("demo", () => [FLOWERS, FAVOURS, RACE, FUEL, QUIZ].every(data));
const held = (item: number): number => game.demo.holdings.items[item] ?? 0;
async function ask(code: Act, args: object): Promise<Outcome> {
  return new Promise((done) => void ActivityModule.Ins.doCommonOperation({ code, jsonArgs: JSON.stringify(args) }).whenEnded(done));
}

test("a line runs to each prize on the rim, and a board of full lines is complete", () => {
  const side = 5;
  const rim = linesOf(side).flatMap(({ dog, prize }) => [dog, prize]);
  expect(new Set(rim).size).toBe(4 * side + 4);
  const inner = linesOf(side).flatMap(({ cells }) => cells);
  const config = { side, prizes: [] };
  expect(boardOf(config, inner).every(({ received }) => received)).toBe(true);
  expect(boardOf(config, inner.slice(0, side)).filter(({ received }) => received)).toHaveLength(side + 2);
});

test("ten strokes whose answer is lost count once; a full board begins anew", async () => {
  settle(game.demo, [], [[3, SEED, 50]]);
  const [seeds, diamonds] = [held(SEED), game.demo.holdings.money[1]!];
  ActivityModule.Ins.openViewByCode(FLOWERS);
  await onScreen("ActEntranceView");
  game.server.world.faults.cut = { after: 0, times: 1, of: DoCommonOperationR_Activity_S2C };
  await waitAndTap("栽培十次");
  await until(() => data(FLOWERS).arr.length === 10);
  // Another frame may have been lost in place of the answer, which then counts as its window closes.
  await until(() => (UIMgr.Ins.close("CommonRewardView", true), WalletModule.Ins.getCurrency(1) === game.demo.holdings.money[1]));
  expect([seeds - held(SEED), game.demo.holdings.money[1]! >= diamonds]).toEqual([10, true]);
  expect(await ask(FLOWERS, { id: 2 })).toBe(Outcome.Refused);
  for (const times of [10, 10]) expect(await ask(FLOWERS, { id: 1, times })).toBe(Outcome.Reply);
  await until(() => data(FLOWERS).arr.length === 25);
  expect(seeds - held(SEED)).toBe(25);
  expect(await ask(FLOWERS, { id: 2 })).toBe(Outcome.Reply);
  await until(() => !data(FLOWERS).arr.length);
});

test("the last cell shows what it held; then its dogs run, and their prizes follow", async () => {
  const { demo, server: { world } } = game;
  const own = activityData(flowers, FLOWERS, demo, world)!;
  const config = ActivityModule.Ins.configOf(FLOWERS, flowers)!;
  own.arr.push(...darkCells(config, []).filter((cell) => cell !== MIDDLE));
  ActivityModule.Ins.requestData(FLOWERS);
  await until(() => data(FLOWERS).arr.length === 24);
  const view = (): CommonRewardView => UIMgr.Ins.getView<CommonRewardView>("CommonRewardView")!;
  const shown = (): number => (UIMgr.Ins.isOpenAndShowed("CommonRewardView") ? view().ui.list.dataProvider.length : 0);
  ActivityModule.Ins.openViewByCode(FLOWERS);
  await waitAndTap("栽培一次");
  for (const count of [1, 2]) {
    await until(() => shown() === count);
    UIMgr.Ins.close("CommonRewardView", true);
  }
  await until(() => tryTap("换新一片"));
  await until(() => !data(FLOWERS).arr.length && tryTap("栽培十次"));
});

test("equal rewards go to the lines only as often as these bring them", () => {
  const loaders = [1, 2, 3].map(() => EntityDataLoader.Ins.getDataLoader({ ...GeneralConfig.entityOf([1, 1, 10])! })!);
  const counts = (prizes: Triple[]): number[] => Object.values(splitRewards(loaders, prizes)).map(({ length }) => length);
  expect(counts([[1, 1, 10], [1, 1, 10]])).toEqual([1, 2]);
  expect(counts([])).toEqual([3, 0]);
});

test("gifts please their hero alone, and each reward comes as its intimacy is reached", async () => {
  settle(game.demo, [], [[3, CHOCOLATE, 1], [3, TEDDY, 9]]);
  const [[hero], [other]] = ActivityModule.Ins.getInfo(FAVOURS)!.config;
  const diamonds = game.demo.holdings.money[1]!;
  // The first one reaches a reward exactly.
  for (const itemId of [CHOCOLATE, TEDDY]) expect(await ask(FAVOURS, { id: hero, itemId })).toBe(Outcome.Reply);
  await until(() => intimacyOf(data(FAVOURS), hero) === 130);
  expect(game.demo.holdings.money[1]! - diamonds).toBe(2 * 15);
  const odd = [{ id: 7, itemId: TEDDY }, { id: other, itemId: SEED }, { id: other }];
  for (const args of odd) expect(await ask(FAVOURS, args)).toBe(Outcome.Refused);
  settle(game.demo, [[3, BOUQUET, held(BOUQUET)]]);
  expect(await ask(FAVOURS, { id: other, itemId: BOUQUET })).toBe(Outcome.Refused);
});

test("energy takes the player on in the race, and a vote counts once", async () => {
  const energy = held(ENERGY);
  expect(await ask(FUEL, { num: 11 })).toBe(Outcome.Reply);
  await until(() => data(RACE).mileage === 110);
  expect(energy - held(ENERGY)).toBe(11);
  expect(await ask(FUEL, { num: 999 })).toBe(Outcome.Refused);
  ActivityModule.Ins.openViewByCode(QUIZ);
  await until(() => tryTap("支持"));
  const today = Object.keys(data(QUIZ).winners).length;
  await until(() => data(QUIZ).votes[today] !== undefined);
  expect(await ask(QUIZ, { group: today, team: 1 })).toBe(Outcome.Refused);
  // Not even under another name is there a vote on a group that is over.
  game.server.world.skipTime();
  game.server.world.skipTime();
  expect(await ask(QUIZ, { group: String(today + 1), team: 1 })).toBe(Outcome.Refused);
});

test("a present stays chosen as more of it come in, which the page counts", async () => {
  const { hero: goddess, gifts } = ActivityModule.Ins.configOf(FAVOURS, favours)![0]!;
  const { gift: [, item], intimacy: liked } = gifts[0]!;
  ActivityModule.Ins.openViewByCode(FAVOURS);
  await waitAndTap(`+${liked}`);
  TestProxy.Ins.addItemRequest({ code: item, num: 1000 });
  await closeReward();
  await settled();
  const labels = UIMgr.Ins.getView("ActEntranceView")!.root.getComponentsInChildren(GameLabel);
  expect(labels.map(({ string }) => string)).toContain(String(held(item)));
  await waitAndTap("赠 送");
  await until(() => intimacyOf(data(FAVOURS), goddess) === liked);
  // Who gains nothing more by it is asked first.
  ActivityModule.Ins.setData(FAVOURS, [{ id: goddess, intimacy: mostIntimacy(ActivityModule.Ins.configOf(FAVOURS, favours)!) }]);
  await waitAndTap(`+${liked}`, "赠 送");
  await onScreen("CommonTipsDialog");
});

test("a tap before the answer gives no second present", async () => {
  const send = vi.spyOn(ActivityModule.Ins, "doCommonOperation");
  ActivityModule.Ins.openViewByCode(FAVOURS);
  await waitAndTap("+10");
  await until(() => tryTap("赠 送"));
  const deliver = holdAnswers();
  await until(() => send.mock.calls.length && tryTap("赠 送"));
  deliver();
  let frames = 0;
  await until(() => ++frames > 200);
  expect(send).toHaveBeenCalledOnce();
});
