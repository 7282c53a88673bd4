import { existsSync, readdirSync, readFileSync } from "node:fs";
import { parse } from "csv-parse/sync";
import { Advice } from "../Advice";

/** One row of a data file, its cells by column name. */
export interface SourceRow {
  file: string;
  line: number;
  cells: Record<string, string>;
}

/** The rows that one feature gives a table; the keys are within its range when it has one. */
export interface SourceFile {
  file: string;
  table: string;
  range?: [from: number, to: number];
  columns: string[];
  rows: SourceRow[];
}

/** Reads data/FEATURE/TABLE.csv and data/FEATURE/TABLE.FROM-TO.csv of all features. */
export function readData(folder = "data"): SourceFile[] {
  const features = existsSync(folder) ? readdirSync(folder, { withFileTypes: true }).filter((entry) => entry.isDirectory()) : [];
  return features
    .flatMap(({ name }) => readdirSync(`${folder}/${name}`).map((file) => `${folder}/${name}/${file}`))
    .filter((file) => file.endsWith(".csv"))
    .sort()
    .map(readFile);
}

function readFile(file: string): SourceFile {
  const [, table, from, to] = /([A-Za-z]\w*)(?:\.(\d+)-(\d+))?\.csv$/.exec(file) ?? [];
  if (!table) throw new Advice(`${file}: expected a name as ItemLO.csv or ItemLO.1000-1999.csv`);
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
    return { file, table, range: from ? [Number(from), Number(to)] : undefined, columns, rows };
  } catch (error) {
    throw new Advice(`${file}: ${(error as Error).message}`);
  }
}
