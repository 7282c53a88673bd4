import { RankingRewardLO } from "@/config/arena";
import type { Fill } from "@/extension/socket/fields";
import type { CommonRankItem_GameDef_S2C, GuildBaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { EMailValueType_Mail_Enum as Value } from "@/proxy/proto/MailProto";
import type { GetCommonRankR_Ranking_S2C, RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { allGuilds, findGuild, guildDetail, guildOf, membersOf } from "./guild/guilds";
import { sendMail } from "./mails";
import { hangUp } from "./modes/hangUp";
import type { Player } from "./Player";
import { baseInfo } from "./profile";
import { rows } from "./tables";
import type { World } from "./World";

type Guild = Fill<GuildBaseInfo_GameDef_S2C>;

interface Look {
  world: World;
  /** The time of the places; rewards are paid later. */
  now: number;
  /** An activity's code, or 0. */
  subType: number;
}

/** What is ranked: players or guilds. */
interface Kind<T> {
  all: (world: World) => readonly T[];
  ownOf: (player: Player, world: World) => T | undefined;
  idOf: (one: T) => number | undefined;
  infoOf: (one: T, world: World) => Fill<CommonRankItem_GameDef_S2C>;
  /** The players who are paid for a place. */
  paidOf: (one: T, world: World) => readonly Player[];
}

const PLAYERS: Kind<Player> = {
  all: ({ players }) => players,
  ownOf: (player) => player,
  idOf: ({ playerId }) => playerId,
  infoOf: (player, world) => ({ playerBaseInfo: baseInfo(player, world) }),
  paidOf: (player) => [player],
};

const GUILDS: Kind<Guild> = {
  all: (world) => allGuilds(world).map((guild) => guildDetail(guild, world)),
  ownOf: (player, world) => [guildOf(player, world)].flatMap((guild) => (guild ? guildDetail(guild, world) : []))[0],
  idOf: ({ id }) => id,
  infoOf: (guild) => ({ guildBaseInfo: guild }),
  paidOf: ({ id = 0 }, world) => membersOf(findGuild(id, world), world),
};

type GroupOf<T> = (one: T, world: World) => number;

interface Terms<T> {
  /** One ranking for all servers. */
  isCommon?: boolean;
  /** Who competes with whom; by default a server. */
  groupOf?: GroupOf<T>;
}

interface Board<T = unknown> {
  kind: Kind<T>;
  groupOf: GroupOf<T>;
  figure: (one: T, look: Look) => number | undefined;
}

const boards = new Map<RankType, Board>();
function add<T extends { serverId?: number }>(type: RankType, kind: Kind<T>, figure: Board<T>["figure"], terms: Terms<T>): void {
  const { isCommon, groupOf = ({ serverId = 0 }) => (isCommon ? 0 : serverId) } = terms;
  boards.set(type, { kind, figure, groupOf } as Board);
}

/**
 * A leaderboard of players, the highest figure first. Those without one aren't listed. `ofStage` gives residents one from the stage that
 * they have passed.
 */
export function board(
  type: RankType, figure: Board<Player>["figure"], { ofStage, ...terms }: Terms<Player> & { ofStage?: (stage: number) => number } = {},
): void {
  const ofResident = (player: Player, { world }: Look): number | undefined =>
    ofStage && world.isResident(player) ? ofStage(hangUp(player).record) : undefined;
  add(type, PLAYERS, (player, look) => figure(player, look) || ofResident(player, look), terms);
}

/** The same for guilds. */
export const guildBoard = (type: RankType, figure: Board<Guild>["figure"], terms: Terms<Guild> = {}): void =>
  add(type, GUILDS, figure, terms);

interface Place {
  one: unknown;
  key: number;
  rank: number;
}

function placesIn({ kind, figure, groupOf }: Board, look: Look, group: number): Place[] {
  const here = kind.all(look.world).filter((one) => groupOf(one, look.world) === group);
  const listed = here.map((one) => ({ one, key: 0 })).filter((place) => {
    // If one figure fails, the others keep their places.
    look.world.catchErrors(() => (place.key = Math.floor(figure(place.one, look) ?? 0)));
    return place.key > 0;
  });
  return listed.sort((a, b) => b.key - a.key).map((place, i) => ({ ...place, rank: i + 1 }));
}

const SHOWN = 100;

/** A board as a player sees it. */
export function ranksFor(player: Player, world: World, type: RankType, subType = 0): Fill<GetCommonRankR_Ranking_S2C> {
  const known = boards.get(type);
  if (!known) return {};
  const { kind, groupOf } = known;
  const own = kind.ownOf(player, world);
  const places = placesIn(known, { world, now: world.now, subType }, groupOf(own ?? player, world));
  const place = own && (places.find(({ one }) => kind.idOf(one) === kind.idOf(own)) ?? { one: own, key: 0, rank: 0 });
  const ranks = places.slice(0, SHOWN).map((one) => entry(known, one, world));
  return { selfRank: place ? entry(known, place as Place, world) : {}, ranks };
}

/** The first places of a group, such as a server. */
export function ranksIn(group: number, world: World, type: RankType): Fill<CommonRankItem_GameDef_S2C>[] {
  const known = boards.get(type)!;
  return placesIn(known, { world, now: world.now, subType: 0 }, group).slice(0, SHOWN).map((one) => entry(known, one, world));
}

const entry = ({ kind }: Board, { one, key, rank }: Place, world: World): Fill<CommonRankItem_GameDef_S2C> => ({
  rank, key, ...kind.infoOf(one, world),
});

const DAYS = 30;

/** All places in the player's group. */
export function standings(player: Player, world: World, type: RankType): (Place & { one: Player })[] {
  const known = boards.get(type)!;
  return placesIn(known, { world, now: world.now, subType: 0 }, known.groupOf(player, world)) as (Place & { one: Player })[];
}

/** A player's place; 0 for none. */
export const placeOf = (player: Player, world: World, type: RankType): number =>
  standings(player, world, type).find(({ one }) => one.playerId === player.playerId)?.rank ?? 0;

/** The first guild of each group that `isMeant` accepts. */
export function firstGuilds(world: World, type: RankType, isMeant = (_group: number) => true): ReturnType<typeof findGuild>[] {
  const known = boards.get(type)!;
  const groups = [...new Set(allGuilds(world).map((guild) => known.groupOf(guild, world)))].filter(isMeant);
  const firsts = groups.flatMap((group) => placesIn(known, { world, now: world.now, subType: 0 }, group)[0]?.one ?? []) as { id: number }[];
  return firsts.map(({ id }) => findGuild(id, world));
}

/** Mails the rewards for all places at the time `now`, or for the groups that `isPaid` accepts. */
export function payPlaces(world: World, type: RankType, now: number, subType = 0, isPaid = (_group: number) => true): void {
  const known = boards.get(type)!;
  const { kind, groupOf } = known;
  const groups = [...new Set(kind.all(world).map((one) => groupOf(one, world)))].filter(isPaid);
  for (const { one, rank } of groups.flatMap((group) => placesIn(known, { world, now, subType }, group))) {
    payPlace(world, type, rank, kind.paidOf(one, world));
  }
}

export function payPlace(world: World, type: RankType, rank: number, players: readonly Player[]): void {
  const paid = players.filter((player) => !world.isResident(player));
  const isOf = (row: RankingRewardLO): boolean => row.type === (type as number) && row.rankUpper <= rank && rank <= row.rankLower;
  const row = paid.length ? rows(RankingRewardLO).all.find(isOf) : undefined;
  if (!row) return;
  const letter = { key: row.mailtype, values: [[Value.EMailValueTypeText, rank]], attachs: [...row.rewards], days: DAYS };
  for (const player of paid) sendMail(world, player, letter);
}
