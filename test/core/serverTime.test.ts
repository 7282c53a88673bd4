import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { GameMgr } from "@/core/manager/GameMgr";
import { Alarm, TimerManager, TimerManagerEventType } from "@/core/manager/TimerManager";
import { EntranceTimeLO } from "@/config/system";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { fillTable } from "../support/tables";

const HOME = process.env.TZ;
const seconds = (iso: string): number => Date.parse(iso) / 1000;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"] });
  vi.setSystemTime("2024-07-15T12:00:00Z");
});

afterEach(() => {
  if (HOME === undefined) delete process.env.TZ;
  else process.env.TZ = HOME;
});

describe.each(["Asia/Shanghai", "UTC", "America/New_York", "Pacific/Auckland"])("on a device in %s", (zone) => {
  beforeEach(() => void (process.env.TZ = zone));

  test("days begin at the server's midnight, in summer and winter", () => {
    AgentMgr.Ins.loginGameR = { serverOpenDt: seconds("2024-01-10T23:30:00+08:00") };
    const time = TimerManager.Ins;
    expect(time.getOpenServerTime()).toBe(seconds("2024-01-10T00:00:00+08:00"));
    expect(time.getTimeInDaysAfterServerOpen(2)).toBe(seconds("2024-01-12T00:00:00+08:00"));
    expect(time.getServerOpenDays()).toBe(187);
    expect(time.getLeftTime([24, 0, 0])).toBe(4 * 3600);
    expect(time.getLeftTime([20, 0, 0])).toBe(24 * 3600);
    expect(time.getLeftTime2(seconds("2024-01-10T21:59:30+08:00"), [22, 0, 0])).toBe(30);
  });

  test("the device's calendar reads the server's date and time", () => {
    for (const day of ["2024-01-10", "2024-07-15"]) {
      const date = new Date(GameMgr.Ins.changeLocalTime(seconds(`${day}T00:30:07+08:00`)) * 1000);
      expect([date.getDate(), date.getHours(), date.getMinutes(), date.getSeconds()]).toEqual([Number(day.slice(-2)), 0, 30, 7]);
    }
    expect(TimerManager.Ins.getFormatBySecond5(seconds("2024-01-10T00:30:00+08:00"))).toBe("2024-01-10 00:30");
  });

  test("days between two moments are those of the device", () => {
    const noon = new Date(2024, 4, 1, 12).getTime() / 1000;
    const midnight = new Date(2024, 4, 2).getTime() / 1000;
    const days = (a: number, b: number) => TimerManager.Ins.getHowManyDayAtoB(a, b);
    expect([
      days(noon, noon),
      days(noon, midnight),
      days(noon, midnight + 1),
      days(noon, midnight + 86400),
      days(noon, midnight + 86401),
    ]).toEqual([0, 0, 1, 1, 2]);
  });
});

test("the offset is 0 in the server's zone and 8 hours in UTC", () => {
  process.env.TZ = "Asia/Shanghai";
  expect(GameMgr.Ins.timeZoneOffset).toBe(0);
  process.env.TZ = "UTC";
  expect(GameMgr.Ins.timeZoneOffset).toBe(28800);
});

test("durations as texts", () => {
  const time = TimerManager.Ins;
  expect([3725, 0, 360000].map((s) => time.getFormatBySecond1(s))).toEqual(["01:02:05", "00:00:00", "100:00:00"]);
  expect(time.getFormatBySecond1(3725, "-")).toBe("01-02-05");
  expect([-5, 59, 330, 3600, 7500, 86400, 100000].map((s) => time.getFormatBySecond2(s))).toEqual([
    "0秒", "59秒", "5分30秒", "1小时", "2小时5分", "1天", "1天3小时",
  ]);
  expect([330, 3930, 100000].map((s) => time.getFormatBySecond3(s))).toEqual(["05:30", "01:05:30", "1天03:46:40"]);
  expect([0, 5, 120, 7200, 4 * 86400, 65 * 86400].map((s) => time.getTimeLeftDescBySecond(s))).toEqual([
    "在线", "刚刚", "2分钟前", "2小时前", "4天前", "2个月前",
  ]);
});

test("the clock follows the server's, but not the network's second", () => {
  const time = TimerManager.Ins;
  const device = time.getServerTime();
  time.setServerTime(device + 500);
  expect(time.getServerTime()).toBe(device + 500);
  time.setServerTime(device + 499.4);
  expect(time.getServerTime()).toBe(device + 500);
  vi.setSystemTime(Date.now() + 3000);
  expect(time.getServerTime()).toBe(device + 503);
});

test("features whose time window opens or closes are told", () => {
  // A Monday, 20:00 at the server.
  fillTable(EntranceTimeLO, [
    { id: 1, timeConfig: "[[[10,0,0],[20,0,10],[1,3]]]" },
    { id: 2, timeConfig: "[[[10,0,0],[20,0,0],[1]],[[20,0,10],[24,0,0],[1]]]" },
    { id: 3, timeConfig: "[[[0,0,0],[24,0,0],[1,2,3,4,5,6,7]]]" },
    { id: 4, timeConfig: "" },
    // From Monday to Saturday.
    { id: Feature.Canyon, timeConfig: "[[[0,0,0],[24,0,0],[1,6]]]" },
  ]);
  const time = TimerManager.Ins;
  const told: unknown[] = [];
  time.addListener(TimerManagerEventType.EntranceTimeUpdate, (_event, [ids]) => void told.push(ids));
  for (const later of [0, 9, 1, 86390]) {
    vi.setSystemTime(Date.now() + later * 1000);
    time.checkEntranceTime();
  }
  expect(told).toEqual([[1, 2], [2]]);
});

test("calls come at their moment of the server's clock, wherever that jumps, and only once", () => {
  vi.useFakeTimers();
  const time = TimerManager.Ins;
  const now = time.getServerTime();
  const called: string[] = [];
  const at = (name: string, later: number, alarm = new Alarm()): Alarm => {
    alarm.set(now + later, () => called.push(`${name} ${time.getServerTime() - now}`));
    return alarm;
  };
  at("past", -5);
  at("soon", 60, at("earlier", 10));
  at("far", 40 * 86400);
  const never = at("never", 61);
  vi.advanceTimersByTime(59_000);
  time.setServerTime(time.getServerTime() - 30);
  vi.advanceTimersByTime(30_000);
  expect(called).toEqual(["past 0"]);
  vi.advanceTimersByTime(1_000);
  never.stop();
  time.shift(30 * 86400);
  vi.advanceTimersByTime(11 * 86400_000);
  expect(called).toEqual(["past 0", "soon 60", `far ${40 * 86400}`]);
});
