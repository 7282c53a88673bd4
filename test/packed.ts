import pack from "../tools/pack";

/** Packs what has changed. Vitest would say of a fault there only that it has found no tests. */
export default async function packed(): Promise<void> {
  try {
    await pack();
  } catch (error) {
    console.error(`\nthe data can't be packed: ${(error as Error).message}\n`);
    process.exit(1);
  }
}
