import { expect, test, vi } from "vitest";
import { EntranceTimeLO } from "@/config/system";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { Outcome } from "@/extension/socket/SentRequest";
import { GameLabel } from "@/extension/game/GameLabel";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BattleMgr } from "@/module/battle/BattleMgr";
import type { BattleResultView } from "@/module/battle/view/BattleResultView";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { RankConfig } from "@/module/rank/RankConfig";
import { SeasonArenaBattleRecordItem } from "@/module/season_arena/SeasonArenaBattleRecordView";
import { SeasonArenaChallengeItem } from "@/module/season_arena/SeasonArenaChallengeItem";
import { SeasonArenaModule } from "@/module/season_arena/SeasonArenaModule";
import { ServerArenaModule } from "@/module/serverArena/ServerArenaModule";
import { WalletModule } from "@/module/wallet/WalletModule";
import { MODULE_Common_Enum as Feature, ServerArenaType_Common_Enum as Zone } from "@/proxy/proto/CommonProto";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { ChallengeR_SeasonArena_S2C, type SBattleRecord_SeasonArena_S2C as BattleRecord } from "@/proxy/proto/SeasonArenaProto";
import { RankingProxy } from "@/proxy/proxy/RankingProxy";
import { SeasonArenaProxy } from "@/proxy/proxy/SeasonArenaProxy";
import { ServerArenaProxy } from "@/proxy/proxy/ServerArenaProxy";
import { ARENA, stakeOf, zoneOf } from "@/rules/arena";
import { DAY } from "@/rules/serverZone";
import { ranksFor } from "../../server/boards";
import { mailbox } from "../../server/mails";
import type { Holdings } from "../../server/Player";
import { onScreen, until } from "../support/client";
import { closeReward, expectSameHoldings, outcome, settled, startGame, waitAndTap } from "../support/game";
import { openScreen } from "../support/screens";

const [local, cross] = [() => SeasonArenaModule.Ins, () => ServerArenaModule.Ins];
// 3 is Wednesday: on Sunday evenings both are closed.
const game = startGame("demo", () => local().chalList.length && cross().chalList.length, undefined, 3);
const TICKET = 30000159;
const {
  EMailTypeSeasonArenaDailyRank: DAY_PLACE, EMailTypeSeasonArenaSeasonRank: WEEK_PLACE, EMailTypeServerArenaRankRewards: ZONE_PLACE,
  EMailTypeServerArenaDemotion: FALL, EMailTypeServerArenaRise: RISE,
} = Letter;
const held = (): Holdings => game.demo.holdings as Holdings;
/** Points by player, as the server has them. */
function points(): Map<number, number> {
  const { ranks = [] } = ranksFor(game.demo, game.server.world, RankType.RankingTypeSeasonArenaDaily);
  return new Map(Array.from(ranks, ({ playerBaseInfo, key }) => [playerBaseInfo!.playerId!, key!]));
}
const shownPoints = (): number => Number(UIMgr.Ins.getView("SeasonArenaMainView")!.getElm("_myScore")!.getComponent(GameLabel)!.string);

test("a duel moves the points of both, takes a ticket and can be seen again; with no ticket left another one is offered", async () => {
  await openScreen("SeasonArenaMainView", until);
  let [battle, shownAtFirst] = ["", 0];
  BattleMgr.Ins.addListener(local().battleType, (_event, [uuid]) => void ([battle, shownAtFirst] = [uuid, shownPoints()]));
  const { baseInfo } = local().chalList[0]!;
  const [before, tickets] = [points(), held().items[TICKET]!];
  await waitAndTap("挑 战", "btn_challenge");
  await until(() => battle);
  const change = points().get(game.demo.playerId)! - before.get(game.demo.playerId)!;
  expect(Math.abs(change)).toBeGreaterThan(0);
  expect(points().get(baseInfo!.playerId!)! - before.get(baseInfo!.playerId!)!).toBe(-change);
  expect([local().extInfo, held().items[TICKET], local().tickets]).toEqual([{ grade: change, tGrade: -change }, tickets - 1, tickets - 1]);
  await onScreen("BattleShellView");
  const texts = (): string[] => UIMgr.Ins.getView("BattleShellView")!.root.getComponentsInChildren(GameLabel).map(({ string }) => string);
  await until(() => texts().includes("狗头竞技场"));
  expect([shownAtFirst, shownPoints()]).toEqual([before.get(game.demo.playerId), local().points]);
  BattleMgr.Ins.endBattle(battle);
  await waitAndTap("对战记录", "回 放");
  await onScreen("BattleReplayView");
  for (const name of ["BattleReplayView", "SeasonArenaBattleRecordView"]) UIMgr.Ins.close(name, true);

  delete held().items[TICKET];
  held().money[1] = 0;
  Object.defineProperty(local(), "tickets", { value: 0 });
  await waitAndTap("挑 战", "btn_challenge");
  await onScreen("CommonBuyTimesPanel");
});

test.each([
  ["SeasonArenaRank", local],
  ["SeasonArenaReward", local],
  ["ServerArenaRank", cross],
  ["ServerArenaRewardNormal", cross],
  ["ServerArenaKingAreaView", cross],
])("%s isn't shown from before a duel", async (name, arena) => {
  const screen = name in RankConfig ? "CommonRankAndRewardPanel" : name;
  const [asked, { now }] = [vi.spyOn(RankingProxy.Ins, "GetCommonRankRequest"), Date];
  let seconds = 0;
  vi.spyOn(Date, "now").mockImplementation(() => now() + 1000 * seconds);
  const look = async (): Promise<number> => {
    seconds += 2;
    UIMgr.Ins.open(screen, UILayerType.View, { configName: name });
    await onScreen(screen);
    await settled();
    UIMgr.Ins.close(screen, true);
    return asked.mock.calls.length;
  };
  const before = [await look(), await look()];
  seconds += 2;
  const { grade } = arena().info!;
  arena().challenge(arena().chalList[0]!.baseInfo!.playerId!);
  await until(() => arena().info!.grade !== grade);
  expect([...before, await look()]).toEqual([1, 1, 2]);
});

test("a deleted rival hides none of the others", async () => {
  const [deleted, ...others] = local().chalList;
  local().updateRivals([{ grade: deleted!.grade }, ...others]);
  await openScreen("SeasonArenaMainView", until);
  await settled();
  const rows = UIMgr.Ins.getView("SeasonArenaMainView")!.root.getComponentsInChildren(SeasonArenaChallengeItem);
  expect(rows.map(({ ui }) => ui.playerName.string)).toEqual(others.map(({ baseInfo }) => baseInfo!.name));
});

test("a challenge needs as many tickets as it costs; where its item is unknown, the server decides", () => {
  const { tickets } = local();
  const constant = vi.spyOn(ConfigMgr, "getConstJson");
  const canPay = (costs: Triple[]): boolean => {
    constant.mockReturnValue(costs);
    local().onEnterGame();
    return local().canChallenge;
  };
  expect([canPay([[3, TICKET, tickets]]), canPay([[3, TICKET, tickets + 1]]), canPay([[99, TICKET, 1]])]).toEqual([true, false, true]);
});

test("the server takes only rivals that it has offered, and a challenge whose answer is lost once", async () => {
  const offered = new Set(local().chalList.map(({ baseInfo }) => baseInfo!.playerId));
  const other = game.server.world.residentsOf(1).find(({ playerId }) => !offered.has(playerId))!;
  expect(await outcome(SeasonArenaProxy.Ins.ChallengeRequest({ playerId: other.playerId }, []))).toBe(Outcome.Refused);
  const tickets = held().items[TICKET]!;
  game.server.world.faults.cut = { after: 0, times: 1, of: ChallengeR_SeasonArena_S2C };
  await outcome(SeasonArenaProxy.Ins.ChallengeRequest({ playerId: [...offered][0] }, []));
  await until(() => local().info?.dailyCount === 1);
  expect([held().items[TICKET], local().tickets, local().points]).toEqual([tickets - 1, tickets - 1, points().get(game.demo.playerId)]);
});

test("a player of another server is challenged by the day's count, to which a ticket adds one", async () => {
  const abroad = cross().chalList.find(({ baseInfo }) => baseInfo!.serverId !== 1)!;
  expect(await outcome(ServerArenaProxy.Ins.ChallengeRequest({ playerId: abroad.baseInfo!.playerId }, []))).toBe(Outcome.Reply);
  expect(cross().info!.dailyCount).toBe(ARENA.free - 1);
  const tickets = held().items[TICKET]!;
  expect(await outcome(ServerArenaProxy.Ins.UseCountItemRequest({ num: 1 }))).toBe(Outcome.Reply);
  expect([cross().info!.dailyCount, held().items[TICKET]]).toEqual([ARENA.free, tickets - 1]);
  expect(await outcome(ServerArenaProxy.Ins.UseCountItemRequest({ num: -1 }))).toBe(Outcome.Refused);
  // Nobody pays diamonds who has tickets.
  cross().buyMore();
  await until(() => held().items[TICKET] === tickets - 2);
});

test("of battles that are skipped each pays, also when the next result comes before the last one was closed", async () => {
  cross().isSkipBattle = true;
  const coins = (): number => held().money[Currency.EPropertyTypeArena]!;
  const before = coins();
  for (const left of [4, 3]) {
    cross().challenge(cross().chalList[0]!.baseInfo!.playerId!);
    await until(() => cross().info!.dailyCount === left && UIMgr.Ins.isOpenAndShowed("BattleResultView"));
  }
  await until(() => (UIMgr.Ins.close("BattleResultView"), !UIMgr.Ins.isOpen("BattleResultView")));
  expect(coins()).toBeGreaterThan(before);
  expect(WalletModule.Ins.getCurrency(Currency.EPropertyTypeArena)).toBe(coins());
});

test("a duel whose place another battle takes shows its points, and pays", async () => {
  await openScreen("SeasonArenaMainView", until);
  await settled();
  const before = shownPoints();
  const battles: string[] = [];
  for (const arena of [local(), cross()]) {
    BattleMgr.Ins.addListener(arena.battleType, (_event, [uuid]) => void battles.push(uuid));
    arena.challenge(arena.chalList[0]!.baseInfo!.playerId!);
  }
  await until(() => battles.length === 2);
  await onScreen("BattleShellView");
  UIMgr.Ins.close("BattleShellView", true);
  await until(() => shownPoints() !== before);
  expect(shownPoints()).toBe(local().points);
  await closeReward();
  await expectSameHoldings(game.demo);
});

test("a skipped duel tells its own points, also where the server sends them after it", async () => {
  cross().isSkipBattle = true;
  cross().extInfo = { grade: 7, tGrade: -7 };
  cross().challenge(cross().chalList[0]!.baseInfo!.playerId!);
  expect(cross().extInfo).toBeUndefined();
  await onScreen("BattleResultView");
  cross().extInfo = { grade: 23, tGrade: -23 };
  cross().updateInfo(cross().info);
  expect(UIMgr.Ins.getView<BattleResultView>("BattleResultView")!.ui.grade_lb_l.string).toBe("积分：+23");
});

test("across servers a battle's record tells its points; a missing result is no defeat, and a missing time no date", async () => {
  await openScreen("ServerArenaRecordPanel", until);
  await until(() => cross().records.length);
  const [{ attackBaseInfo, defenceBaseInfo }] = cross().records as [BattleRecord];
  cross().updateRecords([{ attackBaseInfo, defenceBaseInfo, attackKeyStr: '{"pKey":1,"rKey":3}' }]);
  const row = () => UIMgr.Ins.getView("ServerArenaRecordPanel")!.root.getComponentsInChildren(SeasonArenaBattleRecordItem)[0]?.ui;
  await until(() => row()?.leftText.string.includes("(+2)"));
  const { leftRetLable, rightRetLable, battleDate } = row()!;
  expect([leftRetLable, rightRetLable, battleDate].map(({ string }) => string)).toEqual(["", "", ""]);
});

test("the demo account's past battles have led to its points", async () => {
  await outcome(SeasonArenaProxy.Ins.GetBattleRecordRequest());
  const records = [...local().records].sort((a, b) => b.battleDt! - a.battleDt!);
  const own = records.map(({ attackBaseInfo, attackKeyStr, defenceKeyStr }) => {
    const key = attackBaseInfo!.playerId === game.demo.playerId ? attackKeyStr : defenceKeyStr;
    return JSON.parse(key!) as { pKey: number; rKey: number };
  });
  expect(own.map(({ rKey }) => rKey)).toEqual([local().points, ...own.slice(0, -1).map(({ pKey }) => pKey)]);
});

test("from Sunday evening on the arenas rest, and call nobody", async () => {
  const { world } = game.server;
  const dots = (): boolean[] => [NoticeType.seasonArena, NoticeType.ServerArena].map((key) => NoticeMgr.Ins.isNoticeShow(key));
  await until(() => dots().every(Boolean));
  const before = world.now;
  world.skipToWeekday(7);
  world.skipTime(23 * 3600);
  TimerManager.Ins.shift(world.now - before);
  TimerManager.Ins.checkEntranceTime();
  await until(() => !dots().some(Boolean));
  const { playerId } = local().chalList[0]!.baseInfo!;
  expect(await outcome(SeasonArenaProxy.Ins.ChallengeRequest({ playerId }, []))).toBe(Outcome.Refused);
  expect(game.notices).toContain("竞技场休息中，周一再来吧");
});

test("where a server has no timetable for the arenas, their page opens without a countdown", async () => {
  vi.spyOn(EntranceTimeLO.get(Feature.SeasonArena)!, "timeConfig", "get").mockReturnValue(null);
  await openScreen("SeasonArenaMainView", until);
  expect(UIMgr.Ins.getView("SeasonArenaMainView")!.getElm("time")!.active).toBe(false);
});

test("a midnight pays the day's place, a Monday those of the week", () => {
  const { sessions, world } = game.server;
  // Nobody is challenged meanwhile, nor comes so to another zone.
  for (const session of sessions) session.leave();
  const letters = (): number[] => {
    const come = mailbox(game.demo).mails.splice(0);
    return come.map(({ key }) => key).filter((key) => [DAY_PLACE, WEEK_PLACE, ZONE_PLACE, FALL, RISE].includes(key)).sort();
  };
  world.skipToWeekday(6);
  letters();
  world.skipTime();
  expect(letters()).toEqual([DAY_PLACE]);
  world.skipTime();
  expect([letters(), zoneOf(cross().info!.grade!)]).toEqual([[DAY_PLACE, WEEK_PLACE, ZONE_PLACE, RISE], Zone.Master]);
  // A new season draws all points to the middle.
  world.skipToWeekday(7);
  letters();
  world.skipTime();
  expect(letters()).toEqual([DAY_PLACE, WEEK_PLACE, ZONE_PLACE, FALL]);
  world.skipToWeekday(7);
  letters();
  world.skipTime();
  expect(letters()).toEqual([DAY_PLACE, WEEK_PLACE, ZONE_PLACE]);
});

test("the stronger the loser, the more the winner takes; points lead through the zones", () => {
  const duels = [[1000, 1000], [1000, 1200], [1200, 1000], [500, 3000], [1000, 3]];
  expect(duels.map(([winner, loser]) => stakeOf(winner!, loser!))).toEqual([20, 30, 10, 40, 3]);
  expect([0, 1199, 1200, 1400].map(zoneOf)).toEqual([1, 1, 2, 3]);
});

test("who comes back after days has been challenged meanwhile", async () => {
  const isOwn = (one: { playerId?: number } | undefined): boolean => one?.playerId === game.demo.playerId;
  const challengers = (): number => local().records.filter(({ defenceBaseInfo }) => isOwn(defenceBaseInfo)).length;
  const ask = (): Promise<Outcome> => outcome(SeasonArenaProxy.Ins.GetBattleRecordRequest());
  await ask();
  const [before, grade] = [challengers(), local().points];
  game.server.world.skipTime(2 * DAY);
  await outcome(SeasonArenaProxy.Ins.GetSeasonArenaInfoRequest());
  await ask();
  // A resident who looks for a rival just then may be one more.
  expect(challengers() - before).toBeGreaterThanOrEqual(5);
  expect(local().points).not.toBe(grade);
});
