import { describe, expect, test, vi } from "vitest";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { ScrollView } from "@/engine/components/ScrollView";
import { Occasions } from "@/module/common/Occasions";
import { HighPVPPlayerItemComp } from "@/module/higtPVP/comp/HighPVPPlayerItemComp";
import { EliminationArenaEventType as Event } from "@/module/higtPVP/comp/EliminationArenaEventType";
import { EliminationArenaModule } from "@/module/higtPVP/EliminationArenaModule";
import { HighPVPBattleAllView } from "@/module/higtPVP/HighPVPBattleAllView";
import { matchesOf } from "@/module/higtPVP/HighPVPChampionView";
import { EEliminationArenaStage_Common_Enum as Stage, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { openTime } from "@/rules/eliminationArena";
import { DAY, HOUR } from "@/rules/serverZone";
import { calendar } from "../../server/tournament/season";
import { onScreen, until } from "../support/client";
import { settled, skipTime, startGame, waitAndTap } from "../support/game";
import { step, tap } from "../support/scene";
import { tryTap } from "../support/walk";

const arena = () => EliminationArenaModule.Ins;

/** Begins on a day of the season, from 1. */
const startOn = (day: number, hour: number) =>
  startGame("demo", () => arena().getPVPSeasonNum(), ({ world }) => {
    const next = openTime(world.now, calendar());
    const opening = next < world.now ? next + 28 * DAY : next;
    world.skipTime(opening + (day - 1) * DAY + hour * HOUR - world.now);
  });

describe("on the first morning", () => {
  const game = startOn(1, 5.9);

  test("groups are drawn until six; then matches are fought, and tell their result after three minutes", async () => {
    JumpMgr.Ins.jumpTo(Feature.EliminationArena);
    await waitAndTap("进入大会");
    expect(game.notices.at(-1)).toBe("分组中");
    const onNews = vi.fn();
    arena().addListener(Event.DataUpdate, onNews);
    await skipTime(0.1 * HOUR + 10);
    // The screen begins with the player's own matches only if these are known.
    await until(() => onNews.mock.calls.length);
    await waitAndTap("进入大会");
    await until(() => tryTap("战斗中"));
    expect(tryTap("回 放")).toBe(false);
    await skipTime(180);
    await waitAndTap("回 放");
    await onScreen("BattleReplayView");
    UIMgr.Ins.close("BattleReplayView", true);
    // The next round is told ten minutes before.
    await skipTime(1.8 * HOUR);
    await until(() => tryTap("上一轮次:6:00开始"));
    // Who has slept through some finds them fought.
    await game.passTime(5 * HOUR);
    await until(() => tryTap("上一轮次:10:00开始"));
    await until(() => UIMgr.Ins.isOpen("BattleReplayView") || void tryTap("回 放"));
  });
});

describe("on a night between two stages", () => {
  startOn(4, 23.9);

  test("midnight leaves the bracket and the group that one looks at", async () => {
    JumpMgr.Ins.jumpTo(Feature.EliminationArena);
    await waitAndTap("进入大会", "当前赛程", "三十二强");
    const pages = UIMgr.Ins.getView("HighPVPMainView")!.root.getComponentInChildren(ViewStackComponent)!;
    const { tabBar } = pages.open(HighPVPBattleAllView).ui;
    const otherGroup = (tabBar.currentIndex + 1) % 8;
    await waitAndTap(`组${otherGroup + 1}`);
    const onNews = vi.fn();
    arena().addListener(Event.GetScheduleinfo, onNews);
    await skipTime(0.2 * HOUR);
    await until(() => onNews.mock.calls.length);
    await settled();
    expect([pages.isOpen(HighPVPBattleAllView), tabBar.currentIndex]).toEqual([true, otherGroup]);
  });
});

describe("on the last evening", () => {
  startOn(7, 20.1);

  test("the final is over once it has been fought, and whoever looks on sees the champion", async () => {
    JumpMgr.Ins.jumpTo(Feature.EliminationArena);
    await waitAndTap("进入大会", "赛程总览");
    const { root } = UIMgr.Ins.getView("HighPVPMainView")!;
    const champion = (): number | undefined => root.getComponentInChildren(HighPVPPlayerItemComp)?.data.playerId;
    await until(() => arena().scheduleInfo());
    expect(champion()).toBeUndefined();
    // A badge returns to its size after a touch.
    const { node } = root.getComponentInChildren(HighPVPPlayerItemComp)!.ui.icon;
    const { width } = node.worldRect;
    tap(node);
    step(0.2);
    expect(node.worldRect.width).toBeCloseTo(width);
    // The champion's place comes first, then those of the last two, four and eight.
    const places = (): unknown[] => root.getComponentsInChildren(HighPVPPlayerItemComp).slice(0, 15).map(({ data }) => data.playerId);
    const before = places();
    // Who had no rival has gone on, too, even twice.
    const [,,, lucky] = before;
    for (const match of [matchesOf(Stage.Elimination8)[0], matchesOf(Stage.Elimination16)[before.indexOf(lucky, 7) - 7]]) {
      Object.assign(match!, { challenger: 0, beChallenger: lucky, teamBattleRecords: undefined });
    }
    arena().dispatchEvent(Event.GetScheduleinfo);
    expect(places()).toEqual(before);
    await skipTime(0.1 * HOUR);
    await until(champion);
    await waitAndTap("btn_close");
    await until(() => tryTap("已结束"));
  });

  test("new data leave the part of the bracket that one looks at", async () => {
    JumpMgr.Ins.jumpTo(Feature.EliminationArena);
    await waitAndTap("进入大会", "赛程总览");
    await settled();
    const scroll = UIMgr.Ins.getView("HighPVPMainView")!.root.getComponentsInChildren(ScrollView).find(({ horizontal }) => horizontal)!;
    scroll.scrollToOffset({ x: 100 });
    arena().askData();
    await settled();
    expect(scroll.offsetX).toBe(100);
  });

  test("the winners wait for their names, if these are just asked for again", async () => {
    const offers: (() => boolean)[] = [];
    Occasions.Ins.offer = (view, isDue) => void (view === "highPVPEndRankView" && offers.push(isDue));
    await skipTime(0.9 * HOUR + 10);
    await until(() => offers.length);
    arena().askData();
    const { length } = offers;
    expect(offers.map((isDue) => isDue())).not.toContain(true);
    await until(() => offers.length > length);
    expect(offers.at(-1)!()).toBe(true);
  });

  test("the winners are shown once, after the final", async () => {
    let shown = 0;
    Occasions.Ins.offer = (view, isDue) => void (view === "highPVPEndRankView" && isDue() && shown++);
    expect(arena().winnersOf(arena().getPVPSeasonNum())).toBeUndefined();
    await skipTime(0.9 * HOUR + 10);
    await until(() => shown);
    await skipTime(4 * HOUR);
    await until(() => !arena().checkPVPIsOpen());
    JumpMgr.Ins.jumpTo(Feature.EliminationArena);
    await waitAndTap("跨服竞技场");
    await until(() => UIMgr.Ins.isOpenAndShowed("SeasonArenaMainView"));
    expect(shown).toBe(1);
  });
});
