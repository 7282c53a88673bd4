import { beforeEach, expect, test, vi } from "vitest";
import { AbyssMazeEventLO, AbyssMazeLO } from "@/config/pve";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Point } from "@/engine/geometry";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { Outcome } from "@/extension/socket/SentRequest";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "@/module/battle/BattleModule";
import { GMCustomCommand } from "@/module/gm/command";
import { HeroDataLoader } from "@/module/hero/HeroEntity";
import { GameHeroItemComp } from "@/module/MineClearance/GameHeroItemComp";
import { MineClearanceModule } from "@/module/MineClearance/MineClearanceModule";
import type { MineClearanceView } from "@/module/MineClearance/MineClearanceView";
import type { MineItemComp } from "@/module/MineClearance/MineItemComp";
import {
  AbyssMazeGameStatus_AbyssMaze_Enum as Status, AbyssMazeGridType_AbyssMaze_Enum as Kind, StartGameR_AbyssMaze_S2C,
} from "@/proxy/proto/AbyssMazeProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { AbyssMazeHeroProxy } from "@/proxy/proxy/AbyssMazeHeroProxy";
import { AbyssMazeProxy } from "@/proxy/proxy/AbyssMazeProxy";
import { COLUMNS, distance, entranceOf } from "@/rules/maze";
import { copiesOf } from "../../server/modes/copies";
import { changeLives, enterLayer, type Maze } from "../../server/modes/maze";
import { onScreen, until } from "../support/client";
import { outcome, startGame, triggerOn, waitAndTrigger } from "../support/game";
import { at, drag, step, tap } from "../support/scene";

const FRIDAY = 5;
const { Reply, Refused } = Outcome;
const maze = () => MineClearanceModule.Ins;
const start = (layer: number): Promise<Outcome> => outcome(AbyssMazeProxy.Ins.StartGameRequest({ layer }));
const knock = (pos: number): Promise<Outcome> => outcome(AbyssMazeProxy.Ins.KnockFloorRequest({ pos }));
const trigger = (pos: number): Promise<Outcome> => outcome(AbyssMazeProxy.Ins.TriggerEventRequest({ pos }));
const lives = (): number[] => Array.from(maze().getBattleHeroList().values(), ({ bloodvolume = 0 }) => bloodvolume);

const game = startGame("demo", () => maze().getModuleData());
const record = (): Maze => game.demo.records.AbyssMaze as Maze;

beforeEach(() => {
  game.server.world.skipToWeekday(FRIDAY);
  TimerManager.Ins.setServerTime(game.server.world.now);
  BattleModule.Ins.addListener(BattleModuleEventType.ReceiveNewBattle, (_event, [uuid]) => BattleMgr.Ins.endBattle(uuid as string));
});

/** Sets out, and puts events beside the entrance: nothing else waits on the layer. */
async function setOut(...kinds: Kind[]): Promise<number[]> {
  expect(await outcome(AbyssMazeHeroProxy.Ins.ClearHeroListRequest())).toBe(Reply);
  expect(await start(1)).toBe(Reply);
  await until(() => maze().getBattleHeroList().size);
  return plant(...kinds);
}

function plant(...kinds: Kind[]): number[] {
  const { cells } = record();
  const beside = cells.flatMap((_, i) => (distance(i + 1, entranceOf(cells.length)) === 1 ? i + 1 : []));
  for (const cell of cells) cell.event = 0;
  return kinds.map((kind, i) => {
    cells[beside[i]! - 1]!.event = AbyssMazeEventLO.rows.find(({ type }) => type === kind)!.id;
    return beside[i]!;
  });
}

test("a player explores from the entrance on, past the guards, and opens chests with keys", async () => {
  const [guard, mine, key, chest] = await setOut(Kind.Enemy, Kind.Mine, Kind.Prop, Kind.Offer) as [number, number, number, number];
  expect(await start(1)).toBe(Refused);
  expect(await knock(1)).toBe(Refused);
  expect(await knock(guard)).toBe(Reply);
  expect(await knock(guard)).toBe(Refused);
  const behind = guard - COLUMNS - 1;
  expect(await knock(behind)).toBe(Refused);

  const before = lives();
  expect(await knock(mine)).toBe(Reply);
  await until(() => lives().every((life, i) => life < before[i]!));
  expect(maze().getMapInfo().get(guard)!.mines).toBe(1);

  expect([await knock(chest), await trigger(chest)]).toEqual([Reply, Refused]);
  expect([await knock(key), await trigger(key), await trigger(key)]).toEqual([Reply, Reply, Refused]);
  const diamonds = game.demo.holdings.money[1]!;
  expect([await trigger(chest), await trigger(chest)]).toEqual([Reply, Refused]);
  expect(game.demo.holdings.money[1]).toBeGreaterThan(diamonds);
  expect(maze().getMapProp().getValue(record().cells[key - 1]!.event)).toBe(0);

  expect(await trigger(guard)).toBe(Reply);
  expect(await knock(behind)).toBe(Reply);
});

test("the gatekeeper guards the way down, and the last one the way out", async () => {
  for (let layer = 1; AbyssMazeLO.get(layer); layer++) {
    const [boss] = layer === 1 ? await setOut(Kind.Boss) : plant(Kind.Boss);
    expect(await knock(boss!)).toBe(Reply);
    expect(await start(layer + 1)).toBe(Refused);
    record().cells[boss! - 1]!.isDone = true;
    expect(await start(layer + 1)).toBe(Reply);
  }
  expect(maze().getModuleData()!.status).toBe(Status.End);
  expect([await start(1), await outcome(AbyssMazeHeroProxy.Ins.ClearHeroListRequest())]).toEqual([Refused, Refused]);
  game.server.world.skipToWeekday(1);
  expect(await start(1)).toBe(Refused);
  game.server.world.skipToWeekday(FRIDAY);
  await setOut();
});

test("mines leave the boss a place", () => {
  const idOf = (kind: Kind): number => AbyssMazeEventLO.rows.find(({ type }) => type === kind)!.id;
  // Mines can be in 19 places, he only in five of them.
  const layer = { id: 1, size: 25, events: [[idOf(Kind.Mine), 18], [idOf(Kind.Boss), 1]] } as unknown as AbyssMazeLO;
  for (let i = 0; i < 20; i++) {
    enterLayer(record(), layer);
    expect(record().cells.map(({ event }) => event)).toContain(idOf(Kind.Boss));
  }
});

test("a merchant is paid, and wounds heal on the way down", async () => {
  const [merchant, boss] = (await setOut(Kind.Offer, Kind.Boss)) as [number, number];
  record().cells[merchant - 1]!.event = AbyssMazeEventLO.rows.find(({ costs }) => costs.length)!.id;
  const [diamonds, whole] = [game.demo.holdings.money[1]!, lives()];
  expect([await knock(merchant), await trigger(merchant), await knock(boss)]).toEqual([Reply, Reply, Reply]);
  expect(game.demo.holdings.money[1]).toBe(diamonds - 40);

  changeLives(copiesOf(game.demo, Feature.AbyssMaze)!, record(), -50);
  record().cells[boss - 1]!.isDone = true;
  await start(2);
  await outcome(AbyssMazeHeroProxy.Ins.GetAbyssMazeHeroInfoRequest());
  expect(lives()).toEqual(whole);
});

test("whoever falls is revived for a price; nobody explores without a hero who stands", async () => {
  const [boss, find] = await setOut(Kind.Boss, Kind.Find) as [number, number];
  await knock(boss);
  await knock(find);
  record().layer = 3;
  changeLives(copiesOf(game.demo, Feature.AbyssMaze)!, record(), -99);
  while ((await trigger(boss)) === Reply) await until(() => maze().getMapInfo().get(boss)!.isDone || lives().some((life) => !life));
  expect(lives()).toEqual(lives().map(() => 0));
  expect(await trigger(find)).toBe(Refused);

  const [uuid] = maze().getBattleHeroList().keys();
  const diamonds = game.demo.holdings.money[1]!;
  const rise = (uuids: string[]): Promise<Outcome> => outcome(AbyssMazeHeroProxy.Ins.ResurrectionRequest({ uuids }));
  expect([await rise([]), await rise([uuid!, uuid!]), await rise([uuid!])]).toEqual([Refused, Reply, Refused]);
  expect(game.demo.holdings.money[1]).toBe(diamonds - 20);
  expect(maze().getBattleHeroList().get(uuid!)).toMatchObject({ isAlive: true, resurrectionnum: 1 });
  expect(await trigger(find)).toBe(Reply);
});

test("a chest that is tapped again before it has opened is asked about no more once it has", async () => {
  const [key, chest] = (await setOut(Kind.Prop, Kind.Offer)) as [number, number];
  expect([await knock(key), await trigger(key), await knock(chest)]).toEqual([Reply, Reply, Reply]);
  const view = UIMgr.Ins.open("MineClearanceView", UILayerType.View) as MineClearanceView;
  await onScreen("MineClearanceView");
  view["onTap"](chest);
  await onScreen("CommonTipsDialog");
  game.server.world.faults.delay = 100;
  triggerOn("CommonTipsDialog", "btn_confirm");
  view["onTap"](chest);
  expect(UIMgr.Ins.isOpen("CommonTipsDialog")).toBe(true);
  await until(() => maze().getMapInfo().get(chest)!.isDone);
  await until(() => !UIMgr.Ins.isOpen("CommonTipsDialog"));
});

test("a cell makes no sound once nothing is left there, except for the way down", async () => {
  const [boss, next] = (await setOut(Kind.Boss, Kind.Find)) as [number, number];
  expect(await knock(boss)).toBe(Reply);
  record().cells[boss - 1]!.isDone = true;
  AbyssMazeProxy.Ins.GetAbyssMazeInfoRequest();
  UIMgr.Ins.open("MineClearanceView", UILayerType.View);
  await onScreen("MineClearanceView");
  const { grid } = (UIMgr.Ins.getView("MineClearanceView") as MineClearanceView).ui;
  const cellAt = (pos: number): MineItemComp => grid.getItemCompByIndex<MineItemComp>(pos - 1)!;
  await until(() => cellAt(boss).data.grid?.isDone && cellAt(next).data.isInReach);
  const playSound = vi.spyOn(AudioMgr.Ins, "playSound").mockReturnValue();
  const sounds = [entranceOf(record().cells.length), next, boss].map((pos) => {
    playSound.mockClear();
    tap(cellAt(pos).node);
    return playSound.mock.calls.length > 0;
  });
  expect(sounds).toEqual([false, true, true]);
});

test("on the way the same heroes change places, dragged by a finger", async () => {
  await setOut();
  UIMgr.Ins.open("MineClearanceView", UILayerType.View);
  await onScreen("MineClearanceView");
  const { posNodes } = (UIMgr.Ins.getView("MineClearanceView") as MineClearanceView).ui.heroes;
  const team = (): string[] =>
    Array.from(maze().getBattleHeroList().values(), ({ hero }) => hero!).sort((a, b) => a.pos! - b.pos!).map(({ uuid }) => uuid!);
  const [first, second, ...others] = team();
  // Heroes explore in their skins.
  const heroes = [...maze().getBattleHeroList().values()];
  heroes[0]!.hero!.dermaCode = 1105;
  maze().updateHeroList(heroes);
  const models = posNodes.map((node) => node.getComponent(GameHeroItemComp)!.ui.heroSpine.model);
  expect(models).toContain(HeroDataLoader.of(heroes[0]!.hero!).model);
  const [from, to] = posNodes.map((node) => at(node)) as [Point, Point];
  drag(from, to.x - from.x, to.y - from.y);
  await until(() => team()[0] === second);
  expect(team()).toEqual([second, first, ...others]);
  const formation = new Dictionary<number, string>();
  formation.add(1, first!);
  expect(await outcome(AbyssMazeHeroProxy.Ins.ChangeFormationRequest({ formation }))).toBe(Refused);
});

test("who goes down while the door still opens sees what is in its place there", async () => {
  const [boss] = await setOut(Kind.Boss);
  expect(await knock(boss!)).toBe(Reply);
  UIMgr.Ins.open("MineClearanceView", UILayerType.View);
  await onScreen("MineClearanceView");
  const cell = (UIMgr.Ins.getView("MineClearanceView") as MineClearanceView).ui.grid.getItemCompByIndex<MineItemComp>(boss! - 1)!;
  await until(() => cell.data.grid);
  record().cells[boss! - 1]!.isDone = true;
  AbyssMazeProxy.Ins.GetAbyssMazeInfoRequest();
  await until(() => !cell.ui.itemIcon.node.active);
  expect(await start(2)).toBe(Reply);
  await until(() => cell.data.layer.id === 2);
  expect(cell.ui.itemIcon.node.active).toBe(true);
});

test("what a mine costs a hero is seen above him, and two of them leave the board in its place", async () => {
  const [mine, another] = await setOut(Kind.Mine, Kind.Mine);
  UIMgr.Ins.open("MineClearanceView", UILayerType.View);
  await onScreen("MineClearanceView");
  const { heroes: { posNodes }, grid } = (UIMgr.Ins.getView("MineClearanceView") as MineClearanceView).ui;
  const { damageNode } = posNodes[0]!.getComponent(GameHeroItemComp)!.ui;
  expect(damageNode.node.active).toBe(false);
  await knock(mine!);
  step(0.1);
  await knock(another!);
  await until(() => damageNode.node.active);
  expect(damageNode.string).toMatch(/^-\d/);
  await until(() => grid.node.x);
  step(1);
  expect(grid.node.x).toBe(0);
});

test("the choice of heroes waits for them, asks three times at each opening, and then gives up", async () => {
  const clearProxy = vi.spyOn(maze(), "clearProxy").mockReturnValue();
  for (const sent of [3, 6]) {
    UIMgr.Ins.open("MineFormationView", UILayerType.View);
    await onScreen("MineFormationView");
    step(11);
    expect([clearProxy.mock.calls.length, UIMgr.Ins.isOpen("MineFormationView")]).toEqual([sent, true]);
    step(2);
    await until(() => !UIMgr.Ins.isOpen("MineFormationView"));
    expect(clearProxy).toHaveBeenCalledTimes(sent);
  }
  expect(game.notices).toEqual(["加载超时", "加载超时"]);
});

test.each<[string, spoil: () => void]>([
  ["was lost on its way", () => (game.server.world.faults.cut = { after: 0, times: 1, of: StartGameR_AbyssMaze_S2C })],
  ["comes after the rules have been closed", () => UIMgr.Ins.close("TipsView")],
])("who sets out gets into the maze, though the answer %s", async (_, spoil) => {
  UIMgr.Ins.open("MineFormationView", UILayerType.View);
  await onScreen("MineFormationView");
  await until(() => [...maze().getFormationHeroList()].length);
  triggerOn("MineFormationView", "enter_btn");
  await waitAndTrigger("TipsView", "yesBtn");
  spoil();
  await onScreen("MineClearanceView");
});

test("the maze's door stays in sight until the maze itself has come in", async () => {
  UIMgr.Ins.open("MinePreView", UILayerType.FullScreen);
  await onScreen("MinePreView");
  UIMgr.Ins.open("MineFormationView", UILayerType.View);
  await onScreen("MineFormationView");
  await setOut();
  await until(() => UIMgr.Ins.getView("MineClearanceView")?.isInit);
  expect(UIMgr.Ins.isOpen("MinePreView")).toBe(true);
  await until(() => !UIMgr.Ins.isOpen("MinePreView"));
});

test("the maze shows where a developer's order has put the player", async () => {
  await setOut();
  GMCustomCommand.passMine!(["3"]);
  await until(() => maze().getModuleData()!.layer === 3);
  GMCustomCommand.resetMine!([]);
  await until(() => !maze().getModuleData()!.status);
});
