import { hasPermission } from "@/rules/guild";
import { HOUR, startOfServerDay } from "@/rules/serverZone";
import { GuildTranscriptLO } from "@/config/guild";
import { EGuildActionLogType_Guild_Enum as Log, EGuildPositionType_Guild_Enum as Post } from "@/proxy/proto/GuildProto";
import { every } from "../calendar";
import { randomOf } from "../chance";
import type { Player } from "../Player";
import { markActive, onlineOrAll } from "../resident/residents";
import { rows } from "../tables";
import type { World } from "../World";
import type { Guild } from "./Guild";
import { attackGuildBoss } from "./guildBoss";
import { pushGuild } from "./guildNews";
import { admit, allGuilds, devote, dismiss, guildOf, isFull, isLedByResident, leaderOf, membersOf } from "./guilds";

/** Seconds until a resident decides about an applicant. */
const PATIENCE = 8;

const guildsOn = (world: World, serverId: number): Guild[] => allGuilds(world).filter((guild) => guild.serverId === serverId);

/** The leader is offline, and a resident may decide. */
function isKeptByResident(guild: Guild, world: World): boolean {
  const isKeeper = (one: Player): boolean => world.isResident(one) && hasPermission(guild.posts[one.playerId]!, "applicants");
  return !world.isOnline(world.findPlayer(leaderOf(guild))) && membersOf(guild, world).some(isKeeper);
}

/** Residents answer applicants, also for leaders who are offline, but leave other residents to these. */
every(4, (world, serverId) => {
  for (const guild of guildsOn(world, serverId)) {
    const isLed = isLedByResident(guild, world);
    const due = Object.entries(guild.applicants).flatMap(([id, dt]) => (dt + PATIENCE <= world.now ? world.findPlayer(Number(id)) : []));
    const asking = due.filter((player) => isLed || !world.isResident(player));
    if (!asking.length || !(isLed || isKeptByResident(guild, world))) continue;
    for (const player of asking) {
      delete guild.applicants[player.playerId];
      if (!guild.isClosed && !isFull(guild)) admit(guild, player, world);
      pushGuild([player], world);
    }
    pushGuild(membersOf(guild, world), world);
  }
});

/** Residents without a guild apply to one that a player leads. */
every(30, (world, serverId) => {
  const guilds = guildsOn(world, serverId);
  const [guild] = guilds.filter((one) => !isLedByResident(one, world) && !isFull(one)).reverse();
  if (!guild) return;
  const isFree = (id: number): boolean => !guilds.some(({ posts, applicants }) => id in posts || id in applicants);
  const free = world.residentsOf(serverId).filter(({ playerId }) => isFree(playerId));
  const applicant = free.find(({ playerId }) => !guild.refused.includes(playerId));
  if (!applicant) return;
  guild.applicants[applicant.playerId] = world.now;
  pushGuild(membersOf(guild, world), world);
});

/** Now and then a resident leaves a guild led by residents, and later joins another one. */
every(HOUR, (world, serverId) => {
  const led = guildsOn(world, serverId).filter((guild) => isLedByResident(guild, world));
  const free = world.residentsOf(serverId).filter((one) => !guildOf(one, world));
  const open = led.filter((guild) => !isFull(guild) && !guild.isClosed);
  const plain = (guild: Guild): Player[] =>
    membersOf(guild, world).filter((one) => world.isResident(one) && guild.posts[one.playerId] === Post.EGuildPositionTypeOridinary);
  const guild = randomOf(free.length && open.length ? open : led.filter((one) => plain(one).length > 1));
  if (!guild) return;
  if (free.length && open.length) admit(guild, randomOf(free), world);
  else dismiss(guild, randomOf(plain(guild)), world, Log.Quit);
  pushGuild(membersOf(guild, world), world);
});

/** One by one, members sign in and attack the boss. */
every(180, (world, serverId) => {
  const guilds = guildsOn(world, serverId);
  // Read from the logs, which are saved; the residents' own records aren't.
  const isToday = ({ logType, dt }: Guild["log"][0]): boolean => logType === Log.Devote && dt >= startOfServerDay(world.now);
  const signed = guilds.flatMap(({ log }) => log.filter(isToday)).map(({ playerId }) => playerId);
  for (const guild of guilds) {
    const fresh = membersOf(guild, world).filter((one) => world.isResident(one) && !signed.includes(one.playerId));
    if (!fresh.length) continue;
    const member = randomOf(onlineOrAll(fresh, world.now));
    markActive(member, world.now);
    devote(guild, member, world);
    if (guild.killed < rows(GuildTranscriptLO).size) attackGuildBoss(guild, member, world);
    pushGuild(membersOf(guild, world), world);
  }
});
