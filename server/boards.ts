import { RankingRewardLO } from "@/config/arena";
import type { Fill } from "@/extension/socket/fields";
import type { CommonRankItem_GameDef_S2C, GuildBaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { EMailValueType_Mail_Enum as Value } from "@/proxy/proto/MailProto";
import type { GetCommonRankR_Ranking_S2C, RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { allGuilds, findGuild, guildDetail, guildOf, membersOf } from "./guild/guilds";
import { sendMailOfDay } from "./mails";
import { hangUp } from "./modes/hangUp";
import type { Player } from "./Player";
import { baseInfo } from "./profile";
import { rows } from "./tables";
import type { World } from "./World";

/** Most places that a screen lists. */
const SHOWN = 100;
const MAIL_DAYS = 30;

type Guild = Fill<GuildBaseInfo_GameDef_S2C>;

/** What a ranking is computed for. */
interface Query {
  world: World;
  /** The time of the places; rewards are paid later. */
  now: number;
  /** An activity's code, or 0. */
  subType: number;
}

/** What is ranked: players or guilds. */
interface Kind<T> {
  all: (world: World) => readonly T[];
  /** The player, or their guild. */
  ownOf: (player: Player, world: World) => T | undefined;
  idOf: (entrant: T) => number | undefined;
  infoOf: (entrant: T, world: World) => Fill<CommonRankItem_GameDef_S2C>;
  /** The players who are paid for a place. */
  paidOf: (entrant: T, world: World) => readonly Player[];
}

type GroupOf<T> = (entrant: T, world: World) => number;

interface BoardOptions<T> {
  isCrossServer?: boolean;
  /** Who competes with whom; by default a server. */
  groupOf?: GroupOf<T>;
  /** The least figure that is listed. Players below it still see their own. */
  least?: () => number;
}

interface Board<T = unknown> {
  kind: Kind<T>;
  groupOf: GroupOf<T>;
  figure: (entrant: T, query: Query) => number | undefined;
  least: () => number;
}

interface Place {
  /** A player or a guild. */
  entrant: unknown;
  /** The figure. */
  key: number;
  /** 0 if the figure is too low to be listed. */
  rank: number;
}

const boards = new Map<RankType, Board>();

/**
 * Declares a leaderboard of players, the highest figure first. Those without one aren't listed. `ofStage` gives residents one from the
 * stage that they have passed.
 */
export function board(
  type: RankType,
  figure: Board<Player>["figure"],
  { ofStage, ...options }: BoardOptions<Player> & { ofStage?: (stage: number) => number } = {},
): void {
  const ofResident = (player: Player, { world }: Query): number | undefined =>
    ofStage && world.isResident(player) ? ofStage(hangUp(player).record) : undefined;
  add(type, PLAYERS, (player, query) => figure(player, query) || ofResident(player, query), options);
}

/** The same for guilds. */
export const guildBoard = (type: RankType, figure: Board<Guild>["figure"], options: BoardOptions<Guild> = {}): void =>
  add(type, GUILDS, figure, options);

function add<T extends { serverId?: number }>(type: RankType, kind: Kind<T>, figure: Board<T>["figure"], options: BoardOptions<T>): void {
  const { isCrossServer, groupOf = ({ serverId = 0 }) => (isCrossServer ? 0 : serverId), least = () => 1 } = options;
  boards.set(type, { kind, figure, groupOf, least } as Board);
}

/** A board as a player sees it. */
export function ranksFor(player: Player, world: World, type: RankType, subType = 0): Fill<GetCommonRankR_Ranking_S2C> {
  const board = boards.get(type);
  if (!board) return {};
  const { kind, groupOf } = board;
  const self = kind.ownOf(player, world);
  const places = figuresIn(board, groupOf(self ?? player, world), queryNow(world, subType));
  const ranks = places.filter(isListed).slice(0, SHOWN).map((place) => rankItem(board, place, world));
  if (!self) return { selfRank: {}, ranks };
  const selfPlace = places.find(({ entrant }) => kind.idOf(entrant) === kind.idOf(self)) ?? { entrant: self, key: 0, rank: 0 };
  return { selfRank: rankItem(board, selfPlace, world), ranks };
}

/** The first places of a group, such as a server. */
export function ranksIn(group: number, world: World, type: RankType): Fill<CommonRankItem_GameDef_S2C>[] {
  const board = boards.get(type)!;
  return placesIn(board, group, queryNow(world)).slice(0, SHOWN).map((place) => rankItem(board, place, world));
}

/** All places in the player's group. */
export function standings(player: Player, world: World, type: RankType): (Place & { entrant: Player })[] {
  const board = boards.get(type)!;
  return placesIn(board, board.groupOf(player, world), queryNow(world)) as (Place & { entrant: Player })[];
}

/** A player's place; 0 for none. */
export const placeOf = (player: Player, world: World, type: RankType): number =>
  standings(player, world, type).find(({ entrant }) => entrant.playerId === player.playerId)?.rank ?? 0;

type IsGroupIncluded = (group: number) => boolean;

/** The first guild of each included group. */
export const firstGuilds = (world: World, type: RankType, isIncluded?: IsGroupIncluded): ReturnType<typeof findGuild>[] =>
  placesByGroup(boards.get(type)!, queryNow(world), isIncluded).flatMap(([first]) =>
    first ? findGuild((first.entrant as Guild).id, world) : [],
  );

/** Mails the rewards for the places that all included groups had at the time `now`. */
export function payPlaces(world: World, type: RankType, now: number, isIncluded?: IsGroupIncluded): void {
  const board = boards.get(type)!;
  const places = placesByGroup(board, { world, now, subType: 0 }, isIncluded).flat();
  for (const { entrant, rank } of places) payPlace(world, type, rank, board.kind.paidOf(entrant, world));
}

/** Mails the reward for a place, but not to residents. */
export function payPlace(world: World, type: RankType, rank: number, players: readonly Player[]): void {
  const paidPlayers = players.filter((player) => !world.isResident(player));
  if (!paidPlayers.length) return;
  const row = rows(RankingRewardLO).all.find((row) => row.type === Number(type) && row.rankUpper <= rank && rank <= row.rankLower);
  if (!row) return;
  const letter = { key: row.mailtype, values: [[Value.EMailValueTypeText, rank]], attachs: [...row.rewards], days: MAIL_DAYS };
  for (const player of paidPlayers) world.run(() => sendMailOfDay(world, player, letter));
}

const queryNow = (world: World, subType = 0): Query => ({ world, now: world.now, subType });

function placesByGroup(board: Board, query: Query, isIncluded: IsGroupIncluded = () => true): Place[][] {
  const groups = new Set(board.kind.all(query.world).map((entrant) => board.groupOf(entrant, query.world)));
  return [...groups].filter(isIncluded).map((group) => placesIn(board, group, query));
}

const isListed = ({ rank }: Place): boolean => rank > 0;
const placesIn = (board: Board, group: number, query: Query): Place[] => figuresIn(board, group, query).filter(isListed);

/** All figures of a group, the highest first. */
function figuresIn({ kind, figure, groupOf, least }: Board, group: number, query: Query): Place[] {
  const places: Omit<Place, "rank">[] = [];
  for (const entrant of kind.all(query.world)) {
    if (groupOf(entrant, query.world) !== group) continue;
    // If one figure fails, the others keep their places.
    query.world.catchErrors(() => {
      const key = Math.floor(figure(entrant, query) ?? 0);
      if (key > 0) places.push({ entrant, key });
    });
  }
  const leastKey = least();
  return places.sort((a, b) => b.key - a.key).map((place, index) => ({ ...place, rank: place.key < leastKey ? 0 : index + 1 }));
}

const rankItem = ({ kind }: Board, { entrant, key, rank }: Place, world: World): Fill<CommonRankItem_GameDef_S2C> => ({
  rank, key, ...kind.infoOf(entrant, world),
});

const PLAYERS: Kind<Player> = {
  all: ({ players }) => players,
  ownOf: (player) => player,
  idOf: ({ playerId }) => playerId,
  infoOf: (player, world) => ({ playerBaseInfo: baseInfo(player, world) }),
  paidOf: (player) => [player],
};

const GUILDS: Kind<Guild> = {
  all: (world) => allGuilds(world).map((guild) => guildDetail(guild, world)),
  ownOf: (player, world) => {
    const guild = guildOf(player, world);
    return guild && guildDetail(guild, world);
  },
  idOf: ({ id }) => id,
  infoOf: (guild) => ({ guildBaseInfo: guild }),
  paidOf: ({ id = 0 }, world) => membersOf(findGuild(id, world), world),
};
