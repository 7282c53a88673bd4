import { beforeEach, expect, test, vi } from "vitest";
import { MapEditorEntry } from "@/mapEditor";
import { MapEditorModule } from "@/mapEditor/MapEditorModule";
import { MapEditorCreateView, MapEditorLoadView } from "@/mapEditor/views/MapEditorInputViews";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { TouchDispatcher } from "@/engine/Touch";
import { UILayerType } from "@/extension/view/ViewEnums";
import { editorDesk } from "@/platform/editorDesk";
import { EMapGridType_GuildFortress_Enum as Kind } from "@/proxy/proto/GuildFortressProto";
import { GuildFortressMapBaseTileVo, readMap } from "@/rules/guildFortress/mapData";
import { until } from "./support/client";
import { startWar } from "./support/fortress";
import { drag, tap } from "./support/scene";
import { tryTap } from "./support/walk";

const files = new Map<string, Uint8Array | string>();
const heard = new Set<(key: string, isDown: boolean) => boolean | void>();
const press = (key: string, isDown = true): void => heard.forEach((tell) => tell(key, isDown));
const editor = () => MapEditorModule.Ins;
const map = () => editor().gameMap;
const indexOf = (col: number, row: number): number => map().getIndexPosByOffset(col, row);
const groundAt = (col: number, row: number): string | undefined => map().mapVo!.grounds.getValue(indexOf(col, row))?.brushName;
const screenOf = (col: number, row: number) => map().root.toWorld(map().getTileLocalPositionByIndex(indexOf(col, row))!);
const choose = (brush: string): void => map().changeBursh(map().getBrushVo(brush));
const isReady = (name: string) => () => editor().isEditing && map().mapVo!.mapName === name && map().brushStore.has("editor_add_block");

async function paint(brush: string, from: [number, number], to = from): Promise<void> {
  choose(brush);
  const [a, b] = [screenOf(...from), screenOf(...to)];
  if (from === to) tap(a);
  else drag(a, b.x - a.x, b.y - a.y);
}

beforeEach(async () => {
  await startWar();
  files.clear();
  heard.clear();
  editorDesk.use({
    download: (name, data) => void files.set(name, data),
    watchKeys: (tell) => {
      heard.add(tell);
      return () => heard.delete(tell);
    },
  });
  const scene = new Node("mapEditor");
  Stage.Ins.run(scene);
  scene.addComponent(MapEditorEntry);
  await until(() => UIMgr.Ins.isOpenAndShowed("MapEditorView"));
  await editor().createNewMap("drawn", 6, 5);
  await until(isReady("drawn"));
});

test("a rectangle is one gesture to undo; what a brush replaced comes back", async () => {
  await paint("tile_02", [1, 1]);
  await paint("tile_03", [0, 1], [2, 2]);
  expect([groundAt(0, 1), groundAt(1, 1), groundAt(2, 2), groundAt(3, 1)]).toEqual(["tile_03", "tile_03", "tile_03", "tile_01"]);
  press("Ctrl+Z");
  expect([groundAt(0, 1), groundAt(1, 1), groundAt(2, 2)]).toEqual(["tile_01", "tile_02", "tile_01"]);
  press("Ctrl+Y");
  expect(groundAt(1, 1)).toBe("tile_03");
  // The same once more is a gesture, too.
  await paint("tile_03", [1, 1]);
  press("Ctrl+Z");
  expect(groundAt(1, 1)).toBe("tile_03");
  await paint("build_small", [3, 3]);
  await paint("build_big", [3, 3]);
  press("Ctrl+Z");
  expect(map().mapVo!.builds.getValueByIndex(0)).toMatchObject({ brushName: "build_small", buildType: Kind.SmlBase });
});

test("a saved map opens again as it was, and servers get its grid; blocked buildings are refused", async () => {
  await paint("editor_dig_ground", [0, 4]);
  await paint("editor_add_block", [1, 4]);
  await paint("build_small", [2, 4]);
  editor().uploadMapData();
  const grid = JSON.parse(files.get("drawn.json") as string) as Record<string, { type: Kind; hp: number }>;
  expect([grid[24], grid[25]!.type, grid[26]!.type, Object.keys(grid).length]).toEqual([undefined, Kind.Obstacle, Kind.SmlBase, 29]);
  expect(grid[26]!.hp).toBeGreaterThan(0);
  const { resStore, grounds } = readMap(files.get("drawn.bin") as Uint8Array)!;
  expect(grounds.getValueByIndex(0)).toBeInstanceOf(GuildFortressMapBaseTileVo);
  expect([...resStore.getKeys()].sort()).toEqual(["build_small", "info_build", "tile_01"]);

  await editor().createNewMap("other", 2, 2);
  await until(isReady("other"));
  editor().loadMap("guildFortress/maps/drawn");
  await until(isReady("drawn"));
  expect([groundAt(0, 4), groundAt(1, 4), [...map().mapVo!.blocks]]).toEqual([undefined, "tile_01", [24, 25]]);

  files.clear();
  await paint("editor_add_block", [2, 4]);
  editor().uploadMapData();
  expect([...files.keys()]).toEqual(["drawn.bin"]);
});

/** Fills in the width of a new map and confirms. */
async function createMap(width: string): Promise<void> {
  UIMgr.Ins.open(MapEditorCreateView, UILayerType.View);
  await until(() => UIMgr.Ins.isOpenAndShowed("MapEditorCreateView"));
  const inputs = UIMgr.Ins.getView(MapEditorCreateView)!.ui.InfoLayout.node.children;
  const { MapEditorInputItem } = await import("@/mapEditor/views/MapEditorInputViews");
  inputs[1]!.getComponent(MapEditorInputItem)!.ui.input.string = width;
  await until(() => tryTap("创建"));
}

test.each(["-3", "2.5", "100000", "", "wide"])("a map isn't %s tiles wide", async (width) => {
  await createMap(width);
  expect([UIMgr.Ins.isOpen(MapEditorCreateView), map().mapVo!.mapName]).toEqual([true, "drawn"]);
});

test("a map can be 120 tiles wide", async () => {
  await createMap(" 120 ");
  await until(isReady("map_01"));
  expect(map().mapVo!.width).toBe(120);
});

test("the path that is offered has a map, another one leaves it there; the right button lays the brush down", async () => {
  UIMgr.Ins.open(MapEditorLoadView, UILayerType.View);
  await until(() => tryTap("加载"));
  await until(isReady("map_01"));
  const told = vi.spyOn(PopMgr.Ins, "show");
  editor().loadMap("guildFortress/maps/none");
  await until(() => told.mock.calls.length);
  expect(map().mapVo!.mapName).toBe("map_01");
  choose("tile_02");
  TouchDispatcher.Ins.onMouseMove!(screenOf(1, 0), 2);
  TouchDispatcher.Ins.onMouseMove!(screenOf(1, 0), 0);
  expect([map().curBurshVo, editor().curTileCube, editor().curTileIndex]).toEqual([undefined, [1, 0, -1], 1]);
});

test("the mouse moves the map with its middle button, and with the space key until that is let go", () => {
  const { root } = map();
  const at = { x: 0, y: 0 };
  const moved = (buttons = 0): number => {
    const before = root.x;
    TouchDispatcher.Ins.onMouseMove!({ ...at, x: (at.x += 30) }, buttons);
    return root.x - before;
  };
  expect([moved(), moved(4), moved()]).toEqual([0, 30, 0]);
  press("Space");
  expect(moved()).toBe(30);
  press("Shift+Space", false);
  expect(moved()).toBe(0);
});
