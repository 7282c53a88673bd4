import { afterEach, expect, test, vi } from "vitest";
import { files } from "@/platform/files";

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test("data URIs are read, which a page with a strict policy can't fetch", async () => {
  const text = async (uri: string) => new TextDecoder().decode(await files.read(uri));
  expect(await text("data:text/plain;base64,aGk=")).toBe("hi");
  expect(await text("data:image/svg+xml,%3Csvg/%3E")).toBe("<svg/>");
  await expect(files.read("data:nothing")).rejects.toThrow();
});

test("a file that doesn't come is given up, so that others get their turn", async () => {
  vi.useFakeTimers();
  const silent = (_: string, { signal }: RequestInit = {}) =>
    new Promise((_done, fail) => signal?.addEventListener("abort", () => fail(signal.reason as Error)));
  vi.stubGlobal("document", {});
  vi.stubGlobal("fetch", silent);
  const given = expect(files.read("dogs/index.json")).rejects.toThrow("no answer");
  await vi.advanceTimersByTimeAsync(90_000);
  await given;
});
