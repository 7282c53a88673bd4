import { expect, it, vi } from "vitest";
import { Bundle } from "@/engine/Bundle";
import { missingPictures } from "@/engine/components/Sprite";
import { Stage } from "@/engine/Stage";
import { GameSequenceFrames } from "@/extension/game/GameSequenceFrames";
import { GameSprite } from "@/extension/game/GameSprite";
import { SocketEventType } from "@/extension/socket/SocketEventType";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { files } from "@/platform/files";
import { FakeFiles, loadFrame, PNG_URI } from "../support/FakeFiles";
import { show } from "../support/scene";

it("shows the last source asked for, pictures within an address, and a stand-in for what nobody made", async () => {
  const frames = { "ui/missing": [0, 0, 0, 96, 96], one: [0, 0, 0, 10, 10] };
  new FakeFiles({ "resources/index.json": { files: {}, textures: [["a.png", 128, 128]], frames } });
  await Bundle.load("resources");
  const sprite = show({ children: { icon: { GameSprite: {} } } }).find("icon")!.getComponent(GameSprite)!;
  const sizeOf = async (...sources: string[]): Promise<unknown[]> => {
    for (const source of sources) sprite.source = source;
    for (let i = 0; i < 4; i++) await loadFrame();
    return [sprite.node.width, sprite.node.height, sprite.frame?._uuid];
  };
  expect(await sizeOf("resources/gone", "resources/one.png")).toEqual([10, 10, "resources/one"]);
  expect(await sizeOf("resources/one.png", PNG_URI)).toEqual([3, 2, PNG_URI]);
  expect([...missingPictures.value]).toEqual([]);
  expect((await sizeOf("nowhere/icon")).slice(0, 2)).toEqual([96, 96]);
  expect([...missingPictures.value]).toEqual(["nowhere/icon"]);
});

it("a picture that is lost with the link comes with the next one", async () => {
  new FakeFiles({ "zoo/index.json": { files: {}, textures: [["a.png", 9, 9]], frames: { cat: [0, 0, 0, 3, 3] } } });
  const sprite = show({ children: { icon: { GameSprite: {} } } }).find("icon")!.getComponent(GameSprite)!;
  const read = vi.spyOn(files, "read").mockRejectedValue(new Error("no network"));
  sprite.source = "zoo/cat";
  for (let i = 0; i < 4; i++) await loadFrame();
  read.mockRestore();
  SocketMgr.Ins.dispatchEvent(SocketEventType.Connect);
  for (let i = 0; i < 4; i++) await loadFrame();
  expect(sprite.frame?._uuid).toBe("zoo/cat");
});

it("keeps the newer picture when an older one comes late, and shows a sequence in time", async () => {
  const frames = Object.fromEntries(["a", "b", "c"].map((name, i) => [name, [0, 0, 0, 10 + i, 10]]));
  new FakeFiles({ "resources/index.json": { files: {}, textures: [["a.png", 128, 128]], frames } });
  const scene = show({
    children: {
      icon: { GameSprite: { source: "resources/a" } },
      run: { GameSprite: {}, GameSequenceFrames: { frames: ["resources/a", "resources/b", "resources/c"], frameRate: 10 } },
    },
  });
  const icon = scene.find("icon")!.getComponent(GameSprite)!;
  icon.source = "resources/b";
  icon.source = "resources/a";
  Stage.Ins.step(0);
  icon.source = "resources/b";
  for (let i = 0; i < 4; i++) await loadFrame();
  expect(icon.node.width).toBe(11);
  icon.forceClearImg();
  expect(icon.frame).toBeNull();
  const run = scene.find("run")!;
  const widths = Array.from({ length: 5 }, () => {
    const { width } = run;
    Stage.Ins.step(0.1);
    return width;
  });
  expect(widths).toEqual([10, 11, 12, 10, 11]);
  run.getComponent(GameSequenceFrames)!.loop = false;
  Stage.Ins.step(1);
  expect(run.width).toBe(12);
});
