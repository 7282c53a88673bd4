import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Node } from "@/engine/Node";
import { Outcome } from "@/extension/socket/SentRequest";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { ActView249Game } from "@/module/activity/snow/ActView249Game";
import { SnowManComp } from "@/module/activity/snow/SnowManComp";
import type { CommonRewardView } from "@/module/common/CommonRewardView";
import { PowerSaveDescView } from "@/module/setting/PowerSaveDescView";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { FULL, landOf, LANDS, snowman, type SnowmanData } from "@/rules/activity/snowman";
import { activityData } from "../../../server/activity/activities";
import { onScreen, until } from "../../support/client";
import { closeReward, diamonds, omitInfo, outcome, startGame } from "../../support/game";
import { tap } from "../../support/scene";
import { tryTap } from "../../support/walk";

const [CODE, TICKET] = [Act.BeachDiaoBao, 50004001];
const game = startGame("demo", () => ActivityModule.Ins.getData(CODE));
const own = (): SnowmanData => activityData(snowman, CODE, game.demo, game.server.world)!;
const data = (): SnowmanData => ActivityModule.Ins.getData(CODE);
const tickets = (): number => game.demo.holdings.items[TICKET]!;
const ask = (args: object): Promise<Outcome> =>
  outcome(ActivityModule.Ins.doCommonOperation({ code: CODE, jsonArgs: JSON.stringify(args) }));
const land = (index: number): Node | undefined => UIMgr.Ins.getView("ActEntranceView")?.getElm("lands")?.children[index];

const isCelebrated = (): boolean => !!UIMgr.Ins.getView("ActEntranceView")?.getElm("_gp_reward_show")?.active;

async function open(): Promise<void> {
  ActivityModule.Ins.openViewByCode(CODE);
  await until(() => land(LANDS - 1));
}

test("snow that fills a pile becomes a snowman, and the first one lifts the field", async () => {
  await open();
  const before = tickets();
  for (let i = 1; i <= FULL; i++) {
    await until(() => (landOf(data(), 3).snow < i && tap(land(2)!), landOf(data(), 3).snow === i));
  }
  expect(before - tickets()).toBe(FULL);
  // Only the data that follow the answer tell of the new level.
  omitInfo();
  await until(() => (tap(land(2)!), data().placeLevel === 2));
  const finished = land(2)!.getComponent(SnowManComp)!;
  await until(() => finished.ui.gp_spine.node.active);
  // It stays for a look, during which the page takes no taps.
  expect(finished.data.level).toBe(1);
  tap(land(3)!);
  tap(UIMgr.Ins.getView("ActEntranceView")!.getElm("btn_level")!);
  await until(isCelebrated);
  expect(UIMgr.Ins.isOpen("ActView249Level")).toBe(false);
  await closeReward();
  expect(isCelebrated()).toBe(false);
  expect([landOf(data(), 3), data().maxLevel, landOf(data(), 4)]).toEqual([{ id: 3, snow: 0, level: 0 }, 1, { id: 4, snow: 0, level: 0 }]);
  expect(await ask({ code: 1 })).toBe(Outcome.Reply);
});

test("whoever leaves before a new level is celebrated still sees what it has brought", async () => {
  own().landInfo = [[3, FULL, 0]];
  expect(await ask({ id: 1, land: 4 })).toBe(Outcome.Reply);
  await closeReward();
  await open();
  await until(() => (tap(land(2)!), data().placeLevel === 2));
  UIMgr.Ins.close("ActEntranceView", true);
  await onScreen("CommonRewardView");
  expect(diamonds()).toBe(game.demo.holdings.money[1]);
});

test("the automatic mode does both in turn, rests for a new level's reward, and goes on behind another tab", async () => {
  await open();
  omitInfo();
  // With the automatic mode on, the screen never settles.
  await until(() => tryTap("自动模式"));
  await until(isCelebrated);
  const { throws = 0 } = data();
  await until(() => !isCelebrated());
  await closeReward();
  expect(data().throws).toBe(throws);
  ActivityModule.Ins.openViewByCode(Act.LotteryDrawTower);
  await until(() => data().throws! > throws);
  expect(diamonds()).toBe(game.demo.holdings.money[1]);
  UIMgr.Ins.close("ActEntranceView", true);
  expect(ActView249Game.Ins.isOpenAuto).toBe(false);
});

test.each([
  ["under the dark screen", () => UIMgr.Ins.open(PowerSaveDescView, UILayerType.SideCover)],
  ["behind another activity", () => ActivityModule.Ins.openViewByCode(Act.LotteryDrawTower)],
])("the automatic mode waits while the player looks at a new level's reward, but not %s", async (where, cover) => {
  await open();
  await until(() => tryTap("自动模式"));
  await onScreen("CommonRewardView");
  tap(UIMgr.Ins.getView<CommonRewardView>("CommonRewardView")!.ui.list.getItemNodeByIndex(0)!);
  await onScreen("ItemSimpleDetailView");
  const { throws = 0 } = data();
  let isOver = false;
  TimeMgr.Ins.callLater(3, () => (isOver = true));
  await until(() => isOver);
  expect(data().throws).toBe(throws);
  cover();
  await until(() => data().throws! > throws);
  expect(UIMgr.Ins.isOpen(PowerSaveDescView)).toBe(where === "under the dark screen");
  UIMgr.Ins.closeAllViewAndPanel();
});

test("only a full pile makes a snowman, and none takes more snow", async () => {
  own().landInfo = [[1, FULL, 0]];
  for (const args of [{ id: 1, land: 1 }, { id: 2, land: 2 }, { id: 3, land: 2 }, { id: 1, land: 10 }, { id: 1, land: "2" }]) {
    expect([args, await ask(args)]).toEqual([args, Outcome.Refused]);
  }
});
