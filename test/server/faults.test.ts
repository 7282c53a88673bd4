import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, expect, test, vi } from "vitest";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { LoginStageType } from "@/core/agent/LoginStageType";
import type { IServerData } from "@/core/agent/ServerData";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { LogMgr } from "@/extension/log/LogMgr";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { type GameServer, startServer } from "../../server";
import type { Faults } from "../../server/faults";
import type { Player } from "../../server/Player";
import { settle } from "../../server/settle";
import { Caller } from "../support/Caller";
import { startClient, until } from "../support/client";
import { expectSameHoldings } from "../support/game";
import { canStart, enterGame, isInGame, pressStart } from "../support/screens";

const GOLD = 2;
const folder = mkdtempSync(join(tmpdir(), "server-"));
let server: GameServer;
afterEach(async () => {
  await server.close();
  rmSync(folder, { recursive: true, force: true });
});

test.each<[string, Faults]>([
  ["compressed", { compress: true }],
  ["slow", { delay: 50 }],
  ["damaged", { broken: 2 }],
  ["interrupted", { cut: { after: 7, times: 1 } }],
])("a %s connection leads into the game as well", async (_, faults) => {
  LogMgr.sink = () => {};
  server = await startServer();
  Object.assign(server.world.faults, faults);
  startClient(server);
  await enterGame(until);
});

test("what is sent over a link that is faster again doesn't overtake what was sent before", async () => {
  server = await startServer();
  const caller = await new Caller(server.url, "post").logIn();
  const order: number[] = [];
  const ask = (number: number): Promise<unknown> => caller.ask("LoginGame", "Ping", {}).then(() => order.push(number));
  const delays = [300];
  Object.defineProperty(server.world.faults, "delay", { get: () => delays.pop() });
  await Promise.all([ask(1), ask(2)]);
  expect(order).toEqual([1, 2]);
});

test.each<[string, Partial<IServerData>, string]>([
  ["full", { s_healthStatus: 1 }, "当前服务器已爆满，请选择其他服务器"],
  ["closed", { s_healthStatus: 4 }, "服务器维护中"],
  ["not open", { openTime: 4e9 }, "服务器尚未开启"],
])("when the chosen server is %s by now, the player reads so and can enter another", async (_, state, text) => {
  server = await startServer();
  startClient(server);
  await until(() => canStart());
  const notices: unknown[] = [];
  const { show } = PopMgr.Ins;
  PopMgr.Ins.show = (notice) => void (notices.push(notice), show.call(PopMgr.Ins, notice));
  const { selectServer } = AgentMgr.Ins;
  Object.assign(server.world.servers.find(({ s_id }) => s_id === selectServer!.s_id)!, state);
  pressStart();
  await until(() => notices.includes(text));
  AgentMgr.Ins.selectServer = server.world.servers.find(({ s_id }) => s_id !== selectServer!.s_id);
  await until(() => canStart(LoginStageType.CollectLoginServerFaild, LoginStageType.DoLoginSucc) || isInGame());
  if (!isInGame()) pressStart();
  await until(isInGame);
});

test("after a restart of the server, maybe of a newer one, the player goes on where they were", async () => {
  server = await startServer({ folder });
  startClient(server);
  await enterGame(until);
  const [account] = Object.keys(server.world.accounts).filter((name) => name !== "demo");
  const own = (): Player => Object.values(server.world.accounts[account!]!.players)[0]!;
  settle(own(), [], [[Entity.EEntityTypeMoney, GOLD, 500]]);
  server.world.saveNow();
  await server.close();
  // An older server knew no frames.
  for (const file of readdirSync(folder).map((name) => join(folder, name))) {
    writeFileSync(file, readFileSync(file, "utf8").replaceAll('"frames":[]', '"other":[]'));
  }
  await until(() => UIMgr.Ins.isOpen("NetRecontentView"));
  server = await startServer({ folder, port: Number(new URL(server.url).port) });
  await until(() => !UIMgr.Ins.isOpen("NetRecontentView"));
  await expectSameHoldings(own());
  expect(own().holdings.frames).toEqual([]);
  expect(own().holdings).toMatchObject({ money: { [GOLD]: 500 } });
});

test("nobody is told of anything before it's saved, over a link or as a page", async () => {
  server = await startServer({ folder });
  const { url, world } = server;
  const caller = await new Caller(url, "rex").logIn();
  const saving = vi.spyOn(world, "saveNow").mockImplementation(() => {});
  const heard: string[] = [];
  const answers = Object.entries({
    game: caller.ask("LoginGame", "Ping"),
    account: caller.askWeb({ action: "pay_order", playerId: caller.playerId, goodsId: 1 }),
    page: fetch(`${url}/binding`, { method: "POST" }),
  }).map(([name, answer]) => answer.then(() => heard.push(name)));
  // There is no such page, and nothing to save.
  for (let i = 0; i < 10; i++) await fetch(`${url}/none`);
  expect(heard).toEqual([]);
  saving.mockRestore();
  world.saveNow();
  await Promise.all(answers);
});
