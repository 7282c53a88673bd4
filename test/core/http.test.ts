import { createHash } from "node:crypto";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { EncodeUtils } from "@/core/http/EncodeUtils";
import { GameHttp, httpSession } from "@/core/http/GameHttp";
import { resetAll } from "@/extension/basecore/state";
import { HttpMgr, httpParams } from "@/extension/http/HttpMgr";
import { LogMgr } from "@/extension/log/LogMgr";
import { http } from "@/platform/http";

const KEY = "0123456789abcdef0123456789abcdefdog";
const md5 = (text: string) => createHash("md5").update(text).digest("hex");
/** Answers with the parameters it got; "/404" with an error. */
const server = createServer((request, reply) => {
  const url = new URL(request.url!, "http://host");
  reply.statusCode = url.pathname === "/404" ? 404 : 200;
  reply.end(JSON.stringify([...url.searchParams]));
});
let host: string;
let restore: () => void;

beforeAll(async () => {
  await new Promise<void>((done) => server.listen(0, "127.0.0.1", done));
  host = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  restore = httpSession.fill(() => ({
    loginKey: KEY,
    osCode: "3",
    platform: "test",
    getHost: (name) => (name === "Center" ? `${host}/api?v=1` : undefined),
  }));
});

afterAll(() => {
  restore();
  server.close();
});

test("any value reaches the server intact under a matching signature, and the caller's parameters stay theirs", async () => {
  const params = httpParams({ name: "a&b=c d 狗", Zero: 0, sign: "old", time: "old" });
  const text = await new Promise<string>((done) => GameHttp.get("Center", params, (_, answer) => done(answer)));
  const { v, sign, ...got } = Object.fromEntries(JSON.parse(text) as [string, string][]);
  expect(got).toEqual({ name: "a&b=c d 狗", Zero: "0", os_code: "3", platform: "test", time: expect.stringMatching(/^\d{13}$/) });
  expect(sign).toBe(md5(`Zero=0&name=a&b=c d 狗&os_code=3&platform=test&time=${got.time}${KEY}`));
  expect([v, params.getValue("sign"), params.length]).toEqual(["1", "old", 4]);
});

test("failures reach the callback once, without the signed address", async () => {
  const answers: unknown[][] = [];
  const get = (url: string) =>
    new Promise<void>((done) =>
      HttpMgr.Ins.get(url, (...answer) => (answers.push(answer), done()), httpParams({ sign: "secret" }), "mine"),
    );
  await get(`${host}/404`);
  await get("http://127.0.0.1:1/");
  expect(answers).toEqual([[expect.any(Error), '[["sign","secret"]]', "mine"], [expect.any(Error), "", "mine"]]);
  expect(String(answers.map(([error]) => error))).not.toContain("secret");
});

test("a host without an address is only logged, and `isHttps` turns addresses into https", () => {
  const log = vi.fn();
  const calls: string[] = [];
  LogMgr.sink = log;
  http.use(async (address) => (calls.push(address), { status: 200, text: "" }));
  GameHttp.get("Nowhere", httpParams({}), () => calls.push("answer"));
  expect(log).toHaveBeenCalledWith("error", ["host 不存在", "Nowhere"]);
  HttpMgr.Ins.isHttps = true;
  HttpMgr.Ins.get("http://host/a", () => {});
  expect(calls).toEqual(["https://host/a"]);
});

test("an answer to the client before a restart reaches nobody", async () => {
  const heard = vi.fn();
  HttpMgr.Ins.get(`${host}/late`, heard);
  resetAll({ keepsHostState: true });
  await new Promise<void>((done) => HttpMgr.Ins.get(`${host}/new`, () => done()));
  await new Promise((done) => setTimeout(done, 20));
  expect(heard).not.toHaveBeenCalled();
});

test.each([
  ["is slow", [40, 40, 40, 40], [15, 30, 40, 40]],
  ["never answers", [Infinity, Infinity, Infinity, Infinity], [15, 30, 45, 45]],
  ["is quick again", [20, 20, 1, 20], [15, 20, 1, 15]],
])("a server that %s has more time after each failure, but not for good", async (_, answers, expected) => {
  vi.useFakeTimers();
  const after = (seconds: number, act: () => void): unknown => seconds < Infinity && setTimeout(act, seconds * 1000);
  vi.spyOn(AbortSignal, "timeout").mockImplementation((milliseconds) => {
    const controller = new AbortController();
    after(milliseconds / 1000, () => controller.abort());
    return controller.signal;
  });
  const ended: number[] = [];
  for (const seconds of answers) {
    vi.stubGlobal("fetch", (_address: string, { signal }: RequestInit) => new Promise((done, fail) => {
      after(seconds, () => done(new Response()));
      signal!.addEventListener("abort", fail);
    }));
    const begin = Date.now();
    const end = (): unknown => ended.push((Date.now() - begin) / 1000);
    void http.get("http://host/account?action=login").then(end, end);
    await vi.advanceTimersByTimeAsync(100_000);
  }
  expect(ended).toEqual(expected);
});

test("server texts and names", () => {
  expect(EncodeUtils.decodeBase64("54uXIGRvZw==")).toBe("狗 dog");
  expect(EncodeUtils.decodeWebStr("a&amp;b&lt;b&gt;&nbsp;&quot;&apos;&amp;lt;&amp;lt;")).toBe("a&b<b> \"'&lt;&lt;");
  const legal = (text: string) => HttpMgr.Ins.checkStrLegal(text, true);
  expect(["旺财_2号", "Sir Bärks", "ポチ"].map(legal)).toEqual([true, true, true]);
  expect(["<color>", "a/b", "dog🐶", "1️⃣", "a'b", "旺财\u034f", "\u3164"].filter(legal)).toEqual([]);
  expect(HttpMgr.Ins.checkStrLegal("<🐶>", false)).toBe(true);
});
