import { QualifyingLevelLO } from "@/config/arena";
import type { Fill } from "@/extension/socket/fields";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import type { SBattleRecord_SeasonArena_S2C } from "@/proxy/proto/SeasonArenaProto";
import { afterBattle, firstLevelOf, lastSeasonEnd, QualifyingStage, seasonAt } from "@/rules/qualifying";
import { DAY, HOUR } from "@/rules/serverZone";
import { board, payPlaces } from "../boards";
import { every, whenOver } from "../calendar";
import { powerOf } from "../hero/heroes";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import { randomInt } from "../random";
import { records, resetDaily } from "../records";
import { settle } from "../settle";
import { shared } from "../shared";
import { row, rows } from "../tables";
import type { World } from "../World";
import { duel } from "./fight";
import { hangUp } from "./hangUp";

/** A player's standing in the ranked season. */
interface Standing {
  level: number;
  /** Results of the series that decides about the next stage. */
  series: boolean[];
  likes: number;
}

interface Battle {
  uuid: string;
  at: number;
  rival: number;
  /** The player was the attacker. */
  attacks: boolean;
  isWon: boolean;
  /** Levels of the player and of the rival before the battle. */
  levels: [number, number];
}

/** Battles kept for a player. */
const MAX_BATTLES = 20;
/** Residents beyond this stage rise one level for each stage. */
const OPENS_AFTER = 37;
/** Residents beyond this stage get the first levels, for beginners. */
const BEGINNERS_AFTER = 28;
/** Stages lost at the start of a new season. */
const FALLS = 2;
/** Rivals are drawn from so many players closest in level. */
const RIVALS = 5;
const DEMO = { level: 9, idleSeconds: 12 * HOUR, battles: 3 };

const newStanding = (level = 1): Standing => ({ level, series: [], likes: 0 });

/** At each start, further residents join, and the demo account begins anew. */
const ladder = shared("Qualifying", () => ({ season: -1, standings: {} as Record<number, Standing> }), ({ standings }, demo, world) => {
  for (const player of world.residents) {
    const { record } = hangUp(player);
    const level = Math.max(record - OPENS_AFTER, Math.ceil((record - BEGINNERS_AFTER) / 3));
    if (level > 0) standings[player.playerId] ??= { ...newStanding(level), likes: Math.floor(level / 2) };
  }
  standings[demo.playerId] = newStanding(DEMO.level);
  const { code: maxLevel } = rows(QualifyingLevelLO).all.at(-1)!;
  for (const standing of Object.values(standings)) standing.level = Math.min(standing.level, maxLevel);
});

/** Standings by player, in the season of a time. */
function standingsAt(world: World, now = world.now): Record<number, Standing> {
  const state = ladder(world);
  const { season } = seasonAt(now, rows);
  if (season <= state.season) return state.standings;
  if (state.season >= 0) {
    for (const standing of Object.values(state.standings)) {
      const stage = Math.max(1, row(QualifyingLevelLO, standing.level).stage - FALLS);
      Object.assign(standing, newStanding(firstLevelOf(stage, rows)));
    }
  }
  state.season = season;
  return state.standings;
}

export function standingOf({ playerId }: Player, world: World): Standing {
  const standings = standingsAt(world);
  standings[playerId] ??= newStanding();
  return standings[playerId];
}

board(RankType.RankingTypeServerQualifying, ({ playerId }, { world, now }) => standingsAt(world, now)[playerId]?.level);
whenOver("Qualifying", (time) => lastSeasonEnd(time, rows), (world, last) => payPlaces(world, RankType.RankingTypeServerQualifying, last));

export const isOpenSeason = ({ now }: World): boolean => seasonAt(now, rows).stage === QualifyingStage.Open;

const recordOf = records("Qualifying", () => ({
  season: -1,
  topLevel: 1,
  /** Levels whose reward has been claimed. */
  paidLevels: [] as number[],
  battles: [] as Battle[],
  idleDt: 0,
  day: 0,
  fought: 0,
  bought: 0,
  paidTimes: [] as number[],
  /** Players liked today. */
  liked: [] as number[],
}));

/** Returns a player's data of this season and this day. */
export function seasonOf(player: Player, world: World): ReturnType<typeof recordOf> {
  const state = recordOf(player);
  const { season } = seasonAt(world.now, rows);
  const { level } = standingOf(player, world);
  state.idleDt ||= world.now;
  if (state.season !== season) {
    Object.assign(state, { season, topLevel: level, paidLevels: [], battles: [] });
    if (player === world.demo) addDemoBattles(player, world);
  }
  return resetDaily(state, world.now, { fought: 0, bought: 0, paidTimes: [], liked: [] });
}

/** Gives the demo account some past battles and a reward to claim. */
function addDemoBattles(player: Player, world: World): void {
  recordOf(player).idleDt = world.now - DEMO.idleSeconds;
  for (let hours = DEMO.battles; hours; hours--) fightRanked(player, findRival(player, world), world, hours);
}

/** Returns a rival of about the same level and power from any server, but not the last one. */
export function findRival(player: Player, world: World): Player {
  const standings = standingsAt(world);
  const { level } = standingOf(player, world);
  const lastRival = recordOf(player).battles.at(-1)?.rival;
  const others = world.players.filter(({ playerId }) => standings[playerId] && playerId !== player.playerId && playerId !== lastRival);
  const levelGap = ({ playerId }: Player): number => Math.abs(standings[playerId]!.level - level);
  const power = powerOf(player);
  const powerGap = (other: Player): number => Math.abs(powerOf(other) - power);
  const nearest = others.sort((a, b) => levelGap(a) - levelGap(b) || powerGap(a) - powerGap(b)).slice(0, RIVALS);
  return nearest[randomInt(nearest.length)]!;
}

/** A ranked battle. Only the attacker's level changes. With `hoursAgo` it only adds a replay. */
export function fightRanked(player: Player, rival: Player, world: World, hoursAgo = 0): void {
  const standing = standingOf(player, world);
  const { level } = standing;
  const { level: rivalLevel } = standingOf(rival, world);
  const { successRewards, failRewards } = row(QualifyingLevelLO, level);
  const feature = Feature.Qualifying;
  const { uuid, result } = duel(world, BattleType.EBattleTypeQualifying, { player, feature }, { player: rival, feature }, {
    replay: { seconds: 7 * DAY, most: 100 },
    ...(!hoursAgo && {
      watchers: [player],
      onWin: () => settle(player, [], successRewards.triples).clientReward,
      onLoss: () => settle(player, [], failRewards.triples).clientReward,
    }),
  });
  const isWon = result === Result.EBattleResultWin;
  if (!hoursAgo) Object.assign(standing, afterBattle(level, standing.series, isWon, rows));
  const at = world.now - hoursAgo * HOUR;
  addBattle(player, world, { uuid, at, rival: rival.playerId, attacks: true, isWon, levels: [level, rivalLevel] });
  addBattle(rival, world, { uuid, at, rival: player.playerId, attacks: false, isWon: !isWon, levels: [rivalLevel, level] });
}

function addBattle(player: Player, world: World, battle: Battle): void {
  if (world.isResident(player)) return;
  const state = recordOf(player);
  state.battles = [...state.battles, battle].slice(-MAX_BATTLES);
  state.topLevel = Math.max(state.topLevel, standingOf(player, world).level);
}

/** Returns a player's battles, with results from the player's side. The attacker comes first. */
export function battleRecords(player: Player, world: World): Fill<SBattleRecord_SeasonArena_S2C>[] {
  return recordOf(player).battles.flatMap(({ uuid, at, rival: rivalId, attacks, isWon, levels: [level, rivalLevel] }) => {
    const rival = world.playerOf(rivalId);
    if (!rival) return [];
    const side = { info: baseInfo(player, world), key: JSON.stringify({ oldLevel: level }) };
    const rivalSide = { info: baseInfo(rival, world), key: JSON.stringify({ oldLevel: rivalLevel }) };
    const [attacker, defender] = attacks ? [side, rivalSide] : [rivalSide, side];
    return {
      battleUuid: uuid, battleDt: at, result: isWon ? Result.EBattleResultWin : Result.EBattleResultLose,
      attackBaseInfo: attacker.info, attackKeyStr: attacker.key, defenceBaseInfo: defender.info, defenceKeyStr: defender.key,
    };
  });
}

/** Residents keep climbing, also against players. */
every(HOUR, (world, serverId) => {
  if (!isOpenSeason(world)) return;
  const standings = standingsAt(world);
  const climbers = world.residentsOf(serverId).filter(({ playerId }) => standings[playerId]);
  const climber = climbers[randomInt(climbers.length)];
  if (climber) fightRanked(climber, findRival(climber, world), world);
});
