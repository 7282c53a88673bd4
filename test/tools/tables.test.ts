import { expect, test } from "vitest";
import { int, jsonText, ref, rewards, single, table, triples, vector2 } from "@/config/table";
import { checkData } from "../../tools/tables/check";
import type { SourceFile } from "../../tools/tables/data";

class ItemLO extends table({ id: int, next: ref("ItemLO"), effect: jsonText, sell: rewards, at: vector2, price: single(triples) }) {}

const file = (name: string, cells: Record<string, string>[], range?: [number, number]): SourceFile => ({
  file: name,
  table: "ItemLO",
  range,
  columns: Object.keys(cells[0]!),
  rows: cells.map((row, i) => ({ file: name, line: i + 2, cells: row })),
});

const good = { id: "1", next: "2", effect: '{"a":1}', sell: "[[3,2,50]]", at: "[1,-2.5]", price: "[[3,2,5]]" };
const last = { id: "2", next: "0" };

test("sound data files pass", () => {
  checkData([ItemLO], [file("a.csv", [good, last]), file("b.csv", [{ id: "15" }], [10, 19])]);
});

test.each([
  ["a fraction for a whole number", { id: "1.5" }, "a.csv:2 id: expected a whole number, not 1.5"],
  ["a row that is missing", { next: "7" }, "a.csv:2 next: expected rows of ItemLO (7 is none), not 7"],
  ["an item that is missing", { sell: "[[3,9,1]]" }, "a.csv:2 sell: expected rows of ItemLO (9 is none)"],
  ["a reward of nothing", { sell: "[[99,2,1]]" }, "a.csv:2 sell: expected a type of entity with rows first (99 has none)"],
  ["a reward without amount", { sell: "[[3,2]]" }, "a.csv:2 sell: expected [entity type, code, amount > 0]"],
  ["a price of 0, which nobody can pay", { price: "[[3,2,0]]" }, "a.csv:2 price: expected [entity type, code, amount > 0]"],
  ["broken JSON", { effect: "{" }, "a.csv:2 effect: expected JSON, not {"],
  ["no point", { at: "[1]" }, "a.csv:2 at: expected a point"],
  ["a second price, which no screen shows", { price: "[[3,2,5],[3,1,5]]" }, "a.csv:2 price: expected one entry"],
  ["a key used twice", { id: "2" }, "a.csv:3 id: 2 stands in a.csv:2 already"],
  ["no key", { id: "" }, "a.csv:2 id: expected a value"],
  ["a key of another file's range", { id: "15" }, "a.csv:2 id: 15 is reserved for b.csv"],
  ["an unknown column", { cost: "1" }, "a.csv: there is no column cost"],
])("%s stops the packing at its place", (_, fault, message) => {
  expect(() => checkData([ItemLO], [file("a.csv", [{ ...good, ...fault }, last]), file("b.csv", [{ id: "10" }], [10, 19])])).toThrow(
    message,
  );
});

test("a fault in a computed row, which has no line, names the row", () => {
  const files = [file("a.ts", [good, { ...last, next: "7" }])];
  expect(() => checkData([ItemLO], files)).toThrow("a.ts row 3 (id 2) next: expected rows of ItemLO");
});
