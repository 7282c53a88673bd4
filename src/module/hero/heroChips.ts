import { ItemLO } from "@/config/item";
import type { Triple } from "@/config/table";
import { BagModule } from "../bag/BagModule";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import type { IEntityDataLoader } from "../common/entites/entities";
import { HeroModule } from "./HeroModule";

/** Chips in the bag that call a hero. */
export interface HeroChip {
  code: number;
  color: number;
  hasNum: number;
  /** As many as the hero takes. */
  compoundNum: number;
  hero: number;
  loader: IEntityDataLoader | undefined;
}

/** Those of species that the player doesn't own yet. */
export function missingHeroes(): HeroChip[] {
  const { heroChip2subTypeMap, subtype2UuidMap } = HeroModule.Ins;
  const codes = new Set(Array.from(BagModule.Ins.allItems, ({ code }) => code));
  return [...codes].flatMap((code) => {
    const subType = heroChip2subTypeMap[code];
    const row = ItemLO.get(code);
    if (!subType || !row || subType in subtype2UuidMap) return [];
    const { pool, compoundNum } = JSON.parse(row.effect) as { pool: Triple[]; compoundNum: number };
    const loader = EntityDataLoader.Ins.getDataLoader({ type: 3, code });
    return [{ code, color: row.color, hasNum: BagModule.Ins.getItemNumByID(code), compoundNum, hero: pool[0]![1], loader }];
  });
}
