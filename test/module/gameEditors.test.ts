import { beforeEach, expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import type { LineEditor } from "@/module/GameHall/miniGame/miniGameLine/LineEditor";
import type { GoatEditor } from "@/module/GameHall/miniGame/miniGameSaveGoat/editor/GoatEditor";
import type { PipeEditor } from "@/module/GameHall/miniGame/miniGameWaterPipe/PipeEditor";
import type { MGFlyBirdView } from "@/module/min_game/games/MinGameFlyBird/MGFlyBirdView";
import { editorDesk } from "@/platform/editorDesk";
import { flow, type Pipe, placeOf } from "@/rules/pipes";
import { placeOf as cellAt } from "@/rules/saveGoat/board";
import { onScreen, until } from "../support/client";
import { startGame, waitAndTap } from "../support/game";
import { finger, tap } from "../support/scene";

startGame("demo");
const files = new Map<string, string>();
beforeEach(() => {
  files.clear();
  editorDesk.use({ ...editorDesk.now, download: (name, data) => void files.set(name, data as string) });
});

async function open<V>(name: string, data?: unknown): Promise<V> {
  UIMgr.Ins.open(name, UILayerType.View, data);
  await onScreen(name);
  return UIMgr.Ins.getView(name) as V;
}

test("a figure is drawn point by point, no line twice, and can be tried out", async () => {
  const { board, pad, lb_stroke } = (await open<LineEditor>("LineEditor", 99)).ui;
  for (const place of [[1, 1], [1, 5], [5, 5], [1, 5]] as const) tap(pad.toWorld(board.placeOf(place)));
  expect(lb_stroke.string).toBe("11 15 55");
  await waitAndTap("撤回", "保存");
  expect([...files]).toEqual([["line_99.txt", "11 15"]]);
  await waitAndTap("试玩");
  for (const place of [[1, 5], [1, 1]] as const) tap(pad.toWorld(board.placeOf(place)));
  await until(() => pad.active);
  UIMgr.Ins.close("LineEditor", true);
});

test("a water level is laid as it's solved, and saved with its pieces out of place", async () => {
  const view = await open<PipeEditor>("PipeEditor", 3);
  const { items } = view.ui;
  const solved = view["editedPieces"].find(({ type, islock }) => type === 3 && !islock)!;
  const put = (): void => tap(items.node.toWorld(placeOf(solved.posion, 1)));
  view["choose"](3);
  // A straight piece that is turned leaks, until it has gone half round.
  put();
  await waitAndTap("保存");
  expect(files.size).toBe(0);
  put();
  put();
  await waitAndTap("保存");
  await until(() => files.size);
  const rows = JSON.parse(files.get("pipe_3.json")!) as { type: number; angle: number; posion: number; correctPos: number }[];
  const at = (home: boolean): Pipe[] =>
    rows.filter(({ type }) => type).map(({ posion, correctPos, ...one }) => ({ ...one, index: (home && correctPos) || posion }));
  expect([flow(at(true), 1).isSolved, flow(at(false), 1).isSolved]).toEqual([true, false]);
  UIMgr.Ins.close("PipeEditor", true);
});

test("a goat's level is saved with the stroke that solved it, which a change makes it forget", async () => {
  const view = await open<GoatEditor>("GoatEditor", 99);
  const { editLayer, brushes, scene: { board } } = view.ui;
  const put = (piece: number, ...cells: [column: number, row: number][]): void => {
    view["choose"](brushes.dataProvider[piece] as never);
    for (const [column, row] of cells) tap(editLayer.node.toWorld(cellAt(column, row)));
  };
  const brush = finger();
  const [from, ...on] = [5, 6, 7].map((column) => editLayer.node.toWorld(cellAt(column, 10)));
  brush.down(from!);
  for (const point of on) brush.move(point);
  brush.up(on.at(-1)!);
  put(0, [8, 10], [8, 10]);
  put(2, [6, 9]);
  put(4, [2, 2]);
  expect(editLayer.rows.slice(9, 11)).toEqual(["......G.......", ".....###......"]);
  await waitAndTap("保存");
  expect(files.size).toBe(0);
  await waitAndTap("试玩");
  await until(() => board.isReady);
  const line = [[-80, -90], [-80, 0], [-25, 30], [30, 0], [30, -90]].map(([x, y]) => board.ui.touchNode.toWorld({ x: x!, y: y! }));
  const one = finger();
  one.down(line[0]!);
  for (const point of line) one.move(point);
  one.up(line.at(-1)!);
  for (let left = 120 * 8; left; left--) board.step(1 / 120);
  await until(() => editLayer.editMode);
  await waitAndTap("保存");
  const { points, mapData } = JSON.parse(files.get("goat_99.json")!) as { points: number[]; mapData: string[] };
  expect([points.slice(0, 4), mapData]).toEqual([[-80, -90, -80, 0], editLayer.rows]);
  put(0, [1, 1]);
  expect(view["level"].points).toEqual([]);
  UIMgr.Ins.close("GoatEditor", true);
});

test("the bird's settings can be changed; a flight out of the sky says so", async () => {
  const { game, et_life, lb_life, lb_result } = (await open<MGFlyBirdView>("MGFlyBirdView")).ui;
  et_life.string = "3";
  await waitAndTap("重置");
  expect([game.life, lb_life.string]).toEqual([3, "生命：3"]);
  await waitAndTap("开始");
  await until(() => lb_result.string);
  expect([lb_result.string, lb_life.string, game.isPlaying]).toEqual(["出界了", "生命：0", false]);
  UIMgr.Ins.close("MGFlyBirdView", true);
});
