import { expect, test } from "vitest";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { GameButton } from "@/extension/game/GameButton";
import { EliminationArenaEventType as Event } from "@/module/higtPVP/comp/EliminationArenaEventType";
import { HighPVPBattleListItemComp } from "@/module/higtPVP/comp/HighPVPBattleListItemComp";
import { EliminationArenaModule } from "@/module/higtPVP/EliminationArenaModule";
import type { HighPVPBattleRecordView } from "@/module/higtPVP/HighPVPBattleRecordView";
import { matchesOf } from "@/module/higtPVP/HighPVPChampionView";
import { HighPVPGuessItemComp } from "@/module/higtPVP/HighPVPGuessView";
import { HighPVPHistoryRankItemComp } from "@/module/higtPVP/HighPVPHistoryRankView";
import type { HighPVPPopView } from "@/module/higtPVP/HighPVPPopView";
import { PlayerModule } from "@/module/player/PlayerModule";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import {
  EliminationArenaThumbsUpR_EliminationArena_S2C, GetBattleListR_EliminationArena_S2C, GetRanksR_EliminationArena_S2C,
} from "@/proxy/proto/EliminationArenaProto";
import { openTime } from "@/rules/eliminationArena";
import { DAY, HOUR, startOfServerDay } from "@/rules/serverZone";
import { calendar } from "../../server/tournament/season";
import { onScreen, until } from "../support/client";
import { answered, holdAnswers, scrollAndTapCard, settled, skipTime, startGame, trigger, waitAndTap } from "../support/game";
import { at, tap } from "../support/scene";
import { openScreen, showScreen } from "../support/screens";
import { tryTap } from "../support/walk";

const arena = () => EliminationArenaModule.Ins;

/** The evening on which the last 32 meet, ten minutes into the hours of bets. */
const game = startGame("demo", () => arena().getSelfStage(), ({ world }) => {
  const next = openTime(world.now, calendar());
  const opening = next < world.now ? next + 28 * DAY : next;
  world.skipTime(opening + 2 * DAY + 18 * HOUR + 600 - world.now);
});

test("bets count until eight, then the matches are fought, and at nine the next stage begins before one's eyes", async () => {
  const stake = (): number | undefined => {
    const stakes = [...(arena()["cache"].bets?.playerInfo?.betPlayerId ?? [])].filter(([, chips]) => chips);
    return stakes[0]?.[1];
  };
  await waitAndTap("副本");
  await scrollAndTapCard("武神大会");
  await waitAndTap("进入大会", "布阵");
  expect(game.notices.at(-1)).toBe("已锁阵");
  await waitAndTap("竞猜对阵", "下注", "+10", "btn_buy");
  await until(() => stake() === 11);
  await waitAndTap("下注", "+10", "btn_buy");
  await until(() => stake() === 21);

  await waitAndTap("下注");
  await skipTime(2 * HOUR);
  await until(() => !UIMgr.Ins.isOpen("HighPVPGuessUseView"));
  await waitAndTap("BetBtnLeft");
  expect(game.notices.filter((text) => text === "竞猜已结束")).toHaveLength(2);
  await waitAndTap("当前赛程");
  expect(arena().getPVPCurStage()).toBe(Stage.Elimination32);
  await skipTime(HOUR);
  await until(() => arena().getPVPCurStage() === Stage.Elimination16);
  await waitAndTap("赛程总览");
  await until(() => arena().scheduleInfo()?.length === 3);
  expect(UIMgr.Ins.isOpenAndShowed("HighPVPMainView")).toBe(true);
  // The winners' packets would lie on the last group's tab.
  const arePacketsShown = (): boolean => UIMgr.Ins.getView("HighPVPMainView")!.getElm("packetBtn")!.activeInHierarchy;
  // The first request for them may have come before the matches were fought.
  arena()._requestRedBagData();
  await until(arePacketsShown);
  await waitAndTap("当前赛程", "三十二强");
  await until(() => !arePacketsShown());
});

test("who goes on without a fight has no rival, and his place in the group's bracket", async () => {
  await openScreen("HighPVPMainView", until);
  await settled();
  const { battleInfo } = arena().getPlayerBattleList(PlayerModule.Ins.playerId, Stage.Elimination32)!;
  Object.assign([...battleInfo.roundBattleInfos!].flatMap(({ records }) => [...records!]).at(-1)!, { beChallenger: 0 });
  arena().dispatchEvent(Event.DataUpdate);
  const { root } = UIMgr.Ins.getView("HighPVPMainView")!;
  const { rightName, rightSever, rightFight, rightFight2 } = root.getComponentInChildren(HighPVPBattleListItemComp)!.ui;
  expect([rightName, rightSever, rightFight, rightFight2].map(({ string }) => string)).toEqual(["轮空", "", "", ""]);
  await waitAndTap("赛程总览");
  await until(() => arena().scheduleInfo());
  const winners = (): unknown[] => {
    const lists = root.getComponentsInChildren(ScrollerListComponent).map(({ dataProvider }) => dataProvider[0]?.levels);
    return lists.find(Boolean)[2];
  };
  const [first, ...others] = winners();
  expect([first, ...others].filter(Boolean)).toHaveLength(4);
  Object.assign(matchesOf(Stage.Elimination64)[0]!, { challenger: 0, beChallenger: first, teamBattleRecords: undefined });
  arena().dispatchEvent(Event.GetScheduleinfo);
  expect(winners()).toEqual([first, ...others]);
});

test("the captions below the buttons of one's own matches can be tapped, too", async () => {
  await openScreen("HighPVPMainView", until);
  for (const [button, screen] of [["hisBattleBtn", "HighPVPBattleRecordView"], ["hisGuessBtn", "HighPVPHisGuessView"]] as const) {
    tap(at(UIMgr.Ins.getView("HighPVPMainView")!.getElm(button)!.find("caption")!, 0, -8));
    await onScreen(screen);
    UIMgr.Ins.close(screen, true);
  }
});

test("who looks at past bets before the matches have come finds these afterwards", async () => {
  await openScreen("HighPVPMainView", until);
  await settled();
  const deliver = holdAnswers();
  for (const name of ["竞猜对阵", "hisGuessBtn"]) await until(() => tryTap(name));
  await onScreen("HighPVPHisGuessView");
  deliver();
  await answered();
  UIMgr.Ins.close("HighPVPHisGuessView", true);
  await until(() => tryTap("BetBtnLeft"));
});

test("whoever looks on as bets end learns how the matches went, and which come next", async () => {
  await openScreen("HighPVPMainView", until);
  await waitAndTap("竞猜对阵");
  const [card] = UIMgr.Ins.getView("HighPVPMainView")!.root.getComponentsInChildren(HighPVPGuessItemComp) as [HighPVPGuessItemComp];
  expect(card.data.battleData.battleResult).toBeUndefined();
  await game.passTime(2 * HOUR);
  await until(() => card.data.battleData.battleResult);
  await game.passTime(4 * HOUR);
  await until(() => !card.data.battleData.battleResult);
});

test("who has one match in the knockout is told that there is no other", async () => {
  arena()["cache"].info!.selfStage = arena().getPVPCurStage()!;
  await openScreen("HighPVPMainView", until);
  await until(() => tryTap("暂无对阵"));
});

test("new data leave the place in the ranking that one reads", async () => {
  await openScreen("HighPVPMainView", until);
  await waitAndTap("排行榜单");
  await settled();
  const lists = UIMgr.Ins.getView("HighPVPMainView")!.root.getComponentsInChildren(ScrollerListComponent);
  const { scrollerView } = lists.find(({ dataProvider }) => dataProvider.length === 64)!;
  scrollerView.scrollToOffset({ y: 300 });
  arena().askData();
  await settled();
  expect(scrollerView.offsetY).toBe(300);
});

test("a player's matches come with the next link if this one breaks", async () => {
  game.server.world.faults.cut = { after: 0, times: 1, of: GetBattleListR_EliminationArena_S2C };
  await openScreen("HighPVPBattleRecordView", until);
  const { list } = UIMgr.Ins.getView<HighPVPBattleRecordView>("HighPVPBattleRecordView")!.ui;
  await until(() => list.dataProvider.length);
});

test("a ranking shows only what it has asked for, and asks again if the link breaks", async () => {
  game.server.world.faults.cut = { after: 0, times: 1, of: GetRanksR_EliminationArena_S2C };
  await openScreen("HighPVPTeamScoreRankView", until);
  const list = UIMgr.Ins.getView("HighPVPTeamScoreRankView")!.getElm("content")!.getComponent(ScrollerListComponent)!;
  await until(() => list.dataProvider.length === 64);
  arena().getPVPRankInfo(3);
  await answered();
  expect(list.dataProvider).toHaveLength(64);
});

test("two teams can be hidden, as the server says", async () => {
  const hide = async (id: number): Promise<boolean[]> => {
    arena().hideTeamRequest(id);
    await answered();
    return [1, 2, 3].map((team) => arena().isHideTeam(team));
  };
  expect(await hide(1)).toEqual([true, false, false]);
  expect(await hide(9)).toEqual([true, false, false]);
  expect(await hide(2)).toEqual([true, true, false]);
  expect(await hide(3)).toEqual([true, true, false]);
  expect(game.notices.at(-1)).toBe("已有两支队伍隐藏布阵");
  expect(await hide(1)).toEqual([false, true, false]);
});

test("a like marks whom the answer names, also if two are tapped at once", async () => {
  await openScreen("HighPVPHistoryRankView", until);
  const hall = UIMgr.Ins.getView("HighPVPHistoryRankView")!;
  const places = ["useNode1", "useNode2", "useNode3"].map((name) => hall.getElm(name)!.getComponent(HighPVPHistoryRankItemComp)!);
  await until(() => places.every(({ data }) => data));
  for (const i of [1, 0]) trigger(places[i]!.ui.btn_like);
  await answered();
  const liked = (): boolean[] => places.map(({ data }) => (data as unknown as { isAdd: boolean }).isAdd);
  expect(liked()).toEqual([true, true, false]);
  // One whose answer is lost shows once the link is back.
  game.server.world.faults.cut = { after: 0, times: 1, of: EliminationArenaThumbsUpR_EliminationArena_S2C };
  trigger(places[2]!.ui.btn_like);
  await until(() => liked()[2]);
  trigger(hall.getElm("btn_close")!.getComponent(GameButton)!);
  await onScreen("HighPVPEntranceView");
});

test("whoever sleeps through an evening's bets and matches finds the next stage", async () => {
  const now = (): number => TimerManager.Ins.getServerTime();
  const isRight = (): boolean => arena().getPVPCurStage() === arena()._getCurStageByTime(now());
  await skipTime(startOfServerDay(now()) + DAY + 17 * HOUR - now());
  await until(isRight);
  await answered();
  await skipTime(5 * HOUR);
  await until(isRight);
});

test("at the entrance, the way to one's teams leaves the text free, and the countdown the trophy and the trainer", async () => {
  const opening = openTime(TimerManager.Ins.getServerTime() + 7 * DAY, calendar());
  const area = (part: string) => UIMgr.Ins.getView("HighPVPEntranceView")!.getElm(part)!.worldRect;
  await skipTime(opening - DAY - TimerManager.Ins.getServerTime());
  await openScreen("HighPVPEntranceView", until);
  await settled();
  const text = area("stageDescLb");
  expect(area("formationBtn").x).toBeGreaterThanOrEqual(text.x + text.width);
  await skipTime(DAY + HOUR);
  await until(() => UIMgr.Ins.getView("HighPVPEntranceView")!.getElm("timeNode")!.activeInHierarchy);
  const trophy = area("trophy");
  expect(area("timeNode").y).toBeGreaterThan(trophy.y + trophy.height);
});

test("an invitation names its season, though that is just asked for again", async () => {
  const season = `${arena().getPVPSeason()}赛季`;
  const deliver = holdAnswers();
  arena().askData();
  await until(showScreen("HighPVPPopView"));
  deliver();
  const { seaSonLb } = UIMgr.Ins.getView<HighPVPPopView>("HighPVPPopView")!.ui;
  await until(() => seaSonLb.string === season, 10);
});

test("the invitation leads whoever isn't in the field to the entrance, too", async () => {
  arena()["cache"].info!.selfStage = 0;
  const isShown = showScreen("HighPVPPopView");
  // A new level is told first.
  await until(() => (UIMgr.Ins.close("PlayerLevelUpPanel", true), isShown()));
  await waitAndTap("前往参与");
  await onScreen("HighPVPEntranceView");
});
