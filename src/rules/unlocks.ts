import type { ShopLO } from "@/config/shop";
import type { UnlockLO } from "@/config/system";
import { UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";

/** The player's progress, as far as unlocks depend on it. */
export interface Progress {
  level: number;
  vipLevel: number;
  /** 0 without a guild. */
  guildLevel: number;
  /** The current idle stage. */
  section: number;
  /** The trainer's section. */
  roleSection: number;
  /** Days since the server opened, the first one being 1. */
  openDay: number;
}

/** What each type of unlock requires, in the order of its values. */
export const UNLOCK_NEEDS: Readonly<Record<UnlockType, readonly (keyof Progress)[]>> = {
  [UnlockType.None]: [],
  [UnlockType.Level]: ["level"],
  [UnlockType.VipLevel]: ["vipLevel"],
  [UnlockType.ServerOpenDay]: ["openDay"],
  [UnlockType.LevelAndServerOpenDay]: ["level", "openDay"],
  [UnlockType.HangUpSection]: ["section"],
  [UnlockType.GuildLevel]: ["guildLevel"],
  [UnlockType.ServerOpenDayAndRoleSectionLevel]: ["openDay", "roleSection"],
  [UnlockType.LevelAndGuildLevelAndServerOpenDay]: ["level", "guildLevel", "openDay"],
};

/** Returns the types of unlock with this need. */
export const unlockTypesBy = (need: keyof Progress): UnlockType[] =>
  Object.entries(UNLOCK_NEEDS).filter(([, needs]) => needs.includes(need)).map(([type]) => Number(type));

/** A section must be passed, everything else only reached. */
export const meetsNeed = (need: keyof Progress, required: number, current: number): boolean =>
  need === "section" ? current > required : current >= required;

export const meets = (progress: Progress, type: UnlockType, requiredValues: readonly number[]): boolean =>
  UNLOCK_NEEDS[type].every((need, i) => meetsNeed(need, requiredValues[i] ?? 0, progress[need]));

type GoodsNeed = Exclude<keyof Progress, "openDay">;

/** What goods require, by type of lock. Missing types belong to features that are closed. */
const GOODS_NEEDS: Readonly<Record<number, GoodsNeed | undefined>> = {
  1: "level", 2: "vipLevel", 4: "guildLevel", 5: "section", 6: "section",
};

export function isGoodsOpen({ unlock }: Pick<ShopLO, "unlock">, currentValue: (need: GoodsNeed) => number): boolean {
  const [lockType, required = 0] = unlock ?? [0];
  if (!lockType) return true;
  const need = GOODS_NEEDS[lockType];
  return !!need && meetsNeed(need, required, currentValue(need));
}

export const unlockValues = ({ condition }: UnlockLO): number[] => [condition ?? []].flat() as number[];
