import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { Stage } from "@/engine/Stage";
import type { Fill } from "@/extension/socket/fields";
import { BattleMain } from "@/module/battle/BattleMain";
import { BattleReplays } from "@/module/battle/BattleReplays";
import { BattleReplayView } from "@/module/battle/view/BattleReplayView";
import {
  BattleEntityType_Battle_Enum as Kind, EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as Type,
  SBattleInfoP_Battle_S2C,
} from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { type GameServer, startServer } from "../../server";
import { heroRecord, powerOf } from "../../server/hero/heroes";
import { lineUp, modeTeams } from "../../server/hero/lineUps";
import { duel, replayOf } from "../../server/modes/fight";
import { changeHoldings } from "../../server/Player";
import { World } from "../../server/World";
import { ask, having, rival } from "../support/asking";
import { startClient, until } from "../support/client";
import { enterGame } from "../support/screens";

/** Replays are kept for a minute, and only two of each type. */
const KEPT = { seconds: 60, most: 2 };

let server: GameServer;
afterEach(() => server.close());

test("a battle that the server has fought is seen to end with the lives that it left", async () => {
  server = await startServer();
  startClient(server, "demo");
  await enterGame(until);

  const { world } = server;
  const player = world.demo;
  const foes = [{ code: 9002007, level: 40, life: 4, atk: 2, isBoss: true }, { code: 9002101, level: 40 }, { code: 9002004, level: 40 }];
  const { uuid, entityResults } = duel(world, Type.EBattleTypeEndlessTower, { player }, foes, { replay: KEPT });

  BattleReplays.Ins.play(uuid, Type.EBattleTypeEndlessTower);
  const main = () => UIMgr.Ins.getView(BattleReplayView)?.ui.battleLayer.getComponentInChildren(BattleMain);
  await until(() => UIMgr.Ins.isOpenAndShowed("BattleReplayView") && main()?.isBattleEnd());
  const records = main()!.entities.getArray();
  expect(records.map(({ type }) => type).slice(-3)).toEqual([Kind.Boss, Kind.Creep, Kind.Creep]);
  while (!UIMgr.Ins.isOpenAndShowed("BattleResultView")) {
    for (let i = 0; i < 20; i++) Stage.Ins.step(0.1);
    await new Promise((next) => setTimeout(next));
  }
  expect(records.map(({ entityId, life }) => [entityId, life])).toEqual(entityResults.map(({ entityId, life }) => [entityId, life]));
});

test("the wounds of a duel go on into the next one, and its replay begins with them, also after a restart", async () => {
  const folder = mkdtempSync(join(tmpdir(), "fight-"));
  const saved = join(folder, "world");
  server = await startServer({ folder: saved });
  const { world } = server;
  const player = world.demo;
  const foe = { code: 9002007, level: 40, life: 40, isBoss: true };
  const fight = (lives: Record<string, number>, hurt: number, replay?: typeof KEPT) =>
    duel(world, Type.EBattleTypeFriend, { player, lives }, [{ ...foe, hurt }], { maxRound: 2, replay });
  const [tired, boss] = fight({}, 0).lives;
  const [fallen] = Object.keys(tired);
  const whole = fight({}, 0, KEPT);
  const again = fight({ ...tired, [fallen!]: 0 }, 100_000, KEPT);

  expect(again.result).toBe(Result.EBattleResultLose);
  expect(again.entityResults.length).toBe(whole.entityResults.length - 1);
  expect(again.lives[0][fallen!]).toBe(0);
  expect(boss[1]).toBeGreaterThan(again.lives[1][1]!);
  const [{ life = 0, lifeMax = 0 } = {}] = [...[...again.battle.teams!][1]!.entities!];
  expect(lifeMax - life).toBe(100_000);
  world.saveNow();
  expect(replayOf(new World(saved), again.uuid).entityResults).toEqual(again.entityResults);
  rmSync(folder, { recursive: true });
  world.skipTime(61);
  fight({}, 0, KEPT);
  expect(() => replayOf(world, again.uuid)).toThrow();
});

test("heroes fight as they were, whoever holds them now; battles of another kind push no replay out", async () => {
  server = await startServer();
  const { world } = server;
  const player = world.demo;
  const heroes = lineUp(player);
  const weak = heroes.slice(0, 1).map((hero) => ({ ...heroRecord(player, { uuid: "", code: hero.code!, level: 1 }), pos: 3 }));
  const entitiesOf = ({ battle }: ReturnType<typeof duel>) => Array.from(battle.teams!, ({ entities }) => entities);
  const fight = (type: Type) => duel(world, type, { player, heroes }, { heroes: weak }, { replay: KEPT });
  const first = fight(Type.EBattleTypeQualifying);
  changeHoldings(player, { heroes: player.holdings.heroes.map((hero) => ({ ...hero, level: 1, pos: 0 })) });

  expect(first.result).toBe(Result.EBattleResultWin);
  expect(Object.keys(first.lives[0])).toEqual(heroes.map(({ uuid }) => uuid));
  expect(first.lives[1]).toEqual({ 3: 0 });
  expect(entitiesOf(fight(Type.EBattleTypeSeasonArena))).toEqual(entitiesOf(first));
  fight(Type.EBattleTypeSeasonArena);
  expect(replayOf(world, first.uuid).result).toBe(first.result);
  fight(Type.EBattleTypeQualifying);
  fight(Type.EBattleTypeQualifying);
  expect(() => replayOf(world, first.uuid)).toThrow();
});

test("a battle names the power of the team that fights, not of the main one", async () => {
  server = await startServer();
  const { world } = server;
  const player = world.demo;
  const powers = [lineUp(player), lineUp(player).slice(0, 2)].map((heroes) => {
    const { battle } = duel(world, Type.EBattleTypeChampion, { player, heroes }, [{ code: 9002101, level: 1 }]);
    return [[...battle.teams!][0]!.baseInfo!.fightCap, heroes.reduce((sum, { fightCap = 0 }) => sum + fightCap, 0)];
  });
  expect(powers.map(([told]) => told)).toEqual(powers.map(([, own]) => own));
  expect(powers[0]![0]).toBe(powerOf(player));
});

test("in each mode the team fights that was chosen for it, also when it's challenged there", async () => {
  // The arena rests from Sunday evening on.
  server = await startServer({ weekday: 3 });
  const { world } = server;
  const told = vi.spyOn(world, "push");
  const sizes = (): number[] => {
    const [, , battle] = told.mock.calls.findLast(([, cls]) => cls === SBattleInfoP_Battle_S2C)!;
    return Array.from((battle as Fill<SBattleInfoP_Battle_S2C>).teams!, ({ entities }) => [...entities!].length);
  };
  for (const one of world.players) {
    for (const feature of [Feature.Champion, Feature.ServerArena]) modeTeams(one).teams[feature] = { 2: one.holdings.heroes[0]!.uuid };
  }
  ask(world, "champion.ChampionBattle", having("Champion", { id: 1 }));
  expect(sizes()[0]).toBe(1);
  ask(world, "serverArena.Refresh");
  ask(world, "serverArena.Challenge", rival);
  expect(sizes()).toEqual([1, 1]);
});
