import { expect, test, vi } from "vitest";
import { PlayerLevelUpgradeLO } from "@/config/player";
import { ModuleOpenLO, UnlockLO } from "@/config/system";
import { UIMgr } from "@/core/manager/UIMgr";
import { Stage } from "@/engine/Stage";
import { UILayerType } from "@/extension/view/ViewEnums";
import { CommonModule } from "@/module/common/CommonModule";
import { CommonRewardView } from "@/module/common/CommonRewardView";
import type { ModuleOpenView } from "@/module/common/ModuleOpenView";
import { CommonEffectUtils } from "@/module/common/effects/CommonEffectUtils";
import { isHomeBusy, openAtHome, secondsToCalm } from "@/module/common/homecoming";
import { RewardList } from "@/module/common/entites/RewardList";
import { GuildModule } from "@/module/guild/GuildModule";
import { HangupBattleOfflineRewardView } from "@/module/hangup/offline/HangupBattleOfflineRewardView";
import type { PlayerLevelUpPanel } from "@/module/player/PlayerLevelUpPanel";
import { PlayerModule } from "@/module/player/PlayerModule";
import { PlayerModuleEventType } from "@/module/player/PlayerModuleEventType";
import { files } from "@/platform/files";
import { UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { onScreen, until } from "../support/client";
import { expectSameHoldings, startGame, waitAndTap } from "../support/game";
import { at, drag, step, tap } from "../support/scene";
import { openScreen } from "../support/screens";

/** Each tenth level opens a window, others have a banner. */
const game = startGame("demo", undefined, ({ world: { demo } }) => Object.assign(demo.holdings, { level: 48 }));

test("new levels are celebrated once the player has seen what brought them, and their reward counts once", async () => {
  const { level } = PlayerModule.Ins.playerInfo!;
  for (const step of [0, 1, 2]) TestProxy.Ins.addExpRequest({ code: 1, num: PlayerLevelUpgradeLO.get(level! + step)!.exp });
  await onScreen("CommonRewardView");
  await until(() => PlayerModule.Ins["levelUp"]?.level === level! + 3);
  expect([PlayerModule.Ins.playerInfo!.level, UIMgr.Ins.isOpen("PlayerLevelUpPanel")]).toEqual([level, false]);
  UIMgr.Ins.close("CommonRewardView", true);
  await onScreen("PlayerLevelUpPanel");
  const { lb_oldLevel, lb_newLevel, gp_rewards } = UIMgr.Ins.getView<PlayerLevelUpPanel>("PlayerLevelUpPanel")!.ui;
  expect([lb_oldLevel.string, lb_newLevel.string]).toEqual([String(level), String(level! + 3)]);
  expect(gp_rewards.dataProvider).toMatchObject([{ num: 15 }]);
  await expectSameHoldings(game.demo);
});

test("a level that no reward pop-up has brought is celebrated at once, the next one together with it until both were seen", async () => {
  const { playerInfo } = PlayerModule.Ins;
  const level = (playerInfo!.level = 50);
  const feature = UnlockLO.rows.at(-1)!;
  Object.defineProperties(feature, { lockType: { value: UnlockType.Level }, condition: { value: [level] } });
  const rise = (): void => {
    PlayerModule.Ins.dispatchEvent(PlayerModuleEventType.LevelUpRewardPush, { level: playerInfo!.level, clientReward: {} });
  };
  rise();
  await onScreen("PlayerLevelUpPanel");
  playerInfo!.level = level + 1;
  rise();
  const { lb_oldLevel, lb_newLevel, lb_unlock } = UIMgr.Ins.getView<PlayerLevelUpPanel>("PlayerLevelUpPanel")!.ui;
  expect([lb_oldLevel.string, lb_newLevel.string]).toEqual([String(level - 1), String(level + 1)]);
  expect(lb_unlock.string).toBe(`${feature.name} 达到${level}级解锁`);
});

test("between the tens a new level is a banner, which takes no tap", async () => {
  PlayerModule.Ins.dispatchEvent(PlayerModuleEventType.LevelUpRewardPush, { level: PlayerModule.Ins.playerInfo!.level, clientReward: {} });
  await onScreen("CommonEffectView");
  expect(UIMgr.Ins.isOpen("PlayerLevelUpPanel")).toBe(false);
});

test("over a page that the player uses any new level is a banner", async () => {
  const playerInfo = Object.assign(PlayerModule.Ins.playerInfo!, { level: 50 });
  await openScreen("MailMainPanel", until);
  PlayerModule.Ins.dispatchEvent(PlayerModuleEventType.LevelUpRewardPush, { level: playerInfo.level, clientReward: {} });
  await onScreen("CommonEffectView");
  expect(UIMgr.Ins.isOpen("PlayerLevelUpPanel")).toBe(false);
  await waitAndTap("btn_close");
  await until(() => !UIMgr.Ins.isOpen("MailMainPanel"));
});

test("new features and the banner of a new level don't come over each other", async () => {
  const [row] = ModuleOpenLO.rows.filter(({ flyView }) => flyView === "HangUpView");
  CommonEffectUtils.playLevelUpEffect({ level: 3, rewards: new RewardList() });
  CommonModule.Ins["openings"]["knownIds"]!.delete(row!.id);
  CommonModule.Ins.switchMainState(CommonModule.Ins.state, true);
  expect([UIMgr.Ins.isOpen("ModuleOpenView"), CommonModule.Ins.isAnnouncing]).toEqual([false, true]);
  await onScreen("ModuleOpenView");
  expect([UIMgr.Ins.isOpen("CommonEffectView"), CommonModule.Ins.isAnnouncing]).toEqual([false, false]);
  // Nor does the banner come over them.
  CommonEffectUtils.playLevelUpEffect({ level: 3, rewards: new RewardList() });
  expect(UIMgr.Ins.isOpen("CommonEffectView")).toBe(false);
  UIMgr.Ins.close("ModuleOpenView");
  await onScreen("CommonEffectView");
});

test("features that open while others are announced come after them, and don't wipe them away", async () => {
  const [one, other] = ModuleOpenLO.rows.filter(({ flyView }) => flyView === "HangUpView");
  const opens = ({ id }: ModuleOpenLO): void => {
    CommonModule.Ins["openings"]["knownIds"]!.delete(id);
    CommonModule.Ins.switchMainState(CommonModule.Ins.state, true);
  };
  const told = (): unknown => UIMgr.Ins.getView<ModuleOpenView>("ModuleOpenView")!.ui.list.dataProvider;
  opens(one!);
  await onScreen("ModuleOpenView");
  opens(other!);
  expect(told()).toEqual([one]);
  UIMgr.Ins.close("ModuleOpenView", true);
  await onScreen("ModuleOpenView");
  expect(told()).toEqual([other]);
});

test("what the player has found before it could be announced isn't news any more", async () => {
  const { rows } = ModuleOpenLO;
  const [tasks, trainer, bowl] = ["任务", "训练师", "挂机宝箱"].map((name) => rows.find((row) => row.name === name)!);
  for (const { id } of [tasks!, trainer!, bowl!]) CommonModule.Ins["openings"]["knownIds"]!.delete(id);
  for (const screen of ["TaskView", "HeroMainView"]) {
    await openScreen(screen, until);
    UIMgr.Ins.close(screen, true);
  }
  await onScreen("ModuleOpenView");
  expect(UIMgr.Ins.getView<ModuleOpenView>("ModuleOpenView")!.ui.list.dataProvider).toEqual([bowl]);
});

test("only a guild that has risen opens something new, not the one that the player comes back to", () => {
  const [row] = ModuleOpenLO.rows.filter(({ flyView }) => flyView === "HangUpView");
  CommonModule.Ins["openings"]["knownIds"]!.delete(row!.id);
  Object.defineProperty(UnlockLO.get(row!.moduleId)!, "lockType", { value: UnlockType.GuildLevel });
  Object.defineProperty(UnlockLO.get(row!.moduleId)!, "condition", { value: [3] });
  const opened = (guildLevel: number): number => {
    GuildModule.Ins.guildUpdate({ playerGuild: { guildId: 1 }, playerGuildDetail: { guild: { level: guildLevel } } });
    return CommonModule.Ins.getNextModuleIds("HangUpView").length;
  };
  GuildModule.Ins.clearGuildCache();
  expect([opened(2), opened(3)]).toEqual([0, 1]);
  GuildModule.Ins.clearGuildCache();
  expect(opened(3)).toBe(0);
});

test("who scrolls through what has opened doesn't close it, and a tap does", async () => {
  UIMgr.Ins.open("ModuleOpenView", UILayerType.View, { viewName: "HangUpView", rows: ModuleOpenLO.rows.slice(0, 4) });
  await onScreen("ModuleOpenView");
  const { list } = UIMgr.Ins.getView<ModuleOpenView>("ModuleOpenView")!.ui;
  const isOpen = [drag, tap].map((act) => {
    step(1);
    act(at(list.node), -300, 0);
    step(0.5);
    return UIMgr.Ins.isOpen("ModuleOpenView");
  });
  expect(isOpen).toEqual([true, false]);
});

test("no banner flies over a reward, nor over one that is still on its way", async () => {
  UIMgr.Ins.open("CommonRewardView", UILayerType.View, { entityList: new RewardList([1, 1, 100]) });
  CommonEffectUtils.playLevelUpEffect({ level: 3, rewards: new RewardList() });
  await onScreen("CommonRewardView");
  expect(UIMgr.Ins.isOpen("CommonEffectView")).toBe(false);
  UIMgr.Ins.close("CommonRewardView");
  await onScreen("CommonEffectView");
});

test("what comes by itself waits for a banner that flies, and the next banner for that", async () => {
  const isOpen = (): boolean => UIMgr.Ins.isOpen("CommonEffectView");
  const rise = (): void => CommonEffectUtils.playLevelUpEffect({ level: 3, rewards: new RewardList() });
  rise();
  const report = "HangupBattleOfflineRewardView";
  openAtHome(report, () => UIMgr.Ins.open(report, UILayerType.View, HangupBattleOfflineRewardView.demo));
  await until(() => UIMgr.Ins.isOpenAndShowed("HangupBattleOfflineRewardView") || !isOpen());
  expect(isOpen()).toBe(false);
  await onScreen("HangupBattleOfflineRewardView");
  rise();
  expect(isOpen()).toBe(false);
});

test("what has opened is told once a passed chapter has been celebrated", async () => {
  const [row] = ModuleOpenLO.rows.filter(({ flyView }) => flyView === "HangUpView");
  await openScreen("HangupBattleResultView", until);
  UIMgr.Ins.open("HangupSectionPassView", UILayerType.View, { sectionID: 10 });
  CommonModule.Ins["openings"]["knownIds"]!.delete(row!.id);
  UIMgr.Ins.close("HangupBattleResultView");
  await onScreen("HangupSectionPassView");
  expect(UIMgr.Ins.isOpen("ModuleOpenView")).toBe(false);
  UIMgr.Ins.close("HangupSectionPassView");
  await onScreen("ModuleOpenView");
});

test("neither a new level nor what has opened slides under what the player opens meanwhile, and what he wins there shows", async () => {
  const [row] = ModuleOpenLO.rows.filter(({ flyView }) => flyView === "HangUpView");
  const news = ["PlayerLevelUpPanel", "ModuleOpenView"];
  const { read } = files;
  let arrive = (): void => {};
  const way = new Promise<void>((done) => (arrive = done));
  vi.spyOn(files, "read").mockImplementation(async (address) => {
    if (/playerLevelUpPanel|moduleOpenView/.test(address)) await way;
    return read(address);
  });
  await until(() => !isHomeBusy() && !secondsToCalm());
  PlayerModule.Ins.playerInfo!.level = 50;
  PlayerModule.Ins.dispatchEvent(PlayerModuleEventType.LevelUpRewardPush, { level: 50, clientReward: {} });
  expect(UIMgr.Ins.willOpen("PlayerLevelUpPanel")).toBe(true);
  // The tutorial's finger makes room for it.
  expect(CommonModule.Ins.isAnnouncing).toBe(true);
  CommonModule.Ins["openings"]["knownIds"]!.delete(row!.id);
  const opening = openScreen("ShopRefreshView", until);
  arrive();
  await opening;
  UIMgr.Ins.open(CommonRewardView, UILayerType.View, CommonRewardView.demo());
  await onScreen(CommonRewardView);
  UIMgr.Ins.close("CommonRewardView", true);
  for (let i = 0; i < 60; i++) Stage.Ins.step(1 / 30);
  expect(news.filter((name) => UIMgr.Ins.isOpenAndShowed(name))).toEqual([]);
  UIMgr.Ins.close("ShopRefreshView", true);
  for (const name of news) {
    await onScreen(name);
    UIMgr.Ins.close(name);
  }
});
