import { expect, test, vi } from "vitest";
import { MiniGameLineLO, MiniGameSaveGoatMapLO } from "@/config/minigame";
import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { Stage } from "@/engine/Stage";
import { GameLabel } from "@/extension/game/GameLabel";
import { openScreen } from "@/module/common/openScreen";
import { GameHallModule, GameHallModuleEventType } from "@/module/GameHall/GameHallModule";
import type { GameHallMainView } from "@/module/GameHall/GameHallMainView";
import type { GameHallVideoView } from "@/module/GameHall/GameHallVideoView";
import { hallGame } from "@/module/GameHall/hallGames";
import type { MiniGameLineView } from "@/module/GameHall/miniGame/miniGameLine/MiniGameLineView";
import { ITEM_TYPE } from "@/module/GameHall/miniGame/miniGameMatch3/MiniGameMatch3GameData";
import { type MiniGameMatch3ItemComponent as Tile, STATUS } from "@/module/GameHall/miniGame/miniGameMatch3/MiniGameMatch3ItemComponent";
import type { MiniGameMatch3View } from "@/module/GameHall/miniGame/miniGameMatch3/MiniGameMatch3View";
import type { MiniGameSaveGoatView } from "@/module/GameHall/miniGame/miniGameSaveGoat/MiniGameSaveGoatView";
import type { MiniGameWaterPipeView } from "@/module/GameHall/miniGame/miniGameWaterPipe/MiniGameWaterPipeView";
import type { MiniGameRankView } from "@/module/GameHall/MiniGameRankView";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { GameResults } from "@/module/min_game/gameResults";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { EMiniGameType_Common_Enum as Game, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { Piece } from "@/rules/saveGoat/board";
import { onScreen, until } from "../support/client";
import { diamonds, startGame, waitAndTap } from "../support/game";
import { finger, step, tap } from "../support/scene";
import { tryTap } from "../support/walk";

const game = startGame("demo", undefined, ({ world }) => void delete world.demo.records.MiniGame);
const passed = (type: Game): number => GameHallModule.Ins.getMaxPassLevelByType(type);

test("no edge of a figure stands in it twice", () => {
  for (const { id, mapData } of MiniGameLineLO.rows) {
    const edges = mapData!.map((edge) => edge.map((place) => place.join()).sort().join(" "));
    expect(new Set(edges).size, `figure ${id}`).toBe(edges.length);
  }
});

test("who has looked at a game's levels is told of those left the next day", async () => {
  const isLit = (): boolean => NoticeMgr.Ins.isNoticeShow(NoticeType.makeMiniGameType(Game.MineGameLine));
  await until(isLit);
  GameHallModule.Ins.markLevelsViewed(Game.MineGameLine);
  expect(isLit()).toBe(false);
  game.server.world.skipTime();
  await until(isLit);
});

test("a game is marked as soon as a stage opens it", async () => {
  const isLit = (): boolean => NoticeMgr.Ins.isNoticeShow(NoticeType.makeMiniGameType(Game.MiniGamePipe));
  const opening = UnlockMgr.Ins.stageOf(Feature.MiniGamePipe);
  await until(isLit);
  for (const sectionId of [opening - 1, opening]) {
    HangUpModule.Ins.updateChallengeInfo({ ...HangUpModule.Ins.challengeInfo, sectionId } as never);
    await until(() => isLit() === (sectionId === opening));
  }
});

test("a film tells how the chosen game is played, picture by picture", async () => {
  openScreen("GameHallMainView");
  await waitAndTap("怎么玩");
  await onScreen("GameHallVideoView");
  const { lb_step } = UIMgr.Ins.getView<GameHallVideoView>("GameHallVideoView")!.ui;
  const [first, ...later] = hallGame(Game.MineGameLine).lesson;
  expect(lb_step.string).toBe(first);
  // Not by `waitAndTap`, which would miss the first pictures while it waits for calm.
  await until(() => tryTap("播放"));
  for (const line of later) await until(() => lb_step.string === line);
  UIMgr.Ins.close("GameHallVideoView", true);
  UIMgr.Ins.close("GameHallMainView", true);
});

test("a finger that wipes over the hall's picture turns to the game beside it, once", async () => {
  openScreen("GameHallMainView");
  await onScreen("GameHallMainView");
  const view = UIMgr.Ins.getView<GameHallMainView>("GameHallMainView")!;
  const wipe = (from: number, way: number): void => {
    const one = finger();
    const at = (x: number) => view.ui.swipe.toWorld({ x, y: 0 });
    one.down(at(from));
    for (const part of [0.4, 0.8, 1]) one.move(at(from + way * part));
    one.up(at(from + way));
  };
  // Also from one side of the picture, where a tap turns, too.
  for (const [from, way, type] of [[80, -200, Game.MiniGamePipe], [330, -100, Game.Alpaca], [0, 200, Game.MiniGamePipe]] as const) {
    await until(() => view["game"] && !view.ui.titles.isMoving);
    wipe(from, way);
    expect(view["game"]!.type).toBe(type);
  }
  // The titles have just begun to move.
  tap(view.ui.btn_next.node);
  expect(view["game"]!.type).toBe(Game.MiniGamePipe);
  UIMgr.Ins.close("GameHallMainView", true);
});

test("the hall waits for its games to open", async () => {
  const locked = vi.spyOn(UnlockMgr.Ins, "checkPass").mockReturnValue({ allow: false } as never);
  openScreen("GameHallMainView");
  const failed = vi.spyOn(Stage.Ins, "report");
  await waitAndTap("怎么玩", "btn_level");
  expect(failed).not.toHaveBeenCalled();
  locked.mockRestore();
  GameHallModule.Ins.dispatchEvent(GameHallModuleEventType.RecordsUpdate);
  await waitAndTap("怎么玩");
  await onScreen("GameHallVideoView");
});

test("from the homeland into the hall: a hint, a figure in one stroke, its reward, the next one, and a place in its ranks", async () => {
  JumpMgr.Ins.jumpTo(Feature.FriendHome);
  await waitAndTap("btn_gamehall", "关卡列表", "开始");
  await onScreen("MiniGameLineView");
  await waitAndTap("提示", "免费提示");
  const { board } = UIMgr.Ins.getView<MiniGameLineView>("MiniGameLineView")!.ui;
  await until(() => board.ui.guideLineRoot.children.length === 3);
  await waitAndTap("点击任意位置关闭提示");
  // A stroke that ends in a dead end begins anew.
  const before = diamonds();
  const draw = (edges = board["levelConfig"]): void => {
    const one = finger();
    const { touchNode } = board.ui;
    const at = (place: (typeof edges)[0][0]) => touchNode.toWorld(board["placeOf"](place));
    one.down(at(edges[0]![0]));
    for (const [, to] of edges) one.move(at(to));
    one.up(at(edges.at(-1)![1]));
  };
  draw(board["levelConfig"].slice(0, 2));
  await waitAndTap("重新开始");
  expect(board.hasPlayed).toBe(false);
  // Another hint is as free as the first one, and shows the whole figure.
  await waitAndTap("提示", "免费提示");
  await until(() => board.ui.guideLineRoot.children.length === board["levelConfig"].length);
  await waitAndTap("点击任意位置关闭提示");
  draw();
  await onScreen("MiniGameResultView");
  await until(() => diamonds() === before + 10 && passed(Game.MineGameLine) === 1);
  await waitAndTap("下一关");
  await onScreen("MiniGameLineView");
  expect(UIMgr.Ins.getView<MiniGameLineView>("MiniGameLineView")!.levelId).toBe(2);
  await waitAndTap("btn_close", "排行");
  await onScreen("MiniGameRankView");
  const { own } = UIMgr.Ins.getView<MiniGameRankView>("MiniGameRankView")!.ui;
  await until(() => own.data?.rank === 1);
  // An entry without a player stands for no place.
  GameHallModule.Ins.updateRankInfo({ selfRank: {} });
  expect(own.node.active).toBe(false);
});

test("the clock of a level goes on while something lies over the board", async () => {
  const report = vi.spyOn(GameHallModule.Ins, "passMiniGame");
  openScreen("MiniGameLineView", 1);
  await onScreen("MiniGameLineView");
  await game.passTime(20);
  openScreen("CommonTipsDialog", {});
  await onScreen("CommonTipsDialog");
  await game.passTime(300);
  UIMgr.Ins.close("CommonTipsDialog", true);
  await game.passTime(10);
  GameHallModule.Ins.dispatchEvent(GameHallModuleEventType.OnLineSuccess);
  const [, , seconds] = report.mock.calls[0]!;
  expect(seconds).toBeGreaterThanOrEqual(20 + 300 + 10);
  expect(seconds).toBeLessThan(345);
  await onScreen("MiniGameResultView");
  UIMgr.Ins.close("MiniGameResultView", true);
});

test("a solved level pays once, and nobody skips one", async () => {
  const before = diamonds();
  for (const level of [1, 1, 3]) GameHallModule.Ins.passMiniGame(Game.MineGameLine, level, 5);
  await until(() => passed(Game.MineGameLine) === 1 && diamonds() === before + 10);
  expect(game.demo.records.MiniGame).toEqual({ [Game.MineGameLine]: [5] });
  await onScreen("MiniGameResultView");
  UIMgr.Ins.close("MiniGameResultView");
});

test("who leaves a celebration and plays on has no result over the next level", async () => {
  openScreen("MiniGameLineView", 1);
  await onScreen("MiniGameLineView");
  GameHallModule.Ins.dispatchEvent(GameHallModuleEventType.OnLineSuccess);
  SDKMgr.Ins.androidBackBtn();
  openScreen("MiniGameLineView", 2);
  await until(() => passed(Game.MineGameLine) === 1);
  await onScreen("MiniGameLineView");
  const come = (): boolean => ["MiniGameResultView", "CommonRewardView"].some((name) => UIMgr.Ins.isOpen(name));
  step(2);
  expect(come()).toBe(false);
  UIMgr.Ins.close("MiniGameLineView", true);
  await until(come);
});

test("water runs through the pipes: a wrong board can be mended, a solved one counts", async () => {
  openScreen("MiniGameWaterPipeView", 1);
  await onScreen("MiniGameWaterPipeView");
  const view = UIMgr.Ins.getView<MiniGameWaterPipeView>("MiniGameWaterPipeView")!;
  const { n_touch, btn_undo, btn_restart, guide } = view.ui;
  // Once used up, the hint's button no longer does anything, not even what lies behind it.
  GameHallModule.Ins.dispatchEvent(GameHallModuleEventType.OnSavePipeShowTips);
  tap(btn_undo.node);
  expect([n_touch.active, guide.active]).toEqual([true, true]);
  // A hint that has solved the board leaves nothing to drag.
  await until(() => !n_touch.active);
  expect(guide.active).toBe(false);
  // Also while nothing has been moved, who begins anew is asked first.
  await waitAndTap("btn_restart", "btn_confirm");
  await until(() => tryTap("开闸"));
  expect(n_touch.active).toBe(true);
  await until(() => !n_touch.active);
  expect(passed(Game.MiniGamePipe)).toBe(0);
  // Each piece is dragged to where it belongs, the first one while the water can still be seen.
  const tiles = view["tiles"];
  const wrong = () => tiles.find(({ data: { cfg, index } }) => cfg.correctPos && !cfg.islock && cfg.correctPos !== index);
  const mend = (tile: (typeof tiles)[0]): void => {
    const one = finger();
    const goal = tiles.find(({ data }) => data.index === tile.data.cfg.correctPos)!.node.toWorld({ x: 0, y: 0 });
    one.down(tile.node.toWorld({ x: 0, y: 0 }));
    one.move(goal);
    one.up(goal);
  };
  const first = wrong()!;
  mend(first);
  expect(first.data.index).toBe(first.data.cfg.correctPos);
  // Who stops a run isn't told of its end in the next one.
  await until(() => tryTap("开闸"));
  const stop = finger();
  stop.down(n_touch.toWorld({ x: 0, y: 0 }));
  stop.up(n_touch.toWorld({ x: 0, y: 0 }));
  expect(n_touch.active).toBe(false);
  for (let tile = wrong(), left = 20; tile && left; tile = wrong(), left--) mend(tile);
  expect(tryTap("开闸")).toBe(true);
  await until(() => passed(Game.MiniGamePipe) === 1);
  tap(n_touch);
  expect(n_touch.active, "the water stays to be celebrated").toBe(true);
  tap(btn_restart.node);
  expect(UIMgr.Ins.isOpen("CommonTipsDialog"), "no progress is left to lose").toBe(false);
});

test("the way out of the pipes stays open while water runs", async () => {
  openScreen("MiniGameWaterPipeView", 5);
  await onScreen("MiniGameWaterPipeView");
  const { btn_close, n_touch } = UIMgr.Ins.getView<MiniGameWaterPipeView>("MiniGameWaterPipeView")!.ui;
  await until(() => tryTap("开闸"));
  expect(n_touch.active).toBe(true);
  tap(btn_close.node);
  await until(() => !UIMgr.Ins.isOpen("MiniGameWaterPipeView"));
});

test("a solved level's result names it, though the answer doesn't", async () => {
  vi.spyOn(GameResults.Ins, "report").mockReturnValue();
  GameHallModule.Ins.passMiniGame(Game.MineGameLine, 3, 20);
  GameHallModule.Ins.gamePassCallBacl({ clientReward: {} });
  await onScreen("MiniGameResultView");
  expect(UIMgr.Ins.getView("MiniGameResultView")!.getElm("lb_level")!.getComponent(GameLabel)!.string).toBe("第3关");
});

test("a stack of tiles: props help once, a full tray loses, a cleared board counts", async () => {
  const { miniGameMatch3GameData: props } = GameHallModule.Ins;
  const open = async (level: number) => {
    openScreen("MiniGameMatch3View", level);
    await onScreen("MiniGameMatch3View");
    return UIMgr.Ins.getView<MiniGameMatch3View>("MiniGameMatch3View")!.ui.board;
  };
  const tap = (tile: Tile): void => {
    const one = finger();
    one.down(tile.node.toWorld({ x: 0, y: 0 }));
    one.up(tile.node.toWorld({ x: 0, y: 0 }));
  };
  const free = (board: MiniGameMatch3View["ui"]["board"]) => board["tiles"].filter(({ status }) => status === STATUS.Free);

  const board = await open(10);
  await until(() => free(board).every(({ node }) => node.scaleX === 1));
  const first = free(board)[0]!;
  tap(first);
  expect(first.status).toBe(STATUS.Queue);
  await waitAndTap("button_recall");
  expect([first.status, props.getItemCountByType(ITEM_TYPE.Recall)]).toEqual([STATUS.Free, 0]);
  tap(first);
  await waitAndTap("button_getout");
  expect(first.status).toBe(STATUS.Out);
  await waitAndTap("button_getout");
  await onScreen("MiniGameMatch3ItemTipsPanel");
  SDKMgr.Ins.dispatchEvent(SDKMgrEvents.AdWatchDone, { ad_position: ADV_FUNTION_NAME.match3UseItem });
  expect(props.getItemCountByType(ITEM_TYPE.GetOut)).toBe(1);
  // A tile taken from below the tray returns to its place there.
  for (const tile of free(board).slice(0, 2)) board["take"](tile);
  await waitAndTap("button_getout");
  const out = [...board["out"]];
  board["take"](first);
  props.grant(ITEM_TYPE.Recall);
  await waitAndTap("button_recall");
  expect([out.length, board["out"]]).toEqual([3, out]);
  // One of each kind, then whatever fills the tray.
  for (let left = 60; board["queue"].length < 7 && left; left--) {
    const kinds = board["queue"].map(({ data }) => data.kind);
    board["take"](free(board).find(({ data }) => !kinds.includes(data.kind)) ?? free(board)[0]!);
  }
  expect(board.isUnderWay).toBe(false);
  await onScreen("MiniGameResultView");
  expect(passed(Game.Alpaca)).toBe(0);
  UIMgr.Ins.close("MiniGameResultView");

  const easy = await open(1);
  await until(() => easy.scene.levelId === 1);
  for (let left = 21; left; left--) {
    const tiles = free(easy);
    const held = (kind: number): number => easy["queue"].filter(({ data }) => data.kind === kind).length;
    easy["take"](tiles.sort((a, b) => held(b.data.kind) - held(a.data.kind))[0]!);
  }
  await until(() => passed(Game.Alpaca) === 1);
});

test("who follows the finger over the first stack of tiles clears a set, however they were dealt", async () => {
  openScreen("MiniGameMatch3View", 1);
  await onScreen("MiniGameMatch3View");
  const { board } = UIMgr.Ins.getView<MiniGameMatch3View>("MiniGameMatch3View")!.ui;
  const { guideRoot, guideFinger } = board.ui;
  const isPointedAt = (tile: Tile): boolean => {
    const { x, y } = board["homeOf"](tile);
    return tile.status === STATUS.Free && x === guideFinger.x && y === guideFinger.y;
  };
  for (let deals = 20; deals; deals--) {
    board.restart();
    expect(guideRoot.active).toBe(true);
    while (guideRoot.active) board["take"](board["tiles"].find(isPointedAt)!);
    expect(board["queue"]).toEqual([]);
  }
});

test("a drawn line saves the goat, a useless one loses it, and a hint shows a good one, also where there are no ads", async () => {
  vi.spyOn(SDKMgr.Ins, "hasAds", "get").mockReturnValue(false);
  const start = async () => {
    await onScreen("MiniGameSaveGoatView");
    const { scene } = UIMgr.Ins.getView<MiniGameSaveGoatView>("MiniGameSaveGoatView")!.ui;
    await until(() => scene["board"].isReady);
    return scene;
  };
  const play = (scene: MiniGameSaveGoatView["ui"]["scene"], line: readonly [number, number][]): void => {
    const board = scene["board"];
    const at = ([x, y]: readonly [number, number]) => board.ui.touchNode.toWorld({ x, y });
    const one = finger();
    one.down(at(line[0]!));
    for (const point of line) one.move(at(point));
    one.up(at(line.at(-1)!));
    for (let left = 120 * 8; left; left--) board.step(1 / 120);
  };
  openScreen("MiniGameSaveGoatView", 1);
  play(await start(), [[-300, 300], [-200, 300]]);
  await waitAndTap("再试一次");
  const scene = await start();
  await waitAndTap("提示", "免费提示");
  await until(() => scene.ui.guideLayer.children.some(({ active }) => active));
  play(scene, [[-200, 115], [0, 122], [200, 115]]);
  await until(() => passed(Game.ProtectSheep) === 1);
  await waitAndTap("下一关");
  await onScreen("MiniGameSaveGoatView");

  // A tap on a drop of ink draws nothing, so it doesn't take the drop.
  UIMgr.Ins.close("MiniGameSaveGoatView", true);
  openScreen("MiniGameSaveGoatView", MiniGameSaveGoatMapLO.rows.find(({ mapData }) => mapData?.join("").includes(Piece.Ink))!.id);
  const board = (await start())["board"];
  const { touchNode } = board.ui;
  const drop = board["drops"][0]!;
  const { x, y } = drop.node;
  const one = finger();
  one.down(touchNode.toWorld({ x, y }));
  one.move(touchNode.toWorld({ x: x + 5, y }));
  expect(drop["isCollected"]).toBe(true);
  one.up(touchNode.toWorld({ x: x + 5, y }));
  expect(drop["isCollected"]).toBe(false);
});

test("a rock that still bursts when its level begins anew is whole there", async () => {
  openScreen("MiniGameSaveGoatView", MiniGameSaveGoatMapLO.rows.find(({ mapData }) => mapData?.join("").includes(Piece.Rock))!.id);
  await onScreen("MiniGameSaveGoatView");
  const [rock] = UIMgr.Ins.getView<MiniGameSaveGoatView>("MiniGameSaveGoatView")!.ui.scene["board"]["rocks"];
  rock!.strength = 0;
  await waitAndTap("重新开始");
  step(0.5);
  expect(rock!.ui.body.scaleX).toBe(1);
});
