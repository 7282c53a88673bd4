import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { lasting, State } from "@/extension/basecore/state";
import { BinaryReader } from "@/extension/stream/BinaryReader";
import type { ConfigParserOutVo } from "../ConfigParserOutVo";
import type { Columns } from "./columns";

export type Row<C extends Columns> = { readonly [N in keyof C]: ValueOf<C[N]> };
type ValueOf<C> = C extends { value(cell: never): infer T } ? T : C extends { read(reader: never): infer T } ? T : never;

/** Static members of every record class. */
export interface Table<R = unknown, Key = never, Store = unknown> {
  new (cells: unknown[]): R;
  readonly columns: Columns;
  readonly keyed: boolean;
  /** Cost units of parsing one row. */
  readonly rowCost: number;
  /** All rows; parses those still pending. */
  readonly store: Store;
  /** All rows, as a new array. */
  readonly rows: R[];
  get(key: Key): R | null;
  /** Keeps the table's bytes and parses them on first use. */
  init(reader: BinaryReader, size: number, count: number): void;
  parseData(reader: BinaryReader): R;
  /** Parses as many of the remaining rows as the budget pays for, at least one. */
  parse(reader: BinaryReader, budget: number, remaining: number, out: ConfigParserOutVo): void;
  parseGroup(reader: BinaryReader, count: number, remaining: number): void;
  tryToInit(): void;
  /** The rows, and the bytes still to be parsed. */
  readonly state: State<unknown>;
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type AnyTable = Table<any, any, any>;

type Keyed<C extends Columns, K extends string | number> = Table<Row<C>, K, Dictionary<K, Row<C>>>;

/** Rows found by the number in their first column. */
export const table = <C extends Columns>(columns: C) => define(columns, { keyed: true }) as unknown as Keyed<C, number>;

/** Rows found by the text in their first column. */
export const namedTable = <C extends Columns>(columns: C) => define(columns, { keyed: true }) as unknown as Keyed<C, string>;

/** Rows found by their position, from 0. */
export const listTable = <C extends Columns>(columns: C) =>
  define(columns, { keyed: false }) as unknown as Table<Row<C>, number, List<Row<C>>>;

function define(columns: Columns, { keyed }: { keyed: boolean }) {
  const cellReaders = Object.values(columns).map((column) => column.read as (reader: BinaryReader) => unknown);
  const rowCost = Object.values(columns).reduce((sum, column) => sum + column.weight, 0);
  const newStore = () => (keyed ? new Dictionary<number, Record>() : new List<Record>());
  type Pending = { reader: BinaryReader; count: number };
  const state = new State<{ store: ReturnType<typeof newStore>; pending?: Pending }>(() => ({ store: newStore() }));

  class Record {
    static readonly columns = columns;
    static readonly keyed = keyed;
    static readonly rowCost = rowCost;
    static readonly state = state;

    declare readonly cells: readonly unknown[];

    constructor(cells: readonly unknown[]) {
      this.cells = cells;
    }

    static get store() {
      this.tryToInit();
      return state.value.store;
    }

    static get rows(): Record[] {
      const { store } = this;
      return (store instanceof List ? store : store.getValues(false)).getArray();
    }

    static get(key: number): Record | null {
      const { store, pending } = state.value;
      if (store.length) return (store instanceof List ? store.get(key) : store.getValue(key)) ?? null;
      if (!pending) return null;
      this.tryToInit();
      return this.get(key);
    }

    static init(reader: BinaryReader, size: number, count: number): void {
      state.value = { store: newStore(), pending: { reader: new BinaryReader(reader.readBytes(size)), count } };
    }

    static parseData(reader: BinaryReader): Record {
      const cells = new Array<unknown>(cellReaders.length);
      for (let i = 0; i < cellReaders.length; i++) cells[i] = cellReaders[i]!(reader);
      return new this(cells);
    }

    static parse(reader: BinaryReader, budget: number, remaining: number, out: ConfigParserOutVo): void {
      const count = Math.min(Math.ceil(budget / rowCost), remaining);
      out.doRow = rowCost * count;
      out.doCount = count;
      this.parseGroup(reader, count, remaining);
    }

    static parseGroup(reader: BinaryReader, count: number, remaining: number): void {
      const { store } = state.value;
      for (let i = 0; i < count; i++) {
        const row = this.parseData(reader);
        if (store instanceof List) store.add(row);
        else store.add(row.cells[0] as number, row);
      }
      if (count === remaining) store.setReadonly(true);
    }

    static tryToInit(): void {
      const { pending } = state.value;
      if (!pending) return;
      try {
        pending.reader.offset = 0;
        this.parseGroup(pending.reader, pending.count, pending.count);
        if (!pending.reader.isReadEnd) throw new RangeError(`${pending.reader.length - pending.reader.offset} bytes left over`);
        state.value.pending = undefined;
      } catch (error) {
        state.value.store = newStore();
        throw new Error(`the rows of ${ClassUtils.getClassName(this)} cannot be read`, { cause: error });
      }
    }
  }

  /** Values of the cells that are parsed on first use. */
  const parsedValues = lasting(new WeakMap<Record, unknown[]>());
  const valuesOf = (row: Record): unknown[] => {
    if (!parsedValues.has(row)) parsedValues.set(row, []);
    return parsedValues.get(row)!;
  };
  Object.entries(columns).forEach(([name, column], i) => {
    const parseCell = "value" in column && (column.value as ((cell: unknown) => unknown) | undefined);
    const get = parseCell
      ? function (this: Record) {
          const values = valuesOf(this);
          values[i] ??= parseCell(this.cells[i]);
          return values[i];
        }
      : function (this: Record) {
          return this.cells[i];
        };
    Object.defineProperty(Record.prototype, name, { get, enumerable: true, configurable: true });
  });
  return Record;
}
