import { GuildTranscriptLO } from "@/config/guild";
import type { EGuildActionLogType_Guild_Enum as Log, EGuildPositionType_Guild_Enum as Post } from "@/proxy/proto/GuildProto";
import { bossLife, type WonPiece } from "@/rules/guild";
import { records } from "../Player";
import { row, rows } from "../tables";

/** What stays with a player over guilds. */
export const guildRecord = records("Guild", () => ({ lastQuitGuildDt: 0, lastDevoteDt: 0 }));

/** A guild as the server keeps it. */
export interface Guild {
  readonly id: number;
  readonly serverId: number;
  name: string;
  notice: string;
  /** Its flag: the cloth and the sign. */
  icon: string;
  avatar: string;
  level: number;
  exp: number;
  /** The power that it asks for. */
  requireFightCap: number;
  /** Its members' posts. */
  posts: Record<number, Post>;
  /** When others have applied. */
  applicants: Record<number, number>;
  /** Players whom it has turned away: residents don't ask again. */
  refused: number[];
  /** A resident leads it, and takes nobody. */
  isClosed: boolean;
  log: { playerId: number; logType: Log; dt: number }[];
  /** The sign-ins of a week. */
  week: number;
  devotes: number;
  /** The last boss killed, and the damage that each boss has had from each player. */
  killed: number;
  hurt: Record<number, Record<number, number>>;
  /** Pieces for its flag. */
  won?: WonPiece[];
}

export const newGuild = (id: number, serverId: number, own: Partial<Guild>): Guild => ({
  id, serverId, name: "", notice: "", icon: "", avatar: "", level: 1, exp: 0, requireFightCap: 0, posts: {}, applicants: {}, refused: [],
  isClosed: false, log: [], week: 0, devotes: 0, killed: 0, hurt: {}, ...own,
});

export const lifeOf = (boss: number): number => bossLife(row(GuildTranscriptLO, boss), rows);
