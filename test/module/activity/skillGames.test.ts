import { expect, test, vi } from "vitest";
import type { Component } from "@/engine/Component";
import { TimerManager } from "@/core/manager/TimerManager";
import type { NihilityLO } from "@/config/activity";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { Outcome } from "@/extension/socket/SentRequest";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { ActivityModule } from "@/module/activity/ActivityModule";
import type { ActView337EndView } from "@/module/activity/games/ActView337EndView";
import { FlyTips } from "@/module/activity/skill/gamePage";
import { CommonEffectUtils } from "@/module/common/effects/CommonEffectUtils";
import { rewardPorts } from "@/module/common/entites/EntityDataParser";
import { RewardList } from "@/module/common/entites/RewardList";
import type { GameField } from "@/module/min_game/field/GameField";
import { GameResults } from "@/module/min_game/gameResults";
import { ChessField } from "@/module/min_game/games/chess/ChessField";
import { FlyMoonField } from "@/module/min_game/games/dance/FlyMoonField";
import { ActView3017Evn } from "@/module/min_game/games/football/ActView3017Evn";
import { FruitField } from "@/module/min_game/games/fruits/FruitField";
import { JumpViewComp } from "@/module/min_game/games/jump/JumpViewComp";
import { MGFlyBirdMainComponent } from "@/module/min_game/games/MinGameFlyBird/MGFlyBirdMainComponent";
import { SnakeMain } from "@/module/min_game/games/snake/SnakeMain";
import { ActViewTowerEvn } from "@/module/min_game/games/tower/ActViewTowerEvn";
import type { MinGameFlyMoonView } from "@/module/min_game/MinGameFlyMoonView";
import type { MinGameFull } from "@/module/min_game/MinGameFull";
import { secondsToMidnight } from "@/module/entrance/PveEntranceConfig";
import { MinGameModule } from "@/module/min_game/MinGameModule";
import { TaskModule } from "@/module/task/TaskModule";
import { DoCommonOperationR_Activity_S2C, EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { AnyClass } from "@/extension/basecore/ClassUtils";
import { runs } from "../../../data/activity/runs";
import { onScreen, until } from "../../support/client";
import { at, finger, step, tap } from "../../support/scene";
import { blockLogin, closeReward, diamonds, outcome, startGame, triggerOn, waitAndTap } from "../../support/game";

const STEP = 1 / 120;
const game = startGame("demo", () => runs.every(({ code }) => ActivityModule.Ins.getData(code)));
const data = (code: number) => ActivityModule.Ins.getData(code);
const result = (): ActView337EndView => UIMgr.Ins.getView<ActView337EndView>("ActView337EndView")!;

/** Opens a game's page and begins a run, which goes on by `step` alone. */
async function play<F extends GameField>(code: number, Field: AnyClass<F>, window = "ActEntranceView"): Promise<F> {
  if (!ActivityModule.Ins.isViewHasOpen(code)) ActivityModule.Ins.openViewByCode(code);
  await onScreen(window);
  const find = (): F | null => UIMgr.Ins.getView(window)!.root.getComponentInChildren(Field);
  await until(find);
  const field = find()!;
  field.update = () => {};
  await waitAndTap("开始");
  await until(() => field.isPlaying);
  return field;
}

/** Runs it until its end, or for so many seconds; `act` plays. */
function run(field: GameField, act: () => void = () => {}, seconds = 300): void {
  for (let time = 0; time < seconds && field.isPlaying; time += STEP) {
    act();
    field.step(STEP);
  }
}

async function closeResult(): Promise<void> {
  await onScreen("ActView337EndView");
  UIMgr.Ins.close("ActView337EndView", true);
}

test("who flaps below the middle of the next passage passes forty pairs; each mark pays once, though the link is cut", async () => {
  const field = await play(Act.BirdieJump, MGFlyBirdMainComponent);
  const flap = (): void => {
    const [upper, lower] = field["obstacles"].filter(({ x }) => x > field.ui.bird.x - 55);
    const middle = upper && lower ? (upper.y + lower.y) / 2 : 0;
    if (field["y"] < middle - 38 && field["rise"] < 0) field["flap"]();
  };
  const before = diamonds();
  game.server.world.faults.cut = { after: 0, times: 1, of: DoCommonOperationR_Activity_S2C };
  // More than half of the tries fail at a hard passage, so only the best one is reported.
  const { host } = field;
  field.host = undefined;
  for (let tries = 0; field.score <= 40 && tries < 50; tries++) {
    field.startGame();
    run(field, flap);
  }
  const best = field.score;
  expect(best).toBeGreaterThan(40);
  host!.end(best);
  await until(() => data(Act.BirdieJump).hGrade === best);
  await until(() => !GameResults.Ins.isWaiting("activity", Act.BirdieJump));
  await until(() => diamonds() === game.demo.holdings.money[1]);
  const paid = diamonds() - before;
  expect(paid).toBeGreaterThan(100);

  await closeReward();
  await closeResult();
  run(await play(Act.BirdieJump, MGFlyBirdMainComponent));
  await until(() => !GameResults.Ins.isWaiting("activity", Act.BirdieJump));
  expect([data(Act.BirdieJump).hGrade, diamonds() - before]).toEqual([best, paid]);
  const report = (grade: unknown): Promise<Outcome> =>
    outcome(ActivityModule.Ins.doCommonOperation({ code: Act.BirdieJump, jsonArgs: JSON.stringify({ grade }) }));
  for (const grade of [201, -1, 1.5, "9"]) expect(await report(grade)).toBe(Outcome.Refused);
});

test("a game can be explained in a single line, and has a bird of its own where the server names none", async () => {
  const info = ActivityModule.Ins.getInfo(Act.BirdieJump)!;
  ActivityModule.Ins.updateInfo({ ...info, config: JSON.stringify([info.config[0], ["点一下屏幕，往上飞一下"], []]) });
  const { ui } = await play(Act.BirdieJump, MGFlyBirdMainComponent);
  const tips = UIMgr.Ins.getView("ActEntranceView")!.root.getComponentsInChildren(FlyTips);
  expect([tips.length, ui.roleSp.source]).toEqual([1, "activity/new_ui/3071/auto/hdlx_img_tou"]);
});

test.each<[number, AnyClass<GameField>, settings: number[]]>([
  [Act.UltimateJump, JumpViewComp, [1]],
  [Act.GluttonousSnake, SnakeMain, [2, 0]],
  [Act.Elimination, ChessField, [3]],
])("%i can be played by settings of its own if the server names none", async (code, Field, [place, part]) => {
  const info = ActivityModule.Ins.getInfo(code)!;
  const config = structuredClone(info.config);
  if (part === undefined) config[place!] = null;
  else config[place!][part] = null;
  const content = JSON.stringify(config);
  ActivityModule.Ins.updateInfo({ ...info, config: content, content });
  ActivityModule.Ins.openViewByCode(code);
  await onScreen("ActEntranceView");
  // Only the menu is shown between runs.
  await until(() => UIMgr.Ins.getView("ActEntranceView")!.getElm("score")?.active === false);
  const field = await play(code, Field);
  run(field, undefined, 1);
  expect(field.isPlaying).toBe(true);
  UIMgr.Ins.close("ActEntranceView", true);
  ActivityModule.Ins.updateInfo({ ...info, config: info.content, content: info.content });
});

test("the result shows how far the player has come and what that has won in all", async () => {
  const field = await play(Act.BirdieJump, MGFlyBirdMainComponent);
  field["addScore"](12);
  run(field);
  await onScreen("ActView337EndView");
  const { all_damage_lb, _lb_unit, ScrollView_reward } = result().ui;
  expect([all_damage_lb.string, _lb_unit.string, ScrollView_reward.dataProvider.length]).toEqual(["12", "关", 1]);
});

test("until a run and its result are over, news waits and no other activity can be chosen", async () => {
  const field = await play(Act.BirdieJump, MGFlyBirdMainComponent);
  const block = UIMgr.Ins.getView("ActEntranceView")!.getElm("_block_List")!;
  const news = ["TaskPopMsgView", "CommonEffectView", "CommonRewardView"];
  const shown = (): string[] => news.filter((name) => UIMgr.Ins.isOpen(name));
  TaskModule.Ins.announce({ titleStr: "", descStr: "", curValue: 1, maxValue: 1 });
  CommonEffectUtils.playLevelUpEffect({ level: 3, rewards: new RewardList() });
  rewardPorts.show({ entityList: new RewardList([1, 1, 5]) });
  step(5);
  expect([shown(), block.active]).toEqual([[], true]);
  // What the player has won or bought may come over a window of his own, under which the run stands still.
  UIMgr.Ins.open("MailMainPanel", UILayerType.View);
  await onScreen("CommonRewardView");
  expect(shown()).toEqual(["CommonRewardView"]);
  for (const name of ["CommonRewardView", "MailMainPanel"]) UIMgr.Ins.close(name, true);
  rewardPorts.show({ entityList: new RewardList([1, 1, 5]) });
  // On a slow machine the finger would seem to rest.
  const clock = vi.spyOn(Date, "now").mockReturnValue(Date.now());
  tap({ x: 0, y: 500 });
  field["addScore"](1);
  run(field);
  await onScreen("ActView337EndView");
  // Taps that were meant for the game don't close its result.
  for (let taps = 0; taps < 5; taps++) {
    tap({ x: 0, y: 500 });
    step(0.5);
  }
  expect([shown(), block.active, UIMgr.Ins.isOpen("ActView337EndView")]).toEqual([[], true, true]);
  clock.mockRestore();
  await until(() => !UIMgr.Ins.isOpen("CommonTipsDialog"));
  step(0.4);
  tap({ x: 0, y: 500 });
  await until(() => !UIMgr.Ins.isOpen("ActView337EndView"));
  await until(() => shown().length === news.length);
});

test("a result that comes late doesn't open over another game", async () => {
  const field = await play(Act.Elimination, ChessField);
  GameResults.Ins.report("activity", Act.BirdieJump, 3, "");
  await until(() => !GameResults.Ins.isWaiting("activity", Act.BirdieJump));
  step(2);
  expect([field.isPlaying, UIMgr.Ins.isOpen("ActView337EndView")]).toEqual([true, false]);
  UIMgr.Ins.close("ActEntranceView", true);
  await closeResult();
});

test("results show on the main screen, not over another event; one below a window holds no reward back", async () => {
  const field = await play(Act.BirdieJump, MGFlyBirdMainComponent);
  field["addScore"](12);
  await waitAndTap("btn_close");
  triggerOn("CommonTipsDialog", "btn_confirm");
  ActivityModule.Ins.openViewByCode(Act.Elimination);
  await onScreen("ActEntranceView");
  // As after a lost link.
  GameResults.Ins.report("activity", Act.FootballShot, 5, "");
  await until(() => !GameResults.Ins.isWaiting("activity", Act.BirdieJump));
  step(5);
  expect(UIMgr.Ins.isOpen("ActView337EndView")).toBe(false);
  UIMgr.Ins.close("ActEntranceView", true);
  const seen: unknown[] = [];
  for (let i = 0; i < 2; i++) {
    if (i) await closeResult();
    await onScreen("ActView337EndView");
    const { all_damage_lb, ScrollView_reward } = result().ui;
    seen.push([all_damage_lb.string, ScrollView_reward.dataProvider.length]);
  }
  expect(seen).toEqual([["5", 0], ["12", 1]]);

  UIMgr.Ins.open("MailMainPanel", UILayerType.View);
  await onScreen("MailMainPanel");
  rewardPorts.show({ entityList: new RewardList([1, 1, 5]) });
  await onScreen("CommonRewardView");
});

test("a run that came to nothing follows nobody home", async () => {
  run(await play(Act.BirdieJump, MGFlyBirdMainComponent));
  await waitAndTap("btn_close");
  await until(() => !GameResults.Ins.isWaiting("activity", Act.BirdieJump));
  step(5);
  expect([UIMgr.Ins.isOpen("ActEntranceView"), UIMgr.Ins.isOpen("ActView337EndView")]).toEqual([false, false]);
});

test("who taps on as a run ends doesn't begin the next one", async () => {
  const field = await play(Act.BirdieJump, MGFlyBirdMainComponent);
  const start = at((field.host as unknown as { ui: { btn_begin: Component } }).ui.btn_begin.node);
  run(field);
  let taps = 0;
  await until(() => {
    tap(start);
    return field.isPlaying || ++taps > 150;
  });
  expect(field.isPlaying).toBe(false);
  await closeResult();
  await waitAndTap("开始");
  await until(() => field.isPlaying);
});

test("a run stands still while the player is asked whether to leave it, and while the link is lost", async () => {
  const field = await play(Act.BirdieJump, MGFlyBirdMainComponent);
  const isStill = (): boolean => UIMgr.Ins.isCovered(field.node);
  expect(isStill()).toBe(false);
  blockLogin();
  UIMgr.Ins.open("NetRecontentView", UILayerType.Post, { manualConnect: true });
  await until(isStill);
  UIMgr.Ins.close("NetRecontentView", true);
  await waitAndTap("btn_close");
  await until(isStill);
  await waitAndTap("btn_cancle");
  await until(() => !isStill());
  expect(field.isPlaying).toBe(true);
  await waitAndTap("btn_close", "btn_confirm");
  await until(() => !UIMgr.Ins.isOpen("ActEntranceView"));
  expect(field.isPlaying).toBe(false);
  // Whoever is back sooner sees its result.
  await until(() => !GameResults.Ins.isWaiting("activity", Act.BirdieJump));
  step(1);
  // Nobody is asked about one that is over.
  run(await play(Act.BirdieJump, MGFlyBirdMainComponent));
  SDKMgr.Ins.androidBackBtn();
  expect([UIMgr.Ins.isOpen("CommonTipsDialog"), UIMgr.Ins.isOpen("ActEntranceView")]).toEqual([false, false]);
});

test.each<[number, AnyClass<GameField>, window?: string]>([
  [Act.FairyFlying, FlyMoonField, "FlyMoonView"],
  [Act.UltimateJump, JumpViewComp],
  [Act.GluttonousSnake, SnakeMain],
  [Act.Activity1071, ActViewTowerEvn],
  [Act.HitWatermelon, FruitField],
  [Act.FootballShot, ActView3017Evn],
])("a run of %i that is on as its event ends is over shortly before, and pays", async (code, Field, window) => {
  const field = await play(code, Field, window);
  const best = ActivityModule.Ins.contextOf(code)!.rows[1]!.max!;
  const { endDt } = ActivityModule.Ins.getInfo(code)!;
  const before = diamonds();
  field["addScore"](best);
  // Under a question it stands still, but the event doesn't wait.
  SDKMgr.Ins.androidBackBtn();
  await onScreen("CommonTipsDialog");
  const left = (): number => endDt! - TimerManager.Ins.getServerTime();
  // However long the server takes for the days until then.
  const clock = vi.spyOn(Date, "now").mockReturnValue(Date.now());
  await game.passTime(left() - 3);
  expect(field.isPlaying).toBe(true);
  await game.passTime(1);
  await until(() => !field.isPlaying);
  expect(left()).toBeGreaterThan(0);
  await until(() => data(code).hGrade === best);
  clock.mockRestore();
  await game.passTime(left() + 1);
  await onScreen("ActView337EndView");
  expect(result().ui.all_damage_lb.string).toBe(String(best));
  expect(diamonds()).toBeGreaterThan(before);
});

test("a run goes on over a midnight that doesn't end its event", async () => {
  const field = await play(Act.HitWatermelon, FruitField);
  const { endDt } = ActivityModule.Ins.getInfo(Act.HitWatermelon)!;
  field["addScore"](5);
  await game.passTime(secondsToMidnight() + 1);
  await until(() => data(Act.HitWatermelon).times === 3 && !ActivityModule.Ins.onNewDayGettingData);
  step(2);
  expect([field.isPlaying, field.score, ActivityModule.Ins.getInfo(Act.HitWatermelon)!.endDt]).toEqual([true, 5, endDt]);
  field.end();
  await until(() => data(Act.HitWatermelon).hGrade === 5);
});

test("two equal fruits become the next larger, and a jar that is full ends the run; its plays are counted", async () => {
  const field = await play(Act.HitWatermelon, FruitField);
  expect(data(Act.HitWatermelon)).toMatchObject({ times: 2, isPlaying: true });
  field["fruits"] = [];
  for (const x of [-60, 0]) field["add"](2, x, -300);
  run(field, undefined, 1);
  expect([field["fruits"].map(({ kind }) => kind), field.score]).toEqual([[3], 6]);
  // Who aims at an equal one has twice as much.
  field["kind"] = 3;
  field.drop(field["fruits"][0]!.x);
  run(field, undefined, 1);
  expect([field["fruits"].map(({ kind }) => kind), field.score]).toEqual([[4], 26]);
  run(field, () => field.drop(Math.random() * 500 - 250));
  const best = field.score;
  expect([field.isPlaying, best > 200]).toEqual([false, true]);
  await until(() => data(Act.HitWatermelon).isPlaying === false);
  expect(data(Act.HitWatermelon).hGrade).toBe(best);
  await closeResult();
  // Who leaves midway has played, too.
  await play(Act.HitWatermelon, FruitField);
  UIMgr.Ins.close("ActEntranceView", true);
  await until(() => data(Act.HitWatermelon).isPlaying === false);
  const ask = (args: object): Promise<Outcome> =>
    outcome(ActivityModule.Ins.doCommonOperation({ code: Act.HitWatermelon, jsonArgs: JSON.stringify(args) }));
  // A second try may be begun twice, since the answer can get lost; there is no fourth one.
  for (const args of [{ id: 1 }, { id: 1 }, { grade: 1 }, { grade: 19999 }]) expect(await ask(args)).toBe(Outcome.Reply);
  expect([await ask({ id: 1 }), data(Act.HitWatermelon).hGrade]).toEqual([Outcome.Refused, best]);
});

test("the snake is safe for its first seconds, but never from the edge", async () => {
  const field = await play(Act.GluttonousSnake, SnakeMain);
  const begin = (): void => {
    field.startGame();
    Object.assign(field, { food: [{ x: 200, y: 0 }], turrets: [], obstacles: [{ x: 300, y: 0, look: 1 }] });
    field.steer({ x: 100, y: 0 });
  };
  field.host = undefined;
  begin();
  run(field, undefined, 2);
  // More food may have grown on its way.
  expect([field.isPlaying, field.score > 0]).toEqual([true, true]);
  run(field, undefined, 3);
  expect([field.isPlaying, field["head"].x]).toEqual([false, expect.closeTo(724, -1)]);
  begin();
  field["invincibleTimePassTime"] = 3;
  run(field, undefined, 2);
  expect([field.isPlaying, field["head"].x]).toEqual([false, expect.closeTo(256, -1)]);
});

test.each([1, -1])("a snake follows the finger, however often that goes round (%i)", async (side) => {
  const field = await play(Act.GluttonousSnake, SnakeMain);
  Object.assign(field, { obstacles: [], turrets: [] });
  let angle = 0;
  let worst = 1;
  run(field, () => {
    worst = Math.min(worst, Math.cos(((field["angle"] - angle) * Math.PI) / 180));
    angle += side;
    field.steer({ x: 100 * Math.cos((angle * Math.PI) / 180), y: 100 * Math.sin((angle * Math.PI) / 180) });
  }, 10);
  expect([Math.abs(angle), worst]).toEqual([1200, expect.closeTo(1)]);
});

test("who drops storeys over the middle builds high; three lost ones end the run", async () => {
  const field = await play(Act.Activity1071, ActViewTowerEvn);
  // The hook brings each storey from above; until then a tap drops nothing.
  run(field, () => field.drop(), 0.05);
  expect([field["swinging"]!.y > field["rise"] + field.node.height / 2, field.isPlaying]).toEqual([true, true]);
  const aim = (): void => {
    const storey = field["swinging"];
    if (storey && Math.abs(storey.x - (field.top?.x ?? 0)) < 20) field.drop();
  };
  run(field, aim, 60);
  expect([field.isPlaying, field.score > 20]).toEqual([true, true]);
  run(field, () => field["swinging"] && Math.abs(field["swinging"].x - field.top!.x) > 130 && field.drop(), 60);
  expect(field.isPlaying).toBe(false);
});

test("the longer the finger rests, the further the jump; who misses the block falls", async () => {
  const field = await play(Act.UltimateJump, JumpViewComp);
  // Nothing drifts away under the jumper.
  field["_moveTypes"] = [];
  const jump = (share: number): void => {
    const { x, y } = field["at"];
    const way = Math.hypot(field.nextBlock.x - x, field.nextBlock.y - y) * share;
    field.press();
    run(field, undefined, ((way - 120) / 520) * 1.15);
    field.release();
    run(field, undefined, 0.5);
  };
  for (let i = 0; i < 20; i++) jump(1);
  expect([field.isPlaying, field.score > 25]).toEqual([true, true]);
  jump(0.5);
  run(field, undefined, 1);
  expect(field.isPlaying).toBe(false);
});

test("who reckons with wind, wall and keeper scores; three misses end the run", async () => {
  const field = await play(Act.FootballShot, ActView3017Evn);
  const { ball, area, keepGold, gp_defend } = field.ui;
  const isReady = (): boolean => field["state"] === 0;
  /** Shoots so that the ball comes to a point of the goal, with the keeper and the wall where a test wants them. */
  const shoot = (x: number, y: number, keeper: number, wall = 900): string => {
    run(field, undefined, 1);
    for (const node of gp_defend.children) node.x = wall;
    keepGold.node.x = keeper;
    area.setPosition(-200, 170);
    field.aim({ x: x - ball.wind, y });
    field.shoot();
    run(field, undefined, 0.75);
    return field.ui.lb_tips.string;
  };
  expect([shoot(-200, 170, 250), field.score]).toEqual(["穿环进球！", 2]);
  expect([shoot(200, 100, -250), field.score]).toEqual(["进球！", 3]);
  expect(shoot(100, 90, 100)).toBe("被扑住了");
  expect(shoot(330, 100, -250)).toBe("射偏了");
  run(field, undefined, 1);
  expect([field.isPlaying, isReady()]).toEqual([true, true]);
  // A low ball meets the wall, a high one passes over it.
  expect(shoot(0, 200, -250, -ball.wind / 4)).toBe("进球！");
  run(field, undefined, 1);
  expect(shoot(0, 50, -250, -ball.wind / 4)).toBe("被人墙挡住了");
  run(field, undefined, 1);
  expect(field.isPlaying).toBe(false);
  await until(() => data(Act.FootballShot).hGrade === 4);
});

test("equal tiles that touch go at a tap, six leave one that clears its lines, and the board is always full", async () => {
  const field = await play(Act.Elimination, ChessField);
  const tiles = field["cells"];
  for (const [i, line] of tiles.entries()) for (const [j, tile] of line.entries()) tile.type = 1 + ((i + j) % 2);
  for (const j of [0, 1, 2, 3, 4, 5]) tiles[3]![j]!.type = 3;
  const { board } = field.ui;
  const one = finger();
  one.down(board.toWorld({ x: -96, y: -60 }));
  run(field, undefined, 0.2);
  // Another finger takes nothing meanwhile.
  const other = finger(1);
  other.down(board.toWorld({ x: 0, y: 0 }));
  other.up(board.toWorld({ x: 0, y: 0 }));
  field["draw"]();
  expect(board.children.filter(({ scaleX }) => scaleX < 0.9)).toHaveLength(6);
  one.up(board.toWorld({ x: -90, y: -60 }));
  run(field, undefined, 0.05);
  field["draw"]();
  // They are still seen to leave.
  expect(board.children.filter(({ active }) => active)).toHaveLength(49 + 5);
  expect([field.score, field["cells"].flat().filter(({ isSuper }) => isSuper).length]).toEqual([210, 1]);
  // What still moves can't be hit, and a wrong tap costs two seconds.
  field.hit(3, 5);
  run(field, undefined, 1);
  const left = field["time"];
  const [first, second] = field["cells"];
  first![1]!.type = second![0]!.type = 5 - first![0]!.type;
  field.hit(0, 0);
  expect([field.score, left - field["time"]]).toEqual([210, 2]);
  const i = field["cells"].findIndex((line) => line.some(({ isSuper }) => isSuper));
  field.hit(i, field["cells"][i]!.findIndex(({ isSuper }) => isSuper));
  expect([field.score, field["cells"].flat().length]).toEqual([210 + 13 * 50, 49]);
  run(field);
  await until(() => data(Act.Elimination).hGrade === 860);
});

test("a dance that was interrupted counts in: the target at the line comes once more", async () => {
  UIMgr.Ins.open("MinGameFlyMoonView", UILayerType.View, 1);
  await onScreen("MinGameFlyMoonView");
  const { dance } = UIMgr.Ins.getView<MinGameFlyMoonView>("MinGameFlyMoonView")!.ui;
  const places = (): number[] => dance["targets"].map(({ x }) => x);
  await until(() => places()[0]! < -230);
  const before = places();
  SDKMgr.Ins.androidBackBtn();
  await onScreen("CommonTipsDialog");
  expect(dance.count).toBe(before.length);
  SDKMgr.Ins.androidBackBtn();
  await until(() => places()[0]! > 0);
  await until(() => places()[0]! < -190);
  dance.tap(dance["targets"][0]!.type);
  expect(dance.hits).toBe(1);
  UIMgr.Ins.close("MinGameFlyMoonView", true);
});

test("a dance scores by how well it's timed; a party level is passed by who hits enough, and pays once", async () => {
  await until(() => MinGameModule.Ins.level === 1);
  const view = async (): Promise<FlyMoonField> => {
    UIMgr.Ins.open("MinGameFlyMoonView", UILayerType.View, 1);
    await onScreen("MinGameFlyMoonView");
    const { dance } = UIMgr.Ins.getView<MinGameFlyMoonView>("MinGameFlyMoonView")!.ui;
    dance.update = () => {};
    dance.startGame();
    return dance;
  };
  const lost = await view();
  run(lost);
  expect([lost.score, lost.hits, lost.count, MinGameModule.Ins.level]).toEqual([0, 0, 12, 1]);
  UIMgr.Ins.close("MinGameFlyMoonView", true);
  const dance = await view();
  run(dance, () => {
    const next = dance["targets"].find(({ isUse }) => !isUse);
    if (next && Math.abs(next.x + 190) < 5) dance.tap(next.type);
  });
  expect([dance.score, dance["comboNumber"]]).toEqual([120, 12]);
  await until(() => MinGameModule.Ins.level === 2);
  await until(() => game.demo.holdings.items[34800001]);
  const before = game.demo.holdings.items[34800001];
  MinGameModule.Ins.pass(1);
  await until(() => !GameResults.Ins.isWaiting("party", 1));
  expect([MinGameModule.Ins.level, game.demo.holdings.items[34800001]]).toEqual([2, before]);
});

test("the party shows the half of the night with the next dance; a half that the player chose stays until that changes", async () => {
  const tell = (level: number): void => MinGameModule.Ins.setMinGameLevel(level);
  const dances = (): { row: NihilityLO }[] => UIMgr.Ins.getView<MinGameFull>("MinGameFull")!.ui.list.dataProvider;
  tell(5);
  UIMgr.Ins.open("MinGameFull", UILayerType.ExtGame);
  await onScreen("MinGameFull");
  expect(dances()[0]!.row.id).toBe(1);
  tell(6);
  expect(dances()[0]!.row.id).toBe(6);
  await waitAndTap("前半夜");
  // Each new link asks once more.
  tell(6);
  expect(dances()[0]!.row.id).toBe(1);
  UIMgr.Ins.close("MinGameFull", true);
});

test("the back key leaves the party as its arrows do: a running dance asks first, and a reward over the hub goes before that", async () => {
  const back = async (closed: string): Promise<void> => {
    SDKMgr.Ins.androidBackBtn();
    await until(() => !UIMgr.Ins.isOpen(closed));
  };
  UIMgr.Ins.open("MinGameFull", UILayerType.ExtGame);
  await onScreen("MinGameFull");
  const interrupted = vi.spyOn(AudioMgr.Ins, "pauseBgm");
  UIMgr.Ins.open("MinGameFlyMoonView", UILayerType.View, 1);
  await onScreen("MinGameFlyMoonView");
  await until(() => UIMgr.Ins.getView<MinGameFlyMoonView>("MinGameFlyMoonView")!.ui.dance.count);
  // The hub that makes way for it doesn't interrupt it.
  expect(interrupted).not.toHaveBeenCalled();
  SDKMgr.Ins.androidBackBtn();
  await onScreen("CommonTipsDialog");
  await back("CommonTipsDialog");
  expect(UIMgr.Ins.isOpen("MinGameFlyMoonView")).toBe(true);
  UIMgr.Ins.close("MinGameFlyMoonView", true);
  await onScreen("MinGameFull");
  rewardPorts.show({ entityList: new RewardList([1, 1, 5]), specialLayer: UILayerType.ExtGame });
  await onScreen("CommonRewardView");
  await back("CommonRewardView");
  expect(UIMgr.Ins.isOpen("MinGameFull")).toBe(true);
  await back("MinGameFull");
});
