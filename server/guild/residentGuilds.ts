import { EGuildActionLogType_Guild_Enum as Log, EGuildPositionType_Guild_Enum as Post } from "@/proxy/proto/GuildProto";
import { type Guild, lifeOf, newGuild } from "./Guild";
import { HOUR, startOfServerWeek } from "@/rules/serverZone";
import { powerOf } from "../hero/heroes";
import { inLanguage } from "../languages";
import type { Player } from "../Player";
import type { World } from "../World";
import names from "./residentGuilds.json";

type Kind = Pick<Guild, "icon" | "avatar" | "level" | "requireFightCap"> & Partial<Pick<Guild, "isClosed">> & {
  /** Its members: a range of the server's residents. */
  from: number;
  to: number;
};

/** The guilds of each server: a large one, a full one, one for the strong, one that takes nobody, and one that takes everybody. */
const KINDS: Kind[] = [
  { icon: "guild/banner_blue", avatar: "guild/sign_dog", level: 3, requireFightCap: 0, from: 14, to: 24 },
  { icon: "guild/banner_green", avatar: "guild/sign_bone", level: 1, requireFightCap: 0, from: 2, to: 10 },
  { icon: "guild/banner_purple", avatar: "guild/sign_wolf", level: 4, requireFightCap: 50000, from: 28, to: 32 },
  { icon: "guild/banner_red", avatar: "guild/sign_paw", level: 2, requireFightCap: 0, isClosed: true, from: 24, to: 28 },
  { icon: "guild/banner_green", avatar: "guild/sign_star", level: 2, requireFightCap: 0, from: 10, to: 14 },
];

/** Residents of each server without a guild. */
const ALONE = 2;

/** What the demo account's guild has done to bosses: `killed` ones, and the share of life that the next one has lost. */
const DEMO_HUNT = { killed: 2, hurt: 0.4, hunters: 5 };

const POSTS = [Post.EGuildPositionTypePresident, Post.EGuildPositionTypeVicePresident, Post.EGuildPositionTypePresbyter];
const { EGuildPositionTypeOridinary: MEMBER } = Post;

/** Original name and notice by language; none for players' guilds. */
export const wordsOfGuild = ({ id, serverId }: Pick<Guild, "id" | "serverId">): string[][] | undefined => {
  const choices = names[id - serverId * 10];
  return choices?.[(serverId - 1) % choices.length];
};

function newResidentGuild(world: World, serverId: number, place: number, leader?: Player): Guild {
  const { from, to, ...kind } = KINDS[place]!;
  const { avatar } = KINDS[(place + serverId - 1) % KINDS.length]!;
  const id = serverId * 10 + place;
  const [name, notice] = inLanguage(wordsOfGuild({ id, serverId })!, "en") as [string, string];
  const members = [...(leader ? [leader] : []), ...world.residentsOf(serverId).slice(from, to).reverse()];
  const posts = Object.fromEntries(members.map(({ playerId }, index) => [playerId, POSTS[index] ?? MEMBER])) as Guild["posts"];
  return newGuild(id, serverId, { ...kind, avatar, name, notice, posts });
}

export function foundGuilds(world: World): Record<number, Guild> {
  const guilds = world.servers.flatMap(({ s_id }) => KINDS.map((_, place) => newResidentGuild(world, s_id, place)));
  return Object.fromEntries(guilds.map((guild) => [guild.id, guild]));
}

/** Founds the large guild of the demo account's server anew, led by it. Other accounts stay as ordinary members. */
export function renewGuild({ all }: { all: Record<number, Guild> }, demo: Player, world: World): void {
  if (!world.servers.length) return;
  const guild = newResidentGuild(world, demo.serverId, 0, demo);
  const before = all[guild.id];
  delete all[guild.id];
  for (const other of Object.values(all)) {
    delete other.applicants[demo.playerId];
    const wasLed = other.posts[demo.playerId] === Post.EGuildPositionTypePresident;
    delete other.posts[demo.playerId];
    const [heir] = Object.keys(other.posts).map(Number);
    if (wasLed && heir) other.posts[heir] = Post.EGuildPositionTypePresident;
    else if (!heir) delete all[other.id];
    for (const id of Object.keys(other.posts)) delete guild.posts[Number(id)];
  }
  for (const id of Object.keys(before?.posts ?? {}).map(Number)) guild.posts[id] ??= MEMBER;
  const isFree = ({ playerId }: Player): boolean => !Object.values(all).some(({ posts }) => playerId in posts);
  all[guild.id] = withPast(guild, world.residentsOf(demo.serverId).slice(0, ALONE).filter(isFree), world);
}

/** Gives a new guild a past: killed bosses, a hurt one, and applicants. */
function withPast(guild: Guild, applicants: readonly Player[], world: World): Guild {
  const hunters = world.residentsOf(guild.serverId).filter(({ playerId }) => playerId in guild.posts).slice(-DEMO_HUNT.hunters);
  const power = hunters.reduce((sum, hunter) => sum + powerOf(hunter), 0);
  const hurt: Guild["hurt"] = {};
  for (let boss = 1; boss <= DEMO_HUNT.killed + 1; boss++) {
    const damage = lifeOf(boss) * (boss <= DEMO_HUNT.killed ? 1 : DEMO_HUNT.hurt);
    hurt[boss] = Object.fromEntries(hunters.map((hunter) => [hunter.playerId, Math.round((damage * powerOf(hunter)) / power)]));
  }
  return Object.assign(guild, {
    week: startOfServerWeek(world.now), devotes: hunters.length, exp: 140,
    applicants: Object.fromEntries(applicants.map(({ playerId }, index) => [playerId, world.now - HOUR / (index + 1)])),
    killed: DEMO_HUNT.killed,
    hurt,
    log: hunters.map(({ playerId }, index) => ({ playerId, logType: Log.Devote, dt: world.now - 1.5 * HOUR * (hunters.length - index) })),
  });
}
