import type { Column } from "@/config/table";
import type { AnyTable } from "@/config/table";
import { BinaryWriter } from "@/extension/stream/BinaryWriter";
import { nameOf } from "./bundle";
import { Expected, writers } from "./cells";
import { DataError, type SourceFile, type SourceRow } from "./data";

const at = ({ file, line }: SourceRow, column: string): string => `${file}:${line} ${column}`;

/** Stops with every fault of the data files: names, ranges, keys, cells and references. */
export function checkData(tables: readonly AnyTable[], files: SourceFile[]): void {
  const known = new Map(tables.map((table) => [nameOf(table), table]));
  const keys = new Map(tables.map((table) => [nameOf(table), new Map<string, SourceRow>()]));
  const faults: string[] = [];

  for (const file of files) {
    const table = known.get(file.table);
    if (!table) faults.push(`${file.file}: there is no table ${file.table}`);
    else faults.push(...columnFaults(file, table), ...rangeFaults(file, files), ...keyFaults(file, table, keys.get(file.table)!));
  }
  if (!faults.length) for (const file of files) faults.push(...cellFaults(file, known.get(file.table)!, keys));
  if (faults.length) throw new DataError(faults.join("\n"));
}

function columnFaults({ file, columns }: SourceFile, table: AnyTable): string[] {
  const [key] = Object.keys(table.columns);
  const unknown = columns.filter((name) => !name.startsWith("#") && !(name in table.columns));
  return [...unknown.map((name) => `${file}: there is no column ${name}`), ...(columns.includes(key!) ? [] : [`${file}: expected a column ${key}`])];
}

/** Features that share a table name the ids that each may use. */
function rangeFaults(file: SourceFile, files: SourceFile[]): string[] {
  const [from, to] = file.range ?? [-Infinity, Infinity];
  return files
    .filter((other) => other !== file && other.table === file.table && other.range && other.range[0] <= to && other.range[1] >= from)
    .map((other) => `${file.file}: its ids meet those of ${other.file}; expected a range of its own, as ${file.table}.1000-1999.csv`);
}

function keyFaults({ range, rows }: SourceFile, table: AnyTable, taken: Map<string, SourceRow>): string[] {
  const faults: string[] = [];
  const [column] = Object.keys(table.columns);
  for (const row of rows) {
    const key = row.cells[column!] ?? "";
    const other = taken.get(key);
    if (!key) faults.push(`${at(row, column!)}: expected a value`);
    else if (range && !(Number(key) >= range[0] && Number(key) <= range[1])) faults.push(`${at(row, column!)}: expected ${range.join(" to ")}, not ${key}`);
    else if (other && table.keyed) faults.push(`${at(row, column!)}: ${key} stands in ${other.file}:${other.line} already`);
    taken.set(key, row);
  }
  return faults;
}

function cellFaults({ rows }: SourceFile, table: AnyTable, keys: Map<string, Map<string, SourceRow>>): string[] {
  const faults: string[] = [];
  const scratch = new BinaryWriter();
  for (const [name, column] of Object.entries(table.columns)) {
    for (const row of rows) {
      const cell = row.cells[name] ?? "";
      try {
        scratch.offset = 0;
        writers[column.kind](scratch, cell);
        for (const [other, key] of references(column, cell)) {
          if (!keys.get(other)?.has(key)) throw new Expected(`a row of ${other}`);
        }
      } catch (error) {
        if (!(error instanceof Expected)) throw error;
        faults.push(`${at(row, name)}: expected ${error.message}, not ${cell}`);
      }
    }
  }
  return faults;
}

/** The rows that a cell names. */
function references({ to }: Column, cell: string): [table: string, key: string][] {
  if (!to || !cell || cell === "0") return [];
  return [JSON.parse(cell) as number | number[]].flat().map((key) => [to, String(key)]);
}
