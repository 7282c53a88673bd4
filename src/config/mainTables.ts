import { ConstTestLO } from "./constTest";
import type { AnyTable } from "./table/table";

/** The tables of the main bundle, in its order. */
export const mainTables: readonly AnyTable[] = [ConstTestLO];
