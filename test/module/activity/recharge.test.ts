import { expect, test, vi } from "vitest";
import { ON_SHOW_DATA_TYPE } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UIEventType } from "@/extension/view/ViewEnums";
import { ActivityModule } from "@/module/activity/ActivityModule";
import type { Offers } from "@/module/activity/Offers";
import { ActView2 } from "@/module/activity/recharge/ActView2";
import { BTN_ID, MainBtnConfig } from "@/module/main/MainBtnConfig";
import { RechargeModule } from "@/module/recharge/RechargeMoudle";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { Row } from "@/rules/activity";
import { careerGift } from "@/rules/activity/careerGift";
import type { FirstRechargeData } from "@/rules/activity/firstRecharge";
import { rechargeDays } from "@/rules/activity/rechargeDays";
import { rechargeLadder } from "@/rules/activity/rechargeLadder";
import { DAY } from "@/rules/serverZone";
import { activityData } from "../../../server/activity/activities";
import { runsFor } from "../../../server/activity/playerRuns";
import { FIRST_HEROES as FIRST_FRIENDS } from "../../../server/families/gashapon";
import { createOrder, deliver } from "../../../server/payment/orders";
import { onScreen, until } from "../../support/client";
import { answered, hasRedDot, logInAgain, startGame, waitAndTap } from "../../support/game";
import { NOWHERE, tap } from "../../support/scene";
import { skipDaysUntil } from "../../support/skipDays";

const { Newfirstrecharge: FIRST, DailyRecharge: DAILY, OpenServerRecharge: LADDER, RechargeTargetDay: DAYS } = Act;
const [FIRST_GOODS, CAREER_GOODS, TICKET] = [1034501, 1000201, 30000102];
const data = (): FirstRechargeData | undefined => ActivityModule.Ins.getData(FIRST);
const game = startGame("demo", data);
const tickets = (): number => game.demo.holdings.items[TICKET]!;
/** Today, in all, and on how many days. */
const spent = (): number[] => {
  const { Ins } = ActivityModule;
  return [RechargeModule.Ins.getRechargeInfo().dailyTotal, Ins.getData(LADDER).amount, Ins.getData(DAYS).day];
};
const isShown = (id: BTN_ID): boolean => MainBtnConfig.BTN_CONFIG[id]!.isOpenFunc();

async function claimed(isNoted: () => unknown): Promise<void> {
  await waitAndTap("领 取");
  await until(() => isNoted() && UIMgr.Ins.isOpenAndShowed("CommonRewardView"));
  UIMgr.Ins.close("CommonRewardView", true);
}

test("the first recharge brings a dog whom the first recruits don't", () => {
  const species = (code: number): number => Math.floor(code / 100);
  const [[, [[, friend]]]] = ActivityModule.Ins.getInfo(FIRST)!.config[1];
  expect(Object.values(FIRST_FRIENDS).map(species)).not.toContain(species(friend));
});

test("a gift that money has paid for meanwhile isn't to be paid for with gold, too", async () => {
  const { demo, server: { world } } = game;
  ActivityModule.Ins.openViewByCode(FIRST);
  await waitAndTap("6元");
  await onScreen("CommonTipsDialog");
  deliver(world, createOrder(world, demo, FIRST_GOODS));
  await until(() => !UIMgr.Ins.isOpen("CommonTipsDialog"));
});

test("the first recharge pays for three days, and opens the career gift; a second order brings all at once", async () => {
  const { demo, server: { world } } = game;
  expect(() => createOrder(world, demo, CAREER_GOODS)).toThrow("refused");
  expect(isShown(BTN_ID.Activity2)).toBe(false);
  const late = createOrder(world, demo, FIRST_GOODS);
  const before = tickets();
  ActivityModule.Ins.openViewByCode(FIRST);
  await waitAndTap("6元", "确 定");
  await until(() => data()!.lDt && isShown(BTN_ID.Activity2));
  expect(tickets()).toBe(before);
  await claimed(() => data()!.oneisget);
  expect(tickets()).toBe(before + 3);
  // What notes pay for counts as spent money.
  expect(spent()).toEqual([6, 6, 1]);

  world.skipTime(DAY);
  expect(hasRedDot(FIRST)).toBe(false);
  world.skipTime(60);
  await logInAgain(() => data()?.lDt);
  // Away, the team has won some as well.
  const back = tickets();
  ActivityModule.Ins.openViewByCode(FIRST);
  await claimed(() => data()!.twoisget);
  expect(tickets()).toBe(back + 5);
  deliver(world, late);
  expect(tickets()).toBe(back + 18);
  await until(() => spent()[2] === 2);
  expect(spent()).toEqual([6, 12, 2]);

  // One career gift, ordered as often as there are gifts, leaves the others on sale.
  const orders = ActivityModule.Ins.getInfo(Act.CareerGift)!.config!.map(() => createOrder(world, demo, CAREER_GOODS));
  for (const id of orders) deliver(world, id);
  expect(activityData(careerGift, Act.CareerGift, demo, world)!.targeted).toEqual([1]);
  // The page shows the dog that the next one brings.
  await until(() => ActivityModule.Ins.getData(Act.CareerGift).targeted.length);
  ActivityModule.Ins.openViewByCode(Act.CareerGift);
  await onScreen(ActView2);
  expect(UIMgr.Ins.getView(ActView2)!.ui.heroDynamicModel.code).toBe(ActivityModule.Ins.getInfo(Act.CareerGift)!.config![1][2][0][1]);
  // However much is bought on a day, that is one day.
  expect(activityData(rechargeDays, DAYS, demo, world)!.day).toBe(2);
});

test("the day's rewards lead to the recharge screen where no offer of the day runs", async () => {
  const { demo, server: { world } } = game;
  await logInAgain(() => ActivityModule.Ins.isOpen(DAILY), async () => {
    world.accounts.demo!.isDeveloper = false;
    delete demo.records.Activity;
    skipDaysUntil(world, () => runsFor(demo, world).some(({ code }) => code === DAILY));
  });
  ActivityModule.Ins.openViewByCode(DAILY);
  await waitAndTap("前往充值");
  await onScreen("RechargeView");
  expect(game.notices).toEqual([]);
});

test("what is paid for while the link is cut is there after the reconnect, once", async () => {
  const { demo, server: { world } } = game;
  const paid = createOrder(world, demo, FIRST_GOODS);
  SocketMgr.Ins.testClose();
  expect([deliver(world, paid), deliver(world, paid)]).toEqual([true, false]);
  await until(() => data()!.lDt);
  const before = tickets();
  ActivityModule.Ins.openViewByCode(FIRST);
  await claimed(() => data()!.oneisget);
  expect(tickets()).toBe(before + 3);
});

test("the ladder lists the first stage that isn't wholly taken, and the last tier with the one before", () => {
  const tiers = [1, 1, 2, 2, 3].map((stage, i) => ({ id: i + 1, amount: 10 * i, rewards: [], stage }));
  const listed = (...taken: number[]): number[] => {
    const given = { config: { cycles: [{ cycle: 1, tiers }] }, data: { amount: 20, targeted: JSON.stringify(taken), curCycle: 0 } };
    return rechargeLadder(given as never).flatMap(({ id, isHidden }: Row) => (isHidden ? [] : [id]));
  };
  expect([listed(), listed(1, 2), listed(1, 2, 3, 4)]).toEqual([[1, 2], [3, 4], [3, 4, 5]]);
});

test("the red packet opens also when the host tells of it while the game runs", async () => {
  const { Ins } = ActivityModule;
  // Tests hold offers back.
  delete (Ins["offers"] as Partial<Offers>).consider;
  for (const name of UIMgr.Ins.shownNames) if (name !== "HangUpView") UIMgr.Ins.close(name, true);
  await answered();
  tap(NOWHERE);
  vi.stubGlobal("onShowQuery", { [ON_SHOW_DATA_TYPE.QQGift]: true });
  Ins.setData(Act.QqXyxRedPacket, { ...Ins.getData(Act.QqXyxRedPacket) });
  UIMgr.Ins.dispatchEvent(UIEventType.Close, "");
  await onScreen("ActView36_1");
});
