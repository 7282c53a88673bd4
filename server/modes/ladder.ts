import { QualifyingLevelLO } from "@/config/arena";
import type { Fill } from "@/extension/socket/fields";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import type { SBattleRecord_SeasonArena_S2C } from "@/proxy/proto/SeasonArenaProto";
import { firstOf, lastPause, moved, QualifyingStage, seasonAt } from "@/rules/qualifying";
import { DAY, HOUR } from "@/rules/serverZone";
import { board, payPlaces } from "../boards";
import { every, whenOver } from "../calendar";
import { powerOf } from "../hero/heroes";
import { ofDay, type Player, records } from "../Player";
import { baseInfo } from "../profile";
import { randomInt } from "../random";
import { settle } from "../settle";
import { shared } from "../shared";
import { row, rows } from "../tables";
import type { World } from "../World";
import { duel } from "./fight";
import { hangUp } from "./hangUp";

/** How a player stands in the ranked season. */
interface Standing {
  level: number;
  /** The battles of the series that leads to the next stage. */
  series: boolean[];
  likes: number;
}

interface Battle {
  uuid: string;
  at: number;
  rival: number;
  /** The player has asked for it. */
  attacks: boolean;
  isWon: boolean;
  /** The levels of the player and of the rival before the battle. */
  levels: [number, number];
}

const KEPT = 20;
const REST = HOUR;
/** Residents who have come further take part, on higher levels. */
const OPENS_AFTER = 37;
/** The others stand on the first levels, where beginners can beat them. */
const BEGINNERS_AFTER = 28;
/** A new season begins so many stages lower. */
const FALLS = 2;
/** A rival is one of so many on nearly the player's level. */
const RIVALS = 5;
const DEMO = { level: 9, full: 12 * HOUR, battles: 3 };

const begin = (level = 1): Standing => ({ level, series: [], likes: 0 });

const ladder = shared("Qualifying", () => ({ season: -1, standings: {} as Record<number, Standing> }), ({ standings }, demo, world) => {
  for (const player of world.residents) {
    const { record } = hangUp(player);
    const level = Math.max(record - OPENS_AFTER, Math.ceil((record - BEGINNERS_AFTER) / 3));
    if (level > 0) standings[player.playerId] ??= { ...begin(level), likes: Math.floor(level / 2) };
  }
  standings[demo.playerId] = begin(DEMO.level);
  const { code: top } = rows(QualifyingLevelLO).all.at(-1)!;
  for (const one of Object.values(standings)) one.level = Math.min(one.level, top);
});

/** As they stand in the season of a time. */
function standings(world: World, now = world.now): Record<number, Standing> {
  const state = ladder(world);
  const { season } = seasonAt(now, rows);
  if (season <= state.season) return state.standings;
  for (const one of state.season < 0 ? [] : Object.values(state.standings)) {
    Object.assign(one, begin(firstOf(Math.max(1, row(QualifyingLevelLO, one.level).stage - FALLS), rows)));
  }
  state.season = season;
  return state.standings;
}

export const standingOf = ({ playerId }: Player, world: World): Standing => (standings(world)[playerId] ??= begin());

board(RankType.RankingTypeServerQualifying, ({ playerId }, { world, now }) => standings(world, now)[playerId]?.level);
whenOver("Qualifying", (time) => lastPause(time, rows), (world, last) => payPlaces(world, RankType.RankingTypeServerQualifying, last));

export const isOpenSeason = ({ now }: World): boolean => seasonAt(now, rows).stage === QualifyingStage.Open;

const own = records("Qualifying", () => ({
  season: -1,
  topLevel: 1,
  /** Levels whose reward has been had. */
  paidLevels: [] as number[],
  battles: [] as Battle[],
  idleDt: 0,
  day: 0,
  fought: 0,
  bought: 0,
  paidTimes: [] as number[],
  /** Players whom this one has liked. */
  liked: [] as number[],
}));

/** What the player has made of this season and of this day. */
export function seasonOf(player: Player, world: World): ReturnType<typeof own> {
  const state = own(player);
  const { season } = seasonAt(world.now, rows);
  const { level } = standingOf(player, world);
  state.idleDt ||= world.now;
  if (state.season !== season) {
    Object.assign(state, { season, topLevel: level, paidLevels: [], battles: [] });
    if (player === world.demo) tryOut(player, world);
  }
  return ofDay(state, world.now, { fought: 0, bought: 0, paidTimes: [], liked: [] });
}

/** The demo account has something to look back on, and to claim. */
function tryOut(player: Player, world: World): void {
  own(player).idleDt = world.now - DEMO.full;
  for (let hours = DEMO.battles; hours; hours--) match(player, findRival(player, world), world, hours);
}

/** Somebody of whatever server who stands near and is about as strong, and whom the player hasn't just met. */
export function findRival(player: Player, world: World): Player {
  const all = standings(world);
  const { level } = standingOf(player, world);
  const last = own(player).battles.at(-1)?.rival;
  const others = world.players.filter(({ playerId }) => all[playerId] && playerId !== player.playerId && playerId !== last);
  const distance = ({ playerId }: Player): number => Math.abs(all[playerId]!.level - level);
  const power = powerOf(player);
  const gap = (other: Player): number => Math.abs(powerOf(other) - power);
  const near = others.sort((a, b) => distance(a) - distance(b) || gap(a) - gap(b)).slice(0, RIVALS);
  return near[randomInt(near.length)]!;
}

/** A ranked battle: it moves who has asked for it alone. Both can see it again. One of some hours ago is a memory alone. */
export function match(player: Player, rival: Player, world: World, hoursAgo = 0): void {
  const standing = standingOf(player, world);
  const levels = [standing.level, standingOf(rival, world).level] as const;
  const { successRewards, failRewards } = row(QualifyingLevelLO, standing.level);
  const feature = Feature.Qualifying;
  const { uuid, result } = duel(world, BattleType.EBattleTypeQualifying, { player, feature }, { player: rival, feature }, {
    kept: { seconds: 7 * DAY, most: 100 },
    ...(!hoursAgo && {
      watchers: [player],
      won: () => settle(player, [], successRewards.triples).clientReward,
      lost: () => settle(player, [], failRewards.triples).clientReward,
    }),
  });
  const isWon = result === Result.EBattleResultWin;
  if (!hoursAgo) Object.assign(standing, moved(standing.level, standing.series, isWon, rows));
  const at = world.now - hoursAgo * HOUR;
  note(player, world, { uuid, at, rival: rival.playerId, attacks: true, isWon, levels: [...levels] });
  note(rival, world, { uuid, at, rival: player.playerId, attacks: false, isWon: !isWon, levels: [levels[1], levels[0]] });
}

function note(player: Player, world: World, battle: Battle): void {
  if (world.isResident(player)) return;
  const state = own(player);
  state.battles = [...state.battles, battle].slice(-KEPT);
  state.topLevel = Math.max(state.topLevel, standingOf(player, world).level);
}

/** Both the result and the order of the sides are the player's own; the attacker is who has asked for it. */
export function battleRecords(player: Player, world: World): Fill<SBattleRecord_SeasonArena_S2C>[] {
  return own(player).battles.flatMap(({ uuid, at, rival, attacks, isWon, levels }) => {
    const other = world.playerOf(rival);
    if (!other) return [];
    const sides = [player, other].map((one, i) => ({ info: baseInfo(one, world), key: JSON.stringify({ oldLevel: levels[i] }) }));
    const [attacker, defender] = attacks ? sides : sides.reverse();
    return {
      battleUuid: uuid, battleDt: at, result: isWon ? Result.EBattleResultWin : Result.EBattleResultLose,
      attackBaseInfo: attacker!.info, attackKeyStr: attacker!.key, defenceBaseInfo: defender!.info, defenceKeyStr: defender!.key,
    };
  });
}

/** Residents go on climbing, against players too. */
every(REST, (world, serverId) => {
  if (!isOpenSeason(world)) return;
  const all = standings(world);
  const climbers = world.residentsOf(serverId).filter(({ playerId }) => all[playerId]);
  const one = climbers[randomInt(climbers.length)];
  if (one) match(one, findRival(one, world), world);
});
