import { MagicalLO, type MagicalSectionLO } from "@/config/equip";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import type { UuidCostInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import {
  canEntryRise, fed, fitsSection, fitsStar, isMaterial, isWearable, positionRow, reformLevelRow, reformStarRow, STAR_QUALITY,
} from "@/rules/treasures";
import { ErrorCode, refuse } from "./errors";
import { total } from "./heroes";
import { add, type Magical, magicalRecord } from "./holdings/magical";
import { pieceOf } from "./pieces";
import { row, rows } from "./tables";

type Infos = Iterable<Fill<UuidCostInfo_GameDef_S2C>>;

/** The treasure that a request names; the others only feed it. */
export function ownTreasure(treasures: Magical[], uuid: string | undefined): Magical {
  const treasure = pieceOf(treasures, uuid);
  return isWearable(treasure, rows) ? treasure : refuse(ErrorCode.BadRequest);
}

/** Takes materials out of what is held. */
function eat(treasures: Magical[], into: Magical, infos: Infos = []): Magical[] {
  const nums = new Map<string, number>();
  for (const { uuid = "", num = 0 } of infos) {
    if (num < 1 || uuid === into.uuid) refuse(ErrorCode.BadRequest);
    nums.set(uuid, (nums.get(uuid) ?? 0) + num);
  }
  return Array.from(nums, ([uuid, num]) => {
    const material = pieceOf(treasures, uuid);
    if (!isMaterial(magicalRecord(material))) refuse(ErrorCode.BadRequest);
    if (material.num < num) refuse(ErrorCode.LackItem);
    material.num -= num;
    return { ...material, num };
  });
}

const count = (eaten: Magical[]): number => eaten.reduce((sum, { num }) => sum + num, 0);

export function feed(treasures: Magical[], uuid: string | undefined, infos: Infos | undefined): void {
  const treasure = ownTreasure(treasures, uuid);
  const eaten = eat(treasures, treasure, infos);
  if (!eaten.length || !eaten.every(({ code }) => row(MagicalLO, code).exp)) refuse(ErrorCode.BadRequest);
  const exp = eaten.reduce((sum, { code, num }) => sum + row(MagicalLO, code).exp * num, 0);
  const { level, exp: left, lost } = fed(treasure, exp, rows);
  if (lost === exp) refuse(ErrorCode.Limit);
  Object.assign(treasure, { level, exp: left, eaten: [...(treasure.eaten ?? []), ...eaten] });
}

/** Raises an entry; once all have risen, the treasure has its star. */
export function raise(treasures: Magical[], uuid: string | undefined, position: number, infos: Infos | undefined): void {
  const treasure = ownTreasure(treasures, uuid);
  const entry = treasure.entries?.[position - 1] ?? refuse(ErrorCode.Missing);
  const next = positionRow(position, entry.level + 1, rows);
  if (!next || !canEntryRise(treasure, entry) || row(MagicalLO, treasure.code).color < STAR_QUALITY) refuse(ErrorCode.Limit);
  const eaten = eat(treasures, treasure, infos);
  if (count(eaten) !== next.entityCost || !eaten.every((one) => fitsStar(treasure, one, rows))) refuse(ErrorCode.BadRequest);
  entry.level++;
  treasure.starLevel = Math.min(...treasure.entries!.map(({ level }) => level));
  treasure.eaten = [...(treasure.eaten ?? []), ...eaten];
}

export interface Training {
  code: number;
  /** What it has been fed with, and how many. */
  fed: [code: number, num: number];
  /** Of all its entries together. */
  stars: number;
}

/** A new treasure that has come this far. */
export function train(treasures: Magical[], { code, fed: [food, num], stars }: Training): Magical {
  const treasure = add(treasures, code, 1)[0]!;
  feed(treasures, treasure.uuid, add(treasures, food, num));
  const positions = treasure.entries!.length;
  for (let i = 0; i < stars; i++) {
    const position = (i % positions) + 1;
    const { entityCost } = positionRow(position, Math.floor(i / positions) + 1, rows)!;
    raise(treasures, treasure.uuid, position, add(treasures, code, entityCost));
  }
  return treasure;
}

/** Takes a treasure to its next section with what the section asks for. */
export function breakThrough(treasures: Magical[], treasure: Magical, { costs }: MagicalSectionLO, infos: Infos | undefined): void {
  const eaten = eat(treasures, treasure, infos);
  const fits = (one: Magical, cost: NonNullable<typeof costs>): boolean =>
    fitsSection(cost, one.code, one.starLevel ?? 0, magicalRecord(one).entry, rows);
  const isPaid = (costs ?? []).every((cost) => count(eaten.filter((one) => fits(one, [cost]))) === cost[2]);
  if (!isPaid || !eaten.every((one) => fits(one, costs ?? []))) refuse(ErrorCode.BadRequest);
  treasure.reformSection = (treasure.reformSection ?? 0) + 1;
  treasure.eatenByReform = [...(treasure.eatenByReform ?? []), ...eaten];
}

/** Puts what was eaten back as it was. */
export function giveBack(treasures: Magical[], eaten: Magical[] = []): void {
  for (const one of eaten) {
    if (one.entries) treasures.push(one);
    else add(treasures, one.code, one.num);
  }
}

/** What the levels and stars of a reform have cost. */
export function reformCosts({ code, reformLevel = 0, reformStar = 0 }: Magical): Triple[] {
  return total([
    ...Array.from({ length: reformLevel }, (_, i) => reformLevelRow(code, i + 1, rows)?.costs ?? []).flat(),
    ...Array.from({ length: reformStar }, (_, i) => reformStarRow(i + 1, rows)?.costs ?? []).flat(),
  ]);
}
