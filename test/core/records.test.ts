import { beforeEach, expect, test, vi } from "vitest";
import { HeroLO } from "@/config/hero";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { CLIENT_TYPE } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { NodeRecordEventType as Event } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { recordPorts } from "@/core/nodeRecord/recordEvents";
import { GameReportConfig, ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { fillTable } from "../support/tables";

let sent: string[];
const asked = vi.fn<(type: string) => void>();

beforeEach(() => {
  sent = [];
  asked.mockReset();
  vi.spyOn(SDKMgr.Ins, "nodeRecord").mockImplementation((id) => void sent.push(ReportType[id]!));
  vi.spyOn(SDKMgr.Ins.sdk, "cmd").mockImplementation(({ type }) => asked(type));
  vi.spyOn(SDKMgr.Ins.sdk, "showTool").mockImplementation(() => asked("tool"));
  vi.spyOn(recordPorts, "askRating").mockImplementation(() => asked("rating"));
});

function raise(event: Event, ...args: unknown[]): string {
  NodeRecordMgr.Ins.dispatchEvent(event, ...args);
  return sent.splice(0).join(" ");
}

test("report ids run on without a gap, and all but the end mark say who receives them", () => {
  expect([ReportType["1d_retained"], ReportType.character_18, ReportType.game_time_240minutes]).toEqual([10000303, 10000373, 10000387]);
  const ids = Object.values(ReportType).filter((id) => typeof id === "number");
  expect(ids.filter((id) => !(id in GameReportConfig))).toEqual([ReportType.AdsEnumEnd]);
  expect(ids).toHaveLength(147);
});

test("an event gives the reports of the marks that it has passed", () => {
  expect(raise(Event.GameOlineTime, 1900)).toBe("game_time_10minutes game_time_30minutes");
  expect(raise(Event.CombatEffectiveness, 1_200_000, 90_000)).toBe(
    "Combat_effectiveness_100000 Combat_effectiveness_500000 Combat_effectiveness_1000000",
  );
  expect(raise(Event.CombatEffectiveness, 100_000, 100_000)).toBe("");
  expect(raise(Event.CombatEffectiveness, 200_000, 0)).toBe("");
  expect(raise(Event.ToyMaker, { toyMaker: { code: 2 } })).toBe("draw_toy_premium");
  expect(raise(Event.ToyMaker, {})).toBe("");
  expect(raise(Event.Character, { hero: { starLevel: 18 } })).toBe("character_18");
  expect(raise(Event.Character, { hero: {} })).toBe("");
  expect(raise(Event.Tower)).toBe("");
  expect(raise(Event.Unlock, [{ moduleId: Feature.Magical }, { moduleId: Feature.Magical }])).toBe("unlock_divine_artifact");
});

test("players who return are counted by the midnights since they came", () => {
  const evening = new Date(2024, 4, 1, 22).getTime() / 1000;
  vi.spyOn(recordPorts, "created").mockReturnValue(evening);
  const now = vi.spyOn(TimerManager.Ins, "getServerTime").mockReturnValue(evening + 3600);
  expect(raise(Event.NdRetained)).toBe("");
  now.mockReturnValue(evening + 12 * 3600);
  expect(raise(Event.NdRetained)).toBe("1d_retained");
});

test.each([
  ["SEA", CLIENT_TYPE.H5, 0, 21, "level_any level_20", ""],
  ["SEA", CLIENT_TYPE.H5, 0, 101, "level_any level_100", "tool"],
  ["SEA", CLIENT_TYPE.H5, 100, 101, "level_any level_100", "tool ApplyNotification"],
  ["GAT", CLIENT_TYPE.Android, 100, 101, "level_any level_100", "tool"],
  ["KR", CLIENT_TYPE.Android, 49, 50, "level_any", "rating"],
  ["KR", CLIENT_TYPE.iOS, 49, 50, "level_any", ""],
  ["EN", CLIENT_TYPE.iOS, 49, 50, "level_any", "rating"],
])("in %s on client %i, section %i to %i", (zone, client, before, section, reports, asks) => {
  ZoneUtils.Ins.init(zone);
  AgentConfig.Ins.clientType = client;
  vi.spyOn(recordPorts, "section").mockReturnValue(section);
  expect(raise(Event.ChallengeLevel, before)).toBe(reports);
  expect(asked.mock.calls.join(" ")).toBe(asks);
});

test("the only hero of a colour is the first one, and a box tells its colour", () => {
  const [blue, purple, red] = [3, 4, 6];
  fillTable(HeroLO, [blue, purple, red].map((color) => ({ code: color, color })));
  const heroes = vi.spyOn(recordPorts, "heroes");
  const draw = (owned: object[], ...gained: object[]): string => {
    heroes.mockReturnValue(owned);
    return raise(Event.MakeGashapon, { heros: gained });
  };
  const [rex, max, bo] = [blue, purple, purple].map((code, i) => ({ uuid: String(i), code })) as [object, object, object];
  const first = "first_draw draw_character first_character_purple";
  // The player has yet to see whom he has drawn, or has seen them.
  expect([draw([rex], max), draw([rex, max], max)]).toEqual([first, first]);
  expect([draw([max], bo), draw([], max, bo)]).toEqual(["first_draw draw_character", "first_draw draw_character"]);
  expect(raise(Event.box, 34200003)).toBe("box_purple");
  heroes.mockReturnValue([{ code: red }]);
  expect(raise(Event.box, 1, { heros: [{ code: red }] })).toBe("first_character_red");
  expect(asked).toHaveBeenCalledExactlyOnceWith("rating");
});
