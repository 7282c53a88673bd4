import { GuildTranscriptLO } from "@/config/guild";
import type { EGuildActionLogType_Guild_Enum as Log, EGuildPositionType_Guild_Enum as Post } from "@/proxy/proto/GuildProto";
import { bossLife, type WonPiece } from "@/rules/guild";
import { records } from "../records";
import { row, rows } from "../tables";

/** Kept when players change guilds. */
export const guildRecord = records("Guild", () => ({ lastQuitGuildDt: 0, lastDevoteDt: 0 }));

/** A guild as it's saved. */
export interface Guild {
  readonly id: number;
  readonly serverId: number;
  name: string;
  notice: string;
  /** The flag's cloth and sign. */
  icon: string;
  avatar: string;
  level: number;
  exp: number;
  /** Power that applicants need. */
  requireFightCap: number;
  /** Posts by member. */
  posts: Record<number, Post>;
  /** Application times, by player. */
  applicants: Record<number, number>;
  /** Rejected players. Residents don't ask again. */
  refused: number[];
  /** Led by a resident, and takes nobody. */
  isClosed: boolean;
  log: { playerId: number; logType: Log; dt: number }[];
  /** The sign-ins of a week. */
  week: number;
  devotes: number;
  /** The last boss killed. */
  killed: number;
  /** Damage by boss and player. */
  hurt: Record<number, Record<number, number>>;
  /** Won flag pieces. */
  won?: WonPiece[];
}

export const newGuild = (id: number, serverId: number, fields: Partial<Guild>): Guild => ({
  id, serverId, name: "", notice: "", icon: "", avatar: "", level: 1, exp: 0, requireFightCap: 0, posts: {}, applicants: {}, refused: [],
  isClosed: false, log: [], week: 0, devotes: 0, killed: 0, hurt: {}, ...fields,
});

export const lifeOf = (boss: number): number => bossLife(row(GuildTranscriptLO, boss), rows);
