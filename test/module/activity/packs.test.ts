import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { Outcome } from "@/extension/socket/SentRequest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import type { ActView427Choose } from "@/module/activity/gifts/ActView427";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { type ChosenGiftConfig, type ChosenGiftData, chosenGifts } from "@/rules/activity/chosenGifts";
import { DAY } from "@/rules/serverZone";
import { activityData } from "../../../server/activity/activities";
import { createOrder, deliver } from "../../../server/payment/orders";
import { onScreen, until } from "../../support/client";
import { closeReward, hasRedDot, outcome, startGame, waitAndTap } from "../../support/game";
import { tryTap } from "../../support/walk";

const { SevenDayPrivileges: PRIVILEGE, CustomizedGift: CHOSEN } = Act;
const data = (code: Act) => ActivityModule.Ins.getData(code);
// A day on which no run ends.
const game = startGame("demo", () => [PRIVILEGE, CHOSEN].every(data), ({ world }) => {
  world.skipTime(2 * DAY);
  world.demo.offlineDt = world.now;
});
const ask = (code: Act, args: object): Promise<Outcome> =>
  outcome(ActivityModule.Ins.doCommonOperation({ code, jsonArgs: JSON.stringify(args) }));
const buy = (goods: number): boolean => deliver(game.server.world, createOrder(game.server.world, game.demo, goods));

test("every pack opens a reward a day, each from the first second that can claim it", async () => {
  ActivityModule.Ins.openViewByCode(PRIVILEGE);
  await waitAndTap("前六日");
  expect(game.notices).toEqual(["激活7日福利特权后可领取"]);
  await until(() => tryTap("免费领取"));
  tryTap("免费领取");
  expect(game.notices.at(-1)).toBe("操作频繁，请稍后再试");
  await closeReward();
  await waitAndTap("x100");
  await closeReward();
  expect([buy(1042001), buy(1042002)]).toEqual([true, true]);
  await until(() => data(PRIVILEGE).giftMap.length === 4);
  // The second of the two that diamonds buy is still there.
  expect(await ask(PRIVILEGE, { type: 1, id: 2 })).toBe(Outcome.Reply);
  expect(await ask(PRIVILEGE, { type: 1, id: 2 })).toBe(Outcome.Refused);
  await closeReward();
  await waitAndTap("第一日");
  await closeReward();
  await until(() => data(PRIVILEGE).dailyGiftRecords.length === 1);
  expect(await ask(PRIVILEGE, { type: 2, id: 2 })).toBe(Outcome.Refused);
  game.server.world.skipTime();
  await until(() => data(PRIVILEGE).dailyGiftRecords.length === 2 || void tryTap("第二日"));
});

test("a pack takes only what a place offers, and can be had once all are filled", async () => {
  const { demo, server: { world } } = game;
  const first = (type: number) => (data(CHOSEN) as ChosenGiftData).allGift.find(({ giftType }) => giftType === type)!;
  const { t_grandprix = [] } = ActivityModule.Ins.getInfo(CHOSEN)!.config as ChosenGiftConfig;
  ActivityModule.Ins.openViewByCode(CHOSEN);
  await waitAndTap("领 取");
  expect(game.notices).toEqual(["请先选择道具"]);
  expect(await ask(CHOSEN, { id: 2, giftType: 1 })).toBe(Outcome.Refused);
  for (const item of [[1, 1, 99999], null, [3, 30000102, 1], "3,30000102,1"]) {
    expect(await ask(CHOSEN, { id: 1, giftType: 1, giftPos: 2, item }), String(item)).toBe(Outcome.Refused);
  }
  await waitAndTap("chooseImage");
  await onScreen("ActView427Choose");
  UIMgr.Ins.getView<ActView427Choose>("ActView427Choose")!.ui.list.getItemNodeByIndex(0)!.name = "sausages";
  await waitAndTap("sausages", "确 定");
  await until(() => first(1).gift!.length === 2);
  await waitAndTap("领 取");
  await closeReward();
  await until(() => first(1).buyCnt === 1);
  // An order of a full pack is paid after a new run has emptied it: it brings the first choice of each place.
  expect(() => createOrder(world, demo, 1042701)).toThrow();
  const choices = t_grandprix.filter(({ giftType }) => giftType === 2);
  for (const { pos, rewards } of choices) await ask(CHOSEN, { id: 1, giftType: 2, giftPos: pos, item: rewards.at(-1) });
  const open = createOrder(world, demo, 1042701);
  activityData(chosenGifts, CHOSEN, demo, world)!.allGift[1]!.gift = [];
  const held = (): number[] => choices.map(({ rewards: [item] }) => demo.holdings.items[item![1]] ?? 0);
  const before = held();
  expect(deliver(world, open)).toBe(true);
  expect(held().map((num, i) => num - before[i]!)).toEqual(choices.map(({ rewards: [item] }) => item![2]));
  game.server.world.skipTime();
  await until(() => first(1).buyCnt === 0 && first(1).gift!.length === 2);
  expect(hasRedDot(CHOSEN)).toBe(true);
  ActivityModule.Ins.setData(CHOSEN, { allGift: [] });
  expect(hasRedDot(CHOSEN)).toBe(false);
});
