import { beforeEach, expect, test, vi } from "vitest";
import { QualifyingLevelLO } from "@/config/arena";
import { ConstLO } from "@/config/preload";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { GameSprite } from "@/extension/game/GameSprite";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "@/module/battle/BattleModule";
import type { BattleVo } from "@/module/battle/vos/BattleVo";
import { PromotionState } from "@/module/qualifying/QualifyingEnum";
import { QualifyingMainViewPromotionItem } from "@/module/qualifying/QualifyingMainViewPromotionItem";
import { QualifyingMatchView } from "@/module/qualifying/QualifyingMatchView";
import { QualifyingModule } from "@/module/qualifying/QualifyingModule";
import { QualifyingRcordView } from "@/module/qualifying/QualifyingRcordView";
import type { QualifyHonourRankView } from "@/module/qualifying/QualifyHonourRankView";
import { QualifyingStageItem } from "@/module/qualifying/QualifyingStageItem";
import { WalletModule } from "@/module/wallet/WalletModule";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { EMailType_Mail_Enum as MailKind } from "@/proxy/proto/MailProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { StartMatchR_Qualifying_S2C, ThumbsUpPlayerR_Qualifying_S2C } from "@/proxy/proto/QualifyingProto";
import { QualifyingProxy } from "@/proxy/proxy/QualifyingProxy";
import { CHALLENGES } from "@/rules/qualifying";
import { DAY } from "@/rules/serverZone";
import { mailbox } from "../../server/mails";
import { standingOf } from "../../server/modes/ladder";
import { rows } from "../../server/tables";
import { onScreen, until } from "../support/client";
import { answered, diamonds, holdAnswers, outcome, settled, startGame, triggerOn, waitAndTap } from "../support/game";
import { openScreen } from "../support/screens";
import { tryTap } from "../support/walk";

/** The first season began so many days ago, for the server and the client. Each lasts 28 days, then 7 days are a pause. */
function beginSeasons(days: number, now = Math.floor(Date.now() / 1000)): void {
  const constValue = JSON.stringify([now - days * DAY, 28, 7]);
  for (const row of [rows(ConstLO).get("ServerQualifyingDt"), ConstLO.get("ServerQualifyingDt")]) {
    if (row) vi.spyOn(row, "constValue", "get").mockReturnValue(constValue);
  }
}

// The server's ladder never goes back to an earlier season.
beforeEach(() => beginSeasons(1));
const season = () => QualifyingModule.Ins;
const game = startGame("demo", () => season().info);
const standing = () => standingOf(game.demo, game.server.world);
const { Reply, Refused } = Outcome;

async function since(days: number): Promise<void> {
  beginSeasons(days, game.server.world.now);
  await outcome(QualifyingProxy.Ins.GetClientInfoRequest());
}

test("a player meets a rival, and sees what the battle has changed only after its result", async () => {
  await since(1);
  const before = season().level;
  await openScreen("QualifyingMainView", until);
  const badge = UIMgr.Ins.getView("QualifyingMainView")!.getElm("stage")!.getComponent(QualifyingStageItem)!;
  let battle = "";
  BattleMgr.Ins.addListener(BattleType.EBattleTypeQualifying, (_event, [uuid]) => void (battle = uuid));
  await until(() => tryTap("开始匹配"));
  await onScreen("QualifyingMatchView");
  await until(() => UIMgr.Ins.getView(QualifyingMatchView)!.ui.matching.active);
  await until(() => battle);
  expect(UIMgr.Ins.isOpen("BattleShellView")).toBe(false);
  // Whatever has come of it.
  standing().level = before + 1;
  Object.assign(season().info!, { level: before + 1 });
  await onScreen("BattleShellView");
  expect([badge.level, season().info!.cBattleTimes]).toEqual([before, CHALLENGES - 1]);
  BattleMgr.Ins.endBattle(battle);
  expect(badge.level).toBe(before + 1);
  await onScreen("QualifyingLevelUpdateView");
});

test("the flag of a promotion series flashes before the player rises", async () => {
  await since(1);
  const { code } = QualifyingLevelLO.rows.find(({ promotioTimes }) => promotioTimes)!;
  Object.assign(standing(), { level: code, series: [true] });
  await outcome(QualifyingProxy.Ins.GetClientInfoRequest());
  await openScreen("QualifyingMainView", until);
  const view = UIMgr.Ins.getView("QualifyingMainView")!;
  const flags = () => view.root.getComponentsInChildren(QualifyingMainViewPromotionItem).map(({ data }) => data!.state);
  await until(() => flags().length, 20);
  const { Succ, WaitBattle } = PromotionState;
  expect(flags()).toEqual([Succ, WaitBattle, WaitBattle]);
  season().updateOldInfo(season().info);
  Object.assign(standing(), { level: code + 1, series: [] });
  await outcome(QualifyingProxy.Ins.GetClientInfoRequest());
  const battle = { battleType: BattleType.EBattleTypeQualifying, result: Result.EBattleResultWin } as BattleVo;
  BattleModule.Ins.dispatchEvent(BattleModuleEventType.BattleDataRemoved, battle);
  await until(() => flags()[1] === Succ, 30);
  await onScreen("QualifyingLevelUpdateView");
  expect(flags()).toEqual([]);
});

test.each([
  ["before the server has answered", () => UIMgr.Ins.getView("QualifyingMatchView")?.isInit],
  ["as the rival shows", () => season().oldInfo],
  ["in the midst of the battle", () => UIMgr.Ins.isOpenAndShowed("BattleShellView")],
])("who leaves a match by the back key, %s, has what it pays", async (_when, isThen) => {
  await since(1);
  await openScreen("QualifyingMainView", until);
  const { EPropertyTypeArena: coin } = Currency;
  const coins = (): number[] => [WalletModule.Ins.getCurrency(coin), game.demo.holdings.money[coin]!];
  const [before = 0] = coins();
  triggerOn("QualifyingMainView", "btn_match");
  await until(isThen);
  SDKMgr.Ins.androidBackBtn();
  await until(() => coins()[1]! > before && !UIMgr.Ins.isOpen("QualifyingMatchView"));
  await until(() => {
    if (["BattleShellView", "CommonRewardView"].some((name) => UIMgr.Ins.isOpenAndShowed(name))) SDKMgr.Ins.androidBackBtn();
    return coins()[0]! > before;
  });
  expect(coins()[0]).toBe(coins()[1]);
});

test("a match whose answer is lost has counted once", async () => {
  await since(1);
  const battles = season().info!.battleRecordL!.length;
  await openScreen("QualifyingRcordView", until);
  game.server.world.faults.cut = { after: 0, times: 1, of: StartMatchR_Qualifying_S2C };
  expect(await outcome(QualifyingProxy.Ins.StartMatchRequest([]))).not.toBe(Reply);
  await until(() => season().info?.cBattleTimes === CHALLENGES - 1);
  expect([season().level, season().oldInfo]).toEqual([standing().level, undefined]);
  expect(season().info!.battleRecordL!.length).toBe(battles + 1);
  expect(UIMgr.Ins.getView(QualifyingRcordView)!.ui.recordList.dataProvider.length).toBe(battles + 1);
});

test("who leaves a match and asks for one again before the answer has one battle, and sees its rival", async () => {
  await since(1);
  await openScreen("QualifyingMainView", until);
  const letThrough = holdAnswers();
  for (let i = 0; i < 2; i++) {
    UIMgr.Ins.close("QualifyingMatchView", true);
    triggerOn("QualifyingMainView", "btn_match");
    await onScreen("QualifyingMatchView");
  }
  letThrough();
  const { rivalInfo } = UIMgr.Ins.getView(QualifyingMatchView)!.ui;
  await until(() => rivalInfo.node.active);
  await answered();
  expect(season().info!.cBattleTimes).toBe(CHALLENGES - 1);
});

test("what the season brings is had once: the day's battles, a stage, the idle hours, one like for each player", async () => {
  await since(1);
  const coins = (): number => game.demo.holdings.money[Currency.EPropertyTypeArena] ?? 0;
  const idle = () => QualifyingProxy.Ins.ReceiveHangUpRewardsRequest();
  const twice = async (ask: () => SentRequest): Promise<Outcome[]> => [await outcome(ask()), await outcome(ask())];
  standing().level = 5;
  await outcome(QualifyingProxy.Ins.GetClientInfoRequest());
  game.server.world.skipTime(3600);
  const before = coins();
  expect(await twice(idle)).toEqual([Reply, Refused]);
  const full = coins() - before;
  expect(full).toBeGreaterThan(0);
  expect(await outcome(QualifyingProxy.Ins.ReceiveBattleTimesRewardRequest({ id: 1 }))).toBe(Refused);
  // Whoever has stood higher has reached that stage.
  Object.assign(game.demo.records.Qualifying!, { topLevel: 12 });
  await outcome(QualifyingProxy.Ins.StartMatchRequest([]));
  expect(await twice(() => QualifyingProxy.Ins.ReceiveBattleTimesRewardRequest({ id: 1 }))).toEqual([Reply, Refused]);
  for (const code of [1, 2]) expect(await twice(() => QualifyingProxy.Ins.ReceiveHLevelRewardRequest({ code }))).toEqual([Reply, Refused]);
  expect(await outcome(QualifyingProxy.Ins.ReceiveHLevelRewardRequest({ code: 7 }))).toBe(Refused);

  const [first, ...others] = [...game.server.world.residentsOf(1)].reverse();
  const like = (playerId: number) => QualifyingProxy.Ins.ThumbsUpPlayerRequest({ playerId, times: 99 }, [1]);
  const likes = standingOf(first!, game.server.world).likes;
  expect(await twice(() => like(first!.playerId))).toEqual([Reply, Refused]);
  expect(standingOf(first!, game.server.world).likes).toBe(likes + 1);
  const rest = [];
  for (const { playerId } of others.slice(0, 5)) rest.push(await outcome(like(playerId)));
  expect(rest).toEqual([Reply, Reply, Reply, Reply, Refused]);

  // Days later there are battles again, and no more of the idle hours than there's room for.
  game.server.world.skipTime(2 * DAY);
  const rested = coins();
  expect([await outcome(idle()), coins() - rested, season().info!.cBattleTimes]).toEqual([Reply, full, CHALLENGES]);
});

test("in the pause nobody is matched; the next season begins lower, and pays anew", async () => {
  const reach = (): Promise<Outcome> => outcome(QualifyingProxy.Ins.ReceiveHLevelRewardRequest({ code: 1 }));
  await since(1);
  expect(await reach()).toBe(Reply);
  standing().level = 14;
  await since(30);
  expect([season().info!.cBattleTimes, await outcome(QualifyingProxy.Ins.StartMatchRequest([]))]).toEqual([0, Refused]);
  expect(standing().level).toBe(14);
  await since(36);
  expect([season().level, season().info!.cBattleTimes, await reach()]).toEqual([8, CHALLENGES, Reply]);
  // As it ends, its places are paid.
  const isPaid = (): boolean => mailbox(game.demo).mails.some(({ key }) => key === MailKind.EMailTypeServerQualifying);
  expect([isPaid(), game.server.world.skipTime(28 * DAY), isPaid()]).toEqual([false, 28 * DAY, true]);
});

test("who is out of battles can buy one, and has the rewards for all of the day's battles by one tap", async () => {
  await since(1);
  Object.assign(game.demo.records.Qualifying!, { fought: CHALLENGES });
  await outcome(QualifyingProxy.Ins.GetClientInfoRequest());
  await openScreen("QualifyingMainView", until);
  const before = diamonds();
  await waitAndTap("开始匹配", "兑换1次");
  expect([season().info!.cBattleTimes, diamonds() < before]).toEqual([1, true]);
  await waitAndTap("每日挑战", "领 取");
  await until(() => season().info!.battleTimesRewardL!.length === 3);
});

test("a player empties the full chest, watches a past battle again, and likes somebody of another server, once", async () => {
  await game.passTime(DAY);
  await since(1);
  await openScreen("QualifyingMainView", until);
  const full = UIMgr.Ins.getView("QualifyingMainView")!.getElm("img_full")!;
  await until(() => full.activeInHierarchy && full.scaleX > 1);
  const coins = (): number => WalletModule.Ins.getCurrency(Currency.EPropertyTypeArena);
  const before = coins();
  await waitAndTap("btn_chest", "领 取", "点击空白区域关闭", "btn_close");
  expect(coins()).toBeGreaterThan(before);
  await waitAndTap("对战记录", "回 放");
  await onScreen("BattleReplayView");
  for (const name of ["BattleReplayView", "QualifyingRcordView"]) UIMgr.Ins.close(name, true);
  await waitAndTap("荣耀殿堂", "第2赛区", "img_like", "点击空白区域关闭", "img_like");
  expect([season().getAddNum(), game.notices]).toEqual([1, ["今天已经点赞过该玩家啦，请明天再来"]]);
});

test("each zone's hall of honour is read from its top", async () => {
  await openScreen("QualifyHonourRankView", until);
  const { scrollerView } = UIMgr.Ins.getView<QualifyHonourRankView>("QualifyHonourRankView")!.ui.rankList;
  await settled();
  scrollerView.scrollToOffset({ y: 400 });
  expect(scrollerView.offsetY).toBeGreaterThan(0);
  await waitAndTap("第2赛区");
  expect(scrollerView.offsetY).toBe(0);
});

test("a like whose answer is lost is shown once the link is back", async () => {
  await since(1);
  await openScreen("QualifyingMainView", until);
  await waitAndTap("荣耀殿堂", "第2赛区");
  const liked = (): number => UIMgr.Ins.getView("QualifyHonourRankView")!.root.getComponentsInChildren(GameSprite)
    .filter(({ source, node }) => node.activeInHierarchy && source.endsWith("dianzan2")).length;
  expect(liked()).toBe(0);
  game.server.world.faults.cut = { after: 0, times: 1, of: ThumbsUpPlayerR_Qualifying_S2C };
  await until(() => tryTap("img_like"));
  await until(() => liked() === 1);
});
