import { startOfServerDay } from "@/rules/serverZone";
import { GuildTranscriptLO } from "@/config/guild";
import { every } from "../calendar";
import { any } from "../chance";
import { showUp } from "../resident/residents";
import { rows } from "../tables";
import type { World } from "../World";
import type { Guild } from "./Guild";
import { hunt } from "./guildBoss";
import { tellGuild } from "./guildNews";
import { admit, allGuilds, devote, guildRecord, isFull, leaderOf, membersOf } from "./guilds";

/** Seconds until a resident decides about an applicant. */
const PATIENCE = 8;

const guildsOn = (world: World, serverId: number): Guild[] => allGuilds(world).filter((guild) => guild.serverId === serverId);
const isLedByResident = (guild: Guild, world: World): boolean => world.isResident(world.findPlayer(leaderOf(guild)));

/** Where a resident leads, applicants soon hear. */
every(4, (world, serverId) => {
  for (const guild of guildsOn(world, serverId)) {
    const due = Object.entries(guild.applicants).filter(([, dt]) => dt + PATIENCE <= world.now).map(([id]) => Number(id));
    if (!due.length || !isLedByResident(guild, world)) continue;
    for (const player of due.map((id) => world.findPlayer(id))) {
      delete guild.applicants[player.playerId];
      if (!guild.isClosed && !isFull(guild)) admit(guild, player, world);
      tellGuild([player], world);
    }
    tellGuild(membersOf(guild, world), world);
  }
});

/** Residents without a guild would like to join a player's. */
every(30, (world, serverId) => {
  const guilds = guildsOn(world, serverId);
  const [guild] = guilds.filter((one) => !isLedByResident(one, world) && !isFull(one)).reverse();
  if (!guild) return;
  const isFree = (id: number): boolean => !guilds.some(({ posts, applicants }) => id in posts || id in applicants);
  const free = world.residentsOf(serverId).filter(({ playerId }) => isFree(playerId));
  const applicant = free.find(({ playerId }) => !guild.refused.includes(playerId));
  if (!applicant) return;
  guild.applicants[applicant.playerId] = world.now;
  tellGuild(membersOf(guild, world), world);
});

/** Members sign in and hunt, one after the other. */
every(180, (world, serverId) => {
  for (const guild of guildsOn(world, serverId)) {
    const fresh = membersOf(guild, world).filter(
      (member) => world.isResident(member) && guildRecord(member).lastDevoteDt < startOfServerDay(world.now),
    );
    if (!fresh.length) continue;
    const member = any(fresh);
    showUp(member, world.now);
    devote(guild, member, world);
    if (guild.killed < rows(GuildTranscriptLO).size) hunt(guild, member, world);
    tellGuild(membersOf(guild, world), world);
  }
});
