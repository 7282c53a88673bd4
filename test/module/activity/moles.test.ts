import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { registerGame } from "@/core/view/running";
import type { Node } from "@/engine/Node";
import { Outcome } from "@/extension/socket/SentRequest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { NoticeImg } from "@/module/notice/NoticeImg";
import { DoCommonOperationR_Activity_S2C, EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { COLUMNS, HOLES, moles, type MolesData } from "@/rules/activity/moles";
import { DAY } from "@/rules/serverZone";
import { activityData } from "../../../server/activity/activities";
import { changeHoldings } from "../../../server/Player";
import { until } from "../../support/client";
import { closeReward, diamonds, expectSameHoldings, outcome, settled, startGame } from "../../support/game";
import { tap } from "../../support/scene";
import { tryTap } from "../../support/walk";

const [CODE, TICKET] = [Act.WhacMole, 50004001];
const game = startGame("demo", () => ActivityModule.Ins.getData(CODE));
const own = (): MolesData => activityData(moles, CODE, game.demo, game.server.world)!;
const data = (): MolesData => ActivityModule.Ins.getData(CODE);
const tickets = (): number => game.demo.holdings.items[TICKET] ?? 0;
const strike = (args: object): Promise<Outcome> =>
  outcome(ActivityModule.Ins.doCommonOperation({ code: CODE, jsonArgs: JSON.stringify(args) }));
const part = (name: string): Node => UIMgr.Ins.getView("ActEntranceView")!.getElm(name)!;

async function open(): Promise<void> {
  ActivityModule.Ins.openViewByCode(CODE);
  await until(() => part("holes")?.children.length === HOLES);
}

test("moles fall one after the other, without a wait; a run by itself fells the queen, and waits behind her gift", async () => {
  await open();
  const before = tickets();
  // No gift comes before the run.
  const chance = vi.spyOn(Math, "random").mockReturnValue(0.5);
  // Each is struck once the one before is answered.
  for (const place of [0, COLUMNS + 1, 2 * COLUMNS + 2]) tap(part("holes").children[place]!);
  await until(() => data().strikes === 3);
  chance.mockRestore();
  expect(before - tickets()).toBe(3);
  // With the automatic mode on, the screen never settles.
  await until(() => tryTap("一键探索"));
  await until(() => UIMgr.Ins.isOpenAndShowed("Act362GiftView"));
  const { strikes } = data();
  let steps = 0;
  await until(() => ++steps > 90);
  expect(data().strikes).toBe(strikes);
  UIMgr.Ins.close("Act362GiftView", true);
  await until(() => {
    if (part("node_black").active) tap(part("node_black"));
    return UIMgr.Ins.isOpenAndShowed("CommonRewardView");
  });
  await closeReward();
  expect(diamonds()).toBe(game.demo.holdings.money[1]);
});

test("a run ends with a strike whose answer is lost", async () => {
  await open();
  vi.spyOn(Math, "random").mockReturnValue(0.5);
  await until(() => tryTap("一键探索"));
  await until(() => part("node_black").active && data().strikes);
  game.server.world.faults.cut = { after: 0, times: 1, of: DoCommonOperationR_Activity_S2C };
  await until(() => !part("node_black").active);
  await closeReward();
  await expectSameHoldings(game.demo);
});

test("a day brings one gift, however often a player strikes, and shows it wherever that is by then, over no other game", async () => {
  vi.spyOn(Math, "random").mockReturnValue(0);
  const offers = async (): Promise<number> => {
    Object.assign(own(), { lastQueenNum: 0, map: 0, giftMap: [] });
    expect(await strike({ pos: 1 })).toBe(Outcome.Reply);
    return own().giftMap!.length;
  };
  expect([await offers(), await offers()]).toEqual([1, 0]);
  await game.passTime(DAY);
  const stop = registerGame();
  expect(await offers()).toBe(1);
  await closeReward();
  await settled();
  expect(UIMgr.Ins.isOpen("Act362GiftView")).toBe(false);
  stop();
  await until(() => UIMgr.Ins.isOpenAndShowed("Act362GiftView"));
});

test("the queen lets nobody else be hit; without tickets nothing is sent", async () => {
  Object.assign(own(), { lastQueenNum: 30, map: 2 ** 2 });
  expect(await strike({ pos: 1 })).toBe(Outcome.Refused);
  expect(await strike({ pos: 22 })).toBe(Outcome.Reply);
  await open();
  tap(part("holes").children[0]!);
  expect(game.notices.at(-1)).toEqual("鼠后在保护普通地鼠安危");
  Object.assign(own(), { lastQueenNum: 0 });
  for (const pos of [2, 0, 37, 1.5, "1", null]) expect([pos, await strike({ pos })]).toEqual([pos, Outcome.Refused]);
  changeHoldings(game.demo, { items: { ...game.demo.holdings.items, [TICKET]: 0 } });
  expect(await strike({ pos: 3 })).toBe(Outcome.Refused);
});

test("a queen who comes up between quick taps is named once", async () => {
  Object.assign(own(), { lastQueenNum: 29 });
  ActivityModule.Ins.setData(CODE, { ...own() });
  vi.spyOn(Math, "random").mockReturnValue(0.5);
  await open();
  for (const place of [0, COLUMNS + 1, HOLES - 1]) tap(part("holes").children[place]!);
  await until(() => data().lastQueenNum === 30);
  await settled();
  expect(game.notices).toEqual(["鼠后在保护普通地鼠安危"]);
});

test("a gift on offer is bought for what it costs, once; the one that came first shows first", async () => {
  own().giftMap = [101, 10101].map((gift) => [gift, game.server.world.now + 99]);
  const before = [tickets(), game.demo.holdings.money[1]!];
  expect(await strike({ gid: 10100 })).toBe(Outcome.Refused);
  await open();
  await until(() => part("btn_gift").find(NoticeImg.NodeName));
  await until(() => tryTap("限时礼包"));
  await until(() => tryTap("x45"));
  await until(() => tickets() === before[0]! + 12);
  expect(game.demo.holdings.money[1]).toBe(before[1]! - 45);
  expect(await strike({ gid: 101 })).toBe(Outcome.Refused);
});

test("a gift whose hour is over isn't on offer", async () => {
  changeHoldings(game.demo, { items: { ...game.demo.holdings.items, [TICKET]: 0 } });
  own().giftMap = [[101, game.server.world.now - 1]];
  await open();
  await until(() => data().giftMap?.length);
  expect(part("btn_gift").active).toBe(false);
});
