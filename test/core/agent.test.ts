import { expect, test, vi } from "vitest";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentEventType, HostType } from "@/core/agent/AgentEventType";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import type { IServerData } from "@/core/agent/ServerData";
import { PerformType } from "@/core/constant/ClientEnum";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { LogMgr } from "@/extension/log/LogMgr";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { App } from "@/platform/app";
import { host, type LaunchRecord } from "@/platform/host";
import { http } from "@/platform/http";
import { storage } from "@/platform/storage";
import { eventually } from "../support/eventually";

const base64 = (value: unknown): string => btoa(JSON.stringify(value));

/** The answers of the account server, and what it was asked. */
function answer(give: () => unknown): Record<string, string>[] {
  const asked: Record<string, string>[] = [];
  http.use(async (address) => {
    const { pathname, searchParams } = new URL(address);
    const query = Object.fromEntries(searchParams);
    asked.push({ ...query, path: pathname });
    return { status: 200, text: JSON.stringify(give()) };
  });
  return asked;
}

/** A client that has its remote configuration. */
function configure(agent: LaunchRecord, data: Record<string, unknown> = {}): void {
  host.use({
    agent: { HttpSerever: "http://center/game_api", AgentCode: "local", zone: "CN", ...agent },
    remoAgent: { data: { http_server: "http://main/account", ...data } },
  });
  AgentMgr.Ins.init();
  AgentConfig.Ins.init();
}

test("the launch record gives what the remote configuration doesn't name", () => {
  const switches = ["List:[1,2]", 'Record:{"a":"b:c"}', "Three:3a", "Hex: 0x10", "Word:骨头:x", "broken"];
  const text = btoa(String.fromCharCode(...new TextEncoder().encode(JSON.stringify(switches))));
  configure({ numR: "1", JSVer: "2", gameConfig: { Kept: 1, Three: 0 } }, { numR: "3", configNum: -1, gameConfig: text });
  const { numC, numR, configNum, gameConfig } = AgentConfig.Ins;
  expect([numC, numR, configNum]).toEqual(["2", "3", ""]);
  expect(gameConfig).toEqual({ Kept: 1, List: [1, 2], Record: { a: "b:c" }, Three: 3, Hex: 16, Word: "骨头:x" });
});

test("a broken switch costs those behind it; under review the actions go to the second server", () => {
  LogMgr.sink = () => {};
  configure({}, { http_server_backup: "http://second/account", gameConfig: base64(["isSh:1", "a:[", "LogOpen:1"]) });
  expect([SDKMgr.Ins.getPerformConfig(PerformType.isSh, 0), SDKMgr.Ins.getPerformConfig(PerformType.LogOpen, 0)]).toEqual([1, 0]);
  const { Ins } = AgentConfig;
  expect([HostType.Login, HostType.Center].map((type) => Ins.getHost(type))).toEqual(["http://second/account", "http://center/game_api"]);
});

test("a configuration that doesn't come is asked for until it does, and at once by who comes back to the game", async () => {
  LogMgr.sink = () => {};
  const replies: unknown[] = [{}, { data: [] }, {}, { data: { http_server: "http://main/account" } }];
  const asked = answer(() => replies.shift());
  const loaded = vi.fn();
  host.use({ agent: { HttpSerever: "http://center/game_api", AgentCode: "local" } });
  AgentMgr.Ins.addListener(AgentEventType.AgentConfigAllLoadDone, loaded);
  AgentConfig.Ins.init();
  const wait = (): void => UpdateMgr.Ins.onUpdate(2);
  for (const act of [wait, wait, () => App.Ins.notify("show"), wait]) {
    await new Promise((done) => setTimeout(done, 5));
    act();
  }
  expect(asked).toEqual(Array(4).fill({ path: "/get_gameInfoApi", platform: "local", code: "0" }));
  expect(loaded).toHaveBeenCalledOnce();
});

const city = (s_id: number, list_name: string, more: Partial<IServerData> = {}): IServerData => ({
  s_id,
  area: s_id,
  s_name: "",
  list_name,
  s_healthStatus: 2,
  address: "",
  ...more,
});

test("servers stand in groups: the player's, the recommended, then the newest group first", async () => {
  const role = { head: "", lev: 1, name: "", power: 1 };
  answer(() => [
    city(1, "1-2", { playerList: role, s_healthStatus: 1 }),
    city(2, "1-2"),
    city(3, "3-4", { s_healthStatus: 3 }),
    city(4, "5-6"),
  ]);
  configure({});
  AgentMgr.Ins.account = "wang";
  AgentMgr.Ins.getServerList();
  await eventually(() => expect(AgentMgr.Ins.allServerData).toHaveLength(5));
  expect(AgentMgr.Ins.allServerData.map(({ name, index, list }) => [name, index, ...list.map(({ s_id }) => s_id)])).toEqual([
    ["我的区服", 0, 1],
    ["推荐区服", 4, 3],
    ["5-6", 3, 4],
    ["3-4", 2, 3],
    ["1-2", 1, 1, 2],
  ]);
});

test("a restart into another server waits for its record, but not for long", async () => {
  const asked = answer(() => ({}));
  configure({});
  const restart = vi.fn();
  AgentMgr.Ins.selectServer = city(1, "");
  AgentMgr.Ins.selectServer = city(2, "");
  AgentMgr.Ins.swicthServer(restart);
  expect(restart).not.toHaveBeenCalled();
  await eventually(() => expect(restart).toHaveBeenCalledOnce());
  expect(asked[0]).toMatchObject({ action: "set_switchServer", unitServer: "2", oldServer: "1" });

  http.use(() => new Promise(() => {}));
  AgentMgr.Ins.swicthServer(restart);
  UpdateMgr.Ins.onUpdate(5);
  expect(restart).toHaveBeenCalledTimes(2);
});

test.each([["another", "ws://game"], ["the same", undefined]])("the game goes on at %s server once the login is done", (_, gameServer) => {
  configure({});
  const connect = vi.spyOn(SocketMgr.Ins, "connect").mockReturnValue();
  AgentMgr.Ins.selectServer = { area: 1, address: "ws://login" } as IServerData;
  AgentMgr.Ins.loginServerSuccessHandler({ role: { playerId: 1, name: "rex", sessionkey: "key", gameServer } });
  expect(connect.mock.calls).toEqual([[gameServer ?? "ws://login"]]);
});

test("only test builds remember the picked server on the device", () => {
  for (const [AgentCode, kept] of [["local", false], ["stable_2", true]] as const) {
    configure({ AgentCode });
    AgentMgr.Ins.account = "wang";
    AgentMgr.Ins.saveRecentServerDataTest(city(7, ""));
    expect(!!storage.get("recentServerData_wang")).toBe(kept);
  }
});

test("leaving the platform account restarts the client, other logouts don't", () => {
  configure({});
  const restart = vi.spyOn(agentPorts, "restart").mockReturnValue();
  SDKMgr.Ins.dispatchEvent(SDKMgrEvents.LogoutCB, { code: 1 });
  expect(restart).not.toHaveBeenCalled();
  for (const code of [8, 35]) SDKMgr.Ins.dispatchEvent(SDKMgrEvents.LogoutCB, { code });
  expect(restart).toHaveBeenCalledTimes(2);
});

test("a typed password is sent; other accounts send their name", async () => {
  const asked = answer(() => ({ status: 0, success: 0 }));
  configure({});
  AgentMgr.Ins.register("wang", "bone");
  AgentMgr.Ins.register("wang", "bone");
  await eventually(() => expect(asked).toHaveLength(1));
  AgentMgr.Ins.login("wang");
  AgentMgr.Ins.login("1700000000");
  await eventually(() => expect(asked).toHaveLength(3));
  expect(asked.map(({ action, username, password }) => [action, username, password])).toEqual([
    ["register", "wang", "bone"],
    ["login", "wang", "bone"],
    ["login", "1700000000", "1700000000"],
  ]);
});

test("a refused registration forgets its password", async () => {
  const asked = answer(() => ({ status: 0, success: 1 }));
  configure({});
  const refused = vi.fn();
  AgentMgr.Ins.addListener(AgentEventType.RegisterFaild, refused);
  AgentMgr.Ins.register("wang", "bone");
  await eventually(() => expect(refused).toHaveBeenCalled());
  AgentMgr.Ins.login("wang");
  await eventually(() => expect(asked.at(-1)).toMatchObject({ action: "login", password: "wang" }));
});

test("a list of servers that comes late isn't another account's", async () => {
  const late: (() => void)[] = [];
  http.use((address) => {
    const name = new URL(address).searchParams.get("username")!;
    const text = JSON.stringify({ svrListT: [city(name.length, "")] });
    return new Promise((done) => late.push(() => done({ status: 200, text })));
  });
  configure({});
  for (const account of ["wang", "miaomiao"]) {
    AgentMgr.Ins.account = account;
    AgentMgr.Ins.getPlayerServer();
  }
  for (const answer of late.reverse()) {
    answer();
    await new Promise((done) => setTimeout(done));
  }
  expect([AgentMgr.Ins.selectServer?.s_id, AgentMgr.Ins.getRecentServerData().length]).toEqual([8, 1]);
});
