import { expect, onTestFinished, test, vi } from "vitest";
import { HeroUpstarCostsLO } from "@/config/hero";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import type { BaseView } from "@/core/view/BaseView";
import { fetchTexture } from "@/engine/assets";
import { Stage } from "@/engine/Stage";
import { TouchDispatcher } from "@/engine/Touch";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { List } from "@/extension/basecore/List";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { BattleModule } from "@/module/battle/BattleModule";
import { BattleBossTipBtNodeVo } from "@/module/battle/behavior/shows";
import { BattleHUD } from "@/module/battle/component/BattleHUD";
import { BattleBossDescView } from "@/module/battle/view/BattleBossDescView";
import { BattleBossTipView } from "@/module/battle/view/BattleBossTipView";
import { AnnouncementPanel } from "@/module/common/AnnouncementPanel";
import { AnnouncementPanelType, CommonModule } from "@/module/common/CommonModule";
import { CommonRewardView } from "@/module/common/CommonRewardView";
import { ModuleOpenView } from "@/module/common/ModuleOpenView";
import { RewardList } from "@/module/common/entites/RewardList";
import { isHomeBusy, isPopUpRecent, isUnfolded, notePopUp, openAtHome, PopUp, secondsToCalm, whenHome } from "@/module/common/homecoming";
import { HangUpModule, HangUpModuleEventType } from "@/module/hangup/HangUpModule";
import { HeroModule } from "@/module/hero/HeroModule";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { EBattleResult_Battle_Enum } from "@/proxy/proto/BattleProto";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { files } from "@/platform/files";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { onScreen, until } from "../support/client";
import { settled, startGame, waitAndTap } from "../support/game";
import { NOWHERE, tap } from "../support/scene";
import { openScreen } from "../support/screens";
import { tryTap } from "../support/walk";

const hud = (): BattleHUD | null => UIMgr.Ins.getView("HangUpView")!.root.getComponentInChildren(BattleHUD);
startGame("demo", () => HangUpModule.Ins.battleData.uuid && hud());

/** Whether a boss who comes now is announced. */
function isAnnounced(): boolean {
  const node = Object.assign(new BattleBossTipBtNodeVo(), { Name: "ui_Bosslaixi_1" });
  const banner = node.act({ blackboard: { hud: hud() } } as never);
  banner?.stop?.();
  return !!banner;
}

test("behind another screen the battle goes on unheard, and it's the same one when a way to something leads back", async () => {
  const { uuid } = HangUpModule.Ins.battleData;
  const look = () => [hud()!.isBackground, isAnnounced()];
  expect(look()).toEqual([false, true]);
  CommonModule.Ins.switchMainState(Feature.Hero);
  // Nor is a boss announced over the screen that comes in.
  expect(isAnnounced()).toBe(false);
  await onScreen("HeroMainView");
  expect(look()).toEqual([true, false]);
  UIMgr.Ins.open("MailMainPanel", UILayerType.View);
  await onScreen("MailMainPanel");
  JumpMgr.Ins.jumpTo(Feature.HangUpSystem);
  await until(() => !UIMgr.Ins.isOpen("MailMainPanel"));
  expect(look()).toEqual([false, true]);
  expect(HangUpModule.Ins.battleData.uuid).toBe(uuid);
});

test("a changed team fights at once, unless the battle has come with it or is won already; another star doesn't change it", () => {
  const reBattle = vi.spyOn(HangUpModule.Ins, "reBattle").mockReturnValue();
  onTestFinished(() => reBattle.mockRestore());
  const [one, other] = HeroModule.Ins.getOnPosHerosInfo();
  const change = (): void => HeroModule.Ins.addHeroList([{ ...one, pos: other!.pos }, { ...other, pos: one!.pos }]);
  const changeBack = (): void => HeroModule.Ins.addHeroList([one!, other!]);
  HeroModule.Ins.addHero({ ...one, code: HeroUpstarCostsLO.get(one!.code!)!.nextCode });
  changeBack();
  expect(reBattle).not.toHaveBeenCalled();
  change();
  expect(reBattle).toHaveBeenCalledOnce();
  changeBack();
  expect(reBattle).toHaveBeenCalledOnce();
  const battle = BattleModule.Ins.getBattleByUUID(HangUpModule.Ins.battleData.uuid)!;
  battle.result = EBattleResult_Battle_Enum.EBattleResultWin;
  battle.entityLifeResult.add(1101, 1);
  change();
  expect(reBattle).toHaveBeenCalledOnce();
  changeBack();
});

test("whatever opaque lies over the battle, it isn't heard there", async () => {
  for (const [view, layer] of [["GashaponMainView", UILayerType.View], ["StoryView", UILayerType.Tooltip]] as const) {
    UIMgr.Ins.open(view, layer, { id: 1 });
    await until(() => hud()!.isBackground);
    UIMgr.Ins.close(view, true);
    await until(() => !hud()!.isBackground);
  }
});

test("the first battles wait until the rewards that lie over them have been seen, all others go on", async () => {
  let starts = 0;
  HangUpModule.Ins.addListener(HangUpModuleEventType.BattleStart, () => starts++);
  UIMgr.Ins.open(CommonRewardView, UILayerType.View, CommonRewardView.demo());
  const next = async (): Promise<void> => {
    const { uuid } = HangUpModule.Ins.battleData;
    HangUpModule.Ins.reBattle();
    await until(() => ![uuid, ""].includes(HangUpModule.Ins.battleData.uuid));
  };
  const section = vi.spyOn(HangUpModule.Ins, "sectionId", "get").mockReturnValue(3);
  await next();
  expect(starts).toBe(0);
  // Nor does anything wait for the player who goes elsewhere.
  UIMgr.Ins.close(CommonRewardView, true);
  await until(() => starts === 1 && !isHomeBusy() && !secondsToCalm());
  openAtHome("ModuleOpenView", () => UIMgr.Ins.open("ModuleOpenView", UILayerType.View, ModuleOpenView.demo));
  await next();
  expect(starts).toBe(1);
  CommonModule.Ins.switchMainState(Feature.Hero);
  await until(() => starts === 2);
  await until(() => !UIMgr.Ins.isOpenAndShowed("ModuleOpenView"));
  CommonModule.Ins.switchMainState(Feature.Risk);
  section.mockRestore();
  await next();
  expect(starts).toBe(3);
});

test("a first fight doesn't wait for an announcement that can't come yet, as a list has been unfolded", async () => {
  vi.spyOn(HangUpModule.Ins, "sectionId", "get").mockReturnValue(3);
  const fight = vi.fn();
  UIMgr.Ins.addListener(UIEventType.Open, (_event, [name]) => {
    if (name !== "ModuleOpenView") return;
    HangUpModule.Ins["pause"].continueWith(fight);
    UIMgr.Ins.getView("HangUpView")!.getElm("more_list")!.active = true;
  });
  openAtHome("ModuleOpenView", () => UIMgr.Ins.open("ModuleOpenView", UILayerType.View, ModuleOpenView.demo));
  await until(() => fight.mock.calls.length);
  expect(UIMgr.Ins.willOpen("ModuleOpenView")).toBe(true);
});

test.each([
  ["MailMainPanel", UILayerType.View],
  ["MinGameFull", UILayerType.ExtGame],
])("a hero who joins the team by himself doesn't come over what the player has opened: %s", async (opened, layer) => {
  const [isDue, isShown] = [() => UIMgr.Ins.willOpen(CommonRewardView), () => UIMgr.Ins.isOpenAndShowed(CommonRewardView)];
  UIMgr.Ins.open(opened, layer);
  await onScreen(opened);
  HangUpSystemProxy.Ins.DealBattleResultRResponse!({ clientReward: { heros: List.of([{ code: 41000001, uuid: "new" }]) } }, []);
  await until(isDue);
  await settled();
  expect(isShown()).toBe(false);
  UIMgr.Ins.close(opened);
  await until(isShown);
});

test("a chapter passed behind another screen counts at once; it's celebrated, and offers come, when the player is back", async () => {
  // The other screen may still load.
  CommonModule.Ins.state = Number(Feature.Hero);
  const [report, offer] = [vi.fn(), vi.fn()];
  const battleVo = { result: EBattleResult_Battle_Enum.EBattleResultWin };
  HangUpModule.Ins["celebrate"](900, { round: 1, uuid: "", battleVo }, report);
  whenHome("ActView406", offer);
  await until(() => report.mock.calls.length);
  expect([UIMgr.Ins.isOpen("HangupBattleResultView"), offer.mock.calls.length]).toEqual([false, 0]);
  // On the way to a dialog the main screen is seen for a moment only.
  tap(NOWHERE);
  CommonModule.Ins.switchMainState(Feature.Risk);
  await until(() => !UIMgr.Ins.isOpen("HeroMainView"));
  UIMgr.Ins.open(CommonRewardView, UILayerType.View, CommonRewardView.demo());
  await until(() => UIMgr.Ins.isOpenAndShowed("CommonRewardView"));
  expect(UIMgr.Ins.isOpen("HangupBattleResultView")).toBe(false);
  UIMgr.Ins.close(CommonRewardView, true);
  await onScreen("HangupBattleResultView");
  expect(offer).not.toHaveBeenCalled();
  await until(() => (UIMgr.Ins.closeByLayerType(UILayerType.View), offer.mock.calls.length));
});

test("a victory waits until the finger rests, or the next tap would close it, and the next fight for the victory", async () => {
  const report = vi.fn();
  const battleVo = { result: EBattleResult_Battle_Enum.EBattleResultWin };
  const celebrate = (section: number): void => {
    tap(NOWHERE);
    HangUpModule.Ins["celebrate"](section, { round: 1, uuid: "", battleVo }, report);
    expect(UIMgr.Ins.isOpen("HangupBattleResultView")).toBe(false);
  };
  await until(() => !isHomeBusy());
  celebrate(60);
  TouchDispatcher.Ins.touchedAt = 0;
  await onScreen("HangupBattleResultView");
  expect(report).not.toHaveBeenCalled();
  await until(() => report.mock.calls.length);
  // Who never rests fights on.
  celebrate(65);
  await until(() => (TouchDispatcher.Ins.touchedAt = Date.now(), UIMgr.Ins.isOpenAndShowed("HangupBattleResultView")));
  await until(() => report.mock.calls.length > 1);
  UIMgr.Ins.closeByLayerType(UILayerType.View);
});

test("a player who begins anew on a device that knows of later victories is celebrated again from the second boss on", async () => {
  const battleVo = { result: EBattleResult_Battle_Enum.EBattleResultWin };
  const isShown = (): boolean => UIMgr.Ins.isOpen("HangupBattleResultView");
  await until(() => !isHomeBusy() && !secondsToCalm());
  const celebrated: number[] = [];
  for (const section of [60, 10, 20]) {
    const report = vi.fn();
    HangUpModule.Ins["celebrate"](section, { round: 1, uuid: "", battleVo }, report);
    await until(() => isShown() || report.mock.calls.length);
    if (isShown()) celebrated.push(section);
    await until(() => (UIMgr.Ins.closeByLayerType(UILayerType.View), report.mock.calls.length));
  }
  expect(celebrated).toEqual([60, 20]);
});

test("a victory that is on its way as the player leaves waits for him", async () => {
  await until(() => !isHomeBusy() && !secondsToCalm());
  const battleVo = { result: EBattleResult_Battle_Enum.EBattleResultWin };
  HangUpModule.Ins["celebrate"](980, { round: 1, uuid: "", battleVo }, () => {});
  expect(UIMgr.Ins.willOpen("HangupBattleResultView")).toBe(true);
  CommonModule.Ins.switchMainState(Feature.Hero);
  await onScreen("HeroMainView");
  await settled();
  expect(UIMgr.Ins.isOpenAndShowed("HangupBattleResultView")).toBe(false);
  CommonModule.Ins.switchMainState(Feature.Risk);
  await onScreen("HangupBattleResultView");
});

test("a victory that the player left before it could be seen still comes before the chapter's picture", async () => {
  await until(() => !isHomeBusy() && !secondsToCalm());
  const shown: string[] = [];
  const leave = (_event: number, [name]: [string]): void => {
    if (name === "HangupBattleResultView") CommonModule.Ins.switchMainState(Feature.Hero);
  };
  UIMgr.Ins.addListener(UIEventType.Open, leave);
  UIMgr.Ins.addListener(UIEventType.OpenAnimationDone, (_event, [name]) => {
    if (!name.startsWith("Hangup")) return;
    shown.push(name);
    UIMgr.Ins.close(name);
  });
  HangUpModule.Ins["celebrate"](60, { round: 1, uuid: "", battleVo: { result: EBattleResult_Battle_Enum.EBattleResultWin } }, () => {});
  await onScreen("HeroMainView");
  UIMgr.Ins.removeListener(UIEventType.Open, leave);
  CommonModule.Ins.switchMainState(Feature.Risk);
  await until(() => shown.includes("HangupSectionPassView"));
  expect(shown).toEqual(["HangupBattleResultView", "HangupSectionPassView"]);
});

test("a victory is heard, and its chapter's picture stamped, once the player sees them", async () => {
  await until(() => !isHomeBusy() && !secondsToCalm());
  // Each window waits for its pictures.
  const held: (() => void)[] = [];
  const letThrough = (): void => {
    fetchTexture.reset();
    for (const load of held.splice(0)) load();
  };
  UIMgr.Ins.addListener(UIEventType.Open, () => (fetchTexture.value = () => new Promise((done) => held.push(done))));
  UIMgr.Ins.addListener(UIEventType.OpenAnimationDone, letThrough);
  onTestFinished(letThrough);
  const sounds = vi.spyOn(AudioMgr.Ins, "playSound");
  const isHeard = (): boolean => sounds.mock.calls.some(([name]) => name === AudioConfig.Battle_Win);
  HangUpModule.Ins["celebrate"](60, { round: 1, uuid: "", battleVo: { result: EBattleResult_Battle_Enum.EBattleResultWin } }, () => {});
  await until(() => UIMgr.Ins.getView("HangupBattleResultView")?.isInit);
  expect(isHeard()).toBe(false);
  await onScreen("HangupBattleResultView");
  expect(isHeard()).toBe(true);
  UIMgr.Ins.close("HangupBattleResultView", true);
  const picture = (): BaseView | undefined => UIMgr.Ins.getView("HangupSectionPassView");
  await until(() => picture()?.isInit && !picture()!.root.culled);
  expect(picture()!.getElm("lb_stamp")!.opacity).toBe(0);
  await until(() => picture()!.getElm("lb_stamp")!.opacity === 255);
});

test("a victory doesn't come over the party, over a list that is out, nor over what has come by itself before it", async () => {
  const battleVo = { result: EBattleResult_Battle_Enum.EBattleResultWin };
  const celebrate = async (section: number): Promise<void> => {
    const report = vi.fn();
    await until(() => !secondsToCalm());
    HangUpModule.Ins["celebrate"](section, { round: 1, uuid: "", battleVo }, report);
    await until(() => report.mock.calls.length);
    expect(UIMgr.Ins.isOpen("HangupBattleResultView")).toBe(false);
  };
  UIMgr.Ins.open("MinGameFull", UILayerType.ExtGame);
  await onScreen("MinGameFull");
  await celebrate(960);
  UIMgr.Ins.close("MinGameFull", true);
  await onScreen("HangupBattleResultView");
  UIMgr.Ins.closeByLayerType(UILayerType.View);
  await waitAndTap("更多");
  await celebrate(970);
  await waitAndTap("更多");
  await onScreen("HangupBattleResultView");
  UIMgr.Ins.closeByLayerType(UILayerType.View);
  openAtHome("ModuleOpenView", () => UIMgr.Ins.open("ModuleOpenView", UILayerType.View, ModuleOpenView.demo));
  await onScreen("ModuleOpenView");
  await celebrate(975);
  await until(() => !UIMgr.Ins.isOpen("ModuleOpenView"));
  await onScreen("HangupBattleResultView");
  UIMgr.Ins.closeByLayerType(UILayerType.View);
});

test("a beaten boss counts also when the chapter's picture can't be loaded", async () => {
  const { read } = files;
  vi.spyOn(files, "read").mockImplementation(async (address) => {
    if (address.includes("hangup_section_pass_view")) throw new Error("gone");
    return read(address);
  });
  const report = vi.fn();
  const battleVo = { result: EBattleResult_Battle_Enum.EBattleResultWin };
  HangUpModule.Ins["celebrate"](60, { round: 1, uuid: "", battleVo }, report);
  await onScreen("HangupBattleResultView");
  await until(() => (UIMgr.Ins.close("HangupBattleResultView"), report.mock.calls.length));
});

test("a boss isn't announced over a dialog that the player reads", async () => {
  UIMgr.Ins.open("MailMainPanel", UILayerType.View);
  await onScreen("MailMainPanel");
  expect(isAnnounced()).toBe(false);
});

test("the party hides the battle and its bosses, keeps what explains a prize above it, and makes way for its shop", async () => {
  UIMgr.Ins.open("MinGameFull", UILayerType.ExtGame);
  await onScreen("MinGameFull");
  await until(() => hud()!.isBackground);
  expect(isAnnounced()).toBe(false);
  await waitAndTap("prize");
  const [, bubble] = UIMgr.Ins.viewsOn(UILayerType.ExtGame);
  expect([bubble?.name, UIMgr.Ins.isOpenAndShowed("MinGameFull")]).toEqual([expect.any(String), true]);
  bubble!.close(true);
  // The way back calls off what is still on its way, and the party goes on.
  await until(() => tryTap("btn_store"));
  await until(() => UIMgr.Ins.isOpen("MidAutumnStoreView"));
  SDKMgr.Ins.androidBackBtn();
  await until(() => !UIMgr.Ins.isOpen("MidAutumnStoreView"));
  await waitAndTap("btn_store");
  await onScreen("MidAutumnStoreView");
  expect([UIMgr.Ins.isOpenAndShowed("MinGameFull"), tryTap("btn_close")]).toEqual([false, expect.anything()]);
  UIMgr.Ins.close("MidAutumnStoreView", true);
  await until(() => UIMgr.Ins.isOpenAndShowed("MinGameFull"));
});

const preview = (): void =>
  void UIMgr.Ins.open("CommonRewardPreviewView", UILayerType.View, { entityList: new RewardList([1, 1, 5]) });

test("an offer that was still loading doesn't come over what the player has opened meanwhile", async () => {
  const { read } = files;
  let arrive = (): void => {};
  const way = new Promise<void>((done) => (arrive = done));
  vi.spyOn(files, "read").mockImplementation(async (address) => {
    if (address.includes("common_reward_preview")) await way;
    return read(address);
  });
  whenHome("CommonRewardPreviewView", preview, PopUp.News);
  await until(() => UIMgr.Ins.willOpen("CommonRewardPreviewView"));
  await until(() => tryTap("更多"));
  arrive();
  await settled();
  expect([UIMgr.Ins.isOpenAndShowed("CommonRewardPreviewView"), UIMgr.Ins.getTopView(UILayerType.View)]).toEqual([false, undefined]);
  await waitAndTap("更多");
  await onScreen("CommonRewardPreviewView");
});

test("what an absence has brought comes soon after the morning's news, an offer doesn't", async () => {
  await until(() => !isHomeBusy());
  notePopUp();
  const [offer, report] = [vi.fn(), vi.fn()];
  whenHome("ActView406", offer);
  whenHome("HangupBattleOfflineRewardView", report, PopUp.Report);
  await until(() => report.mock.calls.length);
  expect(offer).not.toHaveBeenCalled();
});

test("what is no longer due makes way for the next offer; one that was on its way keeps its distance from a report", async () => {
  await until(() => !isHomeBusy() && !isPopUpRecent());
  const [offer, report] = ["ActView406", "HangupBattleOfflineRewardView"];
  const opened = vi.fn(() => false);
  // Offers wait for the first tap.
  TouchDispatcher.Ins.touchedAt = Date.now();
  whenHome("ActView90", () => false);
  whenHome(offer, opened);
  await until(() => opened.mock.calls.length);

  const fight = vi.spyOn(HangUpModule.Ins, "isBossFought", "get").mockReturnValue(true);
  whenHome(offer, () => opened());
  await until(() => UIMgr.Ins.willOpen(offer));
  whenHome(report, () => UIMgr.Ins.open(report, UILayerType.View, { s2c: { sectionId: 1 }, curSectionID: 57 }), PopUp.Report);
  await onScreen(report);
  UIMgr.Ins.close(report, true);
  fight.mockReturnValue(false);
  const now = Date.now();
  for (const [later, times] of [[10_000, 1], [600_000, 2]] as const) {
    vi.spyOn(Date, "now").mockReturnValue(now + later);
    await settled();
    expect(opened).toHaveBeenCalledTimes(times);
  }
});

test("an announcement that was to come isn't lost to the other one, which the player has opened before it", async () => {
  await until(() => !isHomeBusy() && !isPopUpRecent());
  const { Ins } = CommonModule;
  for (const type of [AnnouncementPanelType.Channel, AnnouncementPanelType.Game]) {
    Ins.announcements[type] = { editTime: 1, titles: [`${type}`], imgs: [], contents: [], cacheTime: Date.now() };
  }
  const title = async (): Promise<string> => {
    await onScreen(AnnouncementPanel);
    return UIMgr.Ins.getView(AnnouncementPanel)!.ui.lb_title.string;
  };
  // The platform lets announcements open by themselves.
  vi.spyOn(SDKMgr.Ins, "getPerformConfig").mockReturnValueOnce(1);
  Ins.getAnnouncementAndOpen(AnnouncementPanelType.Game, true);
  await until(() => UIMgr.Ins.willOpen(AnnouncementPanel));
  Ins.getAnnouncementAndOpen(AnnouncementPanelType.Channel);
  expect(await title()).toBe("运营公告");
  UIMgr.Ins.close(AnnouncementPanel, true);
  expect(await title()).toBe("游戏公告");
});

test("two reports come one after the other, though the first was still loading as the second came", async () => {
  await until(() => !isHomeBusy());
  const { read } = files;
  let arrive = (): void => {};
  const way = new Promise<void>((done) => (arrive = done));
  vi.spyOn(files, "read").mockImplementation(async (address) => {
    if (address.includes("hangupBattleOfflineRewardView")) await way;
    return read(address);
  });
  const view = "HangupBattleOfflineRewardView";
  const told: number[] = [];
  const report = (sectionId: number): void =>
    whenHome(view, () => {
      told.push(sectionId);
      UIMgr.Ins.open(view, UILayerType.View, { s2c: { sectionId }, curSectionID: 57 });
    }, PopUp.Report);
  report(1);
  await until(() => UIMgr.Ins.willOpen(view));
  report(2);
  for (let i = 0; i < 60; i++) Stage.Ins.step(1 / 30);
  arrive();
  await onScreen(view);
  expect(told).toEqual([1]);
  UIMgr.Ins.close(view, true);
  await until(() => told.length > 1);
});

const HERALDS = { BattleBossDescView, BattleBossTipView };
test.each(Object.keys(HERALDS))("neither news nor an offer comes over a boss's fight as his announcement goes: %s", async (herald) => {
  await until(() => !isHomeBusy() && !secondsToCalm(2500));
  const fight = vi.spyOn(HangUpModule.Ins, "isBossFought", "get").mockReturnValue(true);
  for (const kind of [PopUp.News, PopUp.Offer]) {
    fight.mockReturnValue(true);
    openAtHome("CommonRewardPreviewView", preview, kind);
    await settled();
    expect(UIMgr.Ins.isOpenAndShowed("CommonRewardPreviewView")).toBe(false);
    fight.mockReturnValue(false);
    await onScreen("CommonRewardPreviewView");
    UIMgr.Ins.close("CommonRewardPreviewView", true);
    await settled();
  }
  const offer = vi.fn();
  notePopUp();
  whenHome("ActView406", offer);
  // Offers wait for the first tap.
  TouchDispatcher.Ins.touchedAt = Date.now();
  vi.spyOn(Date, "now").mockReturnValue(Date.now() + 600_000);
  await openScreen(herald, until);
  UIMgr.Ins.close(herald, true);
  for (let i = 0; i < 60; i++) Stage.Ins.step(1 / 30);
  await settled();
  expect(offer).not.toHaveBeenCalled();
});

test.each(Object.entries(HERALDS))("a boss is announced wherever he is fought, until another screen opens: %s", async (_name, herald) => {
  CommonModule.Ins.switchMainState(Feature.Hero);
  await onScreen("HeroMainView");
  await settled();
  const announce = (): unknown => UIMgr.Ins.open<BaseView>(herald, UILayerType.View, herald.demo);
  announce();
  await onScreen(herald);
  UIMgr.Ins.open("MailMainPanel", UILayerType.View);
  await until(() => !UIMgr.Ins.isOpen(herald));
  UIMgr.Ins.close("MailMainPanel", true);
  // Also while the announcement is still loading.
  announce();
  UIMgr.Ins.open("MailMainPanel", UILayerType.View);
  await until(() => !UIMgr.Ins.isOpen(herald) && UIMgr.Ins.isOpenAndShowed("MailMainPanel"));
});

test("neither a boss nor an offer comes over a list that is out", async () => {
  const offer = vi.fn();
  await waitAndTap("btn_left_bottom");
  await until(() => isHomeBusy() && !isAnnounced());
  await waitAndTap("btn_left_bottom");
  await until(() => !isHomeBusy() && isAnnounced());
  // Who leaves it out still sees all that comes.
  await waitAndTap("btn_left_bottom");
  await until(() => !isHomeBusy() && isAnnounced());
  await waitAndTap("更多");
  whenHome("ActView406", offer);
  expect([isAnnounced(), isHomeBusy()]).toEqual([false, true]);
  await waitAndTap("更多");
  await until(() => offer.mock.calls.length);
});

test("the list at the left comes out once more where something else waits in it, and goes by itself", async () => {
  await waitAndTap("btn_left_bottom", "邮件");
  await onScreen("MailMainPanel");
  expect(isUnfolded("LEFT")).toBe(false);
  UIMgr.Ins.close("MailMainPanel");
  await until(() => isUnfolded("LEFT"));
  await until(() => !isUnfolded("LEFT"));
  // Another way leads back to the battle.
  await waitAndTap("btn_left_bottom", "黑市");
  await onScreen("ShopRefreshView");
  UIMgr.Ins.close("ShopRefreshView", true);
  expect(isUnfolded("LEFT")).toBe(false);
  await waitAndTap("btn_left_bottom", "邮件");
  // So does the last thing that waits in the list.
  vi.spyOn(NoticeMgr.Ins, "isNoticeShow").mockImplementation((key) => key === NoticeType.MailMain);
  UIMgr.Ins.close("MailMainPanel", true);
  await waitAndTap("btn_left_bottom", "任务");
  await onScreen("TaskView");
});
