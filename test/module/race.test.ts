import { expect, test, vi } from "vitest";
import { HangUpCompetitionInspireLO } from "@/config/hangup";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { GameLabel } from "@/extension/game/GameLabel";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleTorchModel } from "@/module/battle/component/BattleTorchModel";
import { CommonModule } from "@/module/common/CommonModule";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import type { AttrChange } from "@/module/hero/items/HeroUpgradeAttrItem";
import { HeroModule } from "@/module/hero/HeroModule";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { TeamFormationModule } from "@/module/teamFormation/TeamFormationModule";
import { TournamentModule, TournamentStageType as Stage } from "@/module/Tournament/TournamentModule";
import type { InspireView, InsprieSuccessView } from "@/module/Tournament/InspireView";
import { TournamentView } from "@/module/Tournament/TournamentView";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { InspireR_HangUpCompetition_S2C } from "@/proxy/proto/HangUpCompetitionProto";
import { HangUpCompetitionProxy } from "@/proxy/proxy/HangUpCompetitionProxy";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { HOUR } from "@/rules/serverZone";
import { raceOf } from "../../server/modes/race";
import { changeHoldings } from "../../server/Player";
import { onScreen, until } from "../support/client";
import { closeReward, holdAnswers, outcome, reconnected, settled, startGame, waitAndTap, waitAndTrigger } from "../support/game";
import { tryTap } from "../support/walk";

const race = (): TournamentModule => TournamentModule.Ins;
/** On a Monday at midnight. */
const game = startGame("demo", () => race().info && HangUpModule.Ins.battleData.uuid, undefined, 1);

const pass = (hours: number): Promise<void> => game.passTime(hours * HOUR);
const own = () => raceOf(game.demo, game.server.world);
/** Lets the team race until `holds` does. Battles last by the server's clock, so that has to go on. */
const raced = (holds: () => unknown): Promise<void> => until(() => (game.server.world.skipTime(1), holds()));

const isRewardDue = (): boolean => NoticeMgr.Ins.isNoticeShow(NoticeType.TournamentReward);

test("a reward that waits has a dot from the login on", async () => {
  own().record = 7;
  race().askData();
  await until(isRewardDue);
});

test("whoever gets a place after all takes part, though none was left before", async () => {
  await pass(10.5);
  race().saveTournamentSaveData(true);
  await outcome(race().EnrolRequest()!);
  await pass(72);
  expect(race().isRacing).toBe(true);
});

test("a boost whose answer was lost isn't offered again: the next tap would pay for another one", async () => {
  await pass(10.5);
  await outcome(race().EnrolRequest()!);
  await pass(72);
  UIMgr.Ins.open("InspireView", UILayerType.View);
  await onScreen("InspireView");
  const { gp_rewards } = UIMgr.Ins.getView<InspireView>("InspireView")!.ui;
  game.server.world.faults.cut = { after: 0, times: 1, of: InspireR_HangUpCompetition_S2C };
  await waitAndTrigger("InspireView", "btn_up");
  await until(() => own().level);
  await reconnected();
  await until(() => (gp_rewards.dataProvider[0] as AttrChange).leftAttr === own().level);
});

test("who taps again before a place or a boost is given is told to wait, and pays for one", async () => {
  const tapTwice = async (screen: string, button: string): Promise<void> => {
    await onScreen(screen);
    await settled();
    const letThrough = holdAnswers();
    for (const _tap of [1, 2]) expect(tryTap(button)).toBe(true);
    letThrough();
  };
  await pass(10.5);
  JumpMgr.Ins.jumpTo(Feature.HangUpCompetition);
  await tapTwice("TournamentEntranceView", "enterBtn");
  await until(() => race().SignUpStage);
  await pass(72);
  UIMgr.Ins.open("InspireView", UILayerType.View);
  await tapTwice("InspireView", "btn_up");
  await onScreen("InsprieSuccessView");
  // A fortress war that ends in the days that pass may still be asked for.
  const notices = game.notices.filter((notice) => notice !== "目标不存在");
  expect([own().level, notices]).toEqual([1, ["操作频繁", "操作频繁"]]);
});

test("the way back to the race has its red dot also after a look at all modes", async () => {
  await pass(100);
  Object.assign(own(), { hadEnrolled: true, record: 7 });
  race().askData();
  const hasDot = (): boolean => !!UIMgr.Ins.getView("HangUpView")!.getElm("btn_tournament")!.find("notice_img_obj");
  await until(hasDot);
  UIMgr.Ins.open("CommonEntranceView", UILayerType.FullScreen);
  await onScreen("CommonEntranceView");
  UIMgr.Ins.close("CommonEntranceView", true);
  await until(hasDot, 10);
});

test("signed up on Monday, the team races by itself from Thursday on, behind all screens and on its own", async () => {
  await pass(10.5);
  JumpMgr.Ins.jumpTo(Feature.HangUpCompetition);
  await waitAndTap("报名参赛");
  await until(() => race().SignUpStage);
  await waitAndTap("btn_close");
  await pass(71.5);
  await until(() => race().battleData.uuid);
  const { round = 1 } = race().challengeInfo!;
  expect(UIMgr.Ins.isOpen(TournamentView)).toBe(false);
  await until(() => BattleMgr.Ins.liveRoot.children.length);
  await raced(() => race().challengeInfo!.round! > round);

  CommonModule.Ins.switchMainState(Feature.Risk);
  await until(() => race().battleData.uuid);
  await waitAndTap("btn_tournament");
  await onScreen(TournamentView);
  expect(BattleMgr.Ins.liveRoot.children.length).toBe(0);
  expect(TeamFormationModule.Ins.getUuid2PosMap(Feature.HangUpCompetition)).toEqual(HeroModule.Ins.getUuid2BattlePosMap());
  // Coins that come in meanwhile don't change what the button has said.
  await waitAndTap("hearten_btn");
  TestProxy.Ins.addItemRequest({ code: 34401001, num: 1000 });
  await closeReward();
  await waitAndTap("btn_up");
  await until(() => own().level);
  expect(own().level).toBe(1);
  // The answer to an earlier tap, which has come late.
  const success = (): InsprieSuccessView => UIMgr.Ins.getView<InsprieSuccessView>("InsprieSuccessView")!;
  await until(() => success()?.isClickMaskerToClose);
  race().InspireRequest(1);
  await until(() => own().level === 2 && !success()?.isClickMaskerToClose);
  await until(() => success()?.isClickMaskerToClose, 20);
  await until(() => (UIMgr.Ins.close("InsprieSuccessView"), UIMgr.Ins.close("InspireView"), !UIMgr.Ins.isOpen("InspireView")));
  // The last level isn't celebrated.
  own().level = HangUpCompetitionInspireLO.store.length - 1;
  race().askData();
  await until(() => race().InspireInfo.level === own().level);
  await waitAndTap("hearten_btn");
  await onScreen("InspireView");
  changeHoldings(game.demo, { items: { 34401001: 1000 } });
  race().InspireRequest(1);
  await until(() => !UIMgr.Ins.isOpen("InspireView"));
  expect(UIMgr.Ins.isOpen("InsprieSuccessView")).toBe(false);

  // A boss whose chapter has a picture. A battle has just begun, so that none ends before the answer.
  const { uuid } = race().battleData;
  await until(() => race().battleData.uuid && race().battleData.uuid !== uuid);
  Object.assign(own(), { sectionId: 20, round: 1, record: 19, targeted: [5, 10, 15] });
  race().askData();
  await until(() => race().sectionId === 20);
  race().reBattle();
  await onScreen("HangupSectionPassView");
  expect(own().record).toBe(19);
  UIMgr.Ins.close("HangupSectionPassView");
  await raced(() => race().challengeInfo!.record === 20);
  await waitAndTap("node_reward", "领 取", "点击空白区域关闭", "btn_close", "btn_close");
  expect(own().targeted).toContain(20);
  await until(() => BattleMgr.Ins.liveRoot.children.length === 1);

  JumpMgr.Ins.jumpTo(Feature.HangUpCompetition);
  await onScreen(TournamentView);
  own().targeted = [];
  race().askData();
  await until(isRewardDue);
  await pass(85);
  await onScreen("TournamentEntranceView");
  expect([race().battleData.uuid, race().GetTournamentStage()]).toEqual(["", Stage.endStage]);
  // The letter has brought it.
  await until(() => !isRewardDue());
  await pass(2);
  race().askData();
  await until(() => !race().SignUpStage);
  // How it ended can be read until the next match.
  const place = UIMgr.Ins.getView("TournamentEntranceView")!.getElm("lb_place")!;
  await until(() => place.active && place.getComponent(GameLabel)!.string.startsWith("上次比赛"));
});

test("who joins late finds rivals, or no place any more; a report whose answer is lost counts once", async () => {
  const { world } = game.server;
  await pass(100);
  JumpMgr.Ins.jumpTo(Feature.HangUpCompetition);
  await waitAndTrigger("TournamentEntranceView", "enterBtn");
  await until(() => UIMgr.Ins.getView("TournamentEntranceView")!.getElm("lb_registered")!.active);
  expect([race().CurStage, race().battleData.uuid]).toEqual([Stage.waitStage, ""]);
  await onScreen(TournamentView);
  await until(() => race().battleData.uuid);

  // A dish and an advertisement for this team, not for that of the stages.
  const torch = () => UIMgr.Ins.getView(TournamentView)!.root.getComponentInChildren(BattleTorchModel)!;
  await until(() => torch()?.food_pop_icon!.source);
  const food = torch().food_pop_icon!.source;
  UIMgr.Ins.open("HangupTorchView", UILayerType.View, { battleType: race().battleType });
  await waitAndTap("投 喂");
  await until(() => race().torochEnableCode);
  expect([!!own().turret, HangUpModule.Ins.torochEnableCode]).toEqual([true, 0]);
  await until(() => torch().lb_time!.string);
  expect(torch().food_pop_icon!.source).not.toBe(food);
  SDKMgr.Ins.dispatchEvent(SDKMgrEvents.AdWatchDone, { ad_position: ADV_FUNTION_NAME.TourName });
  await until(() => race().advInfo?.watchAdTimes === 1);

  Object.assign(own(), { sectionId: 21, round: 1 });
  const resumed = [HangUpCompetitionProxy.Ins, HangUpSystemProxy.Ins].map((one) => vi.spyOn(one, "RequestStartTurretRequest"));
  world.faults.cut = { after: 0, times: 1 };
  await until(() => !world.faults.cut?.times);
  const { round } = own();
  await until(() => race().battleData.uuid && race().challengeInfo!.round === own().round);
  expect(own().round).toBeLessThanOrEqual(round + 1);
  await until(() => resumed.every(({ mock }) => mock.calls.length));

  // Once that has burnt down, the trainer asks for more.
  await pass(1);
  await until(() => !torch().lb_time!.string && torch().food_pop_icon!.source === food);
});
