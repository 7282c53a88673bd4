import { describe, expect, test } from "vitest";
import { EMapGridType_GuildFortress_Enum as Kind } from "@/proxy/proto/GuildFortressProto";
import { type Cube, GuildFortressMapUtil as Util } from "@/rules/guildFortress/GuildFortressMapUtil";
import { GuildFortressBattlePlayerState as Doing } from "@/rules/guildFortress/fighters";
import { GVGAStarPathCost as Cost, GVGAStarPathFind } from "@/rules/guildFortress/GVGAStarPathFind";
import { Land } from "@/rules/guildFortress/Land";
import { readMap, writeMap } from "@/rules/guildFortress/mapData";
import * as Orders from "@/rules/guildFortress/orders";
import { GuildFortressState as State, phaseAt } from "@/rules/guildFortress/phases";
import { startOfServerDay } from "@/rules/serverZone";
import { drawings, mapOf } from "../../data/fortress/maps";

test.each([
  [[1, 0], [1, 0, -1]],
  [[0, 1], [0, 1, -1]],
  [[2, 0], [2, -1, -1]],
  [[3, 2], [3, 1, -4]],
  [[-1, -1], [-1, 0, 1]],
] as const)("column and row %j are the cube %j", (offset, cube) => {
  expect(Util.offset2CubeCoordinateFlat(offset[0], offset[1])).toEqual(cube);
  expect(Util.cube2OffsetCoordinateFlat(cube[0], cube[1], cube[2])).toEqual(offset);
});

test("an index past the map is no tile", () => {
  expect([7, 15, 20, -1].map((index) => Util.index2Offset(index, 5, 3))).toEqual([[2, 1], [0, 3], [0, 3], [-1, -1]]);
  expect(Util.offset2Index(5, 0, 5, 3)).toBe(-1);
  expect(Util.offset2Index(0, 3, 5, 3)).toBe(-1);
});

describe("the way between two tiles", () => {
  const way = (from: Cube, to: Cube, ...closed: string[]): string[] => {
    const tiles = Array.from({ length: 64 }, (_, index) => Util.offset2CubeCoordinateFlat(...Util.index2Offset(index, 8, 8)).join("_"));
    const finder = new GVGAStarPathFind(tiles.map((key) => [key, closed.includes(key) ? Cost.Obstacle : Cost.Normal]));
    const [start, goal] = [from, to].map(([x, y, z]) => ({ x, y, z }));
    return finder.FindPath(start!, goal!).map(GVGAStarPathFind.getTileKey);
  };

  test.each([
    ["the one of two equally short ways that all find", [2, 0, -2], [4, -1, -3], [], ["3_-1_-2", "4_-1_-3"]],
    ["along the edge", [0, 0, 0], [2, -1, -1], [], ["1_0_-1", "2_-1_-1"]],
    ["around what is closed", [0, 0, 0], [2, -1, -1], ["1_0_-1"], ["0_1_-1", "1_1_-2", "2_0_-2", "2_-1_-1"]],
    ["onto a closed goal", [0, 0, 0], [1, 0, -1], ["1_0_-1"], ["1_0_-1"]],
    ["out of a closed start", [0, 0, 0], [0, 1, -1], ["0_0_0"], ["0_1_-1"]],
    ["none to itself", [0, 0, 0], [0, 0, 0], [], []],
    ["none off the map", [0, 0, 0], [0, -1, 1], [], []],
    ["none into a closed ring", [0, 0, 0], [0, 2, -2], ["0_1_-1", "1_1_-2", "1_2_-3", "0_3_-3"], []],
  ] as const)("%s", (_name, from, to, closed, expected) => {
    expect(way([...from], [...to], ...closed)).toEqual(expected);
  });
});

describe.each(Object.keys(drawings) as (keyof typeof drawings)[])("the map %s", (name) => {
  test("comes out of its file as it was, and a damaged file is none", () => {
    const map = mapOf(name);
    expect(readMap(writeMap(map))).toEqual(map);
    expect(readMap(new Uint8Array([1, 2, 3]))).toBeUndefined();
  });

  test("every building can be reached from every home without crossing another", () => {
    const map = mapOf(name);
    const land = new Land(map);
    const builds = [...map.builds].filter(([, { buildType }]) => buildType > Kind.Obstacle).map(
      ([buildId, { buildType }]) => ({ buildId, buildType, guildId: 0 }),
    );
    const homes = builds.filter(({ buildType }) => buildType === Kind.Crystal);
    expect([builds.length, homes.length]).toEqual([30, 12]);
    const shut = homes.flatMap((home) =>
      builds
        .filter((to) => to !== home && !land.findPath(0, builds, home.buildId, to.buildId).length)
        .map((to) => [home.buildId, to.buildId]),
    );
    expect(shut).toEqual([]);
  });
});

test("the stages of a round and the waits in them make its phases, each from its first second on", () => {
  // A Wednesday.
  const day = startOfServerDay(1_735_000_000);
  const at = (hour: number): number => day + hour * 3600;
  const stages = [
    { state: 1, startDt: at(1), endDt: at(9) },
    { state: 2, startDt: at(9), endDt: at(10) },
    { state: 3, startDt: at(10), endDt: at(22) },
  ];
  const waits = { match: 600, watch: 900, protect: 300 };
  const phases = [at(1) - 1, at(1), at(9), at(9) + 600, at(10) - 900, at(10), at(10) + 300, at(22)].map(
    (now) => phaseAt(now, stages, waits)!,
  );
  expect(phases.map(({ state }) => state)).toEqual(Object.values(State).filter((value) => typeof value === "number"));
  // Each ends where the next one begins; the first and last reach to the ends of the week.
  expect(phases.slice(1).map(({ serverStartDt }) => serverStartDt)).toEqual(phases.slice(0, -1).map(({ serverEndDt }) => serverEndDt));

  expect(phaseAt(at(9), stages.slice(2), waits)).toMatchObject({ state: State.Close, serverEndDt: at(10) });
  expect(phaseAt(at(9), stages.slice(0, 2), waits)).toBeUndefined();
});

describe("orders in the fortress war", () => {
  const { Fault } = Orders;
  const [OWN, RIVAL, BEATEN] = [1, 2, 3];
  const [HOME, CAMP, THEIR_HOME] = [1, 2, 3];
  const owners: Record<number, number> = { [HOME]: OWN, [CAMP]: 0, [THEIR_HOME]: RIVAL };
  const fighter = (guildId: number, more: Partial<Orders.Fighter>): Orders.Fighter => (
    { playerId: guildId, guildId, gridId: CAMP, curState: Doing.StandBy, curPower: 10, fightCap: 1, ...more }
  );
  type Changes = { me?: Partial<Orders.Fighter>; rival?: Partial<Orders.Fighter>; phase?: State };

  test.each<[what: string, (field: Orders.Field, me: Orders.Fighter) => Orders.Fault, [Changes, Orders.Fault][]]>([
    ["nothing is ordered out of time, by the beaten, or before a team has lined up", (field, me) => Orders.orderFault(field, me), [
      [{}, Fault.None], [{ phase: State.FightWatch }, Fault.NotBegun], [{ phase: State.FightEnd }, Fault.Over],
      [{ me: { guildId: BEATEN } }, Fault.GuildOut], [{ me: { curState: Doing.Init } }, Fault.LineUpFirst],
    ]],
    ["a team that stands or lies doesn't line up anew, which would refresh it", (_field, me) => Orders.lineUpFault(me), [
      [{ me: { curState: Doing.Init } }, Fault.None], [{}, Fault.CantLineUp], [{ me: { curState: Doing.Dead } }, Fault.CantLineUp],
    ]],
    ["nobody pays to return who hasn't fallen", (_field, me) => Orders.returnFault(me), [
      [{ me: { curState: Doing.Dead } }, Fault.None], [{}, Fault.NotDead],
    ]],
    ["a building is attacked where no others stand, homes not at first", (field, me) => Orders.attackBuildFault(field, me, 5), [
      [{ rival: { gridId: HOME } }, Fault.None], [{ rival: { curState: Doing.Move } }, Fault.None], [{}, Fault.OthersInside],
      [{ rival: { gridId: HOME }, me: { curPower: 4 } }, Fault.Tired], [{ me: { gridId: HOME } }, Fault.OwnBuild],
      [{ me: { gridId: THEIR_HOME }, phase: State.FightProtect }, Fault.Safe],
    ]],
    ["a player is attacked while he has nothing else to do", (field, me) => Orders.attackPlayerFault(field, me, RIVAL, 5), [
      [{}, Fault.None], [{ rival: { curState: Doing.Fight } }, Fault.Busy], [{ rival: { gridId: HOME } }, Fault.Elsewhere],
      [{ me: { curPower: 4 } }, Fault.Tired],
    ]],
    ["a march begins or ends at home; others' homes are safe at first", (field, me) => Orders.marchFault(field, me, THEIR_HOME), [
      [{ me: { gridId: HOME } }, Fault.None], [{}, Fault.NoOwnEnd], [{ me: { gridId: HOME }, phase: State.FightProtect }, Fault.Safe],
    ]],
  ])("%s", (_what, ask, cases) => {
    const faults = cases.map(([{ me, rival, phase = State.FightNormal }]) => {
      const fighters = [fighter(OWN, me ?? {}), fighter(RIVAL, rival ?? {})] as const;
      const field: Orders.Field = {
        phase,
        getBuildInfo: (buildId) => (
          { buildId, guildId: owners[buildId]!, originGuildId: [HOME, THEIR_HOME].includes(buildId) ? owners[buildId]! : 0, curLife: 10 }
        ),
        getPlayerInfo: (id) => fighters.find(({ playerId }) => playerId === id),
        getBuildShowPlayers: (id) => fighters.filter(({ gridId }) => gridId === id),
        isGuildOut: (id) => id === BEATEN,
        findPath: () => [THEIR_HOME],
      };
      return ask(field, fighters[0]);
    });
    expect(faults).toEqual(cases.map(([, fault]) => fault));
  });

  test("a march is sped up while much of it is left, and not twice at once", () => {
    expect([[60, 0], [5, 0], [60, 3]].map(([left, wait]) => Orders.speedUpFault(left!, wait!, 5))).toEqual([
      Fault.None, Fault.TooLate, Fault.TooSoon,
    ]);
  });
});
