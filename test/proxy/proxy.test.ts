import { expect, test } from "vitest";
import { ins } from "@/extension/basecore/state";
import { LogMgr } from "@/extension/log/LogMgr";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { proxy } from "@/proxy/proxy";
import * as BagProto from "@/proxy/proto/BagProto";
import { LoginGameProxy } from "@/proxy/proxy/LoginGameProxy";
import { LoginProxy } from "@/proxy/proxy/LoginProxy";
import { FakeServer } from "../support/FakeServer";

async function connect(): Promise<FakeServer> {
  LogMgr.sink = () => {};
  const server = new FakeServer();
  SocketMgr.Ins.connect("ws://game");
  await null;
  return server;
}

test("a request's reply comes back to its callback with nested messages and lists", async () => {
  const server = await connect();
  const replies: unknown[] = [];
  LoginGameProxy.Ins.GetLoginGameCommonInfoRequest({ requestInfo: { moduleIds: [5, 7] } }, [(reply: object) => replies.push(reply)]);
  const [request] = server.requests;
  expect([request!.module, request!.command]).toEqual([2, 14]);
  server.reply(request!, { playerInfo: { info: { playerId: 2 ** 52, name: "阿柴" }, playerMoney: { money: [100, 2000] } } });
  server.reply(request!, {});
  expect(replies).toMatchObject([{ playerInfo: { info: { playerId: 2 ** 52, name: "阿柴" }, playerMoney: { money: { length: 2 } } } }]);
});

test("a login reply reaches the login with its error code, others only the error parser", async () => {
  const server = await connect();
  const errors: number[] = [];
  SocketMgr.Ins.setErrorParser({ error: (_module, _command, code) => errors.push(code) });
  const heard: unknown[] = [];
  const done = [({ err }: { err?: number }) => heard.push(err)];
  LoginProxy.Ins.LoginRequest({ username: "dog" }, done);
  LoginGameProxy.Ins.LoginGameRequest({ playerId: 5 }, done);
  LoginGameProxy.Ins.PingRequest({}, done);
  server.requests.forEach((request, index) => server.reply(request, { err: 10462 + index }));
  expect([heard, errors]).toEqual([[10462, 10463], [10464]]);
});

test("the catalogue decides which requests and handlers a proxy has, and with which types", async () => {
  const server = await connect();
  const used: unknown[] = [];
  class KennelProxy extends proxy("Bag", BagProto, {
    UsePropRResponse({ clientReward }, [what]) {
      used.push(what, clientReward?.items?.get(0)?.num);
      this.GetPlayerItemRequest();
    },
    // @ts-expect-error a request has no handler
    UsePropResponse() {},
  }) {}
  expect(KennelProxy.Ins).toBe(ins(KennelProxy));
  KennelProxy.Ins.UsePropRequest({ code: 7, num: 1 }, ["bone"]);
  server.reply(server.requests[0]!, { clientReward: { items: [{ num: 3 }] } });
  expect(used).toEqual(["bone", 3]);
  expect(server.requests[1]).toMatchObject({ command: 2, body: { length: 0 } });
  // Only checked, never run.
  void (() => {
    // @ts-expect-error requests without fields take no message
    KennelProxy.Ins.GetPlayerItemRequest({});
    // @ts-expect-error no such field
    KennelProxy.Ins.UsePropRequest({ bone: 7 });
  });
});

test("two messages can't share a command", () => {
  class BagProxy extends proxy("Bag", BagProto) {}
  class OtherProxy extends proxy("Bag", BagProto) {}
  expect(BagProxy.Ins._m).toBe(55);
  expect(() => OtherProxy.Ins).toThrow("Item and Item are both message 1 of module 55");
});
