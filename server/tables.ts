import { readFileSync } from "node:fs";
import { mainTables } from "@/config/mainTables";
import { readBundleHeader, readTableHeader } from "@/config/parser/layout";
import { ConstLO, ErrorCodeLO } from "@/config/preload";
import type { AnyTable } from "@/config/table";
import { configText } from "@/config/table/columns";
import { BinaryReader } from "@/extension/stream/BinaryReader";
import { QuickLZ } from "@/extension/zlib/QuickLZ";
import { ErrorCode, refuse } from "./errors";

// Separate from the tables of a client that may run in the same process.

class Rows<T extends AnyTable> extends Map<unknown, InstanceType<T>> {
  private list: readonly InstanceType<T>[] = [];

  /** In table order. */
  get all(): readonly InstanceType<T>[] {
    if (this.list.length < this.size) this.list = [...this.values()];
    return this.list;
  }
}

/** Functions that return a table's rows; the first call parses them. */
const rowsByTable = new Map<AnyTable, () => Rows<AnyTable>>();
let version = 0;
let mainBundle: Uint8Array;

export function configVersion(): number {
  if (!version) {
    open("login/config/trunk/preload_config", [ConstLO, ErrorCodeLO]);
    ({ version, bytes: mainBundle } = open("resources/config/trunk/config", mainTables));
  }
  return version;
}

/** The main tables for clients. Their file may be gone: packing others replaces it, while this server goes on with its own. */
export function packedTables(): Uint8Array {
  configVersion();
  return mainBundle;
}

/** A table's rows by key, or by index for lists. */
export function rows<T extends AnyTable>(table: T): Rows<T> {
  configVersion();
  return rowsByTable.get(table)!() as Rows<T>;
}

/** Returns the row that a request names, or refuses the request. */
export const row = <T extends AnyTable>(table: T, key: number | string | undefined): InstanceType<T> =>
  rows(table).get(key) ?? refuse(ErrorCode.Missing);

/** A constant that holds JSON. */
export const constant = <T = number>(name: string): T => JSON.parse(row(ConstLO, name).constValue) as T;

function open(bundle: string, tables: readonly AnyTable[]): { version: number; bytes: Uint8Array } {
  const bytes = readFileSync(`build/assets/${bundle}.bin`);
  const reader = new BinaryReader(QuickLZ.decompress(bytes));
  const header = readBundleHeader(reader, tables);
  for (const table of tables) {
    const { count, size } = readTableHeader(reader, table);
    const block = new BinaryReader(reader.readBytes(size));
    let knownRows: Rows<AnyTable> | undefined;
    rowsByTable.set(table, () => {
      if (knownRows) return knownRows;
      const parsed = new Rows();
      // The client may play in another language.
      const restore = configText.fill((source) => source);
      for (let index = 0; index < count; index++) {
        const entry = table.parseData(block);
        parsed.set(table.keyed ? entry.cells[0] : index, entry);
      }
      restore();
      knownRows = parsed;
      return parsed;
    });
  }
  return { version: header.version, bytes };
}
