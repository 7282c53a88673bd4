import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { Outcome } from "@/extension/socket/SentRequest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { ActView351Comp } from "@/module/activity/flowers/ActView351";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { consumerByChoice } from "@/rules/activity/consumer";
import { pumpkins } from "@/rules/activity/pumpkins";
import { activityData } from "../../../server/activity/activities";
import { until } from "../../support/client";
import { closeReward, holdAnswers, outcome, startGame, trigger, waitAndTap } from "../../support/game";
import { tryTap } from "../../support/walk";

const [TICKET, COIN] = [50004001, 50002801];
const { ConsumerReward: GOALS, HalloweenSignIn: PUMPKINS, ValentineSendFlowers: FLOWERS, ThanksgivingFeast: FEAST } = Act;
const data = (code: Act) => ActivityModule.Ins.getData(code);
const game = startGame("demo", () => [GOALS, PUMPKINS, FLOWERS, FEAST].every(data));
const ask = (code: number, args: object): Promise<Outcome> =>
  outcome(ActivityModule.Ins.doCommonOperation({ code, jsonArgs: JSON.stringify(args) }));

test("a goal is chosen once; its steps pay, and with the last one the next round begins", async () => {
  ActivityModule.Ins.openViewByCode(GOALS);
  await waitAndTap("累计积分", "选择目标");
  await until(() => data(GOALS).consumerRewardType === 2);
  expect([await ask(GOALS, { id: 1 }), await ask(GOALS, { id: 9 })]).toEqual([Outcome.Refused, Outcome.Refused]);
  for (const task of activityData(consumerByChoice, GOALS, game.demo, game.server.world)!.tasks) task.key = 85;
  ActivityModule.Ins.askData();
  await until(() => data(GOALS).tasks.some(({ key }: { key: number }) => key));
  await waitAndTap("领取奖励");
  await closeReward();
  await until(() => data(GOALS).roundNum === 1 && data(GOALS).tasks.every(({ key }: { key: number }) => key === 5));
});

test("the ranking outside the game opens for the player", async () => {
  const open = vi.spyOn(SDKMgr.Ins.sdk, "openURL").mockReturnValue(true);
  ActivityModule.Ins.openViewByCode(Act.OfflineFightCapRank);
  await waitAndTap("btn_go");
  const [address] = open.mock.calls[0]!;
  expect(new URL(address).searchParams.get("role_id")).toBe(String(game.demo.playerId));
  expect(await (await fetch(address)).text()).toContain("排行榜");
});

test("a pumpkin pays once its day has come and both tasks are done", async () => {
  for (const task of activityData(pumpkins, PUMPKINS, game.demo, game.server.world)!.tasks!) task.key = 100;
  ActivityModule.Ins.askData();
  await until(() => data(PUMPKINS).tasks[0]?.key === 100);
  ActivityModule.Ins.openViewByCode(PUMPKINS);
  await waitAndTap("点击领取奖励");
  await closeReward();
  await until(() => data(PUMPKINS).dayInfo[0][1]);
  expect(await outcome(ActivityModule.Ins.getCommonReward({ code: PUMPKINS, jsonArgs: '{"code":2}' }))).toBe(Outcome.Refused);
});

test("flowers cost tickets and bring coins, for as many as one holds", async () => {
  const { items } = game.demo.holdings;
  ActivityModule.Ins.openViewByCode(FLOWERS);
  await waitAndTap("送 花", "+10", "送 花");
  await closeReward();
  await until(() => data(FLOWERS).sent > 1);
  const { sent } = data(FLOWERS) as { sent: number };
  expect([items[TICKET]! - game.demo.holdings.items[TICKET]!, game.demo.holdings.items[COIN]]).toEqual([sent, 3 * sent]);
  expect(await ask(FLOWERS, { id: 1, num: 100 })).toBe(Outcome.Refused);
});

test("nobody chooses more flowers before the last ones are sent, as these wouldn't be", async () => {
  ActivityModule.Ins.openViewByCode(FLOWERS);
  await waitAndTap("送 花");
  const letThrough = holdAnswers();
  await until(() => tryTap("btn_buy"));
  await until(() => !UIMgr.Ins.isOpen("Actview88UseView"));
  trigger(UIMgr.Ins.getView("ActEntranceView")!.root.getComponentInChildren(ActView351Comp)!.ui.button);
  expect(UIMgr.Ins.isOpen("Actview88UseView")).toBe(false);
  letThrough();
  await closeReward();
  await waitAndTap("送 花", "btn_buy");
});

test("chicken that is served takes the player on in the feast", async () => {
  ActivityModule.Ins.openViewByCode(FEAST);
  await waitAndTap("收集烤鸡");
  await closeReward();
  await waitAndTap("端上烤鸡", "使 用");
  await until(() => data(FEAST).mileage === 10);
});
