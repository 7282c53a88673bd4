import { expect, test } from "vitest";
import { SummonerTitleLO } from "@/config/summoner";
import { UIMgr } from "@/core/manager/UIMgr";
import { GameLabel } from "@/extension/game/GameLabel";
import { ActivityModule } from "@/module/activity/ActivityModule";
import type { ListPage } from "@/module/activity/base/ActListPage";
import { ActView10 } from "@/module/activity/tasks/ActView10";
import { ActView24 } from "@/module/activity/tasks/ActView24";
import { ActView7010 } from "@/module/activity/tasks/ActView7010";
import { BagModule } from "@/module/bag/BagModule";
import type { SummonerTitleView } from "@/module/summoner/SummonerTitleView";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import type { SentTask, TaskData, tasks } from "@/rules/activity/tasks";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { onScreen, until } from "../../support/client";
import { closeReward, hasRedDot, startGame, waitAndTap } from "../../support/game";

const { AVAILABLE, UNAVAILABLE, RECEIVED } = Status;
const game = startGame("demo", () => ActivityModule.Ins.getData(Act.SevenLoginDay) && ActivityModule.Ins.getData(Act.LanternCommonTask));

const task = (code: number, target: number, when = When.LoginDay): SentTask => [code, [target], [[1, 1, 1]], when, "登录游戏"];
const six = [10, 20, 30, 40, 50, 60].map((target, i) => task(i + 1, target));
type Records = Record<number, [key: number, isTaken?: boolean]>;
function listed(View: new () => ListPage<typeof tasks>, code: Act, config: unknown, records: Records): unknown[][] {
  const { Ins } = ActivityModule;
  const all = Object.entries(records).map(([id, [key, targeted = false]]) => ({ code: Number(id), key, targeted }));
  Ins.updateInfo({ ...Ins.getInfo(code)!, config: JSON.stringify(config) });
  Ins.setData(code, { tasks: all.length ? all : {} } as TaskData);
  return Object.assign(new View(), { code }).getDataList().map(({ id, status, key, max }) => [id, status, key, max]);
}
const taken: [number, boolean] = [60, true];

test("a list shows the round that the player is in, and how far it is from where the last one ended", () => {
  const rounds = (records: Records) => listed(ActView10, Act.FlashCapsuleHigh, [2, six], records);
  expect(rounds({})).toEqual([[1, UNAVAILABLE, 0, 10], [2, UNAVAILABLE, 0, 20], [3, UNAVAILABLE, 0, 30]]);
  expect(rounds({ 1: taken, 2: taken, 3: taken, 4: [45], 5: [45], 6: [45] })).toEqual([
    [4, AVAILABLE, 10, 10], [5, UNAVAILABLE, 15, 20], [6, UNAVAILABLE, 15, 30],
  ]);
  const all = Object.fromEntries([1, 2, 3, 4, 5, 6].map((id) => [id, taken]));
  expect(rounds(all)).toEqual([4, 5, 6].map((id) => [id, RECEIVED, undefined, undefined]));
  const mixed = [...six.slice(0, 3), task(4, 7, When.ChatTimes), task(5, 50, When.FriendNum), six[5]];
  expect(listed(ActView10, Act.FlashCapsuleHigh, [2, mixed], { 1: taken, 2: taken, 3: taken, 4: [2], 5: [9], 6: [45] })).toEqual([
    [4, UNAVAILABLE, 2, 7], [5, UNAVAILABLE, 0, 20], [6, UNAVAILABLE, 15, 30],
  ]);
  const few = listed(ActView10, Act.FlashCapsuleHigh, [1, six, 2], { 6: [99], 1: [5] });
  expect(few.map(([id]) => id)).toEqual([6, 1, 2]);
});

test("what a later round asks for can't be taken before its turn, and lights no dot", () => {
  const ahead: Records = { 1: taken, 2: taken, 3: [25], 4: [45], 5: [45], 6: [45] };
  listed(ActView10, Act.FlashCapsuleHigh, [2, six], ahead);
  expect(hasRedDot(Act.FlashCapsuleHigh)).toBe(false);
  listed(ActView10, Act.FlashCapsuleHigh, [2, six], { ...ahead, 3: [30] });
  expect(hasRedDot(Act.FlashCapsuleHigh)).toBe(true);
});

test("a task without a record holds the round up, but not in the panels", () => {
  const first = { 1: taken, 2: taken };
  expect(listed(ActView10, Act.FlashCapsuleHigh, [2, six], first).map(([id]) => id)).toEqual([3, 1, 2]);
  expect(listed(ActView7010, Act.LanternCommonTask, [2, six], first).map(([id]) => id)).toEqual([4, 5, 6]);
});

test("of each chain a list shows the task that the player is at", () => {
  const chains = [5, [task(1, 10), task(2, 20), task(3, 5, When.ChatTimes), task(4, 9, When.ChatTimes), task(5, 1, When.FriendNum)]];
  expect(listed(ActView24, Act.OfferTask, chains, { 1: taken, 2: [20], 3: taken, 4: taken })).toEqual([
    [2, AVAILABLE, 20, 20], [5, UNAVAILABLE, 0, 1], [4, RECEIVED, 9, 9],
  ]);
  expect(listed(ActView24, Act.OfferTask, chains, { 1: [5, true] })[0]).toEqual([1, UNAVAILABLE, 5, 10]);
});

test("the title that the rounds lead to shows its badge, which leads to it", async () => {
  listed(ActView10, Act.FlashCapsuleHigh, [2, six, null, [[Entity.EEntityTypeSummonerTitle, 8]]], {});
  ActivityModule.Ins.openViewByCode(Act.FlashCapsuleHigh);
  await waitAndTap("bigRewardShowGp");
  await onScreen("SummonerTitleView");
  expect(UIMgr.Ins.getView<SummonerTitleView>("SummonerTitleView")!.ui.tittleItem.ui.title.string).toBe(SummonerTitleLO.get(8)!.Name);
});

test("one button takes all days that are due", async () => {
  const days = (): TaskData["tasks"] => ActivityModule.Ins.getData(Act.SevenLoginDay).tasks;
  const takenDays = (): number => days().filter(({ targeted }) => targeted).length;
  expect([hasRedDot(Act.SevenLoginDay), takenDays()]).toEqual([true, 0]);
  game.server.world.skipTime();
  await until(() => days()[0]!.key === 2);
  ActivityModule.Ins.openViewByCode(Act.SevenLoginDay);
  await waitAndTap("领 取");
  await closeReward();
  expect([hasRedDot(Act.SevenLoginDay), takenDays()]).toEqual([false, 2]);
  await waitAndTap("btn_get");
  expect(game.notices).toEqual(["暂无可领取奖励"]);
  // A server may note no more of a day.
  ActivityModule.Ins.setData(Act.SevenLoginDay, { tasks: [{ code: 1001, targeted: true }] });
  expect(ActivityModule.Ins.contextOf(Act.SevenLoginDay)!.rows[0]!.status).toBe(RECEIVED);
});

test("the line above the list follows what the player holds", async () => {
  const BONE = 30000001;
  listed(ActView7010, Act.LanternCommonTask, [1, six, [[3, BONE]]], {});
  ActivityModule.Ins.openViewByCode(Act.LanternCommonTask);
  await until(() => ActivityModule.Ins.isViewHasOpen(Act.LanternCommonTask));
  const shown = (): string => UIMgr.Ins.getView("ActView7010")!.getElm("lb_cost_num")!.getComponent(GameLabel)!.string;
  await until(() => shown() === String(BagModule.Ins.getItemNumByID(BONE)));
  BagModule.Ins.addItem({ code: BONE, num: 7 });
  expect(shown()).toBe(String(BagModule.Ins.getItemNumByID(BONE)));
});
