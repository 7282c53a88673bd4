import { ConstLO } from "@/config/preload";
import type { AnyTable } from "@/config/table";
import { Json } from "@/extension/basecore/Json";

/** Where rules find the rows of tables. A client and a server may share a process, so each brings its own. */
export type Rows = <T extends AnyTable>(
  table: T,
) => {
  get(key: number | string): InstanceType<T> | null | undefined;
  readonly all: readonly InstanceType<T>[];
};

/** A client's own tables. */
export const ownRows: Rows = (table) => ({
  get: (key) => table.get(key) as never,
  get all() {
    return table.rows as never;
  },
});

/** A constant that holds JSON, if there is one. */
export const constant = <T>(name: string, rows: Rows): T | null => Json.parse(rows(ConstLO).get(name)?.constValue) as T | null;
