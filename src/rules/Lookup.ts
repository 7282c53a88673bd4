import type { AnyTable } from "@/config/table";

/** Finds a table's row: the client asks its tables, the server its own. */
export type Lookup = <T extends AnyTable>(table: T, key: number) => InstanceType<T> | null | undefined;
