import { List } from "@/extension/basecore/List";
import type { AnyTable } from "@/config/table";

/** Adds rows to a table until the next reset. */
export function fillTable(table: AnyTable, rows: readonly object[]): void {
  const names = Object.keys(table.columns);
  for (const values of rows) {
    const cells = names.map((name) => (values as Record<string, unknown>)[name]);
    const row = new table(cells);
    if (table.store instanceof List) table.store.add(row);
    else table.store.add(cells[0], row);
  }
}
