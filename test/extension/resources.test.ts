import { beforeEach, expect, test, vi } from "vitest";
import { type Asset, BytesAsset, JsonAsset, type SpriteFrame } from "@/engine/assets";
import { LogMgr } from "@/extension/log/LogMgr";
import { Monitor } from "@/extension/profiler/Monitor";
import { ExtAssetMgr } from "@/extension/resources/ExtAssetMgr";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { files } from "@/platform/files";
import { FakeFiles, loadFrame, PNG } from "../support/FakeFiles";

const names = ["a", "b", "c", "d", "e", "f", "g", "h", "i", "j"];
const index = {
  files: { ...Object.fromEntries(names.map((name) => [name, "json"])), raw: "bin" },
  textures: [["atlas.png", 64, 64]],
  frames: { "ui/icon": [0, 1, 2, 30, 40] },
};
let server: FakeFiles;
let manager: ResourceManager;
let arrived: unknown[];
const note = (_: Error | null, asset: Asset | null) => arrived.push((asset as JsonAsset | null)?.json ?? null);

beforeEach(() => {
  const bundles = ["resources", "https://res/assets/fishing", "ext/model.7", "ext/shuzhi"];
  server = new FakeFiles({
    ...Object.fromEntries(
      bundles.flatMap((at) => [[`${at}/index.json`, index], ...names.map((name) => [`${at}/${name}.json`, JSON.stringify(name)])]),
    ),
    "resources/raw.bin": Uint8Array.of(1, 2),
    "https://pictures/dog": PNG,
    "ext/versions.json": { model: "model.7" },
    "art.json": { model: "fishing" },
  });
  manager = ResourceManager.sInstance;
  arrived = [];
});

const wait = (seconds: number) => UpdateMgr.Ins.onUpdate(seconds);

test("an asset arrives in a later frame, is read once for all, and a stopped load says nothing", async () => {
  manager.load("resources/a", JsonAsset, note);
  manager.load("resources/a", JsonAsset, note);
  const stopped = manager.load("resources/b", JsonAsset, note);
  manager.stopLoad(stopped);
  manager.stopLoad(stopped);
  expect(arrived).toEqual([]);
  await loadFrame();
  expect(arrived).toEqual(["a", "a"]);
  manager.load("resources/a", JsonAsset, note);
  expect(arrived).toHaveLength(2);
  await loadFrame();
  expect(arrived).toHaveLength(3);
  expect(server.reads.filter((address) => address === "resources/a.json")).toHaveLength(1);
  expect(manager.getAsset("resources/a", JsonAsset)).toMatchObject({ json: "a", _uuid: "resources/a" });
  expect(manager.getAsset("resources/a", BytesAsset)).toBeNull();
});

test("requests wait their turn by priority, and cancelled ones take none", async () => {
  manager.maxRequestCountSimultaneously = 1;
  const ids = names.slice(0, 4).map((name, i) => manager.load(`resources/${name}`, JsonAsset, note, [1, 2, 1, 0][i]));
  manager.stopLoad(ids[2]!);
  await loadFrame();
  expect(arrived).toEqual(["a", "d", "b"]);
  expect(server.reads).not.toContain("resources/c.json");
  manager.preload(["resources/e", "resources/f", "resources/g"], JsonAsset, () => arrived.push("all"));
  manager.preload([], JsonAsset, () => arrived.push("none"));
  manager.load("resources/h", JsonAsset, note);
  await loadFrame();
  expect(arrived.slice(3)).toEqual(["none", "h", "all"]);
});

test("a picture of an open bundle waits for no other load", async () => {
  manager.load("resources/a", JsonAsset, note);
  await loadFrame();
  manager.maxRequestCountSimultaneously = 0;
  manager.load("resources/b", JsonAsset, note);
  manager.loadSpriteFrame("resources/ui/icon.png", (_, frame) => arrived.push([frame!.width, frame!._uuid]));
  await loadFrame();
  expect(arrived).toEqual(["a", [30, "resources/ui/icon"]]);
});

test("a failed load tells its caller and holds up no other", async () => {
  const errors: unknown[] = [];
  LogMgr.sink = (_, values) => errors.push(values.at(-1));
  const fault = new Error("callback");
  manager.load("resources/missing", JsonAsset, (error, asset) => arrived.push(error?.message, asset));
  manager.load("resources/a", JsonAsset, () => {
    throw fault;
  });
  manager.loadList(["resources/b", "resources/c"], JsonAsset, (_, assets) => arrived.push(assets!.map((asset) => asset.json)));
  manager.loadList(["resources/b", "nowhere/c"], JsonAsset, (error, assets) => arrived.push(!!error, assets));
  manager.preload(["resources/d", "nowhere/c"], JsonAsset, () => arrived.push(!!manager.getAsset("resources/d", JsonAsset)));
  manager.loadBytes("resources/raw", (_, bytes) => arrived.push([...bytes!]));
  manager.loadBytes("resources/none", (error, bytes) => arrived.push(!!error, bytes));
  for (let i = 0; i < 3; i++) await loadFrame();
  expect(errors).toEqual([fault]);
  for (const result of [["b", "c"], [1, 2], "resources/missing: no such asset"]) expect(arrived).toContainEqual(result);
  expect(arrived.filter((result) => result === true)).toHaveLength(3);
  expect(arrived.filter((result) => result === null)).toHaveLength(3);
});

test("an asset stays while somebody holds it and for the keep time after", async () => {
  // Kept for 60 seconds, checked every 5.
  manager.init(60, 5);
  manager.load("resources/a", JsonAsset, note);
  manager.load("resources/b", JsonAsset, note);
  await loadFrame();
  const [a, b] = ["a", "b"].map((name) => manager.getAsset(`resources/${name}`, JsonAsset)!);
  manager.cacheAsset(a!);
  manager.cacheAsset(a!);
  const model = Object.assign(new JsonAsset(0), { _uuid: "model", _extDepRes: ["resources/c"] });
  manager.addDynamicAsset(model);
  manager.cacheAsset(model);
  wait(56);
  manager.load("resources/c", JsonAsset, note);
  await loadFrame();
  wait(5);
  const kept = () => names.slice(0, 3).filter((name) => manager.getAsset(`resources/${name}`, JsonAsset));
  expect(kept()).toEqual(["a", "c"]);
  manager.uncacheAsset([a!, model]);
  wait(50);
  expect(kept()).toEqual(["a", "c"]);
  manager.uncacheAsset(a!);
  manager.load("resources/c", JsonAsset, note);
  await loadFrame();
  // The model's time is up; the part it was made of goes with it.
  wait(10);
  expect(kept()).toEqual(["a"]);
  wait(49);
  expect(kept()).toEqual(["a"]);
  wait(5);
  expect(kept()).toEqual([]);
  expect(b!.json).toBe("b");
});

test("an asset asked for just before its keep time ends isn't let go on the way", async () => {
  manager.init(60, 5);
  manager.load("resources/a", JsonAsset, note);
  await loadFrame();
  wait(58);
  manager.load("resources/a", JsonAsset, (_, asset) => manager.cacheAsset(asset!));
  wait(5);
  await loadFrame();
  expect(manager.getAsset("resources/a", JsonAsset)?.json).toBe("a");
});

test("bundles come from the package, the resource host or the external store", async () => {
  manager.resHost = "https://res";
  manager.bundleOutside = ["fishing"];
  ExtAssetMgr.Ins.init(null, "ext", "versions.json");
  for (const path of ["fishing/a", "model/b", "shuzhi/c"]) manager.load(path, JsonAsset, note);
  await loadFrame();
  expect(arrived.sort()).toEqual(["a", "b", "c"]);
  expect(server.reads).toEqual(expect.arrayContaining(["https://res/assets/fishing/a.json", "ext/model.7/b.json", "ext/shuzhi/c.json"]));
  expect(["model/x", "userProtocol", "resources/model/x"].map((path) => manager.isExtRes(path))).toEqual([true, true, false]);
  let bundle = "";
  manager.loadBundle("fishing", (_, loaded) => (bundle = loaded!.name));
  expect(bundle).toBe("fishing");
  manager.loadBundle("nowhere", (error) => arrived.push(!!error));
  await loadFrame();
  expect(arrived).toContain(true);
});

test("art left out of a small package comes from the resource host", async () => {
  Object.assign(manager, { resHost: "https://res", bundleOutside: ["fishing"] });
  ExtAssetMgr.Ins.init(null, "", "art.json");
  manager.load("model/a", JsonAsset, note);
  await loadFrame();
  expect(arrived).toEqual(["a"]);
});

test("after an outage the versions of the art are read again", async () => {
  const read = vi.spyOn(files, "read").mockRejectedValue(new TypeError("Failed to fetch"));
  ExtAssetMgr.Ins.init(null, "ext", "versions.json");
  manager.load("model/a", JsonAsset, note);
  await loadFrame();
  read.mockRestore();
  manager.load("model/a", JsonAsset, note);
  await loadFrame();
  expect(arrived).toEqual([null, "a"]);
});

test("pictures are found with and without their ending, and at web addresses", async () => {
  const frames: SpriteFrame[] = [];
  manager.loadSpriteFrame("resources/ui/icon.png", (_, frame) => frames.push(frame!));
  manager.loadSpriteFrame("resources/ui/icon", (_, frame) => frames.push(frame!));
  manager.loadRemote("https://pictures/dog", { ext: ".png" }, (_, frame) => frames.push(frame as SpriteFrame));
  await loadFrame();
  const [icons, dogs] = [frames.filter((frame) => frame.width === 30), frames.filter((frame) => frame.width === 3)];
  expect([icons.length, icons[0]]).toEqual([2, icons[1]]);
  expect(dogs).toMatchObject([{ height: 2, texture: { url: "https://pictures/dog" } }]);
  const errors: string[] = [];
  expect(manager.loadRemote(7 as never, {}, (error) => errors.push(error!.message))).toBeUndefined();
  expect(errors).toEqual(["loadR 非字符串路径:7"]);
});

test("the monitor frees at once what nobody holds", async () => {
  manager.load("resources/a", JsonAsset, (_, asset) => manager.cacheAsset(asset!));
  manager.load("resources/b", JsonAsset, note);
  await loadFrame();
  Monitor.Ins.releaseTetxure();
  expect([manager.getAsset("resources/a", JsonAsset)?.json, manager.getAsset("resources/b", JsonAsset)]).toEqual(["a", null]);
});
