import { beforeEach, expect, test, vi } from "vitest";
import { TimerManager } from "@/core/manager/TimerManager";
import { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { TouchDispatcher } from "@/engine/Touch";
import { List } from "@/extension/basecore/List";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { GuildFortressBattleEvent as Event } from "@/module/guildFortress/battle/GuildFortressBattleEnum";
import { GuildFortressBattleMgr } from "@/module/guildFortress/battle/GuildFortressBattleMgr";
import { GuildFortressModule } from "@/module/guildFortress/GuildFortressModule";
import { GuildFortressPlayerItem } from "@/module/guildFortress/items/GuildFortressPlayerItem";
import type { GuildFortressMap } from "@/module/guildFortress/map/GuildFortressMap";
import { GuildFortressWarMap } from "@/module/guildFortress/map/GuildFortressWarMap";
import { EPlayerState_GuildFortress_Enum as State } from "@/proxy/proto/GuildFortressProto";
import type { MadeUpWar } from "@/madeUpWar";
import { until } from "../../support/client";
import { startWar } from "../../support/fortress";
import { at, drag, finger, step, tap } from "../../support/scene";

let map: GuildFortressMap;
let war: MadeUpWar;
let view: Node;
const said: [event: number, build?: number][] = [];

const shownTiles = (): number => map.groundParent.children.filter((tile) => tile.opacity === 255).length;
/** Where a tile's middle is on the screen. */
const screenOf = (index: number) => map.root.toWorld(map.getTileLocalPositionByIndex(index)!);

async function open(): Promise<void> {
  let prefab: Prefab | null = null;
  ResourceManager.sInstance.load("guildFortress/prefabs/warMap", Prefab, (_error, loaded) => void (prefab = loaded));
  await until(() => prefab);
  view = prefab!.instantiate();
  Stage.Ins.scene!.addChild(view);
  map = view.getComponent(GuildFortressWarMap)!.map;
}

const isReady = (): boolean => !!map.camera && !map.camera.isTransition;

/** The player sets out for a minute. */
const march = (from: number, to: number, now: number): void => GuildFortressBattleMgr.Ins.updatePlayerInfo({
  ...war.members[0], state: State.Move, originalGridId: from, gridId: to, moveGridNum: 6, stateStartDt: now, stateEndDt: now + 60,
});

beforeEach(async () => {
  war = await startWar();
  Stage.Ins.run(new Node("scene"));
  await open();
  await until(isReady);
  map.setMapPos(war.homes[0]!);
  said.length = 0;
  for (const event of [Event.ClickBuild, Event.ClickMapEmpty] as const) {
    GuildFortressBattleMgr.Ins.addListener(event, (which, args) => void said.push([which, ...args]));
  }
});

test("the map covers the screen, from the player's home on the first drag moves it", () => {
  const { camera, root } = map;
  expect(screenOf(war.homes[0]!).x).toBeCloseTo(0, -2);
  const { x, y } = root;
  drag({ x: 0, y: 0 }, 60, -80);
  // Ten moves, of which the first one may still be a tap.
  expect(root.x).toBeGreaterThan(x + 40);
  expect(root.y).toBeLessThan(y - 60);
  // At most 400 beyond the map's edge.
  camera!.setPosition(99_999, -99_999);
  expect([root.x, root.y]).toEqual(
    [(root.width * 0.8 - 720) / 2 + 400, -(root.height * 0.8 - 1280) / 2 - 400].map((value) => expect.closeTo(value)),
  );
});

test("a tap chooses the building whose area it hits, a finger that moves on chooses nothing", () => {
  const home = war.homes[0]!;
  const at = screenOf(home);
  // On the roof, over the tile behind it.
  tap({ x: at.x, y: at.y + 75 });
  expect(said).toEqual([[Event.ClickBuild, home]]);
  const one = finger();
  one.down(at);
  one.move({ x: at.x + 11, y: at.y });
  one.up({ x: at.x + 11, y: at.y });
  tap({ x: at.x + 240, y: at.y - 60 });
  expect(said.slice(1)).toEqual([[Event.ClickMapEmpty]]);
});

test("a tap on a fighter's head does nothing, but a drag from there moves the map", () => {
  const head = map.root.getComponentInChildren(GuildFortressPlayerItem)!.node;
  tap(head);
  expect(said).toEqual([]);
  const { y } = map.root;
  drag(at(head), 0, -80);
  expect(map.root.y).toBeLessThan(y - 60);
});

test("a chosen building still pulses after it was out of view", () => {
  const home = war.homes[0]!;
  const pulses = (): boolean[] => map.buildParent.children.filter((tile) => tile.opacity).map(
    (tile) => tile.find("renderNode")!.components.some((one) => one.enabled && "cycleTime" in one),
  );
  map.setSelectBuild(home);
  map.setMapPos(war.homes[8]!);
  expect(pulses()).not.toContain(true);
  map.setMapPos(home);
  expect(pulses().filter(Boolean)).toHaveLength(1);
});

test("the point under the mouse stays there as the wheel turns", () => {
  map.camera!.setPosition(0, 0);
  const at = { x: 130, y: 210 };
  const before = map.root.toLocal(at);
  for (let i = 0; i < 5; i++) TouchDispatcher.Ins.wheel(at, { x: 0, y: -120 });
  expect(map.root.scale).toBeCloseTo(0.8 + 0.3);
  expect(map.root.toLocal(at)).toEqual({ x: expect.closeTo(before.x), y: expect.closeTo(before.y) });
});

test("two fingers zoom, one step a frame, and choose nothing", () => {
  const [a, b] = [finger(1), finger(2)];
  a.down({ x: -50, y: 0 });
  b.down({ x: 50, y: 0 });
  for (const [id, x] of [[1, -60], [2, 60]] as const) TouchDispatcher.Ins.input("move", x, 0, id);
  step();
  for (const [id, x] of [[1, -150], [2, 150]] as const) TouchDispatcher.Ins.input("move", x, 0, id);
  step();
  // Only the first finger's move counts in each frame: then the fingers are 110 apart, and 210.
  expect(map.root.scale).toBeCloseTo(0.8 + 100 / 20_000, 2);
  a.up({ x: -150, y: 0 });
  b.up({ x: 150, y: 0 });
  expect(said).toEqual([]);
});

test("a wider window shows more tiles, and none is missing at its edges", () => {
  map.camera!.setPosition(0, 0);
  const before = shownTiles();
  Stage.Ins.resize(720, 1280, 0, 0, 700);
  step();
  expect(shownTiles()).toBeGreaterThan(before * 1.5);
  const corners = [-1050, 1050].flatMap((x) => [-630, 630].map((y) => map.getIndexCoordinateByWorldPos({ x, y })));
  const inView = map.mapVo!.grounds.getKeys().filter((index) => corners.includes(index));
  for (const index of inView) expect(
    map.groundParent.children.some((tile) => tile.opacity && tile.x === map.getTileLocalPositionByIndex(index)!.x),
  ).toBe(true);
});

test("a march's marker stands where the clock says, also after a pause of the page", () => {
  const now = TimerManager.Ins.getServerTime();
  const [from, to] = [war.homes[0]!, war.homes[1]!];
  vi.spyOn(TimerManager.Ins, "now", "get").mockImplementation(() => clock);
  let clock = now;
  march(from, to, now);
  step();
  const line = view.find("moveLineParent")!.children[0]!;
  const whole = line.height;
  clock = now + 45;
  step();
  expect(line.height).toBeCloseTo(whole / 4);
  GuildFortressBattleMgr.Ins.updatePlayerInfo({ ...war.members[0], state: State.Normal, gridId: to });
  expect(line.opacity).toBe(0);
});

test("who sets out while the map still loads has one line on it", async () => {
  view.destroy();
  await open();
  march(war.homes[0]!, war.homes[1]!, TimerManager.Ins.getServerTime());
  await until(isReady);
  expect(view.find("moveLineParent")!.children).toHaveLength(1);
});

test("the ground shows who took a building while the link was lost", async () => {
  const tints = (): number => map.groundParent.children.filter((tile) => tile.opacity && tile.find("colorNode")!.active).length;
  const lost = { ...war.field, info: List.of(war.grids.map((grid) => ({ ...grid, ownerGuildId: 0 }))) };
  const { mapPath, curFightType } = GuildFortressModule.Ins;
  expect(tints()).toBeGreaterThan(0);
  GuildFortressBattleMgr.Ins.init(1, mapPath, lost, curFightType);
  await until(() => !tints());
});

test("a building on tile 0, which servers may leave out of their messages, changes hands like any other", () => {
  const { mapPath, curFightType } = GuildFortressModule.Ins;
  GuildFortressBattleMgr.Ins.init(1, mapPath, { ...war.field, info: List.of([{ hp: 20 }]) }, curFightType);
  GuildFortressBattleMgr.Ins.updateGridInfo({ ownerGuildId: 2, hp: 10 });
  expect(GuildFortressBattleMgr.Ins.getBuildInfo(0)).toMatchObject({ guildId: 2, curLife: 10 });
});

test("on the map, fire burns around the heads of fighters on a streak", async () => {
  const fires = (): number => map.root.getComponentsInChildren(GuildFortressPlayerItem)
    .filter((head) => head.ui.continueKillEffect.node.active).length;
  expect(fires()).toBe(0);
  const { mapPath, curFightType, continueKillStateMinKillNum: continueKillCount } = GuildFortressModule.Ins;
  const allMemberInfo = List.of(war.members.map((member) => ({ ...member, continueKillCount })));
  GuildFortressBattleMgr.Ins.init(1, mapPath, { ...war.field, allMemberInfo }, curFightType);
  await vi.waitFor(() => expect(fires()).toBeGreaterThan(0), 3000);
});

test("who takes a building colours the ground, and a closed map leaves nothing behind", () => {
  const home = map.getTileLocalPositionByIndex(war.homes[0]!)!;
  const tint = () => map.groundParent.children.find((tile) => tile.opacity && tile.x === home.x && tile.y === home.y)!.find("colorNode")!;
  for (const grid of war.grids) if (!war.homes.includes(grid.id!)) GuildFortressBattleMgr.Ins.updateGridInfo({ ...grid, ownerGuildId: 0 });
  expect(tint().active).toBe(false);
  const base = war.grids.find(({ id }) => !war.homes.includes(id!))!;
  GuildFortressBattleMgr.Ins.updateGridInfo({ ...base, ownerGuildId: 1 });
  expect([tint().active, tint().color]).toEqual([true, GuildFortressBattleMgr.Ins.getGuildColor(1)]);
  view.destroy();
  expect(map.root.parent).toBeNull();
  expect(() => GuildFortressBattleMgr.Ins.updateGridInfo({ ...base, ownerGuildId: 0 })).not.toThrow();
});
