import { FishEquipUpgradeLO, FishHandbookLO, FishingExpLO, FishLO } from "@/config/fishing";
import type { Attribute } from "@/config/table";
import type { TaskLO } from "@/config/task";
import type { Fill } from "@/extension/socket/fields";
import type { FishEquipInfo_Fishing_S2C, FishingR_Fishing_S2C } from "@/proxy/proto/FishingProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import type { Energy, Recovery } from "./energy";
import { constant, type Rows } from "./rows";

/** Types of the fisher's attributes. Values are ten-thousandths of what they raise, or of a chance. */
export const FisherAttr = {
  /** Fewer broken lines. */
  Line: 501,
  /** Fewer escaping fish. */
  Hook: 502,
  Luck: 503,
  Size: 504,
  Experience: 505,
  /** Attributes that fish give to heroes. */
  Vigour: 506,
  /** Chance to keep the bait. */
  Thrift: 507,
  /** Bonus for all tanks. */
  Breeder: 520,
} as const;

export const FULL_RATE = 10_000;

/** Returns how the fisher's power regenerates. */
export const powerRecovery = (rows: Rows): Recovery => ({
  limit: constant<number>("FishingMaxPower", rows) ?? 0,
  interval: constant<number>("FishingRecoveryCD", rows) ?? 1,
});

export type Power = Energy;

/** Returns the seconds of waiting for a bite and of pulling the fish, in whole seconds. Rare fish pull longer. */
export function calFishingWaitTime({ fishingInfo }: Fill<FishingR_Fishing_S2C>, rows: Rows): { waitTime: number; pullTime: number } {
  const { code = 0, size = 0 } = fishingInfo?.fish ?? {};
  const { color = 1 } = rows(FishLO).get(code) ?? {};
  return { waitTime: 3 + (size % 3), pullTime: 2 + Math.floor(color / 2) };
}

/** Returns the fish of a scene that bite at the fisher's level. */
export function bitingFish(sceneId: number, level: number, rows: Rows): FishLO[] {
  const codes = rows(FishHandbookLO).all.filter(({ chapterId }) => chapterId === sceneId).flatMap(({ fishCfg }) => fishCfg ?? []);
  return codes.flatMap((code) => rows(FishLO).get(code) ?? []).filter(({ lockLevel }) => lockLevel <= level);
}

/** Whether a daily task asks for a fish to be handed in. */
export const isOrder = ({ subType }: Pick<TaskLO, "subType">): boolean => [When.FishingTypeOrder, When.FishingCodeOrder].includes(subType);

/** Whether a fish fits an order for a species, or for a type and a minimum colour. */
export function fitsOrder({ subType, map, star }: TaskLO, { code, type, color }: FishLO): boolean {
  if ((subType as When) === When.FishingCodeOrder) return map === code;
  return (subType as When) === When.FishingTypeOrder && map === type && color >= star;
}

export interface Fisher {
  fishingLevel?: number;
  equips?: Iterable<Fill<FishEquipInfo_Fishing_S2C>>;
  handBooks?: Iterable<number>;
}

/** Returns the sum of the attributes from level, gear and handbook, in display order. */
export function fisherAttrs({ fishingLevel = 1, equips = [], handBooks = [] }: Fisher, rows: Rows): Map<number, number> {
  const sum = new Map<number, number>(Object.values(FisherAttr).map((type) => [type, 0]));
  const add = (attrs: Iterable<Attribute> | null | undefined): void => {
    for (const [type, value] of attrs ?? []) sum.set(type, (sum.get(type) ?? 0) + value);
  };
  add(rows(FishingExpLO).get(fishingLevel)?.attr);
  for (const { code, level = 1, currentAttr = [] } of equips) {
    add(gearLevel(code, level, rows)?.attr);
    add(Array.from(currentAttr, ({ type = 0, value = 0 }) => [type, value]));
  }
  for (const code of handBooks) add(rows(FishHandbookLO).get(code)?.rewardAttr);
  return sum;
}

export const gearLevel = (code: number | undefined, level: number, rows: Rows): FishEquipUpgradeLO | undefined =>
  rows(FishEquipUpgradeLO).all.find((row) => row.code === code && row.level === level);

/** Whether a level has tasks to complete before the next one. */
export const hasBreakthrough = (level: FishingExpLO | null | undefined): boolean => !!level?.taskList?.length;

/** Raises a fisher's level as far as the experience allows, up to a breakthrough that isn't passed yet. */
export function raiseLevel(level: number, exp: number, passed: readonly number[], rows: Rows): { level: number; exp: number } {
  let row = rows(FishingExpLO).get(level);
  while (row?.exp && exp >= row.exp) {
    if (hasBreakthrough(row) && !passed.includes(level)) break;
    exp -= row.exp;
    level++;
    row = rows(FishingExpLO).get(level);
  }
  return { level, exp };
}
