import type { AnyTable } from "@/config/table";

/** Where rules find the rows of tables. A client and a server may share a process, so each brings its own. */
export type Rows = <T extends AnyTable>(
  table: T,
) => {
  get(key: number | string): InstanceType<T> | null | undefined;
  values(): Iterable<InstanceType<T>>;
};

/** A client's own tables. */
export const ownRows: Rows = (table) => ({
  get: (key) => table.get(key) as never,
  values: () => (table.keyed ? table.store.getValues(false) : table.store),
});
