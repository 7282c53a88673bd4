import type { Fill } from "@/extension/socket/fields";
import {
  EBattleResult_Battle_Enum as Result, EBattleSide_Battle_Enum as Side, EBattleType_Battle_Enum as Type, SBattleInfoP_Battle_S2C,
} from "@/proxy/proto/BattleProto";
import type { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { type Enemy, enemyEntity, type Entity, fighterInfo, heroEntity, trainerEntity } from "@/rules/battle/entities";
import type { FighterInfo } from "@/rules/battle/Fighter";
import { type ResolvedBattle, resolveBattle } from "@/rules/battle/rounds";
import { ErrorCode, refuse } from "./errors";
import { lineUp } from "./lineUps";
import type { Player } from "./Player";
import { baseInfo } from "./profile";
import { randomInt, randomUUID } from "./random";
import type { Session } from "./Session";
import { summoner } from "./summoner";
import { rows } from "./tables";
import type { World } from "./World";

type BattleInfo = Fill<SBattleInfoP_Battle_S2C>;

interface Terms {
  /** The mode whose team fights, if players can choose one for it. */
  feature?: Feature;
  /** Who fights instead of the player's team. */
  heroes?: Entity[];
  /** A battle that lasts longer is lost. */
  maxRound?: number;
  /** Pays for a win, and tells what the client is to show of it. */
  won?: () => Fill<SClientReward_GameDef_S2C>;
  /** Battles of one sequence share it. */
  groupId?: string;
}

interface Team {
  camp: Side;
  entities: Entity[];
  /** The trainer. */
  destiny?: Entity;
}

/** A player's team: the main one, unless that of a mode is meant. */
export function teamOf(player: Player, camp = Side.EBattleSideAttack, feature?: Feature, heroes?: Entity[]): Team {
  const entities = heroes ?? lineUp(player, feature).map((hero) => heroEntity(hero, camp, rows));
  return { camp, entities, destiny: trainerEntity(summoner(player), entities, camp, rows) };
}

export const enemies = (foes: readonly Enemy[]): Team => ({
  camp: Side.EBattleSideDefence,
  entities: foes.map((foe, i) => enemyEntity(foe, Side.EBattleSideDefence, i + 1, rows)),
});

export const fightersOf = (teams: readonly Team[]): FighterInfo[] =>
  teams.flatMap(({ entities, destiny }) => [...entities, ...(destiny ? [destiny] : [])]).map(fighterInfo);

/** Has the player's team fight against enemies or another player. All is decided at once; then the player sees it. */
export function fight(session: Session, battleType: Type, foes: readonly Enemy[] | Player, terms: Terms = {}): ResolvedBattle {
  const { player, world } = session;
  const { feature, heroes, maxRound = 20, won, groupId } = terms;
  const team = (of: Player, camp: Side, own?: Entity[]) => ({ ...teamOf(of, camp, feature, own), baseInfo: baseInfo(of, world) });
  const teams = [
    team(player, Side.EBattleSideAttack, heroes),
    "playerId" in foes ? team(foes, Side.EBattleSideDefence) : enemies(foes),
  ];
  const resolved = resolveBattle({ rows, seed: randomInt(2 ** 31), maxRound }, fightersOf(teams));
  const { result, rounds, entityResults } = resolved;
  const uuid = randomUUID();
  const battle: BattleInfo = {
    info: { uuid, rounds, battleDt: world.now, totalRound: rounds.length, resultDraw: result === Result.EBattleResultDraw },
    battleType, groupId, teams, maxRound, result, entityResults,
    isValid: true,
  };
  record(world, uuid, battle);
  session.push(SBattleInfoP_Battle_S2C, { ...battle, clientReward: result === Result.EBattleResultWin ? won?.() : undefined });
  return resolved;
}

const KEPT = 200;
const recorded = new WeakMap<World, Map<string, BattleInfo>>();

function record(world: World, uuid: string, battle: BattleInfo): void {
  const battles = recorded.get(world) ?? new Map<string, BattleInfo>();
  recorded.set(world, battles.set(uuid, battle));
  if (battles.size > KEPT) battles.delete(battles.keys().next().value!);
}

/** A battle to be seen again, for which nobody is paid. */
export const recordOf = (world: World, uuid: string): BattleInfo => ({
  ...(recorded.get(world)?.get(uuid) ?? refuse(ErrorCode.Missing)),
  battleType: Type.EBattleTypeBattleBack,
});
