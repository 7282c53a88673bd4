import { Json } from "@/extension/basecore/Json";
import { List } from "@/extension/basecore/List";
import { port } from "@/extension/basecore/port";
import type { BinaryReader } from "@/extension/stream/BinaryReader";
import { CostList } from "@/module/common/entites/CostList";
import { Ranges } from "@/module/common/entites/Ranges";
import { RewardList } from "@/module/common/entites/RewardList";
import { Vector2 } from "@/module/common/entites/Vector2";

/** Translates a table's text. The language tables provide it. */
export const configText = port((source: string): string => source);

/** An amount of an entity. */
export type Triple = readonly [type: number, code: number, num: number];

export type Attribute = readonly [type: number, value: number];

/** A type of column: how a cell is read, and its cost (`weight`). The packer writes cells by `kind`. */
function column<K extends string, T>(kind: K, weight: number, read: (reader: BinaryReader) => T) {
  return {
    kind,
    weight,
    read,
    /** The table whose keys the cells hold. */
    refersTo: undefined as string | undefined,
    /** Where the files lie that the cells name. */
    path: undefined as string | undefined,
    /** Whether the cells hold amounts of entities. */
    entities: false,
    /** Whether a second entry would be lost: screens show and check the first alone. */
    isSingle: false,
  };
}

const readInts = (reader: BinaryReader): List<number> | null => {
  const count = reader.readInt();
  if (count <= 0) return null;
  const list = new List<number>();
  for (let i = 0; i < count; i++) list.add(reader.readInt());
  return list.setReadonly(true);
};

const readIntLists = (reader: BinaryReader): List<List<number> | null> | null => {
  const count = reader.readInt();
  if (count <= 0) return null;
  const list = new List<List<number> | null>();
  for (let i = 0; i < count; i++) list.add(readInts(reader));
  return list.setReadonly(true);
};

const readText = (reader: BinaryReader): string => reader.readString();

export const int = column("int", 1, (reader) => reader.readInt());
export const long = column("long", 1, (reader) => reader.readLong());
/** A decimal number. */
export const number = column("number", 3, (reader) => reader.readNumber());
export const text = column("text", 3, readText);
/** A text that is translated when it's read. */
export const lang = column("lang", 6, (reader) => configText(reader.readString()));
export const rewards = { ...column("rewards", 6, (reader) => RewardList.parserData(reader)), entities: true };
export const costs = { ...column("costs", 6, (reader) => CostList.parserData(reader)), entities: true };
export const vector2 = column("vector2", 6, (reader) => Vector2.parserData(reader));
export const ranges = column("ranges", 6, (reader) => Ranges.parserData(reader));
export const ints = column("ints", 6, readInts);
export const intLists = column("intLists", 6, readIntLists);

/** A text that screens translate when they show it. */
export const shown = column("shown", 3, readText);

/** A column of JSON cells. Each is parsed when it's first used; `emptyValue` is that of an empty one. */
const jsonColumn = <K extends string, T>(kind: K, weight: number, emptyValue: T) => ({
  ...column(kind, weight, readText),
  value: (cell: string): T => Json.parse(cell) ?? emptyValue,
});

/** JSON of any content. Columns in use declare theirs: `timeConfig: jsonOf<TimeWindow[]>()`. */
export const jsonText = jsonColumn<"jsonText", unknown>("jsonText", 3, null);
export const json = jsonColumn<"json", unknown>("json", 6, null);
export const jsonOf = <T>(column: typeof jsonText | typeof json = jsonText) =>
  column as unknown as Omit<typeof jsonText, "value"> & { value: (cell: string) => T | null };
/** Attributes, plain ones in hundredths. */
export const attrs = jsonColumn<"jsonText", readonly Attribute[]>("jsonText", 3, []);
/** Entries of [entity type, code, amount]. */
export const triples = { ...jsonColumn<"triples", readonly Triple[]>("triples", 3, []), entities: true };
/** The same as lists of numbers. */
export const entityLists = { ...intLists, entities: true };

/** A list of which screens know the first entry alone, such as a price. */
export const single = <C extends Column>(column: C): C => ({ ...column, isSingle: true });

/** Names of files. The cell replaces each star in `path`. */
export const picture = { ...text, path: "shuzhi/*" };
export const model = { ...text, path: "model/*/*" };
export const bust = { ...text, path: "heroBust/*" };
export const effect = { ...text, path: "battleSkillRes/prefabs/*" };

/** The key of a row in another table, 0 for none. */
export const ref = (table: string) => ({ ...int, refersTo: table });
export const refs = (table: string) => ({ ...ints, refersTo: table });

export type Column =
  | typeof int
  | typeof long
  | typeof number
  | typeof text
  | typeof lang
  | Omit<typeof json, "value">
  | typeof rewards
  | typeof costs
  | typeof vector2
  | typeof ranges
  | typeof ints
  | typeof intLists
  | typeof shown
  | Omit<typeof jsonText, "value">
  | typeof triples;

export type Columns = Readonly<Record<string, Column>>;
