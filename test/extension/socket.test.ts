import { beforeEach, expect, test, vi } from "vitest";
import { LogMgr } from "@/extension/log/LogMgr";
import { Outcome } from "@/extension/socket/SentRequest";
import { BufferUtils, classInfo } from "@/extension/socket/BufferUtils";
import { int32, loginRequest, message, question, string } from "@/extension/socket/fields";
import { writeFrame } from "@/extension/socket/Frame";
import { SocketErrorMsgType } from "@/extension/socket/SocketErrorMsgType";
import { SocketEventType } from "@/extension/socket/SocketEventType";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { FakeServer } from "../support/FakeServer";

class Ask extends message({ code: int32 }) {}
class Enter extends loginRequest({}) {}
class Wonder extends question({ code: int32 }) {}
class Bought extends message({ err: int32, clientCost: string }) {}
class Answer extends message({ err: int32, text: string }) {}

// Module 7: pairs of request and reply; replies of command 6 take their own errors, 8 has no handler.
const [ASK, STRICT, MUTE, THROWS] = [1, 5, 7, 9];
let calls: [text: string | undefined, args: unknown[], isDelay?: boolean][];
let errors: unknown[];
let server: FakeServer;
let mgr: SocketMgr;

beforeEach(async () => {
  LogMgr.sink = () => {};
  [calls, errors] = [[], []];
  mgr = SocketMgr.Ins;
  server = await start();
});

async function start(late = false): Promise<FakeServer> {
  const fake = new FakeServer(late);
  if (!mgr.getProtoInfo(7, ASK)) {
    mgr.registerModuleName(7, "TestProxy");
    const record = (reply: Answer & { isDelay?: boolean }, args: unknown[]) => calls.push([reply.text, args, reply.isDelay]);
    for (const command of [ASK, 3, STRICT, MUTE, THROWS]) mgr.register(7, command, `C${command}`, Ask);
    mgr.register(7, ASK + 1, "AskR", Answer, record);
    mgr.register(7, 4, "OtherR", Answer, record);
    mgr.register(7, STRICT + 1, "StrictR", Answer, record, true);
    mgr.register(7, MUTE + 1, "MuteR", Answer);
    mgr.register(7, THROWS + 1, "ThrowsR", Answer, () => {
      throw new Error("handler");
    });
    mgr.setErrorParser({ error: (...error) => errors.push(error) });
  }
  mgr.connect("ws://game");
  await null;
  return fake;
}

const heard = (event: SocketEventType) => {
  const all: unknown[][] = [];
  mgr.addListener(event, (_, args) => all.push(args));
  return all;
};

const wait = (seconds: number) => UpdateMgr.Ins.onUpdate(seconds);

test("replies find their requests' args in any order, and errors go to the error parser", () => {
  const sidErrors = heard(SocketEventType.ErrorMsg);
  mgr.send(7, ASK, { code: 5 }, ["a"]);
  mgr.send(7, ASK, null, ["b"]);
  mgr.send(7, STRICT);
  const [a, b, strict] = server.requests;
  expect(BufferUtils.decode(classInfo(Ask), a!.body)).toMatchObject({ code: 5 });
  expect([a!.sid, b!.sid, b!.body.length]).toEqual([1, 2, 0]);
  server.reply(b!, { text: "to b" });
  server.reply(a!, { err: 5, text: "refused" });
  server.reply(strict!, { err: 6, text: "own error" });
  server.push(7, ASK + 1, { text: "push" });
  expect(calls).toEqual([["to b", ["b"], undefined], ["own error", [], undefined], ["push", [], undefined]]);
  expect(errors).toEqual([[7, ASK + 1, 5]]);
  expect(sidErrors).toEqual([]);
  server.reply(a!, { text: "again" });
  expect(calls).toHaveLength(3);
  expect(sidErrors).toEqual([[SocketErrorMsgType.SocketSidError, "no socket cache: 1", "sid:1 module:7 cmd:2 link:ws://game"]]);
});

test("request ids run from 1 to 254, pass over those that wait and end when all do", () => {
  const sidErrors = heard(SocketEventType.ErrorMsg);
  for (let i = 0; i < 254; i++) mgr.send(7, ASK);
  for (const request of server.requests.slice(2)) server.reply(request);
  expect(server.requests.at(-1)!.sid).toBe(254);
  expect(mgr.getssid()).toBe(3);
  for (let i = 0; i < 252; i++) mgr.send(7, ASK);
  expect(mgr.getssid()).toBe(0);
  expect(sidErrors).toEqual([[SocketErrorMsgType.SocketSidError, "no socket sid", expect.any(String)]]);
  mgr.send(7, ASK);
  expect(server.requests).toHaveLength(254 + 252);
});

test("frames that can't be read free their request id, and the next good one is served", () => {
  for (const _ of [1, 2, 3, 4]) mgr.send(7, ASK, null, ["lost"]);
  const frame = (sid: number, command: number, compressed: boolean, ...body: number[]) =>
    writeFrame({ sid, module: 7, command, compressed, body: Uint8Array.from(body) });
  server.sendBytes(frame(1, 99, false));
  server.sendBytes(frame(2, ASK + 1, false, 0x12, 9, 65));
  server.sendBytes(frame(3, ASK + 1, true, 1, 2, 3));
  server.sendBytes(frame(4, ASK + 1, false).subarray(0, 7));
  expect(calls).toEqual([]);
  // Two in one socket message; the first one's handler throws.
  const [bad, good] = [frame(0, THROWS + 1, false), frame(4, ASK + 1, true)];
  server.sendBytes(Uint8Array.from([...bad, ...good]));
  expect(calls).toEqual([[undefined, ["lost"], undefined]]);
  mgr.setErrorParser({
    error: () => {
      throw new Error("parser");
    },
  });
  server.sendBytes(Uint8Array.from([...frame(0, ASK + 1, false, 8, 5), ...frame(0, ASK + 1, false)]));
  expect(calls).toHaveLength(2);
  for (let i = 0; i < 254; i++) mgr.send(7, ASK);
  expect(server.requests.at(-1)!.sid).toBe(4);
});

test("random and damaged frames harm nothing: the next good frame is served", () => {
  let seed = 1;
  const random = (below: number) => (seed = (seed * 48271) % 0x7fffffff) % below;
  const good = writeFrame({ sid: 0, module: 7, command: ASK + 1, compressed: false, body: Uint8Array.of(0x12, 2, 111, 107) });
  for (let i = 0; i < 500; i++) {
    const bytes = i % 2 ? good.slice() : Uint8Array.from({ length: random(40) }, () => random(256));
    for (let changes = random(4); changes > 0; changes--) bytes[random(bytes.length || 1)] = random(256);
    server.sendBytes(bytes);
    calls.length = 0;
    server.sendBytes(good);
    expect(calls).toEqual([["ok", [], undefined]]);
  }
});

test("the login hold keeps messages back but for those let through, then gives them in order, marked if the login has them", () => {
  mgr.isHookMsg = true;
  mgr.setIgnoreHook(7, 4);
  for (const text of ["a", "b", "c"]) {
    if (text === "c") mgr.markHeldAsApplied();
    server.push(7, ASK + 1, { text });
  }
  server.push(7, THROWS + 1);
  server.push(7, MUTE + 1);
  server.push(7, 4, { text: "through" });
  server.push(7, ASK + 1, { err: 3 });
  expect(calls).toEqual([["through", [], undefined]]);
  expect(errors).toEqual([[7, ASK + 1, 3]]);
  mgr.isHookMsg = false;
  expect(calls.slice(1)).toEqual([["a", [], true], ["b", [], true], ["c", [], undefined]]);
  expect(mgr.isHookMsg).toBe(false);
});

test("nothing of a closed connection reaches the next one", async () => {
  const events = [SocketEventType.Close, SocketEventType.ConnectFail, SocketEventType.ErrorMsg].map(heard);
  mgr.isHookMsg = true;
  mgr.send(7, ASK, null, ["old"]);
  server.push(7, ASK + 1, { text: "held" });
  const old = server;
  server.disconnect(1006, "gone");
  expect(mgr.isConnecting).toBe(false);
  expect(events).toEqual([[[]], [], [[SocketErrorMsgType.SocketLinkError, "socket close", "code: 1006 reson: gone link:ws://game"]]]);
  mgr.send(7, ASK);
  expect(old.requests).toHaveLength(1);

  server = await start(true);
  mgr.isHookMsg = false;
  expect(mgr.isConnecting).toBe(true);
  old.reply(old.requests[0]!, { text: "late" });
  old.fail();
  server.open();
  mgr.send(7, STRICT, null, ["new"]);
  server.reply(server.requests[0]!, { text: "mine" });
  expect(calls).toEqual([["mine", ["new"], undefined]]);

  server.fail("broken");
  expect(events.map((all) => all.length)).toEqual([2, 1, 3]);
  expect(events[2]!.at(-1)).toEqual([SocketErrorMsgType.SocketLinkError, "socket error", "link:ws://game event:broken"]);
  mgr.testClose();
  expect(events[1]).toHaveLength(2);
});

test("frames behind the one whose handler closes the connection are dropped", () => {
  mgr.register(7, 11, "ByeP", Answer, () => mgr.close());
  const frame = (command: number) => writeFrame({ sid: 0, module: 7, command, compressed: false, body: new Uint8Array() });
  server.sendBytes(Uint8Array.from([...frame(ASK + 1), ...frame(11), ...frame(ASK + 1)]));
  expect(calls).toHaveLength(1);
});

test("an unanswered request times out, and five in a row without a frame end the connection", () => {
  const [timeouts, fails] = [SocketEventType.MsgTimeout, SocketEventType.ConnectFail].map(heard);
  for (let i = 0; i < 4; i++) mgr.send(7, ASK, null, [i]);
  wait(9);
  expect(timeouts).toEqual([]);
  wait(2);
  expect(timeouts).toEqual([0, 1, 2, 3].map((i) => [7, ASK, [i]]));
  server.push(7, MUTE + 1);
  for (let i = 0; i < 4; i++) mgr.send(7, ASK);
  wait(11);
  expect(fails).toEqual([]);
  mgr.send(7, ASK);
  wait(11);
  expect([fails!.length, mgr.isConnecting]).toEqual([1, false]);
});

test("while others are answered, a part of the server that is down doesn't end the connection, and is reported", () => {
  const reported = vi.fn();
  LogMgr.watchErrors(reported);
  for (let i = 0; i < 9; i++) mgr.send(7, ASK);
  wait(5);
  server.push(7, MUTE + 1);
  wait(6);
  expect([mgr.pendingRequests.length, mgr.isConnecting]).toEqual([0, true]);
  expect(reported.mock.calls).toEqual([[["[SocketMgr]", "no reply to message 7.1"]]]);
});

test("a connection that is silent behind the first of many answers is given up after 20 seconds, not as their time is over", () => {
  for (let i = 0; i < 9; i++) mgr.send(7, ASK);
  server.reply(server.requests[0]!);
  for (const isKept of [true, true, true, false]) {
    mgr.send(7, ASK);
    wait(5);
    expect(mgr.isConnecting).toBe(isKept);
  }
});

test("while a slow server lets the player in, unanswered pings end the connection no sooner than the login's reply is due", async () => {
  mgr.register(7, 20, "Enter", Enter);
  for (const seconds of [10, 20]) {
    mgr.send(7, 20);
    wait(seconds);
  }
  const keeps = async (isLoggedIn: boolean): Promise<boolean> => {
    mgr.connect();
    await null;
    server.push(7, MUTE + 1);
    if (isLoggedIn) mgr.markHeldAsApplied();
    for (let i = 0; i < 7; i++) {
      mgr.send(7, ASK);
      wait(5);
    }
    return mgr.isConnecting;
  };
  expect([await keeps(false), await keeps(true)]).toEqual([true, false]);
});

test("a connection that never opens fails", async () => {
  const fails = heard(SocketEventType.ConnectFail);
  await start(true);
  wait(11);
  expect([fails.length, mgr.isConnecting]).toEqual([1, false]);
});

test("after 300 time-outs requests still go out, and a late reply never gets a newer one's args", () => {
  for (let i = 0; i < 300; i++) {
    mgr.send(7, ASK, null, [i]);
    wait(11);
    server.push(7, MUTE + 1);
  }
  mgr.send(7, ASK, null, ["new"]);
  const request = server.requests.at(-1)!;
  const late = server.requests.find((old) => old.sid === request.sid)!;
  expect(late).not.toBe(request);
  server.reply(late, { text: "late" });
  server.reply(request, { text: "new" });
  expect(calls).toEqual([["late", [], undefined], ["new", ["new"], undefined]]);
  // Another kind of request under the same id.
  for (let i = 0; i < 254; i++) mgr.send(7, 3, null, [i]);
  server.reply(server.requests[0]!, { text: "later" });
  expect(calls.at(-1)).toEqual(["later", [], undefined]);
});

test("who asks hears how it ends, and what costs something isn't asked for twice at once", async () => {
  mgr.register(7, 20, "Buy", Ask);
  mgr.register(7, 21, "BuyR", Bought);
  const ends: [string, Outcome][] = [];
  const ask = (name: string, command: number, code = 1) =>
    mgr.send(7, command, { code }).whenEnded((outcome) => ends.push([name, outcome]));
  const first = ask("buy", 20);
  expect(ask("again", 20)).toBe(first);
  ask("other", 20, 2);
  ask("ask", ASK);
  ask("ask twice", ASK);
  expect(server.requests).toHaveLength(4);
  server.reply(server.requests[0]!);
  expect(ends).toEqual([["buy", Outcome.Reply], ["again", Outcome.Reply]]);
  server.reply(server.requests[1]!, { err: 5 });
  // A reply that no family knows.
  server.sendBytes(writeFrame({ sid: server.requests[2]!.sid, module: 9, command: 9, compressed: false, body: new Uint8Array() }));
  wait(11);
  expect(ask("buy", 20)).not.toBe(first);
  server.disconnect();
  ask("late", 20);
  expect(ends.slice(2)).toEqual([
    ["other", Outcome.Refused], ["ask", Outcome.Timeout], ["ask twice", Outcome.Timeout], ["buy", Outcome.Lost], ["late", Outcome.Lost],
  ]);
});

test("a purchase that has timed out isn't made again: its equal has the late reply", () => {
  mgr.register(7, 20, "Buy", Ask);
  mgr.register(7, 21, "BuyR", Bought, (_reply, args) => calls.push(["bought", args]));
  const ends: Outcome[] = [];
  const buy = (code: number, who: string) => mgr.send(7, 20, { code }, [who]).whenEnded((outcome) => ends.push(outcome));
  buy(1, "first");
  wait(11);
  buy(1, "second");
  buy(2, "other");
  expect([server.requests.length, mgr.pendingRequests.length]).toEqual([2, 2]);
  server.reply(server.requests[0]!);
  expect([calls, ends]).toEqual([[["bought", ["second"]]], [Outcome.Timeout, Outcome.Reply]]);
  buy(1, "third");
  expect(server.requests).toHaveLength(3);
  // It's never answered, and long forgotten.
  for (const seconds of [11, 600]) wait(seconds);
  buy(1, "fourth");
  expect(server.requests).toHaveLength(4);
});

test("a purchase that is never answered causes a login, later each time, until the server answers such a one", async () => {
  mgr.register(7, 20, "Buy", Ask);
  mgr.register(7, 21, "BuyR", Bought);
  const buy = () => mgr.send(7, 20, { code: 1 });
  /** Seconds of taps until the client logs in again. */
  const holdOut = async (): Promise<number> => {
    let seconds = 0;
    for (; mgr.isConnecting && seconds < 600; seconds += 5) {
      buy();
      server.push(7, ASK + 1);
      wait(5);
    }
    expect(server.requests).toHaveLength(1);
    server = await start();
    return seconds;
  };
  for (const seconds of [40, 70, 130, 250, 490]) expect(await holdOut()).toBe(seconds);
  buy();
  server.reply(server.requests.pop()!);
  expect(await holdOut()).toBe(40);
});

test("where each tap counts, those after a timeout have the late replies first", () => {
  mgr.register(7, 20, "Buy", Ask);
  mgr.register(7, 21, "BuyR", Bought);
  const tap = (times: number) => {
    for (let i = 0; i < times; i++) mgr.send(7, 20, { code: 1 }).allowsEqual = true;
    return server.requests.length;
  };
  expect(tap(2)).toBe(2);
  wait(11);
  expect(tap(1)).toBe(2);
  server.reply(server.requests[0]!);
  expect([tap(1), tap(1)]).toEqual([2, 3]);
});

test("until the game server has accepted the login, only its own requests are sent; lost questions follow", () => {
  mgr.register(7, 20, "Enter", Enter);
  mgr.register(7, 22, "Wonder", Wonder);
  const send = () => [20, 22, ASK].map((command) => mgr.send(7, command).outcome);
  const onOpen = vi.fn(send);
  mgr.addListener(SocketEventType.Connect, onOpen);
  server = new FakeServer(true);
  mgr.connect();
  expect(send()).toEqual([Outcome.Lost, Outcome.Lost, Outcome.Lost]);
  server.open();
  expect(onOpen).toHaveReturnedWith([undefined, Outcome.Lost, Outcome.Lost]);
  mgr.repeatQuestions();
  expect(server.requests.map(({ command }) => command)).toEqual([20, 22]);
});

test("a lost link's questions are asked again, each once and silently, and a late answer has its request's args", async () => {
  mgr.register(7, 20, "Wonder", Wonder);
  mgr.register(7, 21, "WonderR", Answer, (reply: Answer, args) => calls.push([reply.text, args]));
  const wonder = (code: number, ...args: unknown[]) => mgr.send(7, 20, { code }, args);
  /** Breaks the link, and returns which questions come with the next one. */
  const askedAgain = async (): Promise<unknown[]> => {
    server.disconnect();
    wonder(6);
    server = await start();
    mgr.repeatQuestions();
    return server.requests.map(({ body }) => (BufferUtils.decode(classInfo(Wonder), body) as Wonder).code);
  };
  wonder(1, "late");
  wonder(2, "slow");
  wait(11);
  server.reply(server.requests[0]!, { text: "yes" });
  expect(calls).toEqual([["yes", ["late"]]]);
  for (const args of [["a"], ["a"], ["b"]]) wonder(3, ...args);
  wonder(4).isRepeatable = false;
  mgr.send(7, ASK, { code: 5 });
  mgr.send(7, ASK, { code: 7 }).isRepeatable = true;
  expect(await askedAgain()).toEqual([2, 3, 3, 7, 6]);
  expect(await askedAgain()).toEqual([2, 3, 3, 7, 6]);
  server.reply(server.requests[0]!, { text: "no" });
  server.reply(server.requests[1]!, { err: 5 });
  expect([calls.at(-1), errors]).toEqual([["no", ["slow"]], []]);
  expect(await askedAgain()).toEqual([3, 7, 6]);
});

test("frames come through however they are spread over socket messages, also those before a broken one", () => {
  const frame = (text: string) => {
    const body = BufferUtils.encode(classInfo(Answer), { text });
    return writeFrame({ sid: 0, module: 7, command: ASK + 1, compressed: false, body });
  };
  const bytes = Uint8Array.from([...frame("a"), ...frame("b"), ...frame("c")]);
  server.sendBytes(bytes.subarray(0, 5));
  server.sendBytes(bytes.subarray(5, 30));
  server.sendBytes(bytes.subarray(30));
  server.sendBytes(Uint8Array.from([...frame("d"), 1, 0, 0, 0, 0, 0, 0, 0, 0]));
  server.sendBytes(frame("e"));
  // Each piece would be whole by itself if a frame could be empty.
  const zeros = frame("\0".repeat(30));
  for (let at = 0; at < zeros.length; at += 8) server.sendBytes(zeros.subarray(at, at + 8));
  expect(calls.map(([text]) => text)).toEqual(["a", "b", "c", "d", "e", "\0".repeat(30)]);
});

test.each([["more", 99], ["fewer", 3]])("frames that name %s bytes than they have are reported, and cause one login", async (_, size) => {
  const reported: unknown[] = [];
  LogMgr.watchErrors(([, , error]) => reported.push(error));
  const fails = heard(SocketEventType.ConnectFail);
  mgr.markHeldAsApplied();
  for (const text of ["a", "b"]) {
    const damaged = writeFrame({ sid: 1, module: 7, command: ASK + 1, compressed: false, body: new Uint8Array(9) });
    damaged[0] = size;
    server.sendBytes(damaged);
    if (mgr.isConnecting) server.push(7, ASK + 1, { text });
    expect([reported.length, fails.length]).toEqual([text === "a" ? 1 : 2, 1]);
    server = await start();
  }
  expect(reported).toEqual(Array(2).fill(expect.objectContaining({ message: `broken frame, begins with ${size} 0 0 0 1 7 2 0` })));
  expect(calls.map(([text]) => text)).toEqual(size > 9 ? ["a", "b"] : ["b"]);
});

test("whoever connects anew at the last time-out keeps the new link", async () => {
  for (let i = 0; i < 5; i++) mgr.send(7, ASK);
  const again = vi.fn(() => (again.mock.calls.length === 5 ? mgr.connect("ws://new") : undefined));
  mgr.addListener(SocketEventType.MsgTimeout, again);
  wait(11);
  expect(mgr.isConnecting).toBe(true);
});
