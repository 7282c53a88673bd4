import type { GuildAvatarLO, GuildIconLO, GuildSkillLO, GuildTranscriptLO } from "@/config/guild";
import { EBattleSide_Battle_Enum as Side } from "@/proxy/proto/BattleProto";
import { EGuildOperationType_Guild_Enum as Deed, EGuildPositionType_Guild_Enum as Post } from "@/proxy/proto/GuildProto";
import { creepsOf } from "./battle/creeps";
import { enemyEntity } from "./battle/entities";
import type { Rows } from "./rows";

const { EGuildPositionTypeOridinary: Member, EGuildPositionTypePresbyter: Elder } = Post;
const { EGuildPositionTypeVicePresident: Vice, EGuildPositionTypePresident: President } = Post;

/** From which post on a member may do something for the guild. */
const FROM = { applicants: Elder, notice: Vice, requirement: Vice, flag: Vice, name: President } as const;

export const may = (post: number, deed: keyof typeof FROM): boolean => post >= FROM[deed];

const DEEDS: Partial<Record<Post, Partial<Record<Post, readonly Deed[]>>>> = {
  [President]: {
    [Vice]: [Deed.Transfer, Deed.AppointPresbyter, Deed.RelieveVice, Deed.TickOut],
    [Elder]: [Deed.Transfer, Deed.AppointVice, Deed.RelievePresbyter, Deed.TickOut],
    [Member]: [Deed.Transfer, Deed.AppointVice, Deed.AppointPresbyter, Deed.TickOut],
  },
  [Vice]: { [Elder]: [Deed.RelievePresbyter, Deed.TickOut], [Member]: [Deed.AppointPresbyter, Deed.TickOut] },
  [Elder]: { [Member]: [Deed.TickOut] },
};

/** What a post may do to another one, in the order of the menu. */
export const deedsTo = (own: number, other: number): readonly Deed[] => DEEDS[own as Post]?.[other as Post] ?? [];

/** The post that a deed gives. */
export const POST_BY: Partial<Record<Deed, Post>> = {
  [Deed.AppointVice]: Vice, [Deed.AppointPresbyter]: Elder, [Deed.RelieveVice]: Member, [Deed.RelievePresbyter]: Member,
};

/** The `condition` of pieces that the guild war lends. */
export const WAR_PRIZE = "war";

/** A piece of a flag that a guild has for a time; ids of cloths and of signs are apart. */
export interface WonPiece {
  readonly id?: number;
  readonly isAvatar?: boolean;
  readonly expiredDt?: number;
}

/** Until when a guild has a piece for its flag, 0 for ever; undefined if it hasn't. What no level brings has to be won. */
export function flagPieceUntil(
  piece: GuildIconLO | GuildAvatarLO, { level = 1, won = [] }: { level?: number; won?: Iterable<WonPiece> }, now: number,
): number | undefined {
  if (Number(piece.condition) <= level) return 0;
  const isSign = "avatar" in piece;
  return [...won].find(({ id, isAvatar = false, expiredDt = 0 }) => id === piece.id && isAvatar === isSign && expiredDt > now)?.expiredDt;
}

/** Whether the skills that a level of another one asks for have been learned: all of the first, and one of the others. */
export const meetsSkills = (
  { condition, condition2 }: Pick<GuildSkillLO, "condition" | "condition2">, levelOf: (type: number) => number,
): boolean => {
  const isMet = ([type, level]: readonly [type: number, level: number]): boolean => levelOf(type) >= level;
  return (condition ?? []).every(isMet) && (!condition2 || condition2.some(isMet));
};

/** A skill's code while it's learned; that of a level's row follows from it. */
export const guildSkillCode = (professionType: number, type: number): number => professionType * 10_000 + type * 100;

/** The life that a boss begins with; all damage to it lasts. */
export const bossLife = (boss: GuildTranscriptLO, rows: Rows): number =>
  creepsOf(boss).reduce((sum, foe) => sum + enemyEntity(foe, Side.EBattleSideDefence, 1, rows).lifeMax!, 0);
