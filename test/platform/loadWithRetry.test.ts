import { beforeEach, expect, test, vi } from "vitest";
import { loadWithRetry, reloadIfOutdated } from "@/platform/loadWithRetry";

let isServerUp: boolean;
const reload = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  isServerUp = false;
  reload.mockClear();
  vi.stubGlobal("location", { reload });
  vi.stubGlobal("fetch", () => (isServerUp ? Promise.resolve({ ok: true }) : Promise.reject(new Error("lost"))));
});

test.each([
  ["is fetched again once the server answers", 1],
  ["comes with a new page if it fails again", 2],
])("code that was lost %s", async (_, losses) => {
  const load = vi.fn(() => (load.mock.calls.length > losses ? Promise.resolve("code") : Promise.reject(new Error("lost"))));
  const come = vi.fn();
  void loadWithRetry(load).then(come);
  await vi.advanceTimersByTimeAsync(20_000);
  expect([load.mock.calls.length, reload.mock.calls.length]).toEqual([1, 0]);
  isServerUp = true;
  await vi.advanceTimersByTimeAsync(20_000);
  expect([come.mock.calls, reload.mock.calls.length]).toEqual(losses === 1 ? [[["code"]], 0] : [[], 1]);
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
  expect(reload).not.toHaveBeenCalled();
});
