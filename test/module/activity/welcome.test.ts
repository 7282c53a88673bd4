import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { EditBox } from "@/engine/components/EditBox";
import { GameLabel } from "@/extension/game/GameLabel";
import { Outcome } from "@/extension/socket/SentRequest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { TaskModule } from "@/module/task/TaskModule";
import { page } from "@/platform/page";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import type { SentOf } from "@/rules/activity";
import { convene } from "@/rules/activity/convene";
import type { PassData } from "@/rules/activity/pass";
import { DAY } from "@/rules/serverZone";
import type { welcome, WelcomeData } from "@/rules/activity/welcome";
import { activityData } from "../../../server/activity/activities";
import { startReturn as welcomeBack } from "../../../server/activity/returns";
import { countDeed } from "../../../server/deeds";
import { addDemo } from "../../../server/demo";
import { mailbox } from "../../../server/mails";
import { createOrder, deliver } from "../../../server/payment/orders";
import type { Player } from "../../../server/Player";
import { settle } from "../../../server/settle";
import { until } from "../../support/client";
import { closeReward, diamonds, hasRedDot, logInAgain, outcome, startGame, waitAndTap } from "../../support/game";
import { openScreen } from "../../support/screens";
import { tryTap } from "../../support/walk";

const signIn = (): WelcomeData | undefined => ActivityModule.Ins.getData(Act.RegressionSignin);

const game = startGame("old", () => ActivityModule.Ins.getData(Act.GameCommunityTask), ({ world }) => {
  addDemo(world, "old", 99999);
  const account = world.accounts.old!;
  account.isDeveloper = false;
  delete account.players[1]!.records.Return;
});

test("who stays away for fourteen days is welcomed for a week, and again the next time", async () => {
  const { world } = game.server;
  const player = world.accounts.old!.players[1]!;
  const stayAway = (days: number): Promise<void> =>
    logInAgain(() => ActivityModule.Ins.getData(Act.GameCommunityTask), async () => {
      await until(() => !world.isOnline(player));
      world.skipTime(days * DAY);
    });
  await stayAway(13);
  expect(signIn()).toBeUndefined();
  await stayAway(14);
  const before = diamonds();
  await waitAndTap("回流");
  const timeLeft = (): string => UIMgr.Ins.getView("ActEntranceView")?.getElm("lb_time")?.getComponent(GameLabel)?.string ?? "";
  await until(() => /^6天\d\d:\d\d:\d\d$/.test(timeLeft()));
  await waitAndTap("签到");
  await closeReward();
  await until(() => signIn()!.targeted.length);
  // What 1260 yuan bring back, three tenths on the first day.
  expect([diamonds() - before, signIn()!.targeted, hasRedDot(Act.RegressionSignin)]).toEqual([567, [1], false]);
  world.skipTime();
  await until(() => hasRedDot(Act.RegressionSignin));
  world.skipTime(6 * DAY);
  await until(() => !UIMgr.Ins.isOpen("ActEntranceView"));
  await stayAway(14);
  expect(signIn()).toMatchObject({ count: 1, targeted: [] });
});

test("a notice tells of each day that can be signed, whatever codes a server gives them", async () => {
  const { world } = game.server;
  const { Ins } = ActivityModule;
  welcomeBack(world.accounts.old!.players[1]!, world.now, 0);
  Ins.askData();
  await until(signIn);
  const { config, ...info } = Ins.getInfo(Act.RegressionSignin)!;
  const [rounds, days, bands] = config as SentOf<typeof welcome>;
  const renamedDays = days.map(([code, ...rest]) => [42900 + code, ...rest]);
  Ins.updateInfo({ ...info, config: JSON.stringify([rounds, renamedDays, bands]) });
  const announce = vi.spyOn(TaskModule.prototype, "announce");
  Ins.setData(Act.RegressionSignin, { ...signIn(), count: 2 });
  expect(announce.mock.calls.map(([{ descStr }]) => descStr)).toEqual(["第2天"]);
  announce.mockRestore();
});

test("a returning player finishes a round, takes a gift each day and climbs the pass, whose levels are sold on its last day", async () => {
  const { world } = game.server;
  const player = world.accounts.old!.players[1]!;
  welcomeBack(player, world.now, 0);
  ActivityModule.Ins.askData();
  await until(() => ActivityModule.Ins.getData(Act.RegressionTask));
  const announce = vi.spyOn(TaskModule.prototype, "announce");
  const told = (): string[] => announce.mock.calls.flatMap(([{ titleStr, descStr }]) => (titleStr === "回归任务" ? descStr : []));
  for (const deed of [When.HangUpChallengeTimes, When.HeroUpGradeTimes, When.ReceiveHangUpRewardTimes]) {
    countDeed({ player, world }, deed, 5);
  }
  settle(player, [], [[2, Exp.EExpTypeExperienceWarOrder, 25]]);
  world.markChanged(player);
  await until(() => told().length);
  expect(told()).toEqual(["在冒险中获胜5次", "英雄升级5次", "领取挂机奖励2次"]);
  await waitAndTap("回流", "回归任务");
  for (let left = told().length; left; left--) {
    await waitAndTap("领 取");
    await closeReward();
  }
  await until(() => tryTap("英雄升级25次"));
  for (const page of ["回归礼包", "回归战令"]) {
    await waitAndTap(page, "领 取");
    await closeReward();
  }
  await until(() => !hasRedDot(Act.RegressionGift) && !hasRedDot(Act.RegressionWarOrder));
  world.skipTime();
  await until(() => hasRedDot(Act.RegressionGift));

  await waitAndTap("回归战令");
  const pass = (): PassData => ActivityModule.Ins.getData(Act.RegressionWarOrder);
  deliver(world, createOrder(world, player, pass().rechargeLevel));
  await until(() => pass().isPurchase);
  const buyLevel = (): Promise<Outcome> => outcome(ActivityModule.Ins.doCommonOperation({ code: 431, jsonArgs: '{"id":10002}' }));
  expect(await buyLevel()).toBe(Outcome.Refused);
  world.skipTime(5 * DAY);
  await waitAndTap("兑换等级");
  expect(await buyLevel()).toBe(Outcome.Reply);
});

test("a recall code can be copied, and pays its owner and each friend once", async () => {
  const { demo, notices, server: { world } } = game;
  const friend = world.accounts.old!.players[1]!;
  const codeOf = (player: Player): string => activityData(convene, Act.RegressionConvene, player, world)!.convene!;
  const theirs = codeOf(demo);
  const type = async (code: string): Promise<void> => {
    await openScreen("ActView14", until);
    UIMgr.Ins.getView("ActView14")!.root.getComponentInChildren(EditBox)!.string = code;
    const before = notices.length;
    await waitAndTap("btn_ope", "btn_confirm");
    await until(() => notices.length > before);
    UIMgr.Ins.close("ActView14", true);
  };
  const letters = (player: Player): number[] => mailbox(player).mails.map(({ key }) => key).filter((key) => key === 600 || key === 601);
  await type(theirs.replace("ZHM", "ZHM "));
  await type(theirs);
  await type("ZHM0000000");
  expect(notices).toEqual(["召回码兑换成功，前往邮箱领取奖励吧", "奖励已领取", "召回码不存在"]);
  expect([letters(demo), letters(friend)]).toEqual([[600], [601]]);

  welcomeBack(friend, world.now, 0);
  ActivityModule.Ins.askData();
  await until(signIn);
  let copied = "";
  page.use({ ...page.now, copy: (text) => !!(copied = text) });
  await waitAndTap("回流", "回归签到", "复制");
  expect([copied, notices.at(-1)]).toEqual([codeOf(friend), "复制成功"]);
  await type(copied);
  expect([notices.at(-1), letters(friend)]).toEqual(["不能兑换自己的召回码", [601]]);
});
