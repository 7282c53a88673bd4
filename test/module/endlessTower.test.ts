import { expect, test, vi } from "vitest";
import { StaircaseTowerLO } from "@/config/pve";
import { UIMgr } from "@/core/manager/UIMgr";
import { newUnlockResult, UnlockMgr } from "@/core/manager/UnlockMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { Stage } from "@/engine/Stage";
import type { RewardRow } from "@/module/activity/Act363GrowViewItem";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "@/module/battle/BattleModule";
import type { RewardCell } from "@/module/common/CommonRewardBaseItem";
import type { CommonRewardPreviewView } from "@/module/common/CommonRewardPreviewView";
import { CommonStageInfoView } from "@/module/common/CommonStageInfoView";
import type { EndlessTowerDayRewView } from "@/module/endlessTower/EndlessTowerDayRewView";
import { EndlessTowerLevelRewView } from "@/module/endlessTower/EndlessTowerLevelRewView";
import { EndlessTowerModule } from "@/module/endlessTower/EndlessTowerModule";
import { EndlessTowerView } from "@/module/endlessTower/EndlessTowerView";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { EndlessTowerAchievementR_EndlessTower_S2C } from "@/proxy/proto/EndlessTowerProto";
import { EndlessTowerProxy } from "@/proxy/proxy/EndlessTowerProxy";
import { REWARD_STATUS } from "@/rules/rewardStatus";
import { DAY } from "@/rules/serverZone";
import { Outcome } from "@/extension/socket/SentRequest";
import { onScreen, until } from "../support/client";
import { openScreen } from "../support/screens";
import { closeReward, outcome, settled, skipTime, startGame, trigger, waitAndTap } from "../support/game";
import { tap } from "../support/scene";

const tower = () => EndlessTowerModule.Ins;
const TOWER = BattleType.EBattleTypeEndlessTower;

const game = startGame("demo", () => tower().challengeInfo);

test("the team climbs floor by floor until it is beaten, and then stays where it is", async () => {
  const results: (readonly [floor: number, result: Result])[] = [];
  BattleModule.Ins.addListener(BattleModuleEventType.ReceiveNewBattle, (_event, [uuid]) => {
    results.push([tower().level, BattleModule.Ins.getBattleByUUID(uuid as string)!.result]);
    BattleMgr.Ins.endBattle(uuid as string);
  });
  const before = tower().level;
  while (results.at(-1)?.[1] !== Result.EBattleResultLose) {
    const { length } = results;
    expect(await outcome(EndlessTowerProxy.Ins.EndlessTowerBattleRequest())).toBe(Outcome.Reply);
    await until(() => results.length > length);
  }
  const won = results.length - 1;
  await until(() => tower().level === before + won);
  expect(won).toBeGreaterThan(0);
});

test("a milestone and the day's reward are paid once, and their dots go out", async () => {
  const { EndlessTowerAchievement: milestone, EndlessTowerDayRew: daily, EndlessTowerEntrance: entrance } = NoticeType;
  const dots = (): boolean[] => [milestone, daily, entrance].map((key) => NoticeMgr.Ins.isNoticeShow(key));
  const open = [...tower().getAllAchievement().keys()].filter((id) => id <= tower().level && !tower().isAchievementClaimed(id));
  expect([open.length, dots()]).toEqual([1, [true, true, true]]);
  const [id] = open;
  const claims = [
    () => EndlessTowerProxy.Ins.EndlessTowerAchievementRequest({ id }),
    () => EndlessTowerProxy.Ins.EndlessTowerDailyRewardRequest(),
  ];
  for (const claim of claims) expect([await outcome(claim()), await outcome(claim())]).toEqual([Outcome.Reply, Outcome.Refused]);
  UIMgr.Ins.close("CommonRewardView", true);
  expect(dots()).toEqual([false, false, false]);
  expect(await outcome(EndlessTowerProxy.Ins.EndlessTowerAchievementRequest({ id: 30 }))).toBe(Outcome.Refused);
});

test("the day's reward is offered at midnight to who waits for it", async () => {
  await outcome(EndlessTowerProxy.Ins.EndlessTowerDailyRewardRequest());
  await openScreen("EndlessTowerDayRewView", until);
  const { btn_confirm } = UIMgr.Ins.getView<EndlessTowerDayRewView>("EndlessTowerDayRewView")!.ui;
  expect(btn_confirm.string).toBe("明日可领取");
  await skipTime(DAY);
  await until(() => btn_confirm.string === "领取", 10);
});

test("the trainer walks to the next guardian, goes back when nothing comes of it, and climbs after a win", async () => {
  await openScreen("EndlessTowerView", until);
  const { challengeBtn, summonerModel } = UIMgr.Ins.getView(EndlessTowerView)!.ui;
  const pass = (seconds: number): void => {
    for (let i = 0; i < seconds * 10; i++) Stage.Ins.step(0.1);
  };
  const place = (): number[] => [summonerModel.node.x, summonerModel.node.y].map(Math.round);
  const walk = async (): Promise<CommonStageInfoView> => {
    trigger(challengeBtn);
    pass(1.5);
    await onScreen("CommonStageInfoView");
    return UIMgr.Ins.getView(CommonStageInfoView)!;
  };
  pass(1);
  const home = place();
  const panel = await walk();
  expect([...panel.ui.enemies.data.list]).toHaveLength(3);
  expect(place()).not.toEqual(home);
  panel.close(true);
  expect(place()).toEqual(home);

  const { level } = tower();
  let uuid = "";
  BattleModule.Ins.addListener(BattleModuleEventType.ReceiveNewBattle, (_event, args) => void (uuid = args[0] as string));
  trigger((await walk()).ui.btn_challenge);
  await until(() => uuid && tower().level === level + 1);
  BattleModule.Ins.dispatchEvent(BattleModuleEventType.BattleViewClose, BattleModule.Ins.getBattleByUUID(uuid)!);
  pass(3);
  const [x, y] = place();
  expect([Math.sign(x!), y]).toEqual([-Math.sign(home[0]!), home[1]]);
});

test("a tap on a floor's chest shows all that it holds", async () => {
  await openScreen("EndlessTowerView", until);
  await settled();
  const { content } = UIMgr.Ins.getView(EndlessTowerView)!.ui;
  tap(content.getItemByIndex(content.dataProvider.length - tower().level - 1)!.find("rewItemNode")!);
  await onScreen("CommonRewardPreviewView");
  const cells = UIMgr.Ins.getView<CommonRewardPreviewView>("CommonRewardPreviewView")!.ui.list.dataProvider as RewardCell[];
  const { passReward } = StaircaseTowerLO.get(tower().level + 1)!;
  expect(cells.map(({ entityLoader: { type, code, num } }) => [type, code, num])).toEqual(passReward);
});

test("the way back skips a fight only for who may skip it", async () => {
  const isFighting = (): boolean => UIMgr.Ins.isOpenAndShowed("BattleShellView") && BattleMgr.Ins.getRuntime(TOWER).isInBattle;
  const unlocks = vi.spyOn(UnlockMgr.Ins, "checkPass").mockReturnValue({ ...newUnlockResult(), allow: false });
  await outcome(EndlessTowerProxy.Ins.EndlessTowerBattleRequest());
  await until(isFighting);
  SDKMgr.Ins.androidBackBtn();
  expect(isFighting()).toBe(true);
  unlocks.mockRestore();
  SDKMgr.Ins.androidBackBtn();
  await onScreen("BattleResultView");
  UIMgr.Ins.close("BattleResultView", true);
});

test.each([
  ["as it loads", () => UIMgr.Ins.isOpen("BattleShellView"), false],
  ["in its midst", () => UIMgr.Ins.isOpenAndShowed("BattleShellView") && BattleMgr.Ins.getRuntime(TOWER).isInBattle, true],
])("who takes the way back out of a fight, %s, leaves it for good", async (_when, isThen, isResultShown) => {
  const left = vi.fn();
  BattleModule.Ins.addListener(BattleModuleEventType.BattleViewClose, left);
  await outcome(EndlessTowerProxy.Ins.EndlessTowerBattleRequest());
  await until(isThen);
  SDKMgr.Ins.androidBackBtn();
  // What it has brought is seen either way.
  await onScreen(isResultShown ? "BattleResultView" : "CommonRewardView");
  SDKMgr.Ins.androidBackBtn();
  await until(() => !UIMgr.Ins.isOpen("BattleShellView") && !UIMgr.Ins.isOpen("BattleResultView"));
  expect([left.mock.calls.length, BattleMgr.Ins.getRuntime(TOWER).hasBattle()]).toEqual([1, false]);
});

test("a tap on a floor's reward claims that one alone, and once, over a lost link, too", async () => {
  const state = game.demo.records.EndlessTower as { level: number; achieved: number[] };
  Object.assign(state, { level: 22, achieved: [] });
  await outcome(EndlessTowerProxy.Ins.EndlessTowerRequest());
  await openScreen("EndlessTowerLevelRewView", until);
  game.server.world.faults.cut = { after: 0, times: 1, of: EndlessTowerAchievementR_EndlessTower_S2C };
  await waitAndTap("领 取");
  await closeReward();
  const { list } = UIMgr.Ins.getView(EndlessTowerLevelRewView)!.ui;
  const taken = (): RewardRow[] => (list.dataProvider as RewardRow[]).filter((row) => row.state === REWARD_STATUS.RECEIVED);
  await until(() => taken().length);
  expect([state.achieved, taken().map(({ id }) => id)]).toEqual([[5], [5]]);
});
