import { test } from "vitest";
import { Random } from "../../soak/support/Random";

type Soak = (random: Random, rounds: number) => void | Promise<void>;

const soaks = Object.entries(import.meta.glob<Soak>("../../soak/*.ts", { import: "default" }));

/** Tests a share of the soak runs, shortened. Several test files with a share each run in parallel. */
export const testSoaks = (share: number, of: number): void =>
  test.each(soaks.filter((_, i) => i % of === share))("%s holds for a few hundred rounds", async (_, load) => {
    await (await load())(new Random(1), 300);
  });
