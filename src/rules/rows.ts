import { ConstLO } from "@/config/preload";
import type { AnyTable } from "@/config/table";
import { Json } from "@/extension/basecore/Json";

/** Gives rules access to table rows. Client and server may share a process, so each passes its own tables. */
export type Rows = <T extends AnyTable>(
  table: T,
) => {
  get(key: number | string): InstanceType<T> | null | undefined;
  readonly all: readonly InstanceType<T>[];
};

/** The client's tables. */
export const ownRows: Rows = (table) => ({
  get: (key) => table.get(key) as never,
  get all() {
    return table.rows as never;
  },
});

/** Returns a constant, parsed from JSON; null if it's missing. */
export const constant = <T>(name: string, rows: Rows): T | null => Json.parse(rows(ConstLO).get(name)?.constValue) as T | null;
