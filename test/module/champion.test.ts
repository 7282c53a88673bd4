import { expect, test } from "vitest";
import { SummonerDermaLO } from "@/config/summoner";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { Stage } from "@/engine/Stage";
import { Outcome } from "@/extension/socket/SentRequest";
import type { MessageClass } from "@/extension/socket/fields";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleModule } from "@/module/battle/BattleModule";
import { statisticsOf } from "@/module/battle/view/BattleStatisticsView";
import { BattleVo } from "@/module/battle/vos/BattleVo";
import { ChampionModule, ChampionModuleEventType } from "@/module/champion/ChampionModule";
import { ChampionView } from "@/module/champion/ChampionView";
import { SummonerModule } from "@/module/summoner/SummonerModule";
import { SummonerUtils } from "@/module/summoner/SummonerUtils";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import {
  ChampionAchievementR_Champion_S2C, ChampionBattleR_Champion_S2C, type PassInfo_Champion_S2C as PassInfo,
} from "@/proxy/proto/ChampionProto";
import { ChampionProxy } from "@/proxy/proxy/ChampionProxy";
import { onScreen, until } from "../support/client";
import { closeReward, outcome, startGame, waitAndTap } from "../support/game";
import { openScreen } from "../support/screens";

const TYPE = BattleType.EBattleTypeChampion;
const tower = () => ChampionModule.Ins;
const game = startGame("demo", () => tower().championInfo);
const pass = (seconds: number): void => {
  for (let i = 0; i < seconds * 10; i++) Stage.Ins.step(0.1);
};
const state = () => game.demo.records.Champion as { id: number; opened: number[]; power: number; recoverDt: number };
/** The box of the first tower has been opened. */
const goFurther = (): Promise<Outcome> => {
  Object.assign(state(), { opened: [10] });
  return outcome(ChampionProxy.Ins.ChampionRequest([]));
};

test("the box on the roof has to be opened before the player leaps to the next tower", async () => {
  await openScreen("ChampionView", until);
  expect(await outcome(ChampionProxy.Ins.ChampionBattleRequest([]))).toBe(Outcome.Refused);
  await waitAndTap("rewardBox");
  await onScreen("CommonRewardView");
  const { playerModel } = UIMgr.Ins.getView(ChampionView)!.ui;
  const { y } = playerModel.node;
  UIMgr.Ins.close("CommonRewardView", true);
  pass(5);
  expect([playerModel.node.y < y, tower().tower[0]!.id, tower().checkCurLayerCanGet()]).toEqual([true, 11, false]);
  expect(await outcome(ChampionProxy.Ins.ChampionAchievementRequest({ id: 10 }, []))).toBe(Outcome.Refused);
});

test("who leaves while the trainer leaps finds him at the next tower", async () => {
  await openScreen("ChampionView", until);
  await waitAndTap("rewardBox");
  await closeReward();
  const { blockNode, playerModel } = UIMgr.Ins.getView(ChampionView)!.ui;
  await until(() => playerModel.paused);
  expect(blockNode.active).toBe(true);
  await waitAndTap("btn_close");
  await until(() => !UIMgr.Ins.isOpen("ChampionView"));
  await openScreen("ChampionView", until);
  const { ui } = UIMgr.Ins.getView(ChampionView)!;
  expect([ui.blockNode.active, ui.playerModel.paused, ui.towerContent.dataProvider[0].cfg.id]).toEqual([false, false, 20]);
});

test("the battle screen stays as long as the player goes on, and closes when no battle follows", async () => {
  await goFurther();
  await openScreen("ChampionView", until);
  const battles: string[] = [];
  BattleMgr.Ins.addListener(TYPE, (_event, [uuid]) => void battles.push(uuid));
  const { playerModel, towerContent } = UIMgr.Ins.getView(ChampionView)!.ui;
  const { y } = playerModel.node;
  const goOn = async (): Promise<void> => {
    BattleMgr.Ins.showBattleResulet(battles.at(-1)!);
    await onScreen("BattleResultView");
    await waitAndTap("nextBattleBtn");
  };
  await waitAndTap("挑 战");
  await onScreen("CommonStageInfoView");
  await waitAndTap("btn_challenge");
  await onScreen("BattleShellView");
  expect([state().id, state().power, BattleModule.Ins.getBattleByUUID(battles[0]!)!.result]).toEqual([12, 4, Result.EBattleResultWin]);
  await goOn();
  await until(() => battles.length === 2);
  expect([UIMgr.Ins.isOpenAndShowed("BattleShellView"), state().power]).toEqual([true, 3]);
  Object.assign(state(), { power: 0, recoverDt: game.server.world.now });
  await goOn();
  await until(() => !UIMgr.Ins.isOpen("BattleShellView"));
  pass(1);
  const floors = Math.round((playerModel.node.y - y) / towerContent.itemHeight);
  expect([battles.length, state().id, floors]).toEqual([2, 13, 2]);
});

test("after a cut the trainer stands where the server has him, and what was asked has happened once", async () => {
  await openScreen("ChampionView", until);
  const { playerModel, towerContent } = UIMgr.Ins.getView(ChampionView)!.ui;
  const top = (): number => towerContent.dataProvider[0].cfg.id;
  const cut = (of: MessageClass): void => void (game.server.world.faults.cut = { after: 0, times: 1, of });
  cut(ChampionAchievementR_Champion_S2C);
  await waitAndTap("rewardBox");
  await closeReward();
  await until(() => top() === 20);
  const { y } = playerModel.node;
  await waitAndTap("挑 战");
  cut(ChampionBattleR_Champion_S2C);
  await waitAndTap("btn_challenge");
  await until(() => playerModel.node.y > y);
  expect([state().id, state().power, UIMgr.Ins.isOpen("BattleShellView")]).toEqual([12, 4, false]);
});

test("the trainer on the tower wears the skin that he has just put on", async () => {
  await openScreen("ChampionView", until);
  const { playerModel } = UIMgr.Ins.getView(ChampionView)!.ui;
  const before = playerModel.source;
  const { code } = SummonerDermaLO.rows.find(({ startDerma }) => !startDerma)!;
  SummonerModule.Ins.updateSummonerInfo({ ...SummonerModule.Ins.info, dermaCode: code });
  expect([playerModel.source === before, playerModel.source]).toEqual([false, SummonerUtils.getSummonerSkinPath(code)]);
});

test("challenges come back by the hour, and more are bought", async () => {
  const { world } = game.server;
  world.skipToWeekday(2);
  await until(() => Math.abs(TimerManager.Ins.getServerTime() - world.now) < 3);
  const { now } = world;
  Object.assign(state(), { power: 0, recoverDt: now - 2 * 3600 - 60 });
  expect(await outcome(ChampionProxy.Ins.ChampionRequest([]))).toBe(Outcome.Reply);
  expect([tower().challenges.power, Math.ceil(tower().championRecoveryCD / 3600)]).toEqual([2, 1]);
  expect(await outcome(ChampionProxy.Ins.BuyChallengeCountRequest({ num: 2 }, []))).toBe(Outcome.Reply);
  expect(tower().challenges.power).toBe(4);
  expect(await outcome(ChampionProxy.Ins.BuyChallengeCountRequest({ num: 4 }, []))).toBe(Outcome.Refused);
});

test("a floor tells who has passed it, and how", async () => {
  await goFurther();
  await outcome(tower().challenge());
  let passes: PassInfo[] = [];
  tower().addListener(ChampionModuleEventType.GetPassStageInfoRResponse, (_event, [all]) => void (passes = all));
  expect(await outcome(ChampionProxy.Ins.GetPassStageInfoRequest({ id: 11 }, []))).toBe(Outcome.Reply);
  expect(passes.some(({ baseInfo }) => baseInfo?.playerId === game.demo.playerId)).toBe(true);
  const battle = new BattleVo(passes[0]!.record!.battle!);
  expect([battle.rounds.length, statisticsOf(battle.teams.get(0)!, battle).some(({ totalHurt }) => totalHurt > 0)]).toEqual([0, true]);
});
