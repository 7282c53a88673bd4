import { expect, test } from "vitest";
import type { Triple } from "@/config/table";
import { UIMgr } from "@/core/manager/UIMgr";
import { UIEventType } from "@/extension/view/ViewEnums";
import { ActivityConfig } from "@/module/activity/ActivityConfig";
import { ActivityModule } from "@/module/activity/ActivityModule";
import type { Offers } from "@/module/activity/Offers";
import { PassBoard } from "@/module/activity/pass/PassBoard";
import { levelUpQueue } from "@/module/activity/pass/passEntry";
import { CanyonModule } from "@/module/canyon/CanyonModule";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { pass, type PassData, trackOf } from "@/rules/activity/pass";
import { taskPass } from "@/rules/activity/taskPass";
import type { TaskData } from "@/rules/activity/tasks";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { DAY } from "@/rules/serverZone";
import { Outcome } from "@/extension/socket/SentRequest";
import { activityData } from "../../../server/activity/activities";
import { mailbox } from "../../../server/mails";
import { hangUp } from "../../../server/modes/hangUp";
import { createOrder, deliver } from "../../../server/payment/orders";
import type { Player } from "../../../server/Player";
import { settle } from "../../../server/settle";
import { onScreen, until } from "../../support/client";
import { answered, closeReward, diamonds, hasRedDot, outcome, settled, startGame, triggerOn, waitAndTap } from "../../support/game";
import { NOWHERE, tap } from "../../support/scene";
import { tryTap } from "../../support/walk";

const PASS = 123;
const data = (): PassData => ActivityModule.Ins.getData(PASS);
const game = startGame("demo", data);

async function claim(): Promise<void> {
  // The list may still be on its way to what is due.
  await until(() => UIMgr.Ins.isOpenAndShowed("CommonRewardView") || void tryTap("领 取"));
  UIMgr.Ins.close("CommonRewardView", true);
}

/** What the player gains, of which each level takes 50. */
async function gain(exp: number): Promise<void> {
  const before = 50 * data().level + data().exp;
  settle(game.demo, [], [[2, 4, exp]]);
  ActivityModule.Ins.askData();
  await until(() => 50 * data().level + data().exp === before + exp);
}

test("levels pay once for nothing, and again once the paid track is bought; further levels cost diamonds", async () => {
  expect([data().level, data().exp]).toEqual([0, 0]);
  await gain(410);
  expect([data().level, hasRedDot(PASS)]).toEqual([8, true]);
  ActivityModule.Ins.openViewByCode(PASS);
  await claim();
  await until(() => data().targeted.length === 8 && !hasRedDot(PASS));

  const { demo, server: { world } } = game;
  const goods = data().rechargeLevel;
  // Who pays twice by mistake has bought it, and gains no further levels.
  const orders = [createOrder(world, demo, goods), createOrder(world, demo, goods)];
  expect(orders.map((id) => deliver(world, id))).toEqual([true, true]);
  await until(() => data().isPurchase && data().level === 13 && hasRedDot(PASS));
  UIMgr.Ins.close("ActView123UpLevelView", true);
  await claim();
  await until(() => data().targeted.filter(({ isBuyTarget, isFreeTarget }) => isBuyTarget && isFreeTarget).length === 13);

  await waitAndTap("兑换等级");
  await onScreen("ActView123BuyLevelView");
  await waitAndTap("+1", "+1");
  const before = diamonds();
  triggerOn("ActView123BuyLevelView", "btn_buy");
  await until(() => data().level === 16);
  expect(before - diamonds()).toBe(300);
});

test.each([
  { isPurchase: false, claimedLevels: 5, first: 6, what: "what is due" },
  { isPurchase: false, claimedLevels: 12, first: 13, what: "the next level, though paid rewards are left" },
  { isPurchase: true, claimedLevels: 12, first: 13, what: "the next level" },
])("the list opens at $what", async ({ isPurchase, claimedLevels, first }) => {
  const targeted = Array.from({ length: claimedLevels }, (_, i) => ({ level: i + 1, isFreeTarget: true, isBuyTarget: isPurchase }));
  ActivityModule.Ins.setData(PASS, { ...data(), level: 12, isPurchase, targeted });
  ActivityModule.Ins.openViewByCode(PASS);
  await settled();
  const { ui: { list } } = UIMgr.Ins.getView("ActEntranceView")!.root!.getComponentInChildren(PassBoard)!;
  await until(() => list.getItemByIndex(first - 1) && !list.getItemByIndex(first - 2));
});

test("the list returns to the first due level when more become due, but not for progress on the way there", async () => {
  const { Ins } = ActivityModule;
  Ins.setData(PASS, { ...data(), level: 5 });
  Ins.openViewByCode(PASS);
  await settled();
  const { ui: { list } } = UIMgr.Ins.getView("ActEntranceView")!.root!.getComponentInChildren(PassBoard)!;
  list.scrollToIndex(20);
  Ins.setData(PASS, { ...data(), exp: 1 });
  await settled();
  expect(list.getItemByIndex(0)).toBeNull();
  Ins.setData(PASS, { ...data(), level: 6 });
  await until(() => list.getItemByIndex(0));
});

test("below a pass stands its next big level that isn't in view, or else the last one", async () => {
  ActivityModule.Ins.openViewByCode(PASS);
  await onScreen("ActEntranceView");
  await settled();
  const { ui: { list, big_reward } } = UIMgr.Ins.getView("ActEntranceView")!.root!.getComponentInChildren(PassBoard)!;
  const pinned: number[] = [];
  for (const first of [1, 2, 7, 29]) {
    list.scrollToIndex(first);
    await settled();
    pinned.push(big_reward.data.id);
  }
  expect(pinned).toEqual([5, 10, 15, 30]);
});

test("experience counts from the beginning of each run", async () => {
  await gain(130);
  game.server.world.skipTime(14 * 86400);
  await until(() => data().level === 0);
  await gain(70);
  expect([data().level, data().exp]).toEqual([1, 20]);
});

test("the canyon's pass follows the best stage, and closes once all of it has been taken", async () => {
  const CANYON = 426;
  const { demo, server: { world } } = game;
  const pass = (): PassData => ActivityModule.Ins.getData(CANYON);
  await until(() => pass()?.level === 5);
  deliver(world, createOrder(world, demo, pass().rechargeLevel));
  await until(() => pass().isPurchase);
  const claimAll = (): unknown => ActivityModule.Ins.getCommonReward({ code: CANYON, jsonArgs: '{"orderCode":1,"code":0}' });
  claimAll();
  await until(() => pass().targeted.length === 5);
  expect(ActivityModule.Ins.isOpen(CANYON)).toBe(true);
  Object.assign(demo.records.Canyon!, { stageId: 1, best: 20 });
  ActivityModule.Ins.openViewByCode(CANYON);
  await onScreen("ActView426");
  claimAll();
  await until(() => pass().targeted.length === 20 && !ActivityModule.Ins.isOpen(CANYON) && !UIMgr.Ins.isOpen("ActView426"));
});

test("the paid track is offered by itself, and the offer leads to the pass", async () => {
  const { Ins } = ActivityModule;
  // Tests hold offers back.
  delete (Ins["offers"] as Partial<Offers>).consider;
  Ins["considerOffer"](PASS);
  await answered();
  expect(UIMgr.Ins.isOpen("ActView123RewardView")).toBe(false);
  // It waits until the player has done something, and for his finger.
  tap(NOWHERE);
  UIMgr.Ins.dispatchEvent(UIEventType.Close, "");
  await onScreen("ActView123RewardView");
  await waitAndTap("前往");
  await until(() => Ins.isViewHasOpen(PASS));
  Ins["considerOffer"](PASS);
  expect(UIMgr.Ins.isOpen("ActView123RewardView")).toBe(false);
});

test("a pass with tasks rises by them alone; a round ends with its last one, and all that is due leaves them alone", async () => {
  const TASKS = 386;
  const { demo, server: { world } } = game;
  const pass = (): PassData & TaskData => ActivityModule.Ins.getData(TASKS) as PassData & TaskData;
  const shown = (): number[] =>
    ActivityModule.Ins.contextOf(TASKS, taskPass)!.rows.flatMap(({ kind, id, isHidden }) => (kind === "task" && !isHidden ? id : []));
  await until(() => pass()?.tasks.length);
  expect(shown()).toEqual([1, 2, 3, 4, 201, 202]);
  for (const task of activityData(taskPass, TASKS, demo, world)!.tasks) task.key = Math.max(task.key, 10);
  ActivityModule.Ins.askData();
  await until(() => pass().tasks.every(({ key }) => key));
  ActivityModule.Ins.openViewByCode(TASKS);
  await waitAndTap("赚经验");
  for (let taken = 0; taken < 6; taken++) {
    if (taken === 4) await waitAndTap("成就任务");
    await waitAndTap("领 取");
    await closeReward();
  }
  await until(() => pass().level === 6);
  expect(shown()).toEqual([5, 6, 7, 8, 203, 204]);
  const taken = (): number => pass().tasks.filter(({ targeted }) => targeted).length;
  await outcome(ActivityModule.Ins.getCommonReward({ code: TASKS, jsonArgs: '{"code":0}' }));
  await until(() => pass().targeted.length === 6);
  expect(taken()).toBe(6);
  // The paid track brings five levels, and opens the way to the top.
  deliver(world, createOrder(world, demo, pass().rechargeLevel));
  await until(() => pass().isPurchase && pass().level === 11);
  // Some servers tell of the paid track alone.
  ActivityModule.Ins.setData(TASKS, { ...pass(), targeted: [{ level: 1, isBuyTarget: false }] });
  const [first, second] = ActivityModule.Ins.contextOf(TASKS, taskPass)!.rows.filter(({ kind }) => kind === "free");
  expect([first!.status, second!.status]).toEqual([Status.RECEIVED, Status.AVAILABLE]);
  settle(demo, [], [[1, 1, 5000]]);
  for (const [num, end] of [[20, Outcome.Refused], [19, Outcome.Reply]] as const) {
    const jsonArgs = JSON.stringify({ id: 1, code: 10002, num });
    expect(await outcome(ActivityModule.Ins.doCommonOperation({ code: TASKS, jsonArgs }))).toBe(end);
  }
  await until(() => pass().level === 30);
});

test("passes of stages go by what their modes know, and by an order's place unless it has a code", () => {
  const { Ins } = ActivityModule;
  const paid = (): Status[] => Ins.contextOf(5, pass)!.rows.flatMap(({ kind, status }) => (kind === "paid" ? status : []));
  const reward = [[1, 1, 10]];
  const { record = 0 } = HangUpModule.Ins.challengeInfo!;
  Ins.updateInfo({ code: 5, endDt: 2 ** 31, config: JSON.stringify([[7, 0, 86400, 60], [8, 0, 86400, 90]]) });
  Ins.setData(5, { isPurchase: true, orderCode: 2, targeted: {}, rewardsConfs: [[record, reward, reward], [record + 1, reward, reward]] });
  expect(paid()).toEqual([Status.AVAILABLE, Status.UNAVAILABLE]);
  expect(Ins.getActivityEndDt(5)).toBe(2 ** 31);
  Ins.setData(5, { ...Ins.getData(5), isPurchase: false });
  expect(ActivityConfig.Ins.getConfig(5)!.offer!(Ins.contextOf(5)!)).toEqual({ once: "day" });

  CanyonModule.Ins.updateInfo({ stageInfo: { stageId: 13 } });
  Ins.updateInfo({ code: 426, config: JSON.stringify([[2], [1, 1042601, 0, 2, [5, 10, 15].map((stage) => [stage, reward])]]) });
  Ins.setData(426, { isPurchase: true, targeted: [{ code: 5, isFreeTarget: true, isBuyTarget: true }] });
  const { rows } = Ins.contextOf(426, pass)!;
  expect(trackOf(rows).goods).toBe(1042601);
  const paidStatuses = rows.filter(({ kind }) => kind === "paid").map(({ status }) => status);
  expect(paidStatuses).toEqual([Status.RECEIVED, Status.AVAILABLE, Status.UNAVAILABLE]);
  expect(Ins.isOpen(426)).toBe(true);
});

test("a server may leave out zeros, and has an empty record of who has no pass", () => {
  const { Ins } = ActivityModule;
  for (const exp of [10, 20]) Ins.setData(PASS, { ...data(), level: undefined, exp });
  expect(levelUpQueue.value).toEqual([]);
  Ins.setData(PASS, { ...data(), level: 1 });
  expect(levelUpQueue.value).toEqual([[1, 0, PASS]]);
  const isOpen = (): boolean[] => [PASS, 5, 426].map((code) => Ins.isOpen(code));
  expect(isOpen()).toEqual([true, true, true]);
  for (const code of [PASS, 5, 426]) Ins.setData(code, {});
  expect(isOpen()).toEqual([false, false, false]);
});

test("what has been reached but not claimed comes by letter as the pass ends, once, to whom it was open", async () => {
  const { demo, server: { world } } = game;
  await until(() => hasRedDot(5));
  world.accounts.demo!.isDeveloper = false;
  const newcomer = world.createPlayer(1);
  world.addAccount("newcomer", { password: "", players: { 1: newcomer }, recent: [1] });
  Object.assign(hangUp(newcomer), { sectionId: 10, record: 9 });
  for (const player of [demo, newcomer]) Object.assign(player, { createDt: world.now - 26 * DAY });
  expect(activityData(pass, 5, newcomer, world)).toMatchObject({ level: 9 });
  const letters = (player: Player): string[] =>
    mailbox(player).mails.flatMap(({ theme, attachs }) => (theme === "闯关战令" ? attachs : []));
  world.skipTime();
  expect(letters(demo)).toEqual([]);
  for (let day = 0; day < 3; day++) world.skipTime();
  expect(letters(demo).length).toBe(1);
  const things = (JSON.parse(letters(demo)[0]!) as Triple[]).map(([type, code]) => `${type},${code}`);
  expect(new Set(things).size).toBe(things.length);
  expect(letters(newcomer)).toEqual([]);
});
