import { expect, test, vi } from "vitest";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { HangUpModule, HangUpModuleEventType } from "@/module/hangup/HangUpModule";
import { ActEntranceView } from "@/module/activity/ActEntranceView";
import { ActivityConfig } from "@/module/activity/ActivityConfig";
import { groupOf } from "@/module/activity/ActivityEntranceTabBarConfig";
import { ActivityHead } from "@/module/activity/ActivityHead";
import { ActivityModule, ActivityModuleEventType as Event } from "@/module/activity/ActivityModule";
import { GameLabel } from "@/extension/game/GameLabel";
import { Outcome } from "@/extension/socket/SentRequest";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { DAY } from "@/rules/serverZone";
import { BONE_COIN } from "../../../data/activity/running/exchange";
import { settle } from "../../../server/settle";
import { onScreen, until } from "../../support/client";
import { hasRedDot, settled, startGame } from "../../support/game";
import { tryTap } from "../../support/walk";

const module = (): ActivityModule => ActivityModule.Ins;
const isListed = (): boolean => module().getActivityImgByEntrance(1).some(({ id }) => id === Act.DailySignIn);

const game = startGame("demo", () => ActivityModule.Ins.getData(Act.DailySignIn));

test("the last second of a run is still open; then its entry and its dot go by themselves", async () => {
  const clock = TimerManager.Ins;
  const endDt = clock.getServerTime() + 60;
  module().updateInfo({ ...module().getInfo(Act.DailySignIn)!, config: JSON.stringify(module().getInfo(Act.DailySignIn)!.config), endDt });
  clock.setServerTime(endDt, true);
  // No late answer turns it back.
  vi.spyOn(clock, "setServerTime").mockReturnValue();
  expect([module().isOpen(Act.DailySignIn), isListed(), hasRedDot(Act.DailySignIn)]).toEqual([true, true, true]);
  await until(() => !hasRedDot(Act.DailySignIn));
  expect([module().isOpen(Act.DailySignIn), isListed()]).toEqual([false, false]);
});

test("what only its lock closes is listed, without a dot", async () => {
  const { checkPass } = UnlockMgr.Ins;
  UnlockMgr.Ins.checkPass = (id, ...rest) => {
    const result = checkPass.call(UnlockMgr.Ins, id, ...rest);
    return id === 100000 + Act.DailySignIn ? { ...result, allow: false } : result;
  };
  HangUpModule.Ins.dispatchEvent(HangUpModuleEventType.ChallengeInfoUpdate);
  expect([module().isOpen(Act.DailySignIn), isListed(), hasRedDot(Act.DailySignIn)]).toEqual([false, true, false]);
});

test("first data are those of a login or a new day; a reconnect brings others", async () => {
  const befores: boolean[] = [];
  module().addListener(Event.DATA_UPDATE, (_event, [code, before]) => void (code === Act.DailySignIn && befores.push(!!before)));
  for (const session of game.server.sessions) session.close();
  await until(() => befores.length);
  expect(befores).toEqual([true]);
  game.server.world.skipTime();
  await until(() => befores.includes(false) && !module().onNewDayGettingData);
});

test("who looks at midnight at a page that begins anew stays on it", async () => {
  const PACKS = Act.NewGiftBuy;
  const { endDt } = module().getInfo(PACKS)!;
  module().openViewByCode(PACKS);
  await onScreen("ActEntranceView");
  const shown = new Set<number | undefined>();
  const look = (): void => void shown.add(UIMgr.Ins.getView(ActEntranceView)?.curActCode);
  for (const event of [Event.INFOS_UPDATE, Event.DATA_UPDATE] as const) module().addListener(event, look);
  game.server.world.skipTime();
  await until(() => module().getInfo(PACKS)!.endDt! > endDt! && !module().onNewDayGettingData);
  expect([...shown]).toEqual([PACKS]);
  const head = UIMgr.Ins.getView(ActEntranceView)!.root.getComponentInChildren(ActivityHead)!;
  expect(head.ui.lb_time.getComponent(GameLabel)!.string).toMatch(/23|24|1天/);
  // Who sees it end is told so.
  const say = vi.spyOn(PopMgr.Ins, "show");
  const infos = [...module().codes].filter((code) => code !== PACKS).map((code) => module().getInfo(code)!);
  module().setInfos(infos.map((info) => ({ ...info, config: JSON.stringify(info.config) })));
  expect([UIMgr.Ins.getView(ActEntranceView)!.curActCode === PACKS, say.mock.calls]).toEqual([false, [["活动已结束"]]]);
  UIMgr.Ins.close("ActEntranceView");
});

test("a panel goes with its activity; one that begins brings its data", async () => {
  const SHOP = Act.FestivalExchangeShop;
  const { config, ...info } = module().getInfo(SHOP)!;
  module().openViewByCode(SHOP);
  await onScreen("ActView28");
  module().setInfos([]);
  await until(() => !UIMgr.Ins.isOpen("ActView28"));
  module().updateInfo({ ...info, config: JSON.stringify(config) });
  await until(() => module().getData(SHOP));
});

test("an activity that begins again brings its new data, even before its announced end", async () => {
  const now = TimerManager.Ins.getServerTime();
  type Dates = [startDt: number, endDt: number];
  const hasNewData = async (...runs: Dates[]): Promise<boolean> => {
    const datas: unknown[] = [];
    for (const [startDt, endDt] of runs) {
      const { config, ...info } = module().getInfo(Act.DailySignIn)!;
      module().updateInfo({ ...info, config: JSON.stringify(config), startDt, endDt });
      await settled();
      datas.push(module().getData(Act.DailySignIn));
    }
    return datas[0] !== datas[1];
  };
  expect(await hasNewData([now - 9 * DAY, now - DAY], [now, now + DAY])).toBe(true);
  expect(await hasNewData([now - DAY, now + DAY], [now, now + DAY])).toBe(true);
  // One that ends early has no data to ask for.
  expect(await hasNewData([now - DAY, now + DAY], [now - DAY, now - 1])).toBe(false);
});

/** Opens an entrance's window on an activity that the tables put there, with those that share its place. */
async function openIn(entrance: number, activityCode: number): Promise<ActEntranceView> {
  const { getActivityImg } = ActivityConfig.Ins;
  const codes = groupOf(activityCode).map(({ code }) => code);
  vi.spyOn(ActivityConfig.Ins, "getActivityImg").mockImplementation((code) => {
    const look = getActivityImg.call(ActivityConfig.Ins, code);
    return codes.includes(code) ? Object.create(look!, { entrance: { value: entrance } }) : look;
  });
  UIMgr.Ins.open(ActEntranceView, UILayerType.View, { entrance: module().getActEntranceByCode(activityCode), activityCode });
  await onScreen(ActEntranceView);
  return UIMgr.Ins.getView(ActEntranceView)!;
}

test("an activity to which the tables give no entrance has a window of its own, with its tabs", async () => {
  const view = await openIn(0, Act.TimeLimitGift);
  await until(() => tryTap("周礼包"));
  module().dispatchEvent(Event.UPDATE_ENTR_VIEW);
  expect([view.curActCode, view.ui._list_topItems.dataProvider]).toMatchObject([8006, [{ id: Act.TimeLimitGift }]]);
});

test("a pop-up that the tables put into an entrance's window fills its page", async () => {
  const { ui: { _gp_content: { node } } } = await openIn(1, Act.SevenDayPrivileges);
  await until(() => node.children.length);
  await settled();
  expect(node.children[0]!.height).toBe(node.height);
});

test("the server hands over no more than there is, whatever it's asked", async () => {
  settle(game.demo, [], [[3, BONE_COIN, 100]]);
  const ask = async (jsonArgs: string): Promise<Outcome> =>
    new Promise((done) => void module().doCommonOperation({ code: Act.FestivalExchangeShop, jsonArgs }).whenEnded(done));
  await ask('{"code":0}');
  const owned = (): string => JSON.stringify([game.demo.holdings, game.demo.records]);
  const before = owned();
  const odd = ['{"id":2,"num":-1}', '{"id":2,"num":0.5}', '{"id":2,"num":"1"}', '{"id":2,"num":9}', '{"id":99}', "[]", "{", '{"code":0}'];
  for (const args of odd) expect([args, await ask(args), owned()]).toEqual([args, Outcome.Refused, before]);
});

test("settings of another shape, or with a typing error, don't keep other activities from the list", () => {
  const settings = [[Act.WhacMole, "7"], [Act.NewGiftBuy, "[[1]"], [Act.NanGuaDeng, ""], [Act.DailySignIn, "[]"]] as const;
  module().setInfos(settings.map(([code, config]) => ({ code, config })));
  expect([...module().codes]).toEqual([Act.WhacMole, Act.NanGuaDeng, Act.DailySignIn]);
});

test("data that can't be read change nothing", () => {
  const data = module().getData(Act.DailySignIn);
  module().readData(Act.DailySignIn, '{"day":');
  expect(module().getData(Act.DailySignIn)).toBe(data);
});
