import type { BinaryWriter } from "@/extension/stream/BinaryWriter";
import type { Column } from "@/config/table";

type Write = (writer: BinaryWriter, cell: string) => void;
type Triple = [type: number, code: number, num: number];

/** Thrown for an invalid cell. The message says what was expected. */
export class Expected extends Error {}

const isInt = (value: unknown): boolean => Number.isInteger(value) && Math.abs(value as number) < 2 ** 31;
const isInts = (value: unknown): boolean => Array.isArray(value) && value.every(isInt);
const isLists = (value: unknown): boolean => Array.isArray(value) && value.every(isInts);
const isTriple = (value: unknown): boolean =>
  Array.isArray(value) && value.length === 3 && isInts(value.slice(0, 2)) && Number.isSafeInteger(value[2]) && value[2] > 0;

function whole(cell: string): number {
  const value = Number(cell);
  if (!/^-?\d*$/.test(cell) || !Number.isSafeInteger(value)) throw new Expected("a whole number");
  return value;
}

/** Parses a cell's JSON. An empty cell counts as an empty list. */
function parse<T>(cell: string, what: string, test: (value: T) => boolean): T {
  try {
    const value = JSON.parse(cell || "[]") as T;
    if (test(value)) return value;
  } catch {}
  throw new Expected(what);
}

const parseInts = (cell: string): number[] => parse<number[]>(cell, "whole numbers, as [1,2]", isInts);
const parseLists = (cell: string): number[][] => parse<number[][]>(cell, "lists of whole numbers, as [[1,2],[3]]", isLists);
const parseTriples = (cell: string): Triple[] =>
  parse(cell, "[entity type, code, amount > 0], as [[3,1001,5]]", (value: Triple[]) => Array.isArray(value) && value.every(isTriple));

function writeInts(writer: BinaryWriter, values: number[]): void {
  writer.writeInt(values.length);
  for (const value of values) writer.writeInt(value);
}

function writeEntities(writer: BinaryWriter, cell: string): void {
  const list = parseTriples(cell);
  writer.writeInt(list.length);
  for (const [type, code, num] of list) {
    writer.writeInt(type);
    writer.writeInt(code);
    writer.writeLong(num);
  }
}

function writeText(writer: BinaryWriter, cell: string): void {
  writer.writeString(cell);
}

function writeJson(writer: BinaryWriter, cell: string): void {
  parse(cell, "JSON", () => true);
  writer.writeString(cell);
}

/** Functions that pack a cell, by type of column. */
export const writers: Record<Column["kind"], Write> = {
  int(writer, cell) {
    const value = whole(cell);
    if (!isInt(value)) throw new Expected("a whole number below 2147483648");
    writer.writeInt(value);
  },
  long: (writer, cell) => writer.writeLong(whole(cell)),
  number(writer, cell) {
    if (!Number.isFinite(Number(cell))) throw new Expected("a number");
    writer.writeNumber(Number(cell));
  },
  text: writeText,
  lang: writeText,
  shown: writeText,
  json: writeJson,
  jsonText: writeJson,
  triples(writer, cell) {
    parseTriples(cell);
    writer.writeString(cell);
  },
  rewards: writeEntities,
  costs: writeEntities,
  vector2(writer, cell) {
    const isPoint = (value: number[]): boolean => [0, 2].includes(value.length) && value.every(Number.isFinite);
    const [x = 0, y = 0] = parse(cell, "a point, as [10,-20.5]", isPoint);
    writer.writeNumber(x);
    writer.writeNumber(y);
  },
  ranges(writer, cell) {
    const areRanges = (value: number[][]): boolean => isLists(value) && value.every(({ length }) => length === 2);
    const spans = parse(cell, "ranges, as [[1,10],[20,30]]", areRanges);
    writer.writeInt(spans.length);
    for (const end of spans.flat()) writer.writeInt(end);
  },
  ints: (writer, cell) => writeInts(writer, parseInts(cell)),
  intLists(writer, cell) {
    const lists = parseLists(cell);
    writer.writeInt(lists.length);
    for (const list of lists) writeInts(writer, list);
  },
};
