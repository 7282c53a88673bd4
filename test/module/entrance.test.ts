import { beforeEach, expect, test, vi } from "vitest";
import { ChampionLO } from "@/config/arena";
import { ConstLO } from "@/config/preload";
import { CanyonLO } from "@/config/pve";
import { EntranceTimeLO, UnlockLO } from "@/config/system";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SentRequest } from "@/extension/socket/SentRequest";
import { ChampionModule } from "@/module/champion/ChampionModule";
import "@/module/champion/championEntrance";
import { CanyonModule } from "@/module/canyon/CanyonModule";
import "@/module/canyon/canyonEntrance";
import "@/module/higtPVP/eliminationArenaEntrance";
import { CommonEntranceComponent } from "@/module/entrance/CommonEntranceComponent";
import { type EntranceConfig, type EntranceOpenInfo, EntranceTipColor } from "@/module/entrance/EntranceConfigInterface";
import { PveEntranceConfig } from "@/module/entrance/PveEntranceConfig";
import "@/module/MineClearance/mineClearanceEntrance";
import "@/module/qualifying/qualifyingEntrance";
import { RankEventType, RankModule } from "@/module/rank/RankModule";
import "@/module/season_arena/seasonArenaEntrance";
import { TournamentModule } from "@/module/Tournament/TournamentModule";
import "@/module/Tournament/tournamentEntrance";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { CanyonStatusType_Canyon_Enum as CanyonStatus } from "@/proxy/proto/CanyonProto";
import { MODULE_Common_Enum as Feature, UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { RankingProxy } from "@/proxy/proxy/RankingProxy";
import { DAY } from "@/rules/serverZone";
import { show, step, tap } from "../support/scene";
import { fillTable } from "../support/tables";

/** Noon of a weekday in the servers' zone, Monday 1 to Sunday 7. */
const noon = (day: number): number => Date.parse("2025-01-06T12:00+08:00") / 1000 + (day - 1) * DAY;
const first = noon(3);
let now: number;

beforeEach(() => {
  now = noon(3);
  vi.spyOn(TimerManager.Ins, "getServerTime").mockImplementation(() => now);
  fillTable(CanyonLO, [{ id: 1 }, { id: 2 }]);
  fillTable(ChampionLO, [{ id: 4, name: "第四层" }]);
  fillTable(EntranceTimeLO, [
    { id: Feature.AbyssMaze, timeConfig: "[[[0,0,0],[23,59,59],[2]],[[0,0,0],[23,59,59],[5,6,7]]]" },
    { id: Feature.SeasonArena, timeConfig: "[[[0,0,0],[22,0,0],[6,1,2]]]" },
  ]);
  fillTable(ConstLO, [
    { name: "ServerQualifyingDt", valueType: 1, constValue: `[${first},2,1]` },
    { name: "HangUpCompetitionRoundTime", valueType: 1, constValue: "[[1,10,0,0],[3,22,0,0],[4,10,0,0],[7,22,0,0]]" },
    { name: "EliminationArenaEntranceTime", valueType: 1, constValue: `[${first},4]` },
  ]);
});

const hours = (count: number): number => count * 3600;

test.each<[string, Feature, time: number, Partial<EntranceOpenInfo>, (() => void)?]>([
  [
    "the canyon rests on Sunday, but takes the player in",
    Feature.Canyon,
    noon(7),
    { isOpen: false, isForceOpen: true, nextStageDt: hours(12) },
  ],
  [
    "the canyon's stage under way",
    Feature.Canyon,
    noon(6),
    { isOpen: true, tip1: "当前第2关" },
    () => (CanyonModule.Ins.stageInfo = { stageId: 2, isNewRound: 0, status: CanyonStatus.Challenging }),
  ],
  ["the canyon's end", Feature.Canyon, noon(6), { tip1: "当前第2关" }, () => (CanyonModule.Ins.stageInfo = { stageId: 3, isNewRound: 1 })],
  [
    "the maze waits for Friday",
    Feature.AbyssMaze,
    noon(4),
    { isOpen: false, forceShowTips2: true, tip1: "周二~周二、周五~周日开启", tips2Dt: hours(12) },
  ],
  ["the maze waits over the turn of the week", Feature.AbyssMaze, noon(7) + DAY, { isOpen: false, tips2Dt: hours(12) }],
  ["the maze's period under way", Feature.AbyssMaze, noon(5), { isOpen: true, tips2Dt: hours(12) + 2 * DAY }],
  [
    "the maze on the day on which one period follows another",
    Feature.AbyssMaze,
    noon(3),
    { isOpen: true, tips2Dt: hours(12) + 2 * DAY },
    () => fillTable(EntranceTimeLO, [{ id: Feature.AbyssMaze, timeConfig: "[[[0,0,0],[12,0,0],[1,2,3]],[[12,0,0],[24,0,0],[3,4,5]]]" }]),
  ],
  ["the arena's season ends on its last day", Feature.SeasonArena, noon(3), { isOpen: true, nextStageDt: hours(10) + 3 * DAY }],
  ["the ranked season before the first", Feature.Qualifying, first - 60, { isOpen: false, tip1: "2025-01-08 12:00开启" }],
  ["the ranked season under way", Feature.Qualifying, first + DAY, { isOpen: true, nextStageDt: DAY, tip2: "可挑战次数：0" }],
  ["the ranked season's pause", Feature.Qualifying, first + 2 * DAY, { isOpen: false, nextStageDt: DAY }],
  ["the race's sign-up", Feature.HangUpCompetition, noon(2), { nextStageDtPR: "剩余报名时间：", nextStageDt: hours(10) + DAY, tip2: "未报名" }],
  [
    "the race",
    Feature.HangUpCompetition,
    noon(5),
    { nextStageDtPR: "锦标赛结束倒计时：", tip2: "当前第1关" },
    () => (TournamentModule.Ins.info = { hadEnrolled: true }),
  ],
  ["the arenas without a timetable", Feature.SeasonArena, noon(3), { isOpen: true }, () => EntranceTimeLO.store.clear()],
  ["the race's next sign-up", Feature.HangUpCompetition, noon(7) + hours(11), { nextStageDt: hours(11), tip2: "已结束" }],
  [
    "the race before its first",
    Feature.HangUpCompetition,
    noon(5),
    { nextStageDtPR: "报名开始倒计时：", nextStageDt: 60 },
    () => fillTable(ConstLO, [{ name: "HangUpCompetitionFirstStartTime", constValue: String(noon(5) + 60) }]),
  ],
  ["the tournament before its first season", Feature.EliminationArena, first - 60, { tip2: "跨服选拔赛", nextStageDt: 60 + 21 * DAY }],
  ["the tournament's season", Feature.EliminationArena, first + 22 * DAY, { tip2: "三十二强淘汰赛", nextStageDt: 6 * DAY }],
])("%s", (_name, mode, time, info, prepare) => {
  now = time;
  prepare?.();
  expect(PveEntranceConfig.ENTRANCE_CONFIG[mode]!.getOpenInfo()).toMatchObject(info);
});

function card(data: EntranceConfig): CommonEntranceComponent {
  const label = (name: string) => ({ [name]: { GameLabel: {}, GrayEffect: { enabled: false } } });
  const scene = show({
    size: [300, 396],
    GameButton: {},
    CommonEntranceComponent: Object.fromEntries(
      ["img_bg.GameSprite", "name_lb.GameLabel", "tip1_lb.GameLabel", "tip2_lb.GameLabel", "rp"].map((path) => [
        path.split(".")[0],
        { $: path },
      ]),
    ),
    children: {
      img_bg: { GameSprite: {}, GrayEffect: { enabled: false } },
      ...label("name_lb"),
      ...label("tip1_lb"),
      ...label("tip2_lb"),
      rp: {},
    },
  });
  const one = scene.getComponent(CommonEntranceComponent)!;
  one.data = data;
  return one;
}

test("a card counts down, and tells anew what holds when the time is up", () => {
  const infos: EntranceOpenInfo[] = [
    { isOpen: true, tip1: "今天", tips2Dt: 2, tipsPreStr: "还剩" },
    { isOpen: false, tip1: "明天", nextStageDt: 0, nextStageDtPR: "还剩", tip2: "-", tips2Dt: 0 },
  ];
  const getOpenInfo = vi.fn(() => infos[Number(now >= noon(3) + 2)]!);
  const clickFun = vi.fn();
  const one = card({ ...PveEntranceConfig.ENTRANCE_CONFIG[Feature.Canyon]!, getOpenInfo, clickFun });
  one.updateWhenDataChange();
  const texts = () => [one.tip1_lb, one.tip2_lb].map((label) => label!.node.active && label!.string);
  expect(texts()).toEqual(["今天", "还剩2秒"]);
  tap(one.node);
  expect(clickFun).toHaveBeenCalledTimes(1);

  getOpenInfo.mockClear();
  now += 3;
  step(1.1);
  expect(texts()).toEqual(["明天", false]);
  step(3);
  expect(getOpenInfo).toHaveBeenCalledTimes(1);

  const notices = vi.spyOn(PopMgr.Ins, "show").mockReturnValue();
  tap(one.node);
  expect([clickFun.mock.calls.length, notices.mock.calls]).toEqual([1, [["明天"]]]);
});

test.each<[string, Feature, end: number, before: string, after: string]>([
  ["the race's sign-up", Feature.HangUpCompetition, noon(3) + hours(10), "剩余报名时间：", "锦标赛开始倒计时："],
  ["the race", Feature.HangUpCompetition, noon(7) + hours(10), "锦标赛结束倒计时：", "锦标赛报名倒计时："],
  ["the arena's season", Feature.SeasonArena, noon(6) + hours(10), "赛季结束：", "赛季开始："],
  ["the arena's rest", Feature.SeasonArena, noon(7) + hours(12), "赛季开始：", "赛季结束："],
  ["the ranked season", Feature.Qualifying, first + 2 * DAY, "赛季结束：", "赛季开始："],
  ["the tournament's selection", Feature.EliminationArena, first + 49 * DAY, "选拔赛:", "赛季结束:"],
])("the card of %s goes on with what comes next", (_, mode, end, before, after) => {
  const captionsFrom = (start: number) => {
    now = start;
    const one = card(PveEntranceConfig.ENTRANCE_CONFIG[mode]!);
    const said = [one.tip1_lb!.string];
    for (let i = 0; i < 5; i++) {
      now++;
      step(1);
      said.push(one.tip1_lb!.string);
    }
    return [...new Set(said.map((text) => [before, after].find((caption) => text.startsWith(caption))))];
  };
  expect(captionsFrom(end - 2)).toEqual([before, after]);
  // Also one that is drawn just as the time is up.
  expect(captionsFrom(end).at(-1)).toBe(after);
});

test("a card given to another mode keeps no dot of the first, and a locked one says what unlocks it, whatever it shows", () => {
  const { [Feature.Canyon]: canyon, [Feature.Champion]: champion } = PveEntranceConfig.ENTRANCE_CONFIG;
  NoticeMgr.Ins.registerCB(canyon!.noticeType, () => true);
  NoticeMgr.Ins.updateNotice(canyon!.noticeType);
  const one = card(canyon!);
  const dots = (): number => one.rp!.children.length;
  expect(dots()).toBe(1);
  fillTable(UnlockLO, [{ id: Feature.Champion, lockType: UnlockType.Level, condition: "[50]" }]);
  ChampionModule.Ins.championInfo = { id: 5 };
  one.data = champion!;
  expect(dots()).toBe(0);
  const notices = vi.spyOn(PopMgr.Ins, "show").mockReturnValue();
  tap(one.node);
  expect(notices.mock.calls).toEqual([["等级达到50级开启"]]);
});

test("a place on the leaderboard is asked for once, and shows once the list has come", () => {
  ChampionModule.Ins.championInfo = { id: 5 };
  const { getOpenInfo } = PveEntranceConfig.ENTRANCE_CONFIG[Feature.Champion]!;
  const ask = vi.spyOn(RankingProxy.Ins, "GetCommonRankRequest").mockReturnValue(new SentRequest());
  getOpenInfo();
  expect(getOpenInfo()).toMatchObject({ tip1: "当前已通关：第四层", tip2: "未上榜", tip2Color: EntranceTipColor.White });
  expect(ask).toHaveBeenCalledTimes(1);
  const heard = vi.fn();
  RankModule.Ins.addListener(RankEventType.GetRankList, heard);
  RankModule.Ins.onGetRankListR({ selfRank: { rank: 3 } }, [{ rankType: RankType.RankingTypeChampion, rankSubType: 0 }, 0]);
  expect(heard).toHaveBeenCalledTimes(1);
  expect(getOpenInfo()).toMatchObject({ tip2: "排名：3", tip2Color: EntranceTipColor.Green });
});
