import { GuildAvatarLO, GuildIconLO } from "@/config/guild";
import { flagPieceUntil, WAR_PRIZE } from "@/rules/guild";
import { DAY, HOUR } from "@/rules/serverZone";
import { whenOver } from "../calendar";
import type { Guild } from "../guild/Guild";
import { pushGuild } from "../guild/guildNews";
import { allGuilds, membersOf } from "../guild/guilds";
import { rows } from "../tables";
import type { World } from "../World";

/** Removes expired flag pieces. A guild that uses one gets the plainest instead. */
function removeExpired(guild: Guild, now: number): void {
  guild.won = (guild.won ?? []).filter(({ expiredDt = 0 }) => expiredDt > now);
  const cloths = rows(GuildIconLO).all;
  const signs = rows(GuildAvatarLO).all;
  const isHeld = (piece: GuildIconLO | GuildAvatarLO): boolean => flagPieceUntil(piece, guild, now) !== undefined;
  if (!cloths.some((cloth) => cloth.icon === guild.icon && isHeld(cloth))) guild.icon = cloths[0]!.icon;
  if (!signs.some((sign) => sign.avatar === guild.avatar && isHeld(sign))) guild.avatar = signs[0]!.avatar;
}

whenOver("GuildFlags", (time) => Math.floor(time / HOUR), (world) => {
  for (const guild of allGuilds(world)) {
    if (!guild.won?.some(({ expiredDt = 0 }) => expiredDt <= world.now)) continue;
    removeExpired(guild, world.now);
    pushGuild(membersOf(guild, world), world);
  }
});

/** Winners borrow flag pieces for a day: the first of each zone a cloth, the first of all a sign. */
export function lendFlags(world: World, winners: { cloth: readonly Guild[]; sign: readonly Guild[] }): void {
  const lend = (guilds: readonly Guild[], pieces: readonly (GuildIconLO | GuildAvatarLO)[], { isAvatar }: { isAvatar: boolean }): void => {
    const { id } = pieces.find(({ condition }) => condition === WAR_PRIZE)!;
    for (const guild of guilds) {
      const otherPieces = (guild.won ?? []).filter((piece) => piece.isAvatar !== isAvatar);
      guild.won = [...otherPieces, { id, isAvatar, expiredDt: world.now + DAY }];
    }
  };
  lend(winners.cloth, rows(GuildIconLO).all, { isAvatar: false });
  lend(winners.sign, rows(GuildAvatarLO).all, { isAvatar: true });
  for (const guild of new Set([...winners.cloth, ...winners.sign])) pushGuild(membersOf(guild, world), world);
}
