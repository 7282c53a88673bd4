import { existsSync, readdirSync, readFileSync } from "node:fs";
import { parse } from "csv-parse/sync";
import { Advice } from "../Advice";

/** A row of a data file, with its cells by column name. */
export interface SourceRow {
  file: string;
  /** In a file that computes its rows, the row's number. */
  line: number;
  cells: Record<string, string>;
}

/** A feature's rows for a table. If there is a range, all keys must be within it. */
export interface SourceFile {
  file: string;
  table: string;
  range?: [from: number, to: number];
  columns: string[];
  rows: SourceRow[];
}

/** Computed rows, exported by .ts files that are named after tables. */
const computed = import.meta.glob<Record<string, unknown>[]>("/data/*/*LO*.ts", { eager: true, import: "default" });

/** Reads all data/FEATURE/TABLE.csv and data/FEATURE/TABLE.FROM-TO.csv, and the computed rows. */
export function readData(folder = "data"): SourceFile[] {
  const features = existsSync(folder) ? readdirSync(folder, { withFileTypes: true }).filter((entry) => entry.isDirectory()) : [];
  return features
    .flatMap(({ name }) => readdirSync(`${folder}/${name}`).map((file) => `${folder}/${name}/${file}`))
    .filter((file) => file.endsWith(".csv") || `/${file}` in computed)
    .sort()
    .map((file) => (file.endsWith(".csv") ? readFile(file) : compute(file, computed[`/${file}`]!)));
}

function tableOf(file: string): Pick<SourceFile, "table" | "range"> {
  const match = /(?<table>[A-Za-z]\w*)(?:\.(?<from>\d+)-(?<to>\d+))?\.\w+$/.exec(file);
  if (!match) throw new Advice(`${file}: expected a name as ItemLO.csv or ItemLO.1000-1999.csv`);
  const { table, from, to } = match.groups!;
  return { table: table!, range: from ? [Number(from), Number(to)] : undefined };
}

function compute(file: string, rows: Record<string, unknown>[]): SourceFile {
  const toCell = (value: unknown): string => (typeof value === "object" ? JSON.stringify(value) : String(value ?? ""));
  const sourceRows = rows.map((row, i) => ({
    file, line: i + 1, cells: Object.fromEntries(Object.entries(row).map(([name, value]) => [name, toCell(value)])),
  }));
  const columns = [...new Set(rows.flatMap((row) => Object.keys(row)))];
  return { file, ...tableOf(file), columns, rows: sourceRows };
}

function readFile(file: string): SourceFile {
  const tableAndRange = tableOf(file);
  let columns: string[] = [];
  try {
    const rows = parse(readFileSync(file), {
      bom: true,
      columns: (names: string[]) => (columns = names),
      info: true,
      skip_empty_lines: true,
      on_record: ({ record, info }: { record: Record<string, string>; info: { lines: number } }) => ({
        file,
        line: info.lines,
        cells: record,
      }),
    }) as unknown as SourceRow[];
    return { file, ...tableAndRange, columns, rows };
  } catch (error) {
    throw new Advice(`${file}: ${(error as Error).message}`);
  }
}
