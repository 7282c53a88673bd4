import { expect, onTestFinished, test, vi } from "vitest";
import type { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { FishHandbookLO, FishingBoxUpgradeLO, FishingExpLO, FishingGroundLO, FishLO, FishTypeLO } from "@/config/fishing";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import type { BasePanel } from "@/core/view/BasePanel";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { GrayEffect } from "@/extension/components/GrayEffect";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { Outcome, SentRequest } from "@/extension/socket/SentRequest";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { FishTankFishItem } from "@/module/fish_tank/components/FishTankFishItem";
import { FishTankUpInfoItem } from "@/module/fish_tank/components/FishTankUpInfoItem";
import { FishTankModule } from "@/module/fish_tank/FishTankModule";
import type { FishTankUpgradeResultView } from "@/module/fish_tank/FishTankUpgradeResultView";
import { FishingHostSwitchType as Choice } from "@/module/fishing/FishingEnum";
import { FishingModule } from "@/module/fishing/FishingModule";
import type { FishingBoxEntry } from "@/module/fishing/component/FishingBoxListItemComponent";
import { FishingGroundDataComponent } from "@/module/fishing/component/FishingGroundDataComponent";
import { FishBaitItemComponent } from "@/module/fishing/view/FishingBaitView";
import type { FishingBoxAttrView } from "@/module/fishing/view/FishingBoxAttrView";
import type { FishingHostView } from "@/module/fishing/view/FishingHostView";
import type { FishingMainView } from "@/module/fishing/view/FishingMainView";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { TaskModule, type TaskVO } from "@/module/task/TaskModule";
import { WalletModule } from "@/module/wallet/WalletModule";
import { EFishingResult_Fishing_Enum as Result, SellFishR_Fishing_S2C, UseBaitR_Fishing_S2C } from "@/proxy/proto/FishingProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { TaskSubType_Task_Enum as When, TaskType_Task_Enum as TaskType } from "@/proxy/proto/TaskProto";
import { FishingProxy } from "@/proxy/proxy/FishingProxy";
import { FishTankProxy } from "@/proxy/proxy/FishTankProxy";
import { TaskProxy } from "@/proxy/proxy/TaskProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { fitsOrder } from "@/rules/fishing";
import { uuidsIn } from "@/rules/fishTank";
import { startOfServerDay } from "@/rules/serverZone";
import { countDeed } from "../../server/deeds";
import { ErrorCode, refuse } from "../../server/errors";
import fishingFamily from "../../server/families/fishing";
import { fishingRecord } from "../../server/fishing/fisher";
import { type Fish, fishRecord, heldFish } from "../../server/holdings/fish";
import { changeHoldings } from "../../server/Player";
import { settle } from "../../server/settle";
import { onScreen, until } from "../support/client";
import { answered, isDotLit, logInAgain, outcome, reconnected, startGame, trigger, triggerOn, waitAndTap } from "../support/game";
import { at, step, tap } from "../support/scene";
import { openScreen } from "../support/screens";

const [PLAIN, LEGEND] = [101, 106];
const WHETSTONE = 37000011;
/** A bait that nobody holds. */
const UNHELD = 37000099;
const game = startGame("demo", () => {
  const isThere = FishingModule.Ins.fishingInfo && FishingModule.Ins.fishList.length && FishingModule.Ins.orders.length;
  return isThere && FishTankModule.Ins.getAllFishTankClientInfo().length;
}, ({ world }) => {
  // The first order is for the plain fish, of which the player has some.
  const orders = [{ code: 5000 + PLAIN }, { code: 5103 }, { code: 5701 }];
  world.demo.records.FishingOrders = { day: startOfServerDay(world.now), orders };
});

const fishing = () => FishingModule.Ins;
const caught = (code: number): number => fishing().fishList.getArray().filter((fish) => fish.code === code).length;

/** Casts for a fish of this kind, once the server allows another cast. */
async function cast(code = PLAIN): Promise<void> {
  game.server.world.skipTime(20);
  TestProxy.Ins.FishingDebugFishingRequest({ code });
  await until(() => fishingRecord(game.demo).next === code);
  fishing().startFishing();
  await until(() => fishing().fishingRes);
}

test("a caught fish shows once it is out of the water, and is there once though a list has brought it before", async () => {
  const before = caught(LEGEND);
  const { power, fishingInfo } = fishing();
  const { fishingExp: exp = 0 } = fishingInfo!;
  await cast(LEGEND);
  expect([fishing().power, caught(LEGEND), fishing().currentfish?.code]).toEqual([power - 1, before, undefined]);
  FishingProxy.Ins.GetFishListRequest();
  await until(() => caught(LEGEND) > before);
  const kept = vi.spyOn(FishingProxy.Ins, "PlaceFishRequest");
  await until(() => !fishing().waitingFishing);
  expect(kept).toHaveBeenCalledTimes(1);
  expect([caught(LEGEND), fishing().currentfish?.code]).toEqual([before + 1, LEGEND]);
  expect(fishing().fishingInfo!.fishingExp).toBeGreaterThan(exp);
});

test.each([
  ["体力不足", () => vi.spyOn(fishing(), "power", "get").mockReturnValue(0)],
  ["当前鱼饵不足", () => (fishing().bait = UNHELD)],
  ["鱼护已满，先卖掉一些鱼吧", () => vi.spyOn(fishing(), "boxSize", "get").mockReturnValue(0)],
])("without what a cast takes it isn't sent, and ends automatic fishing: %s", (notice, take) => {
  take();
  const told = vi.spyOn(PopMgr.Ins, "addMidMsg");
  const sent = vi.spyOn(FishingProxy.Ins, "FishingRequest");
  fishing().hostFishing = true;
  expect(told).toHaveBeenCalledWith(notice);
  expect([fishing().hostFishing, fishing().waitingFishing, sent.mock.calls.length]).toEqual([false, false, 0]);
});

test("who was refused a cast can cast again at once", async () => {
  game.server.world.skipTime(20);
  Object.assign(fishingRecord(game.demo), { power: 0, recoverDt: game.server.world.now });
  fishing().startFishing();
  expect(fishing().waitingFishing).toBe(true);
  const refused = vi.spyOn(fishing(), "updateFishingResult");
  await until(() => refused.mock.calls.length);
  expect([refused.mock.calls[0]![0].err, fishing().waitingFishing]).toEqual([expect.any(Number), false]);
});

/** The finer a fish, the longer its fight: this one's outlasts the way back into the game, also on a busy machine. */
const prolongFight = (code: number): unknown => vi.spyOn(FishLO.get(code)!, "color", "get").mockReturnValue(100);

/** Makes the next catch complete a breakthrough task, as if it were the only one of the fisher's level. */
function almostDone(): TaskVO {
  const tasks = [...TaskModule.Ins.taskAllInfo.getValue(TaskType.FisherBreakthrough)!.getValues()];
  const task = tasks.find((one) => one.config.subType === When.SucceedFish && !one.isDone)!;
  countDeed({ player: game.demo, world: game.server.world }, When.SucceedFish, task.target - task.key - 1);
  vi.spyOn(fishing(), "breakthroughTasks", "get").mockReturnValue([task.config.code]);
  return task;
}

test.each([
  ["while the player watches", () => {}],
  ["while the link is lost", async () => {
    for (const session of game.server.sessions) session.close();
    await until(() => !fishing().fishingRes);
    await reconnected();
    await answered();
  }],
])("what a catch has completed is told once the fish is out of the water: %s", async (_when, interrupt) => {
  await openScreen("FishingMainView", until);
  const { img_brocken: badge } = UIMgr.Ins.getView<FishingMainView>("FishingMainView")!.ui;
  const { config } = almostDone();
  const announce = vi.spyOn(TaskModule.Ins, "announce");
  const told = (): boolean => announce.mock.calls.some(([{ descStr }]) => descStr === config.desc);
  // A species that nobody has caught completes its page.
  const page = FishHandbookLO.rows.find((row) => row.fishCfg?.includes(LEGEND))!;
  const known = page.fishCfg!.filter((code) => code !== LEGEND).map((code) => ({ code, num: 1 }));
  vi.spyOn(fishing(), "fishHandBookMap", "get").mockReturnValue(Dictionary.of([[page.chapterId, [page]]]));
  fishing().fishingHistoryInfoMap.remove(LEGEND);
  fishing().updateFishingHistoryInfo(known);
  const dots = [NoticeType.FishingLevelUpgrade, NoticeType.FishingHandBookEntrance];
  const shown = (): boolean[] => [told(), badge.active, ...dots.map((key) => NoticeMgr.Ins.isNoticeShow(key))];
  step(0.1);
  prolongFight(LEGEND);
  await cast(LEGEND);
  await interrupt();
  await until(() => fishing().isTaskDone(config.code));
  step(0.5);
  expect([fishing().waitingFishing, ...shown()]).toEqual([true, false, false, false, false]);
  await until(() => shown().every(Boolean));
  expect(fishing().waitingFishing).toBe(false);
});

test("news that come before the answer to their cast wait for the fish, and for no later one", async () => {
  const { config, target } = almostDone();
  const announce = vi.spyOn(TaskModule.Ins, "announce");
  game.server.world.skipTime(20);
  fishing().startFishing();
  TaskModule.Ins.updateTasks(TaskType.FisherBreakthrough, [{ code: config.code, key: target, isDone: true }]);
  step(0.1);
  const hasDot = (): boolean => NoticeMgr.Ins.isNoticeShow(NoticeType.FishingLevelUpgrade);
  expect([announce.mock.calls.length, hasDot()]).toEqual([0, false]);
  await until(() => fishing().fishingRes);
  await until(() => !fishing().waitingFishing);
  game.server.world.skipTime(20);
  fishing().startFishing();
  await until(() => announce.mock.calls.length);
  expect(fishing().waitingFishing).toBe(true);
});

test("an order that a cast has completed is told at its end, even if the fish got away", async () => {
  const { updateFishingResult } = fishing();
  vi.spyOn(fishing(), "updateFishingResult").mockImplementation((reply) =>
    updateFishingResult.call(fishing(), Object.assign(reply, { result: Result.Escape })));
  const isReady = vi.spyOn(fishing(), "isReady").mockReturnValue(false);
  expect(isDotLit(NoticeType.FishingDailyTask)).toBe(false);
  await cast();
  isReady.mockReturnValue(true);
  expect(isDotLit(NoticeType.FishingDailyTask)).toBe(false);
  await until(() => !fishing().isResultHidden);
  step(0.3);
  expect(NoticeMgr.Ins.isNoticeShow(NoticeType.FishingDailyTask)).toBe(true);
});

test("a clock that is corrected during a cast doesn't give away its result", async () => {
  game.server.world.skipTime(20);
  fishing().startFishing();
  TimerManager.Ins.setServerTime(game.server.world.now + 60);
  await until(() => fishing().fishingRes);
  expect(fishing().isResultHidden).toBe(true);
  TimerManager.Ins.setServerTime(game.server.world.now);
  await until(() => !fishing().isResultHidden);
});

test("a fishing ground opens before the eyes of who reaches its level", async () => {
  const ground = FishingGroundLO.rows.find(({ unlockLevel }) => unlockLevel > fishing().fishingInfo!.fishingLevel!)!;
  await openScreen("FishingGroundView", until);
  const cards = UIMgr.Ins.getView("FishingGroundView")!.root.getComponentsInChildren(FishingGroundDataComponent);
  const { img_icon, img_lock } = cards.find(({ data }) => data === ground)!.ui;
  const isLocked = (): boolean[] => [img_lock.active, img_icon.getComponent(GrayEffect)!.enabled];
  expect(isLocked()).toEqual([true, true]);
  fishing().onLevelUp({ fishingLevel: ground.unlockLevel });
  expect(isLocked()).toEqual([false, false]);
});

test("a breakthrough during a cast outlasts its result", async () => {
  const { level } = FishingExpLO.rows.find(({ taskList }) => taskList?.length)!;
  Object.assign(fishingRecord(game.demo), { level, exp: 0, passed: [] });
  await cast();
  fishing().updateLevel({ fishingLevel: level, fishingExp: 0, fishingLevelUpRecord: List.of([level]) });
  await until(() => !fishing().waitingFishing);
  expect(fishing().breakthroughTasks).toEqual([]);
});

test.each([
  [undefined, { fishingExp: 5 }],
  // Servers leave out a zero.
  [1, {}],
])("a new level in a message of its own shows with the cast's result, which names level %s", async (oldLevel, exp) => {
  const { fishingLevel = 1, fishTimes = 0 } = fishing().fishingInfo!;
  await cast();
  Object.assign(fishing().fishingRes!.fishingInfo!, { fishingLevel: oldLevel, fishingExp: oldLevel && 90, fishTimes: undefined });
  fishing().onLevelUp({ fishingLevel: fishingLevel + 1, ...exp });
  expect(fishing().fishingInfo!.fishingLevel).toBe(fishingLevel);
  await until(() => !fishing().waitingFishing);
  expect(fishing().fishingInfo).toMatchObject({ fishingLevel: fishingLevel + 1, fishingExp: 0, ...exp, fishTimes: fishTimes + 1 });
});

test("an unanswered cast is sent again; a reset forgets it, and waits for the server's cast", async () => {
  await openScreen("FishingMainView", until);
  const sent = vi.spyOn(FishingProxy.Ins, "FishingRequest").mockImplementation(() => new SentRequest());
  fishing().startFishing();
  // Whoever waits casts nothing more.
  triggerOn("FishingMainView", "btn_fishing");
  expect(sent).toHaveBeenCalledTimes(1);
  await until(() => sent.mock.calls.length === 2);
  fishing().onUpdateData();
  expect(fishing().waitingFishing).toBe(false);
  // However long the answer takes.
  const clock = vi.spyOn(Date, "now").mockReturnValue(Date.now());
  fishingRecord(game.demo).castDt = game.server.world.now + 3;
  fishing().askData();
  await until(() => fishing().waitingFishing);
  expect(sent).toHaveBeenCalledTimes(2);
  // Automatic fishing goes on by itself then.
  fishing().hostFishing = true;
  expect(sent).toHaveBeenCalledTimes(2);
  clock.mockRestore();
  await until(() => sent.mock.calls.length === 3);
  expect(game.server.world.now).toBeGreaterThanOrEqual(fishingRecord(game.demo).castDt);
});

test("a link cut while the float bobs costs no fish, and casts nothing", async () => {
  const before = caught(PLAIN);
  prolongFight(PLAIN);
  await cast(PLAIN);
  const sent = vi.spyOn(FishingProxy.Ins, "FishingRequest");
  const kept = vi.spyOn(FishingProxy.Ins, "PlaceFishRequest");
  for (const session of game.server.sessions) session.close();
  await until(() => caught(PLAIN) > before && !UIMgr.Ins.isOpen("NetRecontentView"));
  expect(kept).not.toHaveBeenCalled();
  await until(() => !fishing().waitingFishing && kept.mock.calls.length);
  expect([caught(PLAIN), sent.mock.calls.length, kept.mock.calls.length]).toEqual([before + 1, 0, 1]);
});

/** The server's data name the last catch. If it `waits`, that's on the hook until it's asked to place it. If not, it refuses to. */
function nameCatch(waits: boolean): void {
  const { handlers } = fishingFamily;
  const original = { ...handlers };
  onTestFinished(() => void Object.assign(handlers, original));
  let hooked: Fish | undefined;
  handlers.Fishing = (message, session) => {
    const reply = original.Fishing!(message, session);
    const fish = [...heldFish(session.player)];
    hooked = fish.pop();
    if (waits) changeHoldings(session.player, { fish });
    return reply;
  };
  handlers.GetFishingSystemInfo = (message, session) => {
    const { fishingInfo } = original.GetFishingSystemInfo!(message, session) as { fishingInfo: object };
    return { fishingInfo: { ...fishingInfo, fish: hooked && fishRecord(hooked) } };
  };
  handlers.PlaceFish = (_message, { player }) => {
    if (!waits || !hooked) refuse(ErrorCode.Missing);
    changeHoldings(player, { fish: [...heldFish(player), hooked] });
    hooked = undefined;
  };
}

const reopen = (meanwhile?: () => Promise<void>): Promise<void> => logInAgain(() => fishing().fishingInfo, meanwhile);
const endCast = async (): Promise<void> => void game.server.world.skipTime(20);

test.each([
  ["the page is opened after its cast", true, () => reopen(endCast)],
  ["the page is opened during its cast", true, () => reopen().then(() => game.passTime(20))],
  ["the link is back after its cast", true, async () => {
    for (const session of game.server.sessions) session.close();
    await endCast();
    await reconnected();
  }],
  ["the server has placed it, and the page is opened after its cast", false, () => reopen(endCast)],
  ["the server has placed it, and the page is opened during its cast", false, () => reopen().then(() => game.passTime(20))],
])("a fish that was on the hook as the player left is in the box, once: %s", async (_when, waits, leave) => {
  nameCatch(waits);
  const before = caught(LEGEND);
  prolongFight(LEGEND);
  await cast(LEGEND);
  const placed = vi.spyOn(FishingProxy.prototype, "PlaceFishRequest");
  const failed = vi.spyOn(SocketMgr.prototype, "showError");
  await leave();
  await until(() => placed.mock.calls.length && caught(LEGEND) > before, 20);
  await answered();
  const held = heldFish(game.demo).filter(({ code }) => code === LEGEND).length;
  expect([caught(LEGEND), held, placed.mock.calls.length, failed.mock.calls]).toEqual([before + 1, before + 1, 1, []]);
});

test("who casts at once when the link is back loses no fish to the next one, and reads of no error", async () => {
  nameCatch(true);
  const held = (): number => heldFish(game.demo).length;
  const before = held();
  await cast(LEGEND);
  game.server.world.skipTime(20);
  fishingRecord(game.demo).next = PLAIN;
  const failed = vi.spyOn(SocketMgr.prototype, "showError");
  const { askData } = fishing();
  vi.spyOn(fishing(), "askData").mockImplementation(() => {
    askData.call(fishing());
    fishing().startFishing();
  });
  for (const session of game.server.sessions) session.close();
  await until(() => fishing().fishingRes?.fishingInfo?.fish?.code === PLAIN);
  await until(() => !fishing().waitingFishing);
  await answered();
  expect([held(), failed.mock.calls]).toEqual([before + 2, []]);
});

test("a result that comes early takes its bite along", async () => {
  await openScreen("FishingMainView", until);
  const { rod } = UIMgr.Ins.getView<FishingMainView>("FishingMainView")!.ui;
  await cast(PLAIN);
  const { times } = fishingRecord(game.demo);
  FishingProxy.Ins.FishingRequest();
  await until(() => !fishing().fishingRes);
  const played = new Set<string>();
  const end = TimeMgr.Ins.timestamp + 8;
  await until(() => played.add(rod.action) && TimeMgr.Ins.timestamp > end);
  expect([[...played], fishingRecord(game.demo).times]).toEqual([["shanggou1", "shanggou2"], times]);
});

test("the server sells no fish twice, none that lives with a hero, and takes no order, water or entry that isn't due", async () => {
  const { Ins: ask } = FishingProxy;
  // Neither money nor experience stands in the way of better gear and of the next level.
  settle(game.demo, [], [[1, Currency.EPropertyTypeFishGold, 99999]]);
  fishingRecord(game.demo).level = 10;
  const [inTank] = [...FishTankModule.Ins.getAllFishTankClientInfo().getValues()].flatMap(uuidsIn);
  const { uuid = "" } = fishing().boxFish[0]!;
  const [order] = fishing().orders;
  const wrong = fishing().boxFish.find(({ code }) => !fitsOrder(order!.config as never, FishLO.get(code!)!))!;
  const owned = (): string => JSON.stringify([game.demo.holdings, game.demo.records]);
  const before = owned();
  const asked = [
    ask.SellFishRequest({ uuid: inTank }), ask.SellFishRequest({ uuids: [uuid, "none"] }), ask.SellFishRequest({}),
    ask.FishingDailyTaskCommitRequest({ code: order!.config.code, uuid: wrong.uuid }), ask.FishingToGroundRequest({ sceneId: 4 }),
    ask.ActiveHandBookRequest({ code: 11 }), ask.ActiveHandBookRequest({ code: 12 }), ask.UpgradeFishingLevelRequest(),
    ask.UseBaitRequest({ code: 30000001 }), ask.FishingEquipSaveAttrRequest({ code: 3 }), ask.FishingEquipUpGradeRequest({ code: 3 }),
  ];
  expect(await Promise.all(asked.map(outcome))).toEqual(asked.map(() => Outcome.Refused));
  expect(owned()).toBe(before);
  // Unlike piece 3, the hook needs no task done first.
  const hook = fishingRecord(game.demo).gear[2]!;
  const { level } = hook;
  expect([await outcome(ask.FishingEquipUpGradeRequest({ code: 2 })), hook.level]).toEqual([Outcome.Reply, level + 1]);
  const twice = [ask.SellFishRequest({ uuids: [uuid, uuid] }), ask.SellFishRequest({ uuid })];
  expect(await Promise.all(twice.map(outcome))).toEqual([Outcome.Reply, Outcome.Refused]);
  await until(() => !fishing().getFish(uuid));
});

test("a tank has so many places, and who takes one sets free who had it", async () => {
  const heroUuid = game.demo.holdings.heroes.find(({ uuid }) => !FishTankModule.Ins.getFishByHeroUuid(uuid).length)!.uuid;
  const [first, second] = fishing().boxFish.filter(({ code }) => code === PLAIN).map(({ uuid }) => uuid!);
  const put = (uuid: string, pos: number) => outcome(FishTankProxy.Ins.PutInFishTankRequest({ heroUuid, uuid, pos }));
  expect([await put(first!, 1), await put(second!, 1), await put(first!, 5)]).toEqual([Outcome.Reply, Outcome.Reply, Outcome.Refused]);
  expect(FishTankModule.Ins.getFishByHeroUuid(heroUuid).map(({ uuid }) => uuid)).toEqual([second]);
});

test("a tank shows its fish also where a server lists them without their places", async () => {
  const heroUuid = game.demo.holdings.heroes[0]!.uuid;
  const fish = fishing().boxFish.filter(({ code }) => code === PLAIN).slice(0, 2);
  const group = { fishInfo: List.of(fish.map(({ uuid }) => ({ uuid }))) };
  FishTankModule.Ins.updateFishTankClientInfo({ heroUuid, level: 5, fishInfos: Dictionary.of([[FishLO.get(PLAIN)!.type, group]]) });
  UIMgr.Ins.open("FishTankMainView", UILayerType.View, { heroUuid });
  await waitAndTap(FishTypeLO.get(FishLO.get(PLAIN)!.type)!.name);
  const slots = () => UIMgr.Ins.getView("FishTankMainView")!.root.getComponentsInChildren(FishTankFishItem);
  await until(() => slots().filter(({ ui }) => ui.card.node.active).length === fish.length);
});

test("a grown tank tells what its next level has, and the last one that it is the last", async () => {
  const levels = FishingBoxUpgradeLO.rows.slice(-2);
  for (const { level, nextLevel } of levels) {
    UIMgr.Ins.open("FishTankUpgradeResultView", UILayerType.View, { level });
    await onScreen("FishTankUpgradeResultView");
    const { rows, fullLevel_img } = UIMgr.Ins.getView<FishTankUpgradeResultView>("FishTankUpgradeResultView")!.ui;
    const lines = rows.node.getComponentsInChildren(FishTankUpInfoItem);
    expect(lines.map(({ ui }) => ui.lb_2.string)).toEqual(expect.arrayContaining([`${level}级`, expect.stringMatching(/^全属性\+\d+%$/u)]));
    expect(lines.map(({ ui }) => !!ui.lb_3.string)).toEqual(lines.map(() => !!nextLevel));
    expect(fullLevel_img.active).toBe(!nextLevel);
    UIMgr.Ins.close("FishTankUpgradeResultView", true);
  }
});

test("another player's tank offers no place for a fish", async () => {
  UIMgr.Ins.open("FishTankMainView", UILayerType.View, { heroUuid: "", showFishInfos: { level: 1, fishInfo: new Dictionary() } });
  await onScreen("FishTankMainView");
  const slots = () => UIMgr.Ins.getView("FishTankMainView")!.root.getComponentsInChildren(FishTankFishItem);
  await until(() => slots().length);
  // Only locked ones say something.
  expect(slots().map(({ ui }) => !!ui.unlock_tip_lb.string)).toEqual(slots().map(({ ui }) => ui.lock_img.active));
});

test("automatic fishing sells what is plainer than the player wants, or of another kind", () => {
  const sold = vi.spyOn(FishingProxy.Ins, "SellFishRequest").mockReturnValue(undefined as never);
  const [carp, lobster, loach] = [102, 103, 104];
  const soldOf = (color: number, kind: number): unknown[] => {
    sold.mockClear();
    fishing().setHostFilter(Choice.Color, color);
    fishing().setHostFilter(Choice.Type, kind);
    for (const code of [carp, lobster, loach]) fishing()["sellUnwanted"]({ uuid: `${code}`, code });
    return sold.mock.calls.map(([fish]) => Number(fish!.uuid));
  };
  expect([soldOf(3, 0), soldOf(1, FishLO.get(loach)!.type)]).toEqual([[carp], [carp, lobster]]);
});

test("both filters of automatic fishing close an open list, and choose nothing", async () => {
  await openScreen("FishingHostView", until);
  const { ui } = UIMgr.Ins.getView<FishingHostView>("FishingHostView")!;
  const filters = (): number[] => [Choice.Color, Choice.Type].map((kind) => fishing().getHostFilter(kind));
  const chosen = filters();
  for (const closing of ["btn_rarity", "btn_type"]) {
    await waitAndTap("btn_rarity");
    expect(ui.node_list.active).toBe(true);
    await waitAndTap(closing);
    expect([ui.node_list.active, filters()]).toEqual([false, chosen]);
  }
  // So does a tap that misses the list, where it reaches beyond the dialog.
  await waitAndTap("btn_rarity");
  const { height } = ui.node_list.worldRect;
  await until(() => {
    tap(at(ui.node_list, 0, -height / 2 - 20));
    return !ui.node_list.active;
  });
  expect(UIMgr.Ins.isOpenAndShowed("FishingHostView")).toBe(true);
  // The close button closes all at once.
  await waitAndTap("btn_rarity");
  await waitAndTap("btn_close");
  await until(() => !UIMgr.Ins.isOpen("FishingHostView"));
});

test("the player and automatic fishing sell side by side, each only what the other has left", async () => {
  fishing().setHostFilter(Choice.Color, LEGEND);
  const sold = vi.spyOn(FishingProxy.Ins, "SellFishRequest");
  const catchOne = async (): Promise<string> => {
    await cast();
    const { uuid = "" } = fishing().fishingRes!.fishingInfo!.fish!;
    fishing().hostFishing = true;
    await until(() => fishing().getFish(uuid));
    return uuid;
  };
  const first = await catchOne();
  await openScreen("FishAllSellView", until);
  triggerOn("FishAllSellView", "btn_sell");
  await onScreen("CommonSellRewardView");
  await until(() => !fishing().getFish(first));
  fishing().hostFishing = false;
  await waitAndTap("确 认");
  await until(() => !fishing().boxFish.length);

  const second = await catchOne();
  expect(await outcome(FishingProxy.Ins.SellFishRequest({ uuid: second }))).toBe(Outcome.Reply);
  step(2);
  expect([sold.mock.calls.length, game.notices]).toEqual([3, []]);
});

test("on another device, waters in which the player has caught something are no news", () => {
  fishing().fishingInfo!.fishingLevel = 15;
  expect(fishing().grounds.filter((ground) => fishing().isNewGround(ground)).map(({ id }) => id)).toEqual([3, 4]);
});

test("a catch isn't offered for sale any more once it is sold, though the answer was lost", async () => {
  await openScreen("FishingMainView", until);
  await cast(LEGEND);
  await onScreen("FishDetailView");
  await waitAndTap("出 售");
  game.server.world.faults.cut = { after: 0, times: 1, of: SellFishR_Fishing_S2C };
  await waitAndTap("确 认");
  await until(() => !UIMgr.Ins.isOpen("FishDetailView"), 20);
});

test("the list marks the bait on the hook, though the answer to its choice was lost", async () => {
  await openScreen("FishingBaitView", until);
  const rows = UIMgr.Ins.getView("FishingBaitView")!.root.getComponentsInChildren(FishBaitItemComponent);
  game.server.world.faults.cut = { after: 0, times: 1, of: UseBaitR_Fishing_S2C };
  trigger(rows[1]!.ui.btn_use);
  await until(() => rows[1]!.ui.btn_use.string === "使用中", 20);
});

test("a fish is for sale again once the order that it fits has been met", async () => {
  const order = fishing().orders.find((one) => fishing().fishFor(one))!;
  const fish = fishing().fishFor(order)!;
  await openScreen("FishingBoxAttrView", until);
  const { list_type, btn_sell } = UIMgr.Ins.getView<FishingBoxAttrView>("FishingBoxAttrView")!.ui;
  UIMgr.Ins.getView<FishingBoxAttrView>("FishingBoxAttrView")!["choose"](
    list_type.dataProvider.findIndex((entry) => (entry as FishingBoxEntry).fish === fish),
  );
  expect(btn_sell.string).toBe("提交订单");
  TaskModule.Ins.updateTasks(TaskType.FishingDaily, fishing().orders.map(({ config: { code }, index }) => ({ code, index, isDone: true })));
  expect(btn_sell.string).toBe("出售");
});

test("orders are met once, replaced at a price, and new each day", async () => {
  const codes = () => fishing().orders.map(({ config }) => config.code);
  const first = codes();
  TaskProxy.Ins.ReplaceFishTaskRequest({ code: first[1]! });
  await until(() => codes()[1] !== first[1]);
  expect([codes()[0], codes()[2], codes().length]).toEqual([first[0], first[2], 3]);
  // Of several kinds that fit, the plainest fish goes.
  const small = { subType: When.FishingTypeOrder, map: FishLO.get(PLAIN)!.type, star: 1 };
  expect(fishing().fishFor({ config: small } as never)!.code).toBe(PLAIN);
  const order = fishing().orders.find((one) => fishing().fishFor(one))!;
  const fish = fishing().fishFor(order)!;
  const replace = () => outcome(TaskProxy.Ins.ReplaceFishTaskRequest({ code: order.config.code }));
  const hand = () => outcome(FishingProxy.Ins.FishingDailyTaskCommitRequest({ code: order.config.code, uuid: fish.uuid }));
  expect([await hand(), await hand(), await replace()]).toEqual([Outcome.Reply, Outcome.Refused, Outcome.Refused]);
  expect([fishing().getFish(fish.uuid!), fishing().orders.filter(({ isDone }) => isDone).length]).toEqual([undefined, 1]);
  TestProxy.Ins.MakeTestOperRequest({ cmd: "serverCrossDay" });
  await until(() => fishing().orders.every(({ isDone }) => !isDone));
  expect(codes().length).toBe(3);
});

test("the last of a day's tasks is done at the water, and pays once", async () => {
  const last = () => fishing().orders.at(-1)!;
  const claim = () => outcome(TaskProxy.Ins.GetTaskRewardRequest({ type: TaskType.FishingDaily, code: last().config.code }));
  const { subType, target } = last().config;
  expect([fishing().isReady(last()), await claim()]).toEqual([false, Outcome.Refused]);
  countDeed({ player: game.demo, world: game.server.world }, subType, Number(target));
  await until(() => fishing().isReady(last()));
  await waitAndTap(last().config.desc);
  await onScreen("FishingDailyTaskView");
  expect([await claim(), await claim(), last().isTarget]).toEqual([Outcome.Reply, Outcome.Refused, true]);
});

test("gear and tanks call for the player once there are shells for them, and no longer", async () => {
  const dots = () => [NoticeType.FishingHookTask, NoticeType.FishTankEntrance].map((key) => NoticeMgr.Ins.isNoticeShow(key));
  changeHoldings(game.demo, { fish: game.demo.holdings.fish!.filter(({ heroUuid }) => heroUuid) });
  FishingProxy.Ins.GetFishListRequest();
  for (const isRich of [false, true, false]) {
    WalletModule.Ins.setCurrency(Currency.EPropertyTypeFishGold, isRich ? 99999 : 0);
    await until(() => dots().every((on) => on === isRich));
  }
  // Where tanks are switched off there is none to look after.
  vi.spyOn(SDKMgr.Ins, "isModuleBlock").mockReturnValue(true);
  WalletModule.Ins.setCurrency(Currency.EPropertyTypeFishGold, 99999);
  await until(() => dots()[0]);
  expect(dots()).toEqual([true, false]);
});

test.each([["FishingEquipUpgradeView", "_btn_done"], ["FishTankMainView", "btn_upgrade"]])(
  "the price in %s warns only as long as the shells for it are missing",
  async (name, button) => {
    await openScreen(name, until);
    const { costNum, notEnoughColor } = UIMgr.Ins.getView<{ ui: Record<string, ColorCostBtnComponent> } & BasePanel>(name)!.ui[button]!;
    for (const held of [0, 99999]) {
      WalletModule.Ins.setCurrency(Currency.EPropertyTypeFishGold, held);
      await until(() => (costNum!.node.color === notEnoughColor) === !held);
    }
  },
);

test("new attributes wait to be saved; a refused roll leaves the button alive", async () => {
  await openScreen("FishingEquipUpgradeView", until);
  const equip = () => fishing().fishEquipInfoList.getArray()[0]!;
  const rolled = () => [...(equip().refreshAttr ?? [])].map(({ code }) => code);
  const [pending, now] = [rolled(), [...equip().currentAttr!]];
  // The attributes that aren't saved yet are orange ones, so the player is asked before they are replaced.
  await waitAndTap("洗 练", "取 消", "洗 练");
  vi.spyOn(EntityDataLoader.Ins, "checkEnough").mockReturnValue(true);
  changeHoldings(game.demo, { items: { ...game.demo.holdings.items, [WHETSTONE]: 0 } });
  await waitAndTap("确 定");
  expect(rolled()).toEqual(pending);
  changeHoldings(game.demo, { items: { ...game.demo.holdings.items, [WHETSTONE]: 8 } });
  await waitAndTap("洗 练", "确 定");
  await until(() => game.demo.holdings.items[WHETSTONE] === 7);
  expect([...equip().currentAttr!]).toEqual(now);
  const fresh = rolled();
  // One, and another for each three levels of the piece.
  expect(fresh).toHaveLength(2);
  await waitAndTap("保 存");
  await until(() => !rolled().length);
  expect([...equip().currentAttr!].map(({ code }) => code)).toEqual(fresh);
  // What is rolled for a piece that the server's list has left out shows, too.
  fishing().fishEquipInfoList.clear();
  await waitAndTap("洗 练");
  await until(() => fishing().fishEquipInfoList.length);
  expect(rolled()).toHaveLength(2);
});
