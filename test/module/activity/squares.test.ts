import { expect, test } from "vitest";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { ActView43 } from "@/module/activity/exchange/ActView28";
import type { ActMidAutumnEntrance } from "@/module/activity/festival/ActMidAutumnEntrance";
import { openScreen } from "@/module/common/openScreen";
import { EActivityType_Activity_Enum as Act, GetCommonRewardR_Activity_S2C } from "@/proxy/proto/ActivityProto";
import type { ProductionData } from "@/rules/activity/production";
import { DAY } from "@/rules/serverZone";
import { createOrder, deliver } from "../../../server/payment/orders";
import { onScreen, until } from "../../support/client";
import { closeReward, diamonds, holdAnswers, startGame, trigger, triggerOn, waitAndTap } from "../../support/game";
import { tryTap } from "../../support/walk";

const { CutDownTrees: TREE, LanternPray: KITCHEN, NewRole1016: PACKS } = Act;
const [HOUR, MOONCAKE] = [3600, 50001801];
const data = (code: Act = TREE): ProductionData => ActivityModule.Ins.getData(code) as ProductionData;
const game = startGame("demo", () => [TREE, KITCHEN, PACKS].every((code) => ActivityModule.Ins.getData(code)), ({ world }) => {
  // In its first minute nothing has piled up yet.
  world.skipTime(6 * DAY);
  world.skipTime();
  world.demo.offlineDt = world.now;
});
const held = (): number => game.demo.holdings.items[MOONCAKE] ?? 0;

async function wait(hours: number): Promise<void> {
  game.server.world.skipTime(hours * HOUR);
  ActivityModule.Ins.askData();
  await until(() => data().rewards!.length);
}

test("mooncakes pile up by themselves and are gathered once, also over a lost link; a better axe brings more", async () => {
  const first = held();
  openScreen("ActMidAutumnEntrance");
  await waitAndTap("收 取");
  expect(game.notices).toEqual(["当前无月饼奖励"]);
  await wait(6);
  expect(data().rewards).toHaveLength(3);
  game.server.world.faults.cut = { after: 0, times: 1, of: GetCommonRewardR_Activity_S2C };
  // Who sees nothing come of it taps again.
  await until(() => !data().rewards!.length || void tryTap("收 取"));
  expect(held()).toBe(first + 3);
  await closeReward();

  await waitAndTap("btn_19");
  const before = diamonds();
  await waitAndTap("x60");
  await onScreen("CommonTipsDialog");
  const answer = holdAnswers();
  triggerOn("CommonTipsDialog", "btn_confirm");
  // Who taps again before the answer isn't asked again.
  await until(() => tryTap("x60"));
  answer();
  await until(() => data().cdCodeL!.length === 2 && !UIMgr.Ins.isOpen("CommonTipsDialog"));
  expect(before - diamonds()).toBe(60);
  UIMgr.Ins.close("ActView19", true);
  await wait(6);
  expect(data().rewards).toHaveLength(6);
  // A finger on what hangs in the tree, another one on the button.
  const told = game.notices.length;
  const { gp_19_rewards, gp_19_rewards_btn } = UIMgr.Ins.getView<ActMidAutumnEntrance>("ActMidAutumnEntrance")!.ui;
  for (const place of [gp_19_rewards.node.children[0], gp_19_rewards_btn]) trigger(place);
  await closeReward();
  expect([held(), game.notices.slice(told)]).toEqual([first + 9, []]);
  await waitAndTap("_btn_store");
  await onScreen("ShopView38");
});

test("a festival's square goes with the festival", async () => {
  const { world } = game.server;
  world.accounts.demo!.isDeveloper = false;
  openScreen("ActMidAutumnEntrance");
  await onScreen("ActMidAutumnEntrance");
  world.skipTime(7 * DAY);
  await until(() => !UIMgr.Ins.isOpen("ActMidAutumnEntrance"));
});

test("a market that a server runs for the festival stands behind the square's store", async () => {
  const { Ins } = ActivityModule;
  // Some servers write the price of a gift as an object.
  const goods = [{}, [[3, MOONCAKE, 2]], [[1, 1, 5]]].map((costs, i) => [i, [[1, 2, 10]], costs, 5, "月饼换金币"]);
  Ins.updateInfo({ code: ActCodeEnum.Act1043, config: JSON.stringify(goods) });
  Ins.setData(ActCodeEnum.Act1043, { targeted: [] });
  openScreen("ActMidAutumnEntrance");
  await waitAndTap("_btn_store");
  await onScreen(ActView43);
  expect(UIMgr.Ins.getView(ActView43)!.ui.lb_cost_num.string).toBe(String(held()));
});

test("a speed for who recharges is active at once", async () => {
  const { server: { world }, demo } = game;
  // What it's spent on doesn't matter.
  deliver(world, createOrder(world, demo, 1101602));
  await until(() => data(KITCHEN).cdCodeL!.includes(3));
  expect([data(KITCHEN).rechargeAmounts, data(KITCHEN).cdCodeL]).toEqual([30, [1, 3]]);
});

test("packs of a festival are sold once each; after the last one their page says so and goes", async () => {
  ActivityModule.Ins.openViewByCode(PACKS);
  await onScreen("ActView1016");
  const { server: { world }, demo } = game;
  for (const goods of [1101601, 1101602, 1101603]) expect(deliver(world, createOrder(world, demo, goods))).toBe(true);
  await until(() => !UIMgr.Ins.isOpen("ActView1016"));
  expect(game.notices).toContain("活动已结束");
});
