import type { Attribute } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import {
  EBattleResult_Battle_Enum as Result, EBattleSide_Battle_Enum as Side, EBattleType_Battle_Enum as Type, SBattleInfoP_Battle_S2C,
} from "@/proxy/proto/BattleProto";
import type { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { BaseInfo_GameDef_S2C, Hero_GameDef_S2C, SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { type Enemy, enemyEntity, type Entity, fighterInfo, heroEntity, trainerEntity } from "@/rules/battle/entities";
import type { FighterInfo } from "@/rules/battle/Fighter";
import { resolveBattle, type ResolvedBattle } from "@/rules/battle/rounds";
import { refuse } from "../errors";
import { lineUp, powerOfTeam } from "../hero/lineUps";
import { summoner } from "../hero/summoner";
import { fromText, toText } from "../messageText";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import { randomInt, randomUUID } from "../random";
import type { Session } from "../Session";
import { shared } from "../shared";
import { rows } from "../tables";
import type { World } from "../World";

type BattleInfo = Fill<SBattleInfoP_Battle_S2C>;

/** A team, of a player or of nobody. */
export interface Party {
  player?: Player;
  /** The mode whose team fights, if players can choose one. */
  feature?: Feature;
  /** Heroes who fight instead, as from `lineUp`: another team of the player, or one from an earlier time. */
  heroes?: readonly Fill<Hero_GameDef_S2C>[];
  /** Life left by earlier battles, by hero. The fallen don't take part. */
  lives?: Lives;
  /** Skills that all of them have besides their own. */
  skills?: readonly number[];
  buffs?: readonly Attribute[];
}

/** Life left by battles: of heroes by uuid, of others by position. */
type Lives = Readonly<Record<string, number>>;

interface DuelOptions {
  /** Players who are shown the battle, after the reply to the current request. */
  watchers?: readonly Player[];
  /** Keeps a replay for so many seconds, and at most so many of each type. */
  replay?: { seconds: number; most: number };
  /** After so many rounds the battle is lost. */
  maxRound?: number;
  /** Shared by the battles of one sequence. */
  groupId?: string;
  /** Pay the attacker, and return what the client shows of it. */
  onWin?: () => Fill<SClientReward_GameDef_S2C> | undefined;
  onLoss?: () => Fill<SClientReward_GameDef_S2C> | undefined;
}

interface Duel extends Pick<ResolvedBattle, "result" | "entityResults"> {
  uuid: string;
  /** The battle for clients. */
  battle: BattleInfo;
  /** Life left to the attackers, and to the defenders. */
  lives: readonly [Lives, Lives];
}

interface Team {
  camp: Side;
  entities: Entity[];
  /** The trainer. */
  destiny?: Entity;
  baseInfo?: Fill<BaseInfo_GameDef_S2C>;
  /** Life at the start as far as it's known, including the fallen. */
  lives: Lives;
  /** The key in `Lives` of each entity. */
  names: ReadonlyMap<number | undefined, string | number>;
}

/** A party's team. Without a feature it's the main one. */
export function teamOf(
  { player, feature, heroes = player ? lineUp(player, feature) : [], lives = {}, skills = [], buffs }: Party, camp = Side.EBattleSideAttack,
): Team {
  const extraSkills = skills.map((code) => ({ code, level: 1 }));
  const nameOf = ({ uuid, pos = 1 }: Fill<Hero_GameDef_S2C>): string | number => uuid || pos;
  const alive = heroes.filter((hero) => lives[nameOf(hero)] !== 0);
  const entities = alive.map((hero) => {
    const entity = heroEntity({ ...hero, skillList: [...(hero.skillList ?? []), ...extraSkills] }, camp, rows, buffs);
    return { ...entity, life: Math.min(Math.ceil(lives[nameOf(hero)] ?? Infinity), entity.life!) };
  });
  const names = new Map(entities.map(({ entityId }, index) => [entityId, nameOf(alive[index]!)]));
  return { camp, entities, destiny: player && trainerEntity(summoner(player), entities, camp, rows), lives, names };
}

export function enemies(foes: readonly Enemy[]): Team {
  const camp = Side.EBattleSideDefence;
  const entities = foes.map((foe, index) => enemyEntity(foe, camp, index + 1, rows));
  const lives = Object.fromEntries(entities.map(({ life = 0 }, index) => [index + 1, life]));
  const names = new Map(entities.map(({ entityId }, index) => [entityId, index + 1]));
  return { camp, entities: entities.filter(({ life }) => life), lives, names };
}

export const fightersOf = (teams: Iterable<{ entities?: Iterable<Entity>; destiny?: Entity }>): FighterInfo[] =>
  Array.from(teams, ({ entities = [], destiny }) => [...entities, ...(destiny ? [destiny] : [])].map(fighterInfo)).flat();

const isTeam = (side: Party | readonly Enemy[]): side is Party => !Array.isArray(side);

/** Lets a team fight another one or enemies. All is computed at once. */
export function duel(world: World, battleType: Type, attacker: Party, defender: Party | readonly Enemy[], options: DuelOptions = {}): Duel {
  const { watchers = [], replay, maxRound = 20, groupId, onWin, onLoss } = options;
  const teamFor = (party: Party, camp: Side): Team => {
    const { player, feature, heroes = player ? lineUp(player, feature) : [] } = party;
    const team = teamOf({ ...party, heroes }, camp);
    if (!player) return team;
    const info = baseInfo(player, world);
    // Power of those who fight.
    return { ...team, baseInfo: { ...info, fightCap: powerOfTeam(heroes) || info.fightCap } };
  };
  const attackers = teamFor(attacker, Side.EBattleSideAttack);
  const defenders = isTeam(defender) ? teamFor(defender, Side.EBattleSideDefence) : enemies(defender);
  const uuid = randomUUID();
  const start = { info: { uuid, battleDt: world.now }, battleType, groupId, teams: [attackers, defenders], maxRound, isValid: true };
  const record = { seed: randomInt(2 ** 31), start: toText(SBattleInfoP_Battle_S2C, start) };
  const battle = play(record);
  const { result, entityResults } = battle;
  if (replay) keepReplay(world, uuid, { ...record, battleType, result, until: world.now + replay.seconds }, replay.most);

  const clientReward = (result === Result.EBattleResultWin ? onWin : onLoss)?.();
  for (const watcher of watchers) {
    const isPaid = watcher.playerId === attacker.player?.playerId;
    world.push(watcher, SBattleInfoP_Battle_S2C, isPaid ? { ...battle, clientReward } : battle);
  }
  const livesOf = ({ lives, names }: Team): Lives => {
    const results = entityResults.filter(({ entityId }) => names.has(entityId));
    return { ...lives, ...Object.fromEntries(results.map(({ entityId, life }) => [names.get(entityId), life])) };
  };
  return { uuid, battle, result, entityResults, lives: [livesOf(attackers), livesOf(defenders)] };
}

/** A fight that the player watches. */
export const fight = (
  { player, world }: Session, battleType: Type, foes: readonly Enemy[], { feature, ...options }: DuelOptions & Pick<Party, "feature"> = {},
): Duel => duel(world, battleType, { player, feature }, foes, { watchers: [player], ...options });

// Replays

/** What it takes to compute a battle again. */
interface BattleStart {
  seed: number;
  /** The battle before its first round. */
  start: string;
}

function play({ seed, start }: BattleStart): BattleInfo & Pick<ResolvedBattle, "result" | "entityResults"> {
  const battle = fromText(SBattleInfoP_Battle_S2C, start) ?? refuse(GONE);
  const { result, rounds, entityResults } = resolveBattle({ rows, seed, maxRound: battle.maxRound! }, fightersOf(battle.teams!));
  const info = { ...battle.info, rounds, totalRound: rounds.length, resultDraw: result === Result.EBattleResultDraw };
  return { ...battle, info, result, entityResults };
}

interface Replay extends BattleStart {
  battleType: Type;
  result: Result;
  until: number;
}

/** Error code: the replay is gone, or would end differently today. */
const GONE = 1093001;

const replays = shared("Battle", () => ({ battles: {} as Record<string, Replay> }));

/** Adds a replay. Removes expired ones, and the oldest if there are too many of its type. */
function keepReplay(world: World, uuid: string, added: Replay, most: number): void {
  const state = replays(world);
  const entries = Object.entries({ ...state.battles, [uuid]: added }).filter(([_uuid, { until }]) => until >= world.now);
  const ofType = entries.filter(([_uuid, { battleType }]) => battleType === added.battleType);
  const surplus = new Set(ofType.slice(0, -most));
  state.battles = Object.fromEntries(entries.filter((entry) => !surplus.has(entry)));
}

/** Returns a replay, which gives no rewards. */
export function replayOf(world: World, uuid: string): BattleInfo {
  const { battles } = replays(world);
  const replay = Object.hasOwn(battles, uuid) ? battles[uuid]! : refuse(GONE);
  const battle = play(replay);
  return battle.result === replay.result ? { ...battle, battleType: Type.EBattleTypeBattleBack } : refuse(GONE);
}
