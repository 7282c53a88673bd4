import { expect, test, vi } from "vitest";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { HangUpLO } from "@/config/hangup";
import { HeroLO } from "@/config/hero";
import { SummonerEmojiLO } from "@/config/summoner";
import { ON_SHOW_DATA_TYPE } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { inRect } from "@/engine/geometry";
import { Stage } from "@/engine/Stage";
import { TouchDispatcher } from "@/engine/Touch";
import { Outcome } from "@/extension/socket/SentRequest";
import { UILayerType } from "@/extension/view/ViewEnums";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { BattleHUD } from "@/module/battle/component/BattleHUD";
import { BattleRewardAnimationWidget } from "@/module/battle/component/BattleRewardAnimationWidget";
import { BattleTorchModel } from "@/module/battle/component/BattleTorchModel";
import { EffectManager } from "@/module/battle/effect/EffectManager";
import { resumeGame } from "@/module/common/foreground";
import type { IEntityData } from "@/module/common/entites/BaseEntityDataLoader";
import { ModuleOpenView } from "@/module/common/ModuleOpenView";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import type { HangupBattleOfflineRewardView } from "@/module/hangup/offline/HangupBattleOfflineRewardView";
import { HangupBattleResultView } from "@/module/hangup/result/HangupBattleResultView";
import { HangupSectionPassView } from "@/module/hangup/result/HangupSectionPassView";
import { HangupTorchEmojiListView } from "@/module/hangup/torch/HangupTorchEmojiListView";
import type { HangupTorchItemData } from "@/module/hangup/torch/HangupTorchItem";
import { HangupTorchView } from "@/module/hangup/torch/HangupTorchView";
import { HeroDataLoader } from "@/module/hero/HeroEntity";
import { HeroModule } from "@/module/hero/HeroModule";
import { PlayerLevelUpPanel } from "@/module/player/PlayerLevelUpPanel";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { ChangeEmojiR_HangUpSystem_S2C } from "@/proxy/proto/HangUpSystemProto";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { enableDeveloperOrders } from "../../server/developerOrders";
import { shareLink } from "../../server/modes/hangUp";
import type { Player } from "../../server/Player";
import { onScreen, until } from "../support/client";
import { answered, outcome, startGame, trigger } from "../support/game";
import { tap } from "../support/scene";

const SKIN = 1105;
const game = startGame("demo", () => HangUpModule.Ins.hangupInfo);

type ViewClass<T> = { new (): T; demo?: unknown };
async function open<T>(cls: ViewClass<T>, data = cls.demo): Promise<T> {
  UIMgr.Ins.open(cls as never, UILayerType.View, data);
  await until(() => UIMgr.Ins.isOpenAndShowed(cls as never));
  return UIMgr.Ins.getView(cls as never) as T;
}
/** Runs the game for so many seconds at once. */
const pass = (seconds: number): void => {
  for (let i = 0; i < seconds * 10; i++) Stage.Ins.step(0.1);
};

test("a dish that is fed burns, and there is one less", async () => {
  const throwsAlone = (): boolean => HangUpModule.Ins["makeTorch"]().enable;
  expect(throwsAlone()).toBe(false);
  const { list, btn_use } = (await open(HangupTorchView))["dishes"].ui;
  const dish = (): HangupTorchItemData => list.dataProvider[0];
  const held = (): number => dish().info!.hasNum;
  const before = held();
  trigger(btn_use);
  await until(() => dish().isUsing);
  expect([held(), HangUpModule.Ins.torochEnableCode, throwsAlone()]).toEqual([before - 1, 1, true]);
});

test("every tap feeds a dish, also before the answer to the last one", async () => {
  const { list, btn_use } = (await open(HangupTorchView))["dishes"].ui;
  const held = (): number => (list.dataProvider[0] as HangupTorchItemData).info!.hasNum;
  const before = held();
  for (let taps = 0; taps < 3; taps++) tap(btn_use.node);
  await answered();
  expect(held()).toBe(before - 3);
});

test("a face is activated, worn, seen over the trainer and taken off; one that is locked does nothing", async () => {
  const panel = await open(HangupTorchView);
  panel.updateTab(1);
  const { food_pop_icon, btn } = panel.root.getComponentInChildren(BattleTorchModel)!;
  expect(btn!.enabled, "he is fed only in idle battles").toBe(false);
  const library = await open(HangupTorchEmojiListView);
  const { list, btnUse } = library.ui;
  const choose = (code: number): void => list.setSelect(code, true);
  const { hangupInfo } = HangUpModule.Ins;
  choose(9);
  trigger(btnUse);
  await until(() => HangUpModule.Ins.isEmojiActivated(9));
  trigger(btnUse);
  const effects = vi.spyOn(EffectManager.prototype, "add");
  await until(() => hangupInfo!.emoji === 9);
  expect(food_pop_icon!.source).toBe(ResPathUtils.getShuzhiPath(SummonerEmojiLO.get(9)!.icon));
  // The torch throws what it says.
  for (const name of ["torch", "hit_fire"]) await until(() => effects.mock.calls.some(([path]) => path.endsWith(`/${name}`)));
  choose(12);
  expect(btnUse.enabled).toBe(false);
  choose(0);
  trigger(btnUse);
  await until(() => !hangupInfo!.emoji);
  expect(btnUse.node.active).toBe(false);
});

test("a face whose answer was lost also shows behind the list that it was chosen from", async () => {
  const panel = await open(HangupTorchView);
  panel.updateTab(1);
  const { list, btnUse } = (await open(HangupTorchEmojiListView)).ui;
  const { lb_cur_name } = panel["emojis"].ui;
  const before = lb_cur_name.string;
  list.setSelect(1, true);
  game.server.world.faults.cut = { after: 0, times: 1, of: ChangeEmojiR_HangUpSystem_S2C };
  trigger(btnUse);
  await until(() => lb_cur_name.string !== before, 20);
});

test("away for 17 minutes, the team passes three stages, is paid for them once, and its report lists them", async () => {
  const { demo, server } = game;
  const state = Object.assign(demo.records.HangUpSystem!, { sectionId: 20, record: 19, round: 3, awayDt: 0 });
  const gold = demo.holdings.money[2]!;
  const { now } = server.world;
  demo.absences = [[now - 1000, now]];
  HangUpSystemProxy.Ins.DealOfflineHangUpRequest();
  HangUpSystemProxy.Ins.DealOfflineHangUpRequest();
  await onScreen("HangupBattleOfflineRewardView");
  expect(state).toMatchObject({ sectionId: 23, record: 22, round: 1 });
  const paid = [20, 21, 22].map((stage) => HangUpLO.get(stage)!.passRewards.triples[0]![2]);
  expect(demo.holdings.money[2]).toBe(paid.reduce((sum, num) => sum + num, gold));
  const label = (name: string): string => UIMgr.Ins.getView("HangupBattleOfflineRewardView")!.getElm(name)!.getComponent(GameLabel)!.string;
  expect(["lb_level1", "lb_level2"].map(label)).toEqual(["第20关", "第23关"]);
  // A tap hurries on to what it has brought.
  const report = UIMgr.Ins.getView<HangupBattleOfflineRewardView>("HangupBattleOfflineRewardView")!;
  const { gp_bottom, creepLayer, runner, hurry, ScrollView_reward } = report.ui;
  await until(() => creepLayer.children.length);
  expect(gp_bottom.node.active).toBe(false);
  tap(hurry);
  expect(gp_bottom.node.active).toBe(true);
  // The second tap of a double one isn't meant for a reward that flies by.
  tap(ScrollView_reward.content.node.children[0]!);
  expect(UIMgr.Ins.isOpen("ItemSimpleDetailView")).toBe(false);
  await until(() => !creepLayer.children.length && runner.action !== "gongji");
  expect(runner.action, "the run is over").toBe("shengli");
  // The next tap beside it closes it.
  await until(() => report.isClickMaskerToClose);
  tap({ x: 0, y: 600 });
  await until(() => !UIMgr.Ins.isOpen(report.name));
});

test("with the page in the background, the team passes stages, too; absences that are still to be told of share a report", async () => {
  const { demo, server } = game;
  const report = "HangupBattleOfflineRewardView";
  Object.assign(demo.records.HangUpSystem!, { sectionId: 20, record: 19, round: 3 });
  UIMgr.Ins.closeByLayerType(UILayerType.View);
  const replies = vi.spyOn(HangUpModule.Ins, "dealOfflineReward");
  const beAway = async (): Promise<void> => {
    const { length } = replies.mock.calls;
    // Nothing that is under way tells of the player later.
    await answered();
    server.world.skipTime(1000);
    resumeGame(1_000_000);
    await until(() => replies.mock.calls.length > length);
  };
  const told = async (): Promise<unknown[]> => {
    await onScreen(report);
    const { lb_level1, lb_level2, ScrollView_reward } = UIMgr.Ins.getView<HangupBattleOfflineRewardView>(report)!.ui;
    return [lb_level1.string, lb_level2.string, (ScrollView_reward.dataProvider[0] as IEntityData).num];
  };
  const gold = (...stages: number[]): number => stages.reduce((sum, stage) => sum + HangUpLO.get(stage)!.passRewards.triples[0]![2], 0);

  UIMgr.Ins.open("MailMainPanel", UILayerType.View);
  await onScreen("MailMainPanel");
  await beAway();
  await beAway();
  UIMgr.Ins.close("MailMainPanel", true);
  expect(await told()).toEqual(["第20关", "第26关", gold(20, 21, 22, 23, 24, 25)]);
  // The report of the next absence waits until this one is closed.
  await beAway();
  expect((await told())[1]).toBe("第26关");
  UIMgr.Ins.close(report, true);
  expect(await told()).toEqual(["第26关", "第29关", gold(26, 27, 28)]);
});

test("a boss waits behind the window of a new level, others don't, and comes once it closes or the player has long gone", async () => {
  const { Ins } = HangUpModule;
  const record = game.demo.records.HangUpSystem!;
  const come = async (sectionId: number): Promise<void> => {
    Object.assign(record, { sectionId, record: sectionId - 1, round: 1 });
    await outcome(HangUpSystemProxy.Ins.GetHangUpSystemInfoRequest());
    UIMgr.Ins.closeByLayerType(UILayerType.View);
    await open(PlayerLevelUpPanel);
    const { uuid } = Ins.battleData;
    TouchDispatcher.Ins.touchedAt = Date.now();
    Ins.reBattle();
    await until(() => ![uuid, ""].includes(Ins.battleData.uuid));
  };
  await come(21);
  expect(Ins.isBetweenFights).toBe(false);
  await come(20);
  expect(Ins.isBetweenFights).toBe(true);
  UIMgr.Ins.close("PlayerLevelUpPanel");
  await onScreen("BattleBossDescView");
  await come(20);
  expect(Ins.isBetweenFights).toBe(true);
  TouchDispatcher.Ins.touchedAt -= 61_000;
  await until(() => !Ins.isBetweenFights);
  expect(UIMgr.Ins.isOpen("PlayerLevelUpPanel")).toBe(true);
});

test("the stage's result counts 2, 1, 0 and goes; a passed chapter leads on once, though not out of a game that was left", async () => {
  vi.useFakeTimers({ toFake: ["performance"] });
  const shown: string[] = [];
  const result = await open(HangupBattleResultView);
  while (UIMgr.Ins.isOpen(HangupBattleResultView)) {
    const text = result.ui.lb_cd.string;
    if (shown.at(-1) !== text) shown.push(text);
    vi.advanceTimersByTime(100);
    pass(0.1);
  }
  vi.useRealTimers();
  expect(shown).toEqual(["2秒后自动关闭", "1秒后自动关闭", "0秒后自动关闭"]);

  const cb = vi.fn();
  (await open(HangupSectionPassView, { sectionID: 10, cb })).close();
  pass(12);
  expect(cb).toHaveBeenCalledTimes(1);
  const [hero] = HeroModule.Ins.getOnPosHerosInfo();
  Object.assign(hero!, { dermaCode: SKIN, fightCap: 1e9 });
  const passed = await open(HangupSectionPassView, { sectionID: 10, cb });
  expect(passed.root.getComponentsInChildren(HeroDynamicModel).map(({ model }) => model)).toContain(HeroDataLoader.of(hero!).model);
  HangUpModule.Ins.challengeInfo = undefined;
  UIMgr.Ins.close(HangupSectionPassView, true);
  expect(cb).toHaveBeenCalledTimes(1);
});

test("whoever looks into a reward of the result holds up no battle: it goes meanwhile", async () => {
  await open(HangupBattleResultView);
  UIMgr.Ins.open("CommonRulerHelperView", UILayerType.View);
  await onScreen("CommonRulerHelperView");
  pass(4);
  expect([HangupBattleResultView, "CommonRulerHelperView"].map((name) => UIMgr.Ins.isOpen(name))).toEqual([false, true]);
  UIMgr.Ins.close("CommonRulerHelperView");
});

test("a chapter's picture waits until the boss's rewards have been seen", async () => {
  const result = await open(HangupBattleResultView);
  UIMgr.Ins.open(HangupSectionPassView, UILayerType.View, HangupSectionPassView.demo);
  pass(1);
  expect(UIMgr.Ins.isOpenAndShowed(HangupSectionPassView)).toBe(false);
  result.close();
  await onScreen(HangupSectionPassView);
});

test("a chapter's picture waits until the player has read which features have opened", async () => {
  const news = await open(ModuleOpenView);
  const winner = HeroModule.Ins.getOnPosHerosInfo().at(-1)!;
  vi.spyOn(HangUpModule.Ins as unknown as { team: unknown }, "team", "get").mockReturnValue([winner]);
  HangUpModule.Ins["showPassedChapter"](10);
  pass(1);
  expect(UIMgr.Ins.isOpen(HangupSectionPassView)).toBe(false);
  news.close();
  await onScreen(HangupSectionPassView);
  // It shows those who have fought.
  const dogs = UIMgr.Ins.getView(HangupSectionPassView)!.root.getComponentsInChildren(HeroDynamicModel);
  expect(dogs.flatMap(({ model }) => model || [])).toEqual([HeroDataLoader.of(winner).model]);
});

test("friends open the link that a player has shared: each helps once, and no more than there are places", async () => {
  const { demo, server: { world } } = game;
  const helpers = (): number[] => [...(HangUpModule.Ins.hangupInfo?.hangUpInviteList ?? [])].map(({ playerId = 0 }) => playerId);
  shareLink(demo, world);
  const limit = HangUpModule.Ins.hangupInfo!.hangUpLimit!;
  for (let i = 1; i <= 6; i++) {
    world.skipTime(20);
    await until(() => helpers().length === Math.min(i, 4));
  }
  expect(new Set(helpers()).size).toBe(4);
  expect(HangUpModule.Ins.hangupInfo!.hangUpLimit).toBe(limit + 4 * 1800);
  expect(await outcome(HangUpSystemProxy.Ins.ClickWeChatHangUpLinkRequest({ playerId: demo.playerId }))).toBe(Outcome.Reply);
  expect(helpers()).toHaveLength(4);
});

test("a friend's link helps him once a day, and who opens it again is told that it was enough", async () => {
  const { demo, notices, server: { world } } = game;
  const [friend] = world.players.filter((player) => player !== demo) as [Player];
  const openLink = (): void => void vi.stubGlobal("onShowQuery", { [ON_SHOW_DATA_TYPE.HangUpBind]: { friendId: friend.playerId } });
  openLink();
  await until(() => (friend.records.HangUpSystem as { friends: number[] } | undefined)?.friends.includes(demo.playerId));
  openLink();
  await until(() => String(notices.at(-1)).includes("已经帮过"));
});

test("a battle that the server has forgotten is followed by the next one at once", async () => {
  const { battleData } = HangUpModule.Ins;
  await until(() => battleData.uuid);
  const { uuid } = battleData;
  enableDeveloperOrders(game.server);
  expect(await outcome(TestProxy.Ins.HangUpSkipLayerRequest({ section: 46 }))).toBe(Outcome.Reply);
  const wait = vi.spyOn(HangUpModule.Ins, "doBattleTimeout");
  HangUpModule.Ins.openResultView(uuid);
  await until(() => battleData.uuid);
  expect(battleData.uuid).not.toBe(uuid);
  expect(wait).not.toHaveBeenCalled();
});

test("a fallen boss's crystal flies to the bag's button", async () => {
  const find = () => UIMgr.Ins.getView("HangUpView")!.root.getComponentInChildren(BattleRewardAnimationWidget);
  await until(find);
  const rewards = find()!;
  rewards.playCrystal({ x: 150, y: 0 }, HeroLO.rows.find(({ avatarCode }) => avatarCode === 2201)!.code);
  const [crystal] = rewards["crystals"];
  const bag = UIMgr.Ins.getView("MainView")!.getElm("bag")!;
  await until(() => inRect(crystal!.toWorld(), bag.worldRect));
  await until(() => !rewards["crystals"].size);
});

test("a festival lies behind the idle battles, until it's over", async () => {
  const ground = (): string | undefined =>
    UIMgr.Ins.getView("HangUpView")!.root.getComponentInChildren(BattleHUD)?.battle_bg?.getComponent(GameSprite)?.source;
  await until(() => ground() === "shuzhi/background/full_moon");
  const { isOpen } = ActivityModule.prototype;
  vi.spyOn(ActivityModule.prototype, "isOpen").mockImplementation(function (this: ActivityModule, code) {
    return code !== Act.DailyLogin && isOpen.call(this, code);
  });
  await until(() => ground()?.startsWith("shuzhi/background/chapter_"));
});
