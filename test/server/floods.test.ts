import { once } from "node:events";
import type { Server } from "node:http";
import { connect, type Socket } from "node:net";
import type { Duplex } from "node:stream";
import { afterEach, beforeEach, expect, test } from "vitest";
import { writeFrame } from "@/extension/socket/Frame";
import { type Family, ModuleIds } from "@/proxy/ModuleIds";
import { TeamType_TeamExpedition_Enum as TeamType } from "@/proxy/proto/TeamExpeditionProto";
import { type GameServer, startServer } from "../../server";
import { ErrorCode } from "../../server/errors";
import { mailbox } from "../../server/mails";
import { devPages } from "../../tools/client";
import { Caller } from "../support/Caller";

const COMMON_INFO = 14;
let server: GameServer;
let http: Server;
beforeEach(async () => {
  server = await startServer({
    // A page with a socket of its own, as one that follows changes of the code.
    pages: async (own) => {
      http = own;
      http.on("upgrade", ({ url }, socket) => void (url === "/news" && socket.write("HTTP/1.1 101 Switching Protocols\r\n\r\n")));
      return (_request, response) => void response.end();
    },
  });
});
afterEach(() => server.close());

test.each([1e6, 1e3])("%d tiny requests at once end the link of who sends them, and hold up nobody", async (count) => {
  server.world.report = () => {};
  const [own, other] = [new Caller(server.url, "rex"), new Caller(server.url, "wang")];
  await other.logIn();
  const frame = writeFrame({ sid: 1, module: 2, command: 1, compressed: false, body: new Uint8Array() });
  await own.connect("game");
  own.send(Buffer.alloc(count * frame.length, frame));
  const begin = performance.now();
  await other.ask("LoginGame", "Ping");
  expect(performance.now() - begin).toBeLessThan(10_000);
  while (await own.ask("LoginGame", "Ping"));
});

test("what a request lists is answered once each, and a client leaves no more here than it needs", async () => {
  const own = await new Caller(server.url, "rex").logIn();
  const reply = await own.ask("PlayerInfo", "GetPublicPlayers", { playerIds: Array(3000).fill(own.playerId) });
  expect([...(reply!.publicPlayers as Iterable<unknown>)]).toHaveLength(1);
  const keep = (key: number): Promise<{ err?: number } | undefined> =>
    own.ask("LoginGame", "SetLocalStorage", { cache: { key: String(key), value: "" } });
  const kept = await Promise.all(Array.from({ length: 50 }, (_, key) => keep(key)));
  expect([kept[0]!.err, kept.at(-1)!.err]).toEqual([undefined, ErrorCode.Limit]);
});

test("whatever a client sends again and again takes no more and more memory", async () => {
  const [own, other] = await Promise.all(["demo", "rex"].map((name) => new Caller(server.url, name).logIn()));
  const { world } = server;
  const often = (ask: (i: number) => Promise<unknown>): Promise<unknown> => Promise.all(Array.from({ length: 150 }, (_, i) => ask(i)));
  await often((i) => own!.ask("Mail", "AddPersonalMail", { playerId: other!.playerId, content: `["${i}"]` }));
  await often((i) => own!.ask("Chat", "ReadMsg", { chatPlayerId: 1e9 + i, msgId: 1 }));
  await often(() => own!.askWeb({ action: "set_reportMsgApi", report_id: own!.playerId, from_id: 1, from_content: "woof" }));
  const teams = (): number => Object.keys((world.shared.TeamBoss as { teams: object }).teams).length;
  const before = teams();
  await often((i) => own!.ask("TeamExpedition", i % 2 ? "QuitTeam" : "CreateTeam", { teamType: TeamType.TeamBoss }));
  const { read } = world.demo.records.Chat as { read: object };
  const { mails } = mailbox(world.findPlayer(other!.playerId));
  expect([mails.length, Object.keys(read).length, world.complaints.length, teams() - before]).toEqual([100, 1, 100, 0]);
});

test("who takes no answers is cut off before they fill the memory", async () => {
  const own = await new Caller(server.url, "demo").logIn();
  const [session] = server.sessions;
  own.pause();
  const frame = writeFrame({ sid: 1, module: ModuleIds.LoginGame, command: COMMON_INFO, compressed: false, body: new Uint8Array() });
  while (server.sessions.has(session!)) {
    own.send(Buffer.alloc(50 * frame.length, frame));
    await new Promise(setImmediate);
  }
});

test.each<[Family, string, object]>([
  ["Mail", "AddPersonalMail", { playerId: 101, content: "5" }],
  ["Battle", "BattlePlayBack", { uuids: ["constructor"] }],
  ["Activity", "DoCommonOperation", { code: 335, jsonArgs: '{"progress":[6]}' }],
  ["Guild", "ModifyRequire", { requireFightCap: -2 }],
])("what makes no sense is no fault of the server's: %s.%s %j", async (family, name, fields) => {
  const faults: unknown[] = [];
  server.world.report = (_from, error) => faults.push(error);
  const demo = await new Caller(server.url, "demo").logIn();
  await demo.ask(family, name, fields);
  // It tells what has become of the guild.
  await demo.ask("Guild", "GetPlayerGuild");
  expect(faults).toEqual([]);
});

/** A link as both ends have it. */
async function link(path: string, protocol = "news"): Promise<[Socket, Duplex]> {
  const { port, hostname } = new URL(server.url);
  const asked = once(http, "upgrade");
  const socket = connect(Number(port), hostname);
  const head = {
    Host: hostname, Connection: "Upgrade", Upgrade: "websocket",
    "Sec-WebSocket-Version": 13, "Sec-WebSocket-Key": btoa("0123456789abcdef"), "Sec-WebSocket-Protocol": protocol,
  };
  socket.write([`GET ${path} HTTP/1.1`, ...Object.entries(head).map((one) => one.join(": ")), "\r\n"].join("\r\n"));
  const [, end] = (await asked) as [unknown, Duplex];
  return [socket.resume(), end];
}

test.each<[path: string, leave: "end" | "resetAndDestroy"]>([
  ["/game", "resetAndDestroy"], ["/news", "resetAndDestroy"], ["/nowhere", "resetAndDestroy"], ["/nowhere", "end"],
])("a link to %s that breaks off by %s leaves nothing behind, and ends nobody's game", async (path, leave) => {
  const own = await new Caller(server.url, "rex").logIn();
  const [socket, end] = await link(path);
  const closed = new Promise((done) => end.on("close", done));
  socket[leave]();
  await closed;
  expect(await own.ask("LoginGame", "Ping")).toBeTruthy();
});

test("an odd link to pages that follow the code ends nobody's game", async () => {
  await server.close();
  server = await startServer({ pages: (own) => devPages((http = own)) });
  const own = await new Caller(server.url, "rex").logIn();
  await link("*:99999");
  const [ping, end] = await link("/", "vite-ping");
  const closed = new Promise((done) => end.on("close", done));
  // No frame begins like this.
  ping.write(Buffer.alloc(9, 0xff));
  await closed;
  expect(await own.ask("LoginGame", "Ping")).toBeTruthy();
});

test("a server ends while a page still has a socket of its own", async () => {
  const [socket] = await link("/news");
  const closed = once(socket, "close");
  await server.close();
  await closed;
});
