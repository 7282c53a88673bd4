import { beforeEach, expect, test, vi } from "vitest";
import type { Asset } from "@/engine/assets";
import type { AssetType } from "@/engine/Bundle";
import { LogMgr } from "@/extension/log/LogMgr";
import { ExtAssetMgr } from "@/extension/resources/ExtAssetMgr";
import { DragonBonesAsset, type DragonBonesAtlasAsset, PlistAsset, SpineAsset, TiledMapAsset } from "@/extension/resources/parsers/assets";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { files as Files } from "@/platform/files";
import { FakeFiles, loadFrame, PNG } from "../support/FakeFiles";

let server: FakeFiles;
let errors: string[];

beforeEach(() => {
  errors = [];
  LogMgr.sink = (level, values) => level === "error" && errors.push(String(values[1]));
  const files = { "maps/town": "tmx", "maps/field": "tmx", "sheet": "plist" };
  server = new FakeFiles({
    "model/index.json": { files, textures: [], frames: {} },
    "model/dog/dog.json": { bones: [] },
    "model/dog/dog.skel": Uint8Array.of(1, 2),
    "model/dog/dog.txt": "dog.png",
    "model/dog/dog.png": PNG,
    "model/lost/lost.json": {},
    "model/cat_ske.json": { armature: [] },
    "model/cat_tex.json": { name: "cat" },
    "model/cat_tex.png": PNG,
    "model/maps/town.tmx": `<map><tileset source="../tiles/grass.tsx"/>
      <tileset><image source="road.png"/><image source="gone.png"/></tileset>
      <imagelayer/><imagelayer><image source="sky.png"/></imagelayer></map>`,
    "model/maps/field.tmx": '<map><tileset source="../tiles/grass.tsx"/></map>',
    "model/tiles/grass.tsx": '<tileset><image source="grass.png"/></tileset>',
    "model/tiles/grass.png": PNG,
    "model/maps/road.png": PNG,
    "model/maps/sky.png": PNG,
    "model/sheet.plist": "<plist><dict><key>frames</key><array><integer>3</integer><string>{1,2}</string></array></dict></plist>",
  });
});

async function load<T extends Asset>(path: string, type: AssetType<T>): Promise<T | null> {
  let result: T | null | undefined;
  ResourceManager.sInstance.load(path, type, (_, asset) => (result = asset));
  while (result === undefined) await loadFrame();
  return result;
}

test("skeletons are put together from their files, in text and in binary form", async () => {
  const text = await load("model/dog/dog", SpineAsset);
  expect(text).toMatchObject({ _uuid: "model/dog/dog.json", text: '{"bones":[]}', atlasText: "dog.png", textureNames: ["dog.png"] });
  // Before anyone has read the model: its pages may be loaded in advance.
  const page = { url: "model/dog/dog.png", width: 3, height: 2, _uuid: "model/dog/dog.png", mayBePremultiplied: true };
  expect(text!.textures).toMatchObject([page]);
  const binary = await load("model/dog/dog.skel", SpineAsset);
  expect([...binary!.bytes!]).toEqual([1, 2]);
  expect(binary!.textures[0]).toBe(text!.textures[0]);
  expect(await ExtAssetMgr.Ins.build("model/dog/dog", "SpineAsset")).toBe(text);

  expect(await load("model/cat", DragonBonesAsset)).toMatchObject({ json: { armature: [] } });
  const atlas = ExtAssetMgr.Ins.get("model/cat_tex.json") as DragonBonesAtlasAsset;
  expect(atlas).toMatchObject({ json: { name: "cat" }, texture: { width: 3 } });
  expect(errors).toEqual([]);
});

test("the files of a released asset go with it", async () => {
  const map = await load("model/maps/town", TiledMapAsset);
  const files = ["model/maps/town", "model/tiles/grass.tsx", "model/maps/sky.png"];
  const kept = () => files.filter((path) => ExtAssetMgr.Ins.get(path));
  ResourceManager.sInstance.cacheAsset(map!);
  ResourceManager.sInstance.releaseUnused();
  expect(kept()).toEqual(files);
  ResourceManager.sInstance.uncacheAsset(map!);
  const other = ExtAssetMgr.Ins.build("model/dog/dog", "SpineAsset");
  ResourceManager.sInstance.releaseUnused();
  expect(kept()).toEqual(files);
  await other;
  expect(kept()).toEqual([]);
  expect(await load("model/maps/town", TiledMapAsset)).not.toBe(map);
});

test("a skeleton without its picture is refused, with the reason in the log", async () => {
  expect(await load("model/lost/lost", SpineAsset)).toBeNull();
  expect(errors).toEqual([
    "[SpineParseHandler]:path:model/lost/lost.json图集资源未加载=>atlasPath:model/lost/lost.atlas,atlasUrl_txt:model/lost/lost.txt",
    "[SpineParseHandler]texPath:model/lost/lost.png,资源未加载",
  ]);
});

test("a tile map brings all the files that it and its tile sets name", async () => {
  const map = await load("model/maps/town", TiledMapAsset);
  expect(map).toMatchObject({
    textureNames: ["grass.png", "road.png", "gone.png"],
    textures: [{ url: "model/tiles/grass.png" }, { url: "model/maps/road.png" }],
    tilesetNames: ["../tiles/grass.tsx"],
    layerTextureNames: ["sky.png"],
    layerTextures: [{ url: "model/maps/sky.png" }],
  });
  expect(errors).toEqual(["Can not find texture model/maps/gone.png"]);
  expect(server.reads.filter((address) => address.endsWith("sky.png"))).toHaveLength(1);
});

test("a tile map waits for the pictures of a tile set that another one is still loading", async () => {
  const read = Files.read.bind(Files);
  let deliver = (): void => {};
  const delivery = new Promise<void>((done) => (deliver = done));
  const reads = vi.spyOn(Files, "read").mockImplementation(async (address) => {
    if (address.endsWith("grass.png")) await delivery;
    return read(address);
  });
  const builds = [ExtAssetMgr.Ins.build("model/maps/town", "TiledMapAsset")];
  await vi.waitUntil(() => ExtAssetMgr.Ins.get("model/tiles/grass.tsx"));
  builds.push(ExtAssetMgr.Ins.build("model/maps/field", "TiledMapAsset"));
  await vi.waitUntil(() => ExtAssetMgr.Ins.get("model/maps/field"));
  await loadFrame();
  deliver();
  const [town, field] = (await Promise.all(builds)) as TiledMapAsset[];
  reads.mockRestore();
  expect(field!.textures).toEqual([town!.textures[0]]);
});

test("a property list becomes plain values", async () => {
  expect((await load("model/sheet", PlistAsset))!.data).toEqual({ frames: [3, "{1,2}"] });
});
