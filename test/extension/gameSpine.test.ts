import { readFileSync } from "node:fs";
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { fetchTexture } from "@/engine/assets";
import { missingPictures } from "@/engine/components/Sprite";
import { GameSpine, MODEL_QUALITY } from "@/extension/game/GameSpine";
import { showOnce } from "@/extension/game/playOnce";
import { ROLE_ACTION, type RoleSpine } from "@/extension/game/RoleSpine";
import { LogMgr } from "@/extension/log/LogMgr";
import { Bundle } from "@/engine/Bundle";
import { SpineAsset } from "@/extension/resources/parsers/assets";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { SocketEventType } from "@/extension/socket/SocketEventType";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { files as Files } from "@/platform/files";
import { FakeFiles, loadFrame, PNG } from "../support/FakeFiles";
import { show, step } from "../support/scene";

const page = (name: string, region: string): string => `\n${name}.png\nsize: 3,2\n${region}\n  rotate: false\n  xy: 0, 0\n  size: 1, 1\n`;
const dog = {
  bones: [{ name: "root" }, { name: "hit", parent: "root", y: 40 }, { name: "top", parent: "root", y: 90 }],
  slots: [{ name: "a", bone: "root", attachment: "head" }, { name: "b", bone: "root", attachment: "tail" }],
  skins: [
    { name: "default", attachments: { a: { head: {} }, b: { tail: {} } } },
    { name: "red", attachments: { a: { head: { path: "tail" } } } },
  ],
  animations: { daiji: { duration: 1 }, paobu: { duration: 0.5 }, gongji: { duration: 0.4 } },
};

let files: FakeFiles;
const spine = (name = "dog", type: "GameSpine" | "RoleSpine" = "GameSpine"): GameSpine => {
  const node = show({ children: { [name]: { [type]: {} } } }).find(name)!;
  return node.getComponent(GameSpine)!;
};
/** Lets all loads end; the first one brings code along. */
const loaded = async (one?: GameSpine): Promise<void> => {
  for (let i = 0; i < 8 || one?.isLoaded === false; i++) await loadFrame();
};

beforeEach(() => {
  const model = { "rex.json": dog, "rex.atlas": page("rex", "head") + page("rex2", "tail"), "rex.png": PNG, "rex2.png": PNG };
  const binary = { "arm.skel": readFileSync("test/engine/skeletons/arm.skel"), "arm.atlas": page("arm", "arm"), "arm.png": PNG };
  const at = (folder: string, files: object = model): object =>
    Object.fromEntries(Object.entries(files).map(([name, file]) => [folder + name, file]));
  const inModel = { "rex/rex": "json", "rex/0.24/rex": "json", "broken/broken": "json", "arm/arm": "skel" };
  files = new FakeFiles({
    "model/index.json": { files: inModel, textures: [], frames: {} },
    "resources/index.json": { files: { "spine/rex": "json", "spine/arm": "skel" }, textures: [], frames: {} },
    ...at("model/rex/"),
    ...at("model/rex/0.24/"),
    ...at("model/arm/", binary),
    ...at("resources/spine/"),
    ...at("resources/spine/", binary),
  });
});

test("a model plays what it was told last as soon as it has come, and goes on with what it plays already", async () => {
  const one = spine();
  let completed = 0;
  one.setLoadCompletedHandle(() => completed++);
  one.source = "resources/spine/rex.skel";
  one.play("paobu", true);
  expect(one.play("daiji", true)).toBeNull();
  expect([one.action, one.isLoaded]).toEqual(["daiji", false]);
  await loaded(one);
  expect([one.animation, one.isLoaded, completed]).toEqual(["daiji", true, 1]);
  step(0.3);
  expect(one.play("daiji", true)).toBeNull();
  expect(one.getCurrent(0)!.trackTime).toBeCloseTo(0.3);
  expect(one.play("daiji", true, true)!.trackTime).toBe(0);
  expect([one.play("fly"), one.animation]).toEqual([null, "daiji"]);
  one.reset();
  expect([one.isLoaded, one.action, completed]).toEqual([false, "", 1]);
});

test("a model of several pages is put together once for all who show it, without sharing what is theirs", async () => {
  const scene = show({
    children: {
      a: { GameSpine: {} },
      b: { GameSpine: {} },
      low: { GameSpine: { qualityLevel: MODEL_QUALITY.LOW } },
      high: { GameSpine: { qualityLevel: MODEL_QUALITY.HIGH } },
    },
  });
  const [a, b, low, high] = ["a", "b", "low", "high"].map((name) => scene.find(name)!.getComponent(GameSpine)!) as [
    GameSpine,
    GameSpine,
    GameSpine,
    GameSpine,
  ];
  for (const one of [a, b, low, high]) one.source = "model/rex/rex";
  b.setSkin("red");
  await loaded();
  expect(a.skeletonData!.textureNames).toEqual(["rex.png", "rex2.png"]);
  expect([0, 1].map((slot) => a.attachment(slot)?.frame.texture.url)).toEqual(["model/rex/rex.png", "model/rex/rex2.png"]);
  expect(b.attachment(0)?.frame.texture.url).toBe("model/rex/rex2.png");
  expect(b.skeletonData).toBe(a.skeletonData);
  a.setSkin("red");
  a.hideBone("root");
  expect([a.slotAlpha(0), b.slotAlpha(0)]).toEqual([0, 1]);
  // It isn't made in the high quality.
  expect([low, high].map((one) => one.skeletonData!.textures[0]!.url)).toEqual(["model/rex/0.24/rex.png", "model/rex/rex.png"]);
  const reads = files.reads.length;
  const late = new GameSpine();
  a.node.attach(late);
  late.source = "model/rex/rex";
  late["updateModel"]();
  expect([late.skeletonData === a.skeletonData, files.reads.length]).toEqual([true, reads]);
});

test.each(["resources/spine/arm", "model/arm/arm"])("%s has the binary form, and plays like any other", async (path) => {
  const one = spine();
  one.source = path;
  one.play("bend");
  await loaded(one);
  step(1);
  expect([one.findBone("hand")!.worldY, one.attachment(0)!.mesh!.vertices.count]).toEqual([100, 6]);
});

test("the pages of a model may be premultiplied, also if they come before it shows", async () => {
  const fetched: boolean[] = [];
  fetchTexture.value = async ({ mayBePremultiplied }) => void fetched.push(mayBePremultiplied);
  onTestFinished(() => fetchTexture.reset());
  ResourceManager.sInstance.preload(["resources/spine/arm"], SpineAsset);
  await loaded();
  expect(fetched).toEqual([true]);
});

test("a model that is no longer wanted doesn't show when its files come", async () => {
  const one = spine();
  await Bundle.load("model");
  const told: string[] = [];
  one.setLoadCompletedHandle(() => told.push(one.skeletonData!._uuid));
  one.source = "model/rex/rex";
  await loadFrame();
  await loadFrame();
  one.source = "resources/spine/rex";
  await loaded(one);
  expect(told).toEqual([expect.stringContaining("resources/spine/rex")]);
  one.source = "model/rex/rex";
  await loadFrame();
  one.forceClearModel();
  await loaded();
  expect(one.isLoaded).toBe(false);
});

test("a model that nobody made or that can't be read plays unseen, so that those who wait for it go on", async () => {
  const errors: string[] = [];
  LogMgr.sink = (level, values) => level === "error" && errors.push(values.join(" "));
  for (const source of ["model/none/none", "nowhere/none", "model/broken/broken"]) {
    const one = spine();
    let ends = 0;
    one.setCompleteListener(() => ends++);
    one.source = source;
    one.play("any");
    await loaded();
    step(2);
    expect([source, ends]).toEqual([source, 1]);
  }
  expect([...missingPictures.value]).toEqual(["model/none/none", "nowhere/none"]);
  expect(errors[0]).toContain("加载spine");
});

test.each(["resources/spine/rex", "model/rex/rex"])("%s, which is lost with the link, comes with the next one", async (path) => {
  const one = spine();
  const read = vi.spyOn(Files, "read").mockRejectedValue(new Error("no network"));
  one.source = path;
  one.setSkin("red");
  await loaded();
  read.mockRestore();
  SocketMgr.Ins.dispatchEvent(SocketEventType.Connect);
  await loaded();
  expect([one.skeletonData!.textureNames[0], one["skin"]]).toEqual(["rex.png", "red"]);
});

test("a character goes back to its default action, and tells where it is hit and named", async () => {
  const one = spine("dog", "RoleSpine") as RoleSpine;
  Object.assign(one, { defaultAction: ROLE_ACTION.DJ, defaultTimeScale: 0.5, source: "model/rex/rex" });
  one.scale = 2;
  one.isFlipX = true;
  const places: unknown[] = [];
  one.setLoadCompletedHandle(() => places.push(one.getHitPosition(), one.getTopPosition()));
  await loaded();
  expect([one.animation, one.getCurrent(0)!.timeScale, one.node.scaleX, ...places]).toEqual([
    "daiji",
    0.5,
    -2,
    { x: 0, y: 80 },
    { x: 0, y: 180 },
  ]);
  let ends = 0;
  one.playOnceAction(ROLE_ACTION.GJ, () => ends++, true, 2);
  step(0.1);
  expect([one.animation, ends]).toEqual(["gongji", 0]);
  step(0.2);
  expect([one.animation, one.getCurrent(0)!.loop, ends]).toEqual(["daiji", true, 1]);
  one.playOnceAction("dance", () => ends++);
  expect(ends).toBe(2);
  one.defaultAction = "";
  one.source = "model/rex/0.24/rex";
  one.playOnceAction(ROLE_ACTION.GJ, () => ends++);
  one.reset();
  one.source = "model/rex/rex";
  await loaded();
  expect([one.isLoaded, ends]).toEqual([true, 2]);
});

test("an effect shows until its end, or until it's cancelled", async () => {
  const one = spine();
  one.source = "resources/spine/rex.skel";
  await loaded(one);
  const ended = vi.fn();
  const cancel = showOnce(one, "gongji", ended);
  step(0.2);
  expect(one.node.active).toBe(true);
  cancel();
  expect(one.node.active).toBe(false);
  showOnce(one, "gongji", ended);
  step(0.2);
  expect([one.node.active, ended.mock.calls.length]).toEqual([true, 0]);
  step(0.3);
  expect([one.node.active, ended.mock.calls.length]).toEqual([false, 1]);
});
