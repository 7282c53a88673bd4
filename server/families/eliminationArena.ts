import { Dictionary } from "@/extension/basecore/Dictionary";
import type { Fill } from "@/extension/socket/fields";
import { EEliminationArenaStage_Common_Enum as Stage, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as EliminationArenaProto from "@/proxy/proto/EliminationArenaProto";
import type { BaseInfo_GameDef_S2C, CommonRankItem_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { HighPVPTimeFlow, phaseAfter, seasonOf } from "@/rules/eliminationArena";
import { HOUR, startOfServerDay, WEEK } from "@/rules/serverZone";
import { payPlace } from "../boards";
import { precompute, whenOver } from "../calendar";
import { pick } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import { records, resetDaily } from "../records";
import { settle } from "../settle";
import { bet, betInfo, settleBets, settleChips } from "../tournament/bets";
import {
  allMatches, allPlaces, arena, calendar, drawPlayers, finalBefore, groupMatches, groupOf, groupPlaces, isComputed, isOver, knockout,
  knockoutsOf, type Match, matchesOf, outcomeOf, rules, secondsOpen, stageOf, type Standing, winnerOf,
} from "../tournament/season";
import { candidates, rankCandidates } from "../tournament/selection";
import { battleRecords, matchRecord, teamRecords } from "../tournament/wire";
import type { World } from "../World";

const LIKES_A_DAY = 3;
/** The "group" whose ranks are those of all players. */
const KNOCKOUT = 9;
const TEAMS = [1, 2, 3];
const MAX_HIDDEN = 2;

const recordOf = records("EliminationArena", () => ({
  /** Teams that others can't see. */
  hidden: [] as number[],
  day: 0,
  /** The winners whom the player has liked today. */
  liked: [] as number[],
  /** Winners whose packets they have opened, and the stage of these. */
  opened: { of: "", ids: [] as number[] },
}));
const today = (player: Player, { now }: World): ReturnType<typeof recordOf> => resetDaily(recordOf(player), now, { liked: [] });

/** Returns the season. The first call draws its players. */
function currentSeason(world: World): number {
  const season = seasonOf(world.now, calendar());
  if (secondsOpen(world.now) < WEEK) drawPlayers(world, season, candidates);
  return season;
}

const infosOf = (ids: Iterable<number>, world: World): Fill<BaseInfo_GameDef_S2C>[] =>
  [...new Set(ids)].map((id) => baseInfo(world.findPlayer(id), world));

const rankItem = (player: Player, points: number, rank: number, world: World): Fill<CommonRankItem_GameDef_S2C> => {
  const playerBaseInfo = baseInfo(player, world);
  return { rank, key: points, playerBaseInfo, additionInfo: JSON.stringify({ fightCap: playerBaseInfo.fightCap }) };
};

function ranksOf(places: readonly Standing[], player: Player, world: World) {
  const ranks = places.map(({ id, points }, index) => rankItem(world.findPlayer(id), points, index + 1, world));
  return { selfRank: ranks.find(({ playerBaseInfo }) => playerBaseInfo!.playerId === player.playerId), ranks };
}

const likesOf = (player: Player, world: World) => {
  const thumbsUpRecord = Dictionary.of(today(player, world).liked.map((id) => [id, 1]));
  return thumbsUpRecord.length ? [{ season: finalBefore(world.now).season, thumbsUpRecord }] : [];
};

/**
 * Returns the winners of the last stage, who give packets from its end until betting on the next matches opens. Each login calls this, so
 * it mustn't compute any battles.
 */
function packetsFor(player: Player, world: World) {
  const curStage = stageOf(world.now);
  const { season } = arena(world);
  const lastStage = finalBefore(world.now).season === season ? curStage : curStage - 1;
  const isBetweenStages = phaseAfter(secondsOpen(world.now))! <= HighPVPTimeFlow.EliminationGrouping;
  const isOpen = curStage >= Stage.Elimination16 && isBetweenStages && isComputed(world, lastStage);
  const state = recordOf(player);
  const packetsId = `${season}-${lastStage}`;
  if (state.opened.of !== packetsId) state.opened = { of: packetsId, ids: [] };
  const givers = isOpen ? matchesOf(world, lastStage).map((match) => winnerOf(world, match)) : [];
  const playerIds = givers.filter((id) => !state.opened.ids.includes(id));
  return { curStage, playerIds, baseInfos: infosOf(playerIds, world) };
}

// Scheduled events

const BOARD = RankType.RankingTypeEliminationArenaEliminate;
/** Bets are settled so many seconds before midnight. */
const BETS_SETTLED = 3 * HOUR;

precompute(function* (world) {
  currentSeason(world);
  for (const match of allMatches(world)) yield outcomeOf(world, match);
});

whenOver("EliminationArenaBets", (time) => startOfServerDay(time + BETS_SETTLED) - BETS_SETTLED, (world) => {
  for (const player of world.realPlayers) world.run(() => settleBets(player, world));
});

whenOver("EliminationArena", (time) => finalBefore(time).end, (world) => {
  const { season } = finalBefore(world.now);
  drawPlayers(world, season, candidates);
  const places = allPlaces(world);
  arena(world).winners[season] = places.slice(0, 3).map(({ id }) => ({ id, likes: 0 }));
  places.forEach(({ id }, index) => payPlace(world, BOARD, index + 1, [world.findPlayer(id)]));
  for (const player of world.realPlayers) world.run(() => settleChips(player, world));
});

export default family("EliminationArena", Feature.EliminationArena, EliminationArenaProto, {
  GetEliminationArenaInfo(_message, { player, world }) {
    const season = currentSeason(world);
    const stage = stageOf(world.now);
    const groupId = arena(world).season === season ? groupOf(world, player.playerId) : 0;
    const reachedStage = knockoutsOf(world, player.playerId).at(-1)?.stage ?? Stage.GroupStage;
    const { hidden } = recordOf(player);
    return { stage, season, groupId, selfStage: groupId && reachedStage, thumbsUpRecords: likesOf(player, world), teamIds: hidden };
  },

  GetBattleList({ playerId = 0, stage = 0 }, { world }) {
    currentSeason(world);
    const group = groupOf(world, playerId);
    if (!group) return {};
    const isGroup = stage === Number(Stage.GroupStage);
    const matches = isGroup ? groupMatches(world, group).filter(({ sides }) => sides.includes(playerId)) : knockoutsOf(world, playerId);
    const places = isGroup ? groupPlaces(world, group) : allPlaces(world);
    const stages = [...new Set(matches.map((match) => match.stage))];
    return {
      baseInfos: infosOf(matches.flatMap(({ sides }) => sides), world),
      roundBattleInfos: stages.map((matchStage) => ({
        stage: matchStage,
        records: matches.filter((match) => match.stage === matchStage).map((match) => ({
          ...matchRecord(match), teamBattleRecords: battleRecords(match, world), teamHeroList: teamRecords(match, world),
        })),
      })),
      playerRankMap: Dictionary.of(places.map(({ id }, index) => [id, index + 1])),
    };
  },

  GetBattleScheduleList(_message, { world }) {
    currentSeason(world);
    const matchesByStage = stageOf(world.now) ? knockout(world) : [];
    const record = (match: Match) => ({
      ...matchRecord(match), ...(isOver(match, world.now) && { teamBattleRecords: battleRecords(match, world) }),
    });
    const roundBattleInfos = matchesByStage.map((matches) => ({ stage: matches[0]!.stage, records: matches.map(record) }));
    const baseInfos = infosOf(matchesByStage.flat().flatMap(({ sides }) => sides), world);
    return { baseInfos, battleScheduleInfos: roundBattleInfos.length ? [{ roundBattleInfos }] : [] };
  },

  GetRanks({ groupId = 0 }, { player, world }) {
    currentSeason(world);
    return ranksOf(groupId === KNOCKOUT ? allPlaces(world) : groupPlaces(world, groupId), player, world);
  },

  GetBetInfo(_message, { player, world }) {
    currentSeason(world);
    return betInfo(player, world);
  },

  EliminationArenaBet({ uuid = "", betPlayerId = 0, chip = 0 }, { player, world }) {
    currentSeason(world);
    return { betChip: bet(player, world, uuid, betPlayerId, chip) };
  },

  GetHistoryTopData(_message, { world }) {
    const historyTopData = Object.entries(arena(world).winners).map(([season, winners]) => ({
      season: Number(season), topDataInfo: winners.map(({ id, likes }, index) => ({ rank: index + 1, playerId: id, thumbsUpTimes: likes })),
    }));
    return { historyTopData, baseInfos: infosOf(Object.values(arena(world).winners).flat().map(({ id }) => id), world) };
  },

  EliminationArenaThumbsUp({ playerId = 0, season = 0 }, { player, world }) {
    const { liked } = today(player, world);
    if (season !== finalBefore(world.now).season) refuse(ErrorCode.BadRequest);
    const winner = arena(world).winners[season]?.find(({ id }) => id === playerId) ?? refuse(ErrorCode.Missing);
    if (liked.length >= LIKES_A_DAY || liked.includes(playerId)) refuse(ErrorCode.Limit);
    liked.push(playerId);
    winner.likes++;
    const { clientReward } = settle(player, [], rules().LikeRewards!);
    return { rankThumbsUpRecordMap: Dictionary.of([[playerId, winner.likes]]), thumbsUpRecords: likesOf(player, world), clientReward };
  },

  GetServerArenaHistoryRanks(_message, { player, world }) {
    const places = rankCandidates(world);
    const ranks = places.slice(0, 100).map((place, index) => rankItem(place.player, place.points, index + 1, world));
    const selfIndex = places.findIndex((place) => place.player === player);
    return { ranks, selfRank: selfIndex < 0 ? undefined : rankItem(player, places[selfIndex]!.points, selfIndex + 1, world) };
  },

  GetRedPacketData(_message, { player, world }) {
    currentSeason(world);
    return packetsFor(player, world);
  },

  ReceiveRedPacket({ playerId = 0 }, { player, world }) {
    currentSeason(world);
    if (!packetsFor(player, world).playerIds.includes(playerId)) refuse(ErrorCode.Missing);
    recordOf(player).opened.ids.push(playerId);
    const [rewards] = pick(rules().RedEnvelope!.at(-1)!, ([_rewards, weight]) => weight);
    const { clientReward } = settle(player, [], rewards);
    return { clientReward, ...packetsFor(player, world) };
  },

  HiddenTeam({ teamIds }, { player }) {
    const ids = [...new Set(teamIds ?? [])];
    if (ids.length > MAX_HIDDEN || !ids.every((id) => TEAMS.includes(id))) refuse(ErrorCode.BadRequest);
    recordOf(player).hidden = ids;
    return { teamIds: ids };
  },
});
