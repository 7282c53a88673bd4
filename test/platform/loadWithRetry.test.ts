import { beforeEach, expect, test, vi } from "vitest";
import { loadWithRetry, reloadIfAgentChanged, reloadIfOutdated } from "@/platform/loadWithRetry";

let isServerUp: boolean;
const reload = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  isServerUp = false;
  reload.mockClear();
  vi.stubGlobal("location", { reload });
  vi.stubGlobal("fetch", async () => new Response(isServerUp ? "window.agent = {}" : "<html>busy"));
});

test.each([
  ["is fetched again once the server answers", 3],
  ["comes with a new page if it fails again", 6],
])("code that was lost %s", async (_, losses) => {
  const load = vi.fn(() => (load.mock.calls.length > losses ? Promise.resolve(["code"]) : Promise.reject(new Error("lost"))));
  const come = vi.fn();
  void loadWithRetry(load).then(come);
  await vi.advanceTimersByTimeAsync(20_000);
  expect([load.mock.calls.length, reload.mock.calls.length]).toEqual([3, 0]);
  isServerUp = true;
  await vi.advanceTimersByTimeAsync(60_000);
  expect([come.mock.calls, reload.mock.calls.length]).toEqual(losses === 3 ? [[[["code"]]], 0] : [[], 1]);
});

test("an empty script counts as lost", async () => {
  const load = vi.fn(async () => (load.mock.calls.length > 1 ? ["code"] : []));
  const come = vi.fn();
  void loadWithRetry(load).then(come);
  await vi.advanceTimersByTimeAsync(1000);
  expect(come).toHaveBeenCalledWith(["code"]);
});

test("code that was lost is fetched at once when the network is back", async () => {
  const page = new EventTarget();
  vi.stubGlobal("addEventListener", page.addEventListener.bind(page));
  const come = vi.fn();
  void loadWithRetry(() => (isServerUp ? Promise.resolve(["code"]) : Promise.reject(new Error("lost")))).then(come);
  await vi.advanceTimersByTimeAsync(60_000);
  isServerUp = true;
  page.dispatchEvent(new Event("online"));
  await vi.advanceTimersByTimeAsync(0);
  expect(come).toHaveBeenCalledOnce();
});

test("players go on if the page's server hangs", async () => {
  vi.stubGlobal("document", {
    documentElement: { dataset: { digests: "1" } },
    querySelector: () => ({ getAttribute: () => "/code/main.js" }),
  });
  const time = new AbortController();
  vi.spyOn(AbortSignal, "timeout").mockReturnValue(time.signal);
  vi.stubGlobal("fetch", (_address: string, { signal }: RequestInit) =>
    new Promise((_, fail) => signal?.addEventListener("abort", () => fail(new Error("timeout")))),
  );
  const asked = reloadIfOutdated();
  time.abort();
  await asked;
  // For the same login's next link, the page isn't asked for again.
  await reloadIfOutdated();
  expect(reload).not.toHaveBeenCalled();
});

/** The first letter is the agent.js that the page got, the others what the server has later: ? for nothing, < for an error page. */
test.each([
  ["stays the same", "A?A<A", 0],
  ["changes", "AABB", 1],
  ["is new each time", "ABCD", 1],
])("a page whose agent.js %s loads anew at most once", async (_, texts, reloads) => {
  const notes = new Map<string, string>();
  const storage = { getItem: (key: string) => notes.get(key), setItem: (key: string, value: string) => notes.set(key, value) };
  vi.stubGlobal("sessionStorage", storage);
  for (const text of texts.slice(1)) {
    vi.stubGlobal("fetch", async (_address: string, { cache }: RequestInit) => {
      const answer = cache === "force-cache" ? texts[0] : text;
      return answer === "?" ? Response.error() : new Response(answer === "<" ? "<html>" : answer);
    });
    void reloadIfAgentChanged();
    await vi.advanceTimersByTimeAsync(1000);
  }
  expect(reload).toHaveBeenCalledTimes(reloads);
});

/** A link opens each minute. Each request for the page gets the next version, or a part of it (-), and from the last one on always that. */
test.each([
  ["old and new pages come by turns", 9, "ABABABABAB", "AA"],
  ["they come by turns to a tab without storage", 9, "ABABABABAB", "AA", "type"],
  ["they come by turns to a tab that can't tell whether it was reloaded", 9, "ABABABABAB", "A", "nothing"],
  ["two of each come by turns", 9, "ABBAABBAAB", "ABA"],
  ["a release spreads", 11, "ABAB", "AAB"],
  ["another release follows", 9, "ABABC", "AAC"],
  ["a server's disk is full", 9, "A-", "A"],
])("the page reloads for each new version, but not again and again, while %s", async (_, minutes, answers, expected, known = "storage") => {
  const coming = [...answers];
  const next = (): string => (coming.length > 1 ? coming.shift()! : coming[0]!);
  const pageOf = (digests: string): object => ({
    documentElement: { dataset: { digests } },
    querySelector: () => (digests === "-" ? null : { getAttribute: () => "/code/main.js" }),
  });
  let shown = "";
  const show = (): void => {
    shown += next();
    vi.stubGlobal("document", pageOf(shown.at(-1)!));
  };
  const notes = new Map<string, string>();
  const storage = { getItem: (key: string) => notes.get(key), setItem: (key: string, value: string) => notes.set(key, value) };
  vi.stubGlobal("sessionStorage", known === "storage" ? storage : undefined);
  const entries = (): unknown[] => (known === "nothing" ? [] : [{ type: shown.length > 1 ? "reload" : "navigate" }]);
  vi.spyOn(performance, "getEntriesByType").mockImplementation(entries as never);
  vi.stubGlobal("fetch", async () => ({ ok: true, text: async () => next() }));
  vi.stubGlobal("DOMParser", class { parseFromString = pageOf; });
  vi.stubGlobal("location", { reload: show });
  show();
  for (let i = 0; i < minutes; i++) {
    void reloadIfOutdated();
    await vi.advanceTimersByTimeAsync(60_000);
  }
  expect(shown).toBe(expected);
});
