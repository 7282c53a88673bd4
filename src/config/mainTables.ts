import type { AnyTable } from "./table";

const files = import.meta.glob<Record<string, AnyTable>>(["./*.ts", "!./{language,mainTables,preload}.ts"], { eager: true });

/** Tables that no bundle contains. */
const LEFT_OUT = ["HeroChallengeCreepLO"];

/** The tables of the main bundle, in the order of their names. */
export const mainTables: readonly AnyTable[] = Object.values(files)
  .flatMap((file) => Object.entries(file))
  .filter(([name, table]) => table.columns && !LEFT_OUT.includes(name))
  .sort(([a], [b]) => (a < b ? -1 : 1))
  .map(([, table]) => table);
