import { beforeEach, expect, test, vi } from "vitest";
import { ModuleOpenLO, UnlockLO } from "@/config/system";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { GameHttp } from "@/core/http/GameHttp";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import type { HttpParams } from "@/extension/http/HttpMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { AnnouncementPanelType, CommonModule, CommonModuleEventType } from "@/module/common/CommonModule";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { OrderCommendType } from "@/module/common/types/OrderCommend";
import { isSeen, setStopped } from "@/module/common/announcements";
import { MODULE_Common_Enum as Feature, UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import "@/screens";
import { fillTable } from "../support/tables";

const { Channel, Game } = AnnouncementPanelType;
let opened: [view: unknown, data: unknown][];
let asked: Record<string, unknown>[];
let answer: string | null;

beforeEach(() => {
  [opened, asked, answer] = [[], [], null];
  vi.spyOn(UIMgr.Ins, "open").mockImplementation((view, _layer, data) => void opened.push([view, data]) as never);
  vi.spyOn(PopMgr.Ins, "show").mockReturnValue();
  vi.spyOn(GameHttp, "get").mockImplementation((_host, params: HttpParams, done) => {
    asked.push(Object.fromEntries(params));
    done?.(answer === null ? new Error("no answer") : null, answer ?? "", undefined);
  });
  UserCacheMgr.Ins.login(1);
  AgentMgr.Ins.account = "rex";
  vi.spyOn(UIMgr.Ins, "openUnasked").mockImplementation((_of, open) => open());
});

test("pop-ups that wait for the end of a reward come in their order while they are due", () => {
  const shown: string[] = [];
  const popUp = (order: number, name: string, isDue = true) => {
    return { order, judgeFunc: () => isDue, commendFunc: () => void shown.push(name) };
  };
  const { Ins } = CommonModule;
  const gift = popUp(1, "gift");
  for (const one of [gift, popUp(0, "level"), popUp(0, "never", false)]) Ins.addOrderCommend(OrderCommendType.OnRewardGet, one);
  Ins.removeOrderCommend(OrderCommendType.OnRewardGet, popUp(1, "gift"));
  Ins.dispatchEvent(CommonModuleEventType.CloseCommonRewardView, {});
  Ins.removeOrderCommend(OrderCommendType.OnRewardGet, { ...gift });
  Ins.dispatchEvent(CommonModuleEventType.CloseCommonRewardView, {});
  expect(shown).toEqual(["level", "gift", "level"]);
});

const edition = (editTime: number): string => JSON.stringify({ code: 200, data: { title: ["新"], img: null, editTime } });

test("an announcement opens by itself until the player stops it, and again with its next edition", () => {
  const { Ins } = CommonModule;
  vi.useFakeTimers({ toFake: ["Date"] });
  const auto = (type = Game, minutes = 6): number => {
    vi.advanceTimersByTime(minutes * 60_000);
    opened.length = 0;
    Ins.getAnnouncementAndOpen(type, true);
    return opened.length;
  };
  answer = edition(1);
  expect([auto(), auto(), asked.length]).toEqual([1, 0, 1]);
  expect(Ins.announcements[Game]).toMatchObject({ titles: ["新"], imgs: [], contents: [] });
  setStopped(Game, true);
  expect(auto()).toBe(0);
  answer = edition(2);
  delete Ins.announcements[Game];
  expect([auto(), auto(), asked.length]).toEqual([1, 0, 3]);

  // The channel's stays silent for the account, whoever plays.
  auto(Channel);
  expect(auto(Game, 1)).toBe(0);
  // Nor does a new edition disturb, but whoever leaves before it comes hears of it the next time.
  answer = edition(3);
  delete Ins.announcements[Game];
  expect([auto(Game, 1), isSeen(Game, Ins.announcements[Game]!)]).toEqual([0, false]);
  setStopped(Channel, true);
  UserCacheMgr.Ins.logout();
  expect(auto(Channel)).toBe(0);
  AgentMgr.Ins.account = "bella";
  expect(auto(Channel)).toBe(1);
});

const USELESS = [null, "no json", '{"code":500}', '{"code":200,"data":{"title":[]}}'];
test.each(USELESS)("the answer %s announces nothing, and says so to who asked", (text) => {
  answer = text;
  const empty: unknown[] = [];
  CommonModule.Ins.addListener(CommonModuleEventType.AnnouncementEmpty, (_event, args) => empty.push(...args));
  CommonModule.Ins.getAnnouncementAndOpen(Game);
  expect([opened, empty, vi.mocked(PopMgr.Ins.show).mock.calls]).toEqual([[], [Game], [["暂无公告"]]]);
});

test("features are announced as they open, not those that were open at the login", () => {
  fillTable(UnlockLO, [{ id: 1 }, { id: 2, lockType: UnlockType.HangUpSection, condition: "[7]" }]);
  fillTable(ModuleOpenLO, [1, 2].map((id) => ({ id, moduleId: id, isOpen: 1, flyView: "HangUpView" })));
  const { Ins } = CommonModule;
  Ins.state = Feature.Risk;
  const pass = (sectionId: number): unknown[] => {
    opened.length = 0;
    HangUpModule.Ins.updateChallengeInfo({ sectionId });
    TimeMgr.Ins.onUpdate(0.5);
    return opened.map(([view]) => view);
  };
  expect(pass(5)).toEqual([]);
  Ins.askData();
  expect([pass(7), pass(8), Ins.getNextModuleIds("HangUpView").map(({ id }) => id)]).toEqual([[], ["ModuleOpenView"], [2]]);
  Ins.addHasShowModule(2);
  expect(pass(9)).toEqual([]);
});

test("the account server hears of every ad that has a place", () => {
  CommonModule.Ins.onEnterGame();
  asked.length = 0;
  SDKMgr.Ins.dispatchEvent(SDKMgrEvents.AdWatchFaild, { ad_position: "FriendCanReward" });
  SDKMgr.Ins.dispatchEvent(SDKMgrEvents.AdWatchDone, {});
  CommonModule.Ins.onExitGame();
  expect(asked).toMatchObject([{ action: "recordAdsApi", placement_id: "steak", type: "0", server_id: "0" }]);
});
