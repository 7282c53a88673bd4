import type { GuildAvatarLO, GuildIconLO, GuildSkillLO, GuildTranscriptLO } from "@/config/guild";
import { EBattleSide_Battle_Enum as Side } from "@/proxy/proto/BattleProto";
import { EGuildOperationType_Guild_Enum as Deed, EGuildPositionType_Guild_Enum as Post } from "@/proxy/proto/GuildProto";
import { creepsOf } from "./battle/creeps";
import { enemyEntity } from "./battle/entities";
import type { Rows } from "./rows";

const { EGuildPositionTypeOridinary: Member, EGuildPositionTypePresbyter: Elder } = Post;
const { EGuildPositionTypeVicePresident: Vice, EGuildPositionTypePresident: President } = Post;

/** Lowest post that has each permission. */
const FROM = { applicants: Elder, notice: Vice, requirement: Vice, flag: Vice, name: President } as const;

export const hasPermission = (post: number, deed: keyof typeof FROM): boolean => post >= FROM[deed];

/** What each post can do to lower ones. */
const DEEDS: Partial<Record<Post, Partial<Record<Post, readonly Deed[]>>>> = {
  [President]: {
    [Vice]: [Deed.Transfer, Deed.AppointPresbyter, Deed.RelieveVice, Deed.TickOut],
    [Elder]: [Deed.Transfer, Deed.AppointVice, Deed.RelievePresbyter, Deed.TickOut],
    [Member]: [Deed.Transfer, Deed.AppointVice, Deed.AppointPresbyter, Deed.TickOut],
  },
  [Vice]: { [Elder]: [Deed.RelievePresbyter, Deed.TickOut], [Member]: [Deed.AppointPresbyter, Deed.TickOut] },
  [Elder]: { [Member]: [Deed.TickOut] },
};

/** Returns what a member can do to another one, in menu order. */
export const allowedDeeds = (ownPost: number, targetPost: number): readonly Deed[] => DEEDS[ownPost as Post]?.[targetPost as Post] ?? [];

/** The post that each action gives. */
export const POST_BY: Partial<Record<Deed, Post>> = {
  [Deed.AppointVice]: Vice, [Deed.AppointPresbyter]: Elder, [Deed.RelieveVice]: Member, [Deed.RelievePresbyter]: Member,
};

/** `condition` of flag pieces that are won for a time in the guild war. */
export const WAR_PRIZE = "war";

/** A flag piece that a guild holds for a time, or for ever with an `expiredDt` of 0. */
export interface WonPiece {
  readonly id?: number;
  /** A sign, not a background. Their ids overlap. */
  readonly isAvatar?: boolean;
  readonly expiredDt?: number;
}

/** Returns the end of a guild's right to a flag piece: 0 for never, undefined without one. Levels unlock some, others are won. */
export function flagPieceUntil(
  piece: GuildIconLO | GuildAvatarLO, { level = 1, won = [] }: { level?: number; won?: Iterable<WonPiece> }, now: number,
): number | undefined {
  if (Number(piece.condition) <= level) return 0;
  const isSign = "avatar" in piece;
  const ends = [...won].flatMap(({ id, isAvatar = false, expiredDt = 0 }) => (id === piece.id && isAvatar === isSign ? [expiredDt] : []));
  return ends.find((end) => !end || end > now);
}

/** Whether the required skills are learned: all of `condition`, and one of `condition2`. */
export function meetsSkills(
  { condition, condition2 }: Pick<GuildSkillLO, "condition" | "condition2">, levelOf: (type: number) => number,
): boolean {
  const isMet = ([type, level]: readonly [type: number, level: number]): boolean => levelOf(type) >= level;
  return (condition ?? []).every(isMet) && (!condition2 || condition2.some(isMet));
}

/** Returns a guild skill's code at level 0. Adding the level gives the code of that level's row. */
export const guildSkillCode = (professionType: number, type: number): number => professionType * 10_000 + type * 100;

/** Returns a boss's initial life. Damage to it is permanent. */
export const bossLife = (boss: GuildTranscriptLO, rows: Rows): number =>
  creepsOf(boss).reduce((sum, foe) => sum + enemyEntity(foe, Side.EBattleSideDefence, 1, rows).lifeMax!, 0);
