import type { AnyTable } from "@/config/table";
import { type BundleHeader, writeBundleHeader, writeTableHeader } from "@/config/parser/layout";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { BinaryWriter } from "@/extension/stream/BinaryWriter";
import { writers } from "./cells";
import type { SourceFile, SourceRow } from "./data";

export const nameOf = (table: AnyTable): string => ClassUtils.getClassName(table);

/** Packs tables with their rows from the data files into a bundle. */
export function packBundle(tables: readonly AnyTable[], files: SourceFile[], header: BundleHeader): Uint8Array {
  const bundle = new BinaryWriter();
  writeBundleHeader(bundle, tables, header);
  for (const table of tables) {
    const rows = rowsOf(table, files);
    const block = new BinaryWriter();
    for (const { cells } of rows) {
      for (const [name, { kind }] of Object.entries(table.columns)) writers[kind](block, cells[name] ?? "");
    }
    writeTableHeader(bundle, table, { count: rows.length, size: block.length });
    bundle.writeBinary(block);
  }
  return bundle.sourceBuffer;
}

/** Returns a table's rows, with files sorted by key range. */
export function rowsOf(table: AnyTable, files: SourceFile[]): SourceRow[] {
  return files
    .filter((file) => file.table === nameOf(table))
    .sort((a, b) => (a.range?.[0] ?? 0) - (b.range?.[0] ?? 0))
    .flatMap(({ rows }) => rows);
}
