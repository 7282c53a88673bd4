import { expect, test, vi } from "vitest";
import { RankingRewardLO } from "@/config/arena";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Node } from "@/engine/Node";
import { GameLabel } from "@/extension/game/GameLabel";
import { CommonEntranceComponent } from "@/module/entrance/CommonEntranceComponent";
import { CommonRankAndRewardPanel } from "@/module/rank/CommonRankAndRewardPanel";
import { CommonRankSubView } from "@/module/rank/CommonRankSubView";
import { type RankList, RankModule } from "@/module/rank/RankModule";
import { RnakSubViewItem } from "@/module/rank/RnakSubViewItem";
import { rangeText, rewardsOf } from "@/module/rank/places";
import { ActivityConfig } from "@/module/activity/ActivityConfig";
import { RankConfig } from "@/module/rank/RankConfig";
import { CommonRankAndRewardPanelViewType as ViewType, type RankTabConfig } from "@/module/rank/RankEnumType";
import {
  GetCommonRankR_Ranking_S2C, RankingSubType_Ranking_Enum as SubType, RankingType_Ranking_Enum as RankType,
} from "@/proxy/proto/RankingProto";
import { RankingProxy } from "@/proxy/proxy/RankingProxy";
import { runs } from "../../data/activity/runs";
import { until } from "../support/client";
import { holdAnswers, settled, startGame, waitAndTap } from "../support/game";
import { step } from "../support/scene";
import { openScreen } from "../support/screens";

const game = startGame("demo");

test("a player looks through the boards, and from a head at somebody's card", async () => {
  await waitAndTap("btn_left_bottom", "排行榜", "战力", "联盟", "关卡", "top1");
  expect(UIMgr.Ins.isOpenAndShowed("OtherPlayerInfoPanel")).toBe(true);
});

test("the modes' cards tell the player's places, also when their answers were lost", async () => {
  game.server.world.faults.cut = { after: 0, times: 1, of: GetCommonRankR_Ranking_S2C };
  await openScreen("CommonEntranceView", until);
  const { root } = UIMgr.Ins.getView("CommonEntranceView")!;
  await until(() => root.getComponentsInChildren(CommonEntranceComponent).some(({ tip2_lb }) => tip2_lb!.string.startsWith("排名：")));
});

test("the page of a board's rewards tells the player's place, also when the answer was lost", async () => {
  game.server.world.faults.cut = { after: 0, times: 1, of: GetCommonRankR_Ranking_S2C };
  await openScreen("CommonRankRewardSubView", until);
  const place = UIMgr.Ins.getView("CommonRankRewardSubView")!.getElm("lb_self")!.getComponent(GameLabel)!;
  await until(() => place.string.startsWith("排名："), 20);
});

test.each<[screen: string, isShown: (part: (name: string) => Node) => unknown]>([
  ["CommonRankSubView", (part) => part("podium").active],
  // It has rows from the war's first fights on, a few minutes after the tests' clock begins.
  ["GuildFortressRankView", (part) => part("lb_empty").active || part("list").getComponent(ScrollerListComponent)!.dataProvider.length],
  ["QualifyHonourRankView", (part) => part("btn_like").active],
])("%s shows its board also if the answer comes after its time", async (screen, isShown) => {
  const letThrough = holdAnswers();
  await openScreen(screen, until);
  const part = (name: string): Node => UIMgr.Ins.getView(screen)!.getElm(name)!;
  step(11);
  expect(isShown(part)).toBeFalsy();
  letThrough();
  await until(() => isShown(part), 20);
});

test("a board that comes late doesn't fill another tab", async () => {
  const answers: ((list: RankList) => void)[] = [];
  vi.spyOn(RankModule.Ins, "getRankList").mockImplementation((_type, _sub, _time, answer) => void answers.push(answer!));
  await openScreen("CommonRankAndRewardPanel", until);
  await until(() => answers.length === 1);
  UIMgr.Ins.getView(CommonRankAndRewardPanel)!.ui.tabBar.setIndex(1);
  await until(() => answers.length === 2);
  const own = UIMgr.Ins.getView(CommonRankAndRewardPanel)!.getElm("self")!.getComponent(RnakSubViewItem)!;
  const [stage, power] = [46, 39716].map((key) => ({ selfRank: { rank: 9, key } }));
  answers[1]!(power!);
  answers[0]!(stage!);
  expect(own.ui.valueTxt.string).toBe("39716");
});

test("each board is read from its top, however far the last one was scrolled", async () => {
  await waitAndTap("btn_left_bottom", "排行榜");
  const { root } = UIMgr.Ins.getView(CommonRankAndRewardPanel)!;
  const { scrollerView } = root.getComponentInChildren(ScrollerListComponent)!;
  const offsets: number[] = [];
  for (const board of ["战力", "关卡", "战力"]) {
    scrollerView.scrollToOffset({ y: 400 });
    await waitAndTap(board);
    offsets.push(scrollerView.offsetY);
  }
  expect(offsets).toEqual([0, 0, 0]);
});

test("the first rows of a board appear one after another", async () => {
  const letThrough = holdAnswers();
  await openScreen("CommonRankSubView", until);
  letThrough();
  const { list } = UIMgr.Ins.getView(CommonRankSubView)!.ui;
  const seen = (): number => list.content.children.filter(({ opacity }) => opacity === 255).length;
  await until(() => list.dataProvider.length);
  expect(seen()).toBe(0);
  await until(() => seen() === 1);
  await until(() => seen() === list.content.children.length);
});

test("a board that is loaded again stays until then", async () => {
  await openScreen("CommonRankSubView", until);
  const board = UIMgr.Ins.getView(CommonRankSubView)!;
  await until(() => board.ui.podium.active);
  vi.spyOn(RankModule.Ins, "getRankList").mockReturnValue(undefined);
  board.updateView(CommonRankSubView.demo as RankTabConfig);
  expect(board.ui.podium.active).toBe(true);
});

test("a board that is open while the connection is lost shows the places of now", async () => {
  await openScreen("CommonRankAndRewardPanel", until);
  const row = () => UIMgr.Ins.getView(CommonRankAndRewardPanel)!.getElm("self")?.getComponent(RnakSubViewItem);
  const own = (): string | undefined => row()?.ui.valueTxt.string;
  await until(own);
  const selfRank = { rank: 9, key: 39716, playerBaseInfo: { playerId: 1 } };
  vi.spyOn(RankModule.Ins, "getRankList").mockImplementation((_type, _sub, _time, answer) => void answer?.({ selfRank }));
  for (const session of game.server.sessions) session.close();
  await until(() => own()?.startsWith("39716"));
});

test("the page of a board's rewards tells the place of now after a lost connection", async () => {
  await openScreen("CommonRankRewardSubView", until);
  const place = UIMgr.Ins.getView("CommonRankRewardSubView")!.getElm("lb_self")!.getComponent(GameLabel)!;
  await settled();
  vi.spyOn(RankModule.Ins, "getRankList").mockImplementation((_type, _sub, _time, answer) => void answer?.({ selfRank: { rank: 99 } }));
  for (const session of game.server.sessions) session.close();
  await until(() => place.string === "排名：99", 20);
});

test("who has no guild has no row of their own among guilds", async () => {
  const board = vi.spyOn(RankModule.Ins, "getRankList");
  const own = (): boolean | undefined => UIMgr.Ins.getView(CommonRankAndRewardPanel)!.getElm("self")?.active;
  for (const selfRank of [{ playerBaseInfo: { playerId: 1 } }, {}]) {
    board.mockImplementation((_type, _sub, _time, answer) => void answer!({ selfRank }));
    await openScreen("CommonRankAndRewardPanel", until);
    await until(() => own() === "playerBaseInfo" in selfRank);
  }
});

test("a long name of a guild keeps clear of the value", async () => {
  const playerBaseInfo = { playerId: 1, serverId: 12, guild: { name: "联".repeat(16) } };
  const selfRank = { playerBaseInfo };
  vi.spyOn(RankModule.Ins, "getRankList").mockImplementation((_type, _sub, _time, answer) => void answer?.({ selfRank }));
  AgentMgr.Ins.isMerged = true;
  await openScreen("CommonRankSubView", until);
  await settled();
  const { server_num, valueTxt } = UIMgr.Ins.getView(CommonRankSubView)!.ui.self.ui;
  const { x, width } = server_num.node.worldRect;
  expect(x + width).toBeLessThan(valueTxt.node.worldRect.x);
});

test("a board is asked for again once it's too old, each on its own; an error leaves what is known", async () => {
  const sent = vi.spyOn(RankingProxy.Ins, "GetCommonRankRequest");
  const ask = (subType?: number, cacheTime?: number): Promise<RankList> =>
    new Promise((done) => void RankModule.Ins.getRankList(RankType.RankingTypeFightCap, subType, cacheTime, done));
  const times: number[] = [];
  for (const [subType, cacheTime] of [[], [], [23], [SubType.Zero], [undefined, 0]]) {
    expect((await ask(subType, cacheTime)).err).toBeFalsy();
    times.push(sent.mock.calls.length);
  }
  expect(times).toEqual([1, 1, 2, 2, 3]);
  const known = RankModule.Ins.getLocalRankList(RankType.RankingTypeFightCap);
  RankModule.Ins.onGetRankListR({ err: 1 }, [{ rankType: RankType.RankingTypeFightCap, rankSubType: 0 }, 0]);
  expect(RankModule.Ins.clearLocalRankList(RankType.RankingTypeFightCap)).toBe(known);
  expect(RankModule.Ins.getLocalRankList(RankType.RankingTypeFightCap)).toBeUndefined();
});

test("places read as ranges; the last one has no end", () => {
  const ranges = [[4, 10], [51, 9999], [4, 4]].map(([rankUpper, rankLower]) => rangeText({ rankUpper: rankUpper!, rankLower: rankLower! }));
  expect(ranges).toEqual(["4-10", "51-", "4"]);
});

test("of a board's sets of rewards only the one that it names is shown", () => {
  const rows = [1, 2].flatMap((subKey) => [1, 2].map((place) => ({ type: 1, subKey, rankUpper: place, rankLower: place, rewards: [] })));
  vi.spyOn(RankingRewardLO, "rows", "get").mockReturnValue(rows as unknown as RankingRewardLO[]);
  expect([2, 0].map((subKey) => rewardsOf(1, subKey).map(({ rank }) => rank))).toEqual([[1, 2], [1, 1, 2, 2]]);
});

test("what an activity's board pays its places stands in a panel", () => {
  const tabs = Object.values(RankConfig).flatMap((panel = []) => panel);
  const told = tabs.flatMap(({ viewType, rankType }) => (viewType === ViewType.REWARD ? rankType : []));
  expect(runs.flatMap(({ boards = [] }) => boards).filter((type) => !told.includes(type))).toEqual([]);
  const named = [...ActivityConfig.Ins.all].flatMap(({ ranks = {} }) => Object.values(ranks));
  expect(named.filter((name) => name && !RankConfig[name])).toEqual([]);
});
