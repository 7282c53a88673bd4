import { expect, test, vi } from "vitest";
import { ActivityTaskLO } from "@/config/activity";
import { ACTIVITY_ENTRANCE as Entrance } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import type { BaseView } from "@/core/view/BaseView";
import { Stage } from "@/engine/Stage";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { LogMgr } from "@/extension/log/LogMgr";
import { ActivityConfig } from "@/module/activity/ActivityConfig";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { barOf } from "@/module/activity/entranceBar";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { Row } from "@/rules/activity";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { runs } from "../../../data/activity/runs";
import { createOrder, deliver } from "../../../server/payment/orders";
import { until } from "../../support/client";
import { hasRedDot, settled, startGame } from "../../support/game";

const game = startGame("demo", () => runs.every(({ code }) => ActivityModule.Ins.getData(code)));

/** Opens all pages, one after the other; gives what went wrong, and which activities are closed. */
async function openEach(
  use: (view: BaseView) => void = () => {}, codes = runs.map(({ code }) => code),
): Promise<{ faults: string[]; closed: number[] }> {
  const faults: string[] = [];
  const closed: number[] = [];
  for (const code of codes) {
    LogMgr.sink = (level, values) => void (level === "error" && faults.push(`${code}: ${values.join(" ")}`));
    Stage.Ins.report = (error) => void faults.push(`${code}: ${String(error)}`);
    const entry = ActivityConfig.Ins.getConfig(code);
    // Another one's page shows those that only light its dot.
    if (!entry?.view) {
      if (!entry?.parentDots) faults.push(`${code}: no page`);
      continue;
    }
    if (!ActivityModule.Ins.isOpen(code)) {
      closed.push(code);
      continue;
    }
    ActivityModule.Ins.openViewByCode(code);
    const name = ActivityConfig.Ins.isPanel(code) ? entry.view : "ActEntranceView";
    const isShown = (): boolean => ActivityModule.Ins.isViewHasOpen(code) && UIMgr.Ins.isOpenAndShowed(name);
    await until(isShown).catch(() => faults.push(`${code}: never opens`));
    await settled();
    const view = UIMgr.Ins.getView(name)!;
    for (const { string } of view.root.getComponentsInChildren(GameLabel)) {
      if (/undefined|NaN/.test(string)) faults.push(`${code} says ${string}`);
    }
    use(view);
    UIMgr.Ins.close(name, true);
  }
  return { faults, closed };
}

test("every activity that runs has a page, which opens with its data", async () => {
  const { demo, server: { world } } = game;
  // What follows the first recharge.
  deliver(world, createOrder(world, demo, 1034501));
  await until(() => ActivityModule.Ins.isOpen(Act.CareerGift));
  // They need somewhere to follow the game, a store, and somebody who has paid nothing yet.
  expect(await openEach()).toEqual({ faults: [], closed: [Act.EnjoyPrivileges, Act.GameCommunityTask2, Act.NoRechargeGift] });
});

/** Data as servers send them that leave out what is 0 or empty. */
const spare = (all: unknown): unknown =>
  JSON.parse(JSON.stringify(all), (_key, one: unknown) => {
    if (!one || typeof one !== "object" || Array.isArray(one)) return one;
    return Object.fromEntries(Object.entries(one).filter(([, value]) => value && (typeof value !== "object" || Object.keys(value).length)));
  });

test("pages do without what is 0 or empty", async () => {
  const { Ins } = ActivityModule;
  const rows = () => Object.fromEntries(runs.map(({ code }) => [code, Ins.contextOf(code)?.rows as Row[]]));
  const before = rows();
  const setData = Ins.setData.bind(Ins);
  vi.spyOn(Ins, "setData").mockImplementation((code, data) => setData(code, spare(data)));
  for (const { code } of runs) Ins.setData(code, Ins.getData(code));
  expect(rows()).toEqual(before);
  expect((await openEach()).faults).toEqual([]);
});

/** As servers write them that have one sign for empty lists and records. */
const unlisted = (all: unknown): unknown =>
  JSON.parse(JSON.stringify(all), (_key, one: unknown) => (one === "[]" ? "{}" : Array.isArray(one) && !one.length ? {} : one));

test("pages take an empty object for an empty list, in settings as in data", async () => {
  const { Ins } = ActivityModule;
  for (const { code } of runs) {
    const info = Ins.getInfo(code)!;
    Ins.updateInfo({ ...info, config: JSON.stringify(unlisted(info.config)), content: "" });
    Ins.setData(code, unlisted(Ins.getData(code)));
  }
  expect((await openEach()).faults).toEqual([]);
});

test("a page that opens before its data have come waits for them, whatever is tapped", async () => {
  ActivityModule.Ins["datas"].clear();
  const { faults } = await openEach((view) => {
    for (const button of view.root.getComponentsInChildren(GameButton)) {
      if (button.enabledInHierarchy) button.dispatchEvent(BtnEventType.OnTouchTap);
    }
  });
  expect(faults).toEqual([]);
});

test("above a page stand diamonds and gold beside what pays there, unless that alone counts", () => {
  const names = (code: Act) =>
    barOf(code, Entrance.FIX).map(([type, one]) => EntityDataLoader.Ins.getDataLoaderByTypeCode(type, one)?.name);
  const bars = [Act.HeroLuckyTurntable, Act.HeroEncounter, Act.NewNormalDraw2].map(names);
  expect(bars).toEqual([["钻石", "金币", "庆典券"], ["钻石", "金币"], ["庆典券"]]);
});

test("pages do with what a server has to send: by names in place of lists, and without what only this one knows", async () => {
  const { Ins } = ActivityModule;
  const [{ t_gifts, ...special }, { t_gift_list }, [cells, once, , , , , board], recharge, dance] = [
    Act.DaySpecial, Act.NewGiftBuy, Act.Monopoly, Act.DailyRecharge, Act.Activity6017,
  ].map((code) => Ins.getInfo(code)!.config);
  const [, , , , , [[, goods, , rewards]]] = Ins.getInfo(Act.CommonTaskGift)!.config;
  const [, , ...cans] = Ins.getInfo(Act.NanGuaDeng)!.config;
  const records: Record<number, { config?: unknown; content?: object; data?: object }> = {
    [Act.CommonTaskGift]: {
      config: [0, 0, 0, 0, 0, [[1, goods, 7, rewards, 7, 7, null, 1005]]],
      data: { giftL: [{ code: 1, st: TimerManager.Ins.getServerTime(), dua: 600 }] },
    },
    [Act.DaySpecial]: { config: { ...special, t_gifts: { ...t_gifts } } },
    [Act.NewGiftBuy]: { config: { t_gift_list: { ...t_gift_list, 0: { ...t_gift_list[0], costs: {} } } } },
    [Act.ExchangeShop]: { config: [{}, { 1: [1, 1, 20] }].map((costs, i) => [i + 1, [[1, 1, 10]], costs, 1, "", {}]) },
    [Act.Monopoly]: { config: [cells, once, null, null, null, null, board] },
    [Act.DailyRecharge]: { config: [[1], [2]], content: recharge },
    [Act.Activity6017]: { config: [[]], content: dance },
    [Act.QqXyxRedPacket]: { config: null },
    [Act.NewNormalDraw2]: {},
    [Act.FlopGame]: {},
    [Act.MoneyBox]: { config: { t_moneybox: [{ level: 1, exp: 100, code: 1041501, rewards: [[1, 1, 300]] }] }, data: { index: 1 } },
    [Act.Elimination]: { config: [null, null, null, [10, [60, 10], ["点相连的同色方块"]]], data: { times: 3 } },
    [Act.ConsumerReward]: {},
    [Act.FootballQuiz]: { config: {} },
    [Act.NanGuaDeng]: { config: [null, null, ...cans], data: { poollayerK: 2, gameJarShow: [[7], [8]], zMap: [8] } },
    [Act.IWD_DogSendFlowers]: { config: [3, null, null, null, null, null, [[1, 1, 10]], [[1, 1, 90]]] },
    [Act.GroupBuying]: { config: [[1, [[1, 1, 100]], [[1, 1, 10]], 2, [[0, 10000]]], [[null, null, null, null, 50]]] },
    [Act.ResourceRanking]: { config: null },
    [Act.DailyCommonTask2]: { config: [1, [[1, [5], [[1, 1, 10]], 0, ""]], null, {}] },
    [Act.HonorOrderTask]: { config: null, data: { tasks: [{ code: 7, key: 5 }] } },
    [Act.SmallGift]: { data: { targeted: {} } },
    [Act.SevenDayPrivileges]: { data: { dailyGiftRecords: {} } },
  };
  vi.spyOn(ActivityTaskLO, "rows", "get").mockReturnValue([new ActivityTaskLO([7, 1, "5", "[[1,1,10]]", "woof"])]);
  const codes = Object.keys(records).map(Number);
  for (const code of codes) {
    const info = Ins.getInfo(code)!;
    const { config = info.config as unknown, content, data = {} } = records[code]!;
    Ins.updateInfo({ ...info, config: config ? JSON.stringify(config) : "", content: content ? JSON.stringify(content) : "" });
    Ins.setData(code, data);
  }
  expect(await openEach(undefined, codes)).toEqual({ faults: [], closed: [] });
  expect(Ins.contextOf(Act.DaySpecial)!.rows.length).toBe(t_gifts.length);
  expect(Ins.contextOf(Act.ExchangeShop)!.rows.map(({ status }) => status)).toEqual([Status.AVAILABLE, Status.CANBUY]);
  expect(Ins.contextOf(Act.ExchangeShop)!.rows[0]).toMatchObject({ shown: [[1, 1, 10]] });
  expect(Ins.contextOf(Act.HonorOrderTask)!.rows).toMatchObject([{ id: 7, title: "woof", status: Status.AVAILABLE }]);
  expect(Ins.contextOf(Act.NewGiftBuy)!.rows[0]).toMatchObject({ status: Status.AVAILABLE, costs: [] });
  expect(Ins.contextOf(Act.CommonTaskGift)!.rows[0]).toMatchObject({ worth: 5 });
  expect(Ins.contextOf(Act.NanGuaDeng)!.data).toMatchObject({ places: [2] });
});

test("an activity of which the server has noted nothing yet is a fresh one", () => {
  const faults: string[] = [];
  LogMgr.sink = (level, values) => void (level === "error" && faults.push(values.join(" ")));
  for (const { code } of runs) {
    ActivityModule.Ins.setData(code, {});
    expect(() => ActivityModule.Ins.contextOf(code)?.rows, String(code)).not.toThrow();
  }
  expect(faults).toEqual([]);
  const first = (code: number): Status => (ActivityModule.Ins.contextOf(code)!.rows as Row[])[0]!.status;
  expect([Act.TimeLimitGift, Act.SmallGift, Act.ProgressiveGift, Act.DailyRecharge].map(first)).toEqual([
    Status.AVAILABLE, Status.CANBUY, Status.CANBUY, Status.GO_RECHARGE,
  ]);
  expect(hasRedDot(Act.HundredDaysLogin)).toBe(false);
});
