import { MagicalLO, type MagicalSectionLO, type MaterialCost } from "@/config/equip";
import type { Triple } from "@/config/table";
import { mergeAmounts } from "@/rules/costs";
import {
  addExp, canEntryRise, fitsSection, fitsStar, isMaterial, isWearable, positionRow, reformLevelRow, reformStarRow, STAR_QUALITY,
} from "@/rules/treasures";
import { ErrorCode, refuse } from "../errors";
import { addTreasures, type Magical, magicalRecord } from "../holdings/magical";
import { row, rows } from "../tables";
import { countOf, type Infos, isExactPrice, pieceOf, takeMaterials } from "./pieces";

/** The treasure that a request names. Refuses materials. */
export function ownTreasure(treasures: Magical[], uuid: string | undefined): Magical {
  const treasure = pieceOf(treasures, uuid);
  return isWearable(treasure, rows) ? treasure : refuse(ErrorCode.BadRequest);
}

/** Whether it's a material: not worn and not trained. */
const isFree = (treasure: Magical): boolean => isMaterial(magicalRecord(treasure));

export function feed(treasures: Magical[], uuid: string | undefined, infos: Infos | undefined): void {
  const treasure = ownTreasure(treasures, uuid);
  const eaten = takeMaterials(treasures, treasure, infos, isFree);
  if (!eaten.length || !eaten.every(({ code }) => row(MagicalLO, code).exp)) refuse(ErrorCode.BadRequest);
  const exp = eaten.reduce((sum, { code, num }) => sum + row(MagicalLO, code).exp * num, 0);
  const grown = addExp(treasure, exp, rows);
  if (grown.lost === exp) refuse(ErrorCode.Limit);
  treasure.level = grown.level;
  treasure.exp = grown.exp;
  treasure.eaten = [...(treasure.eaten ?? []), ...eaten];
}

/** Raises an entry. The treasure's star is that of its lowest entry. */
export function raise(treasures: Magical[], uuid: string | undefined, position: number, infos: Infos | undefined): void {
  const treasure = ownTreasure(treasures, uuid);
  const entry = treasure.entries?.[position - 1] ?? refuse(ErrorCode.Missing);
  const next = positionRow(position, entry.level + 1, rows);
  if (!next || !canEntryRise(treasure, entry) || row(MagicalLO, treasure.code).color < STAR_QUALITY) refuse(ErrorCode.Limit);
  const eaten = takeMaterials(treasures, treasure, infos, isFree);
  if (countOf(eaten) !== next.entityCost || !eaten.every((material) => fitsStar(treasure, material, rows))) refuse(ErrorCode.BadRequest);
  entry.level++;
  treasure.starLevel = Math.min(...treasure.entries!.map(({ level }) => level));
  treasure.eaten = [...(treasure.eaten ?? []), ...eaten];
}

export interface Training {
  code: number;
  /** By position, in place of those that would be drawn. */
  entries: number[];
  /** Code and number of what it has been fed. */
  fed: [code: number, num: number];
  /** Sum of the stars of all entries. */
  stars: number;
}

/** Adds a treasure with some training. */
export function train(treasures: Magical[], { code, entries, fed: [food, num], stars }: Training): Magical {
  const treasure = addTreasures(treasures, code, 1)[0]!;
  treasure.entries = treasure.entries!.map((entry, i) => ({ ...entry, id: entries[i] ?? 0 }));
  feed(treasures, treasure.uuid, addTreasures(treasures, food, num));
  const positions = treasure.entries!.length;
  for (let i = 0; i < stars; i++) {
    const position = (i % positions) + 1;
    const { entityCost } = positionRow(position, Math.floor(i / positions) + 1, rows)!;
    raise(treasures, treasure.uuid, position, addTreasures(treasures, code, entityCost));
  }
  return treasure;
}

/** Takes a treasure to its next section, for the materials that this costs. What they had been fed comes back. */
export function breakThrough(treasures: Magical[], treasure: Magical, { costs }: MagicalSectionLO, infos: Infos | undefined): void {
  const eaten = takeMaterials(treasures, treasure, infos, ({ heroUuid, reformLevel }) => !heroUuid && !reformLevel);
  const fits = (material: Magical, cost: readonly MaterialCost[]): boolean =>
    fitsSection(cost, material.code, material.starLevel ?? 0, magicalRecord(material).entry, rows);
  if (!isExactPrice(eaten, costs ?? [], fits)) refuse(ErrorCode.BadRequest);
  treasure.reformSection = (treasure.reformSection ?? 0) + 1;
  const untrained = eaten.map((material) => ({ ...material, level: 1, exp: 0, eaten: [] }));
  treasure.eatenByReform = [...(treasure.eatenByReform ?? []), ...untrained];
  for (const material of eaten) giveBack(treasures, material.eaten);
}

/** Puts used materials back as they were. */
export function giveBack(treasures: Magical[], eaten: Magical[] = []): void {
  for (const material of eaten) {
    if (material.entries) treasures.push(material);
    else addTreasures(treasures, material.code, material.num);
  }
}

/** What the levels and stars of a reform have cost. */
export function reformCosts({ code, reformLevel = 0, reformStar = 0 }: Magical): Triple[] {
  return mergeAmounts([
    ...Array.from({ length: reformLevel }, (_, index) => reformLevelRow(code, index + 1, rows)?.costs ?? []).flat(),
    ...Array.from({ length: reformStar }, (_, index) => reformStarRow(index + 1, rows)?.costs ?? []).flat(),
  ]);
}
