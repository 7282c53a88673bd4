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
const ANSWER_SECONDS = 8;

const guildsOn = (world: World, serverId: number): Guild[] => allGuilds(world).filter((guild) => guild.serverId === serverId);

/** Whether a resident decides about applicants, as the leader is offline. */
function isKeptByResident(guild: Guild, world: World): boolean {
  if (world.isOnline(world.findPlayer(leaderOf(guild)))) return false;
  return membersOf(guild, world).some(
    (member) => world.isResident(member) && hasPermission(guild.posts[member.playerId]!, "applicants"),
  );
}

/** Residents answer applicants, also for a player who leads and is offline. Resident applicants wait for that player. */
every(4, (world, serverId) => {
  for (const guild of guildsOn(world, serverId)) {
    const hasResidentLeader = isLedByResident(guild, world);
    const applications = Object.entries(guild.applicants).filter(([_id, dt]) => dt + ANSWER_SECONDS <= world.now);
    const applicants = applications
      .map(([id]) => world.findPlayer(Number(id)))
      .filter((player) => hasResidentLeader || !world.isResident(player));
    if (!applicants.length || !(hasResidentLeader || isKeptByResident(guild, world))) continue;
    for (const player of applicants) {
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
  const guild = guilds.findLast((candidate) => !isLedByResident(candidate, world) && !isFull(candidate));
  if (!guild) return;
  const isFree = (id: number): boolean => !guilds.some(({ posts, applicants }) => id in posts || id in applicants);
  const applicant = world.residentsOf(serverId).find(({ playerId }) => isFree(playerId) && !guild.refused.includes(playerId));
  if (!applicant) return;
  guild.applicants[applicant.playerId] = world.now;
  pushGuild(membersOf(guild, world), world);
});

/** Now and then a resident leaves a guild led by residents, and later joins another one. */
every(HOUR, (world, serverId) => {
  const guilds = guildsOn(world, serverId).filter((guild) => isLedByResident(guild, world));
  const openGuilds = guilds.filter((guild) => !isFull(guild) && !guild.isClosed);
  const freeResidents = world.residentsOf(serverId).filter((resident) => !guildOf(resident, world));
  const canJoin = openGuilds.length > 0 && freeResidents.length > 0;
  const ordinaryResidents = (guild: Guild): Player[] =>
    membersOf(guild, world).filter(
      (member) => world.isResident(member) && guild.posts[member.playerId] === Post.EGuildPositionTypeOridinary,
    );
  const changed = randomOf(canJoin ? openGuilds : guilds.filter((guild) => ordinaryResidents(guild).length > 1));
  if (!changed) return;
  if (canJoin) admit(changed, randomOf(freeResidents), world);
  else dismiss(changed, randomOf(ordinaryResidents(changed)), world, Log.Quit);
  pushGuild(membersOf(changed, world), world);
});

/** One by one, members sign in and attack the boss. */
every(180, (world, serverId) => {
  const guilds = guildsOn(world, serverId);
  // Read from the logs, which are saved; the residents' own records aren't.
  const isTodaysSignIn = ({ logType, dt }: Guild["log"][0]): boolean => logType === Log.Devote && dt >= startOfServerDay(world.now);
  const signedInIds = guilds.flatMap(({ log }) => log.filter(isTodaysSignIn)).map(({ playerId }) => playerId);
  for (const guild of guilds) {
    const candidates = membersOf(guild, world).filter((member) => world.isResident(member) && !signedInIds.includes(member.playerId));
    if (!candidates.length) continue;
    const member = randomOf(onlineOrAll(candidates, world.now));
    markActive(member, world.now);
    devote(guild, member, world);
    if (guild.killed < rows(GuildTranscriptLO).size) attackGuildBoss(guild, member, world);
    pushGuild(membersOf(guild, world), world);
  }
});
