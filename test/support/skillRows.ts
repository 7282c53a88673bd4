import { BuffLO, SkillBaseLO, SkillEffectLO } from "@/config/battle";
import type { AnyTable } from "@/config/table";
import type { Rows } from "@/rules/rows";

export type Cells = Record<string, unknown>;

/** Returns tables of skills, effects and buffs, for battles without the game's data. */
export function skillRows(skills: Cells[], effects: Cells[], buffs: Cells[] = []): Rows {
  const tables = [[SkillBaseLO, skills], [SkillEffectLO, effects], [BuffLO, buffs]] as const;
  const known = new Map<AnyTable, { get(id: unknown): Cells | undefined; all: Cells[] }>(
    tables.map(([table, rows]) => {
      const empty = Object.fromEntries(Object.entries(table.columns).map(([name, { kind }]) => [name, kind === "int" ? 0 : null]));
      const all = rows.map((cells): Cells => ({ ...empty, ...cells }));
      return [table, { get: (id) => all.find((cells) => cells.id === id), all }];
    }),
  );
  return ((table: AnyTable) => known.get(table)!) as unknown as Rows;
}
