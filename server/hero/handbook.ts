import { HeroLO, HeroStarHandbookLO } from "@/config/hero";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import type { Fill } from "@/extension/socket/fields";
import type { HeroCommonInfo_Hero_S2C } from "@/proxy/proto/HeroProto";
import { handbookScore, milestonesOf } from "@/rules/handbook";
import { ErrorCode, refuse } from "../errors";
import type { Player } from "../Player";
import { records } from "../records";
import { settle, type Settled } from "../settle";
import { row, rows } from "../tables";

/** What a player has claimed in the handbook, by code. `toysOwned` and `treasuresOwned` have all that they ever owned. */
export const handbook = records("Handbook", () => ({
  heroes: [] as number[],
  /** Transformation levels whose rewards have been claimed, by species. */
  milestones: {} as Record<number, number[]>,
  /** Score tiers whose rewards have been claimed. */
  tiers: [] as number[],
  toysOwned: [] as number[],
  toys: [] as number[],
  skins: [] as number[],
  /** Most stars that each kind of treasure has had, and those that have been claimed. */
  treasuresOwned: {} as Record<number, number>,
  treasures: {} as Record<number, number[]>,
  trainerSkins: [] as number[],
}));

/** Claims a code, which must have been owned and not been claimed yet. */
export function claim(claimed: number[], owned: readonly number[], code: number): void {
  if (!owned.includes(code) || claimed.includes(code)) refuse(ErrorCode.BadRequest);
  claimed.push(code);
}

/** Claims a transformation level of a species. Its last star must be claimed first. `reached` has the highest level by species. */
export function claimMilestone(player: Player, heroCode: number, level: number, reached: Readonly<Record<number, number>>): void {
  const { heroes, milestones } = handbook(player);
  const { subType } = row(HeroLO, heroCode);
  const milestone = milestonesOf(subType, rows).find(({ transformLevel }) => transformLevel === level) ?? refuse(ErrorCode.BadRequest);
  const claimed = milestones[subType] ?? [];
  if (level > (reached[subType] ?? 0) || !heroes.includes(milestone.code) || claimed.includes(level)) refuse(ErrorCode.BadRequest);
  milestones[subType] = [...claimed, level];
}

const byNumber = <T>(record: Record<number, T>): [number, T][] => Object.entries(record).map(([key, value]) => [Number(key), value]);

export function claimTier(player: Player, id: number): Settled {
  const { heroes, milestones, toys, treasures, tiers } = handbook(player);
  const { score, rewards } = row(HeroStarHandbookLO, id);
  const reachedScore = handbookScore({ heroes, toys, milestones: byNumber(milestones), treasures: byNumber(treasures) }, rows);
  if (reachedScore < score || tiers.includes(id)) refuse(ErrorCode.BadRequest);
  const settled = settle(player, [], rewards.triples);
  tiers.push(id);
  return settled;
}

export function commonInfo(player: Player): Fill<HeroCommonInfo_Hero_S2C> {
  const { heroes, milestones, tiers } = handbook(player);
  const received = byNumber(milestones).map(([subType, levels]) => [subType, { transformList: List.of(levels) }] as const);
  return { starReceivedList: heroes, transformReceivedMap: Dictionary.of(received), rewardReceivedList: tiers };
}
