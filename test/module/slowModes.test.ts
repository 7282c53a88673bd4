import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import type { CommonBuyTimesPanel } from "@/module/common/CommonBuyTimesPanel";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleReplays } from "@/module/battle/BattleReplays";
import { ChampionModule } from "@/module/champion/ChampionModule";
import type { TouchGoldView } from "@/module/touchGold/touchGoldView";
import { Outcome } from "@/extension/socket/Asked";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { EBattleType_Battle_Enum as BattleType, SBattleInfoP_Battle_S2C } from "@/proxy/proto/BattleProto";
import { ChampionProxy } from "@/proxy/proxy/ChampionProxy";
import { duel } from "../../server/modes/fight";
import { onScreen, until } from "../support/client";
import { answered, diamonds, holdAnswers, outcome, press, pressOn, reconnected, startGame } from "../support/game";
import { openScreen } from "../support/screens";

const game = startGame("demo", () => ChampionModule.Ins.championInfo, undefined, 1);

/** What the panel says before the tap that buys. */
async function buyMore(): Promise<number> {
  let price = 0;
  await until(() => {
    price = UIMgr.Ins.getView<CommonBuyTimesPanel>("CommonBuyTimesPanel")!.ui.btn_buy.cost!.num!;
    press("CommonBuyTimesPanel", "btn_buy");
    return !UIMgr.Ins.isOpenAndShowed("CommonBuyTimesPanel");
  });
  return price;
}

test("more attempts cost what their panel says, though it was opened before the last ones had come", async () => {
  await openScreen("DailyFortressMainView", until);
  const before = diamonds();
  await pressOn("DailyFortressMainView", "btn_add");
  await onScreen("CommonBuyTimesPanel");
  const letThrough = holdAnswers();
  const first = await buyMore();
  press("DailyFortressMainView", "btn_add");
  await onScreen("CommonBuyTimesPanel");
  UIMgr.Ins.getView<CommonBuyTimesPanel>("CommonBuyTimesPanel")!["choose"](2);
  let taps = 0;
  await until(() => (press("CommonBuyTimesPanel", "btn_buy"), ++taps === 10));
  letThrough();
  await answered();
  const second = await buyMore();
  await answered();
  expect(second).toBeGreaterThan(first);
  expect(before - diamonds()).toBe(first + second);
});

test("a second use of the golden hand isn't sold at the first one's price", async () => {
  await openScreen("TouchGoldView", until);
  const before = diamonds();
  const { cost } = UIMgr.Ins.getView<TouchGoldView>("TouchGoldView")!.ui.btn_touch;
  const letThrough = holdAnswers();
  for (const button of ["btn_touch", "btn_many"]) press("TouchGoldView", button);
  letThrough();
  await answered();
  expect(before - diamonds()).toBe(cost?.num ?? 0);
});

test.each<[string, end: (letThrough: () => void) => unknown]>([
  ["comes late", (letThrough) => letThrough()],
  ["is lost with the link", (letThrough) => (SocketMgr.Ins.testClose(), letThrough())],
])("after a time-out the next attempts cost what their panel says, though the first answer %s", async (_, end) => {
  await openScreen("DailyFortressMainView", until);
  const before = diamonds();
  await pressOn("DailyFortressMainView", "btn_add");
  await onScreen("CommonBuyTimesPanel");
  const letThrough = holdAnswers();
  const first = await buyMore();
  const asked = SocketMgr.Ins.underWay.at(-1)!;
  await until(() => asked.outcome === Outcome.Timeout);
  press("DailyFortressMainView", "btn_add");
  await onScreen("CommonBuyTimesPanel");
  press("CommonBuyTimesPanel", "btn_buy");
  await end(letThrough);
  await reconnected();
  const second = await buyMore();
  await answered();
  expect(second).toBeGreaterThan(first);
  expect(before - diamonds()).toBe(first + second);
});

async function goToTower(): Promise<void> {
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
  press("ChampionView", "challengeBtn");
  await onScreen("CommonStageInfoView");
  const letThrough = holdAnswers();
  press("CommonStageInfoView", "btn_challenge");
  // The server has decided it.
  await until(() => (game.demo.records.Champion as { id: number }).id > ChampionModule.Ins.floor);
  await until(() => !UIMgr.Ins.isOpen("CommonStageInfoView"));
  await meet(() => press("ChampionView", "challengeBtn"), letThrough);
  await onScreen("BattleShellView");
  await until(() => !UIMgr.Ins.isOpen("CommonStageInfoView"));
});

test("a floor isn't fought for again as its stage was opened anew before the answer", async () => {
  await goToTower();
  const { power } = game.demo.records.Champion as { power: number };
  const letThrough = holdAnswers();
  for (let i = 0; i < 2; i++) {
    press("ChampionView", "challengeBtn");
    await pressOn("CommonStageInfoView", "btn_challenge");
    await until(() => !UIMgr.Ins.isOpen("CommonStageInfoView"));
  }
  letThrough();
  await answered();
  expect((game.demo.records.Champion as { power: number }).power).toBe(power - 1);
});

test("a floor that was won in a lost battle isn't fought for again", async () => {
  await goToTower();
  press("ChampionView", "challengeBtn");
  await onScreen("CommonStageInfoView");
  const { floor } = ChampionModule.Ins;
  game.server.world.faults.cut = { after: 0, times: 1, of: SBattleInfoP_Battle_S2C };
  press("CommonStageInfoView", "btn_challenge");
  press("ChampionView", "challengeBtn");
  await until(() => ChampionModule.Ins.floor > floor);
  await reconnected();
  await pressOn("CommonStageInfoView", "btn_challenge");
  await answered();
  expect(ChampionModule.Ins.floor).toBe(floor + 1);
});

const replay = (): void => {
  const { demo, server: { world } } = game;
  const type = BattleType.EBattleTypeFriend;
  const { uuid } = duel(world, type, { player: demo }, [{ code: 9002007, level: 1 }], { kept: { seconds: 60, most: 2 } });
  BattleReplays.Ins.play(uuid, type);
};
const chat = (): Promise<void> => {
  UIMgr.Ins.open("OtherPlayerInfoPanel", UILayerType.View, { playerId: 123 });
  return pressOn("OtherPlayerInfoPanel", "btn_chat");
};
test.each<[string, ask: () => unknown, opened: string]>([
  ["a replay", replay, "BattleReplayView"],
  ["a chat", chat, "ChatPmView"],
])("%s that was asked for just before Back, or the way to another screen, doesn't open elsewhere", async (_, ask, opened) => {
  const back = (): void => UIMgr.Ins.close("DailyFortressMainView");
  for (const leave of [undefined, back, () => openScreen("ChampionView", until)]) {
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

test("nor does it if another replay has been asked for there", async () => {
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
