import { expect, test, vi } from "vitest";
import { GameHttp } from "@/core/http/GameHttp";
import { UIMgr } from "@/core/manager/UIMgr";
import { AnnouncementPanelType, CommonModule } from "@/module/common/CommonModule";
import type { CommonBuyTimesPanel } from "@/module/common/CommonBuyTimesPanel";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { HeroModule } from "@/module/hero/HeroModule";
import { HeroArtifactModule } from "@/module/heroArtifact/HeroArtifactModule";
import { Outcome } from "@/extension/socket/SentRequest";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleReplays } from "@/module/battle/BattleReplays";
import { ChampionModule } from "@/module/champion/ChampionModule";
import type { TouchGoldView } from "@/module/touchGold/touchGoldView";
import { files } from "@/platform/files";
import { EBattleType_Battle_Enum as BattleType, SBattleInfoP_Battle_S2C } from "@/proxy/proto/BattleProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { ChampionProxy } from "@/proxy/proxy/ChampionProxy";
import { duel } from "../../server/modes/fight";
import { onScreen, until } from "../support/client";
import {
  answered, closeReward, diamonds, holdAnswers, outcome, reconnected, startGame, triggerOn, waitAndTap, waitAndTrigger,
} from "../support/game";
import { openScreen } from "../support/screens";
import { tryTap } from "../support/walk";

const MONDAY = 1;
const game = startGame("demo", () => ChampionModule.Ins.championInfo, undefined, MONDAY);

/** Buys attempts, and gives the price that the panel showed. */
async function buyMore(): Promise<number> {
  let price = 0;
  await until(() => {
    price = UIMgr.Ins.getView<CommonBuyTimesPanel>("CommonBuyTimesPanel")!.ui.btn_buy.cost!.num!;
    triggerOn("CommonBuyTimesPanel", "btn_buy");
    return !UIMgr.Ins.isOpenAndShowed("CommonBuyTimesPanel");
  });
  return price;
}

/** Each of two purchases costs what the panel says, whatever happens to the first one's answer. */
async function buyTwice(meanwhile: (letThrough: () => void) => Promise<void>): Promise<void> {
  await openScreen("DailyFortressMainView", until);
  const before = diamonds();
  await waitAndTrigger("DailyFortressMainView", "btn_add");
  await onScreen("CommonBuyTimesPanel");
  const letThrough = holdAnswers();
  const first = await buyMore();
  await meanwhile(letThrough);
  const second = await buyMore();
  await answered();
  expect(second).toBeGreaterThan(first);
  expect(before - diamonds()).toBe(first + second);
}

test("more attempts cost what their panel says, though it was opened before the last ones had come", () =>
  buyTwice(async (letThrough) => {
    triggerOn("DailyFortressMainView", "btn_add");
    await onScreen("CommonBuyTimesPanel");
    UIMgr.Ins.getView<CommonBuyTimesPanel>("CommonBuyTimesPanel")!["choose"](2);
    let taps = 0;
    await until(() => (triggerOn("CommonBuyTimesPanel", "btn_buy"), ++taps === 10));
    letThrough();
    await answered();
  }));

test("a second use of the golden hand isn't sold at the first one's price", async () => {
  await openScreen("TouchGoldView", until);
  const before = diamonds();
  const { cost } = UIMgr.Ins.getView<TouchGoldView>("TouchGoldView")!.ui.btn_touch;
  const letThrough = holdAnswers();
  for (const button of ["btn_touch", "btn_many"]) triggerOn("TouchGoldView", button);
  letThrough();
  await answered();
  expect(before - diamonds()).toBe(cost?.num ?? 0);
});

test.each<[string, end: (letThrough: () => void) => unknown]>([
  ["comes late", (letThrough) => letThrough()],
  ["is lost with the link", (letThrough) => (SocketMgr.Ins.testClose(), letThrough())],
])("after a time-out the next attempts cost what their panel says, though the first answer %s", (_, end) =>
  buyTwice(async (letThrough) => {
    const asked = SocketMgr.Ins.pendingRequests.at(-1)!;
    await until(() => asked.outcome === Outcome.Timeout);
    triggerOn("DailyFortressMainView", "btn_add");
    await waitAndTrigger("CommonBuyTimesPanel", "btn_buy");
    await end(letThrough);
    await reconnected();
  }));

async function goToTower(): Promise<void> {
  // An unopened box would hold up the climb.
  Object.assign(game.demo.records.Champion as object, { opened: [10] });
  await outcome(ChampionProxy.Ins.ChampionRequest([]));
  await openScreen("ChampionView", until);
}

test.each<[string, (openStage: () => void, come: () => void) => unknown]>([
  ["stands there as its battle comes", async (openStage, come) => (openStage(), await onScreen("CommonStageInfoView"), come())],
  ["is still loading as its battle comes", (openStage, come) => (openStage(), come())],
  ["comes while its battle's screen is loading", (openStage, come) => (come(), openStage())],
])("a stage that was opened again, and %s, doesn't outlive that", async (_, meet) => {
  await goToTower();
  triggerOn("ChampionView", "challengeBtn");
  await onScreen("CommonStageInfoView");
  const letThrough = holdAnswers();
  triggerOn("CommonStageInfoView", "btn_challenge");
  // The server has decided it.
  await until(() => (game.demo.records.Champion as { id: number }).id > ChampionModule.Ins.floor);
  await until(() => !UIMgr.Ins.isOpen("CommonStageInfoView"));
  await meet(() => triggerOn("ChampionView", "challengeBtn"), letThrough);
  await onScreen("BattleShellView");
  await until(() => !UIMgr.Ins.isOpen("CommonStageInfoView"));
});

test("a floor isn't fought for again as its stage was opened anew before the answer", async () => {
  await goToTower();
  const { power } = game.demo.records.Champion as { power: number };
  const letThrough = holdAnswers();
  for (let i = 0; i < 2; i++) {
    triggerOn("ChampionView", "challengeBtn");
    await waitAndTrigger("CommonStageInfoView", "btn_challenge");
    await until(() => !UIMgr.Ins.isOpen("CommonStageInfoView"));
  }
  letThrough();
  await answered();
  expect((game.demo.records.Champion as { power: number }).power).toBe(power - 1);
});

test("a floor that was won in a lost battle isn't fought for again", async () => {
  await goToTower();
  triggerOn("ChampionView", "challengeBtn");
  await onScreen("CommonStageInfoView");
  const { floor } = ChampionModule.Ins;
  game.server.world.faults.cut = { after: 0, times: 1, of: SBattleInfoP_Battle_S2C };
  triggerOn("CommonStageInfoView", "btn_challenge");
  triggerOn("ChampionView", "challengeBtn");
  await until(() => ChampionModule.Ins.floor > floor);
  await reconnected();
  await waitAndTrigger("CommonStageInfoView", "btn_challenge");
  await answered();
  expect(ChampionModule.Ins.floor).toBe(floor + 1);
});

const replay = (): void => {
  const { demo, server: { world } } = game;
  const type = BattleType.EBattleTypeFriend;
  const { uuid } = duel(world, type, { player: demo }, [{ code: 9002007, level: 1 }], { replay: { seconds: 60, most: 2 } });
  BattleReplays.Ins.play(uuid, type);
};
const chat = (): Promise<void> => {
  UIMgr.Ins.open("OtherPlayerInfoPanel", UILayerType.View, { playerId: 123 });
  return waitAndTrigger("OtherPlayerInfoPanel", "btn_chat");
};
test.each<[string, ask: () => unknown, opened: string]>([
  ["a replay", replay, "BattleReplayView"],
  ["a chat", chat, "ChatPmView"],
])("%s that was asked for just before Back, or the way to another screen, doesn't open elsewhere", async (_, ask, opened) => {
  const back = (): void => UIMgr.Ins.close("DailyFortressMainView");
  const goOn = (): void => {
    vi.spyOn(files, "read").mockReturnValue(new Promise(() => {}));
    UIMgr.Ins.open("EndlessTowerView", UILayerType.View);
  };
  for (const leave of [undefined, back, () => openScreen("ChampionView", until), goOn]) {
    await openScreen("DailyFortressMainView", until);
    await ask();
    const letThrough = holdAnswers();
    await leave?.();
    letThrough();
    await answered();
    expect(UIMgr.Ins.isOpen(opened)).toBe(!leave);
    UIMgr.Ins.close(opened, true);
  }
});

test("of two replays that were asked for on a screen and after leaving it, only the second opens", async () => {
  await openScreen("DailyFortressMainView", until);
  const begun = vi.spyOn(BattleMgr.Ins, "startBattle");
  const letThrough = holdAnswers();
  replay();
  UIMgr.Ins.close("DailyFortressMainView", true);
  replay();
  letThrough();
  await onScreen("BattleReplayView");
  expect(begun).toHaveBeenCalledTimes(1);
});

const toy = (): Toy => {
  const { Ins } = HeroArtifactModule;
  return Ins.artifactList.find((one) => !one.heroUuid && Ins.isArtifactCanUpStar(one))!;
};
const token = (): unknown => EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeItem, 33000001);
test.each<[string, button: string, opened: string, data: () => unknown, layer?: UILayerType]>([
  ["ToyUpStarView", "btn_star", "ToyUpStarSuccessView", () => ({ toyInfo: toy() })],
  ["FishTankMainView", "btn_upgrade", "FishTankUpgradeResultView", () => ({ heroUuid: HeroModule.Ins.uuidListOnPos[0] })],
  ["ItemDetailView", "btn_right", "ShopBuyNumView", () => ({ data: token() })],
  ["MinGameFull", "btn_store", "MidAutumnStoreView", () => undefined, UILayerType.ExtGame],
])("what %s has asked for opens there alone", async (name, button, opened, data, layer = UILayerType.View) => {
  for (const leaves of [true, false]) {
    // The party makes way for what stands below it.
    if (layer === UILayerType.View) await openScreen("DailyFortressMainView", until);
    UIMgr.Ins.open(name, layer, data());
    await onScreen(name);
    await answered();
    const letThrough = holdAnswers();
    triggerOn(name, button);
    expect(SocketMgr.Ins.pendingRequests).toHaveLength(1);
    if (leaves) for (const screen of [name, "DailyFortressMainView"]) UIMgr.Ins.close(screen);
    letThrough();
    await answered();
    expect(UIMgr.Ins.isOpen(opened)).toBe(!leaves);
  }
});

test("a button doesn't ask again before the server has replied to what was confirmed", async () => {
  await openScreen("HeroChipExchangePanel", until);
  await waitAndTap("btn_use");
  const letThrough = holdAnswers();
  await until(() => tryTap("btn_confirm"));
  await until(() => !UIMgr.Ins.isOpen("CommonTipsDialog"));
  // A tap just after a window has closed is ignored anyway.
  await new Promise((done) => setTimeout(done, 500));
  expect([tryTap("btn_use"), UIMgr.Ins.isOpen("CommonTipsDialog")]).toEqual([true, false]);
  letThrough();
  await closeReward();
});

test("an announcement that is still fetched as its dialog closes doesn't come any more", async () => {
  let arrive = (): void => {};
  vi.spyOn(GameHttp, "get").mockImplementation((_host, _params, done) => {
    arrive = () => done?.(null, '{"code":200,"data":{"title":["news"]}}', undefined);
  });
  for (const leaves of [true, false]) {
    await openScreen("PlayerInfoPanel", until);
    delete CommonModule.Ins.announcements[AnnouncementPanelType.Channel];
    triggerOn("PlayerInfoPanel", "btn_notice");
    if (leaves) UIMgr.Ins.close("PlayerInfoPanel");
    arrive();
    expect(UIMgr.Ins.isOpen("AnnouncementPanel")).toBe(!leaves);
  }
});

test("a dialog that was left before its answer celebrates nothing any more", async () => {
  const hero = HeroModule.Ins.getHeroBySubType(1002)!;
  UIMgr.Ins.open("HeroUpSectionView", UILayerType.View, { hero });
  await waitAndTrigger("HeroUpSectionView", "upSectionButton");
  UIMgr.Ins.close("HeroUpSectionView");
  await until(() => HeroModule.Ins.getHero(hero.uuid)!.sectionLevel! > (hero.sectionLevel ?? 0));
  await answered();
  expect(UIMgr.Ins.isOpen("HeroUpSectionSuccessView")).toBe(false);
});
