import { mainTables } from "@/config/mainTables";
import type { Column } from "@/config/table";
import { nameOf, packBundle } from "./bundle";

/** Realistic cells by type of column. */
const cells: Record<Column["kind"], (i: number) => string> = {
  int: (i) => String(i % 3 ? i : 0),
  long: (i) => String(i * 1_000_003),
  number: (i) => String(i / 4),
  text: (i) => (i % 4 ? `item/icon_${i % 900}` : ""),
  shown: (i) => `勋章${i % 90}`,
  lang: (i) => (i % 2 ? `狗狗${i % 500}` : `对第${i % 6}个敌人造成${i % 400}%伤害`),
  json: (i) => (i % 3 ? "" : `{"pool":[[3,${30_000_000 + i},5]]}`),
  jsonText: (i) => `[[1,${i}],[2,${i * 3}]]`,
  triples: (i) => `[[3,${30_000_000 + i},${(i % 50) + 1}],[1,2,${i + 1}]]`,
  rewards: (i) => `[[3,${30_000_000 + i},5],[1,2,1000]]`,
  costs: (i) => `[[1,2,${i + 1}]]`,
  vector2: (i) => `[${i % 720},-20]`,
  ranges: (i) => `[[${i},${i + 9}]]`,
  ints: (i) => (i % 3 ? `[${i},${i + 1},7]` : ""),
  intLists: (i) => `[[1,2,${i}],[3,30000001,1]]`,
};

/** Returns a bundle of all tables with a total number of rows, and the same rows as JSON. */
export function sampleBundle(rows: number): { bundle: Uint8Array; json: string } {
  const each = Math.ceil(rows / mainTables.length);
  const files = mainTables.map((table) => ({
    file: nameOf(table),
    table: nameOf(table),
    columns: Object.keys(table.columns),
    rows: Array.from({ length: each }, (_, i) => ({
      file: nameOf(table),
      line: i,
      cells: Object.fromEntries(Object.entries(table.columns).map(([name, { kind }], c) => [name, c ? cells[kind](i) : String(i + 1)])),
    })),
  }));
  const bundle = packBundle(mainTables, files, { branch: "trunk", version: 1 }).slice();
  const numbers = new Set(["int", "long", "number"]);
  const texts = new Set(["text", "shown", "lang", "jsonText", "triples"]);
  const value = (kind: Column["kind"], cell: string): unknown => {
    if (numbers.has(kind)) return Number(cell);
    return texts.has(kind) ? cell : JSON.parse(cell || "null");
  };
  const plain = files.map(({ rows }, t) => {
    const columns = Object.entries(mainTables[t]!.columns);
    return rows.map(({ cells }) => Object.fromEntries(columns.map(([name, { kind }]) => [name, value(kind, cells[name]!)])));
  });
  return { bundle, json: JSON.stringify(plain) };
}
