import { BuffLO, SkillBaseLO, SkillEffectLO } from "@/config/battle";
import type { AnyTable } from "@/config/table";
import type { Rows } from "@/rules/rows";

export type Cells = Record<string, unknown>;

/** Rows of skills, their effects and their buffs, for battles without the game's tables. */
export function skillRows(skills: Cells[], effects: Cells[], buffs: Cells[] = []): Rows {
  const tables = [[SkillBaseLO, skills], [SkillEffectLO, effects], [BuffLO, buffs]] as const;
  const all = new Map<AnyTable, Map<unknown, Cells>>(
    tables.map(([table, rows]) => {
      const empty = Object.fromEntries(Object.entries(table.columns).map(([name, { kind }]) => [name, kind === "int" ? 0 : null]));
      return [table, new Map(rows.map((cells) => [cells.id, { ...empty, ...cells }]))];
    }),
  );
  return ((table: AnyTable) => all.get(table)!) as unknown as Rows;
}
