import { expect, test, vi } from "vitest";
import { files } from "@/platform/files";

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

test("small files come in one request; if that is refused, each comes alone", async () => {
  const asked: string[] = [];
  vi.stubGlobal("document", {});
  vi.stubGlobal("fetch", async (address: string) => {
    asked.push(address);
    if (address === "code/gone.json") return new Response(null, { status: 404 });
    return new Response(address.startsWith("code") ? '["one","two"]' : "alone");
  });
  files.addDigests!({}, { "code/first.json": ["dogs/index.json", "dogs/bone.json"], "code/gone.json": ["cats/index.json"] });
  const read = async (address: string) => new TextDecoder().decode(await files.read(address));
  const all = ["dogs/index.json", "dogs/bone.json", "cats/index.json", "cats/fish.json"];
  expect(await Promise.all(all.map(read))).toEqual(["one", "two", "alone", "alone"]);
  expect(asked.sort()).toEqual(["assets/cats/fish.json", "assets/cats/index.json", "code/first.json", "code/gone.json"]);
});

test.each([
  ["an error page that the browser has kept", "<!DOCTYPE html>", 200],
  ["an empty file that it has kept", "", 200],
  ["a busy server", "", 503],
])("a file comes after all, past %s", async (_, text, status) => {
  vi.useFakeTimers();
  vi.stubGlobal("document", {});
  vi.stubGlobal("fetch", async (_address: string, { cache }: RequestInit) =>
    cache === "reload" ? new Response("bone") : new Response(text, { status }),
  );
  const file = files.read("dogs/late.json");
  await vi.advanceTimersByTimeAsync(1000);
  expect(new TextDecoder().decode(await file)).toBe("bone");
});
