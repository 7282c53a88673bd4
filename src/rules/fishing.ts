import { FishEquipUpgradeLO, FishHandbookLO, FishingExpLO, type FishingExpLO as Level, FishLO } from "@/config/fishing";
import type { Attribute } from "@/config/table";
import type { TaskLO } from "@/config/task";
import type { Fill } from "@/extension/socket/fields";
import type { FishEquipInfo_Fishing_S2C, FishingR_Fishing_S2C } from "@/proxy/proto/FishingProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import type { Energy, Recovery } from "./energy";
import { constant, type Rows } from "./rows";

/** Attributes of the fisher. Those in ten-thousandths of what they raise, or of a chance. */
export const FisherAttr = {
  /** The line breaks less often. */
  Line: 501,
  /** Fewer get away. */
  Hook: 502,
  Luck: 503,
  Size: 504,
  Experience: 505,
  /** What fish give to heroes. */
  Vigour: 506,
  /** The bait lasts. */
  Thrift: 507,
  /** Raises what all tanks give. */
  Breeder: 520,
} as const;

export const SHARE = 10_000;

/** How power comes back. */
export const powerTerms = (rows: Rows): Recovery => ({
  most: constant<number>("FishingMaxPower", rows) ?? 0,
  interval: constant<number>("FishingRecoveryCD", rows) ?? 1,
});

export type Power = Energy;

/** Whole seconds that a cast waits for a bite, and that its fish then pulls: longer, the rarer it is. */
export function calFishingWaitTime({ fishingInfo }: Fill<FishingR_Fishing_S2C>, rows: Rows): { waitTime: number; pullTime: number } {
  const { code = 0, size = 0 } = fishingInfo?.fish ?? {};
  const { color = 1 } = rows(FishLO).get(code) ?? {};
  return { waitTime: 3 + (size % 3), pullTime: 2 + Math.floor(color / 2) };
}

/** What lives in a water, and bites at the fisher's level. */
export function fishOf(sceneId: number, level: number, rows: Rows): FishLO[] {
  const codes = rows(FishHandbookLO).all.filter(({ chapterId }) => chapterId === sceneId).flatMap(({ fishCfg }) => fishCfg ?? []);
  return codes.flatMap((code) => rows(FishLO).get(code) ?? []).filter(({ lockLevel }) => lockLevel <= level);
}

/** Whether a fish is handed in for one of the day's tasks; the others are done at the water. */
export const isOrder = ({ subType }: Pick<TaskLO, "subType">): boolean => [When.FishingTypeOrder, When.FishingCodeOrder].includes(subType);

/** Whether an order takes a fish: one of a species, or of a kind from a colour on. */
export const fitsOrder = ({ subType, map, star }: TaskLO, { code, type, color }: FishLO): boolean =>
  (subType as When) === When.FishingCodeOrder ? map === code : (subType as When) === When.FishingTypeOrder && map === type && color >= star;

export interface Fisher {
  fishingLevel?: number;
  equips?: Iterable<Fill<FishEquipInfo_Fishing_S2C>>;
  handBooks?: Iterable<number>;
}

/** What level, gear and handbook make of a fisher, in the order in which it's shown. */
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

/** Whether a level's tasks have to be done before the next one. */
export const hasBreakthrough = (level: Level | null | undefined): boolean => !!level?.taskList?.length;

/** Raises a fisher as far as the experience goes; a breakthrough that is still due stops it. */
export function raise(level: number, exp: number, passed: readonly number[], rows: Rows): { level: number; exp: number } {
  for (let row = rows(FishingExpLO).get(level); row?.exp && exp >= row.exp; row = rows(FishingExpLO).get(level)) {
    if (hasBreakthrough(row) && !passed.includes(level)) break;
    exp -= row.exp;
    level++;
  }
  return { level, exp };
}
