import type { Triple } from "@/config/table";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EGuildPositionType_Guild_Enum as Post, GuildWarStatus_Guild_Enum as Phase } from "@/proxy/proto/GuildProto";
import * as GuildWarProto from "@/proxy/proto/GuildWarProto";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { mergeAmounts } from "@/rules/costs";
import { LANES, phaseAt, phasesOf, ROUND_SECONDS, roundAt, roundInSeason, ROUNDS, seasonOf, spanOf } from "@/rules/guildWar";
import { board, firstGuilds, guildBoard, payPlaces } from "../boards";
import { whenOver } from "../calendar";
import { developerOrders } from "../developerOrders";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import type { Guild } from "../guild/Guild";
import { allGuilds, guildInfo, guildOf, ownGuildOf, playersBy } from "../guild/guilds";
import {
  arePaid, countRound, forceEntry, isPeak, lanesOf, type Match, matchOf, mayFight, outcomeFor, rivalIn, roundsSince, type War, war, warNow,
  warsOf, zoneOf,
} from "../guildWar/war";
import { lendFlags } from "../guildWar/flags";
import { battleRecord, matchInfo, pushWar, warInfo } from "../guildWar/news";
import { sendMail } from "../mails";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import type { Session } from "../Session";
import { constant } from "../tables";
import type { World } from "../World";

/** The lanes of the player's guild. Refused once they are locked. */
function lanesFor({ player, world }: Session): { state: War; guild: Guild; lanes: number[][] } {
  const guild = ownGuildOf(player, world);
  const state = warNow(world);
  if (phaseAt(world.now).status !== Phase.Adjust || !zoneOf(state, guild.id) || !mayFight(guild, world)) refuse(ErrorCode.NotReached);
  const lanes = lanesOf(state, guild, world);
  state.lanes[guild.id] = lanes;
  return { state, guild, lanes };
}

/** Returns a member's lane. Players may move themselves; elders and above may move anybody. */
function laneToChange({ player }: Session, { guild, lanes }: { guild: Guild; lanes: number[][] }, playerId: number): number[] {
  const lane = lanes.find((ids) => ids.includes(playerId)) ?? refuse(ErrorCode.Missing);
  const isElder = guild.posts[player.playerId]! >= Post.EGuildPositionTypePresbyter;
  return playerId === player.playerId || isElder ? lane : refuse(ErrorCode.NoRight);
}

/** Tells the other members about a change, and returns the war for the reply. */
function replyWithWar({ player, world }: Session, guild: Guild) {
  pushWar(guild, world, player);
  return warInfo(player, world);
}

const removeId = (ids: number[], id: number): void => void ids.splice(ids.indexOf(id), 1);

/** Puts a member on the lane with the fewest members. */
function enrol(state: War, guild: Guild, lanes: number[][], playerId: number): void {
  if ((state.enrolled[playerId] ?? guild.id) !== guild.id) refuse(ErrorCode.Limit);
  if (lanes.flat().includes(playerId)) return;
  state.enrolled[playerId] = guild.id;
  const emptiestLane = lanes.reduce((emptiest, lane) => (lane.length < emptiest.length ? lane : emptiest));
  emptiestLane.push(playerId);
}

function seasonMatches(world: World): { round: number; matches: Match[] }[] {
  const rounds = Object.entries(warNow(world).matches).map(([round, matches]) => ({ round: Number(round), matches }));
  // Results are known early, but shown after the round.
  return rounds.filter(({ round }) => spanOf(round, Phase.Battle).endDt <= world.now);
}

/** A guild's match in a round of the season, once its last duel has begun. */
const matchIn = (world: World, roundNum = 0, guildId = 0): Match => {
  const [_round, matches] = Object.entries(warNow(world).matches).find(([round]) => roundInSeason(Number(round)) === roundNum) ?? [];
  const match = matchOf(matches, guildId) ?? refuse(ErrorCode.Missing);
  const isOver = match.lanes.every(({ duels }) => (duels.at(-1)?.battleDt ?? 0) <= world.now);
  return isOver ? match : refuse(ErrorCode.Missing);
};

export default family("GuildWar", Feature.GuildWar, GuildWarProto, {
  GetGuildWarInfo: (_message, { player, world }) => warInfo(player, world),

  Enroll(_message, session) {
    const { state, guild, lanes } = lanesFor(session);
    enrol(state, guild, lanes, session.player.playerId);
    return replyWithWar(session, guild);
  },

  ChangeRoute({ playerId = 0, index = 0 }, session) {
    const { guild, lanes } = lanesFor(session);
    const lane = laneToChange(session, { guild, lanes }, playerId);
    const newLane = lanes[index - 1] ?? refuse(ErrorCode.BadRequest);
    removeId(lane, playerId);
    newLane.push(playerId);
    return replyWithWar(session, guild);
  },

  ChangePosition({ playerId = 0 }, session) {
    const { guild, lanes } = lanesFor(session);
    const lane = laneToChange(session, { guild, lanes }, playerId);
    const place = lane.indexOf(playerId);
    removeId(lane, playerId);
    lane.splice(Math.max(place - 1, 0), 0, playerId);
    return replyWithWar(session, guild);
  },

  ZhaoMing({ index = 0 }, session) {
    const { player, world } = session;
    const guild = ownGuildOf(player, world);
    const state = warNow(world);
    const { status } = phaseAt(world.now);
    if (!LANES.some((lane) => lane === index) || !rivalIn(state, guild.id)) refuse(ErrorCode.Missing);
    if (status !== Phase.Adjust && status !== Phase.LockTeam) refuse(ErrorCode.NotReached);
    if (state.enrolled[player.playerId] !== guild.id || state.flares[player.playerId]) refuse(ErrorCode.Limit);
    state.flares[player.playerId] = index;
    pushWar(guild, world);
  },

  GetBattleRecord: (_message, { player, world }) => battleRecord(player, world),

  GetAllRoundStatusDt(_message, { world }) {
    const firstRound = seasonOf(roundAt(world.now)) * ROUNDS;
    const rounds = Array.from({ length: ROUNDS + 1 }, (_, index) => firstRound + index);
    return { rounds: rounds.map((round) => ({ roundNum: roundInSeason(round), statusList: phasesOf(round) })) };
  },

  GetBattleList(_message, { player, world }) {
    const state = warNow(world);
    const ownId = guildOf(player, world)?.id;
    const zone = state.zones[zoneOf(state, ownId ?? 0) - 1] ?? [];
    const isInZone = ({ guilds }: Match): boolean => guilds.some((id) => id && zone.includes(id));
    return {
      rounds: seasonMatches(world).map(({ round, matches }) => ({
        roundNum: roundInSeason(round), battles: matches.filter(isInZone).map((match) => matchInfo(match, { ownId, hasDuels: false })),
      })),
      guilds: allGuilds(world).filter(({ id }) => zone.includes(id)).map(guildInfo),
    };
  },

  GetBattleDetail({ roundNum, guildId }, { player, world }) {
    const match = matchIn(world, roundNum, guildId);
    const players = match.lanes.flatMap(({ sides }) => sides.flat()).map((id) => baseInfo(world.findPlayer(id), world));
    return { info: matchInfo(match, { ownId: guildOf(player, world)?.id, hasDuels: true }), players };
  },

  GetMvpInfo({ roundNum, guildId }, { world }) {
    const match = matchIn(world, roundNum, guildId);
    const isLeft = match.guilds[0] === guildId;
    const victory = isLeft ? Result.EBattleResultWin : Result.EBattleResultLose;
    const winsByPlayer = new Map<number, number>();
    for (const { challenger, beChallenger, result } of match.lanes.flatMap(({ duels }) => duels)) {
      const fighter = isLeft ? challenger : beChallenger;
      if (result === victory) winsByPlayer.set(fighter, (winsByPlayer.get(fighter) ?? 0) + 1);
    }
    const best = Array.from(winsByPlayer, ([id, wins]) => ({ id, wins })).sort((a, b) => b.wins - a.wins).slice(0, 3);
    const ranks = best.map(({ id, wins }, index) => ({
      rank: index + 1, key: wins, playerBaseInfo: baseInfo(world.findPlayer(id), world),
    }));
    return { roundNum, guildId, ranks };
  },
});

developerOrders({}, {
  enrollGuildPlayer(_extra, session) {
    const { state, guild, lanes } = lanesFor(session);
    for (const id of Object.keys(guild.posts)) enrol(state, guild, lanes, Number(id));
    pushWar(guild, session.world);
  },
  forceEnrollGuild(_extra, { player, world }) {
    const guild = ownGuildOf(player, world);
    forceEntry(guild, world);
    pushWar(guild, world);
  },
});

// Boards and rewards

// Places at the season's end count, even if a new one has begun.
const zoneOfGuild = (id: number | undefined, world: World): number => zoneOf(war(world), id ?? 0);
const zoneOfPlayer = (player: Player, world: World): number => zoneOfGuild(guildOf(player, world)?.id, world);
const points = ({ id = 0 }: { id?: number }, { world }: { world: World }): number => war(world).points[id] ?? 0;
const wins = ({ playerId }: Player, { world }: { world: World }): number => war(world).wins[playerId] ?? 0;
const ofGuild = { groupOf: ({ id }: { id?: number }, world: World) => zoneOfGuild(id, world) };

guildBoard(RankType.RankingTypeGuildWarScore, points, ofGuild);
guildBoard(
  RankType.RankingTypeGuildWarScorePeak,
  (guild, query) => (isPeak(zoneOfGuild(guild.id, query.world)) ? points(guild, query) : 0),
  { isCrossServer: true },
);
board(RankType.RankingTypeGuildWarPlayer, wins, { groupOf: zoneOfPlayer });
board(
  RankType.RankingTypeGuildWarPlayerPeak,
  (player, query) => (isPeak(zoneOfPlayer(player, query.world)) ? wins(player, query) : 0),
  { isCrossServer: true },
);

const MAIL_DAYS = 7;
/** The mail for each result, and the constant with its reward. */
const REWARDS: Partial<Record<Result, { key: Letter; constantName: string }>> = {
  [Result.EBattleResultWin]: { key: Letter.EMailTypeGuildWarWin, constantName: "GuildWarWinRewards" },
  [Result.EBattleResultDraw]: { key: Letter.EMailTypeGuildWarDraw, constantName: "GuildWarDrawRewards" },
  [Result.EBattleResultLose]: { key: Letter.EMailTypeGuildWarLose, constantName: "GuildWarLoseRewards" },
};

function payMatch(match: Match, { enrolled }: War, world: World): void {
  for (const guildId of match.guilds.filter(Boolean)) {
    const { lanesWon, result } = outcomeFor(match, guildId);
    const { key, constantName } = REWARDS[result]!;
    const laneRewards = constant<Triple[][]>("GuildWarBreakRewards")[lanesWon - 1] ?? [];
    const attachs = mergeAmounts([...constant<Triple[]>(constantName), ...laneRewards]);
    for (const player of playersBy(enrolled, world).filter(({ playerId }) => enrolled[playerId] === guildId)) {
      world.run(() => {
        const isPaid = arePaid(player, world);
        warsOf(player, world).wars++;
        if (isPaid) sendMail(world, player, { key, attachs, days: MAIL_DAYS });
      });
    }
  }
}

const firstBattleEnd = spanOf(0, Phase.Battle).endDt;
const lastBattleEnd = (time: number): number => roundAt(time - firstBattleEnd) * ROUND_SECONDS + firstBattleEnd;

whenOver("GuildWar", lastBattleEnd, (world, last) => {
  const state = war(world);
  for (const round of roundsSince(state, roundAt(lastBattleEnd(world.now) - 1), last)) {
    for (const match of countRound(state, world, round)) payMatch(match, state, world);
    if (roundInSeason(round) < ROUNDS) continue;
    lendFlags(world, {
      cloth: firstGuilds(world, RankType.RankingTypeGuildWarScore, (zone) => zone > 0),
      sign: firstGuilds(world, RankType.RankingTypeGuildWarScorePeak),
    });
    payPlaces(world, RankType.RankingTypeGuildWarScore, world.now, (zone) => zone > 0 && !isPeak(zone));
    payPlaces(world, RankType.RankingTypeGuildWarPlayer, world.now, (zone) => zone > 0 && !isPeak(zone));
    payPlaces(world, RankType.RankingTypeGuildWarScorePeak, world.now);
    payPlaces(world, RankType.RankingTypeGuildWarPlayerPeak, world.now);
  }
});
